#pragma once
// Icons, faces, banners and frames: puts the right picture on a sprite.
//
//     AtlasManager::SetItem(icon, item->imageId);
//
// A setter gives true when the wanted picture is shown, or when there was nothing to show (an id of 0, an empty name),
// and false when a stand-in or nothing is. None of them fails for want of a picture. Downloaded atlases come first,
// then those that ship with the program, so a screen may set its icons before anything was downloaded.
//
// Some kinds stay from the start on; the others are loaded and released by the screens that show them. A load's
// callback always runs, once: at once when the kind is there already, or when there is nothing to load. Without a
// manager in the scenes, setters show nothing and give false.
#include "engine/core/list.h"
#include "engine/view/sprite.h"
#include "engine/view/texture_widget.h"
#include "game/assets/atlas_shelf.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/svt_type.h"

namespace game {
struct EventEntity;

class AtlasManager : public SingletonMonoBehaviour<AtlasManager> {
public:
    enum FrameType : int32_t { // the frame of a face or of a list's cell
        BLACK,
        BRONZE,
        SILVER,
        GOLD,
        HIDE,
        BLANK,
        SUPPORT,
        SUPPORT_ONLY,
        DEFAULT = SILVER
    };
    enum class CARD_ICON_TYPE : int32_t { S, M, L, THICK };
    enum class SkinType : int32_t { DIALOG, TERMINAL, COMMON_BG_01, TEX_BACK_BG, COMMON_BG_02 };
    enum class UIChangeType : int32_t { Default, CosmosInTheSkarnel };

    static constexpr const char *FACE_DEFAULT_ICON = "f_1000000", *FACE_NO_MOUNT_ICON = "f_1000000",
                                *FACE_EQUIP_DEFAULT_ICON = "f_1000000", *FACE_HIDE_ICON = "f_1000010",
                                *FACE_NOT_OPEN_ICON = "f_1000011", *FACE_DATA_LOST_ICON = "f_1000012",
                                *COMMAND_CODE_DEFAULT_ICON = "c_1000000", *DATA_LOST_FRAME_ICON = "listframes6_bg",
                                *BANNER_SPNAME_PREFIX = "banner_", *BANNER_NOTICE_SPNAME_PREFIX = "banner_notice_",
                                *BANNER_ICON_SPNAME_PREFIX = "banner_icon_";

    // ---- at the start
    static void Initialize(); // forgets everything and loads what stays
    static bool IsBusyInitialize();
    static void Reboot() {} // the next Initialize() does it all
    void setupBootSkin();

    // ---- icons by id
    static bool SetItem(Sprite* sprite, int32_t itemImageId);
    static bool SetEquipItem(Sprite* sprite, int32_t equipItemImageId);
    static bool SetSkillIcon(Sprite* sprite, int32_t skillId);
    static bool SetSkillIconSpecifyIconId(Sprite* sprite, int32_t iconId);
    static bool SetHideSkillIcon(Sprite* sprite);
    static bool SetEnemy(Sprite* sprite, int32_t enemyImageId);
    static bool SetSBuffIcon(Sprite* sprite, int32_t buffId);
    static bool SetSBuffIconByIconId(Sprite* sprite, int32_t buffIconId);
    static bool SetEquipFace(Sprite* sprite, int32_t svtId);
    static bool SetCommandCodeImage(Sprite* sprite, int32_t commandCodeId);
    static bool SetCommandCodeMiniImage(Sprite* sprite, int32_t commandCodeId);

    // ---- faces
    static bool SetFaceImage(Sprite* sprite, int32_t svtId,
                             int32_t imageLimitCount); // the battle's own when it has some
    static bool SetFace(Sprite* sprite, int32_t svtId, int32_t limitCount);
    static bool SetFace(Sprite* sprite, int32_t svtId);
    static bool SetNoMountFace(Sprite* sprite);
    static bool SetHideFace(Sprite* sprite);
    static bool SetDataLostFace(Sprite* sprite);
    static bool SetNotOpenFace(Sprite* sprite);
    static std::string GetFaceSpriteName(int32_t svtId, int32_t imageLimitCount); // empty for no servant
    static bool IsUseFaceBattle();                                                // only the battle's faces are loaded

