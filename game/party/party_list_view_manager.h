/*
 * Shows the player's parties as a paged list, built in three layers. The manager holds the rows
 * and the callbacks, a cell stands for one row, and the cell's draw component shows that row's
 * places side by side. Modes go downwards: SetMode() on the manager, then Init() on a cell with
 * the cell's own mode. Taps go upwards: a cell hands them to report() with a row and a place. A
 * cell takes taps only in its INPUT state and while it has a party.
 */
#pragma once
// The player's parties, one to a page. A tap on a member or its equipment is told once for each SetMode() with a
// callback; a long press shows the servant's or the equipment's status.
#include "game/common/base_mono_behaviour.h"
#include "game/party/party_list_view_item.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class PartyListViewIndicator;
class PartyOrganizationListViewItemDraw;

// The places of one party beside each other.
class PartyListViewItemDraw : public BaseMonoBehaviour {
public:
    // The same five names in the same order as PartyListViewObject::InitMode, so the numbers
    // agree: INPUT is 3 in both. A change to one of them needs the same change in the other for
    // this to stay true.
    enum class DispMode : int32_t { INVISIBLE, INVALID, VALID, INPUT, ORGANIZATION_GUIDE_DECK_EMPTY_SELECT };
    Ptr<UICommonButton> baseButton;
    Ptr<Sprite> baseSprite;
    WiredList<PartyOrganizationListViewItemDraw> itemDrawList{6};
    Ptr<GameObject> warningBase;
    Ptr<Label> warningTitleLabel, warningMessageLabel;

    void SetItem(const PartyListViewItem* row, DispMode mode);
    void SetInput(const PartyListViewItem* row, bool isInput);
    COMPONENT(PartyListViewItemDraw)
};

class PartyListViewObject : public ListViewObject {
public:
    // Not the same numbers as the manager's InitMode, which has no INVISIBLE or INVALID: VALID is
    // 2 here and 1 there, INPUT is 3 here and 2 there. A manager mode must be translated by name
    // and not by a cast.
    enum class InitMode : int32_t { INVISIBLE, INVALID, VALID, INPUT, ORGANIZATION_GUIDE_DECK_EMPTY_SELECT };
    enum class State : int32_t { INIT, IDLE, MOVE, INPUT };
    using DispMode = PartyListViewItemDraw::DispMode;

    using ListViewObject::GetItem;
    // Null while the cell has no row, which is why takesTaps() tests it as well as the state.
    PartyListViewItem* party() const { return GetItem<PartyListViewItem>(); }
    void SetItem(ListViewItem* item) override;
    void SetItem(ListViewItem* item, ListViewItemSeed* seed) override;
    void SetInput(bool isInput) override;
    GameObject* CreateDragObject() override;
    void Init(InitMode initMode, std::function<void()> callback = nullptr);

    void SelectMemberServant(int32_t m);
    void SelectMemberEquip(int32_t m);
    void OnClickListViewChangeParty(); // beside its members
    void OpenServantDetail(int32_t m);
    void OpenEquipDetail(int32_t m);
// Turns an operation with a place number into six methods without parameters. The names count from
// 1 and the places from 0, so OnClickItem3() calls SelectMemberServant(2).
#define FOR_EACH_MEMBER(Name, operation)                                                                               \
    void Name##1() { operation(0); }                                                                                   \
    void Name##2() { operation(1); }                                                                                   \
    void Name##3() { operation(2); }                                                                                   \
    void Name##4() { operation(3); }                                                                                   \
    void Name##5() { operation(4); }                                                                                   \
    void Name##6() { operation(5); }
    FOR_EACH_MEMBER(OnClickItem, SelectMemberServant)
    FOR_EACH_MEMBER(OnLongPressItem, OpenServantDetail)
    FOR_EACH_MEMBER(OnClickItemEquip, SelectMemberEquip)
    FOR_EACH_MEMBER(OnLongPressItemEquip, OpenEquipDetail)
#undef FOR_EACH_MEMBER
    void wake() override;
    COMPONENT(PartyListViewObject)

private:
    void endDetail(); // the owner reads the party again
    // Both halves are needed: a cell can be in INPUT without a row, and a cell with a row can be
    // in a state in which it is merely shown.
    bool takesTaps() const { return state == State::INPUT && party(); }
    State state = State::INIT;
    DispMode dispMode = DispMode::INVISIBLE;
    Ptr<PartyListViewItemDraw> itemDraw;
    int32_t showIndex = 0; // the row whose status is open
};

class PartyListViewManager : public ListViewManager {
public:
    enum class InitMode : int32_t { NONE, VALID, INPUT, ORGANIZATION_GUIDE_DECK_EMPTY_SELECT };
    // What report() tells besides the row and the place. The numbers differ from
    // PartyOrganizationChangeMenu::ResultKind, so a value of one cannot stand for a value of the
    // other.
    enum class ResultKind : int32_t { NONE, SELECT_SERVANT, SELECT_EQUIP, CHANGE_PARTY, MODIFY_STATUS };
    using CallbackFunc = std::function<void(ResultKind kind, int32_t n, int32_t m)>; // a row, and a place in it
    using Rows = std::vector<Ref<PartyListViewItem>>;

    Ptr<GameObject> explanationBase;
    Ptr<Label> explanationLabel;

    void CreateList(PartyListViewItem::MenuKind menuKind, const Rows& baseDeckItemList, int32_t partyNum,
                    const Ref<EventUpValSetupInfo>& setupInfo, const Ref<QuestRestrictionInfo>& questRestrictionInfo,
                    int32_t friendBonusVal);
    void DestroyList();
    Ref<PartyListViewItem> GetItem(int32_t index) const; // nothing outside the list
    // Goes through GetItem(), so a centre index outside the list gives nothing and the caller has
    // to test the result.
    Ref<PartyListViewItem> GetCenterItem() const { return GetItem(GetCenterIndex()); }
    void SetMode(InitMode mode);
    // The parameters of the lambda choose between this overload and the next: three parameters
    // lead here, none lead to `ended`. A bare nullptr fits both and does not compile.
    void SetMode(InitMode mode, CallbackFunc callback);
    void SetMode(InitMode mode, std::function<void()> ended); // once all cells have changed
    void MoveCenterItem(int32_t index, bool isAnimation);
    void ForceJumpItem(int32_t targetIndex); // stops scrolling
    void OnMoveEnd();

    void report(ResultKind kind, int32_t n, int32_t m); // for the cells

    // ---- the equipment that an event lends
    void UpdateEventLimitEquip(int32_t index);
    void SetEventLimitEquipSetting();
    bool IsUseEventLimitEquipUserWill(int32_t index) const;
    COMPONENT(PartyListViewManager)

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;

private:
    // Takes the mode of the cells, not that of the manager, so the translation between the two
    // enums comes before this call.
    void RequestListObject(PartyListViewObject::InitMode mode);
    PartyListViewIndicator* partyIndicator() const;
    InitMode initMode = InitMode::NONE;
    CallbackFunc callbackFunc;
    std::function<void()> callbackFunc2;
    int32_t callbackCount = 0;
};
}
