/*
 * Runs the sample builder on small sources written into a scratch folder and checks what comes
 * out. JSON rows go through makeTables, readTables or writeTables, and drawings, texts and notes
 * go through the bundle, fighter and sound writers. Many results are then read with the game's own
 * tables, decoders and sound reader, so that both sides have to agree on the format. The shared
 * state is the folder on disk and the tables held by game::DataManager: a test writes its files
 * first, builds next, and loads before it asks game::table for a row. Mistakes in the sources are
 * expected as a SourceError whose text names the file and the line.
 */
#include "content/samples/builder/bundles.h"
#include "content/samples/builder/fighters.h"
#include "content/samples/builder/json_source.h"
#include "content/samples/builder/tables.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill_detail.h"
#include "game/masterdata/tables/battle/skill_lv.h"
#include "game/masterdata/tables/battle/treasure_dvc_detail.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/tables/cv.h"
#include "game/masterdata/tables/quest/view_enemy.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/sound/cue_sheet.h"
#include <gmock/gmock.h>
#include <map>
#include <sstream>

namespace samples {
namespace fs = std::filesystem;

// GoogleTest makes a new fixture for each test, so the destructor clears the folder between tests
// and none sees the files of another. CLIENT_DATA has to be set before the fixture is constructed,
// since the path is built from it. Processes that run at the same time need a CLIENT_DATA each, as
// they would otherwise share and delete the same folder.
struct SampleBuilder : testing::Test {
    fs::path folder = fs::path(getenv("CLIENT_DATA")) / "samples";
    ~SampleBuilder() override { fs::remove_all(folder); }
    void write(const std::string& file, const std::string& content) { writeFile(folder / file, content); }

    // The server list's lines by entry name.
    std::map<std::string, std::vector<std::string>> readList(const fs::path& file) {
        // The list is stored encoded, and value() insists that decoding succeeded, so a damaged
        // list ends the test here instead of giving an empty map.
        auto text = game::DidAviZerevEvoz::MouseGame3(readFile(file)).value();
        // The first line is the seal of the rest. The newline after it belongs to neither part,
        // because the checksum covers only what follows.
        auto body = text.substr(text.find('\n') + 1);
        EXPECT_EQ(text.substr(0, text.find('\n')), "~" + std::to_string(game::Crc32::Compute(body)));
        std::map<std::string, std::vector<std::string>> entries;
        std::istringstream lines(body);
        std::string line, word;
        while (std::getline(lines, line)) {
            std::vector<std::string> words;
            std::istringstream fields(line);
            while (std::getline(fields, word, ',')) words.push_back(word);
            // The fifth field is the name and becomes the key; shorter lines are passed over. A
            // name that came twice would keep its later line, so the size of the map counts
            // different names. A trailing empty field is not kept by getline, which matters to
            // contentOf below, where the number of fields tells whether there is a key.
            if (words.size() >= 5) entries[words[4]] = words;
        }
        return entries;
    }
};

// Shows that the reader is more lenient than plain JSON and that one table may be spread over
// several files: the rows of mstCv.json and mstCv.more.json are both found in the same table.
TEST_F(SampleBuilder, RowsReachTheGamesTables) {
    // The comma after the last row and the remark behind the array are both meant to be accepted.
    write("mstCv.json", R"([ { "id": 7, "name": "林小雪" }, ] // the first file)");
    // In JSON the two backslashes are one, so the builder sees a stroke with a backslash before
    // it. That keeps the stroke as part of the name; without it the stroke would separate values
    // for several rows.
    write("mstCv.more.json", R"([ { "id": 8, "name": "陳\\|大文" } ])");
    write("mstVoice.json", R"([ { "id": "B010|B020", "name": "一|二" } ])"); // which have no numbers
    game::DataManager::load(makeTables(folder));
    auto& table = game::table<game::CvMaster>();
    EXPECT_EQ(table.getEntityFromId(7)->name, "林小雪");
    EXPECT_EQ(table.getEntityFromId(8)->name, "陳|大文");
}

TEST_F(SampleBuilder, OneLineStandsForAllLevels) {
    write("mstSkillLv.json", R"([
        { "skillId": 7, "lv": "1..3", "chargeTurn": "8..6", "svals": ["[1000..1000,3,-1,200..301]"] },
        { "skillId": 8, "lv": 1, "svals": ["[0.5..]"] } ])");
    game::DataManager::load(makeTables(folder));
    std::string rows;
    for (auto& row : game::table<game::SkillLvMaster>().rows())
        rows += std::to_string(row.lv) + " " + std::to_string(row.chargeTurn) + " " + row.svals[0] + "\n";
    EXPECT_EQ(rows, "1 8 [1000,3,-1,200]\n2 7 [1000,3,-1,251]\n3 6 [1000,3,-1,301]\n1 0 [0.5..]\n");
}

