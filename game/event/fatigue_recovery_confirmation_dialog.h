#pragma once
// Asks whether a servant shall rest in a place, leave it, or take another's: how long each will be tired then.
#include "game/ui/common/question_dialog.h"

namespace game {
class ServantFaceIconComponent;
struct RestingPlace;
struct UserServantEntity;

class FatigueChangeBlock : public BaseMonoBehaviour { // one of the two servants
public:
    Wired<Label> titleLabel, beforeTimeLabel, afterTimeLabel;
    Wired<ServantFaceIconComponent> servantFaceIcon;
    void Set(const Ref<UserServantEntity>& servant, const std::string& title, const RestingPlace& place,
             bool isEntering);
    COMPONENT(FatigueChangeBlock)
};

class FatigueRecoveryConfirmationDialog : public QuestionDialog {
public:
    Wired<FatigueChangeBlock> inBlock, outBlock;
    Wired<GameObject> changeArrow;
    Wired<Label> confirmLabel; // the question below them
    void OpenDecideDlg(const RestingPlace& place, const Ref<UserServantEntity>& in, const Ref<UserServantEntity>& out,
                       CallbackFunc callback); // one of them may be missing
    COMPONENT(FatigueRecoveryConfirmationDialog)
};
}
