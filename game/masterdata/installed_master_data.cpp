// Which master data are installed on this device, and what else the server set for the next start.
#include "engine/core/log.h"
#include "engine/device/files.h"
#include "engine/device/preferences.h"
#include "game/common/android_util.h"
#include "game/common/dat_file_name.h"
#include "game/common/format_text.h"
#include "game/common/manager_config.h"
#include "game/common/per_player.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/master_data_install.h"
#include "game/masterdata/script.h"
#include "game/net/network_manager.h"
#include "game/net/wire/compression.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include "game/net/wire/digest.h"

namespace game {
namespace files = engine::files;

// ---- the version file: "~" and the checksum of the second line, then "@" and the cache's tag with four numbers. The
// last is the checksum of the data; older installations have none.
static auto versionResult = DataManager::ReadMasterVersionResult::BUSY;
// Empty when nothing waits. It is known in memory only; installedData() takes it out when it
// installs.
static std::string waitingFile; // unpacked master data that are not installed yet
// Nothing for an installation whose version file names none; its data are then not compared. Set
// by readVersions() for what is there already, and by installedData() for what is new.
static std::optional<uint32_t> checksum; // of the installed ones

DataManager::ReadMasterVersionResult DataManager::getReadMasterVersionResult() { return versionResult; }

// The versions come from memory, so setMasterVersion() must have run for these data before. With
// versions 12 and 1700 and checksum 99, the second line is "@", the cache's tag and
// ",12,1700,0,99". The first line's checksum covers it with its line feed.
static std::string versionText(uint32_t checksum) {
    auto line = formatText("@{0},{1},{2},0,{3}\n", ManagerConfig::MasterDataCacheVer,
                           DataManager::getMasterDataVersion(), DataManager::getMasterDateVersion(), checksum);
    auto text = "~" + std::to_string(Crc32::Compute(line)) + "\n" + line;
    return DidAviZerevEvoz::KbgKwhj3(text, false);
}

// Takes the text that versionText() composed, after NggioCoid6() has been applied to the file.
// Another build's cache tag counts as damage, just like a wrong checksum.
static std::pair<int32_t, int64_t> readVersions(const std::string& text) {
    auto damaged = std::runtime_error("damaged");
    auto lineEnd = text.find('\n');
    if (!text.starts_with('~') || lineEnd == text.npos) throw damaged;
    auto line = text.substr(lineEnd + 1);
    auto head = std::string("@") + ManagerConfig::MasterDataCacheVer + ",";
    if (text.substr(1, lineEnd - 1) != std::to_string(Crc32::Compute(line)) || !line.starts_with(head)) throw damaged;
    int32_t dataVersion = 0;
    int64_t dateVersion = 0;
    // The line feed lies before this end; from_chars stops at it, as it does at a comma.
    auto end = line.data() + line.size();
    auto comma = std::from_chars(line.data() + head.size(), end, dataVersion).ptr;
    if (comma == end || *comma != ',' || std::from_chars(comma + 1, end, dateVersion).ec != std::errc()) throw damaged;
    // Three commas are the older form, which ends with the 0; the fourth brings the checksum of
    // the data. It is stored only here, after everything before it has been accepted.
    if (std::ranges::count(line, ',') > 3) {
        uint32_t last = 0;
        std::from_chars(line.data() + line.rfind(',') + 1, end, last);
        checksum = last;
    }
    return {dataVersion, dateVersion};
}

void DataManager::readMasterVersion() {
    // Begins as if nothing were installed, so that each early way out, by a missing file or a
    // failure, leaves version 0 and EMPTY_MASTER_ERROR behind.
    setMasterVersion(0, 0);
    checksum.reset();
    versionResult = ReadMasterVersionResult::EMPTY_MASTER_ERROR;
    try {
        for (auto& leftOver : files::list(getCachePath(), "*.new*")) files::remove(leftOver); // of a cut download
        // Has to come before the version file is read, because an installation that was cut short
        // involves that file as well.
        finishInstall();
        auto text = files::read(getCacheVersionFileName());
        if (!text) return;
        auto [dataVer, dateVer] = readVersions(DidAviZerevEvoz::NggioCoid6(*text, false));
        setMasterVersion(dataVer, dateVer);
        versionResult = ReadMasterVersionResult::OK;
    } catch (const std::runtime_error&) {
        engine::log::warn("the master data's version file is damaged or another build's");
    }
}

void DataManager::setMasterData(int32_t dataVer, int64_t dateVer, const std::string& path) {
    if (!waitingFile.empty()) files::remove(std::exchange(waitingFile, {}));
    if (dataVer == dataVersion && dateVer == dateVersion) return;
    waitingFile = MdcStr::DeCompressZip(path).string();
    setMasterVersion(dataVer, dateVer); // only now: a damaged download must be asked for again
}
// Names the same two files as installedData(), so that what was begun there can be completed at
// the next start.
void DataManager::finishInstall() { MasterDataInstall{getCachePBFileName(), getCacheVersionFileName()}.finish(); }
std::string DataManager::installedData() {
    MasterDataInstall install{getCachePBFileName(), getCacheVersionFileName()};
    // Taking the name out means that a file is installed at most once; a later call runs with no
    // new data.
    install.newData = std::exchange(waitingFile, {});
    // Notes the new data's checksum while the version file's text is made, so the comparison below
    // uses the new value and not that of the data replaced.
    install.newVersion = [](std::string_view data) { return versionText(*(checksum = Crc32::Compute(data))); };
    auto data = install.run();
    // Empty data are refused in any case; a wrong checksum can be noticed only where one is known.
    if (data.empty() || (checksum && Crc32::Compute(data) != *checksum)) throw std::runtime_error("they are damaged");
    return data;
}

// ---- folders and files
std::string DataManager::getCachePath() {
    return AndroidUtil::GetDatFileSavePath() + "/" + CacheFolderName::getFolderName(CacheFolderName::MASTER_DATA);
}
std::string DataManager::getFixPatchPath() { return AndroidUtil::GetDatFileSavePath() + "/FixVersion_Android"; }
// Empty when there is no old folder, which ClearOldEnvCacheAll() checks before it removes
// anything.
std::string DataManager::getOldEnvCachePath() {
    auto folder = AndroidUtil::GetOldPersistentDataPath();
    return folder.empty() ? "" : folder + "/" + CacheFolderName::getFolderNameNotConverted(CacheFolderName::ASSET);
}
std::string DataManager::getCacheVersionFileName() {
    return getCachePath() + "/" + DatFileName::getFileName(DatFileName::MASTER_DATA_CHECK);
}
std::string DataManager::getCachePBFileName() {
    return getCachePath() + "/" + DatFileName::getFileName(DatFileName::MASTER_DATA_PB);
}
void DataManager::ClearCacheAll() { files::remove(getCachePath()); }
void DataManager::ClearOldEnvCacheAll() {
    if (auto path = getOldEnvCachePath(); !path.empty()) files::remove(path);
}
void DataManager::ClearFixCacheAll() { files::remove(getFixPatchPath()); }

static std::string& serverHash = perPlayer<std::string>();
void DataManager::setServerHash(std::string_view text) {
    // Removes one line feed only; of two, the first stays in the hash.
    if (text.ends_with('\n')) text.remove_suffix(1);
    serverHash = text;
}
const std::string& DataManager::getServerHash() { return serverHash; }

// ---- switches and web pages
static constexpr const char* FlagPreference = "serverControlFlag";
static int32_t controlFlags = 0;

int32_t DataManager::serverControlFlag() {
    // 0 stands for "not read yet" as well as for no flags, so as long as no flag is set each call
    // asks the preferences again.
    if (!controlFlags) controlFlags = int32_t(engine::Preferences::plain().getInt(FlagPreference));
    return controlFlags;
}
// Changes memory and preferences together. The flags are added up: 5 is TYPE_GACHA_NOTICE (1) with
// TYPE_CLOSE_FREE_URL (4).
void DataManager::serverControlFlag(int32_t flags) {
    controlFlags = flags;
    engine::Preferences::plain().setInt(FlagPreference, flags);
}

// Kept just as it came; it is deciphered only in updateWebViewData().
static std::string webViewPacket;
void DataManager::setWebViewData(const std::string& packet) { webViewPacket = packet; }
void DataManager::updateWebViewData() {
    // The packet is taken out before it is read, so each one is tried once, even when it turns out
    // to be unreadable.
    auto bytes = wire::fromBase64(std::exchange(webViewPacket, {}));
    if (!bytes || bytes->empty()) return;
    Value packet;
    try {
        packet = DidAviZerevEvoz::MouseGame2MsgPack(*bytes, false);
    } catch (const std::runtime_error&) {
        return;
    }
    auto pages = packet.isDictionary() ? packet.find("filePass") : nullptr;
    // Without a dictionary of pages the other two addresses are not used either; all of them
    // change together or none does.
    if (!pages || !pages->isDictionary()) return;
    engine::Dict<std::string, std::string> filePass;
    // A page whose value is no text is entered as an empty one, so its key is still passed on.
    for (auto& [key, page] : pages->members()) filePass.set(key, script::text(*pages, key).value_or(""));
    NetworkManager::setupWebViewAddress(script::text(packet, "baseURL").value_or(""),
                                        script::text(packet, "contactURL").value_or(""), filePass);
}
}