// Columns and rows that can be worked out from other tables are filled in while reading, so each
// check here rests on several files at once. The files stay in place from one step to the next,
// and readTables has to be called again after a change.
TEST_F(SampleBuilder, EventsFollowFromTheirRows) {
    // Both groups start at 10 but end at 90 and 70. The quest takes the earlier end, so it closes
    // at 70.
    write("tables/mstEventRaceResult.json", R"([
        { "eventId": 5, "termId": 2, "groupId": 1, "startedAt": 10, "endedAt": 90 },
        { "eventId": 5, "termId": 2, "groupId": 2, "startedAt": 10, "endedAt": 70 } ])");
    write("tables/mstSpotPath.json", R"([ { "spotId": 8, "targetId": 502 } ])");
    write("tables/mstSpot.json", R"([ { "id": 8, "warId": 3 } ])");
    write("tables/mstQuest.json",
          R"([ { "id": 1, "spotId": 8, "actConsume": 5 }, { "id": 2, "spotId": 8, "actConsume": 1 },
        { "id": 3, "spotId": 9, "actConsume": 5 } ])");
    write("tables/mstEventCampaign.json", R"([ { "eventId": 6, "target": 12, "value": 1500, "warIds": [3] } ])");
    auto tables = readTables(folder / "tables");
    auto& runner = tables["mstQuest"][0].row;
    EXPECT_EQ(runner.number("openedAt"), 10);
    EXPECT_EQ(runner.number("closedAt"), 70) << "the first has arrived";
    // Quest 1 alone qualifies: quest 2 is at the same spot but has an actConsume of 1, and quest 3
    // has the 5 but lies at spot 9.
    ASSERT_EQ(tables["mstEventQuest"].size(), 1u);
    EXPECT_EQ(tables["mstEventQuest"][0].row.number("questId"), 1);

    write("tables/mstEvent.json", R"([ { "id": 6, "detail": "經驗{0}" } ])");
    // The campaign's value counts in thousandths, so 1500 fills the {0} of the event's text as
    // 1.5.
    EXPECT_EQ(readTables(folder / "tables")["mstEvent"][0].row.find("detail")->text, "經驗1.5倍");

    // Writes one faulty table, reads everything and hands back the message. The file is removed
    // again so that the next mistake is the only one present. The return type is spelled out
    // because the message belongs to the exception: as a std::string it is copied before the catch
    // block ends, while a deduced const char* would outlive its text.
    auto mistake = [&](const std::string& table, const std::string& rows) -> std::string {
        write("tables/" + table, rows);
        try {
            readTables(folder / "tables");
        } catch (const SourceError& error) {
            fs::remove(folder / "tables" / table);
            return error.what();
        }
        return "none";
    };
    // An empty page is enough, as only its existence counts. With it in place week.html is
    // accepted, and the message names x.html alone.
    write("web/week.html", "");
    EXPECT_THAT(mistake("mstBanner.json", R"([ { "linkBody": "week.html" }, { "linkBody": "x.html" } ])"),
                testing::EndsWith("mstBanner.json:1: there is no page x.html"));
    EXPECT_THAT(mistake("mstEventDetail.json", R"([ { "eventId": 6, "rewardButtonImageId": 6 } ])"),
                testing::EndsWith("mstEventDetail.json:1: its rewards are an empty screen"));
    EXPECT_THAT(mistake("mstEventRewardScene.json", R"([ { "eventId": 6, "slot": 0, "guideImageIds": [7] } ])"),
                testing::EndsWith("mstEventRewardScene.json:1: 7 receives the player without a word"));
}

// The companion text stands for a whole set of values: 四星 gives rarity 4, 槍兵 is looked up by name
// in mstClass and gives classId 3, and the last word decides how strength is divided. The two
// servants differ in that word, so comparing them shows its effect without fixing exact numbers.
TEST_F(SampleBuilder, AFewWordsMakeACompanion) {
    write("mstClass.json", R"([ { "id": 3, "name": "槍兵", "attri": 1, "attackRate": 1200 } ])");
    write("mstQuest.json", R"([ { "id": 1 }, { "id": 2, "charaIconId": 70 } ])");
    // The three values belong to skill numbers 1 to 3. The 0 names no quest and must not turn up
    // among the related quests, and 2 is expected before 1, so the list is not sorted by id.
    // Servant 8 names no quest and gets an empty list.
    write("mstSvtSkill.json", R"([ { "svtId": 7, "num": "1..3", "condQuestId": "0|2|1" }, { "svtId": 8 } ])");
    // The second servant writes his cost as 0. A written value has to win over a derived one even
    // when it is zero, so the builder must tell a missing column from a zero.
    write("mstSvt.json", R"([ { "id": 7, "companion": "四星 槍兵 強韌", "name": "A" },
                              { "id": 8, "companion": "四星 槍兵 猛烈", "name": "B", "cost": 0 } ])");
    game::DataManager::load(makeTables(folder));
    auto& kinds = game::table<game::ServantMaster>();
    auto& stages = game::table<game::ServantLimitMaster>();
    auto tough = kinds.getEntityFromId(7), fierce = kinds.getEntityFromId(8);
    EXPECT_EQ(tough->classId, 3);
    EXPECT_GT(tough->cost, 0);
    EXPECT_EQ(fierce->cost, 0) << "as written";
    EXPECT_EQ(tough->relateQuestIds, (game::List<int32_t>{2, 1})) << "his story, and what makes him stronger";
    EXPECT_TRUE(fierce->relateQuestIds.isEmpty());
    // Stages count from 0 and limitMax is itself a stage. The comparison holds at every one of
    // them, so 強韌 has more health and less attack than 猛烈 from the first stage to the last.
    for (int32_t stage = 0; stage <= tough->limitMax; ++stage) {
        auto one = stages.getEntityFromId(7, stage), other = stages.getEntityFromId(8, stage);
        EXPECT_EQ(one->rarity, 4);
        EXPECT_GT(one->hpMax, other->hpMax);
        EXPECT_LT(one->atkMax, other->atkMax);
    }
    // The first two words were accepted above, so it is the unknown third one that has to be
    // refused rather than ignored.
    write("mstSvt.json", R"([ { "id": 7, "companion": "四星 槍兵 瘋狂" } ])");
    EXPECT_THROW(makeTables(folder), SourceError);
}

TEST_F(SampleBuilder, ARuleStandsWhereItsNumbersWould) {
    // The raw string needs a delimiter of its own, because a formula ends in a bracket followed by
    // a quote, which would close a plain raw string.
    write("mstSkillLv.json", R"json([
        { "skillId": "each 7..8", "lv": "1..3", "chargeTurn": "9|8|5",
          "skillDetailId": "(= 10 * (skillId - 6) ^ 2 - lv / 4)", "svals": ["[(= 2 * chargeTurn),0.5]"] } ])json");
    game::DataManager::load(makeTables(folder));
    std::string rows;
    for (auto& row : game::table<game::SkillLvMaster>().rows())
        rows += std::to_string(row.skillId) + " " + std::to_string(row.skillDetailId) + " " + row.svals[0] + "\n";
    // For skill 7 the formula gives 9.75, 9.5 and 9.25, rounded to 10, 10 and 9. For skill 8 the
    // power comes before the product, 10 * 2^2 = 40, which leads to 40, 40 and 39. Inside svals
    // chargeTurn is doubled, so 9, 8 and 5 become 18, 16 and 10, while the plain 0.5 is left
    // alone.
    EXPECT_EQ(rows, "7 10 [18,0.5]\n7 10 [16,0.5]\n7 9 [10,0.5]\n8 40 [18,0.5]\n8 40 [16,0.5]\n8 39 [10,0.5]\n");
}

