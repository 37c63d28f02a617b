// The sample rows of the battle rules name only each other: a missing row would show as an effect that never comes.
#include "content/samples/builder/tables.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/ai.h"
#include "game/masterdata/tables/battle/ai_act.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/command_code_skill.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/battle/data_vals.h"
#include "game/masterdata/tables/battle/effect.h"
#include "game/masterdata/tables/battle/equip_skill.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_detail.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_detail.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/map/spot.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/masterdata/tables/system/bgm.h"
#include <gtest/gtest.h>

using namespace game;

// Finds out whether the table of that master has a row with this id. It expects and does not
// assert, so a run goes on after a gap and lists the others too. The message joins who names the
// row, the id and the table's own name.
template<class Table> static void expectRow(int32_t id, const std::string& who) {
    EXPECT_TRUE(table<Table>().isEntityExistsFromId(id))
        << who << " names " << id << ", which " << table<Table>().getCacheName() << " lacks";
}

// Checks a list of functions against the values that go with it, one entry of values for each
// function at the same index. The assert comes first because the loop indexes vals by the length
// of ids. It leaves only this helper, and the calling test goes on with its next row.
static void expectFunctions(const List<int32_t>& ids, const List<Ref<DataVals>>& vals, const std::string& who) {
    ASSERT_EQ(ids.size(), vals.size()) << who;
    for (size_t i = 0; i < ids.size(); ++i) {
        expectRow<FunctionMaster>(ids[i], who);
        // The values are told their function and their place in the list before a parameter is
        // read from them.
        vals[i]->SetType(table<FunctionMaster>().getEntityFromId(ids[i]), int32_t(i));
        // A rate of 0 fails the row; a negative one passes.
        EXPECT_NE(vals[i]->GetParam(DataVals::TYPE::Rate), 0) << who;
    }
}

