/*
 * Makes card widgets under a parent object and turns ids into the names of stored assets. The
 * public makers differ in where the id comes from and which setter fills the card; they end in
 * create or createCommand, which take a prefab from the manager's instance, make the widget, fill
 * it and set its depth. Both give null while there is no instance. The asset calls need no
 * instance of this class: they get a name from UICharaGraphRender and hand it to AssetManager, so
 * download, load and release with the same ids meet at the same entry.
 */
#include "game/assets/chara_graph_manager.h"
#include "game/assets/widget_template.h"
#include "game/figure/chara_graph_texture.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_leader_info.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
// Names the prefab fields that the header declares; the names must stay the same in both places.
FIELDS(CharaGraphManager, charaGraphPrefab, charaEquipGraphPrefab, commandGraphPrefab)

using std::to_string;

// ---- making
template<class Set>
CharaGraphManager::Card CharaGraphManager::create(GameObject* parent, int32_t svtId, const std::string& name,
                                                  int32_t depth, Set set) {
    // Without an instance there is no prefab to make a card from, so nothing is made and set never
    // runs. Callers have to expect null.
    auto manager = Instance();
    if (!manager) return nullptr;
    auto row = table<ServantMaster>().getEntityFromId(svtId);
    // An id without a row counts as no equipment and gets charaGraphPrefab. So does a type that
    // IsEnemyCollectionDetail accepts, even if IsServantEquip accepts it too.
    bool isEquip = row && !SvtType::IsEnemyCollectionDetail(SvtType::Type(row->type)) &&
                   SvtType::IsServantEquip(SvtType::Type(row->type));
    auto& prefab = isEquip ? manager->charaEquipGraphPrefab : manager->charaGraphPrefab;
    // The label shows what the card was made from: a name of 1001-I2 gives
    // UICharaGraphTexture(1001-I2).
    auto& card = makeWidget(prefab, *manager, parent, "UICharaGraphTexture(" + name + ")");
    set(card);
    // Comes after set, so the depth asked for holds over whatever the setter may have done to it.
    card.SetDepth(depth);
    return &card;
}
// The counterpart of create for command codes. One prefab serves them all, so no table is asked
// and the id isn't checked here.
template<class Set>
CharaGraphManager::Card CharaGraphManager::createCommand(GameObject* parent, int32_t codeId, int32_t depth, Set set) {
    auto manager = Instance();
    if (!manager) return nullptr;
    auto name = "UICommandGraphTexture(" + to_string(codeId) + ")";
    auto& card = makeWidget(manager->commandGraphPrefab, *manager, parent, name);
    set(card);
    card.SetDepth(depth);
    return &card;
}
// Keeps the image number apart from the id: 1001 and 2 give 1001-I2. Run together they would give
// 10012, the same as 100 and 12.
static std::string imageName(int32_t svtId, int32_t image) { return to_string(svtId) + "-I" + to_string(image); }

