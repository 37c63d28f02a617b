// The lines of the voice tab.
#include "game/common/kinds/voice.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/masterdata/tables/system/mst_mission_display_info.h"
#include "game/net/network_manager.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>
#include <chrono>

namespace game {
// Builds the list of lines for a servant's voice tab, and says for each whether it can be played,
// is shown locked or is left out. getEnableInfo matches every row of the table to a piece in the
// servant's sets, then puts a Question that weighs the row's main condition against the player's
// collection, the clock and the piece's own conditions. Most answers pass through withFurther,
// which lets the line's further conditions have the last word. closedType and lockedTitle must
// therefore be read after isEnabled. The methods at the end go the other way, from a label to its
// row, for played flags and priorities.
REFLECT(VoiceEntity, id, priority, svtVoiceType, name, nameDefault, condType, condValue, voicePlayedValue,
        firstPlayPriority, closedType, flag)
TABLE(VoiceMaster, "mstVoice")

using Kind = CondType::Kind;

bool VoiceEntity::IsCondEnable(int32_t svtId) const { return table<VoiceReleaseMaster>().IsCondEnable(id, svtId); }
bool VoiceEntity::IsHide() const { return VoiceClosedType::Type::HIDE == closedType; }

namespace {
// What decides about one line.
struct Question {
    // These three are references, so a Question must not outlive its row, collection entry and
    // piece. One is made for each line.
    const VoiceEntity& row;
    const UserServantCollectionEntity& collected;
    const List<Ref<ServantVoiceCond>>& conds; // of the line's piece
    // svtId is the servant whose tab it is and owner the one whose voices it has now; the two can
    // differ. stage is the limitCount asked for.
    int32_t svtId, owner, prefix, stage;
    int64_t now;

    int32_t closedType;
    std::string lockedTitle;
    bool isShown = true;
    bool isStale = false; // the master data may be from before an event's end

