/*
 * Fills a question dialog with a short list of event missions. The notification atlas is loaded
 * first, and only its callback sets the labels, fits the layout to the number of rows and creates
 * the list. Closing the dialog's life in destroyed writes the records of new missions and gives
 * the atlas back, so load and release have to stay paired.
 */
#include "game/mission/mission_list_dlg_component.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/mission/event_mission_item_list_view_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/event_reward_save_data.h"
#include "game/userdata/user_mission_records.h"

namespace game {
FIELDS(MissionListDlgComponent, subTitleLabel, missionListViewManager, listBg)

void MissionListDlgComponent::OpenEventMissionListDialog(const std::string& title, const std::string& subTitle,
                                                         const Ref<EventDetailEntity>& event,
                                                         const List<Ref<EventMissionEntity>>& missions,
                                                         CallbackFunc callback) {
    SetMask();
    // Set before the load is asked for, so destroyed releases the atlas even if the callback never
    // got to run.
    hasNotifications = true; // the rows' boards are among them
    // Captures by copy, because the arguments are references that may be gone when the atlas
    // arrives; whileAlive ties the callback to this component.
    AtlasManager::LoadNotification(whileAlive([=, this] {
        ask(
            callback,
            [&] {
                titleLabel->text(title);
                subTitleLabel->text(subTitle);
                auto rows = orEmpty(missions);
                // Has to follow orEmpty: a missing list counts as zero rows and gets the small
                // window too.
                if (int32_t(rows.size()) <= SCROLL_ENABLED_VIEW_COUNT) useSmallDesign();
                // This number is shared, so it is reset before the list is created, or a choice
                // made elsewhere would carry over.
                EventRewardSaveData::FilterId = 0;
                missionListViewManager->CreateList(std::vector(rows.begin(), rows.end()), event ? event->eventId : 0,
                                                   event && event->HasFlag(EventDetailEntity::Flag::DAILY_MISSION),
                                                   false);
            },
            MaskType::MASK);
    }));
}
// Moves the parts closer around a list of fixed height and keeps its width. With scrolling off,
// the content is centred instead. Nothing here restores the large layout.
void MissionListDlgComponent::useSmallDesign() {
    constexpr float TitleY = 180, SubTitleY = 140, ButtonY = -165, ListHeight = 180;
    placeY(titleLabel->gameObject(), TitleY);
    placeY(subTitleLabel->gameObject(), SubTitleY);
    placeY(closeButton->gameObject(), ButtonY);
    placeY(decideButton->gameObject(), ButtonY);
    listBg->size({listBg->size().x, ListHeight});
    missionListViewManager->SetScrollEnable(false);
    missionListViewManager->scrollView->contentPivot = Pivot::Center;
}
void MissionListDlgComponent::destroyed() {
    UserMissionNewManager::WriteData();
    // The exchange clears the flag as it reads it, so one load is released once, and a dialog that
    // was never opened releases nothing.
    if (std::exchange(hasNotifications, false)) AtlasManager::ReleaseNotification();
}
}