// Follows the ids from table to table and looks up each row they name. The tables have to be
// loaded before the first call of table. The path is relative, so the test depends on the folder
// it is started in.
TEST(SampleRules, NameOnlyWhatIsThere) {
    DataManager::load(samples::makeTables("content/samples/tables"));
    // The loops below would pass over empty tables without a word; this one fixed id demands that
    // there are skills at all.
    expectRow<SkillMaster>(1001001, "the first servant");
    for (auto& row : table<SkillLvMaster>().rows()) {
        auto who = "skill " + row.getPrimarykey().text();
        expectRow<SkillMaster>(row.skillId, who);
        expectRow<SkillDetailMaster>(row.skillDetailId, who);
        expectFunctions(row.funcId, row.getDataValsList(), who);
    }
    // A skill's highest level must have its row. The key has two parts, skill and level, so
    // expectRow with its single id does not fit here.
    for (auto& row : table<SkillMaster>().rows())
        EXPECT_TRUE(table<SkillLvMaster>().isEntityExistsFromId(row.id, row.maxLv)) << row.id;
    for (auto& row : table<TreasureDvcLvMaster>().rows()) {
        auto who = "device " + row.getPrimarykey().text();
        expectRow<TreasureDvcMaster>(row.treaureDeviceId, who);
        expectRow<TreasureDvcDetailMaster>(row.detailId, who);
        // A device has one set of functions but five lists of values, for the gauge at 100, 200
        // and so on up to 500. Each list has to be as long as the list of functions.
        for (int32_t gauge = 100; gauge <= 500; gauge += 100)
            expectFunctions(row.funcId, row.getDataValsList(gauge), who);
    }
    for (auto& row : table<ServantSkillMaster>().rows())
        expectRow<SkillMaster>(row.skillId, "servant " + std::to_string(row.svtId));
    for (auto& row : table<ServantTreasureDvcMaster>().rows())
        expectRow<TreasureDvcMaster>(row.treasureDeviceId, "servant " + std::to_string(row.svtId));
    // A quest needs a war other than 0, and that war has to yield music; the second question is
    // asked only if the first holds.
    for (auto& quest : table<QuestMaster>().rows())
        EXPECT_TRUE(quest.GetWarId() && quest.GetBgmName(quest.GetWarId())) << quest.id << " lies on no map";
    for (auto& row : table<FunctionMaster>().rows()) {
        auto who = "function " + std::to_string(row.id);
        // Only for functions that add a state are the vals looked up as ids of buffs. For other
        // types a number there is not taken for a buff.
        if (FuncList::isAddState(FuncList::TYPE(row.funcType)))
            for (auto id : row.vals) expectRow<BuffMaster>(id, who);
        for (auto id : row.effectList) expectRow<EffectMaster>(id, who);
    }
    // Spells that cannot be used in battle are passed over, their functions and values unchecked.
    for (auto& row : table<CommandSpellMaster>().rows())
        if (row.isUseBattle()) expectFunctions(row.funcId, row.getDataValsList(), row.name);
    for (auto& row : table<AiMaster>().rows()) {
        auto who = "enemy " + row.getPrimarykey().text();
        expectRow<AiActMaster>(row.aiActId, who);
        // An id of 0 means that there is no change. Any other one names a group and not a row, so
        // it is enough that the group has some member.
        if (row.getChangeAiId()) EXPECT_FALSE(AiMaster::getListFormGroupId(row.getChangeAiId()).isEmpty()) << who;
    }
    for (auto& row : table<EquipSkillMaster>().rows()) expectRow<SkillMaster>(row.skillId, "outfit");
    for (auto& row : table<CommandCodeSkillMaster>().rows()) expectRow<SkillMaster>(row.skillId, "command code");

    // Emplace keeps the first name entered for a banner and hands back that entry. If two events
    // with different names share banner 5, the second is compared with the first's name and fails;
    // events of the same name may share one.
    std::map<int32_t, std::string> banners;
    for (auto& row : table<EventMaster>().rows()) {
        if (row.bannerId > 0)
            EXPECT_EQ(banners.emplace(row.bannerId, row.name).first->second, row.name) << "wears another's banner";
    }

    // From here on the rows are compared with files on the disk, again by a path relative to the
    // working folder.
    std::filesystem::path sounds = "content/samples/bundles/Audio";
    for (auto& row : table<StageMaster>().rows())
        expectRow<BgmMaster>(row.bgmId, "quest " + std::to_string(row.questId));
    for (auto& row : table<BgmMaster>().rows())
        EXPECT_TRUE(exists(sounds / "Bgm" / (row.fileName + ".cpk.bytes"))) << "no music " << row.fileName;
    // An effect without a sound needs no file. For the others the bank is walked like a folder,
    // with one .sound file for each name.
    for (auto& row : table<EffectMaster>().rows())
        EXPECT_TRUE(row.se.empty() || exists(sounds / "Battle.cpk.bytes/Battle.acb" / (row.se + ".sound"))) << row.se;
}

// Whoever has won sees where the way goes on. In the prologue a guide leads there.
TEST(SampleRules, AQuestShowsWhatItOpensOnTheMap) {
    constexpr int32_t Prologue = 99;
    DataManager::load(samples::makeTables("content/samples/tables"));
    int32_t opened = 0;
    for (auto& place : table<SpotMaster>().rows()) {
        // Only places whose first condition is a cleared quest are looked at, and those of war 99
        // are left out.
        if (place.dispCondType1 != int32_t(SpotEntity::enSpotCondType::QUEST_CLEAR) || place.warId == Prologue)
            continue;
        // The quest's own steps count at first, and those of its phase 1 replace them where there
        // are any.
        auto steps = table<QuestMaster>().getEntityFromId(place.dispTargetId1)->afterActionVals;
        if (auto phase = table<QuestPhaseDetailMaster>().GetAfterAction(place.dispTargetId1, 1)) steps = phase;
        bool isShown = false;
        // The steps come in pairs, a code and its target. With 101, 7, 102, 12 the second pair
        // shows place 12. Comparing i + 1 with the size leaves a lone last entry unread and is
        // sound for an empty list too, where size minus one would wrap round.
        for (size_t i = 0; i + 1 < steps.size(); i += 2)
            isShown |= steps[i] == "102" && steps[i + 1] == std::to_string(place.id);
        EXPECT_TRUE(isShown) << place.name;
        ++opened;
    }
    // Without this count the test would pass if no place met the condition above.
    EXPECT_GT(opened, 0);
}

