/*
 * Checks the seen records against real files: their exact bytes, what damaged files or failed
 * writes leave behind, and the rules by which ids, outfits and missions count as new. The managers
 * keep their state in statics, so a test starts by clearing, loading or deleting where earlier
 * marks would matter. Reading after writing shows that a result came from the file and not from
 * memory. The mission tests choose an event first, because the file name depends on it.
 */
#include "engine/device/files.h"
#include "game/userdata/seen_records.h"
#include "game/userdata/test_player.h"
#include "game/userdata/user_mission_records.h"
#include <csignal>
#include <gtest/gtest.h>
#include <sys/resource.h>

using namespace game;

// A file opens with its version text, led by the length in one byte: 0x0e for these 14 characters.
static const std::string Tag = "\x0eVdr_20150511_1";
static std::string stored() { return engine::files::read(UserServantNewManager::getSaveFileName()).value_or("none"); }
static void store(const std::string& bytes) { engine::files::write(UserServantNewManager::getSaveFileName(), bytes); }
static std::string bytes(std::initializer_list<int> values) {
    std::string text;
    for (auto each : values) text += char(each);
    return text;
}

TEST(SeenRecords, LieInTheirFileByteForByte) {
    EXPECT_FALSE(UserServantNewManager::ReadData());
    UserServantNewManager::SetOld(1001);
    UserServantNewManager::SetOld(1002);
    UserServantNewManager::SetOld(1001);
    ASSERT_TRUE(UserServantNewManager::WriteData());
    // After the tag come the continue flag, the count in four bytes and eight bytes for each id,
    // lowest byte first: 0xe9 + 3 * 256 = 1001. The repeated 1001 adds no third entry.
    auto whole = Tag + bytes({0, 2, 0, 0, 0, 0xe9, 3, 0, 0, 0, 0, 0, 0, 0xea, 3, 0, 0, 0, 0, 0, 0});
    EXPECT_EQ(stored(), whole);
    EXPECT_FALSE(UserServantNewManager::WriteData()); // nothing new

    UserServantNewManager::ClearSaveDataList();
    EXPECT_TRUE(UserServantNewManager::IsNew(1001));
    EXPECT_TRUE(UserServantNewManager::ReadData());
    EXPECT_FALSE(UserServantNewManager::IsNew(1001) || UserServantNewManager::IsNew(1002));
    // Only the file goes. The ids stay in memory and count as unwritten, so the next WriteData
    // brings back the same bytes without a new mark.
    UserServantNewManager::DeleteSaveData();
    EXPECT_FALSE(UserServantNewManager::IsNew(1001)); // until the next load
    EXPECT_TRUE(UserServantNewManager::WriteData());
    EXPECT_EQ(stored(), whole);
}

TEST(SeenRecords, DamagedFilesCostOnlyThemselves) {
    auto two = bytes({0, 2, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 2, 0, 0, 0, 0, 0, 0, 0});
    // A whole file has 15 + 1 + 4 + 16 = 36 bytes. Cut at 30 it ends inside the second id, and
    // even the complete first one is dropped. The count of 0x7fffffff has no entries behind it:
    // the read must fail, and the flag of 1 before it must not stick. Bytes after the last entry
    // do no harm, and a flag of 7 counts as set.
    struct {
        std::string file;
        bool isRead;
        size_t count;
        bool isContinueDevice;
    } cases[] = {{Tag + two, true, 2, false},
                 {Tag + two + "more", true, 2, false},
                 {Tag + bytes({7}) + two.substr(1), true, 2, true},
                 {Tag + bytes({0, 0xfd, 0xff, 0xff, 0xff}), true, 0, false}, // -3 entries
                 {(Tag + two).substr(0, 30), false, 0, false},
                 {Tag + bytes({1, 0xff, 0xff, 0xff, 0x7f}), false, 0, false},
                 {"\x0cVdr_20150511" + two, false, 0, false}, // an older version's
                 {bytes({0xff, 0xff, 0xff, 0xff, 0xff, 0xff, 0xff}), false, 0, false},
                 {"", false, 0, false}};
    for (auto& each : cases) {
        store(each.file);
        EXPECT_EQ(UserServantNewManager::ReadData(), each.isRead) << each.file;
        EXPECT_EQ(UserServantNewManager::list.size(), each.count) << each.file;
        EXPECT_EQ(UserServantNewManager::isContinueDevice, each.isContinueDevice) << each.file;
        EXPECT_TRUE(UserServantNewManager::WriteData()) << each.file; // a load is always followed by a fresh file
        EXPECT_TRUE(UserServantNewManager::ReadData());
    }
}

TEST(SeenRecords, WhatCannotBeWrittenIsWrittenLater) {
    UserServantNewManager::DeleteSaveData();
    UserServantNewManager::SetOld(5);
    // By default this signal ends the process when a write passes the size limit; ignored, it lets
    // the write fail with an error instead.
    std::signal(SIGXFSZ, SIG_IGN);
    rlimit room{}, none{};
    getrlimit(RLIMIT_FSIZE, &room);
    // The hard limit stays as it was, because an ordinary process could not raise it again
    // afterwards.
    none.rlim_max = room.rlim_max;
    setrlimit(RLIMIT_FSIZE, &none); // no file takes a byte more
    EXPECT_FALSE(UserServantNewManager::WriteData());
    setrlimit(RLIMIT_FSIZE, &room);
    // No new mark was made since the failure, so the failed write must have left the change
    // pending.
    EXPECT_TRUE(UserServantNewManager::WriteData());
}

