// What skills say of themselves, and how their levels are read.
#include "game/common/format_text.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/data_vals.h"
#include "game/masterdata/tables/battle/function.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/battle/skill_detail.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/masterdata/test_tables.h"
#include "game/userdata/user_quest.h"
#include <gtest/gtest.h>

using namespace game;

struct Skills : testing::Test {
    // Has to stay the first member: the two references below are filled from it, and members are
    // set up in the order they are declared.
    TestTables tables;
    // The first skill has every script setting the tests ask for and the second has none, so each
    // setting is checked along with its default.
    SkillMaster& skills = tables.fill<SkillMaster>(R"([
        {"id":1,"type":1,"name":"Roar","motion":20,"script":{"OverwriteMotion_100100":31,"checkUseTreasure":1,
         "cutInPrefabOffsets":"5:1.5:-2/5","ForcedSkillSpeed":1}},
        {"id":2,"type":2,"name":"Calm","motion":20}])");
    // Function 99 is in no table, so the first skill's answers have to come from its second
    // function. The second skill has no values and names a detail text that doesn't exist.
    SkillLvMaster& levels = tables.fill<SkillLvMaster>(R"([
        {"skillId":1,"lv":1,"chargeTurn":8,"skillDetailId":5,"funcId":[99,104],"svals":["[Rate:3]","[7,Value:5,7,Value:6]"]},
        {"skillId":2,"lv":1,"chargeTurn":4,"skillDetailId":6,"svals":[],"script":{"VoiceVolume":500}}])");
    Skills() {
        tables.fill<SkillDetailMaster>(R"([{"id":5,"detail":"Roars{0}","detailShort":"R"}])");
        tables.fill<FunctionMaster>(R"([{"id":104,"funcType":104,"popupText":"Friends"}])");
        // The texts carry visible marks, so the results show which one was used and whether the
        // level went into it.
        LocalizationManager::SetTextData({R"({"UNKNOWN_NAME":"?","SKILL_EFFECT_TITLE":"<{0}>",
            "SKILL_EFFECT_LEVEL_TITLE":"<{0} {1}>","LEVEL_DETAIL_INFO":" at {0}"})"});
    }
};

TEST_F(Skills, TextsByLevel) {
    auto roar = skills.getEntityFromId(1), calm = skills.getEntityFromId(2);
    // Level 0 gives the title without a level, and a level from 1 on is written into it.
    EXPECT_EQ(roar->getEffectTitle(0), "<Roar>");
    EXPECT_EQ(roar->getEffectTitle(1), "<Roar 1>");
    EXPECT_EQ(roar->getEffectExplanation(0), "Roars");
    EXPECT_EQ(roar->getEffectExplanation(1), "Roars at 1");
    // The skill has no row for level 2, so the unknown name stands in for the text.
    EXPECT_EQ(roar->getEffectExplanation(2), "?");
    EXPECT_EQ(roar->getFuncExplanation(1), "Friends");
    EXPECT_EQ(calm->getEffectExplanation(1), "?"); // its text is missing
    // Pins how the two types differ: the type 1 skill gives its 8 turns as an effect even at level
    // 0, while the type 2 skill answers -1 there and gives its 4 as charge time.
    EXPECT_EQ(roar->getEffectChargeTurn(0), 8);
    EXPECT_EQ(roar->getSkillChargeTime(0), 0);
    EXPECT_EQ(calm->getEffectChargeTurn(1), -1);
    EXPECT_EQ(calm->getSkillChargeTime(1), 4);
}

TEST_F(Skills, Scripts) {
    auto roar = skills.getEntityFromId(1), calm = skills.getEntityFromId(2);
    // The servant's id is part of the script key. 100100 has an entry and gets 31, while 100200
    // falls back to the skill's own motion 20.
    EXPECT_EQ(roar->GetMotionId(100100), 31);
    EXPECT_EQ(roar->GetMotionId(100200), 20);
    EXPECT_EQ(calm->GetMotionId(100100), 20);
    // With the setting at 1, the argument 2 is refused and 3 is accepted; without the setting 2 is
    // accepted as well.
    EXPECT_FALSE(roar->checkUseTreasure(2));
    EXPECT_TRUE(roar->checkUseTreasure(3));
    EXPECT_TRUE(calm->checkUseTreasure(2));
    EXPECT_TRUE(roar->isForcedSkillSpeedOne());
    // A slash parts the offsets and a colon their numbers, with z first, then x and y. So 5:1.5:-2
    // is read as (1.5, -2, 5), and a lone 5 leaves x and y at 0.
    EXPECT_EQ(roar->getSkillCutInPrefabOffsets(), (List<glm::vec3>{{1.5f, -2, 5}, {0, 0, 5}}));
    EXPECT_FALSE(calm->getSkillCutInPrefabOffsets());
    // The script holds thousandths, so 500 is half volume; without an entry the volume is full.
    EXPECT_EQ(levels.getEntityFromId(2, 1)->getVoiceVolume(), 0.5f);
    EXPECT_EQ(levels.getEntityFromId(1, 1)->getVoiceVolume(), 1.0f);
}

