#pragma once
// Whom the player can strengthen, or use up for it.
//
// Of material, many are picked; the list keeps their sums, and nothing more can be picked than is of use. Cards that
// the finger slides over count already.
#include "game/cards/card_pick_list_view_manager.h"
#include "game/combine/combine_servant_list_view_item.h"
#include "game/combine/set_combine_data.h"

namespace game {
class ServantCommandCardListComponent;

class CombineServantListViewObject : public CardListViewObject {
public:
    Wired<GameObject> statusBase;
    Wired<Label> statusTxtLb; // that he could grow now, or what helps him; several take turns
    Wired<Label> skillLvLabel;
    Wired<ServantCommandCardListComponent> svtCommandCardList;
    void show() override;
    void turn(int32_t number, float alpha); // shows the next text
    COMPONENT(CombineServantListViewObject)

private:
    std::vector<std::string> statuses;
};

class CombineServantListViewManager : public CardPickListViewManager {
public:
    using Type = CombineServantListViewItem::Type;
    struct Wish {
        Type type{};
        Ref<UserServantEntity> base;       // who is strengthened; nothing: nobody yet
        List<int64_t> materials{};         // who was chosen for it before, in order
        Ref<EventUpValSetupInfo> events{}; // whose bonuses it can be filtered by
    };
    void CreateList(const Wish& wish);
    Type ListType() const { return wish.type; }
    const Ref<UserServantEntity>& Base() const { return wish.base; }

    // ---- of what is picked
    const SetCombineData* Sum() const { return sum.get(); } // nothing in lists of whom to strengthen
    int32_t NpLevel() const;                                // that the base's device reaches
    int32_t SpendQp() const;
    int32_t SelectMax() const { return selectMax; }
    bool HadMaterials() const { return !orEmpty(wish.materials).isEmpty(); } // when the list was opened
    const char* WhyNot(const Row& row) const; // it can't be picked beside the others; the key of a text, or nothing
    bool IsSelectEnable(const Row& row) const override { return !WhyNot(row); }
    bool IsOfCampaign(const Row& row, int32_t eventId) const override;
    void lateUpdate() override;
    COMPONENT(CombineServantListViewManager)

protected:
    void count(const Row& row, int32_t times) override;
    void offerBonuses(Bonuses& offer) override;

private:
    static bool isKeptOne(const CombineServantListViewItem& row);
    Wish wish;
    std::unique_ptr<SetCombineData> sum;
    int32_t selectMax = 0, npLevels = 0, sellEnableRestCnt = 0;
};
}
