#pragma once
// What the player may spend in a month on this device, by the age that he confirmed, and the two windows that go with
// it: one asks for the age, the other tells that a purchase would be too much.
//
// The confirmation of the limited age lasts until the month ends; the next one starts the sum anew.
#include "game/ui/common/question_dialog.h"

namespace game {
class AgeVerificationMenu : public QuestionDialog {
public:
    static constexpr const char *SAVE_KEY_TYPE = "AgeVerificationType",
                                *SAVE_KEY_EXPIRATION_DATE = "AgeVerificationExpirationDate",
                                *SAVE_KEY_CUMULATIVE_AMOUNT = "AgeVerificationCumulativeAmount";
    static constexpr int32_t LIMITED = 1, TWD = 301, HKD = 302; // ages; the older ones also choose their money

    static bool IsConcent();           // an age is confirmed and still counts
    static bool IsConcentFirst();      // none was ever confirmed
    static void Concent(int32_t type); // while one counts, nothing changes
    static int32_t GetAgeType();       // 0: none
    static int32_t GetLimit();         // -1: none
    static int32_t GetCumulativeAmount();
    static void SaveCumulativeAmount(int32_t count);
    static void DeleteContinueData();
    static std::string GetTypeText(int32_t type);

    Ptr<Label> type1Label, type2Label, type3Label;

    void Open(std::function<void(int32_t type)> callback); // the confirmed age, or -1
    void OnClickType1() { confirm(LIMITED); }
    void OnClickType2() { confirm(TWD); }
    void OnClickType3() { confirm(HKD); }
    COMPONENT(AgeVerificationMenu)

private:
    void confirm(int32_t type);
    int32_t selectType = -1;
};

class SpendLimitMenu : public QuestionDialog {
public:
    static bool IsLimitOver(int32_t value); // as the sum of this month
    void Open(int32_t spent, CallbackFunc callback);
    COMPONENT(SpendLimitMenu)
};
}
