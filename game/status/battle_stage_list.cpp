/*
 * Fills and runs the vertical list of stages and costumes for a servant. CreateList turns the
 * servant's choices into items, SetObjectItem draws each in its cell, and SetMode says whether
 * taps count and who hears of them. A tap passes from the cell's button to the manager, which
 * gives the index to the callback once; the caller then marks the row through ChangeSelectIndex.
 * The indicator follows the scrolling and moves the list a row at a time.
 */
#include "game/status/battle_stage_list.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/range_labels.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ServantStatusBattleListViewObject, baseButton, nameRangeLabel)
FIELDS(ServantStatusBattleListViewManager)
CALLABLE(ServantStatusBattleListViewManager, OnClickListViewButton)
FIELDS(ServantStatusBattleListViewIndicator, topObject, bottomObject)
CALLABLE(ServantStatusBattleListViewIndicator, OnClickTop, OnClickBottom)

void ServantStatusBattleListViewObject::wake() {
    ListViewObject::wake();
    baseButton->onClick.set(whileAlive([this] {
        if (auto stages = dynamic_cast<ServantStatusBattleListViewManager*>(Manager()))
            stages->OnClickListViewButton(this);
    }));
}
void ServantStatusBattleListViewObject::show(bool isInput) {
    auto stage = GetItem<ServantStatusBattleListViewItem>();
    if (!stage) return;
    // A selected row that isn't enabled, as with an overwritten picture, keeps the pressed
    // background but doesn't get the chosen outline.
    bool isChosen = stage->isEnabled && stage->IsSelect();
    bool isCostume = stage->dispLimitCount >= ImageLimitCount::COSTUME_IMAGE_LIMIT_COUNT;
    bool isNamed = stage->isCanSelect || !stage->isMine;
    nameRangeLabel->effectColor(isChosen ? LocalizationManager::GetSelectEffectColor()
                                         : LocalizationManager::GetNormalEffectColor());
    // A costume shows its own name, a stage a text by number: stage 2 takes the key ending in
    // "LEVEL_2". One's own stage that can't be selected takes "LEVEL_CLOSE" instead, while another
    // player's keeps its number.
    nameRangeLabel->Set(isCostume ? stage->name
                                  : text("SERVANT_STATUS_IMAGE_LIMIT_COUNT_LEVEL_" +
                                         (isNamed ? std::to_string(stage->dispLimitCount) : std::string("CLOSE"))));
    if (auto sprite = baseButton->get<Sprite>()) sprite->spriteName(stage->IsSelect() ? "btn_bg_21" : "btn_bg_20");
    // The chosen row only loses its collider; the others go through the button's own enabled
    // state.
    if (isChosen)
        baseButton->SetColliderEnable(false, true);
    else
        baseButton->SetButtonEnable(isInput && stage->isEnabled && !stage->IsSelect(), true);
}

void ServantStatusBattleListViewIndicator::SetIndexMax(int32_t max) {
    pageMax = max;
    // Until a centre item is reported the index is -1, and turn does nothing.
    pageIndex = -1;
    for (auto arrow : {&topObject, &bottomObject}) (*arrow)->isActive(false);
}
void ServantStatusBattleListViewIndicator::OnModifyCenterItem(ListViewManager& list, ListViewItem* item, bool, bool,
                                                              bool, bool) {
    manager = &list;
    pageIndex = item ? item->Index() : -1;
}
void ServantStatusBattleListViewIndicator::OnModifyPosition(ListViewManager& list, ListViewItem*) {
    bool isTop, isBottom, isLeft, isRight;
    // The list reports all four directions at once; this one scrolls up and down, so left and
    // right go unused.
    list.GetCanScrollList(isTop, isBottom, isLeft, isRight);
    topObject->isActive(isTop);
    bottomObject->isActive(isBottom);
}
void ServantStatusBattleListViewIndicator::turn(int32_t step) {
    auto target = pageIndex + step;
    // No wrapping round: with pageMax 6 and the last row, 5, in the centre, a step down gives 6
    // and is dropped without a sound.
    if (!manager || pageIndex < 0 || target < 0 || target >= pageMax) return;
    SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
    manager->MoveCenterItem(target, true, true);
}

