#include "game/room/my_room_list_control.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/boot/opening_movie_data.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/net/network_manager.h"
#include "game/room/my_room_control.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"

namespace game {
using MENUTYPE = MyRoomPage::MENUTYPE;
FIELDS(MyRoomMenuEntry, type, icon, menuNameLb)
CALLABLE(MyRoomMenuEntry, OnClickEntry)
FIELDS(MyRoomListControl, menuListScrollView, myRoomListGrid)

static bool isThere(MENUTYPE type) {
    switch (type) {
    case MENUTYPE::NOTICE: return !BalanceConfig::IsIOS_Examination;
    case MENUTYPE::SERIALCODE: return BalanceConfig::SerialCodeMenuDispFlg == 1;
    case MENUTYPE::CONTINUEDEVICE: return NetworkManager::PlatformManagement()[5] != 0;
    default: return true;
    }
}
static bool isLocked(MENUTYPE type) {
    return type == MENUTYPE::FAVORITE_CHANGE && !TutorialFlag::Get(TutorialFlag::Id::TUTORIAL_LABEL_FAVORITE2);
}

void MyRoomMenuEntry::Setup() {
    static constexpr MENUTYPE Order[] = {
        MENUTYPE::MATERIAL,        MENUTYPE::ITEM,   MENUTYPE::SOUND_PLAYER, MENUTYPE::PROFILE,
        MENUTYPE::FAVORITE_CHANGE, MENUTYPE::NOTICE, MENUTYPE::OPTION,       MENUTYPE::SERIALCODE,
        MENUTYPE::CONTINUEDEVICE,  MENUTYPE::MAIN}; // as their names are numbered
    auto number = int32_t(std::ranges::find(Order, type) - Order);
    gameObject().isActive(isThere(type));
    icon->spriteName(formatText("img_myroom_{0}", number));
    menuNameLb->text(text(formatText("MYROOM_MENU_NAME_{0}", number)));
    gameObject().getBelow<Widget>()->colour(isLocked(type) ? Colour(0.5f, 0.5f, 0.5f, 1) : Colour(1));
}
void MyRoomMenuEntry::OnClickEntry() {
    auto& room = *gameObject().getAbove<MyRoomControl>();
    if (room.isHeld()) return;
    if (isLocked(type)) {
        SoundManager::playSystemSe(SystemSeKind::WARNING);
        auto war = table<WarMaster>().getEntityFromId(OpeningMovieData::GetFirstWarId());
        return CommonUI::Instance()->OpenNotificationDialog(
            {}, LocalizationManager::Format("MYROOM_MENU_FAVORITE_INFO_TXT", war ? war->longName : ""), nullptr,
            {.canMaskTouchClose = true});
    }
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    type == MENUTYPE::MAIN ? room.GoToTitle() : room.Open(type);
}

void MyRoomListControl::Setup() {
    for (auto entry : gameObject().allBelow<MyRoomMenuEntry>()) entry->Setup();
    myRoomListGrid->reposition();
    menuListScrollView->resetPosition();
}
}