    // Consults the further conditions of the line.
    bool withFurther(bool mainResult) {
        // Also called when the main condition fails, and what it returns is the result, not
        // mainResult.
        return table<VoiceCondMaster>().IsEnable(closedType, owner, row.id, prefix, mainResult, svtId, lockedTitle);
    }
    bool isEnabled();
    bool isBirthdayReached();
    bool isPeriodReached();
};

bool Question::isEnabled() {
    auto value = row.condValue;
    switch (Kind(row.condType)) {
    case Kind::NONE: return withFurther(true);
    case Kind::QUEST_CLEAR: return withFurther(CondType::IsQuestClear(value));
    case Kind::SVT_LEVEL: return withFurther(collected.maxLv >= value);
    case Kind::SVT_LIMIT: return withFurther(collected.maxLimitCount >= value);
    case Kind::SVT_GET: return withFurther(collected.IsGet());
    // Both kinds mean this rank or higher here, so a line stays open as friendship grows.
    case Kind::SVT_FRIENDSHIP:
    case Kind::SVT_FRIENDSHIP_ABOVE: return withFurther(collected.friendshipRank >= value);
    case Kind::SVT_FRIENDSHIP_BELOW: return withFurther(collected.friendshipRank <= value);
    case Kind::FLAG: return withFurther(collected.IsPlayed(value));
    case Kind::SVT_COUNT_STOP: return withFurther(collected.IsLimitCountMax());
    case Kind::SVT_EVENT_JOIN: return withFurther(collected.IsFinded());
    // The costume is the stage being looked at, not the row's condValue.
    case Kind::COSTUME_GET: return withFurther(collected.IsCostumeGet(stage));
    case Kind::FORCE_FALSE: return withFurther(false);
    case Kind::BIRTH_DAY: return isBirthdayReached();
    case Kind::EVENT_END:
    case Kind::MASTER_MISSION:
    case Kind::SVT_GET_BEFORE_EVENT_END: return isPeriodReached();
    // A kind not listed here leaves the line open, and its further conditions are not consulted.
    default: return true;
    }
}

// A servant speaks of the player's birthday from the first one on that it was there.
bool Question::isBirthdayReached() {
    using namespace std::chrono;
    auto birthday = UserGameMaster::getSelfUserGame()->birthDay;
    if (birthday < 1) return withFurther(false);
    auto early = orEmpty(BalanceConfig::ServantIdsBirthdayBeforeValentine);
    // A servant on this list that joined before VtReleaseAt has the line at once, without further
    // conditions. A VtReleaseAt below 1 turns the exception off.
    if (std::ranges::find(early, svtId) != early.end() && BalanceConfig::VtReleaseAt >= 1 &&
        collected.createdAt < BalanceConfig::VtReleaseAt)
        return true;
    auto dayOf = [](NetworkManager::Date date) { return year_month_day(floor<days>(date)); };
    auto born = dayOf(NetworkManager::getDateTime(birthday));
    auto year = dayOf(NetworkManager::getLocalDateTime(collected.createdAt)).year();
    auto birthdayIn = [&](std::chrono::year y) { // 29 February is 1 March in other years
        // Counting days from the first of the month keeps the date valid: 1 February plus 28 days
        // is 29 February in 2024 and 1 March in 2023.
        return NetworkManager::getTime(
            NetworkManager::Date(local_days(y / born.month() / day(1)) + days(unsigned(born.day()) - 1)));
    };
    auto first = birthdayIn(year), second = birthdayIn(year + years(1));
    auto today = NetworkManager::getLocalTime();
    // The day of 86400 seconds lets a servant that joins on the birthday itself count. For a
    // birthday on 10 May, one that joined on 3 March 2020 speaks from 10 May 2020, while one from
    // 1 June 2020 missed that and waits until 10 May 2021.
    return withFurther((first <= today && collected.createdAt <= first + 86400) || second <= today);
}

// The last condition on an event or a master mission decides.
bool Question::isPeriodReached() {
    using Cond = VoiceCondType::Type;
    auto kind = Kind(row.condType);
    bool isAny = false, result = false;
    for (auto& cond : orEmpty(conds)) {
        auto what = Cond(cond->condType);
        bool isMission = kind == Kind::MASTER_MISSION && what == Cond::MASTER_MISSION;
        bool isEvent = isOneOf(what, {Cond::EVENT_END, Cond::EVENT_NOEND, Cond::EVENT_MISSION_ACTION,
                                      Cond::EVENT_SHOP_PURCHASE, Cond::EVENT_PERIOD});
        // Event conditions count for all three kinds of row, mission conditions only for a
        // MASTER_MISSION row. Values below 1 name nothing and are skipped.
        if (cond->value < 1 || (!isMission && !isEvent)) continue;
        isAny = true;
        auto event = isEvent ? table<EventMaster>().getEntityFromId(cond->value) : nullptr;
        auto mission = isMission ? table<MstMissionDisplayInfoMaster>().getEntityFromId(cond->value) : nullptr;
        // An unknown event or mission counts as not started, which also keeps the null pointers
        // from being read below.
        bool isStarted = (event && now >= event->startedAt) || (mission && now >= mission->startedAt);
        if (!isStarted)
            result = withFurther(false);
        else if (isMission)
            result = withFurther(true);
        else if (kind == Kind::SVT_GET_BEFORE_EVENT_END)
            result = withFurther(CondType::IsServantGetBeforeEventEnd(svtId, cond->value));
        else
            result = withFurther(now >= event->endedAt);
        // Each condition overwrites this, as it does result, so the last one decides both. A line
        // whose event hasn't begun is not even shown locked, unless the further conditions open
        // it.
        isShown = isStarted || result;
        if (isStarted && event && kind == Kind::EVENT_END)
            isStale |= NetworkManager::GetLastServerTime() < event->endedAt && now >= event->endedAt &&
                       DataManager::getMasterDateVersion() < event->endedAt;
    }
    // Without a fitting condition there is nothing to wait for, so the main condition counts as
    // met.
    return isAny ? result : withFurther(true);
}
}

std::vector<Ref<VoiceInfo>> VoiceMaster::getEnableInfo(int32_t svtId, int32_t changeSvtVoiceId, int32_t limitCount,
                                                       const std::vector<int32_t>& disableCondTypeList,
                                                       bool isCheckPlayCond) const {
    auto sets = table<ServantVoiceMaster>().getEntity(changeSvtVoiceId, limitCount);
    auto prefix = table<ServantLimitAddMaster>().getVoicePrefix(changeSvtVoiceId, limitCount);
    auto collected = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId);
    auto now = NetworkManager::getTime();
    bool isStale = false;
    std::vector<Ref<VoiceInfo>> lines;
    for (auto& row : rows()) {
        // A negative kind becomes a huge index through the cast, so this one comparison keeps out
        // both ends.
        auto set = size_t(row.svtVoiceType) < sets.size() ? sets[size_t(row.svtVoiceType)] : nullptr;
        if (!set) continue;
        auto type = SvtVoiceType::Type(row.svtVoiceType);
        // With prefix 0 and the row "H010" this gives "0_H010", the form in which the sets keep
        // their labels.
        auto label = std::to_string(prefix) + "_" + row.id;
        if (set->getVoiceList(type, label, disableCondTypeList, isCheckPlayCond).empty()) continue;
        auto piece = set->getOverwriteData(type, label);
        if (!piece || piece->isInvalidVoiceList) continue;

        // The values follow the order of Question's fields. Several are plain integers, so a swap
        // would compile unnoticed.
        Question question{row,    *collected, piece->conds, svtId,          changeSvtVoiceId,
                          prefix, limitCount, now,          row.closedType, piece->overwriteNameDefault};
        auto isEnabled = question.isEnabled();
        auto info = make<VoiceInfo>();
        info->isCanPlay = isEnabled && row.IsCondEnable(svtId);
        // Taken before the line can be skipped, so that a hidden line can also show that the data
        // is old.
        isStale |= question.isStale;
        // A locked line stays in the list unless its closedType, as it stands after isEnabled,
        // says to hide it.
        if (!question.isShown || (!info->isCanPlay && VoiceClosedType::Type::HIDE == question.closedType)) continue;
        info->voiceEntity = &row;
        info->overwriteName = piece->overwriteName;
        info->overwriteNameDefault = question.lockedTitle;
        info->overwritePriority = piece->overwritePriority;
        info->voicePrefix = prefix;
        info->servantVoiceConds = piece->conds;
        lines.push_back(info);
    }
    // Asked once after all lines, so several stale ones open a single dialog. The list is still
    // returned.
    if (isStale && !NetworkManager::IsRebootBlock()) NetworkManager::GoToTitleDialog();
    return lines;
}

