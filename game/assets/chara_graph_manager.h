/*
 * Declares the makers of cards and the calls that fetch and drop the assets behind them. The kind
 * of subject, be it plain numbers, an entity or an equipment target, picks the overload; the ints
 * after it carry an image choice, where there is one, and the depth. The makers rely on the
 * singleton for its prefabs, while the asset calls work from ids and touch none of its fields.
 */
#pragma once
// Makes the large cards of servants, equipment and command codes. A card fetches its picture by itself and tells when
// it is shown; it belongs to whoever asked for it.
//
//     auto card = CharaGraphManager::CreateTexturePrefab(parent, ownedServant, 10, [this] { turn(); });
#include "game/assets/asset_manager.h"
#include "game/common/any_kind.h"

namespace game {
// Declarations are enough, as the class passes these only by pointer or Ref. Code that looks
// inside a card or an entity includes its header, as the .cpp does.
class UICharaGraphTexture;
struct CommandCodeEntity;
struct EquipTargetInfo;
struct ServantLeaderInfo;
struct UserCommandCodeCollectionEntity;
struct UserCommandCodeEntity;
struct UserServantCollectionEntity;
struct UserServantEntity;

// A singleton whose own state is its prefabs. The makers are static and find the instance
// themselves, so callers need no manager in hand, but they get null while there is none.
class CharaGraphManager : public SingletonMonoBehaviour<CharaGraphManager> {
public:
    using Card = UICharaGraphTexture*;
    using LoadEndDataHandler = AssetManager::LoadEndDataHandler;
    // UICharaGraphTexture is incomplete here, so an enum nested in it couldn't be named in a
    // default argument. This one can, and AnyKind carries it on to the setter.
    enum class NameCheck : int32_t { DO_CHECK }; // stands for the card's own RealNameCheck

    // They share one widget type, so a command card comes back as a UICharaGraphTexture too.
    Template<UICharaGraphTexture> charaGraphPrefab, charaEquipGraphPrefab, commandGraphPrefab;

    static Card CreateTexturePrefab(GameObject* parent, int32_t svtId, int32_t limitCount, int32_t exceedCount,
                                    bool isOwn, int32_t depth, Callback callbackFunc,
                                    AnyKind isRealName = NameCheck::DO_CHECK);
    // The number is a key of UserServantMaster, not a svtId as in the overload above.
    static Card CreateTexturePrefab(GameObject* parent, int64_t userSvtId, int32_t depth, Callback callbackFunc);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<UserServantEntity>& servant, int32_t depth,
                                    Callback callbackFunc);
    // The image comes first, then the depth.
    static Card CreateTexturePrefab(GameObject* parent, const Ref<UserServantEntity>& servant, int32_t imageLimitCount,
                                    int32_t depth, Callback callbackFunc, AnyKind isRealName = NameCheck::DO_CHECK);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<UserServantCollectionEntity>& servant, int32_t depth,
                                    Callback callbackFunc);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<UserServantCollectionEntity>& servant,
                                    int32_t imageLimitCount, int32_t depth, Callback callbackFunc);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<ServantLeaderInfo>& servant, int32_t depth,
                                    Callback callbackFunc);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<ServantLeaderInfo>& servant, int32_t imageLimitCount,
                                    int32_t depth, Callback callbackFunc);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<EquipTargetInfo>& equip, int32_t depth,
                                    bool isNpcFollowerServantEquip, Callback callbackFunc);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<EquipTargetInfo>& equip, int32_t imageLimitCount,
                                    int32_t depth, bool isNpcFollowerServantEquip, Callback callbackFunc);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<UserCommandCodeEntity>& code, int32_t depth,
                                    Callback callbackFunc);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<UserCommandCodeCollectionEntity>& code, int32_t depth,
                                    Callback callbackFunc);
    static Card CreateTexturePrefab(GameObject* parent, const Ref<CommandCodeEntity>& code, int32_t depth,
                                    Callback callbackFunc);
    static Card CreateCommandTexturePrefab(GameObject* parent, int32_t commandCodeId, int32_t depth,
                                           Callback callbackFunc);

    // ---- the entries that cards show
    static std::string GetAssetName(int32_t svtId, int32_t imageLimitCount);
    static std::string GetAssetName(int32_t imageSvtId);
    static std::string GetCommandAssetName(int32_t commandCodeId);
    static void DownloadAsset(int32_t svtId, int32_t imageLimitCount, LoadEndDataHandler callback);
    static void DownloadCommandAsset(int32_t commandCodeId, LoadEndDataHandler callback);
    static void LoadAsset(int32_t svtId, int32_t imageLimitCount, LoadEndDataHandler callback);
    static void LoadCommandAsset(int32_t commandCodeId, LoadEndDataHandler callback);
    static void ReleaseAsset(int32_t svtId, int32_t imageLimitCount);
    // The second number may be left out: the entry follows from commandCodeId alone.
    static void ReleaseCommandAsset(int32_t commandCodeId, int32_t imageLimitCount = 0);
    COMPONENT(CharaGraphManager)

private:
    // Templates, so that each maker can hand in a lambda of its own type. The bodies stand in the
    // .cpp, which is enough as long as only members defined there call them.
    template<class Set>
    static Card create(GameObject* parent, int32_t svtId, const std::string& name, int32_t depth, Set set);
    template<class Set> static Card createCommand(GameObject* parent, int32_t codeId, int32_t depth, Set set);
};
}
