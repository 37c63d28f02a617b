#pragma once
// Raises a piece of equipment with others that are used up.
#include "game/combine/servant_combine_control.h"

namespace game {
class SvtEquipCombineControl : public MaterialCombineControl {
public:
    Wired<CombineInfoComponent> combineInfoComp;
    Wired<Label> selectSumLb;                           // how many pieces are chosen, of how many
    Wired<Label> basicExpLb, addTotalExpLb, getSkillLb; // what the pieces give, and what they had gathered themselves

    void confirm(Shown tell) override; // asks again about what somebody wears
    std::vector<CombineQuestion> questions() const override;
    void request(Reply tell) override;
    CombineFeed feed(int32_t show) const override;
    void openResult(int32_t show, const CombineGrown& grown, Shown tell) override;
    bool isFinished(const UserServantEntity& base) const override;
    void wake() override;
    COMPONENT(SvtEquipCombineControl)

protected:
    OpenType GetTutorialOpenType() const override { return OpenType::SVT_EQUIP_COMBINE; }
    ListType materialList() const override { return ListType::MATERIAL; }
    const char* guidance() const override { return "INFO_MSG_SVTEQ_BASE"; }
    void OnClickBase() override;
    Ref<CardListViewItem> rowOf(const Ref<UserServantEntity>& card, const CardUse& use) const override;
    void chooseMaterials(std::function<void(const List<int64_t>&)> decided) override;
    void preview() override;
    void previewMaterials() override;
    void clear() override;
};
}
