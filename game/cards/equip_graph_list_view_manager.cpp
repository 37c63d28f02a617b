#include "game/cards/equip_graph_list_view_manager.h"
#include "game/cards/servant_filter_select_menu.h"
#include "game/cards/servant_sort_select_menu.h"
#include "game/common/kinds/rarity.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/party/party_list_view_item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/list/ui_touch_press.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(EquipGraphListViewManager, infoDataLabel, infoData2Label, bonusFilterKindLabel, servantItemDraw,
       sortExplanationSprite, filterButton, sortButton, orderButton, bonusFilterKindButton)
CALLABLE(EquipGraphListViewManager, OnClickListView)

void EquipGraphListViewManager::wake() {
    ListViewManager::wake();
    auto onTap = [this](UICommonButton& button, std::function<void()> act) {
        button.onClick.set(whileAlive([this, act = std::move(act)] {
            if (!IsInput()) return;
            SoundManager::playSystemSe(SystemSeKind::DECIDE);
            act();
        }));
    };
    onTap(*filterButton, [this] {
        CommonUI::Instance()->OpenServantFilterSelectMenu(ServantFilterSelectMenu::Kind::SERVANT_EQUIP, sort, this,
                                                          whileAlive([this](bool isChanged) {
                                                              if (isChanged) sortAgain();
                                                              CommonUI::Instance()->CloseServantFilterSelectMenu();
                                                          }));
    });
    onTap(*sortButton, [this] {
        CommonUI::Instance()->OpenServantSortSelectMenu(ServantSortSelectMenu::Kind::SERVANT_EQUIP_NORMAL_SELECT, sort,
                                                        false, whileAlive([this](bool isChanged) {
                                                            if (isChanged) sortAgain();
                                                            CommonUI::Instance()->CloseServantSortSelectMenu();
                                                        }));
    });
    onTap(*orderButton, [this] {
        sort->SetAscendingOrder(!sort->IsAscendingOrder());
        sortAgain();
    });
    onTap(*bonusFilterKindButton, [this] {
        if (isQuestStart)
            sort->IncBonusKind(bonusEventIdList, {}, 0, {});
        else
            sort->IncBonusKind2(bonusEventIdList, {}, {}, {}, {});
        sortAgain();
    });
}

