#pragma once
// The list over a panel from which the player chooses whom to strengthen, or whom to use up for it.
//
// A tap on somebody tells the scene at once whom he chose for the panel; materials are told once he decides. He can
// also lock and mark cards here; what waits is sent when the list closes.
#include "game/cards/card_mark_tabs.h"
#include "game/cards/card_pick_list_view_manager.h"

namespace game {
class CombineServantListViewItem : public CardListViewItem {
public:
    enum class Type : int32_t { // of the list
        BASE,
        MATERIAL,
        LIMITUP_BASE,
        SKILL_BASE,
        NP_BASE,
        NP_MATERIAL,
        LVEXCEED_BASE,
        COMMANDCARD_BASE,
        FRIENDSHIP_EXCEED_BASE,
        SPECIAL_ASCENSION_BASE,
        COMMAND_CARD_EXCEED_BASE
    };
    CombineServantListViewItem(int32_t index, const Ref<UserServantEntity>& card, const CardUse& use, Type type,
                               const Ref<UserServantEntity>& base);
    bool IsBase() const override { return isBase; }
    bool IsCanNotSelect() const override { return refusal; }
    CardNotice Notice() const override;
    static bool isMaterial(Type type) { return type == Type::MATERIAL || type == Type::NP_MATERIAL; }

private:
    bool isBase = false;
    const char* refusal = nullptr; // the key of the text that says why it can't be chosen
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
    bool IsSelectEnable(const Row& row) const override;
    COMPONENT(CombineServantListViewManager)

private:
    int32_t most = 0;
};

class CombineServantListMenu : public BaseMonoBehaviour {
public:
    using Wish = CombineServantListViewManager::Wish;
    Wired<CombineServantListViewManager> combineSvtManager;
    Wired<CardMarkTabs> markTabs;
    Wired<UICommonButton> decideBtn;

    std::function<void(const Ref<UserServantEntity>& base)> onBase; // nothing: whom he had chosen, he gives back
    std::function<void(const List<int64_t>& materials)> onMaterials;
    std::function<void(const Ref<UserServantEntity>& card)> onHold; // he wants to know more

    void Open(const Wish& wish);
    void Modify(bool isChanged); // cards may have changed; if asked, also their order
    void StatusRequest(Callback then) { markTabs->StatusRequest(std::move(then)); } // sends marks that wait
    void IsInput(bool on) { markTabs->IsInput(on); }
    void Close();
    void OnClickDecide();
    COMPONENT(CombineServantListMenu)

private:
    void tap(CardListViewItem& row);
    Wish wish;
};
}
