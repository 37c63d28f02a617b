/*
 * Builds, for one servant, the ordered list of scenes, quests and voice lines that can be played
 * again, and for the whole collection the list of servants that have such a list.
 * GetMaterialOfServant looks up the player's collection entry and the servant's names once, then
 * hands them to the AddMaterial methods, which append to one shared list, so the order of the
 * calls is the order shown. Each record carries its own click action, so nothing here plays until
 * the record is chosen. The voice methods share one path: eachVoice finds the lines, voiceRecord
 * fills a record and playLimitMessage words the stages and costumes that it fits.
 */
#include "game/room/material_servant_records.h"
#include "game/assets/stand_figure_back.h"
#include "game/common/kinds/voice.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/masterdata/tables/quest/quest_script.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/masterdata/tables/servant/servant_collection.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/masterdata/tables/system/common_release.h"
#include "game/quest/quest_tree.h"
#include "game/room/my_room_state_material.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
using Info = MaterialServantRecords::Info;
using Records = MaterialServantRecords::Records;

// The same record that went into the list is returned, so a caller can still fill further fields,
// as servants() does. The click action receives the record as its argument and so need not hold a
// reference to it, which would make a cycle.
static Ref<Info> add(Records& list, int32_t svtId, std::string title, std::function<void(Info&)> play) {
    auto record = make<Info>();
    record->str = std::move(title);
    record->svt_id = svtId;
    record->on_click_act = std::move(play);
    list.push_back(record);
    return record;
}
// A lone entry gets no number: the second of three ends in "2", while a single one is the bare
// text.
static std::string numbered(const char* key, size_t number, bool isAlone) {
    return text(key) + (isAlone ? "" : std::to_string(number));
}

static std::vector<Ref<ServantChangeEntity>> scenesOf(int32_t svtId) { // some names come without scenes of their own
    auto names = table<ServantChangeMaster>().GetAllChanged(svtId);
    // A null name passes the test and stays in the list, since it stands for the servant's own
    // name and has scenes to show.
    std::erase_if(names,
                  [](auto& name) { return name && name->HasFlag(ServantChangeEntity::FlagType::NONE_MATERIAL_SPLIT); });
    return names;
}
Records MaterialServantRecords::servants() const {
    Records rows;
    for (auto& entry : table<UserServantCollectionMaster>().getList(CollectionStatus::Kind::GET)) {
        auto servant = table<ServantMaster>().getEntityFromId(entry->svtId);
        if (!servant || servant->collectionNo < 1 || servant->IsKeepServantEquip()) continue;
        // This is a shortcut: these are the conditions under which GetMaterialOfServant adds a
        // summon record, so the full list need not be built just to learn that it isn't empty. If
        // the rule for summons changes there, it must change here too.
        bool wasSummoned = !servant->checkIsHeroineSvt() && !scenesOf(entry->svtId).empty(); // as nearly all were
        if (!wasSummoned && GetMaterialOfServant(entry->svtId).empty()) continue;
        // The row has an empty click action, unlike the records of a single servant.
        auto row = add(rows, entry->svtId, servant->getName(-1), {});
        row->collection_no = servant->collectionNo;
        row->hasFace = true;
    }
    // Being stable, the sort leaves rows with equal numbers in the order of the collection.
    std::ranges::stable_sort(rows, std::less(), [](auto& row) { return row->collection_no; });
    return rows;
}
// The helpers read the collection entry directly, so svtId has to be one that the player's
// collection holds. servants() takes its ids from there.
Records MaterialServantRecords::GetMaterialOfServant(int32_t svtId) const {
    auto entry = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId);
    // Both lists are needed. A name without scenes of its own still counts as a name reveal, but
    // must not bring a summon or limit-up of its own.
    auto names = table<ServantChangeMaster>().GetAllChanged(svtId);
    auto scenes = scenesOf(svtId);
    Records list;
    AddMaterialEventJoin(list, entry);
    auto servant = table<ServantMaster>().getEntityFromId(svtId);
    if (servant && !servant->checkIsHeroineSvt()) AddMaterialSummon(list, entry, scenes);
    AddMaterialLevelUp(list, entry);
    AddMaterialLimitUp(list, entry, scenes);
    AddMaterialReleaseCostume(list, entry);
    AddMaterialNameReveal(list, entry, names);
    // The first name is null when the servant begins under his own. Only when it is set do the
    // quest titles get a name put into them.
    AddMaterialQuest(list, entry, !names.empty() && names[0]);
    AddMaterialSvtMaterialFolder(list, entry);
    AddMaterialHomeVoice(list, entry);
    return list;
}