void ServantStatusBattleListViewManager::CreateList(const ServantStatusListViewItem& item) {
    CreateList(0);
    constexpr int32_t figures = 3;
    int32_t now = item.ConvertOverwriteDispImageLimitCount(), selected = 0;
    auto& choices = item.DispSelectList();
    int32_t count = choices ? int32_t(choices.size()) : 0;
    bool isEnabled = !item.IsConvertOverwriteImage() && (item.UserServant() || item.UserServantCollection());
    // At least three rows are made. With choices {0, 1} the third gets dispLimitCount 2 from its
    // index and can't be selected; a negative choice is treated the same way.
    for (int32_t i = 0; i < std::max(count, figures); ++i) {
        auto row = make<ServantStatusBattleListViewItem>(i);
        row->isCanSelect = i < count && choices[size_t(i)] >= 0;
        row->dispLimitCount = row->isCanSelect ? choices[size_t(i)] : i;
        row->svtId = item.SvtId();
        row->isEnabled = isEnabled && row->isCanSelect;
        row->isMine = item.IsMine();
        // Compares stages, not row numbers, as the two can differ once costumes are in the list.
        row->IsSelect(row->dispLimitCount == now);
        if (row->IsSelect()) selected = i;
        if (row->dispLimitCount >= ImageLimitCount::COSTUME_IMAGE_LIMIT_COUNT) {
            auto costume = table<ServantCostumeMaster>().getEntityFromId(row->svtId, row->dispLimitCount);
            row->name = costume ? costume->getShortName() : LocalizationManager::GetUnknownName();
        }
        itemList.add(row);
    }
    // Up to five rows fit and are centred; a longer list starts at the top.
    scrollView->contentPivot = ItemSum() <= LIST_VIEW_LENGTH ? Pivot::Center : Pivot::Top;
    SortItem(-1, true);
    // Rows 0 to 4 are in view from the start. A selected row further down, say 5, is brought to
    // the bottom edge without an animation.
    if (selected >= LIST_VIEW_LENGTH) MoveBottomItem(selected, false);
}
void ServantStatusBattleListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    // The base goes first: show reads the item through the cell and would otherwise find the old
    // one or none.
    ListViewManager::SetObjectItem(obj, item);
    static_cast<ServantStatusBattleListViewObject&>(obj).show(initMode == InitMode::INPUT);
}
void ServantStatusBattleListViewManager::redraw() {
    for (auto cell : ObjectList())
        static_cast<ServantStatusBattleListViewObject*>(cell)->show(initMode == InitMode::INPUT);
}
void ServantStatusBattleListViewManager::SetMode(InitMode mode, CallbackFunc callback) {
    initMode = mode;
    callbackFunc = std::move(callback);
    IsInput(mode == InitMode::INPUT);
    redraw();
}
void ServantStatusBattleListViewManager::ChangeSelectIndex(int32_t index) {
    // Exactly one row is left selected, or none when the index matches no row, such as the -1 from
    // IndexOfStage.
    for (int32_t i = 0; i < ItemSum(); ++i) GetItem(i)->IsSelect(i == index);
    redraw();
}
int32_t ServantStatusBattleListViewManager::IndexOfStage(int32_t dispLimitCount) const {
    for (int32_t i = 0; i < ItemSum(); ++i) {
        if (GetItem(i).as<ServantStatusBattleListViewItem>()->dispLimitCount == dispLimitCount) return i;
    }
    return -1;
}
void ServantStatusBattleListViewManager::OnClickListViewButton(ListViewObject* cell) {
    auto stage = cell ? cell->GetItem<ServantStatusBattleListViewItem>() : nullptr;
    if (!stage || !stage->isCanSelect || !stage->isEnabled) return;
    // The callback is taken out before it is called, so a second tap finds none, and the callback
    // may itself call SetMode without its new one being wiped afterwards.
    if (auto callback = std::exchange(callbackFunc, nullptr)) callback(stage->Index());
}
}
