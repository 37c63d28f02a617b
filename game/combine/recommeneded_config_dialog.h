#pragma once
// Which cards may be chosen for the player when he asks for a recommendation: of which classes, and how rare. What he
// decided last is kept on the device.
#include "game/ui/common/question_dialog.h"

namespace game {
struct RecommendedConfigSaveData : Record {
    enum class ClassType : int32_t { MIX, ALL, TARGET }; // any; those for every class; those of his own class
    static constexpr const char* SAVE_KEY = "RECOMENDED_CONFIG_NORMAL";
    int32_t selectClass = 0;
    List<int32_t> selectRarityList;

    static Ref<RecommendedConfigSaveData> LoadConfigSaveData(); // at first: any card
    void SaveConfig() const;
    bool allows(int32_t rarity, int32_t classId, int32_t targetClassId) const;
    REFLECTED(RecommendedConfigSaveData)
};

class RecommenededConfigDialog : public QuestionDialog {
public:
    using ClassType = RecommendedConfigSaveData::ClassType;
    WiredList<UICommonButton> classButtonList{3}, rarityButtonList{5};
    WiredList<Label> classButtonLabelList{3}, rarityButtonLabelList{5};

    void OpenRecommendedConfig(CallbackFunc callback);
    void OnClickReset(); // any card
    void OnClickClear(); // none
    void wake() override;
    COMPONENT(RecommenededConfigDialog)

private:
    void change(const std::function<void()>& step);
    void showButtons();
    Ref<RecommendedConfigSaveData> saveData;
};
}