// ---- scenes
void MaterialServantRecords::AddMaterialEventJoin(Records& list, const Entry& entry) const {
    for (auto& visit : table<EventServantMaster>().GetEntities(entry->svtId)) {
        if (EventServantEntity::TYPE::JOIN != visit->type) continue;
        // The action captures the page and not this object, so the record may outlive the builder
        // but not the page.
        add(list, entry->svtId, text("MATERIAL_EVENT_JOIN"),
            [&page = page](Info& record) { page.replay().PlayEventJoin(record.svt_id); });
        // One join is enough: further events of the same type would only repeat the record.
        return;
    }
}
void MaterialServantRecords::AddMaterialSummon(Records& list, const Entry& entry, const Names& names) const {
    // One summon for each name with scenes. The voice is settled now, from the name or, where that
    // is null, from the servant's own id, and is kept in the action.
    for (size_t i = 0; i < names.size(); ++i)
        add(list, entry->svtId, numbered("MATERIAL_STORY_SUMMON", i + 1, names.size() < 2),
            [&page = page, voice = names[i] ? names[i]->svtVoiceId : entry->svtId](Info& record) {
                page.replay().PlaySummon(record.svt_id, voice);
            });
}
void MaterialServantRecords::AddMaterialLimitUp(Records& list, const Entry& entry, const Names& names) const {
    // Names run outside and stages inside, so all stages of one name stay together. With two names
    // and a maxLimitCount of 4 this gives eight records, of which the last four bear the words
    // about the revealed name.
    for (size_t i = 0; i < names.size(); ++i) {
        bool isRevealed = names.size() > 1 && i + 1 == names.size();
        // Stages count from 1, so a servant whose maxLimitCount is 0 adds nothing.
        for (int32_t stage = 1; stage <= entry->maxLimitCount; ++stage)
            add(list, entry->svtId,
                text(formatText("MATERIAL_STORY_LIMIT_UP_{0}", stage)) +
                    (isRevealed ? text("MATERIAL_STORY_AFTER_NAME_REVEAL") : ""),
                [&page = page, stage, name = names[i]](Info& record) {
                    page.replay().PlayLimitUp(record.svt_id, stage, name);
                });
    }
}
void MaterialServantRecords::AddMaterialReleaseCostume(Records& list, const Entry& entry) const {
    // Only decides whether numbers are shown at all; ids of zero or below are not counted as
    // costumes.
    auto owned = std::ranges::count_if(orEmpty(entry->costumeIds), [](auto id) { return id > 0; });
    // Counted apart from the loop, so costumes not yet obtained leave no gap: with the first and
    // third obtained, the titles get 1 and 2.
    size_t number = 0;
    for (auto& costume : table<ServantCostumeMaster>().releasedCostumeEntityList(entry->svtId, false)) {
        if (!entry->IsCostumeGet(costume->id)) continue;
        add(list, entry->svtId, numbered("MATERIAL_STORY_COSTUME_GET", ++number, owned < 2),
            [&page = page, costume](Info& record) {
                page.replay().PlayCostume(record.svt_id, costume->id, costume->name);
            });
    }
}
void MaterialServantRecords::AddMaterialNameReveal(Records& list, const Entry& entry, const Names& names) const {
    // Every pair of neighbours is one reveal, so three names give two numbered records and two
    // names give one without a number. The sum stands on the left because names.size() - 1 would
    // wrap round to a huge value for an empty list.
    for (size_t i = 0; i + 1 < names.size(); ++i)
        add(list, entry->svtId, numbered("MATERIAL_STORY_NAME_REVEAL", i + 1, names.size() < 3),
            [&page = page, before = names[i], after = names[i + 1]](Info&) {
                page.replay().PlayNameReveal(before, after);
            });
}