    // ---- classes and grades
    static bool SetClassIcon(Sprite* sprite, int32_t iconImageId, int32_t frameType);
    static bool SetClassTextIcon(Sprite* sprite, int32_t iconImageId, int32_t frameType);
    static void SetClass(Sprite* sprite, int32_t classId, int32_t frameType);
    static bool SetClassChart(Sprite* sprite, const std::string& spriteName = "img_classchart");
    static bool SetGradeIcon(Sprite* sprite, const std::string& spriteName);
    static bool SetGradeIcon(Sprite* sprite, const std::string& spriteName, Atlas* baseAtlas);
    static bool SetGradeBase(Sprite* sprite, const std::string& spriteName, Atlas* baseAtlas);

    // ---- by a name that the caller has
    static bool SetMark(Sprite* sprite, const std::string& markName);
    static void SetCharaGraphaOption(Sprite* sprite, const std::string& optionName);
    static bool SetBanner(Sprite* sprite, const std::string& bannerName);
    static bool SetBanner(Sprite* sprite, const Ref<EventEntity>& eventEntity); // another one until the event starts
    static bool SetBannerIcon(Sprite* sprite, const Ref<EventEntity>& eventEntity); // the small one
    static bool SetShopBanner(Sprite* sprite, int32_t bannerId);
    static bool SetShopBanner(Sprite* sprite, const std::string& bannerName);
    static bool IsExistShopBanner(int32_t bannerId);
    static bool SetEventUI(Sprite* sprite, const std::string& spriteName);
    static bool SetEventSprite(Sprite* sprite, const std::string& spriteName);
    static bool SetEventRewardSprite(Sprite* sprite, const std::string& spriteName); // only on an event's own screen
    static bool SetBondAtlasImage(Sprite* sprite, const std::string& spriteName);
    static void SetMissionBoardSprite(Sprite* sprite, Atlas* baseAtlas, const std::string& baseSpriteName,
                                      int32_t bannerGroup);
    static void SetMissionBoardNoticeSprite(Sprite* sprite, Atlas* baseAtlas, bool isMissionClear, bool isDaily,
                                            int32_t bannerGroup);
    static bool SetCommandCardIconImage(Sprite* sprite, int32_t commandCardValue, CARD_ICON_TYPE iconType,
                                        bool IsBright);
    static bool SetCommandCardImage(Sprite* sprite, const std::string& spriteName);
    static bool SetMyRoomSoundImage(Sprite* sprite, int32_t logoId);
    static bool SetMyRoomSoundImage(Sprite* sprite, const std::string& spriteName);
    static bool SetMyRoomImage(Sprite* sprite, const std::string& spriteName);

    // ---- frames: these change the name only, the atlas stays. An unknown frame type throws.
    static void SetCommon(Sprite* sprite); // the atlas only: the interface's own
    static void SetFaceFrameIcon(Sprite* sprite);
    static void SetDataLostFaceBaseIcon(Sprite* sprite);
    static void SetFaceBaseIcon(Sprite* sprite, int32_t frameType, int32_t classId);
    static void SetCommandCodeBaseIcon(Sprite* sprite, int32_t rarity);
    static void SetFormationBase(Sprite* sprite, int32_t frameType);
    static void SetFormationFrame(Sprite* sprite, int32_t frameType);
    static void SetFormationFrameForSupportSelect(Sprite* sprite, int32_t frameType);
    static void SetServantType(Sprite* sprite, SvtType::Type type, int32_t frameType, int32_t classId);
    static void SetClassTable(Dict<int32_t, int32_t> classFrameIdList); // the frame that a class has of its own
    static int32_t GetFrameId(int32_t classId);                         // 0: the usual ones