// A does text is taken apart into target, deed and duration, with ＋ between deeds. The target and
// the popupText together find the function, and from that come the rows for the levels, their
// values and the text shown to the player.
TEST_F(SampleBuilder, ADeedBringsItsLevelsItsStrengthAndItsWords) {
    write("mstFunc.json", R"([
        { "id": 1, "targetType": 0, "popupText": "攻擊力提升" }, { "id": 2, "targetType": 3, "popupText": "HP回復" },
        { "id": 3, "targetType": 6, "popupText": "攻擊" }, { "id": 4, "targetType": 0, "popupText": "吸引攻擊" } ])");
    write("mstSkill.json", R"([
        { "id": 7, "name": "吶喊", "does": "自身 攻擊力提升 1回合" },
        { "id": 8, "name": "天性", "type": 2, "does": "自身 攻擊力提升" },
        { "id": 9, "name": "挑釁", "does": "自身 吸引攻擊 ＋ 我方全體 HP回復" } ])");
    write("mstTreasureDevice.json",
          R"([ { "id": 5, "name": "破曉", "does": "敵方全體 攻擊 晚成 ＋ 我方全體 HP回復" } ])");
    game::DataManager::load(makeTables(folder));
    // Joins the values of the last deed at a level with the text that belongs to it, so that a
    // number and the words describing it are checked together.
    auto skill = [](int32_t id, int32_t lv) {
        auto row = game::table<game::SkillLvMaster>().getEntityFromId(id, lv);
        return row->svals.items().back() + " " + game::SkillDetailMaster::getDetail(row->skillDetailId, false);
    };
    // The last value is in tenths of a percent: 440 reads as 44%, and 800 at level 10 as 80%. The
    // second value is the duration, here the one turn from the source.
    EXPECT_EQ(skill(7, 1), "[1000,1,-1,440] 自身攻擊力提升44%（1回合）");
    EXPECT_EQ(skill(7, 10), "[1000,1,-1,800] 自身攻擊力提升80%（1回合）");
    // A skill of type 2 that names no duration gets -1 for it, and its text mentions no turns. The
    // ordinary skill 9 below names none either, but its text is given one turn.
    EXPECT_EQ(skill(8, 1), "[1000,-1,-1,100] 自身攻擊力提升10%");
    EXPECT_EQ(skill(9, 10), "[1000,1000] 自身吸引攻擊（1回合）＆我方全體HP回復1,000");
    auto device = game::table<game::TreasureDvcLvMaster>().getEntityFromId(5, 2);
    // Here svals holds the weaker end and svals5 the stronger one. The healing is 1000 in the
    // first and 5000 in the second, which the text below shows as 1,000～5,000, and the 2500 of the
    // attack appears there as 2.5倍.
    EXPECT_EQ(device->svals[0] + device->svals[1] + device->svals5[1], "[1000,2500][1000,1000][1000,5000]");
    EXPECT_EQ(game::TreasureDvcDetailMaster::getDetail(device->detailId),
              "對敵方全體造成2.5倍的攻擊＆我方全體HP回復1,000～5,000（NP每100%增強）");
    std::vector<int32_t> gauges;
    for (int32_t lv = 1; lv <= 5; ++lv)
        gauges.push_back(game::table<game::TreasureDvcLvMaster>().getEntityFromId(5, lv)->gaugeCount);
    // The gauge count is not the level: it rises at level 2, stays for levels 3 and 4 and rises
    // again at level 5.
    EXPECT_EQ(gauges, (std::vector<int32_t>{1, 2, 2, 2, 3})) << "what is more than full has to fit somewhere";
}

// The enemy and drop tables behind a quest's page are derived from the phases and battles. The
// world folder lies beside the tables folder, and makeTables is given only the latter.
TEST_F(SampleBuilder, AQuestsPageTellsWhoComesAndWhatFalls) {
    // Both ranges advance together, so servants 1, 2 and 3 have classes 4, 5 and 6. The enemy rows
    // below show that the class is taken from here.
    write("tables/mstSvt.json", R"([{ "id": "1..3", "classId": "4..6" }])");
    write("tables/mstQuestPhase.json", R"([{ "questId": "7..9", "phase": 1, "encountSvtIds": [1] }])");
    write("tables/mstQuest.json", R"([{ "id": "7..8" }, { "id": 9, "afterClear": 1 }])");
    // The file name is the quest and the key is the phase, with one inner list for each wave. Only
    // quest 7 has such a file; quest 8 falls back on the encountSvtIds of its phase, and quest 9,
    // which sets afterClear, has no enemy row.
    write("world/battles/7.json", R"({ "1": [
        [{ "svtId": 3 }, { "svtId": 2, "drops": [{ "type": 1, "objectId": 50 }] }],
        [{ "svtId": 3 }, { "svtId": 3, "name": "首領" }]] })");
    // Drops are listed by servant and by quest in one object. Servant 3 brings item 60 and quest 7
    // brings 62 and 60, which makes two different items, as 60 counts once. Servant 2 carries a
    // list of his own in the battle, so 61 is not added, and his object 50 is the one servant
    // found.
    write("world/drops.json", R"({ "3": [{ "type": 2, "objectId": 60 }], "2": [{ "type": 2, "objectId": 61 }],
                                   "7": [{ "type": 2, "objectId": 62 }, { "type": 2, "objectId": 60 }] })");
    game::DataManager::load(makeTables(folder / "tables"));
    std::string told;
    for (auto& enemy : game::table<game::ViewEnemyMaster>().rows())
        told += game::formatText("{0}/{1}: {2} {3} {4}, ", enemy.questId, enemy.enemyId, enemy.svtId, enemy.classId,
                                 enemy.name);
    // Enemies are numbered through all waves of a quest, so the second wave goes on with 3. An
    // enemy without a name of its own is given NONE.
    EXPECT_EQ(told, "7/1: 3 6 NONE, 7/2: 2 5 NONE, 7/3: 3 6 首領, 8/1: 1 4 NONE, ");
    auto found = game::table<game::ViewQuestInfoMaster>().getEntityFromId(7);
    EXPECT_EQ(std::pair(found->dropSvtNum, found->dropItemNum), std::pair(1, 2))
        << "what the second carries is his own";
    // Enemies are counted one by one, not by kind: servant 3 stands there twice and servant 2
    // once.
    EXPECT_EQ(game::table<game::ViewQuestEnemyInfoMaster>().getEntityFromId(7)->enemyNum, 3);
}