Ref<VoiceEntity> VoiceMaster::lineOf(std::string_view labelName) const {
    auto line = labelName.substr(labelName.find_last_of('_') + 1);
    // Without an underscore find_last_of gives npos, and adding 1 wraps to 0. The whole label is
    // then left and the sizes are equal.
    if (line.size() == labelName.size()) return nullptr; // without a prefix it is no label
    for (auto& row : rows()) {
        // The underscore is part of the comparison, so "0_H010" matches the row "H010" but not a
        // row "010".
        if (labelName.ends_with("_" + row.id)) return &row;
    }
    return nullptr;
}
int32_t VoiceMaster::getFlagRequestNumber(int32_t svtId, std::string_view labelName, bool isUpdate) const {
    auto row = lineOf(labelName);
    // Only lines opened by a flag and lines of the home kind are tracked; for others 0 says that
    // there is nothing to report.
    if (!row || (Kind(row->condType) != Kind::FLAG && SvtVoiceType::Type::HOME != row->svtVoiceType)) return 0;
    auto collected = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId);
    auto number = row->voicePlayedValue;
    // With isUpdate the line is marked as played in the same step, so a repeated call gives 0.
    // Without it the state is only looked at.
    bool isFirst = isUpdate ? collected->SetPlayed(number) : !collected->IsPlayed(number);
    return isFirst ? number : 0;
}
// The servant doesn't matter here. A label without a row gets priority 0.
int32_t VoiceMaster::getFirstPlayPriority(int32_t, std::string_view labelName) const {
    auto row = lineOf(labelName);
    return row ? row->firstPlayPriority : 0;
}
}