    // ---- loading and releasing
    static void LoadFaceAtlas(Callback callback = {}, int32_t loadParallelMax = 1);
    static void ReleaseFaceAtlas();
    static void LoadFaceBattleAtlas(Callback callback = {});
    static void ReleaseFaceBattleAtlas();
    static void LoadCharaGraphOptionAtlas(Callback callback = {}, int32_t loadParallelMax = 1);
    static void ReleaseCharaGraphOptionAtlas();
    static void LoadEquipFace(Callback callback = {}, int32_t loadParallelMax = 1);
    void ReleaseEquipFaceLocal();
    static void LoadCommandCode(Callback callback = {}, int32_t loadParallelMax = 1);
    void ReleaseCommandCodeLocal();
    static void LoadCommandCodeMini(Callback callback = {}, int32_t loadParallelMax = 1);
    void ReleaseCommandCodeMiniLocal();
    static void LoadFriendshipExceed(Callback callback = {}, int32_t loadParallelMax = 1);
    void ReleaseFriendshipExceedLocal();
    static void LoadBanner(Callback callback = {}, int32_t loadParallelMax = 1);
    static void ReleaseBanner();
    static void LoadEventUI(Callback callback = {}, int32_t loadParallelMax = 1);
    static void ReleaseEventUI();
    static void LoadEnemyAtlas(Callback callback = {});
    static void ReleaseEnemyAtlas();
    static void LoadEventAtlas(Callback callback = {}, int32_t loadParallelMax = 1);
    static void ReleaseEventAtlas();
    static void LoadEventRewardAtlas(Callback callback = {});
    static void ReleaseEventRewardAtlas();
    static void LoadNotification(Callback callback = {}); // counted: as many releases as loads
    static void ReleaseNotification();
    static void LoadMyRoomSoundAtlas(Callback callback = {}, int32_t loadParallelMax = 1);
    static void ReleaseMyRoomSoundAtlas();
    static void LoadMyRoomAtlas(Callback callback = {}, int32_t loadParallelMax = 1);
    static void ReleaseMyRoomAtlas();
    void LoadBuffIconAtlas(Callback callback = {});
    void UnloadBuffIconAtlas();

    static void LoadOutGameAtlas(Callback callback = {});     // all that the screens outside a battle need
    static void LoadOutGameIconAtlas(Callback callback = {}); // the command codes among them
    void ReleaseNoneResidentAtlas();                          // when the scene before goes

    // ---- skins, which restyle shared screens as the story goes on
    struct SkinData {
        std::string path;
        int32_t loadCnt = 0;
        Ptr<Atlas> atlas;
        Ptr<Texture> tex2D;
        bool isCreatedAtlas() const { return !path.empty() && atlas; }
        bool isCreatedTex() const { return !path.empty() && tex2D; }
    };
    static void LoadUISkin(Callback callback, SkinType skinType);
    // One texture for each UIChangeType, or a single one for all.
    static void LoadUISkinTex(Callback callback, SkinType skinType, const std::vector<std::string>& texNameList);
    void ReleaseUISkin(SkinType skinType, bool isForce = false); // one load of several, or all
    void ReleaseNoneResidentUISkin();
    void ReleaseNoneResidentUISkinAll();
    bool isLoadedSkinData(SkinType skinType) const;
    const SkinData* getSkinAtlasData(SkinType skinType) const;
    bool SetSkinLocal(Sprite* sprite, SkinType skinType) const; // false: nothing changed
    bool SetSkinLocal(TextureWidget* skinTex, SkinType skinType) const;

    // ---- the atlases that ship with the program. Keep a Ptr to one that you need beyond this frame.
    Ptr<Atlas> commonAtlas;

    AtlasManager() { forgetAll(); }
    COMPONENT(AtlasManager)

private:
    struct Skin : SkinData {
        std::string wanted; // what was asked for last; its callers wait until it is there
        std::shared_ptr<std::vector<Callback>> waiting;
    };
    using Callbacks = std::vector<Callback>;

    void forgetAll();
    Task loadResident();
    static void load(AtlasKind kind, Callback callback);
    static void release(AtlasKind kind);
    void loadInTurn(std::vector<AtlasKind> kinds, Callbacks AtlasManager::* waiting);
    static void loadSkin(Callback callback, SkinType skinType, const std::string& path);
    Atlas* builtIn(AtlasKind kind) const { return shelves_[size_t(kind)]->builtIn(); }

    static AtlasShelf& shelf(AtlasKind kind);
    static Atlas* common();

    std::array<Ref<AtlasShelf>, size_t(AtlasKind::Count)> shelves_;
    std::array<Skin, 5> skins_;
    Callbacks outGameCallbacks_, outGameIconCallbacks_; // wait for the end of a chain of loads
    int32_t notificationUsers_ = 0, buffIconUsers_ = 0;
    bool isBusy_ = false;
    static inline Dict<int32_t, int32_t> classFrameIdList;
};
}
