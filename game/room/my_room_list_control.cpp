/*
 * Builds the room's menu from the pages found below MyRoomControl and keeps its rows current. The
 * list's Setup() creates the rows once, in order of their place, and on later calls only refreshes
 * them, lays them out again and resets the scroll position. A row without a page is the way back
 * to the title, and whatever reads a page here treats null that way. A tap opens the page, goes to
 * the title, or tells the player what is still missing.
 */
#include "game/room/my_room_list_control.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/masterdata/localization_manager.h"
#include "game/room/my_room_control.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(MyRoomMenuEntry, icon, menuNameLb, shade)
CALLABLE(MyRoomMenuEntry, OnClickEntry)
FIELDS(MyRoomListControl, menuListScrollView, myRoomListGrid, entry)

MyRoomPage::Entry MyRoomListControl::entryOf(const MyRoomPage* page) {
    constexpr MyRoomPage::Entry BackToTitle{10, "MYROOM_MENU_NAME_9", "img_myroom_9",
                                            "MYROOM_HELP_RETURN_TITLE_EXPLANATION"};
    return page ? page->kind().entry : BackToTitle;
}

void MyRoomMenuEntry::Setup() {
    auto entry = MyRoomListControl::entryOf(page.get());
    gameObject().isActive(!page || page->isThere());
    icon->spriteName(entry.icon);
    menuNameLb->text(text(entry.name));
    bool isOpen = !page || page->whatIsMissing().empty();
    shade->isActive(!isOpen);
}
void MyRoomMenuEntry::OnClickEntry() {
    auto& room = *gameObject().getAbove<MyRoomControl>();
    if (room.isHeld()) return;
    if (auto missing = page ? page->whatIsMissing() : ""; !missing.empty()) {
        SoundManager::playSystemSe(SystemSeKind::WARNING);
        return CommonUI::Instance()->OpenNotificationDialog({}, missing, nullptr, {.canMaskTouchClose = true});
    }
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    page ? room.Open(page.get()) : room.GoToTitle();
}

MyRoomListControl::Entries MyRoomListControl::entries() const {
    Entries all{{entryOf(nullptr).place, nullptr}};
    for (auto page : gameObject().getAbove<MyRoomControl>()->gameObject().allBelow<MyRoomPage>()) {
        // Place 0 means no row. The map starts with the title's place 10, so a page that also
        // claims 10 throws, just as two pages with the same place do.
        if (auto place = page->kind().entry.place; place > 0 && !all.emplace(place, page).second)
            throw std::logic_error("two pages have the place " + std::to_string(place) + " in the room's menu");
    }
    return all;
}
void MyRoomListControl::Setup() {
    auto& grid = myRoomListGrid->gameObject();
    if (grid.children().empty()) {
        for (auto& [place, page] : entries()) {
            auto& object = *createObject(&entry.seed(*this), &grid);
            object.name("entry" + std::to_string(place));
            object.get<MyRoomMenuEntry>()->page = page;
        }
    }
    for (auto each : grid.allBelow<MyRoomMenuEntry>()) each->Setup();
    myRoomListGrid->reposition();
    menuListScrollView->resetPosition();
}
}
