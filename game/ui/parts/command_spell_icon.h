#pragma once
// The player's crest, of which as much is seen as there are command spells left.
//
// Its design is a download: one picture with a quarter for each number, and a mask.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class TextureWidget;
}
namespace game {
class AssetData;
struct UserGameEntity;

class CommandSpellIconComponent : public Component {
public:
    int32_t ImageType = 1, ImageTypeOld = -1; // the design, and the one that was asked for last
    int32_t Remain = 3;
    Vec2 Size{40, 40};

    void SetImageType(int32_t type);
    void SetRemain(int32_t count);
    void SetSize(Vec2 size);
    void SetData(const Ref<UserGameEntity>& entity);
    void SetDataBattle(const Ref<UserGameEntity>& entity);
    void SetFullData(const Ref<UserGameEntity>& entity); // as if none had been used
    void SetChangeCmdSpellData(int32_t cmdSpellImgId);
    void SetChangeCurrentCmdSepll(int32_t cmdSpellImgId, int32_t cmdRemain, std::function<void()> callback = {});
    void Initialize();
    void ReleaseAll();

    GameObject& build() override;
    void destroyed() override;
    COMPONENT(CommandSpellIconComponent)

private:
    void show(const Ref<AssetData>& data, const std::string& name);
    void callOff();
    std::string loading; // the bundle that is on its way
    Ptr<TextureWidget> myTexture;
    Ref<AssetData> assetData;
};

class CommandSpellIconManager : public SingletonMonoBehaviour<CommandSpellIconManager> {
public:
    Template<CommandSpellIconComponent> commandSpellPrefab;
    CommandSpellIconComponent* Create(int32_t imageType, int32_t remain, int32_t width, int32_t height);
    CommandSpellIconComponent* Create(const Ref<UserGameEntity>& player, int32_t width, int32_t height);
    COMPONENT(CommandSpellIconManager)
};
}
