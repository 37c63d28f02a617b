#pragma once
// What is asked and told before a draw. Each window hears one answer, closes, and only then tells it.
//
// Where cards may be sold at once, the player can change that from the question. He is then asked anew, with what holds
// now.
#include "game/summon/summon_offers.h"
#include "game/ui/common/question_dialog.h"

namespace game {
class AutomaticSaleDlgComponent;
struct GachaDetailEntity;

class SummonQuestionDialog : public QuestionDialog {
public:
    enum class Result : int32_t { CANCEL, OTHER_SCENE, DECIDE, SETTINGS };
    using ResultFunc = std::function<void(Result)>;
    Wired<GameObject> settingButton, otherButton;
    Wired<Label> otherLabel;
    Ptr<AutomaticSaleDlgComponent> autoSaleDlgInfo;

    void OnClickOtherScene() { end(Result::OTHER_SCENE); }
    void OnClickSetting();
    COMPONENT(SummonQuestionDialog)

protected:
    struct Words {
        std::string title, message, decide, cancel, other; // those that are empty have no button
        bool isAboutSale = false, isLast = false;          // the draw itself follows
    };
    void open(const Words& words, ResultFunc callback);

private:
    void end(Result result);
    Result result = Result::CANCEL;
};

// Whether to draw at this price, or what is missing for it.
class SummonConfirmDlgComponent : public SummonQuestionDialog {
public:
    void OpenConfirm(const GachaEntity& summon, const GachaRqParamData& draw, ResultFunc callback);
    void OpenShort(const GachaRqParamData& draw, ResultFunc callback); // DECIDE: buys stones
    COMPONENT(SummonConfirmDlgComponent)
};

// What a summon itself wants to have read first.
class SummonCautionDlgComponent : public SummonQuestionDialog {
public:
    static Ref<GachaDetailEntity> cautionOf(const GachaEntity& summon, const GachaRqParamData& draw); // most have none
    void OpenCautionMessageDlg(const std::string& title, const std::string& message, ResultFunc callback);
    COMPONENT(SummonCautionDlgComponent)
};

// Cards that are sold at once bring money, which the player may not be able to hold.
class SummonLimitWarningDlgComponent : public SummonQuestionDialog {
public:
    static bool IsQpNearlyFull(const GachaRqParamData& draw);
    static bool IsManaFull(const GachaRqParamData& draw);
    void OpenQpWarning(ResultFunc callback); // OTHER_SCENE: to where he can spend it
    void OpenManaWarning(ResultFunc callback);
    COMPONENT(SummonLimitWarningDlgComponent)
};
}
