#pragma once
// The texts that a story puts in for [%1], [%2] …, and which part of [&A:B] it shows.
//
// 1 is the player's name, 2 to 4 are the quest's title, its message and how that is read.
#include "game/common/per_player.h"
#include <cstdint>
#include <string>
#include <vector>

namespace game {
struct ScriptReplaceString {
    static void Init();
    static void SetString(int32_t num, const std::string& text); // brackets without a partner lose their meaning
    static void SetPlayerName(const std::string& name);          // its colours count, all else in brackets is letters
    static std::string GetString(int32_t num);                   // empty for one that nobody set
    static void SetPlayerGenderIndex(int32_t index) { playerGenderIndex = index; }
    static int32_t GetPlayerGenderIndex() { return playerGenderIndex; } // a Gender::Type

private:
    static inline std::vector<std::string>& replaceList = perPlayer<std::vector<std::string>>();
    static inline int32_t& playerGenderIndex = perPlayer<int32_t>(1);
};
}