// ---- rows
void EquipGraphListViewManager::CreateList(const Ref<PartyListViewItem>& party, int32_t member,
                                           const Ref<EventUpValSetupInfo>& setup) {
    sort = ListViewSort::kept(SORT_SAVE_KEY, ListViewSort::SortKind::LEVEL, false);
    sort->Load();
    memberIndex = member;
    isQuestStart = !setup || setup->IsQuestStart();
    bonusEventIdList = setup ? setup->ServantEquipFilterEventIdList() : List<int32_t>();
    sort->SetIsBonusKind(!bonusEventIdList.isEmpty());
    if (sort->IsBonusKind() && isQuestStart)
        sort->AlignBonusKind(bonusEventIdList, {}, 0, {});
    else if (sort->IsBonusKind())
        sort->AlignBonusKind2(bonusEventIdList, {}, {}, {}, {});
    bonusFilterKindButton->gameObject().isActive(sort->IsBonusKind());

    ListViewManager::CreateList(0);
    servantItemInfo = nullptr;
    auto& place = party->GetMember(member);
    if (!place || place->IsFollower()) return; // a support keeps what it wears
    servantItemInfo = make<EquipGraphServantItem>(place);
    servantItemDraw->SetItem(*servantItemInfo);
    maxCost = party->MaxCost();
    baseCost = party->Cost() - servantItemInfo->EquipCost();

    auto owned = DataManager::getMasterData<UserServantMaster>().getServantEquipList();
    for (auto& card : owned) {
        itemList.add(make<EquipGraphListViewItem>(int32_t(itemList.size()), card, servantItemInfo->EquipUserSvtId(),
                                                  *party, setup));
    }
    auto player = UserGameMaster::getSelfUserGame();
    infoDataLabel->text(LocalizationManager::Format("SUM_INFO", owned.size(), player ? player->svtEquipKeep : 0));
    if (emptyMessageLabel)
        emptyMessageLabel->text(text(owned.empty() ? "SERVANT_EQUIP_EMPTY" : "SERVANT_SORT_FILTER_RESULT_EMPTY"));
    RefrashListDisp();
    applyScale();
    sortAgain();
}
void EquipGraphListViewManager::DestroyList() {
    ListViewManager::DestroyList();
    sort->Save();
}
std::vector<Ref<EquipGraphListViewItem>> EquipGraphListViewManager::rows() const {
    std::vector<Ref<EquipGraphListViewItem>> all;
    for (int32_t i = 0; i < ItemSum(); ++i) all.emplace_back(static_cast<EquipGraphListViewItem*>(GetItem(i).get()));
    return all;
}
Ref<EquipGraphListViewItem> EquipGraphListViewManager::GetSelectItem() const {
    for (auto& row : rows())
        if (row->IsBase()) return row;
    return nullptr;
}
int32_t EquipGraphListViewManager::GetAmountSortValue(int32_t svtId) const {
    return int32_t(std::ranges::count_if(rows(), [&](auto& row) { return row->UserServant()->svtId == svtId; }));
}
bool EquipGraphListViewManager::isBaseItem(const ListViewItem& item) const {
    return static_cast<const EquipGraphListViewItem&>(item).IsBase();
}
void EquipGraphListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<EquipGraphListViewObject&>(obj).show();
    auto cell = Ptr<ListViewObject>(&obj);
    obj.gameObject().ensure<UITouchPress>().onLongPress.set(whileAlive([this, cell] {
        Ref<EquipGraphListViewItem> row = cell && IsInput() ? cell->GetItem<EquipGraphListViewItem>() : nullptr;
        if (row && callbackFunc) callbackFunc(ResultKind::SHOW_STATUS, row);
    }));
}
void EquipGraphListViewManager::OnClickListView(ListViewObject* cell) {
    auto press = cell->get<UITouchPress>();
    if (!IsInput() || (press && press->wasLongPress())) return;
    if (Ref<EquipGraphListViewItem> row = cell->GetItem<EquipGraphListViewItem>(); row && callbackFunc)
        callbackFunc(ResultKind::SELECT, row);
}

// ---- choosing
void EquipGraphListViewManager::choose(const Ref<EquipGraphListViewItem>& item) {
    if (auto before = GetSelectItem()) {
        before->IsBase(false);
        if (before->IsWeareMember(memberIndex)) baseCost += before->GetWeareMemberCost(); // it stays with its wearer
    }
    if (item) {
        item->IsBase(true);
        if (item->IsWeareMember(memberIndex)) baseCost -= item->GetWeareMemberCost(); // it leaves him
    }
    servantItemInfo->SetEquipTarget(item ? item->UserServant()->id : 0);
    servantItemDraw->SetItem(*servantItemInfo);
    RefrashListDisp();
}
void EquipGraphListViewManager::SelectEquip(const Ref<EquipGraphListViewItem>& item, std::function<void()> callback) {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    if (item->IsBase() || !item->IsWeareMember(memberIndex)) {
        choose(item->IsBase() ? nullptr : item);
        return callback();
    }
    auto question = LocalizationManager::Format("EQUIP_GRAPH_USE_WARNING_MESSAGE", servantItemInfo->NameText(),
                                                item->WeareServantName(), servantItemInfo->ClassName(),
                                                item->WeareServantClassName(),
                                                Rarity::getRarityType(servantItemInfo->Member()->RarityId()),
                                                Rarity::getRarityType(item->WeareServantRarity()));
    CommonUI::Instance()->OpenConfirmDialog(text("EQUIP_GRAPH_USE_WARNING_TITLE"), question,
                                            whileAlive([this, item, callback](bool isAgreed) {
                                                CommonUI::Instance()->CloseConfirmDialog();
                                                if (isAgreed) choose(item);
                                                callback();
                                            }),
                                            {.fontSize = BalanceConfig::DefaultFontSize});
}
void EquipGraphListViewManager::RefrashListDisp() {
    for (auto cell : ObjectList()) static_cast<EquipGraphListViewObject*>(cell)->show();
    int32_t total = TotalCost();
    infoData2Label->text(LocalizationManager::Format(maxCost < total ? "SUM_OVER_INFO" : "SUM_INFO", total, maxCost));
}

