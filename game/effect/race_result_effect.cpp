/*
 * Spreads a list of race values to components that each show one of them as a text or by switching
 * objects. SetParam hands the record to the parts on the wired objects; each part checks that the
 * list is long enough, looks up its master table and shows an empty text or no object when
 * something isn't found. The group ranking ignores that record and finds its race through the
 * label of the current story script.
 */
#include "game/effect/race_result_effect.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_point.h"
#include "game/masterdata/tables/event/event_race.h"
#include "game/masterdata/tables/event/event_script.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/story/script_manager.h"

namespace game {
FIELDS(EffectSubComponent)
FIELDS(RaceResultEffectComponent, parameterRecvComponentList)
FIELDS(TextEffectSubComponent, label)
FIELDS(TermNameEffectSubComponent)
FIELDS(PointGroupNameEffectSubComponent)
FIELDS(LapTimeEffectSubComponent)
FIELDS(ObjectSwitchEffectSubComponent, parameterIndex, switchObjectList)
FIELDS(RankObjectSwitchEffectSubComponent)
FIELDS(TermObjectSwitchEffectSubComponent)
FIELDS(RaceResultPointGroupEffectSubComponent, nameLabelList, timeLabelList, nameSpriteList, iconSpriteList)

using Index = RaceResultParamIndex;
using Values = EffectSubComponent::Values;
// The list has to be longer than the index: four values reach RANK, which is 3, but not TIME,
// which is 4. Reaching one index means that all lower ones are there too.
static bool reaches(const Values& values, Index last) { return values.size() > size_t(last); }
// It doesn't check the length, so reaches() has to come first. The value is cut to 32 bits, which
// is why the time is read without it.
static int32_t at(const Values& values, Index which) { return int32_t(values[size_t(which)]); }
// A record of another kind gives an empty list, which the parts treat like one that is too short.
static Values valuesOf(const Ref<Record>& param) {
    auto race = param.as<RaceResultEffectParam>();
    return race ? race->parameterList : Values();
}

void RaceResultEffectComponent::SetParam(const Ref<Record>& given) {
    param = given;
    for (size_t i = 0; i < parameterRecvComponentList.size(); ++i) {
        // Only components directly on the wired objects are asked, not those on their children.
        // One object may carry several parts, and each gets the record.
        for (auto component : std::vector(parameterRecvComponentList[i].components())) {
            if (auto part = dynamic_cast<EffectSubComponent*>((Object*)component)) part->RecvParam(param);
        }
    }
}

void TextEffectSubComponent::RecvParam(const Ref<Record>& param) {
    if (label) label->text(text(valuesOf(param)));
}
std::string TermNameEffectSubComponent::text(const Values& values) const {
    if (!reaches(values, Index::TERM_ID)) return "";
    auto term = table<EventRaceMaster>().getEntityFromId(at(values, Index::EVENT_ID), at(values, Index::TERM_ID));
    return term ? term->name : "";
}
std::string PointGroupNameEffectSubComponent::text(const Values& values) const {
    if (!reaches(values, Index::GROUP_ID)) return "";
    auto group =
        table<EventPointGroupMaster>().getEntityFromId(at(values, Index::EVENT_ID), at(values, Index::GROUP_ID));
    return group ? group->name : "";
}
std::string LapTimeEffectSubComponent::text(const Values& values) const {
    if (!reaches(values, Index::TIME)) return "";
    // With a limit of 3, rank 3 still shows its time, while rank 4 gets the text for no time.
    if (at(values, Index::RANK) > ConstantMaster::getValue("RACE_TARGET_GOAL_RANK"))
        return game::text("EVENT_RACE_RESULT_TIME_NONE");
    return LocalizationManager::GetLapTime(values[size_t(Index::TIME)]);
}

int64_t ObjectSwitchEffectSubComponent::position(const Values& values) const {
    bool isThere = parameterIndex >= 0 && values.size() > size_t(parameterIndex);
    // The values count from 1 and the objects from 0: rank 2 gives position 1, the second object.
    // A value of 0 gives -1, which selects none.
    return isThere ? values[size_t(parameterIndex)] - 1 : -1;
}
int64_t TermObjectSwitchEffectSubComponent::position(const Values& values) const {
    if (!reaches(values, Index::TERM_ID)) return -1;
    return table<EventRaceMaster>().GetTermIndex(at(values, Index::EVENT_ID), at(values, Index::TERM_ID));
}
void ObjectSwitchEffectSubComponent::RecvParam(const Ref<Record>& param) {
    auto shown = position(valuesOf(param));
    // The index is compared as a signed number, so -1 matches no object and all are hidden. The
    // same happens with a position past the end.
    for (size_t i = 0; i < switchObjectList.size(); ++i) switchObjectList[i].isActive(int64_t(i) == shown);
}

void RaceResultPointGroupEffectSubComponent::RecvParam(const Ref<Record>&) {
    // A label that doesn't begin with a number gives 0; then no script is looked up and all rows
    // are emptied.
    int64_t scriptId = std::atoll(ScriptManager::GetScriptLabel().c_str());
    auto script = scriptId > 0 ? table<EventScriptMaster>().getRaceResultEntity(scriptId) : nullptr;
    List<int64_t> times;
    List<int32_t> groups;
    // Only the last two digits of targetId are passed on: 1203 gives 3. The times come back in the
    // second list and are read below at the same index as the groups.
    if (script) groups = table<EventRaceResultMaster>().GetRankDatas(script->eventId, script->targetId % 100, times);
    // The four lists may differ in length. Going up to the longest one also clears the rows for
    // which there is no group.
    auto count = std::max({nameLabelList.size(), timeLabelList.size(), nameSpriteList.size(), iconSpriteList.size()});
    for (size_t i = 0; i < count; ++i) {
        auto group = groups && i < groups.size()
                         ? table<EventPointGroupMaster>().getEntityFromId(script->eventId, groups[i])
                         : nullptr;
        // Event 8 and group 3 give "8_3", so the icon is called "event_ranking_group_8_3".
        auto image = group ? std::to_string(script->eventId) + "_" + std::to_string(groups[i]) : "";
        // A time below 1 counts as none and leaves the label empty, though the group's name and
        // pictures are still shown.
        auto time = group && times[i] >= 1 ? LocalizationManager::GetLapTime(times[i]) : "";
        if (i < nameLabelList.size()) nameLabelList[i].text(group ? group->name : "");
        if (i < timeLabelList.size()) timeLabelList[i].text(time);
        if (i < nameSpriteList.size()) nameSpriteList[i].spriteName(group ? GROUP_NAME_IMAGE_NAME + image : "");
        if (i < iconSpriteList.size()) iconSpriteList[i].spriteName(group ? GROUP_IMAGE_NAME + image : "");
    }
}
}
