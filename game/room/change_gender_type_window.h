#pragma once
// Asks which gender somebody has: a question with two answers, of which one is his present one and changes nothing.
#include "game/ui/common/question_dialog.h"

namespace game {
class ChangeGenderTypeWindow : public QuestionDialog {
public:
    using CallbackFunc = std::function<void(bool isChanged, int32_t genderType)>;
    void OpenChangeGenderWindow(int32_t genderType, CallbackFunc callback);
    void OnClickFemale();
    void OnClickMale();
    COMPONENT(ChangeGenderTypeWindow)

private:
    int32_t changeGenderType = 0;
};
}