TEST_F(SampleBuilder, MistakesAreShownWhereTheyStand) {
    struct {
        const char *file, *content, *message;
    } cases[] = {
        {"mstCvv.json", "[]", "mstCvv.json:1: there is no table mstCvv"},
        {"mstCv.json", "[\n{ \"id\": 1,\n  \"nmae\": \"x\" }\n]", "mstCv.json:3: CvEntity has no column nmae"},
        {"mstCv.json", "[\n{ \"id\": \"1\" }\n]", "mstCv.json:2: a whole number is wanted here"},
        {"mstCv.json", "[\n{ \"id\": 3000000000 }\n]", "mstCv.json:2: the number does not fit"},
        {"mstCv.json", "[\n{ \"id\": 1, }\n\n", "mstCv.json:4: "},
        {"mstCv.json", "[\n{ \"id\": \"(= 2 * lv)\" }\n]", "mstCv.json:2: no number lv stands before (= 2 * lv)"},
        {"mstCv.json", "[\n{ \"id\": \"(= 2 * )\" }\n]", "mstCv.json:2: the formula \" 2 * \" can't be read"},
        {"mstCv.json", "[\n{ \"id\": \"1..3\", \"name\": \"4|5\" }\n]", "mstCv.json:2: 4|5 isn't as long as the range"},
        {"mstSkill.json", "[\n{ \"does\": \"自身 起飛\" }\n]", "mstSkill.json:2: no deed is called 起飛"},
        {"mstViewEnemy.json", "[\n{ \"questId\": 7 }\n]", "mstViewEnemy.json:2: this follows from the battle"},
        {"mstQuestPhase.json", "[\n{ \"phase\": 1, \"encountSvtIds\": [1],\n  \"classIds\": [5] }\n]",
         "mstQuestPhase.json:3: others come than classIds says"},
        {"mstSkill.json", "[\n{ \"does\": \"自身 ＋ 自身 起飛\" }\n]", "mstSkill.json:2: something is missing here"},
    };
    for (auto& [file, content, message] : cases) {
        // Most cases use the same few file names, and a leftover from the case before could raise
        // its own mistake first.
        fs::remove_all(folder);
        write(file, content);
        try {
            makeTables(folder);
            ADD_FAILURE() << "no mistake found: " << message;
        } catch (const SourceError& mistake) {
            EXPECT_THAT(mistake.what(), testing::HasSubstr(message));
        }
    }
}