// ---- marks
bool EquipGraphListViewManager::GetSwapLockList(List<int64_t>& lockList, List<int64_t>& unlockList) const {
    for (auto& row : rows())
        if (row->IsSwapLock()) (row->IsLock() ? unlockList : lockList).add(row->UserServant()->id);
    return !lockList.isEmpty() || !unlockList.isEmpty();
}
bool EquipGraphListViewManager::GetSwapChoiceList(List<int64_t>& choiceList, List<int64_t>& unchoiceList) const {
    for (auto& row : rows())
        if (row->IsSwapChoice()) (row->IsChoice() ? unchoiceList : choiceList).add(row->UserServant()->id);
    return !choiceList.isEmpty() || !unchoiceList.isEmpty();
}
void EquipGraphListViewManager::ModifyList() {
    auto& owned = DataManager::getMasterData<UserServantMaster>();
    for (auto& row : rows()) {
        auto card = owned.getEntityFromId(row->UserServant()->id);
        row->Modify(card ? card : row->UserServant());
    }
    RefrashListDisp();
}

// ---- looks
using Scale = ListViewSort::ScaleType;
void EquipGraphListViewManager::ChangeIconScale() {
    auto now = Scale(sort->GetIconScaleKind());
    auto next = now == Scale::SMALL             ? Scale::EXTREMELY_SMALL
                : now == Scale::EXTREMELY_SMALL ? Scale::NORMAL
                                                : Scale::SMALL;
    sort->SetIconScaleKind(int32_t(next));
    sort->Save();
    applyScale();
    sortAgain();
}
// Smaller cells, and more of them in a row of the same width.
void EquipGraphListViewManager::applyScale() {
    auto kind = Scale(sort->GetIconScaleKind());
    int32_t inRow = kind == Scale::SMALL ? columns + 1 : kind == Scale::EXTREMELY_SMALL ? columns + 3 : columns;
    float scale = float(columns) / float(inRow);
    seed->arrangementVolume.x = float(inRow);
    seed->gameObject().localScale(Vec3(scale));
    float window = scrollView->gameObject().size.y, cellHeight = std::abs(seed->arrangementPich.y) * scale;
    seed->gameObject().localPosition({0, (window - cellHeight) / 2, 0});
}
std::string EquipGraphListViewManager::GetScaleButtonSpriteName() const {
    return ListViewSort::GetScaleKindSpriteName(sort->GetIconScaleKind());
}
void EquipGraphListViewManager::SetSortButtonImage() {
    if (sortKindLabel) sortKindLabel->text(sort->GetSortKindButtonText());
    bool isUp = sort->IsAscendingOrder(), isDate = sort->Kind() == ListViewSort::SortKind::CREATE ||
                                                   sort->Kind() == ListViewSort::SortKind::LOGIN_ACCESS;
    const char* text = isDate ? (isUp ? "btn_txt_old" : "btn_txt_new") : isUp ? "btn_txt_up" : "btn_txt_down";
    sortExplanationSprite->spriteName(text);
    if (sortOrderSprite) sortOrderSprite->spriteName(isUp != isDate ? "btn_sort_up" : "btn_sort_down");
    filterButton->get<Sprite>()->spriteName(sort->CheckFilterDefaultAll() ? "btn_filter" : "btn_filter_on");
    if (!sort->IsBonusKind()) return;
    bonusFilterKindLabel->text(isQuestStart ? sort->GetBonusKindText(bonusEventIdList, {})
                                            : sort->GetBonusKind2Text(bonusEventIdList, {}, {}, {}, {}));
}
}