// Nobody is another one's double: neither by what he does nor by how hard his device strikes.
TEST(SampleRules, EverybodyDoesSomethingOfHisOwn) {
    DataManager::load(samples::makeTables("content/samples/tables"));
    std::map<std::string, std::string> doers; // by their functions
    // The first to do a deed is entered under it, and whoever comes later is compared with him.
    // The same name may come again, so one person can have several rows with the same functions.
    // Names are compared and not ids.
    auto expectAlone = [&](const std::string& deed, const std::string& who) {
        auto [first, isNew] = doers.emplace(deed, who);
        EXPECT_TRUE(isNew || first->second == who) << who << " does what " << first->second << " does";
    };
    // Joins the ids of a skill's functions at level 1 into a key. The blank after each keeps 1, 23
    // apart from 12, 3. The order counts: the same functions in another order make another key.
    auto functionsOf = [](int32_t skillId) {
        std::string functions;
        for (auto id : table<SkillLvMaster>().getEntityFromId(skillId, 1)->funcId)
            functions += std::to_string(id) + " ";
        return functions;
    };
    std::map<std::pair<int32_t, int32_t>, int32_t> places; // by somebody's pictures of skills
    for (auto& row : table<ServantSkillMaster>().rows()) {
        auto servant = table<ServantMaster>().getEntityFromId(row.svtId);
        // Whoever has no number in the collection, and whatever is equipment, may resemble others.
        if (servant->collectionNo <= 0 || servant->IsServantEquip()) continue;
        expectAlone(functionsOf(row.skillId), servant->name);
        auto picture = table<SkillMaster>().getEntityFromId(row.skillId)->iconId;
        // The first slot seen with a picture stays entered. If somebody has the same picture in
        // slots 1 and 3, place is still 1 at the second row and the check fails. Several rows for
        // one slot may share a picture.
        auto place = places.emplace(std::pair(row.svtId, picture), row.num).first->second;
        EXPECT_EQ(place, row.num) << servant->name << "'s skills look alike";
    }
    for (auto& row : table<EquipSkillMaster>().rows())
        expectAlone(functionsOf(row.skillId), "outfit " + std::to_string(row.equipId));
    // A device is known by its values at all its levels, strung together from 1 up to and
    // including maxLv. So two devices may agree at one level as long as they differ at another.
    for (auto& device : table<TreasureDvcMaster>().rows()) {
        std::string strengths;
        for (int32_t lv = 1; lv <= device.maxLv; ++lv)
            for (auto& vals : table<TreasureDvcLvMaster>().getEntityFromId(device.id, lv)->svals) strengths += vals;
        expectAlone(strengths, device.name);
    }
}

// Whoever pays for a step of a skill gets something for it.
TEST(SampleRules, EachStepOfASkillBringsSomething) {
    DataManager::load(samples::makeTables("content/samples/tables"));
    // A set, so that a skill shared by several servants or outfits is checked once.
    std::set<int32_t> skills;
    for (auto& row : table<ServantSkillMaster>().rows()) {
        auto servant = table<ServantMaster>().getEntityFromId(row.svtId);
        if (servant->collectionNo > 0 && !servant->IsServantEquip()) skills.insert(row.skillId);
    }
    for (auto& row : table<EquipSkillMaster>().rows()) skills.insert(row.skillId);
    for (auto id : skills) {
        auto skill = table<SkillMaster>().getEntityFromId(id);
        // Starts at 2 because each level is compared with the one below it; a skill with a single
        // level has nothing to compare.
        for (int32_t lv = 2; lv <= skill->maxLv; ++lv) {
            auto before = table<SkillLvMaster>().getEntityFromId(id, lv - 1);
            auto now = table<SkillLvMaster>().getEntityFromId(id, lv);
            // A step counts if the wait gets shorter, say from 8 turns to 7, or if any value
            // differs from the level before. A level with the same wait and the same values fails.
            EXPECT_TRUE(now->chargeTurn < before->chargeTurn || now->svals != before->svals)
                << skill->name << " " << lv;
        }
    }
}
