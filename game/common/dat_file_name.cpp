/*
 * Turns the kind of a file or cache folder into its name on the device. File names come from a
 * table, get their numbers filled in and then go through AndroidUtil::ConvertFileNameIfNeed, while
 * folders have fixed pairs of names.
 */
#include "game/common/dat_file_name.h"
#include "game/common/android_util.h"
#include "game/common/format_text.h"

namespace game {
// In the order of FILE_NAME, whose members are the indexes: a new kind needs its entry at the same
// place here. The empty one belongs to SUM.
static constexpr std::array<const char*, 21> plainNames{
    "scriptsave.dat",
    "purchasebybankrequestsave.dat",
    "battleusecontinuerequestsave.dat",
    "battlecommandspellrequestsave.dat",
    "masterDataCheck.dat",
    "masterDataList.dat",
    "masterData.dat",
    "authsave.dat",
    "authsave2.dat",
    "signupsave.dat",
    "serversave.dat",
    "friendcodesave.dat",
    "paymentsave.dat",
    "payment{0:D20}.dat",
    "usermissionprogsave_{0}.dat",
    "usermissionprogsave_{0}_{1}.dat",
    "usermissionnewsave_{0}.dat",
    "",
    "masterDataListpb.dat",
    "masterDatapb.dat",
    "code.patch.bytes",
};

std::string DatFileName::getFileNameNotConverted(FILE_NAME kind) {
    // A negative kind becomes a huge size_t and fails this test, too.
    return size_t(kind) < plainNames.size() ? plainNames[size_t(kind)] : "";
}
std::string DatFileName::getFileName(FILE_NAME kind) {
    return AndroidUtil::ConvertFileNameIfNeed(getFileNameNotConverted(kind));
}
std::string DatFileName::getFileName(FILE_NAME kind, int64_t number) {
    // The number goes in before the hashing, since a digest has no places left to fill. 5 makes
    // "payment00000000000000000005.dat", and that is hashed.
    return AndroidUtil::ConvertFileNameIfNeed(formatText(getFileNameNotConverted(kind), number));
}
std::string DatFileName::getFileName(FILE_NAME kind, int32_t first, int32_t second) {
    return AndroidUtil::ConvertFileNameIfNeed(formatText(getFileNameNotConverted(kind), first, second));
}

// In the order of FOLDER_NAME, each plain name with the one used on the device.
static constexpr std::array<std::pair<const char*, const char*>, 3> folders{
    {{"AssetCaches", "d713"}, {"MasterDataCaches", "bfaa"}, {"PaymentHistorys", "a77d"}}};

std::string CacheFolderName::getFolderNameNotConverted(FOLDER_NAME kind) {
    return size_t(kind) < folders.size() ? folders[size_t(kind)].first : "";
}
std::string CacheFolderName::getFolderName(FOLDER_NAME kind) {
    return size_t(kind) < folders.size() ? folders[size_t(kind)].second : "";
}
// Compares exactly, upper and lower case included.
std::string CacheFolderName::convertFolderName(std::string_view plainName) {
    for (auto& [plain, converted] : folders) {
        if (plain == plainName) return converted;
    }
    return "";
}
}