// ---- quests about him
void MaterialServantRecords::AddMaterialQuest(Records& list, const Entry& entry, bool isRenamed) const {
    for (auto& quest : QuestTree::Instance().mfGetQuestInfoListP()) {
        auto row = quest->GetMine();
        if (!row || quest->GetQuestType() != int32_t(QuestEntity::enType::FRIENDSHIP) ||
            row->getServantId() != entry->svtId || quest->GetDispType() == MapControl::QuestInfo::DispType::Never)
            continue;
        auto telling = MaterialRecords::CheckOpenQuestScriptRelease(*quest);
        if (!telling.isListed) continue;
        auto record = MaterialRecords::recordOf(*quest);
        record->svt_id = entry->svtId;
        record->limit_count = row->getLimitCount();
        // The title from the release check has to be set before the name is filled in below, since
        // that step formats whichever title stands at the time.
        if (!telling.title.empty()) record->str = telling.title;
        if (isRenamed)
            record->str =
                formatText(record->str, table<ServantMaster>().getEntityFromId(entry->svtId)->getBattleName(false, -1));
        record->clear_phase_max = telling.phases;
        record->on_click_act = stories.playsQuest(telling.isReleased);
        stories.add(list, record);
    }
}
void MaterialServantRecords::AddMaterialSvtMaterialFolder(Records& list, const Entry& entry) const {
    for (auto& script :
         table<QuestScriptMaster>().GetEntityListFromFolderType(int32_t(QuestScriptEntity::FolderType::SVT))) {
        for (auto& folder : table<ServantMaterialFolderMaster>().GetEntityList(script->materialFolderId)) {
            // An id of 0 means that there is no such condition. Where both are set, both have to
            // be met.
            bool isOpen =
                (folder->condQuestId == 0 || CondType::IsQuestClear(folder->condQuestId)) &&
                (folder->commonReleaseId == 0 || table<CommonReleaseMaster>().IsOpen(folder->commonReleaseId));
            // The quest is looked up only for an open folder of this servant. In the other cases
            // it is null, and the one test below skips those together with quests that are not
            // found. The script's id serves as the quest id.
            auto quest =
                folder->svtId == entry->svtId && isOpen ? QuestTree::Instance().GetQuestInfo(script->id) : nullptr;
            if (!quest || !quest->GetMine()) continue;
            auto record = MaterialRecords::recordOf(*quest);
            record->svt_id = entry->svtId;
            record->str = script->name;
            record->on_click_act = stories.playsQuest(false);
            stories.add(list, record);
        }
    }
}

