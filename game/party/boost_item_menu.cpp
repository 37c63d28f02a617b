/*
 * Offers the items that may be spent on a quest and hands the answer back through a callback.
 * Open() fills the dialog and the list; a tap on a row, the plain buttons and the information
 * button end in choose(), which saves the options before it tells the caller. Rows read the tables
 * once, when they are made, and cells draw from the rows. Choosing doesn't close the dialog: it
 * stays in SELECTED, from where Open() can ask again.
 */
#include "game/party/boost_item_menu.h"
#include "game/common/option_manager.h"
#include "game/common/signed_in.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/item_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(BoostItemListViewObject, itemIconInfo, nameLabel, detailLabel, infoLabel, numLabel, magnificationSprite,
       maskSprite)
FIELDS(BoostItemListViewManager)
CALLABLE(BoostItemListViewManager, OnClickListView)
FIELDS(BoostItemMenu, itemListViewManager, titleDetailLabel, useConfirmOptionLabel, setupConfirmSprite,
       informationButton)
CALLABLE(BoostItemMenu, OnClickInfomation, OnClickSetupConfirm)

// ---- the items
BoostItemListViewItem::BoostItemListViewItem(int32_t index, int32_t itemId, int32_t questId)
    : ListViewItem(index),
      itemEntity(table<ItemMaster>().getEntityFromId(itemId)) {
    // Without a record of this item the player has none of it, and the row shows 0.
    auto owned = table<UserItemMaster>().getEntityFromIdNull(userId(), itemId);
    itemPossessionSum = owned ? owned->num : 0;
    // The row for item 0 holds what the quest brings without an item. With 100 there and 300 for
    // this item the factor is 3; 250 gives 2, as the fraction is dropped. A usual amount of 0
    // gives 0 instead of a division by zero, and a quest without these rows keeps the initial 1.
    auto usual = table<QuestRacePointMaster>().getEntityFromId(questId, 0);
    auto boosted = usual ? table<QuestRacePointMaster>().getEntityFromId(questId, itemId) : nullptr;
    if (boosted) magnification = usual->addPoint ? boosted->addPoint / usual->addPoint : 0;
}
std::string BoostItemListViewItem::SkillText() const {
    // The item's value is looked up as a skill id; without such a skill the item's own description
    // is shown.
    auto skill = table<SkillMaster>().getEntityFromId(itemEntity->value);
    return skill ? skill->getEffectExplanation(0) : itemEntity->detail;
}
void BoostItemListViewObject::show(const BoostItemListViewItem& item) {
    itemIconInfo->SetItem(item.Item(), -1);
    nameLabel->text(item.Item()->name);
    WrapControlText::textAdjust(detailLabel.get(), item.SkillText(), DETAIL_FONT_SIZE);
    infoLabel->text(text("CURRENT_NUM_TXT"));
    numLabel->text(LocalizationManager::GetNumberFormat(item.Sum()));
    // Factors of 0 and 1 show no badge; 3 shows "icon_race_3".
    magnificationSprite->isEnabled(item.Magnification() > 1);
    magnificationSprite->spriteName("icon_race_" + std::to_string(item.Magnification()));
    maskSprite->isActive(item.Sum() < 1);
}
void BoostItemListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    static_cast<BoostItemListViewObject&>(obj).show(static_cast<BoostItemListViewItem&>(item));
}
void BoostItemListViewManager::CreateList(const List<int32_t>& itemIds, int32_t questId) {
    ListViewManager::CreateList(0);
    // ItemSum() is read before the row is added, so the first row gets index 0, the second 1 and
    // so on.
    for (auto id : itemIds) itemList.add(make<BoostItemListViewItem>(ItemSum(), id, questId));
    SortItem();
}
void BoostItemListViewManager::OnClickListView(ListViewObject* cell) {
    if (auto item = cell->GetItem<BoostItemListViewItem>(); item && onTap) onTap(*item);
}

// ---- the choice
void BoostItemMenu::Open(const Ref<EventUpValSetupInfo>& setupInfo, bool isFriendChocolate,
                         std::function<void(Choice)> callback) {
    auto items = table<ItemMaster>().GetBoostItemList(setupInfo);
    // The caller is answered before Open() returns, and the dialog's state and sounds stay
    // untouched.
    if (items.isEmpty()) return callback({ResultKind::SELECT, nullptr});
    if (state == State::SELECTED)
        state = State::INIT; // it stayed while the player was asked or shown something else
    else
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
    decideSound = SystemSeKind::DECIDE2;
    chosen = std::move(callback);
    // To decide with the button instead of a tap on a row means SELECT without an item.
    auto answered = [this](bool isDecide) { choose({isDecide ? ResultKind::SELECT : ResultKind::CANCEL, nullptr}); };
    // This block refers to locals of Open(), so it has to run before Open() returns. The onTap
    // below lives longer and therefore captures nothing but the menu.
    ask(answered, [&] {
        std::string variant = isFriendChocolate ? "_FRIEND_CHOCOLATE" : "";
        show(titleLabel, text(isFriendChocolate ? "BOOST_ITEM_USE_TITLE_FRIEND_CHOCOLATE" : "BOOST_ITEM_USE_TITILE"));
        titleDetailLabel->text(text("BOOST_ITEM_USE_DETAIL" + variant));
        useConfirmOptionLabel->text(text("BOOST_ITEM_USE_OPTION" + variant));
        show(decideLabel, text("BOOST_ITEM_USE_DECIDE"));
        show(cancelLabel, text("BOOST_ITEM_USE_CANCEL"));
        informationButton->gameObject().isActive(!isFriendChocolate);
        itemListViewManager->CreateList(items, setupInfo->QuestId());
        itemListViewManager->onTap = [this](auto& item) {
            if (item.Sum() < 1) return SoundManager::playSystemSe(SystemSeKind::WARNING);
            choose({ResultKind::SELECT, &item});
        };
        showOption();
    });
}
void BoostItemMenu::choose(Choice choice) {
    // SELECTED passes too, but after a first answer `chosen` is empty: a second one tells nobody
    // until Open() has set a new callback.
    if (state != State::INPUT && state != State::SELECTED) return;
    state = State::SELECTED;
    callbackFunc = nullptr;
    // The callback is taken out before the save, so it runs at most once and may itself call
    // Open() with a new one.
    auto tell = [callback = std::exchange(chosen, nullptr), choice] {
        if (callback) callback(choice);
    };
    OptionManager::SaveData(whileAlive(tell)); // the player may have changed whether he is asked
}
void BoostItemMenu::showOption() {
    setupConfirmSprite->spriteName(OptionManager::GetBoostItemUseConfirm() ? "btn_on" : "btn_off");
}
void BoostItemMenu::OnClickSetupConfirm() {
    // The switch works only while the question is open; choose() does the saving.
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    OptionManager::SetBoostItemUseConfirm(!OptionManager::GetBoostItemUseConfirm());
    showOption();
}
void BoostItemMenu::Init() {
    itemListViewManager->DestroyList();
    QuestionDialog::Init();
}
}