// Takes the servant's state as plain values instead of an entity. Only svtId and limitCount go
// into the label, run together without a mark between them; exceedCount and isOwn reach the card
// alone.
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent, int32_t svtId, int32_t limitCount,
                                                               int32_t exceedCount, bool isOwn, int32_t depth,
                                                               Callback callbackFunc, AnyKind isRealName) {
    // The lambdas here capture the arguments by reference. That holds because create and
    // createCommand call them before they return; a set that was kept for later would need copies.
    return create(parent, svtId, to_string(svtId) + to_string(limitCount), depth, [&](auto& card) {
        card.SetCharacter(svtId, limitCount, exceedCount, isOwn, callbackFunc, isRealName);
    });
}
// Finds the owned servant and goes on with the overload for entities. The id must be one that
// UserServantMaster knows, as that overload reads svtId from what was found.
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent, int64_t userSvtId, int32_t depth,
                                                               Callback callbackFunc) {
    auto servant = table<UserServantMaster>().getEntityFromId(userSvtId);
    return CreateTexturePrefab(parent, servant, depth, std::move(callbackFunc));
}
// servant must not be null: its svtId is read for the arguments, before create even looks for the
// manager. The same goes for the other overloads that take a Ref.
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent,
                                                               const Ref<UserServantEntity>& servant, int32_t depth,
                                                               Callback callbackFunc) {
    return create(parent, servant->svtId, to_string(servant->svtId), depth,
                  [&](auto& card) { card.SetCharacter(servant, callbackFunc); });
}
// imageLimitCount goes to the setter and into the label, but has no say in the prefab, which
// follows from svtId. It stands before depth, and both are int32_t, so swapped arguments still
// compile.
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent,
                                                               const Ref<UserServantEntity>& servant,
                                                               int32_t imageLimitCount, int32_t depth,
                                                               Callback callbackFunc, AnyKind isRealName) {
    return create(parent, servant->svtId, imageName(servant->svtId, imageLimitCount), depth,
                  [&](auto& card) { card.SetCharacter(servant, imageLimitCount, callbackFunc, isRealName); });
}
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent,
                                                               const Ref<UserServantCollectionEntity>& servant,
                                                               int32_t depth, Callback callbackFunc) {
    return create(parent, servant->svtId, to_string(servant->svtId), depth,
                  [&](auto& card) { card.SetCharacter(servant, callbackFunc); });
}
// Unlike the form for an owned servant, this one takes no isRealName; the setter is called without
// it.
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent,
                                                               const Ref<UserServantCollectionEntity>& servant,
                                                               int32_t imageLimitCount, int32_t depth,
                                                               Callback callbackFunc) {
    return create(parent, servant->svtId, imageName(servant->svtId, imageLimitCount), depth,
                  [&](auto& card) { card.SetCharacter(servant, imageLimitCount, callbackFunc); });
}
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent,
                                                               const Ref<ServantLeaderInfo>& servant, int32_t depth,
                                                               Callback callbackFunc) {
    return create(parent, servant->svtId, to_string(servant->svtId), depth,
                  [&](auto& card) { card.SetCharacter(servant, callbackFunc); });
}
// The ints before the callback tell the two leader overloads apart: one is the depth, two are the
// image and the depth.
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent,
                                                               const Ref<ServantLeaderInfo>& servant,
                                                               int32_t imageLimitCount, int32_t depth,
                                                               Callback callbackFunc) {
    return create(parent, servant->svtId, imageName(servant->svtId, imageLimitCount), depth,
                  [&](auto& card) { card.SetCharacter(servant, imageLimitCount, callbackFunc); });
}
// The flag can't be left out. An image 2 and a depth 10 without it would land in this overload as
// depth 2 and a flag of true, because an int turns into a bool.
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent, const Ref<EquipTargetInfo>& equip,
                                                               int32_t depth, bool isNpcFollowerServantEquip,
                                                               Callback callbackFunc) {
    return create(parent, equip->svtId, to_string(equip->svtId), depth,
                  [&](auto& card) { card.SetCharacter(equip, isNpcFollowerServantEquip, callbackFunc); });
}
// An EquipTargetInfo doesn't choose the equipment prefab by itself; create still judges by the row
// of its svtId.
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent, const Ref<EquipTargetInfo>& equip,
                                                               int32_t imageLimitCount, int32_t depth,
                                                               bool isNpcFollowerServantEquip, Callback callbackFunc) {
    return create(parent, equip->svtId, imageName(equip->svtId, imageLimitCount), depth, [&](auto& card) {
        card.SetCharacter(equip, imageLimitCount, isNpcFollowerServantEquip, callbackFunc);
    });
}
// Command cards go through createCommand and SetCommand. The user's entities carry the code in
// commandCodeId, CommandCodeEntity in id.
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent,
                                                               const Ref<UserCommandCodeEntity>& code, int32_t depth,
                                                               Callback callbackFunc) {
    return createCommand(parent, code->commandCodeId, depth, [&](auto& card) { card.SetCommand(code, callbackFunc); });
}
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent,
                                                               const Ref<UserCommandCodeCollectionEntity>& code,
                                                               int32_t depth, Callback callbackFunc) {
    return createCommand(parent, code->commandCodeId, depth, [&](auto& card) { card.SetCommand(code, callbackFunc); });
}
CharaGraphManager::Card CharaGraphManager::CreateTexturePrefab(GameObject* parent, const Ref<CommandCodeEntity>& code,
                                                               int32_t depth, Callback callbackFunc) {
    return createCommand(parent, code->id, depth, [&](auto& card) { card.SetCommand(code, callbackFunc); });
}
// Under the name CreateTexturePrefab the same arguments would reach the overload for userSvtId,
// since int32_t widens to int64_t, and the code would be looked up as an owned servant.
CharaGraphManager::Card CharaGraphManager::CreateCommandTexturePrefab(GameObject* parent, int32_t commandCodeId,
                                                                      int32_t depth, Callback callbackFunc) {
    return createCommand(parent, commandCodeId, depth,
                         [&](auto& card) { card.SetCommand(commandCodeId, callbackFunc); });
}

// ---- entries
std::string CharaGraphManager::GetAssetName(int32_t svtId, int32_t imageLimitCount) {
    // The calls below ask here for the name instead of building it themselves, so a change of
    // naming reaches download, load and release alike.
    return UICharaGraphRender::GetAssetName(svtId, imageLimitCount);
}
std::string CharaGraphManager::GetAssetName(int32_t imageSvtId) { return UICharaGraphRender::GetAssetName(imageSvtId); }
std::string CharaGraphManager::GetCommandAssetName(int32_t commandCodeId) {
    return UICharaGraphRender::GetCommandAssetName(commandCodeId);
}
void CharaGraphManager::DownloadAsset(int32_t svtId, int32_t imageLimitCount, LoadEndDataHandler callback) {
    AssetManager::downloadAssetStorage(GetAssetName(svtId, imageLimitCount), std::move(callback));
}
void CharaGraphManager::DownloadCommandAsset(int32_t commandCodeId, LoadEndDataHandler callback) {
    AssetManager::downloadAssetStorage(GetCommandAssetName(commandCodeId), std::move(callback));
}
// What loadAssetStorage returns isn't passed on, so the callback is the only word a caller gets
// from here.
void CharaGraphManager::LoadAsset(int32_t svtId, int32_t imageLimitCount, LoadEndDataHandler callback) {
    AssetManager::loadAssetStorage(GetAssetName(svtId, imageLimitCount), std::move(callback));
}
void CharaGraphManager::LoadCommandAsset(int32_t commandCodeId, LoadEndDataHandler callback) {
    AssetManager::loadAssetStorage(GetCommandAssetName(commandCodeId), std::move(callback));
}
// Needs the same pair of numbers as LoadAsset. The name is worked out anew, and nothing here
// remembers what was loaded.
void CharaGraphManager::ReleaseAsset(int32_t svtId, int32_t imageLimitCount) {
    AssetManager::releaseAssetStorage(GetAssetName(svtId, imageLimitCount));
}
void CharaGraphManager::ReleaseCommandAsset(int32_t commandCodeId, int32_t) {
    AssetManager::releaseAssetStorage(GetCommandAssetName(commandCodeId));
}
}
