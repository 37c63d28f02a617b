#pragma once
// Small things that the game remembers on this device, each in a file of its own: what the player has seen already.
//
//     struct UserServantNewManager : LocalRecord<UserServantNewManager, int64_t> {
//         static constexpr auto SAVE_DATA_VERSION = "…"; // a file of another one isn't read
//         static constexpr auto FILE = "userservantnewsave.dat";
//     };
//
// That is all: a record enters itself. It is read when the game starts and its file goes when another player signs in,
// as its list does. With markOwned() it takes part in a move to another device: what the account owns counts as seen.
//
// A missing or damaged file is an empty list. Nothing here fails for the caller: what can't be written now is written
// by the next WriteData(). A file is written whole or not at all, so a kill costs at most the latest marks.
#include "game/common/manager_config.h"
#include "game/common/per_player.h"
#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace game {
// Numbers with the lowest byte first, texts with their length in groups of seven bits.
class LocalFile {
public:
    explicit LocalFile(std::string bytes = {}) : bytes_(std::move(bytes)) {}
    const std::string& bytes() const { return bytes_; }

    LocalFile& operator<<(int32_t n) { return raw(&n, sizeof n); }
    LocalFile& operator<<(int64_t n) { return raw(&n, sizeof n); }
    LocalFile& operator<<(bool b) { return raw(b ? "\1" : "\0", 1); }
    LocalFile& operator<<(const std::string& text);
    // Reading past the end throws.
    LocalFile& operator>>(int32_t& n) { return take(&n, sizeof n); }
    LocalFile& operator>>(int64_t& n) { return take(&n, sizeof n); }
    LocalFile& operator>>(bool& b);
    LocalFile& operator>>(std::string& text);

private:
    LocalFile& raw(const void* from, size_t size);
    LocalFile& take(void* to, size_t size);
    std::string bytes_;
    size_t at_ = 0;
};

namespace local_record {
std::string path(const std::string& name);            // in the data folder
std::string pathOfFile(const std::string& plainName); // which carries another name there
bool read(const std::string& path, LocalFile& file);
bool write(const std::string& path, const LocalFile& file);
void remove(const std::string& path);
}

// All records together.
class LocalRecords {
public:
    static void Initialize();
    static void DeleteSaveData();
    static void CreateContinueDeviceSaveData();
    static void LoginProcess();

    struct Operations {
        void (*Initialize)(), (*DeleteSaveData)(), (*CreateContinueDeviceSaveData)(), (*LoginProcess)();
    };
    static void enter(const Operations& record);
    template<class Self, class Entry> static std::vector<Entry>& listOf() {
        enter({[] { Self::Initialize(); }, [] { Self::DeleteSaveData(); }, [] { Self::CreateContinueDeviceSaveData(); },
               [] { Self::LoginProcess(); }});
        return perPlayer<std::vector<Entry>>();
    }
};

template<class Self, class Entry> struct LocalRecord {
    static inline bool& isModfiy = perPlayer<bool>(); // the list may differ from the file
    static inline bool& isContinueDevice =
        perPlayer<bool>(); // the account has just moved here, and all it owns counts as seen
    static inline std::vector<Entry>& list = LocalRecords::listOf<Self, Entry>(); // whoever uses it, enters the record

    static std::string getSaveFileName() { return local_record::pathOfFile(Self::FILE); }
    static void Initialize() { Self::ReadData(); }
    static bool ReadData() {
        isModfiy = false;
        if (Self::IsMockRead && ManagerConfig::UseMock) return true;
        Self::ClearSaveDataList();
        LocalFile file;
        if (!local_record::read(Self::getSaveFileName(), file)) return false;
        try {
            std::string version;
            file >> version;
            if (!Self::isReadable(version)) return false;
            int32_t count;
            if (Self::HasContinueFlag) file >> isContinueDevice;
            file >> count;
            for (int32_t i = 0; i < count; ++i) {
                Entry entry{};
                Self::readEntry(file, entry, version);
                list.push_back(std::move(entry));
            }
            return true;
        } catch (const std::exception&) { // cut off or damaged
            Self::ClearSaveDataList();
            return false;
        }
    }
    static bool WriteData() { // true when it was written
        if (!std::exchange(isModfiy, false)) return false;
        if (ManagerConfig::UseMock) return Self::IsMockRead;
        LocalFile file;
        file << std::string(Self::SAVE_DATA_VERSION);
        if (Self::HasContinueFlag) file << isContinueDevice;
        file << int32_t(list.size());
        for (auto& entry : list) file << entry;
        bool isWritten = local_record::write(Self::getSaveFileName(), file);
        isModfiy = !isWritten;
        return isWritten;
    }
    static void ClearSaveDataList() {
        list.clear();
        isContinueDevice = false;
        isModfiy = true;
    }
    // The list stays until the next load.
    static void DeleteSaveData() { local_record::remove(Self::getSaveFileName()); }
    static void CreateContinueDeviceSaveData() {
        if constexpr (requires { Self::markOwned(); }) {
            DeleteSaveData();
            Self::ClearSaveDataList();
            isContinueDevice = true;
            Self::WriteData();
        }
    }
    static void LoginProcess() { // the first login after the move: what the tables hold counts as seen
        if constexpr (requires { Self::markOwned(); }) {
            if (!isContinueDevice) return;
            Self::markOwned();
            isContinueDevice = false;
            isModfiy = true;
            Self::WriteData();
        }
    }

    // What a record can do in its own way.
    static constexpr bool HasContinueFlag = true;
    static constexpr bool IsMockRead = true; // without a server nothing is stored, and that counts as done
    static bool isReadable(const std::string& version) { return version == Self::SAVE_DATA_VERSION; }
    static void readEntry(LocalFile& file, Entry& entry, const std::string&) { file >> entry; }
};
}
