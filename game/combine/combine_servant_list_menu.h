#pragma once
// The list over a panel from which the player chooses whom to strengthen, or whom to use up for it.
//
// A tap on somebody tells the scene at once whom he chose for the panel; materials are told once he decides. He can
// also lock and mark cards here; what waits is sent when the list closes.
#include "game/cards/card_mark_tabs.h"
#include "game/combine/combine_servant_list_view_manager.h"

namespace game {
class CheckMaterialSvtEquippedDialog;
class CombineExpUpInfo;
class CombineViewInfo;

class CombineServantListMenu : public BaseMonoBehaviour {
public:
    using Wish = CombineServantListViewManager::Wish;
    Wired<CombineServantListViewManager> combineSvtManager;
    Wired<CardMarkTabs> markTabs;
    Wired<CombineViewInfo> combineViewInfo;                       // beside material
    Wired<CombineExpUpInfo> combineMaterialNumInfo;               // beside those whose level can be raised
    Ptr<CheckMaterialSvtEquippedDialog> checkMaterialSvtEquipped; // the scene's

    std::function<void(const Ref<UserServantEntity>& base)> onBase; // nothing: whom he had chosen, he gives back
    std::function<void(const List<int64_t>& materials)> onMaterials;
    std::function<void(const Ref<UserServantEntity>& card)> onHold; // he wants to know more

    void Open(const Wish& wish);
    void Modify(bool isChanged); // cards may have changed; if asked, also their order
    void StatusRequest(Callback then) { markTabs->StatusRequest(std::move(then)); } // sends marks that wait
    void IsInput(bool on) { markTabs->IsInput(on); }
    void Close();
    void OnClickDecide();
    void OnClickReleaseAll();
    COMPONENT(CombineServantListMenu)

private:
    void tap(CardListViewItem& row);
    void explain();
    void handOver();
    void watchCampaigns(); // the list changes with them
    Wish wish;
};
}