// ---- voices
constexpr int32_t SwimsuitPrefix = 11; // of one heroine comes last
static std::string playLimitMessage(int32_t svtVoiceId, const Info& voice, const UserServantCollectionEntity& entry) {
    // Stages and costumes come mixed in one list of values and are told apart by size. Values 0, 2
    // and 3 give the stages 1 and 3, because the doubled third stage is entered once.
    std::vector<int32_t> stages, costumes;
    for (auto value : orEmpty(table<VoiceMaterialCondMaster>().GetPlayableLimitCountList(svtVoiceId, voice.voicePrefix,
                                                                                         voice.voiceId))) {
        auto stage = value < 3 ? value + 1 : value; // two of the values stand for the third
        if (value >= StandFigureBack::COSTUME_IMAGE_CNT_START) {
            // A costume that the player lacks is passed over, so the message doesn't speak of it.
            if (entry.IsCostumeGet(value)) costumes.push_back(value);
        } else if (!std::ranges::count(stages, stage)) {
            stages.push_back(stage);
        }
        // Either list ends the search at three. If three stages come first, costumes later in the
        // list are not named.
        if (stages.size() == 3 || costumes.size() == 3) break;
    }
    std::string message;
    if (auto count = stages.size()) {
        // The format takes three values, so missing ones are filled with zeros. The count is taken
        // before this, because it chooses the text: stages 1 and 3 use the text for 2 with the
        // values 1, 3 and 0.
        stages.resize(3);
        message = LocalizationManager::Format("MYROOM_PLAYABLE_LIMIT_COUNT_" + std::to_string(count), stages[0],
                                              stages[1], stages[2]);
    }
    for (auto id : costumes) {
        auto costume = table<ServantCostumeMaster>().getEntityFromId(voice.svt_id, id);
        // The joining word is needed only after something else, so a message without stages begins
        // with the costume's name.
        if (costume) message += (message.empty() ? "" : text("MYROOM_PLAYABLE_MSG_AND")) + costume->shortName;
    }
    return message.empty() ? "" : message + text("MYROOM_PLAYABLE_MSG_END");
}
Ref<Info> MaterialServantRecords::voiceRecord(const Entry& entry, int32_t svtVoiceId, int32_t limitCount,
                                              const VoiceInfo& voice) const {
    // svt_id is the servant whose list this is, while svtVoiceId is the owner of the voice, which
    // can be another id. The click action is left to the caller.
    auto record = make<Info>();
    auto& row = *voice.voiceEntity;
    record->svt_id = entry->svtId;
    record->mPriority = row.priority;
    record->str = voice.overwriteName.empty() ? row.name : voice.overwriteName;
    record->limit_count = limitCount;
    record->svtVoiceId = svtVoiceId;
    record->voiceId = row.id;
    record->voicePrefix = voice.voicePrefix;
    record->svtVoiceType = row.svtVoiceType;
    record->voiceCondValue = row.condValue;
    return record;
}
template<class Use>
void MaterialServantRecords::eachVoice(const Entry& entry, const List<int32_t>& costumes, bool isCheckPlayCond,
                                       Use use) const {
    // Passed with every lookup, so that the gender of the player is treated alike for all owners
    // and stages.
    const std::vector<int32_t> countAsMet{int32_t(CondType::Kind::PLAYER_GENDER_TYPE)};
    for (auto owner : table<ServantChangeMaster>().GetEnableSvtVoiceList(entry->svtId))
        for (auto stage : table<ServantLimitAddMaster>().getVoiceLimitCountList(owner, entry->maxLimitCount, costumes))
            for (auto& voice :
                 table<VoiceMaster>().getEnableInfo(entry->svtId, owner, stage, countAsMet, isCheckPlayCond))
                if (voice->isCanPlay) use(owner, stage, *voice);
}
static int32_t friendshipOf(const VoiceInfo& voice) { // that it asks for; -1: none
    using Type = VoiceCondType::Type;
    // The first condition on friendship decides, and further ones are not looked at. A home voice
    // treats -1 as no condition, while a level-up hands it on to the player as it is.
    for (auto& cond : orEmpty(voice.servantVoiceConds))
        if (isOneOf(Type(cond->condType), {Type::FRIENDSHIP, Type::FRIENDSHIP_ABOVE, Type::FRIENDSHIP_BELOW}))
            return cond->value;
    return -1;
}
// One of them says two things otherwise before he knows the player well.
static void switchByFriendship(Info& record, const VoiceInfo& voice, const UserServantCollectionEntity& entry) {
    using Type = VoiceCondType::Type;
    if (entry.svtId != BalanceConfig::ServantIdSwimsuitLirae || (record.voiceId != "H010" && record.voiceId != "H020"))
        return;
    for (auto& cond : orEmpty(voice.servantVoiceConds)) {
        auto rank = entry.friendshipRank;
        // Above and below include the rank itself: rank 3 meets "above 3". Conditions of other
        // kinds count as met here.
        bool isMet = Type::FRIENDSHIP == cond->condType         ? rank == cond->value
                     : Type::FRIENDSHIP_ABOVE == cond->condType ? rank >= cond->value
                     : Type::FRIENDSHIP_BELOW == cond->condType ? rank <= cond->value
                                                                : true;
        // The first unmet condition ends the loop, so the digit goes in just once: at rank 2 with
        // "above 3", "H010" becomes "H4010".
        if (!isMet) return void(record.voiceId.insert(1, "4"));
    }
}
void MaterialServantRecords::AddMaterialLevelUp(Records& list, const Entry& entry) const {
    // A servant who can't rise above level 1 has no level-up lines to list.
    if (entry->maxLv == 1) return;
    constexpr int32_t ByLevel = 6;
    Records found;
    std::vector<int32_t> costumes; // in the order in which costumes are shown, not in his
    for (auto& costume : table<ServantCostumeMaster>().releasedCostumeEntityList(entry->svtId, true))
        costumes.push_back(costume->id);
    eachVoice(entry, List<int32_t>(costumes), false, [&](int32_t owner, int32_t stage, const VoiceInfo& voice) {
        if (voice.voiceEntity->condType != ByLevel) return;
        auto record = voiceRecord(entry, owner, stage, voice);
        record->playLimitCountMessage = playLimitMessage(owner, *record, *entry);
        // The friendship value is worked out now, because voice is only a reference lent for the
        // length of this call and the click comes much later.
        record->on_click_act = [&page = page, friendship = friendshipOf(voice)](Info& record) {
            page.replay().PlayLevelUp(record, friendship);
        };
        found.push_back(record);
    });
    if (entry->svtId == BalanceConfig::ServantIdRessa1)
        std::ranges::stable_sort(found, std::less(), [](auto& r) {
            return std::tuple(r->voicePrefix == SwimsuitPrefix, r->voicePrefix, -r->mPriority);
        });
    // Numbers are given after sorting so that they rise down the list. The count is kept under the
    // raw title, which is why it is copied before str is overwritten. A new title starts at 0 and
    // so gets 1.
    std::map<std::string, int32_t> titles; // "{0}" in a title is its number among equal ones
    for (auto& record : found) {
        auto title = record->str;
        record->str = formatText(title, ++titles[title]);
        list.push_back(record);
    }
}
void MaterialServantRecords::AddMaterialHomeVoice(Records& list, const Entry& entry) const {
    // Runs twice over the voices, once for lines marked for the archive and once for ordinary home
    // lines. The first run also asks for play conditions to be checked, the second doesn't.
    auto collect = [&](bool isOfArchive) {
        Records found;
        eachVoice(entry, entry->costumeIds, isOfArchive, [&](int32_t owner, int32_t stage, const VoiceInfo& voice) {
            bool isListed = voice.voiceEntity->HasFlag(int32_t(VoiceEntity::Flag::MATERIAL_OPEN));
            // The mark has to agree with the run, so no line can land in both lists.
            if (isListed != isOfArchive || (!isOfArchive && voice.voiceEntity->svtVoiceType != 1)) return;
            auto record = voiceRecord(entry, owner, stage, voice);
            // Has to come before the message, which looks up the stages by the record's voiceId
            // and would otherwise describe the other line.
            if (!isOfArchive) switchByFriendship(*record, voice, *entry);
            record->playLimitCountMessage = playLimitMessage(owner, *record, *entry);
            // Names may hold line breaks, which are taken out so that the title stays in one
            // piece.
            std::erase_if(record->str, [](char c) { return c == '\n' || c == '\r'; });
            if (auto friendship = friendshipOf(voice); !isOfArchive && friendship >= 0)
                record->voiceCondValue = friendship;
            record->on_click_act = [&page = page](Info& record) { page.materialSvtVoicePlay(record); };
            found.push_back(record);
        });
        return found;
    };
    auto archive = collect(true), home = collect(false);
    std::ranges::stable_sort(archive, std::less(), [](auto& r) {
        // Minus signs turn the order round: higher svtVoiceId and higher priority come first,
        // while the condition value and limit count rise.
        return std::tuple(-r->svtVoiceId, r->voiceCondValue, -r->mPriority, r->limit_count);
    });
    std::ranges::stable_sort(home, std::less(), [&](auto& r) {
        bool isLast = entry->svtId == BalanceConfig::ServantIdRessa1 && r->voicePrefix == SwimsuitPrefix;
        return std::tuple(-r->svtVoiceId, isLast, r->voicePrefix, -r->mPriority);
    });
    // The marked lines stand before the home lines. They are sorted apart, so the two orders never
    // mix.
    list.insert(list.end(), archive.begin(), archive.end());
    list.insert(list.end(), home.begin(), home.end());
}
}