// Looks at tables that are well formed but might promise a player something out of reach. An item
// with no source is refused, a gift that nothing hands out does not help, and a quest that gives
// the gift does. The accepted cases mark where the check has to stop, so that sound tables are not
// refused.
TEST_F(SampleBuilder, WhatIsPromisedCanBeHad) {
    // Several cases compare a mission's text with its number. 打倒20個敵人 must not pass for 2, so
    // whole numbers are compared, and 10,000 with its comma is the same as 10000. Numbers that
    // name a night or an amount of AP are not taken for the count. A recommended companion is
    // refused when his class only has a rate of 600 against the enemies, but accepted when 1400
    // against another stands beside it.
    struct {
        // The keys are compared as pointers, so the files are not written in order of their names.
        // That does no harm, because all of them are in place before the tables are built.
        std::map<const char*, const char*> files;
        const char* message; // nothing: every promise is kept
    } cases[] = {
        {{{"tables/mstItem.json", R"([ { "id": 7, "type": 10, "name": "石頭" } ])"}},
         "mstItem.json:1: nobody can get 石頭"},
        {{{"tables/mstItem.json", R"([ { "id": 7, "type": 10, "name": "石頭" } ])"},
          {"tables/mstGift.json", R"([ { "id": 1, "type": 2, "objectId": 7, "num": 1 } ])"}},
         "nobody can get"},
        {{{"tables/mstItem.json", R"([ { "id": 7, "type": 10, "name": "石頭" } ])"},
          {"tables/mstGift.json", R"([ { "id": 1, "type": 2, "objectId": 7, "num": 1 } ])"},
          {"tables/mstQuest.json", R"([ { "id": 1, "giftId": 1 } ])"}},
         ""},
        {{{"tables/mstEquip.json", R"([ { "id": 2, "name": "外套" } ])"},
          {"tables/mstShop.json", R"([ { "id": 1, "name": "限定・外套", "purchaseType": 2, "targetIds": [2],
                                        "setNum": 1, "prices": [5] } ])"}},
         ""},
        {{{"tables/mstEquip.json", R"([ { "id": 2, "name": "外套" } ])"},
          {"tables/mstShop.json", R"([ { "id": 1, "name": "手套", "purchaseType": 2, "targetIds": [2],
                                        "setNum": 1, "prices": [5] } ])"}},
         "mstShop.json:1: 手套 brings 外套"},
        {{{"tables/mstQuest.json", R"([ { "id": 1, "giftId": 1 } ])"}}, "mstQuest.json:1: gift 1 is empty"},
        {{{"tables/mstQuest.json", R"([ { "id": 1, "giftIconId": 6 } ])"}}, "mstQuest.json:1: the picture"},
        {{{"tables/mstConstant.json", R"([ { "name": "LAST_WAR_ID", "value": 100 } ])"},
          {"tables/mstWar.json", R"([ { "id": 105, "name": "短篇", "flag": 134, "lastQuestId": 1 } ])"}},
         "mstWar.json:1: 短篇 closes with the last chapter"},
        {{{"tables/mstSvtComment.json", R"([ { "svtId": 3, "id": 2, "condType": 7, "condValue": 1 } ])"}},
         "mstSvtComment.json:1: nobody can ever read this"},
        {{{"tables/mstEventMission.json", R"([ { "id": 1, "name": "散步" } ])"}}, "nobody can achieve 散步"},
        {{{"tables/mstEventMissionCondition.json",
           R"([ { "id": 1, "missionProgressType": 4, "condType": 6, "targetNum": 3,
                                                         "conditionMessage": "散步2次" } ])"}},
         "散步2次 asks for 3"},
        {{{"tables/mstSvt.json", R"([ { "id": 3, "classId": 6 }, { "id": 8, "classId": 7 } ])"},
          {"tables/mstClassRelation.json", R"([ { "atkClass": 6, "defClass": 7, "attackRate": 600 } ])"},
          {"tables/mstQuestPhase.json", R"([ { "questId": 1, "phase": 1, "classIds": [7], "encountSvtIds": [8] } ])"},
          {"tables/npcSvtFollower.json", R"([ { "id": 4, "svtId": 3 } ])"},
          {"tables/npcFollower.json", R"([ { "questId": 1, "questPhase": 1, "leaderSvtId": 4, "flag": 1 } ])"}},
         "npcFollower.json:1: who is recommended is at a disadvantage"},
        {{{"tables/mstItem.json", R"([ { "id": 7, "type": 10, "name": "石頭" } ])"},
          {"world/drops.json", R"({ "9": [ { "type": 2, "objectId": 7 } ] })"}},
         ""},
        {{{"tables/mstItem.json", R"([ { "id": 7, "type": 10, "name": "去年的票", "isPast": 1 },
                                       { "id": 8, "type": 10, "name": "前年的票", "endedAt": 5 },
                                       { "id": 2, "type": 2, "name": "火種" } ])"},
          {"tables/mstBankShop.json", R"([ { "id": 1, "name": "火種", "chargeStoneNum": 5 } ])"}},
         ""},
        {{{"tables/mstEventMission.json", R"([ { "id": 1, "name": "x" } ])"},
          {"tables/mstEventMissionCondition.json",
           R"([ { "id": "1..4", "missionId": 1, "missionProgressType": 4, "condType": 6, "targetNum": "10000|1|5|1",
                  "conditionMessage": "取得10,000個星之砂|通關「第2夜」|在第3夜打倒5個敵人|消耗10以上的AP" } ])"}},
         ""},
        {{{"tables/mstEventMissionCondition.json",
           R"([ { "id": 1, "missionProgressType": 4, "condType": 6, "targetNum": 2,
                                                         "conditionMessage": "打倒20個敵人" } ])"}},
         "打倒20個敵人 asks for 2"},
        {{{"tables/mstSvt.json", R"([ { "id": "3|8|9", "classId": "1..3" } ])"},
          {"tables/mstClassRelation.json", R"([ { "atkClass": 1, "defClass": 2, "attackRate": 1400 },
                                                { "atkClass": 1, "defClass": 3, "attackRate": 600 } ])"},
          {"tables/mstQuestPhase.json",
           R"([ { "questId": 1, "phase": 1, "classIds": [2, 3], "encountSvtIds": [8, 9] } ])"},
          {"tables/npcSvtFollower.json", R"([ { "id": 4, "svtId": 3 } ])"},
          {"tables/npcFollower.json", R"([ { "questId": 1, "questPhase": 1, "leaderSvtId": 4, "flag": 1 } ])"}},
         ""},
        {{{"tables/mstSvt.json", R"([ { "id": "8..9", "classId": "2..3" } ])"},
          {"tables/mstQuestPhase.json", R"([ { "questId": 1, "phase": 1, "classIds": [2] } ])"},
          {"world/battles/1.json", R"({ "1": [[ { "svtId": 8 }, { "svtId": 9, "displayType": 2 } ]] })"}},
         ""},
        {{{"tables/mstBanner.json", R"([ { "id": 1, "linkType": 3, "linkBody": "https://example.org/news.html" } ])"},
          {"web/week.html", ""}},
         ""},
    };
    for (auto& [files, message] : cases) {
        fs::remove_all(folder);
        write("world/start.json", "{}");
        for (auto& [file, content] : files) write(file, content);
        // Stays empty unless something is thrown, which is how success is told from a mistake
        // below.
        std::string told;
        try {
            writeTables(folder / "tables", folder / "out");
        } catch (const SourceError& mistake) {
            told = mistake.what();
        }
        // An empty message needs its own branch: find would discover an empty string in any text,
        // so an unexpected mistake would pass. With a message given, a build without a mistake
        // fails too, as nothing can be found in the empty text.
        EXPECT_TRUE(*message ? told.find(message) != std::string::npos : told.empty()) << told;
    }
}

