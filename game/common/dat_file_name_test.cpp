#include "game/common/android_util.h"
#include "game/common/dat_file_name.h"
#include <gtest/gtest.h>

using namespace game;

TEST(DatFileName, DeviceNames) {
    auto login = DatFileName::getFileName(DatFileName::AUTHSAVE);
    EXPECT_EQ(login, AndroidUtil::GetMd5String("authsave.dat"));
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
