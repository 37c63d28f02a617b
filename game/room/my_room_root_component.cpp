/*
 * Takes the room's scene through its life, from wiring the back button to clearing the background.
 * Start-up waits for the atlas, then puts the display in order, lets the favourite arrive and
 * gives the jump to MyRoomControl, and leaves the base class's start-up to the end. Coming back
 * from another scene skips all this and only restores the bar and asks the control whether to go
 * on.
 */
#include "game/room/my_room_root_component.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/room/my_room_control.h"
#include "game/room/my_room_display.h"
#include "game/room/my_room_favourite.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/asset_textures.h"

namespace game {
FIELDS(MyRoomRootComponent, backTexture)

void MyRoomRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    auto control = get<MyRoomControl>();
    control->titleInfo->SetBackBtnAct(control->whileAlive([control] { control->OnClickBack(); }));
    MeridelSceneManager::endInitialize(this);
}
void MyRoomRootComponent::beginStartUp(const Ref<Record>& data) {
    constexpr int32_t BarDepth = 35;
    setMainMenuBar(int32_t(MainMenuBar::Kind::MYROOM), BarDepth);
    SoundManager::playBgm(MyRoomControl::getChangeMyRoomBgm());
    AtlasManager::LoadOutGameAtlas(whileAlive([this, jump = data.as<SceneJumpInfo>()] {
        auto fadeIn = whileAlive([this] { SceneRootComponent::beginStartUp(); });
        get<MyRoomDisplay>()->reset();
        get<MyRoomFavourite>()->arrive();
        get<MyRoomControl>()->initMyRoom(jump);
        // A true result leaves fadeIn to the texture. On false the default background is tried,
        // and if that fails too fadeIn is called here, so the scene starts even without a picture.
        if (backTexture->SetAssetImage(MyRoomControl::getBgImgName(), fadeIn)) return;
        if (!backTexture->SetAssetImage(formatText("Back/back{0}", MyRoomControl::DEFAULT_BG_ID), fadeIn)) fadeIn();
    }));
}
void MyRoomRootComponent::beginFinish() {
    get<MyRoomControl>()->quit();
    get<MyRoomDisplay>()->reset(); // the bar belongs to all scenes
    get<MyRoomFavourite>()->quit();
    backTexture->ClearImage();
}
void MyRoomRootComponent::beginResume(const Ref<Record>&) {
    resumeMainMenuBar();
    if (get<MyRoomControl>()->resume()) SceneRootComponent::beginStartUp();
}
}
