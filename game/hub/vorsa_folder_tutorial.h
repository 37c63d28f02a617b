#pragma once
// Explains the hub's folders: the ones that are always there when they are first entered, those of events by their
// help.
#include "game/common/helpers/action_extensions.h"
#include "game/common/tutorial_flag.h"
#include <map>

namespace game {
struct VorsaFolderTutorial {
    static constexpr int32_t VORSA_GATE_WAR_ID = 9999, VORSA_WEEKLY_WAR_ID = 1002, VORSA_FRIEND_STORY_WAR_ID = 1003;
    struct TutorialData {
        std::vector<TutorialFlag::ImageId> imageIds;
        TutorialFlag::Id flag;
    };
    static const std::map<int32_t, TutorialData> FolderTutorials;

    static bool CheckTutorial(int32_t warId, Callback callback); // whether OnClickHelp() has something to show
    static void OnClickHelp(int32_t warId);
};
}
