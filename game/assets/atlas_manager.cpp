/*
 * Loads and releases picture atlases by kind, and the skins of the interface by type. Calls for a
 * kind go through load and release to its AtlasShelf; without a manager, load just calls back.
 * Initialize clears shelves, skins, counts and waiting callers and runs loadResident, and isBusy_
 * stays set until that ends. Larger sets are loaded one kind after another by loadInTurn, which
 * ends by telling the callers in its list. Skins bypass the shelves: loadSkin keeps a path, a
 * count of users and the waiting callers for each type, and ReleaseUISkin undoes that.
 */
#include "game/assets/atlas_manager.h"
#include "engine/core/tell_each.h"
#include "engine/scene/resources.h"
#include "game/assets/asset_manager.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/tables/servant/servant_comment.h"

namespace game {
FIELDS(AtlasManager, commonAtlas)

void AtlasManager::forgetAll() {
    for (size_t i = 0; i < shelves_.size(); ++i) shelves_[i] = make<AtlasShelf>(AtlasKind(i));
    skins_ = {};
    outGameCallbacks_.clear();
    outGameIconCallbacks_.clear();
    notificationUsers_ = buffIconUsers_ = 0;
}

AtlasShelf& AtlasManager::shelf(AtlasKind kind) {
    // Gives a shelf in either case, so callers need no test. Without a manager it is a spare one
    // for each kind, made at its first use and kept; load doesn't reach it, since it asks for the
    // manager first.
    if (auto manager = Instance()) return *manager->shelves_[size_t(kind)];
    static std::array<Ref<AtlasShelf>, size_t(AtlasKind::Count)> empty;
    auto& one = empty[size_t(kind)];
    if (!one) one = make<AtlasShelf>(kind);
    return *one;
}
// Without a manager there is nothing to load, and whoever waits goes on.
void AtlasManager::load(AtlasKind kind, Callback callback) {
    if (Instance())
        shelf(kind).load(std::move(callback));
    else if (callback)
        callback();
}
void AtlasManager::release(AtlasKind kind) { shelf(kind).release(); }

Atlas* AtlasManager::common() {
    auto manager = Instance();
    return manager && manager->commonAtlas ? manager->commonAtlas.get() : Resources::asset<Atlas>("Common");
}

// ---- at the start
void AtlasManager::Initialize() {
    auto manager = Instance();
    if (!manager) return;
    manager->forgetAll();
    // Set before the job starts, so IsBusyInitialize says true from this call on, whenever the job
    // gets its first turn.
    manager->isBusy_ = true;
    manager->run(manager->loadResident());
}
bool AtlasManager::IsBusyInitialize() {
    auto manager = Instance();
    return manager && manager->isBusy_;
}
Task AtlasManager::loadResident() {
    using enum AtlasKind;
    // No callbacks here: the end is found by asking AssetManager as a whole whether it is still
    // busy, not by counting these loads.
    for (auto kind :
         {Items, ClassIcons, SkillIcons, Marks, Faces, EquipFaces, CardArtOptions, SmallCommandCodes, CardLevels})
        load(kind, {});
    LoadUISkin({}, SkinType::DIALOG);
    while (AssetManager::LoadIsBusy()) co_await endOfFrame();
    isBusy_ = false;
}
void AtlasManager::setupBootSkin() {
    if (ServantCommentManager::GetUiFlag() == 0) return;
    // Emptied so that loadSkin doesn't take a path already wanted for one that is there and merely
    // count it.
    skins_ = {};
    LoadUISkin({}, SkinType::DIALOG);
}

// ---- loading and releasing
void AtlasManager::LoadFaceAtlas(Callback callback, int32_t) { load(AtlasKind::Faces, std::move(callback)); }
void AtlasManager::ReleaseFaceAtlas() { release(AtlasKind::Faces); }
void AtlasManager::LoadFaceBattleAtlas(Callback callback) { load(AtlasKind::BattleFaces, std::move(callback)); }
void AtlasManager::ReleaseFaceBattleAtlas() { release(AtlasKind::BattleFaces); }
void AtlasManager::LoadCharaGraphOptionAtlas(Callback callback, int32_t) {
    load(AtlasKind::CardArtOptions, std::move(callback));
}
void AtlasManager::ReleaseCharaGraphOptionAtlas() { release(AtlasKind::CardArtOptions); }
void AtlasManager::LoadEquipFace(Callback callback, int32_t) { load(AtlasKind::EquipFaces, std::move(callback)); }
void AtlasManager::ReleaseEquipFaceLocal() { release(AtlasKind::EquipFaces); }
void AtlasManager::LoadCommandCode(Callback callback, int32_t) { load(AtlasKind::CommandCodes, std::move(callback)); }
void AtlasManager::ReleaseCommandCodeLocal() { release(AtlasKind::CommandCodes); }
void AtlasManager::LoadCommandCodeMini(Callback callback, int32_t) {
    load(AtlasKind::SmallCommandCodes, std::move(callback));
}
void AtlasManager::ReleaseCommandCodeMiniLocal() { release(AtlasKind::SmallCommandCodes); }
void AtlasManager::LoadFriendshipExceed(Callback callback, int32_t) { load(AtlasKind::Bond, std::move(callback)); }
void AtlasManager::ReleaseFriendshipExceedLocal() { release(AtlasKind::Bond); }
void AtlasManager::LoadBanner(Callback callback, int32_t) {
    // Banners are spread over two shelves. Both get a copy of count, and the shared number goes 2,
    // 1, 0, so the callback comes once, after the later of the two.
    auto left = std::make_shared<int32_t>(2);
    auto count = [left, callback = std::move(callback)] {
        if (--*left == 0 && callback) callback();
    };
    load(AtlasKind::Banners, count);
    load(AtlasKind::ShopBanners, count);
}
void AtlasManager::ReleaseBanner() {
    release(AtlasKind::Banners);
    release(AtlasKind::ShopBanners);
}
void AtlasManager::LoadEventUI(Callback callback, int32_t) { load(AtlasKind::EventUI, std::move(callback)); }
void AtlasManager::ReleaseEventUI() { release(AtlasKind::EventUI); }
void AtlasManager::LoadEnemyAtlas(Callback callback) { load(AtlasKind::Enemies, std::move(callback)); }
void AtlasManager::ReleaseEnemyAtlas() { release(AtlasKind::Enemies); }
void AtlasManager::LoadEventAtlas(Callback callback, int32_t) { load(AtlasKind::Event, std::move(callback)); }
void AtlasManager::ReleaseEventAtlas() { release(AtlasKind::Event); }
void AtlasManager::LoadEventRewardAtlas(Callback callback) { load(AtlasKind::EventRewards, std::move(callback)); }
void AtlasManager::ReleaseEventRewardAtlas() { release(AtlasKind::EventRewards); }
void AtlasManager::LoadMyRoomSoundAtlas(Callback callback, int32_t) {
    load(AtlasKind::MyRoomSound, std::move(callback));
}
void AtlasManager::ReleaseMyRoomSoundAtlas() { release(AtlasKind::MyRoomSound); }
void AtlasManager::LoadMyRoomAtlas(Callback callback, int32_t) { load(AtlasKind::MyRoom, std::move(callback)); }
void AtlasManager::ReleaseMyRoomAtlas() { release(AtlasKind::MyRoom); }

static void releaseOneOf(int32_t& users, AtlasShelf& shelf) {
    // After two loads the first release makes 2 into 1 and keeps the shelf, the second makes 0 and
    // releases it. One release too many finds 0 and does nothing.
    if (users > 0 && --users == 0) shelf.release();
}
void AtlasManager::LoadNotification(Callback callback) {
    if (auto manager = Instance()) ++manager->notificationUsers_;
    load(AtlasKind::Notification, std::move(callback));
}
void AtlasManager::ReleaseNotification() {
    if (auto manager = Instance()) releaseOneOf(manager->notificationUsers_, shelf(AtlasKind::Notification));
}
void AtlasManager::LoadBuffIconAtlas(Callback callback) {
    ++buffIconUsers_;
    load(AtlasKind::BuffIcons, std::move(callback));
}
void AtlasManager::UnloadBuffIconAtlas() { releaseOneOf(buffIconUsers_, shelf(AtlasKind::BuffIcons)); }

// One kind after the other. The first chain to end calls everybody who waits for one.
void AtlasManager::loadInTurn(std::vector<AtlasKind> kinds, Callbacks AtlasManager::* waiting) {
    if (kinds.empty()) {
        // The list is emptied before the calls, so a callback that asks again lands in a new list
        // and waits for its own chain.
        tellEach(std::exchange(this->*waiting, {}));
        return;
    }
    auto next = kinds.front();
    kinds.erase(kinds.begin());
    // Each step holds its own shorter copy of kinds: {CommandCodes, SmallCommandCodes}, then
    // {SmallCommandCodes}, then none, which ends the chain.
    auto goOn = whileAlive([this, kinds, waiting] { loadInTurn(kinds, waiting); });
    if (next == AtlasKind::Banners)
        LoadBanner(goOn);
    else
        load(next, goOn);
}
void AtlasManager::LoadOutGameAtlas(Callback callback) {
    using enum AtlasKind;
    auto manager = Instance();
    if (!manager) {
        if (callback) callback();
        return;
    }
    // Has to come before the chain starts: if all loads answered at once, the chain would end
    // without this caller.
    if (callback) manager->outGameCallbacks_.push_back(std::move(callback));
    // Below 1 six kinds are loaded, otherwise four, without Bond and Event.
    bool hasBond = BalanceConfig::DisableFriendshipExceed < 1;
    manager->loadInTurn(hasBond ? std::vector{Banners, CommandCodes, Bond, Event, SmallCommandCodes, EventUI}
                                : std::vector{Banners, CommandCodes, SmallCommandCodes, EventUI},
                        &AtlasManager::outGameCallbacks_);
}
void AtlasManager::LoadOutGameIconAtlas(Callback callback) {
    auto manager = Instance();
    if (!manager) {
        if (callback) callback();
        return;
    }
    if (callback) manager->outGameIconCallbacks_.push_back(std::move(callback));
    manager->loadInTurn({AtlasKind::CommandCodes, AtlasKind::SmallCommandCodes}, &AtlasManager::outGameIconCallbacks_);
}
void AtlasManager::ReleaseNoneResidentAtlas() {
    ReleaseBanner();
    ReleaseEventUI();
    ReleaseEnemyAtlas();
    ReleaseNoneResidentUISkin();
    ReleaseFriendshipExceedLocal();
}

// ---- skins
static size_t uiChangeType() { return ServantCommentManager::GetUiFlag() == 1; }
static const char* skinPath(AtlasManager::SkinType type) {
    static constexpr const char* uiSkinChangePath[][2] = {
        {"", "UISkin02DialogAtlas"},
        {"UISkin/UISkin01TerminalAtlas", "UISkin/UISkin02TerminalAtlas"},
        {"UISkin/UISkin01CommonBG1Atlas", "UISkin/UISkin02CommonBG1Atlas"},
        {"Back/", "Back/"},
        {"UISkin/UISkin01CommonBG1Atlas", "UISkin/UISkin02CommonBG2Atlas"},
    };
    return uiSkinChangePath[size_t(type)][uiChangeType()];
}
void AtlasManager::LoadUISkin(Callback callback, SkinType skinType) {
    loadSkin(std::move(callback), skinType, skinPath(skinType));
}
void AtlasManager::LoadUISkinTex(Callback callback, SkinType skinType, const std::vector<std::string>& texNameList) {
    std::string path = skinPath(skinType);
    // Takes the name for the current look if the list has one, else the first: in column 1, two
    // names give the second and a single name gives that one. An empty list leaves the bare path.
    if (!texNameList.empty()) path += texNameList[texNameList.size() > uiChangeType() ? uiChangeType() : 0];
    loadSkin(std::move(callback), skinType, path);
}
void AtlasManager::loadSkin(Callback callback, SkinType skinType, const std::string& path) {
    if (!callback) callback = [] {};
    auto manager = Instance();
    if (!manager || path.empty()) return callback();
    auto& skin = manager->skins_[size_t(skinType)];
    if (skin.wanted == path) { // it is there, or on its way
        ++skin.loadCnt;
        // The list of waiting callers exists only while the load runs; after it the skin is there
        // and the caller can go on at once.
        if (skin.waiting)
            skin.waiting->push_back(std::move(callback));
        else
            callback();
        return;
    }
    // Must come before wanted changes, because the release goes by the old path. It also resets
    // the whole record, so the fields are filled only afterwards.
    manager->ReleaseUISkin(skinType, true);
    skin.wanted = path;
    skin.loadCnt = 1;
    // The list is also the mark of this load. A release or a new path changes skin.waiting, so a
    // late answer sees that the record no longer belongs to it.
    auto waiting = skin.waiting = std::make_shared<Callbacks>();
    waiting->push_back(std::move(callback));
    auto end = manager->whileAlive([manager, skinType, waiting](const Ref<AssetData>& entry) {
        auto& skin = manager->skins_[size_t(skinType)];
        if (skin.waiting == waiting) { // not released meanwhile
            skin.waiting = nullptr;
            if (entry) {
                skin.atlas = entry->GetObject<Atlas>();
                skin.tex2D = entry->GetObject<Texture>();
                skin.path = skin.wanted;
            } else { // the next one who asks tries again
                skin.wanted.clear();
                skin.loadCnt = 0;
            }
        }
        // Also reached by a load that was given up, so its callers still get their call. On
        // success the skin is filled in before they look.
        tellEach(std::exchange(*waiting, {}));
    });
    // The dialog skin comes from the built-in resources, the others from the storage.
    // ReleaseUISkin makes the same choice, and the two must agree.
    bool isAccepted = skinType == SkinType::DIALOG ? AssetManager::loadAsset(AssetData::Type::ASSET_RESOURCE, path, end)
                                                   : AssetManager::loadAssetStorage(path, end);
    // A refused load doesn't call back, so its end is run here, which tells the callers and clears
    // wanted for the next try.
    if (!isAccepted) end(nullptr);
}
void AtlasManager::ReleaseUISkin(SkinType skinType, bool isForce) {
    auto& skin = skins_[size_t(skinType)];
    // With loadCnt 2 a plain release leaves 1 and returns, the next one makes 0 and goes on; a
    // forced one goes on at once. A skin nobody wanted returns before the count is touched, so it
    // can't fall below 0.
    if (skin.wanted.empty() || (--skin.loadCnt > 0 && !isForce)) return;
    if (skinType == SkinType::DIALOG)
        AssetManager::releaseAssetResource(skin.wanted);
    else
        AssetManager::releaseAssetStorage(skin.wanted);
    skin = {};
}
void AtlasManager::ReleaseNoneResidentUISkin() {
    for (auto type : {SkinType::TERMINAL, SkinType::COMMON_BG_01, SkinType::TEX_BACK_BG, SkinType::COMMON_BG_02})
        ReleaseUISkin(type, true);
}
void AtlasManager::ReleaseNoneResidentUISkinAll() {
    ReleaseUISkin(SkinType::DIALOG, true);
    ReleaseNoneResidentUISkin();
}
bool AtlasManager::isLoadedSkinData(SkinType skinType) const {
    auto skin = getSkinAtlasData(skinType);
    // The count starts with the request, so this is true already while the skin is on its way. The
    // SetSkinLocal methods ask for the picture itself.
    return skin && skin->loadCnt > 0;
}
const AtlasManager::SkinData* AtlasManager::getSkinAtlasData(SkinType skinType) const {
    return size_t(skinType) < skins_.size() ? &skins_[size_t(skinType)] : nullptr;
}
bool AtlasManager::SetSkinLocal(Sprite* sprite, SkinType skinType) const {
    auto skin = getSkinAtlasData(skinType);
    if (!skin || !skin->isCreatedAtlas()) return false;
    Ptr(sprite)->atlas(skin->atlas);
    return true;
}
bool AtlasManager::SetSkinLocal(TextureWidget* skinTex, SkinType skinType) const {
    auto skin = getSkinAtlasData(skinType);
    if (!skin || !skin->isCreatedTex()) return false;
    Ptr(skinTex)->mainTexture(skin->tex2D);
    return true;
}
}
