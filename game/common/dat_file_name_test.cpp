/*
 * Checks the names that files and folders get on the device, then plays an older installation
 * through its copying and later deletion. The second test works on real files and steers the days
 * through the server's time.
 */
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "game/common/android_util.h"
#include "game/common/dat_file_name.h"
#include "game/common/settings.h"
#include "game/net/network_manager.h"
#include <gtest/gtest.h>

using namespace game;

TEST(DatFileName, DeviceNames) {
    auto login = DatFileName::getFileName(DatFileName::AUTHSAVE);
    EXPECT_EQ(login, AndroidUtil::GetMd5String("authsave.dat"));
    // An MD5 digest has 16 bytes, written as two hex digits each.
    EXPECT_EQ(login.size(), 32u);
    EXPECT_EQ(DatFileName::getFileNameNotConverted(DatFileName::AUTHSAVE), "authsave.dat");
    EXPECT_EQ(DatFileName::getFileNameNotConverted(DatFileName::MASTER_DATA_PB), "masterDatapb.dat");
    EXPECT_EQ(DatFileName::getFileName(DatFileName::SUM), "");
    EXPECT_EQ(DatFileName::getFileName(DatFileName::PAYMENT_TIME_SAVE, 5),
              AndroidUtil::GetMd5String("payment00000000000000000005.dat"));
    EXPECT_EQ(DatFileName::getFileName(DatFileName::USER_MISSION_PROG_SAVE_EVENTID_SLOT, 7, 2),
              AndroidUtil::GetMd5String("usermissionprogsave_7_2.dat"));
    EXPECT_EQ(AndroidUtil::ConvertFileNameIfNeed("Movie@a.mp4"), "Movie@a.mp4");
    EXPECT_EQ(CacheFolderName::convertFolderName("MasterDataCaches"), "bfaa");
    EXPECT_EQ(CacheFolderName::convertFolderName("masterdatacaches"), "");
}

TEST(OldInstallation, ItsFilesAreTakenOverAndGoAMonthLater) {
    // In seconds, and exactly at the start of a day, so that adding whole days moves the day count
    // by just as many.
    constexpr int64_t Day = 86400, Today = 20000 * Day;
    // "files" is no cache folder, so the copy is expected directly in the data folder.
    auto folder = engine::files::dataFolder() / "old", old = folder / "files" / "authsave.dat";
    auto before = settings::value("app.oldDataFolder");
    settings::set("app.oldDataFolder", folder.string());
    // With the mark still there, TransitionSaveData would return at once.
    engine::Preferences::plain().remove("TransitionSaveData");
    engine::files::write(old, "kept");
    AndroidUtil::TransitionSaveData();
    EXPECT_EQ(engine::files::read(engine::files::dataFolder() / DatFileName::getFileName(DatFileName::AUTHSAVE)),
              "kept");
    // The call on day 0 notes the date, 30 is the last day that keeps the file, and 31 deletes it.
    for (int64_t days : {0, 30, 31}) {
        NetworkManager::setServerTime(Today + days * Day);
        AndroidUtil::DeleteOldSaveData();
        EXPECT_EQ(engine::files::read(old).has_value(), days < 31) << days;
    }
    // Puts the setting back for whatever test runs next in this process.
    settings::set("app.oldDataFolder", before);
}
