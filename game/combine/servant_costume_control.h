#pragma once
// Makes a costume for a servant: the player chooses the servant, then one of his costumes.
#include "game/combine/combine_menu_control.h"

namespace game {
class CostumeListViewManager;
struct ServantCostumeEntity;

class ServantCostumeControl : public CombineMenuControl {
public:
    Wired<CostumeListViewManager> costumeListInfo;
    Wired<GameObject> costumeReleaseInfo; // of the chosen costume
    Wired<Sprite> costumeFaceIcon;
    Wired<Label> costumeNameLb, conditionLb;
    Wired<Label> alreadyGetLabel; // while there is nobody

    bool Back() override; // from a costume to all of them
    Ref<UserServantEntity> current(int64_t userSvtId) const override;
    std::vector<CombineQuestion> questions() const override;
    void request(Reply tell) override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    bool isFinished(const UserServantEntity&) const override { return false; }
    void wake() override;
    COMPONENT(ServantCostumeControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::COSTUME; }
    void OnClickBase() override;
    const char* guidance() const override { return "INFO_MSG_COSTUME_SELECT_BASE"; }
    void preview() override;
    void clear() override;

private:
    void ShowCostumeCombineInfo();
    Ref<ServantCostumeEntity> baseSvtCostume, madeCostume; // the second: that of the last request
    int64_t chosenFor = 0;
};
}