// Covers tables that can be parsed but that their readers could not use: unknown types and
// conditions, references to rows or pictures that do not exist, and prices, amounts or times that
// make no sense. One case is a circle, where quest 1 waits for 2, 2 for 3 and 3 for 1.
TEST_F(SampleBuilder, WhatReadersCantUnderstandIsRefused) {
    // An item table that holds item 1 and nothing else, so the cases that use it can refer to item
    // 2 and be sure that it is missing.
    constexpr const char* Qp = R"([ { "id": 1, "type": 1 } ])";
    struct {
        std::map<const char*, const char*> files;
        const char* message;
    } cases[] = {
        {{{"tables/mstBuff.json", R"([ { "id": 1, "type": "UP_ATTACK" } ])"}}, "mstBuff.json:1: UP_ATTACK is no type"},
        {{{"tables/mstMapCond.json", R"([ { "condType": 13 } ])"}}, "nobody answers condType 13"},
        {{{"tables/mstSvtTreasureDevice.json", R"([ { "strengthStatus": 99 } ])"}}, "nobody knows strengthStatus 99"},
        {{{"tables/mstQuest.json", R"([ { "id": 1 } ])"}, {"tables/mstStage.json", "[\n{ \"questId\": 2 } ]"}},
         "mstStage.json:2: mstQuest has no 2"},
        {{{"tables/mstQuest.json", R"([ { "id": 1 } ])"},
          {"tables/mstMapCond.json", R"([ { "condType": "QUEST_CLEAR", "condTargetId": 2 } ])"}},
         "mstQuest has no 2"},
        {{{"tables/mstSvtVoice.json", R"([ { "type": 2, "scriptJson": [{ "infos": [] }] } ])"}}, "without conds"},
        {{{"tables/mstSvtVoice.json", R"([ { "type": 1, "scriptJson": [{ "conds": [{ "condType": 8 }] }] } ])"}},
         "nobody asks such voices for condType 8"},
        {{{"world/gift_codes.json", R"({ "GUEST": [{ "type": 6, "objectId": 3 }] })"}}, "nobody says when 3 leaves"},
        {{{"world/drops.json", R"({ "9": [{ "type": 2, "objectId": 3, "rarity": 9 }] })"}}, "there is no chest 9"},
        {{{"tables/mstSvtExceed.json", R"([ { "rarity": 3, "frameType": "GOLD" } ])"}}, "the frame isn't that of 3"},
        {{{"tables/mstMap.json", R"([ { "id": 1, "script": { "firstEffectType": "white" } } ])"}}, "fadeIn"},
        {{{"tables/mstShopScript.json", R"([ { "shopId": "1..2", "scriptId": "0100000001" } ])"},
          {"bundles/ScriptActionEncrypt/01.bundle/0100000001.txt", ""}},
         "the story 0100000001 belongs to goods 1"},
        {{{"tables/mstGuide.json", R"([ { "bgImageId": 7 } ])"}, {"bundles/ScriptActionEncrypt/a.txt", ""}},
         "there is no Back/back00007"},
        // What is named has to exist.
        {{{"tables/mstItem.json", Qp}, {"tables/mstGift.json", R"([ { "type": 2, "objectId": 2, "num": 1 } ])"}},
         "mstGift.json:1: mstItem has no 2"},
        {{{"tables/mstItem.json", Qp},
          {"world/login_bonus.json", "[\n[{ \"type\": 2, \"objectId\": 2, \"num\": 1 }] ]"}},
         "login_bonus.json:2: mstItem has no 2"},
        {{{"tables/mstSvt.json", R"([ { "id": 1 } ])"}, {"world/people.json", R"([ { "svtId": 2 } ])"}},
         "people.json:1: mstSvt has no 2"},
        {{{"tables/mstShop.json", R"([ { "purchaseType": 5, "targetIds": [9] } ])"}}, "mstSetItem has no 9"},
        {{{"tables/mstSetItem.json", R"([ { "purchaseType": 1, "targetId": 9 } ])"}}, "brings nothing"},
        {{{"tables/mstItemSelect.json", R"([ { "candidateGiftId": 9 } ])"}}, "gift 9 is empty"},
        {{{"tables/mstGift.json", R"([ { "id": 9, "type": "3|2", "num": 1 } ])"},
          {"tables/mstItemSelect.json", R"([ { "candidateGiftId": 9 } ])"}},
         "only items can be chosen"},
        {{{"tables/mstShop.json", R"([ { "payType": 99 } ])"}}, "nobody knows payType 99"},
        {{{"tables/mstQuest.json", R"([ { "id": 1 } ])"},
          {"tables/mstShopRelease.json", R"([ { "condType": 1, "condValues": [2] } ])"}},
         "mstShopRelease.json:1: mstQuest has no 2"},
        {{{"tables/mstBuff.json", R"([ { "id": 1 } ])"},
          {"tables/mstFunc.json", R"([ { "funcType": "ADD_STATE", "vals": [2] } ])"}},
         "mstFunc.json:1: mstBuff has no 2"},
        {{{"tables/mstEvent.json", R"([ { "id": 1 } ])"},
          {"tables/mstEventMission.json", R"([ { "id": 1, "type": 1, "missionTargetId": 2 } ])"},
          {"tables/mstEventMissionCondition.json", R"([ { "missionId": 1, "missionProgressType": 4 } ])"}},
         "mstEvent has no 2"},
        {{{"tables/mstSkill.json", R"([ { "iconId": 2 } ])"}, {"pictures/icons.txt", "skill 1 wing"}},
         "nobody has drawn skill 2"},
        {{{"tables/mstEventMissionAction.json", R"([ { "missionActionType": 6, "vals": ["Tutorial/a"] } ])"}},
         "each picture has two names"},
        // What has a price, a number or an end says a sound one.
        {{{"tables/mstShop.json", R"([ { "setNum": 1 } ])"}}, "what does it cost"},
        {{{"tables/mstGift.json", R"([ { "type": 3 } ])"}}, "mstGift.json:1: how many"},
        {{{"world/presents.json", R"([ { "type": 3, "objectId": 0 } ])"}}, "presents.json:1: how many"},
        {{{"tables/mstSkillLv.json", R"([ { "funcId": [1, 2], "svals": ["[1000]"] } ])"}}, "without its numbers"},
        {{{"tables/mstTreasureDeviceLv.json", R"([ { "funcId": [1], "svals": ["[]"] } ])"}}, "without its numbers"},
        {{{"tables/mstEvent.json", R"([ { "startedAt": 9, "endedAt": 8 } ])"}}, "mstEvent.json:1: it ends before"},
        {{{"tables/mstShop.json", R"([ { "setNum": 1, "prices": [0], "openedAt": 9, "closedAt": 8 } ])"}}, "it ends"},
        {{{"tables/mstQuestRelease.json", R"([ { "questId": "1..3", "type": "QUEST_CLEAR", "targetId": "2|3|1" } ])"}},
         "1 waits for this quest, too"},
        {{{"tables/mstCv.json", R"([ { "id": 8, "name": "陳|大文" } ])"}}, "a stroke within a text"},
    };
    for (auto& [files, message] : cases) {
        fs::remove_all(folder);
        // Some cases bring only files of the world folder, and this gives them a tables folder to
        // build from. It is written before the case's own files, so that a case about mstCv can
        // replace it.
        write("tables/mstCv.json", "[]");
        for (auto& [file, content] : files) write(file, content);
        try {
            writeTables(folder / "tables", folder / "out");
            ADD_FAILURE() << "nobody minds: " << message;
        } catch (const SourceError& mistake) {
            EXPECT_THAT(mistake.what(), testing::HasSubstr(message));
        }
    }
}

