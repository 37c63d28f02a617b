/*
 * Turns a tap on one of two genders into an answer that also says whether it differs from the
 * present one.
 */
#include "game/room/change_gender_type_window.h"
#include "game/common/kinds/gender.h"

namespace game {
FIELDS(ChangeGenderTypeWindow)
CALLABLE(ChangeGenderTypeWindow, OnClickFemale, OnClickMale)

void ChangeGenderTypeWindow::OpenChangeGenderWindow(int32_t genderType, CallbackFunc callback) {
    // Copies its arguments, as the answer comes after this method has returned. Declining hands
    // back the present gender, hence no change.
    auto answered = [=, this](bool isDecide) { // not when another one asks already
        auto chosen = isDecide ? changeGenderType : genderType;
        callback(chosen != genderType, chosen);
    };
    ask(answered, [] {});
}
void ChangeGenderTypeWindow::OnClickFemale() {
    // Set before OnClickDecide(), since the answer reads it.
    changeGenderType = int32_t(Gender::Type::FEMALE);
    OnClickDecide();
}
void ChangeGenderTypeWindow::OnClickMale() {
    changeGenderType = int32_t(Gender::Type::MALE);
    OnClickDecide();
}
}
