#pragma once
// What the player has looked at, remembered on this device: everything else shows as new. Marks are written when a
// dialog closes; rows of other players are nobody's business here and are not asked for.
#include "engine/core/list.h"
#include "game/common/local_record.h"
#include "game/common/per_player.h"
#include <unordered_map>
#include <unordered_set>

namespace game {
using engine::List;

// Ids in the order in which they were seen.
template<class Self, class Id> struct SeenIds : LocalRecord<Self, Id> {
    using Base = LocalRecord<Self, Id>;
    using Base::list;

    static bool ReadData() {
        bool isRead = Base::ReadData();
        seen = {list.begin(), list.end()};
        return isRead;
    }
    static void ClearSaveDataList() {
        Base::ClearSaveDataList();
        seen.clear();
    }
    static bool IsNew(Id id) { return !seen.contains(id); }
    static void SetOld(Id id) {
        if (IsNew(id)) add(id);
    }
    // Many at once; ids below 1 are left out. An id that comes more often than it is known is added again, as in files
    // of older versions.
    static void SetOld(const List<Id>& ids) {
        if (ids.isEmpty()) return;
        std::unordered_map<Id, int32_t> known;
        for (auto id : list) ++known[id];
        for (auto id : ids) {
            if (auto found = known.find(id); found != known.end() && found->second > 0)
                --found->second;
            else if (id > 0)
                add(id);
        }
    }
    // Cards come and go for years: the list would grow with all that were ever held.
    template<class Test> static void forget(Test isGone) {
        if (!std::erase_if(list, isGone)) return;
        seen = {list.begin(), list.end()};
        Base::isModfiy = true;
    }

private:
    static void add(Id id) {
        list.push_back(id);
        seen.insert(id);
        Base::isModfiy = true;
    }
    static inline std::unordered_set<Id>& seen = perPlayer<std::unordered_set<Id>>();
};

struct UserServantNewManager : SeenIds<UserServantNewManager, int64_t> { // the player's servants
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20150511_1";
    static constexpr auto FILE = "userservantnewsave.dat";
    static void markOwned();
    static void LoginProcess();
};
struct UserServantCollectionManager : SeenIds<UserServantCollectionManager, int32_t> { // known servants
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20150511_1";
    static constexpr auto FILE = "userservantcollectionsave.dat";
    static void markOwned();
};
struct UserCommandCodeNewManager : SeenIds<UserCommandCodeNewManager, int64_t> { // the player's command codes
    static constexpr auto SAVE_DATA_VERSION = "Uja_85276495_3";
    static constexpr auto FILE = "usercommandcodenewsave.dat";
    static void markOwned();
    static void LoginProcess();
};
struct UserCommandCodeCollectionManager : SeenIds<UserCommandCodeCollectionManager, int32_t> { // known command codes
    static constexpr auto SAVE_DATA_VERSION = "Uja_85276495_3";
    static constexpr auto FILE = "usercommandcodecollectionsave.dat";
    static void markOwned();
};
struct OtherUserNewManager : SeenIds<OtherUserNewManager, int64_t> { // players whose support was looked at
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20151127_1";
    static constexpr auto FILE = "otherusernewsave.dat";
    static void markOwned();
};

struct UserEquipLvInfo {
    int32_t equipId = 0, equipLv = 0;
};
LocalFile& operator<<(LocalFile& file, const UserEquipLvInfo& info);
LocalFile& operator>>(LocalFile& file, UserEquipLvInfo& info);

// Outfits by the level at which they were seen last. One is new when its level has risen, not when it is unknown.
struct UserEquipNewManager : LocalRecord<UserEquipNewManager, UserEquipLvInfo> {
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20150511_1";
    static constexpr auto FILE = "userequiplvsave.dat";
    static bool IsNew(int32_t equipId, int32_t lv);
    static void SetOld(int32_t equipId, int32_t lv);
    static void markOwned();
};

// A list of locked servants that older versions wrote. It is read, never written.
struct UserServantLockManager : SeenIds<UserServantLockManager, int64_t> {
    static constexpr auto SAVE_DATA_VERSION = "Vdr_20150511";
    static constexpr auto FILE = "userservantlocksave.dat";
    static constexpr bool HasContinueFlag = false;
    static void Initialize() {}
    static bool WriteData() = delete;
    static bool IsLock(int64_t userSvtId) { return !IsNew(userSvtId); }
    static std::vector<int64_t> GetLockList(); // those that the player still has
};
}
