/*
 * Counts the player's missions set by set and shows the sets in turn. Refresh gathers and sorts
 * them and sets the clock so that the next update shows the first; before that there are no sets,
 * and update just hides the strip. From then on update goes to another set after each Interval,
 * passes over those whose time is gone and fades the panel at the change. The numbers are those of
 * the last Refresh, while the time left is written anew as the server's clock moves on.
 */
#include "game/hub/master_mission_alert.h"
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/masterdata/tables/system/mst_mission.h"
#include "game/mission/master_mission_list_view_manager.h"
#include "game/net/network_manager.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/user_event_mission.h"

namespace game {
FIELDS(MasterMissionAlert, masterMissionAlertPanel, button, kindSprite, masterMissionCountNumLb,
       masterMissionAlertNumLb)

using Type = MissionType::Type;

// Sets of the day end when the day does, whatever their row says.
int64_t MasterMissionAlert::Set::end() const {
    return type == Type::DAILY ? NetworkManager::getNextDayTime(0) : row->endedAt;
}
bool MasterMissionAlert::Set::isShown() const { // limited ones also while a reward of theirs waits
    auto now = serverTime();
    // With endedAt 100 and closedAt 200, a limited set with a cleared mission is still shown at
    // 200 and gone at 201.
    return row->isOpenNow() || (type == Type::LIMITED && cleared > 0 && row->endedAt < now && now <= row->closedAt);
}

// dayEnd is 0 until the first Refresh, so the answer is yes before it.
bool MasterMissionAlert::isOfYesterday() const { return serverTime() >= dayEnd; }
int32_t MasterMissionAlert::Refresh() {
    auto& missions = table<EventMissionMaster>();
    std::array<std::vector<Set>, 3> byKind;
    int32_t cleared = 0;
    dayEnd = NetworkManager::getNextDayTime(0);
    for (auto& row : orEmpty(table<MstMissionMaster>().GetEnableMissions())) {
        auto type = Type(row->getMissionType());
        // Sets of the day have to be open already to be taken in. The other kinds are taken in
        // regardless, and isShown decides later whether they appear.
        if (type == Type::DAILY && !(ConstantMaster::isFlag20200805() && row->isOpenNow())) continue;
        if (!isOneOf(type, {Type::LIMITED, Type::DAILY, Type::WEEKLY, Type::EXTRA})) continue;
        auto listed = type == Type::LIMITED  ? missions.getLimitedMissionList(row->id)
                      : type == Type::DAILY  ? missions.getDailyMasterMissionList(row->id)
                      : type == Type::WEEKLY ? missions.getWeeklyMasterMissionList(row->id)
                                             : missions.getExtraMissionList(row->id);
        if (listed.empty()) continue;
        Set set{row, type, int32_t(listed.size())};
        for (auto& mission : listed)
            set.cleared += MissionInfoMaker::GetProgStatus(*mission) == MissionInfoMaker::ProgStatus::CLEAR;
        cleared += set.cleared;
        if (type == Type::EXTRA) continue; // counted, but not shown
        set.achieved = table<UserEventMissionMaster>().getAchiveMissionNum(row->id);
        byKind[type == Type::LIMITED ? 0 : type == Type::DAILY ? 1 : 2].push_back(set);
    }
    // Whose time is over comes first, by when the rewards go; then whose time ends next.
    std::ranges::stable_sort(byKind[0], {}, [now = serverTime()](const Set& set) {
        // At 100, sets that close at 110 and 120 after their end come before one that runs until
        // 130, since false sorts before true. The time was taken once, so the order cannot shift
        // while sorting.
        bool isRunning = set.row->endedAt >= now;
        return std::pair(isRunning, isRunning ? set.row->endedAt : set.row->closedAt);
    });
    sets.clear();
    for (auto& some : byKind) sets.insert(sets.end(), some.begin(), some.end());
    current = 0;
    shownFor = Interval;
    // 0 also keeps update from going on to the second set when it finds the interval already full.
    shownAt = 0; // the first comes first
    return cleared;
}
void MasterMissionAlert::show(const Set& set) {
    shownAt = serverTime();
    static const std::map<Type, const char*> signs{{Type::LIMITED, "master_mission_special"},
                                                   {Type::DAILY, "master_mission_daily"},
                                                   {Type::WEEKLY, "master_mission_weekly"}};
    auto hasOwn = [&](int32_t image) {
        return AtlasManager::SetBanner(kindSprite, "banner_icon_mission_limited_" + std::to_string(image));
    };
    // A limited set tries the banner of its own image, then banner 0. Only if neither is there, or
    // for other kinds, does the common sign serve.
    if (set.type != Type::LIMITED || !(hasOwn(set.row->imageId) || hasOwn(0))) {
        AtlasManager::SetCommon(kindSprite);
        kindSprite->spriteName(signs.at(set.type));
    }
    kindSprite->makePixelPerfect();
    masterMissionCountNumLb->text(formatText("{0}/{1}", set.achieved, set.count));
    std::string number, unit;
    LocalizationManager::GetRestTimeWithSeparatedTimeStr(set.end(), number, unit);
    masterMissionAlertNumLb->text(number.empty() ? text("TIME_REST_ACHIVE") : number + unit);
    using Tab = MasterMissionListViewItem::Tab;
    // The tab is kept by value, because the next Refresh throws away the set it came from.
    button->onClick.set([this, tab = set.type == Type::DAILY    ? Tab::DAILY
                                     : set.type == Type::WEEKLY ? Tab::WEEKLY
                                                                : Tab::LIMITED] {
        if (onChosen) onChosen(int32_t(tab));
    });
}
void MasterMissionAlert::update() {
    constexpr float Fade = 0.15f;
    // At least one set that can be shown is what makes the loop below come to an end.
    auto count = size_t(std::ranges::count_if(sets, &Set::isShown));
    masterMissionAlertPanel->gameObject().isActive(count > 0);
    button->gameObject().isActive(count > 0);
    if (count == 0) return;
    shownFor += world().clock.delta;
    if (shownFor >= Interval || !sets[current].isShown()) {
        if (shownAt != 0) current = (current + 1) % sets.size();
        while (!sets[current].isShown()) current = (current + 1) % sets.size();
        shownFor = 0;
        show(sets[current]);
    } else if (shownAt != serverTime()) {
        // The same set is written again when the server's second has changed, so that its time
        // counts down.
        show(sets[current]);
    }
    // 0.075 seconds after a change or before the next one, the panel is half visible. A single set
    // does not fade.
    auto edge = std::min(shownFor, Interval - shownFor) / Fade;
    masterMissionAlertPanel->alpha(count > 1 ? std::clamp(edge, 0.0f, 1.0f) : 1);
}
}