TEST_F(Skills, ValuesOfALevel) {
    auto level = levels.getEntityFromId(1, 1);
    auto& second = *level->getValues()[1];
    // Unnamed numbers are keyed by their place in the whole list, named ones included. The second
    // 7 is therefore found under "2", not "1".
    EXPECT_EQ(second["0"], 7);
    EXPECT_EQ(second["Value"], 6); // here the last counts
    EXPECT_EQ(second["2"], 7);
    EXPECT_EQ(level->getFriendPointUpVal(), 7);
    EXPECT_EQ(level->getFriendPointUpType(), 104);

    auto first = level->getDataValsList(), again = level->getDataValsList(); // each use has its own
    first[1]->SetType(FuncList::TYPE::GAIN_NP);
    // The typed reading takes the first Value, 5, where the table above keeps the last, 6. The
    // other list was given no type, so it still reads 0.
    EXPECT_EQ(first[1]->GetValue(), 5);
    EXPECT_EQ(again[1]->GetValue(), 0);
    // A level without values still has one entry for its use in battle, but no table of numbers in
    // its first place.
    EXPECT_EQ(levels.getEntityFromId(2, 1)->getDataValsList().size(), 1u);
    EXPECT_FALSE(levels.getEntityFromId(2, 1)->getValues()[0]);
}

TEST_F(Skills, InfosOfSlots) {
    auto info = [](int32_t id, const char* explanation) {
        auto made = make<SkillInfo>();
        made->id = id;
        made->explanation = explanation;
        return made;
    };
    // Missing infos and empty texts are left out along with their separators, so just A and B are
    // joined.
    EXPECT_EQ(SkillInfo::GetMargeExplanation({info(1, "A"), nullptr, info(2, ""), info(3, "B")}), "A ＋ B");
    // An info with id 0 counts as the same as none at all.
    EXPECT_TRUE(info(0, "")->Equals(nullptr));
    EXPECT_FALSE(info(1, "")->Equals(info(2, "")));
    EXPECT_EQ(info(1, "")->GetName(), "<Roar>");
    EXPECT_EQ(info(9, "")->GetName(), "?");
}

TEST_F(Skills, AQuestStrengthensTheSkillOfALentServant) {
    // The quest row has to belong to the current user, as that is whose cleared quests are asked
    // for below.
    auto me = std::to_string(userId());
    tables.fill<UserQuestMaster>(R"([{"userId":)" + me + R"(,"questId":7,"questPhase":1,"clearNum":1}])");
    tables.fill<ServantMaster>(R"([{"id":10,"type":1},{"id":11,"type":2}])");
    auto after = [&](int32_t condQuestId, int32_t svtId) {
        // Both skills share slot 1. The second has the higher priority but needs phase 1 of the
        // given quest, so the info moves from skill 1 to 2 only if that condition is met.
        tables.fill<ServantSkillMaster>(formatText(R"([{"svtId":{1},"num":1,"priority":1,"skillId":1},
            {"svtId":{1},"num":1,"priority":2,"skillId":2,"condQuestId":{0},"condQuestPhase":1}])",
                                                   condQuestId, svtId));
        SkillInfo info;
        info.id = 1;
        info.OverwriteNextSkill(userId(), svtId);
        return info.id;
    };
    EXPECT_EQ(after(7, 10), 2);
    EXPECT_EQ(after(9, 10), 1); // not cleared
    EXPECT_EQ(after(0, 10), 1);
    EXPECT_EQ(after(7, 11), 1); // the heroine's grow otherwise
}