TEST(SeenRecords, ManyAtOnce) {
    UserServantNewManager::ClearSaveDataList();
    UserServantNewManager::SetOld(9);
    // 9 is known once and uses that up, 7 is added, and 0 and -4 are left out.
    UserServantNewManager::SetOld(List<int64_t>{0, -4, 7, 9});
    EXPECT_EQ(UserServantNewManager::list, (std::vector<int64_t>{9, 7}));
    UserServantNewManager::SetOld(List<int64_t>());
    EXPECT_FALSE(UserServantNewManager::IsNew(7));
}

TEST(SeenRecords, OutfitsAreNewWhenTheyRise) {
    EXPECT_FALSE(UserEquipNewManager::IsNew(12, 3));
    UserEquipNewManager::SetOld(12, 3);
    EXPECT_TRUE(UserEquipNewManager::IsNew(12, 4));
    EXPECT_FALSE(UserEquipNewManager::IsNew(12, 3));
    // Going down to level 2 is remembered as well, which makes level 3 new again.
    UserEquipNewManager::SetOld(12, 2);
    EXPECT_TRUE(UserEquipNewManager::IsNew(12, 3));
    ASSERT_TRUE(UserEquipNewManager::WriteData() && UserEquipNewManager::ReadData());
    EXPECT_EQ(UserEquipNewManager::list.at(0).equipLv, 2);
}

TEST(SeenRecords, AfterAMoveAllThatIsKnownCountsAsSeen) {
    TestPlayer::rows(R"("otherUserGame":[{"userId":2},{"userId":100},{"userId":3}])");
    using Players = OtherUserNewManager;
    Players::CreateContinueDeviceSaveData();
    // The file made for a move holds no ids, just the flag 1 and a count of 0.
    EXPECT_EQ(engine::files::read(Players::getSaveFileName()), "\x0eVdr_20151127_1" + bytes({1, 0, 0, 0, 0}));
    Players::ClearSaveDataList();
    Players::LoginProcess(); // not marked: nothing happens
    EXPECT_TRUE(Players::IsNew(2));
    ASSERT_TRUE(Players::ReadData());
    Players::LoginProcess();
    EXPECT_FALSE(Players::IsNew(2) || Players::IsNew(3));
    // Nothing here calls WriteData, so LoginProcess itself must have saved the marks and taken the
    // flag down.
    ASSERT_TRUE(Players::ReadData());
    EXPECT_FALSE(Players::isContinueDevice || Players::IsNew(2));
}

TEST(SeenRecords, CardsThatAreGoneAreForgotten) {
    TestPlayer::rows(R"("userSvt":[{"id":1,"userId":100}],"userSvtStorage":[{"id":2,"userId":100}])");
    UserServantNewManager::ClearSaveDataList();
    UserServantNewManager::SetOld(List<int64_t>{1, 2, 3});
    UserServantNewManager::LoginProcess();
    EXPECT_EQ(UserServantNewManager::list, (std::vector<int64_t>{1, 2}));
}

TEST(SeenRecords, MissionsAreNewUntilTheirEventIsPlayed) {
    using Missions = UserMissionNewManager;
    Missions::SetIsNewMissionInfo(1);
    EXPECT_FALSE(Missions::WriteData()); // no event chosen
    Missions::setSaveFileName(80);
    EXPECT_FALSE(Missions::ReadData());
    // Asking twice gives the same answer and adds one entry only.
    EXPECT_TRUE(Missions::SetIsNewMissionInfo(7) && Missions::SetIsNewMissionInfo(7));
    EXPECT_EQ(Missions::list.size(), 1u);
    Missions::SetClearNewFlg();
    EXPECT_TRUE(Missions::SetIsNewMissionInfo(8));
    ASSERT_TRUE(Missions::WriteData());
    // Each entry is event, mission and a flag byte. Mission 7 was cleared and has 0, while 8 came
    // after the clearing and has 1.
    auto file = engine::files::read(Missions::getSaveFileNameByEvent(80));
    EXPECT_EQ(file,
              "\x0eVdr_20160323_1" + bytes({0, 2, 0, 0, 0, 80, 0, 0, 0, 7, 0, 0, 0, 0, 80, 0, 0, 0, 8, 0, 0, 0, 1}));
    // Loading another event in between makes sure that the answers for 80 come from its file.
    Missions::setSaveFileName(81);
    Missions::ReadData();
    Missions::setSaveFileName(80);
    ASSERT_TRUE(Missions::ReadData());
    EXPECT_FALSE(Missions::SetIsNewMissionInfo(7));
    EXPECT_TRUE(Missions::SetIsNewMissionInfo(8));
}

TEST(SeenRecords, MissionProgress) {
    using Progress = UserMissionProgressManager;
    Progress::setSaveFileName(80, 2);
    for (int32_t status : {4, 3}) {
        auto info = make<UserMissionProgressInfo>();
        info->missionId = 7;
        info->currentProgressType = 4;
        info->currentProgStatus = status;
        // Too large for 32 bits, so a field cut short on its way through the file would show.
        info->targetNum = int64_t(1) << 40;
        Progress::list.push_back(info);
    }
    // The first entry already has status 4, so the second keeps its 3 and there is nothing to
    // write. With 5 below, the search gets as far as the second.
    Progress::SetAchiveMission(7, 4); // stops at the first that has it
    EXPECT_FALSE(Progress::WriteData());
    Progress::SetAchiveMission(7, 5);
    ASSERT_TRUE(Progress::WriteData() && Progress::ReadData());
    EXPECT_EQ(engine::files::read(Progress::getSaveFileNameByEvent(80, 2))->size(), 20u + 2 * 36);
    EXPECT_EQ(Progress::GetMissionProgInfoList().at(1)->currentProgStatus, 5);
    EXPECT_EQ(Progress::GetMissionProgInfoList().at(1)->targetNum, int64_t(1) << 40);
}
