/*
 * Checks the game's global switches at the moment a finger goes down in the hub's waiting list.
 * look() compares each switch with its state of rest, or with what the player's options ask for,
 * and adds a test failure for each that differs. The journey itself goes on.
 */
#include "journeys/switch_watch.h"
#include "engine/core/world.h"
#include "engine/view/light.h"
#include "engine/view/pointer.h"
#include "engine/view/window.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/option_manager.h"
#include "game/hub/terminal_scene_component.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/se_manager.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/userdata/random_limit_count_manager.h"
#include <gtest/gtest.h>

namespace journeys {
using namespace game;

void SwitchWatch::look() {
    bool isTouched = Pointer::touchCount() > 0, goesDown = isTouched && !wasTouched;
    // Stored before the early return, so that a finger that was already down elsewhere isn't taken
    // for a new touch once the hub is there.
    wasTouched = isTouched;
    auto hub = MeridelSceneManager::getNowSceneRootComponent<TerminalSceneComponent>();
    if (!goesDown || !hub || !hub->IsTerminalListAreaWait() || MeridelSceneManager::isBusy()) return;
    auto loader = ServantAssetLoadManager::Instance();
    // While the option is mute, the expected volume is 0, whatever level is stored.
    auto music = OptionManager::GetVolumeMute() ? 0 : OptionManager::GetBgmVolume();
    const std::pair<const char*, bool> switches[] = {
        {"time runs at another speed", world().clock.scale != 1},
        {"servants' looks are drawn by lot", RandomLimitCountManager::EnableRandomLimitCount()},
        {"the music is mute or low", BgmManager::IsMute() || BgmManager::GetMasterVolume() != music},
        {"sounds are mute", SeManager::IsMute()},
        {"nobody says that it loads", TerminalPramsManager::IsInvisibleConnectAndLoad()},
        {"figures do nothing on their way", !BattleFBXComponent::EnableEvent},
        {"the last battle is to be fought again", loader && loader->IsRetryTransition()},
        {"another number of frames is drawn", Window::frameRate() != (OptionManager::GetHighFPS() ? 60 : 30)},
        {"a mist lies over all", SceneLight::fog().isOn},
    };
    // insert() succeeds once for each text, so a switch that stays on is reported once by this
    // watch.
    for (auto& [what, isOn] : switches)
        if (isOn && told.insert(what).second) ADD_FAILURE() << "in the hub " << what;
}
}
