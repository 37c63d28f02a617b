#pragma once
// A few missions of an event, opened from a place on its map. From here the player can go on to all of them.
#include "game/ui/common/question_dialog.h"

namespace engine {
class Sprite;
}
namespace game {
class EventMissionItemListViewManager;
struct EventDetailEntity;
struct EventMissionEntity;

class MissionListDlgComponent : public QuestionDialog {
public:
    static constexpr int32_t SCROLL_ENABLED_VIEW_COUNT = 1; // up to here the window is small
    Wired<Label> subTitleLabel;
    Wired<EventMissionItemListViewManager> missionListViewManager;
    Wired<Sprite> listBg;

    // The callback hears whether he wants to see all missions.
    void OpenEventMissionListDialog(const std::string& title, const std::string& subTitle,
                                    const Ref<EventDetailEntity>& event, const List<Ref<EventMissionEntity>>& missions,
                                    CallbackFunc callback);
    void destroyed() override;
    COMPONENT(MissionListDlgComponent)

private:
    void useSmallDesign();
    bool hasNotifications = false;
};
}