// Each expected string below is a column that the sources leave out or give only in part. The
// tables are read once, after all files are written, because the derived values depend on one
// another's tables.
TEST_F(SampleBuilder, WhatFollowsIsntTypedIn) {
    write("tables/mstFunc.json", R"([ { "id": "1..2", "effectList": ["1|4"] } ])");
    write("tables/mstClass.json", R"([ { "id": "1..2", "supportGroup": "1..2" } ])");
    // Class 2 is strong against class 1, so class 1 is given 2 as its support. Nobody is listed as
    // strong against class 2, which therefore gets 0.
    write("tables/mstClassRelation.json", R"([ { "atkClass": 2, "defClass": 1, "attackRate": 1400 } ])");
    // Both events end at 9. The first also has a finishedAt of 12, which decides when its
    // materials open; for the second, where it is 0, the end itself is used.
    write("tables/mstEvent.json", R"([ { "id": "5..6", "type": "EVENT_QUEST", "shortName": "祭|夜", "endedAt": 9,
                                         "finishedAt": "12|0" } ])");
    write("tables/mstEventRaid.json", R"([ { "eventId": 5, "day": "1..2", "endedAt": "8..9" } ])");
    write("tables/mstQuestRelease.json",
          R"([ { "questId": "7..8", "type": "RAID_ALIVE", "targetId": 5, "value": "1..2" } ])");
    write("tables/mstQuest.json", R"([ { "id": "7..8", "flag": 1024 } ])");
    write("tables/mstStage.json", R"([ { "questId": 7, "questPhase": 1, "wave": "1..2" } ])");
    write("tables/mstQuestPhase.json", R"([ { "questId": 7, "phase": 1 } ])");
    write("tables/mstSvt.json", R"([ { "id": "3..4", "type": "1|6" } ])");
    // This begins the chain that ties event 5 to servant 4: his skill 9 uses function 1, and
    // mstFuncGroup assigns that function to the event. No such chain leads to event 6, hence the
    // different filters below.
    write("tables/mstSvtSkill.json", R"([ { "svtId": 4, "skillId": 9 } ])");
    write("tables/mstSkillLv.json", R"([ { "skillId": 9, "lv": 1, "funcId": [1], "svals": [""] } ])");
    write("tables/mstFuncGroup.json", R"([ { "funcId": 1, "eventId": 5 } ])");
    write("world/battles/7.json", R"({ "1": [[{ "svtId": 3 }], [{ "svtId": 3, "rank": "leader" }]] })");
    auto tables = readTables(folder / "tables");
    // Strings one column together in the order of the rows, so a comparison fixes the number of
    // rows and their order along with the values.
    auto all = [&](const char* table, const char* column) {
        std::string told;
        for (auto& [file, row] : tables[table]) told += std::to_string(row.number(column)) + " ";
        return told;
    };
    EXPECT_EQ(all("mstFunc", "popupTextColor"), "3 2 ");
    EXPECT_EQ(all("mstClass", "autoSelSupportType"), "2 0 ");
    // The written 1024 is kept and derived bits are added to it: 12 for quest 7 and 76 for quest
    // 8.
    EXPECT_EQ(all("mstQuest", "flag"), "1036 1100 ");
    // Wave 2 is the last one and has the enemy of rank leader, and it starts with another effect
    // than wave 1.
    EXPECT_EQ(all("mstStage", "startEffectId"), "1 4 ");
    EXPECT_EQ(all("mstEvent", "materialOpenedAt"), "12 9 ") << "its stories are for everybody once it is over";
    EXPECT_EQ(all("mstEventFilter", "flag"), "20 62 ") << "the first for equipment, the other for nobody";
}

