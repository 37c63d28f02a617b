// Who the player is: the login and its mirror, what was entered at the sign-up, the friend code.
#include "game/net/stored_login.h"
#include "engine/core/log.h"
#include "game/common/dat_file_name.h"
#include "game/common/manager_config.h"
#include "game/common/per_player.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/net/sealed_file.h"
#include "game/net/wire/digest.h"

namespace game {
using engine::Value;

// The whole text has to be one positive number that fits 64 bits. "1234" gives 1234, while "",
// "12a", " 12", "0", "-5" and a number too long all give -1.
static int64_t numberIn(std::string_view text) { // -1 when it is none
    int64_t id = 0;
    auto [stop, error] = std::from_chars(text.data(), text.data() + text.size(), id);
    return error == std::errc() && stop == text.data() + text.size() && id > 0 ? id : -1;
}
bool isUserId(std::string_view text) { return numberIn(text) != -1; }

namespace {
// Stored in the file and hashed into the digest. Raising it makes every login stored before fail
// with VERSION_ERROR.
constexpr int64_t LoginVersion = 1;

struct Login {
    std::string userId, authKey, secretKey, createServer;
    // WriteAuth stores this and readLogin computes it again, so the order of the parts and the
    // separators belong to the file format: change them, and existing files end in MD5_ERROR.
    std::string digest() const {
        auto all = std::to_string(LoginVersion) + ":" + userId + ":" + authKey + ":" + secretKey + ":" + createServer;
        return wire::hex(wire::md5(all));
    }
};
struct Signup {
    std::string userName;
    int32_t genderType = 0, month = 0, day = 0;
};
Login login;
auto& signup = perPlayer<Signup>();
auto& friendCode = perPlayer<std::optional<std::string>>();
std::string nextUserKey; // never stored: the server renews it with every reply
bool isLogin = false;

using ReadResult = NetworkManager::ReadResult;
// `into` is assigned after the last check has passed. A file that fails leaves the login in memory
// alone, which lets ReadAuth try both files on the same target.
ReadResult readLogin(DatFileName::FILE_NAME file, Login& into) {
    Value content;
    auto result = sealed::read(file, content);
    // Cast by number, so ReadResult has to give these outcomes the same values as sealed::Result.
    if (result != sealed::Result::Ok) return ReadResult(result);
    // A member that is missing or no text reads as empty; the digest then decides whether that is
    // how it was written.
    auto text = [&](const char* key) {
        auto value = content.find(key);
        return value && value->isText() ? value->asText() : "";
    };
    auto version = content.find("version");
    // Checked ahead of the digest, which is computed with the present version: otherwise an
    // outdated file would look like a damaged one. A version written as the text "1" is refused,
    // too.
    if (!version || version->kind() != Value::Int || version->asInt() != LoginVersion) return ReadResult::VERSION_ERROR;
    Login read{text("userId"), text("authKey"), text("secretKey"), text("createServer")};
    if (text("md5") != read.digest()) return ReadResult::MD5_ERROR;
    // An intact file whose user is no number counts as no login at all, not as damage.
    if (!isUserId(read.userId)) return ReadResult::NONE;
    into = read;
    return ReadResult::OK;
}
int32_t numberOf(const Value& content, const char* key) {
    auto value = content.find(key);
    return value && value->kind() == Value::Int ? int32_t(value->asInt()) : 0;
}
}

int64_t userId() { return NetworkManager::UserId(); }

// -1 as long as there is no login.
int64_t NetworkManager::UserId() { return numberIn(login.userId); }
bool NetworkManager::IsLogin() { return isLogin; }
void NetworkManager::IsLogin(bool value) { isLogin = value; }
const std::string& NetworkManager::authKey() { return login.authKey; }
const std::string& NetworkManager::secretKey() { return login.secretKey; }
const std::string& NetworkManager::userKey() { return nextUserKey; }
void NetworkManager::userKey(const std::string& next) { nextUserKey = next; }

// Changes memory only; WriteAuth puts it on the device. With an id that is no number nothing is
// taken over, the keys included.
void NetworkManager::SetAuth(const std::string& userId, const std::string& authKey, const std::string& secretKey) {
    if (!isUserId(userId)) return;
    if (userId != login.userId) login.createServer.clear(); // another user may live elsewhere
    login.userId = userId;
    login.authKey = authKey;
    login.secretKey = secretKey;
}

// True when both the file and its mirror were stored. With mock data or without a user nothing is
// written.
bool NetworkManager::WriteAuth() {
    if (ManagerConfig::UseMock || login.userId.empty()) return false;
    // The first store notes the game server in use as the user's home. It has to happen before the
    // digest below, which covers this field.
    if (login.createServer.empty()) login.createServer = getGameServerUrl();
    auto content = Value::dictionary({{"version", LoginVersion},
                                      {"userId", login.userId},
                                      {"authKey", login.authKey},
                                      {"secretKey", login.secretKey},
                                      {"createServer", login.createServer},
                                      {"md5", login.digest()}});
    bool isStored = sealed::write(DatFileName::AUTHSAVE, content);
    // The write stands left of the &&, so the mirror is tried even when the first file failed.
    return sealed::write(DatFileName::AUTHSAVE_2, content) && isStored;
}

// The mirror steps in for any failure of the first file, be it missing, damaged or of another
// version. If it fails as well, the caller learns what was wrong with the first.
NetworkManager::ReadResult NetworkManager::ReadAuth() {
    if (ManagerConfig::UseMock) return ReadResult::NONE;
    auto result = readLogin(DatFileName::AUTHSAVE, login);
    if (result == ReadResult::OK) return result;
    if (readLogin(DatFileName::AUTHSAVE_2, login) != ReadResult::OK) return result;
    // Puts the first file right again from the mirror. The outcome doesn't matter here: the login
    // is in memory already.
    WriteAuth();
    return ReadResult::OK;
}

// Both files have to go. If the mirror stayed, the next ReadAuth would bring the deleted login
// back from it.
void NetworkManager::DeleteAuth() {
    sealed::remove(DatFileName::AUTHSAVE);
    sealed::remove(DatFileName::AUTHSAVE_2);
    login = {};
    nextUserKey.clear();
    isLogin = false;
}

const std::string& NetworkManager::UserCreateServer() { return login.createServer; }
// A login without a noted server fits everywhere; WriteAuth notes one later.
bool NetworkManager::CheckUserCreateServer() {
    return login.createServer.empty() || login.createServer == getGameServerUrl();
}

// Month and day keep their values here, while the longer form below replaces all four.
void NetworkManager::SetSignup(const std::string& userName, int32_t genderType) {
    signup.userName = userName;
    signup.genderType = genderType;
}
void NetworkManager::SetSignup(const std::string& userName, int32_t genderType, int32_t month, int32_t day) {
    signup = {userName, genderType, month, day};
}
void NetworkManager::GetSignup(std::string& userName, int32_t& genderType, int32_t& month, int32_t& day) {
    userName = signup.userName;
    genderType = signup.genderType;
    month = signup.month;
    day = signup.day;
}
bool NetworkManager::WriteSignup() {
    return sealed::write(DatFileName::SIGNUP_SAVE, Value::dictionary({{"userName", signup.userName},
                                                                      {"genderType", signup.genderType},
                                                                      {"month", signup.month},
                                                                      {"day", signup.day}}));
}
// If the file can't be read, what was entered stays in memory. In a readable one each bad member
// falls back by itself, to an empty name or 0.
bool NetworkManager::ReadSignup() {
    Value content;
    if (sealed::read(DatFileName::SIGNUP_SAVE, content) != sealed::Result::Ok) return false;
    auto name = content.find("userName");
    signup = {name && name->isText() ? name->asText() : "", numberOf(content, "genderType"), numberOf(content, "month"),
              numberOf(content, "day")};
    return true;
}

// True when the code differs from the one before. The first code counts as a change even if it is
// empty, since no code and an empty one are different.
bool NetworkManager::SetFriendCode(const std::string& code) { return std::exchange(friendCode, code) != code; }
bool NetworkManager::WriteFriendCode() {
    return friendCode && sealed::write(DatFileName::FRIENDCODE_SAVE, Value::dictionary({{"friendCode", *friendCode}}));
}
bool NetworkManager::ReadFriendCode() {
    Value content;
    if (sealed::read(DatFileName::FRIENDCODE_SAVE, content) != sealed::Result::Ok) return false;
    auto code = content.find("friendCode");
    if (!code || !code->isText()) return false;
    friendCode = code->asText();
    return true;
}
std::optional<std::string> NetworkManager::GetDispFriendCode() {
    if (!friendCode) return {};
    return LocalizationManager::GetNumberFormat(*friendCode);
}
}
