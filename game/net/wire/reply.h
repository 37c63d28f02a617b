#pragma once
// What comes back: Base64 text of a JSON object with "response" (a list of records), "cache" (the changed rows by
// table name, and "serverTime") and, when the server signs, "sign" over the enciphered cache.
#include "engine/core/value.h"
#include <optional>
#include <string>
#include <string_view>

namespace game::wire {
namespace code { // of a record
inline constexpr const char* Success = "00";
inline constexpr const char* SuccessToo = "1001";
inline constexpr const char* BattleIsGone = "100"; // a success, too; the client forgets its stored battle
inline constexpr const char* Refused = "99";       // any other text is a refusal as well
}

namespace fail { // what a refusal asks of the client
inline constexpr const char* Retry = "retry";
inline constexpr const char* Stay = "stay";
inline constexpr const char* ReloadCache = "reload_cache";
inline constexpr const char* ReturnTitle = "return_title";
inline constexpr const char* Maintenance = "maintenance";
inline constexpr const char* DataUpdate = "data_update";
inline constexpr const char* RefreshTerminal = "refresh_terminal";
inline constexpr const char* InvalidBattle = "invalid_battle";
inline constexpr const char* InvalidUser = "invalid_user";
inline constexpr const char* DoSignup = "do_signup";
inline constexpr const char* LoginAgain = "login_again";
inline constexpr const char* ChangeDomain = "change_domain";
inline constexpr const char* AppUpdate = "app_update";
}

struct Reply {
    engine::Value response;          // a list
    engine::Value cache;             // a dictionary, an enciphered text or null
    std::optional<std::string> sign; // of the enciphered text
};

// Records as both ends write and read them: {"resCode", "nid", "usk", "success"} and {"resCode", "nid", "fail"}.
engine::Value successRecord(std::string_view name, engine::Value success, std::string_view nextUserKey);
engine::Value failRecord(std::string_view name, std::string_view action, std::string_view title,
                         std::string_view detail);

std::string packReply(const engine::Value& response, const engine::Value& cache);
std::string packSignedReply(const engine::Value& response, const engine::Value& cache, std::string_view secretKey);
// Nothing when the body is no reply, whatever it holds.
std::optional<Reply> unpackReply(std::string_view body);
bool isSigned(const Reply& reply, std::string_view secretKey);
// The cache as a dictionary, deciphered when it is a text. What is neither is a failure that reaches the caller.
engine::Value openCache(const engine::Value& cache);
}
