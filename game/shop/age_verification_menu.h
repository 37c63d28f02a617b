#pragma once
// What the player may spend in a month on this device, by the age that he confirmed. The confirmation of the limited
// age lasts until the month ends; the next one starts the sum anew.
#include <cstdint>

namespace game {
struct AgeVerificationMenu {
    static constexpr const char *SAVE_KEY_TYPE = "AgeVerificationType",
                                *SAVE_KEY_EXPIRATION_DATE = "AgeVerificationExpirationDate",
                                *SAVE_KEY_CUMULATIVE_AMOUNT = "AgeVerificationCumulativeAmount";
    static bool IsConcent(); // an age is confirmed and still counts
    static bool IsConcentFirst();
    static void Concent(int32_t type); // while one counts, nothing changes
    static int32_t GetAgeType();       // 0: none
    static int32_t GetLimit();         // -1: none
    static int32_t GetCumulativeAmount();
    static void SaveCumulativeAmount(int32_t count);
    static void DeleteContinueData();
};
}