// Builds bundles from a source folder, opens them as the game would, then changes one source and
// builds again into the same place. The second build has to replace what changed, leave the rest
// untouched and clear away what is no longer listed.
TEST_F(SampleBuilder, BundlesAreSealedListedAndMadeOnlyWhenTheyChange) {
    // A name that ends in a slash covers the folder below it, the other a single bundle. The third
    // word of a line is the name of a key.
    write("in/storage.txt", "Back/ SYSTEM\nSecret SYSTEM sample\n");
    write("in/Back/back1.svg",
          "<svg xmlns='http://www.w3.org/2000/svg' width='4' height='2'><rect width='4' height='2'/></svg>");
    write("in/Secret.txt", "the text");
    write("in/Items.bundle/ItemAtlas.atlas/1.svg", "<svg xmlns='http://www.w3.org/2000/svg' width='5' height='3'/>");
    for (auto face : {"f_1", "f_2"}) {
        write(std::string("in/Faces.bundle/FaceAtlas.atlas/") + face + ".svg",
              "<svg xmlns='http://www.w3.org/2000/svg' width='600' height='600'/>");
    }
    write("in/ScriptActionEncrypt/01.bundle/0000000100.txt", "＠Start");
    write("in/Movie/a.mp4", "moving");
    write("in/Font/old.bundle/old.ttf", "letters");
    for (auto left : {"in/Gone.bundle/GoneAtlas.atlas", "in/Audio/Gone.cpk.bytes"}) // of what was taken away
        fs::create_directories(folder / left);
    auto served = folder / "served", package = folder / "package";
    auto build = [&] {
        // The name of the list contains the version, so the version file is read anew after each
        // build instead of being remembered.
        writeBundles({folder / "in"}, served, package);
        return readList(served / ("AssetStorage." + readFile(served / "version") + ".txt"));
    };
    auto list = build();
    // One entry each for the picture, the text, the two atlases, the script folder, the list of
    // scripts, the movie and the font. The two empty leftovers must add none, or there would be
    // ten.
    EXPECT_EQ(list.size(), 8);
    EXPECT_EQ(readList(package / "AssetStorage.txt").size(), 2);

    // Follows an entry to its file and undoes the sealing. The first field is the file's name, and
    // its first two characters are the subfolder. Size and checksum are those of the file as
    // stored, so they are compared before anything is decoded. A movie is stored as it is and
    // returned at once.
    auto contentOf = [&](const std::string& name) {
        auto& entry = list.at(name);
        auto bytes = readFile(served / entry[0].substr(0, 2) / (entry[0] + ".bin"));
        EXPECT_EQ(std::to_string(bytes.size()), entry[2]);
        EXPECT_EQ(std::to_string(game::Crc32::Compute(bytes)), entry[3]);
        if (name.ends_with(".mp4")) return bytes;
        std::string key, plain;
        // A sixth field names the key of the bundle. Entries without one are decoded by the same
        // stream but have to be descrambled afterwards.
        if (entry.size() > 5) key = game::DidAviZerevEvoz::GetAssetbundleKey(entry[5]).value();
        auto stream = game::DidAviZerevEvoz::MouseGame4Stream(plain, key);
        stream.write(bytes);
        // The text is looked at only after the stream is finished, since the end of the data may
        // still be held back until then.
        stream.finish();
        if (key.empty()) game::DidAviZerevEvoz::Descramble(plain);
        return plain;
    };
    using testing::HasSubstr;
    EXPECT_EQ(contentOf("Movie/a.mp4"), "moving");
    // Four bytes stand before the archive, and PK is how a zip file begins. The drawing was an svg
    // and is found as a png.
    EXPECT_THAT(contentOf("Back/back1").substr(4), testing::AllOf(testing::StartsWith("PK"), HasSubstr("back1.png")));
    EXPECT_THAT(contentOf("Secret"), HasSubstr("Secret.txt"));
    EXPECT_THAT(contentOf("Items"), testing::AllOf(HasSubstr("ItemAtlas.png"), HasSubstr("ItemAtlas.atlas")));
    EXPECT_THAT(contentOf("Faces"), testing::AllOf(HasSubstr("FaceAtlas/f_2.png"), HasSubstr("FaceAtlas.atlas")))
        << "a large atlas is in pieces";
    EXPECT_THAT(contentOf("ScriptActionEncrypt/ScriptFileList"), HasSubstr("ScriptFileList.txt"));
    EXPECT_THAT(contentOf("Font/old"), testing::AllOf(HasSubstr("old.ttf"), HasSubstr("OFL.txt")))
        << "no font goes without its licence";

    // Looks the name up in the current list, so the same call gives another path after a rebuild.
    // The name has to be in the list.
    auto fileOf = [&](const std::string& name) {
        return served / list[name][0].substr(0, 2) / (list[name][0] + ".bin");
    };
    // Both paths are taken before the rebuild, while the list still describes the first build.
    auto old = fileOf("Secret"), kept = fileOf("Items");
    auto keptSince = fs::last_write_time(kept);
    write("in/Secret.txt", "another text");
    list = build();
    // The changed text is served under a new file name, and the file with the old name is gone.
    EXPECT_FALSE(fs::exists(old));
    EXPECT_TRUE(fs::exists(fileOf("Secret")));
    // The same time of writing shows that the unchanged bundle was not written a second time.
    EXPECT_EQ(fs::last_write_time(kept), keptSince);

    // The drawing has another name than the one in the first folder, yet the atlas is the same.
    // Two source folders may not both supply it, even when their files would not collide.
    write("drawn/Items.bundle/ItemAtlas.atlas/2.svg", "<svg xmlns='http://www.w3.org/2000/svg'/>");
    EXPECT_THROW(writeBundles({folder / "in", folder / "drawn"}, served, package), std::runtime_error)
        << "one would hide the other";
}

TEST_F(SampleBuilder, WhatAStageAddsToAFighterIsAPartOfItsOwn) {
    // The two arm lines name the same piece of the drawing but put it at different places, one of
    // them shaded. The cape's depth of -0.1 appears in the model as 0.1.
    write("parts.txt",
          "cape 0,0 100x200 0,0 -0.1 Cape\narm 0,0 50x50 0,0 0 Arm\narm 0,0 50x50 9,0 -0.05 FarArm shade=0.8\n");
    write("motion_marks.txt", "spell,12,CAST,0,\n");
    // An empty answer means that a part does not exist at that stage. The cape is missing at stage
    // 0, so its mesh is named for levels 2 and 3, while the body, which is there throughout, is
    // named for 1, 2 and 3.
    auto fighter = FighterTailor(folder).cut(3, "Battle/Figure", [](const std::string& part, int32_t stage) {
        return part == "cape" && stage == 0 ? "" : "<" + part + "/>";
    });
    EXPECT_NE(fighter.model.find("body_level_1_2_3 "), std::string::npos);
    EXPECT_NE(fighter.model.find("cape_level_2_3 0.1,0 "), std::string::npos); // behind the body
    EXPECT_EQ(fighter.sheet.find("<arm/>"), fighter.sheet.rfind("<arm/>"));    // both arms are one drawing
    EXPECT_NE(fighter.marks.find("3,spell,12,CAST,0,\n"), std::string::npos);
}

// Turns a few lines of notes into a cue sheet and opens it with the game's reader. The cue is
// named after its file, so ring.sound becomes ring.
TEST_F(SampleBuilder, SoundsAreMadeFromNotes) {
    auto make = [&](const std::string& notes) {
        write("SE.acb/ring.sound", notes);
        writeCueSheet(folder / "SE.acb", folder / "SE.zip");
        return game::CueSheet::read(readFile(folder / "SE.zip"));
    };
    // At tempo 120 a beat takes half a second, and with a step of 0.5 a note takes a quarter. C4,
    // the chord of D4 and F#4 and the rest take one step each and Bb3 takes three, which makes six
    // steps or 1.5 seconds. The bar line takes no time.
    auto sheet = make("# two bars\ntempo 120\nbell step 0.5: C4 D4+F#4 | - Bb3*3\nloop\n");
    ASSERT_EQ(sheet->cues().size(), 1);
    EXPECT_EQ(sheet->cues()[0].name, "ring");
    EXPECT_NEAR(sheet->open("ring")->length(), 1.5, 0.001);
    EXPECT_EQ(sheet->open("ring", 1)->read(nullptr, 99999), 16000); // up to where it joins its beginning

    // One mistake each: a note that does not exist, a word that is no setting, an unknown
    // instrument and a tempo without its number. They have to be refused rather than played as
    // something else.
    for (auto notes : {"tempo 120\nbell: H4", "tempo 120\nbell loud 3: C4", "tempo 120\npiano: C4", "\ntempo"})
        EXPECT_THROW(make(notes), SourceError) << notes;
}
}
