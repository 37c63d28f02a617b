#pragma once
#include "game/common/kinds/kind.h"
#include <string>

namespace game {
// The letters of a servant's profile: the tens digit is the letter, the units digit what stands behind it.
struct StatusRank {
    enum class Kind : int32_t {
        A = 11,
        A_PLUS,
        A_PLUS2,
        A_MINUS,
        A_PLUS3,
        B = 21,
        B_PLUS,
        B_PLUS2,
        B_MINUS,
        B_PLUS3,
        C = 31,
        C_PLUS,
        C_PLUS2,
        C_MINUS,
        C_PLUS3,
        D = 41,
        D_PLUS,
        D_PLUS2,
        D_MINUS,
        D_PLUS3,
        E = 51,
        E_PLUS,
        E_PLUS2,
        E_MINUS,
        E_PLUS3,
        EX = 61,
        QUESTION = 98,
        NONE
    };
    static std::string GetRankString(Kind kind); // "A++"; "?" for QUESTION, empty for NONE
};

// Whether a skill or treasure device was strengthened, or can be.
struct StrengthStatus {
    enum class Kind : int32_t { NONE, POSSIBLE, MAXIMUM };
    static const char* getIconName(Kind kind); // nothing for NONE
    static const char* getTreasureDeviceIconName(Kind kind);
};
}
