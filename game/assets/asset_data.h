#pragma once
// One entry of the asset storage: a file that the data server's list names, or a folder of built-in resources. It knows
// its names on the server and in the cache, counts its users and, once loaded, holds what the file held.
//
//     auto picture = entry->GetObject<Texture>("back10000");
#include "engine/core/object.h"
#include <memory>
#include <optional>

namespace engine {
class Atlas;
}
namespace game {
using namespace engine;
struct AssetBundle;

struct LoadedObject {
    std::string name;
    PtrBase object;
};

class AssetData : public Record {
public:
    enum class Type : int32_t { ASSET_STORAGE, ASSET_RESOURCE, ASSET_AUDIO };
    static constexpr char ASSETBUNDLE_SPLIT_BASE_CHAR = '/', ASSETBUNDLE_SPLIT_CACHE_CHAR = '@',
                          ASSETBUNDLE_SPLIT_HASH_CHAR = '@', ASSETBUNDLE_SPLIT_NOT_HASH_CHAR = '_';

    AssetData(Type type, std::string name);
    AssetData(Type type, std::string name, std::string nowVersion, std::string newVersion, std::string attrib,
              int32_t size, uint32_t crc, std::string keyType, bool unloadTrue);
    ~AssetData() override;

    // ---- what the list says
    Type DataType() const { return type; }
    const std::string& Name() const { return name; }
    const std::string& Attrib() const { return attrib; }
    int32_t Size() const { return size; } // of the stored file, in bytes
    uint32_t Crc() const { return crc; }  // of the stored file, too
    bool SetUpdateInfo(const std::string& version, const std::string& attrib, int32_t size, uint32_t crc,
                       const std::string& keyType, bool unloadTrue); // true: the cached copy is still good
    void ResetVersion() { nowVersion.clear(); }
    bool UpdateVersion(); // the cache holds the newest now; true when it didn't before
    bool IsNeedUpdateVersion() const { return nowVersion != newVersion; }
    bool IsDownloadOldVersion() const { return !nowVersion.empty() && IsNeedUpdateVersion(); }
    std::string ToString() const; // its line of the local list

    // ---- names
    std::string GetExt() const; // empty for a bundle
    bool IsAssetBundle() const { return type == Type::ASSET_STORAGE && GetExt().empty(); }
    std::string LastName() const;
    std::string GetBaseName() const; // without folders and ending
    std::string CacheName() const;
    std::string DownloadName() const; // on a server without folders
    std::string Path() const;         // in the cache, or among the resources
    std::string Url() const;          // empty when there is nothing to download
    std::string getUrlString() const; // by its name instead of its version, whether it is needed or not
    std::string Key() const;          // of an enciphered bundle; empty for the built-in one
    bool IsSame(std::string_view other) const { return name == other; }
    bool IsSame(Type otherType, std::string_view other) const { return type == otherType && name == other; }

    // ---- loading and releasing
    bool IsEmpty() const { return !isLoaded; }
    bool SetData(std::string bytes); // of a plain file
    bool SetAssetBundleData(AssetBundle bundle);
    bool SetResource();
    bool ReleaseData(); // true: the caller should free what is unused now

    // ---- users
    int32_t EntryCount() const { return entryCount; }
    void AddEntry();
    bool RemoveEntry();    // true: that was the last one
    bool RemoveEntryAll(); // false: there was none

    // ---- what it held, in the file's order. Nothing when it isn't loaded or has no such thing.
    const std::vector<LoadedObject>& GetObjectList() const { return objectList; }
    std::vector<std::string> GetObjectNameList() const;
    Object* GetObject() const { return objectList.empty() ? nullptr : objectList[0].object.object(); }
    Object* GetObject(std::string_view objectName) const { return GetObject<Object>(objectName); }
    template<class T> T* GetObject() const {
        for (auto& each : objectList) {
            if (auto found = dynamic_cast<T*>(each.object.object())) return found;
        }
        return nullptr;
    }
    template<class T> T* GetObject(std::string_view objectName) const {
        for (auto& each : objectList) {
            if (each.name != objectName) continue;
            if (auto found = dynamic_cast<T*>(each.object.object())) return found;
        }
        return nullptr;
    }
    template<class T> std::vector<T*> GetObjectList() const {
        std::vector<T*> found;
        for (auto& each : objectList) {
            if (auto wanted = dynamic_cast<T*>(each.object.object())) found.push_back(wanted);
        }
        return found;
    }
    std::optional<std::string> GetObjectText() const;
    std::optional<std::string> GetObjectText(std::string_view objectName) const;
    std::optional<std::string> GetDecryptObjectText(std::string_view objectName, std::string_view key = {}) const;
    std::vector<Atlas*> CreateUIAtlasListFromAssetData(std::string_view prefixName) const;

    static void releaseUnusedTemplates(); // of released entries, as soon as nobody uses them

    // The journal's record of an entry.
    std::string toRecord() const;
    static Ref<AssetData> fromRecord(const std::string& bytes); // nothing for a damaged one

private:
    Type type;
    std::string name, attrib;
    std::string nowVersion, newVersion; // in the cache, empty without a copy there; on the server
    std::string keyType;
    int32_t size = 0, entryCount = 0;
    uint32_t crc = 0;
    bool unloadTrue = true; // what was loaded goes with the entry, used or not
    bool isLoaded = false;
    std::vector<LoadedObject> objectList;
    std::vector<std::unique_ptr<GameObject>> templates;
};
}
