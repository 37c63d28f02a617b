/*
 * Keeps what is known of one asset: its versions and checksum from the list, the names and
 * addresses made from its name, the objects loaded from it and the number of its users.
 * SetUpdateInfo() takes in the list's entry and UpdateVersion() marks it as current. One of three
 * setters fills objectList, each only while nothing is loaded, and ReleaseData() empties it again
 * for the next. Users are counted apart from loading, and the last to leave gives up the
 * reservation in AssetManager. toRecord() and fromRecord() carry the description, not the objects,
 * through the journal.
 */
#include "game/assets/asset_data.h"
#include "engine/core/asked.h"
#include "engine/scene/resources.h"
#include "engine/view/atlas.h"
#include "engine/view/camera.h"
#include "engine/view/texture.h"
#include "game/assets/asset_bundle.h"
#include "game/assets/asset_manager.h"
#include "game/assets/data_asset.h"
#include "game/common/android_util.h"
#include "game/common/local_record.h"
#include "game/common/settings.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include <algorithm>

namespace game {
// That the tools give every bundle.
static const std::string& bundleSuffix() {
    // Read once, on first use; a later change of the setting has no effect on names.
    static const std::string suffix = settings::text("net.bundleSuffix");
    return suffix;
}

AssetData::AssetData(Type type, std::string name) : type(type), name(std::move(name)) {}
AssetData::AssetData(Type type, std::string name, std::string nowVersion, std::string newVersion, std::string attrib,
                     int32_t size, uint32_t crc, std::string keyType, bool unloadTrue)
    : type(type),
      name(std::move(name)),
      attrib(std::move(attrib)),
      nowVersion(std::move(nowVersion)),
      newVersion(std::move(newVersion)),
      keyType(std::move(keyType)),
      size(size),
      crc(crc),
      unloadTrue(unloadTrue) {}
AssetData::~AssetData() = default;

// ---- what the list says
bool AssetData::SetUpdateInfo(const std::string& version, const std::string& nextAttrib, int32_t nextSize,
                              uint32_t nextCrc, const std::string& nextKeyType, bool nextUnloadTrue) {
    newVersion = version;
    attrib = nextAttrib;
    size = nextSize;
    keyType = nextKeyType;
    unloadTrue = nextUnloadTrue;
    // An empty nowVersion stands for having no usable file. The result is true when no update is
    // needed.
    if (std::exchange(crc, nextCrc) != nextCrc) nowVersion.clear(); // another file, whatever its version says
    return !IsNeedUpdateVersion();
}
// True only when the version really changed, so a second call in a row gives false.
bool AssetData::UpdateVersion() { return std::exchange(nowVersion, newVersion) != newVersion; }
std::string AssetData::ToString() const {
    return nowVersion + "," + attrib + "," + std::to_string(size) + "," + std::to_string(crc) + "," + name + "\n";
}

// ---- names
static std::string withSplit(std::string name, char split) {
    std::ranges::replace(name, AssetData::ASSETBUNDLE_SPLIT_BASE_CHAR, split);
    return name;
}
std::string AssetData::GetExt() const {
    auto dot = name.rfind('.');
    return dot == name.npos ? "" : name.substr(dot + 1);
}
// Without a slash rfind() gives npos, and adding 1 wraps to 0, so the whole name is returned.
std::string AssetData::LastName() const { return name.substr(name.rfind('/') + 1); }
// "ui/hero.png" has its slash at 2 and its dot at 7, so 4 characters from 3 on give "hero". A dot
// that belongs only to a folder, as in "a.b/c", gives an empty name.
std::string AssetData::GetBaseName() const {
    auto slash = name.rfind('/'), dot = name.rfind('.');
    if (dot != name.npos && slash != name.npos && dot < slash) return "";
    auto start = slash + 1;
    return name.substr(start, dot == name.npos ? dot : dot - start);
}
// Names with an ending stay readable apart from the split character. Those without one are hashed
// together with the suffix, so changing either the split character or the suffix makes files
// already in the cache unfindable.
std::string AssetData::CacheName() const {
    if (!GetExt().empty()) return AndroidUtil::ConvertFileNameIfNeed(withSplit(name, ASSETBUNDLE_SPLIT_CACHE_CHAR));
    return AssetManager::getShaName(withSplit(name, ASSETBUNDLE_SPLIT_HASH_CHAR) + bundleSuffix());
}
std::string AssetData::DownloadName() const {
    return GetExt().empty() ? CacheName() : withSplit(name, ASSETBUNDLE_SPLIT_NOT_HASH_CHAR);
}
std::string AssetData::Path() const {
    switch (type) {
    case Type::ASSET_STORAGE: return AssetManager::CachePathName() + CacheName();
    case Type::ASSET_RESOURCE: return name;
    case Type::ASSET_AUDIO: break;
    }
    return "";
}
// Empty when there is nothing to fetch. A newVersion of "abcdef.x" leads to "ab/abcdef.bin" under
// the server's address: the first two characters are the folder, and the ending is replaced.
std::string AssetData::Url() const {
    if (newVersion.empty() || !IsNeedUpdateVersion()) return "";
    auto file = newVersion.substr(0, newVersion.rfind('.')) + ".bin";
    return AssetManager::DataServerAddress() + newVersion.substr(0, 2) + "/" + file;
}
std::string AssetData::getUrlString() const {
    auto& server = AssetManager::DataServerAddress();
    // The version becomes a folder only on a web server; any other address is followed directly by
    // the file.
    auto folder = server.starts_with("http") && !newVersion.empty() ? newVersion + "/" : "";
    return server + folder + (GetExt().empty() ? CacheName() : withSplit(name, ASSETBUNDLE_SPLIT_HASH_CHAR));
}
std::string AssetData::Key() const {
    // An empty result means either that no key type is set or that no key was found for it.
    return keyType.empty() ? "" : DidAviZerevEvoz::GetAssetbundleKey(keyType).value_or("");
}

// ---- loading and releasing
bool AssetData::SetData(std::string bytes) {
    // Takes single files only, those with an ending; bundles go through SetAssetBundleData(). What
    // is loaded must be released first.
    if (isLoaded || type != Type::ASSET_STORAGE || GetExt().empty()) return false;
    auto object = readObject(GetExt(), std::move(bytes), GetBaseName());
    if (!object) return false;
    objectList = {{GetBaseName(), object}};
    return isLoaded = true;
}
bool AssetData::SetAssetBundleData(AssetBundle bundle) {
    if (isLoaded || !IsAssetBundle()) return false;
    // Objects and templates move together, since some of the objects only refer to templates that
    // the second list owns.
    objectList = std::move(bundle.objects);
    templates = std::move(bundle.templates);
    return isLoaded = true;
}
bool AssetData::SetResource() {
    if (isLoaded || type != Type::ASSET_RESOURCE) return false;
    auto names = Resources::names(name);
    if (names.empty()) names.push_back(name); // one thing, not a folder
    for (auto& path : names) {
        // Tried in this order: a plain resource, an atlas, a texture. A path that gives none of
        // them is passed over, and loading fails only when no path gives anything.
        PtrBase object(Resources::object(path));
        if (!object) object = PtrBase(Atlas::load(path).get());
        if (!object) object = PtrBase(Texture::load(path).get());
        if (object) objectList.push_back({path.substr(path.rfind('/') + 1), object});
    }
    return isLoaded = !objectList.empty();
}

// Templates whose asset was released while copies or other holders may still need them. They live
// here, apart from any AssetData, until releaseUnusedTemplates() finds them no longer held.
static auto& retiredTemplates() {
    static std::vector<std::unique_ptr<GameObject>> all;
    return all;
}
void AssetData::releaseUnusedTemplates() {
    std::erase_if(retiredTemplates(), [](auto& seed) { return !seed->isHeld(); });
}
// The result doesn't tell whether something was released. It is true only for a loaded resource
// that held something other than a DataAsset. The users are set to none even when nothing was
// loaded.
bool AssetData::ReleaseData() {
    entryCount = 0;
    if (!std::exchange(isLoaded, false)) return false;
    bool isFreeing = type == Type::ASSET_RESOURCE && std::ranges::any_of(objectList, [](auto& each) {
                         return !dynamic_cast<DataAsset*>(each.object.object());
                     });
    for (auto& seed : templates) {
        // Cameras let go of their targets first, whether the template is then destroyed or kept
        // for later.
        for (auto camera : seed->allBelow<Camera>()) camera->target(nullptr);
    }
    // The member is emptied before anything is destroyed, so this asset no longer lists objects
    // that are going away.
    auto objects = std::exchange(objectList, {});
    // With unloadTrue the assets are destroyed outright, whoever else refers to them. Otherwise
    // only this asset's references go, and the templates are retired.
    if (type == Type::ASSET_STORAGE && unloadTrue) {
        for (auto& each : objects) {
            if (auto asset = dynamic_cast<Asset*>(each.object.object())) destroy(asset);
        }
        templates.clear();
    } else {
        for (auto& seed : templates) retiredTemplates().push_back(std::move(seed));
        templates.clear();
    }
    return isFreeing;
}

// ---- users
void AssetData::AddEntry() { ++entryCount; }
// True only for the last user. With two users the first call gives false, the second gives true
// and releases the reservation, and a third gives false without going below zero.
bool AssetData::RemoveEntry() {
    if (entryCount <= 0 || --entryCount > 0) return false;
    AssetManager::ReleaseReservation(this);
    return true;
}
bool AssetData::RemoveEntryAll() {
    if (entryCount < 1) return false;
    // Leaves one user, so that RemoveEntry() sees the last one go and does the release.
    entryCount = 1;
    return RemoveEntry();
}

// ---- what it held
std::vector<std::string> AssetData::GetObjectNameList() const {
    std::vector<std::string> names;
    for (auto& each : objectList) names.push_back(each.name);
    return names;
}
std::optional<std::string> AssetData::GetObjectText() const {
    auto found = GetObject<DataAsset>();
    return found ? found->text() : std::nullopt;
}
std::optional<std::string> AssetData::GetObjectText(std::string_view objectName) const {
    auto found = asked(name, objectName, GetObject<DataAsset>(objectName));
    return found ? found->text() : std::nullopt;
}
std::optional<std::string> AssetData::GetDecryptObjectText(std::string_view objectName, std::string_view key) const {
    auto text = GetObjectText(objectName);
    // A missing text is passed on as missing, without using the key.
    return text ? DidAviZerevEvoz::MouseGame3(*text, key) : text;
}
// Keeps the order of objectList. An empty prefix matches every name, and objects that aren't
// atlases are left out.
std::vector<Atlas*> AssetData::CreateUIAtlasListFromAssetData(std::string_view prefixName) const {
    std::vector<Atlas*> atlases;
    for (auto& each : objectList) {
        auto atlas = each.name.starts_with(prefixName) ? dynamic_cast<Atlas*>(each.object.object()) : nullptr;
        if (atlas) atlases.push_back(atlas);
    }
    return atlases;
}

// ---- the journal
std::string AssetData::toRecord() const {
    LocalFile file;
    // The fields have no names, so fromRecord() must read them in this same order. The checksum is
    // written as signed and turned back there: 0xFFFFFFFF goes as -1 and returns unchanged.
    // unloadTrue isn't written.
    file << int32_t(type) << name << attrib << nowVersion << newVersion << size << int32_t(crc) << keyType
         << entryCount;
    return file.bytes();
}
Ref<AssetData> AssetData::fromRecord(const std::string& bytes) {
    try {
        LocalFile file(bytes);
        int32_t type, size, crc, users;
        std::string name, attrib, now, next, keyType;
        file >> type >> name >> attrib >> now >> next >> size >> crc >> keyType >> users;
        // Only stored assets come back from the journal; a record of another type or without a
        // name gives nothing.
        if (type != int32_t(Type::ASSET_STORAGE) || name.empty()) return {};
        // The constructor takes the attribute after both versions, while the record has it before
        // them. The number of users is read but not passed on, since those users belonged to an
        // earlier run, and unloadTrue starts as false until the list sets it.
        return make<AssetData>(Type::ASSET_STORAGE, name, now, next, attrib, size, uint32_t(crc), keyType, false);
    } catch (const std::exception&) {
        // A record that can't be read to its end counts as absent instead of stopping the caller.
        return {};
    }
}
}
