#pragma once
// A card as the player sees it: its picture in a frame, with class, rarity, name and the numbers for attack and health.
//
//     card->SetCharacter(userServant, [this] { open(); });
//
// In a layout its place and baseKind are enough; it brings its parts along, and has the size of 512 x 875 units, or the
// one that the layout gives. The card before stays whole until the new picture is there; an empty one shows its frame
// at once. See held_assets.h for loads that follow each other.
#include "game/figure/chara_graph_render.h"
#include "game/figure/held_assets.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace game {
struct CommandCodeEntity;
struct EquipTargetInfo;
struct ServantLeaderInfo;
struct UserCommandCodeCollectionEntity;
struct UserCommandCodeEntity;
struct UserServantCollectionEntity;
struct UserServantEntity;

class UICharaGraphTexture : public UICharaGraphRender {
public:
    Ptr<Sprite> baseSprite;
    Ptr<TextureWidget> bodyTexture;
    Ptr<GameObject> spriteBase; // of frame and marks, which fade together
    Ptr<Sprite> frameLeftSprite, frameRightSprite, frameTopSprite, frameBottomSprite, raritySprite, classSprite;
    Ptr<TextureWidget> nameTexture, name2Texture;
    Ptr<Label> attackLabel, hpLabel;
    Ptr<Sprite> equipHpSprite, equipAtkSprite, numbersBack;

    // ---- the callback runs once, when the card is shown, or when there is no picture to be had
    void SetCharacter(int32_t svtId, int32_t limitCount, int32_t exceedCount, bool isOwn, Callback callbackFunc,
                      RealNameCheck changeNameType = RealNameCheck::DO_CHECK);
    void SetCharacter(const Ref<UserServantEntity>& userSvtEntity, Callback callbackFunc);
    void SetCharacter(const Ref<UserServantEntity>& userSvtEntity, int32_t imageLimitCount, Callback callbackFunc,
                      RealNameCheck changeNameType = RealNameCheck::DO_CHECK);
    void SetCharacter(const Ref<UserServantCollectionEntity>& userSvtCollectionEntity, Callback callbackFunc);
    void SetCharacter(const Ref<UserServantCollectionEntity>& userSvtCollectionEntity, int32_t imageLimitCount,
                      Callback callbackFunc);
    void SetCharacter(const Ref<ServantLeaderInfo>& servantLeaderInfo, Callback callbackFunc); // without numbers
    void SetCharacter(const Ref<ServantLeaderInfo>& servantLeaderInfo, int32_t imageLimitCount, Callback callbackFunc);
    void SetCharacter(const Ref<EquipTargetInfo>& equipTargetInfo, bool isNpcFollowerServantEquip,
                      Callback callbackFunc); // without numbers
    void SetCharacter(const Ref<EquipTargetInfo>& equipTargetInfo, int32_t imageLimitCount,
                      bool isNpcFollowerServantEquip, Callback callbackFunc);
    void SetCommand(const Ref<UserCommandCodeEntity>& userCommandCodeEntity, Callback callbackFunc);
    void SetCommand(const Ref<UserCommandCodeCollectionEntity>& userCommandCodeCollectionEntity, Callback callbackFunc);
    void SetCommand(const Ref<CommandCodeEntity>& commandCodeEntity, Callback callbackFunc);
    void SetCommand(int32_t commandCodeId, Callback callbackFunc);

    bool IsLoad() const { return assets.isLoading(); }
    void SetDepth(int32_t depth);  // and the six above it
    void SetActive(bool isActive); // the picture alone
    void ReleaseCharacter();
    void Destroy() { ReleaseCharacter(); }

    void ExecuteNameCrossFade(float duration); // tells the true name; only with RELEASE_PRESENTATION
    void ExecuteSpriteFadeout(float duration); // all but picture and numbers
    void ExecuteSpriteFadein(float duration);
    void SetTweenColor(Colour c) override;

    GameObject& build() override;
    void destroyed() override { ReleaseCharacter(); }
    COMPONENT(UICharaGraphTexture)

private:
    void LoadCharacter(Callback callbackFunc);
    void SetFrame();
    void SetNumbers();
    void SetTexture();
    void fadeSprites(float duration, float alpha);
    bool isReleased = false; // and hidden by that
    HeldAssets assets{*this, [this] {
                          SetFrame();
                          SetTexture();
                      }};
};
}
