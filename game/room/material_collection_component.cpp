/*
 * Fills two pages with the same kind of list: the collection with its three tabs, and the
 * costumes. On the first one show() does the work for a tab, lists its entries and redraws all
 * three buttons with their counts. A row that is tapped comes back through onTap and opens the
 * status dialog or, for a costume, a short description. Both handlers refuse while the room is
 * held, and both hold it until their dialog is done.
 */
#include "game/room/material_collection_component.h"
#include "engine/core/answer.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/room/my_room_control.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/item_detail_info_component.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
FIELDS(MaterialCollectionComponent, listViewManager, servantTabButton, servantEquipTabButton, commandCodeTabButton)
CALLABLE(MaterialCollectionComponent, OnClickTabServant, OnClickTabServantEquip, OnClickTabCommandCode)
FIELDS(MaterialCostumeComponent, listViewManager, itemDetailInfoComp)
using Listed = MaterialCollectionServantListViewItem::Kind;

// ---- whom and what he has met
Task MaterialCollectionComponent::enter() {
    listViewManager->onTap = [this](MaterialCollectionServantListViewItem& row) {
        if (!room().isHeld()) run(showStatus(&row), "status");
    };
    // Goes past SetTabKind(), which ignores the tab that is already set. After a visit that ended
    // on the servants it would leave the list empty, as leave() has destroyed it.
    show(Listed::SERVANT);
    co_return;
}
Task MaterialCollectionComponent::leave() {
    listViewManager->DestroyList();
    co_return;
}
void MaterialCollectionComponent::SetTabKind(Listed kind) {
    if (room().isHeld() || kind == tabKind) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    show(kind);
}
void MaterialCollectionComponent::show(Listed kind) {
    tabKind = kind;
    listViewManager->CreateList(kind);
    // Draws one button. It runs for all three each time, since the tab that was on has to go off.
    // The button needs children called "title" and "count".
    auto tab = [&](UICommonButton& button, Listed its, const char* title, const char* key, auto&& entries) {
        bool isOn = its == kind;
        // Met means found or owned. Of three entries with GET, FIND and NOT_GET the label says 2
        // of 3.
        auto met = std::ranges::count_if(entries, [](auto& row) {
            return isOneOf(CollectionStatus::Kind(row->status),
                           {CollectionStatus::Kind::FIND, CollectionStatus::Kind::GET});
        });
        button.get<Sprite>()->spriteName(isOn ? "btn_bg_19" : "btn_bg_12");
        button.gameObject().find("title")->get<Sprite>()->spriteName(
            formatText("btn_txt_{0}_{1}", title, isOn ? "on" : "off"));
        auto& count = *button.gameObject().find("count")->get<Label>();
        count.text(LocalizationManager::Format(key, met, entries.size()));
        count.effectColour(isOn ? LocalizationManager::GetSelectEffectColor()
                                : LocalizationManager::GetNormalEffectColor());
    };
    int32_t owned = 0, found = 0;
    auto& servants = table<UserServantCollectionMaster>();
    // The two flags ask for servants here and for equipment below. The list makes the same calls,
    // so the total on a button is the number of its rows before filtering.
    tab(*servantTabButton, Listed::SERVANT, "servant", "CHARA_GRAPH_TAB_SERVANT",
        servants.getCollectionList(owned, found, false, true));
    tab(*servantEquipTabButton, Listed::SERVANT_EQUIP, "zozizirizoda", "CHARA_GRAPH_TAB_SERVANT_EQUIP",
        servants.getCollectionList(owned, found, true, false));
    tab(*commandCodeTabButton, Listed::COMMAND_CODE, "cc", "CHARA_GRAPH_TAB_COMMAND_CODE",
        table<UserCommandCodeCollectionMaster>().getCollectionList(owned, found));
}
// Takes a Ref and not a plain reference, because the row is still needed after the coroutine has
// first waited.
Task MaterialCollectionComponent::showStatus(Ref<MaterialCollectionServantListViewItem> row) {
    constexpr auto Kind = ServantStatusDialog::Kind::COLLECTION;
    auto holding = room().hold();
    auto ui = CommonUI::Instance();
    struct Seen {
        int32_t quest = 0; // which he goes on to
        bool isIndividualityChanged = false;
    };
    // Waits until the dialog reports back. What it says is kept in Seen, as closing the dialog
    // comes first and is awaited, too.
    auto seen = co_await answer<Seen>([&](auto tell) {
        auto hear = [tell](bool, bool isChanged, int32_t quest) { tell(Seen{quest, isChanged}); };
        // A row has either a command code or a servant entry, and the dialog has an overload for
        // each.
        if (row->userCommandCodeCollectionEntity)
            ui->OpenServantStatusDialog(Kind, row->userCommandCodeCollectionEntity, hear);
        else
            ui->OpenServantStatusDialog(Kind, row->userSvtCollectionEntity, hear);
    });
    co_await answer<Told>([&](auto tell) { ui->CloseServantStatusDialog(tell); });
    // Stops before the list is touched, since the scene changes anyway.
    if (seen.quest > 0)
        co_return void(MeridelSceneManager::transitionScene(SceneList::Type::Terminal)); // leads on there
    // A new order is needed only in this case; drawing the cells again is done after every visit
    // to the dialog.
    if (seen.isIndividualityChanged) listViewManager->SortItem();
    listViewManager->refresh();
}

// ---- what they can wear
Task MaterialCostumeComponent::enter() {
    listViewManager->onTap = [this](MaterialCollectionServantListViewItem& row) {
        if (room().isHeld()) return;
        // Keeps the room held until the description is closed, as the callback owns the hold.
        auto closed = whileAlive([this, holding = room().hold()](bool) { itemDetailInfoComp->Close(); });
        // Every row on this page is made from a costume, so svtCostumeEntity is set.
        itemDetailInfoComp->OpenItemMsgInfo(row.svtCostumeEntity->name, row.svtCostumeEntity->detail, closed);
    };
    listViewManager->CreateList(Listed::SERVANT_COSTUME);
    co_return;
}
Task MaterialCostumeComponent::leave() {
    listViewManager->DestroyList();
    co_return;
}
}
