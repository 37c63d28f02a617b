#pragma once
// Makes stand figures, and draws them into textures for those that show one as a picture.
//
// A mesh figure stands in the scene itself, a render figure is a picture in the interface. Both fetch what they need
// and belong to whoever asked for them. Pictures are drawn one after the other, each in a frame of its own, in the
// order in which they were asked for.
#include "engine/view/camera.h"
#include "game/assets/asset_manager.h"
#include "game/common/any_kind.h"
#include "game/common/kinds/voice.h"
#include <deque>

namespace game {
class StandFigureCamera;
class UIStandFigureM;
class UIStandFigureR;
class UIStandFigureRender;

// One picture that is asked for. Whoever gets the texture owns it and gives it back with StandFigureManager::Release().
struct StandFigureRenderWaitStatus {
    using EndHandler = std::function<void(RenderTexture*)>;
    int32_t imageId = 0, formId = 0;
    Face::Type faceType{};
    std::vector<Ptr<Texture>> textureList;
    Ptr<RenderTexture> renderTex; // one that the asker no longer needs
    EndHandler callbackFunc;
};

class StandFigureManager : public SingletonMonoBehaviour<StandFigureManager> {
public:
    using Textures = std::vector<Ptr<Texture>>;
    using EndHandler = StandFigureRenderWaitStatus::EndHandler;
    using LoadEndDataHandler = AssetManager::LoadEndDataHandler;

    Template<UIStandFigureM> standFigureMPrefab;
    Template<UIStandFigureR> standFigureRPrefab;
    Wired<UIStandFigureRender> standFigureRender; // draws all pictures, seen by the next one only
    Wired<StandFigureCamera> standFigureCamera;

    // ---- figures. `lv` doesn't matter.
    static UIStandFigureM* CreateMeshPrefab(GameObject* parent);
    static UIStandFigureM* CreateMeshPrefab(GameObject* parent, int32_t svtId, int32_t limitCount, int32_t lv,
                                            Face::Type faceType, float panelDepth, Callback callbackFunc);
    static UIStandFigureM* CreateMeshPrefab(GameObject* parent, int32_t svtId, int32_t imageLimitCount,
                                            Face::Type faceType, float panelDepth, Callback callbackFunc);
    static std::string CreateStandFigureMName(int32_t svtId, int32_t imageLimitCount);
    static UIStandFigureR* CreateRenderPrefab(GameObject* parent);
    static UIStandFigureR* CreateRenderPrefab(GameObject* parent, int32_t svtId, int32_t limitCount, int32_t lv,
                                              AnyKind offsetKind, Face::Type faceType, int32_t depth,
                                              Callback callbackFunc);
    static UIStandFigureR* CreateRenderPrefab(GameObject* parent, int32_t svtId, int32_t imageLimitCount,
                                              AnyKind offsetKind, Face::Type faceType, int32_t depth,
                                              Callback callbackFunc, bool isIgnoreFormChange = false,
                                              int32_t friendship = -1);

    // ---- the entries that figures show
    static std::string GetAssetName(int32_t svtId, int32_t limitCount, int32_t lv);
    static std::string GetAssetName(int32_t svtId, int32_t imageLimitCount);
    static std::string GetAssetName(int32_t id);
    static std::string GetAssetNameByForm(int32_t svtId, int32_t imageLimitCount, int32_t formId);
    static void DownloadAsset(int32_t svtId, int32_t limitCount, int32_t lv, LoadEndDataHandler callback);
    static void DownloadAsset(int32_t svtId, int32_t imageLimitCount, LoadEndDataHandler callback);
    static void LoadAsset(int32_t svtId, int32_t limitCount, int32_t lv, LoadEndDataHandler callback);
    static void LoadAsset(int32_t svtId, int32_t imageLimitCount, LoadEndDataHandler callback);
    static void ReleaseAsset(int32_t svtId, int32_t limitCount, int32_t lv);
    static void ReleaseAsset(int32_t svtId, int32_t imageLimitCount);

    // ---- pictures. `renderTex` is one that the asker no longer needs, or nothing. The callback always comes, later.
    static void Render(int32_t svtId, int32_t limitCount, int32_t lv, Face::Type faceType, const Textures& textureList,
                       EndHandler callback);
    static void Render(int32_t svtId, int32_t imageLimitCount, Face::Type faceType, const Textures& textureList,
                       EndHandler callback);
    static void Render(int32_t id, Face::Type faceType, const Textures& textureList, EndHandler callback);
    static void Render(RenderTexture* renderTex, int32_t svtId, int32_t limitCount, int32_t lv, Face::Type faceType,
                       const Textures& textureList, EndHandler callback);
    static void Render(RenderTexture* renderTex, int32_t svtId, int32_t imageLimitCount, Face::Type faceType,
                       const Textures& textureList, EndHandler callback);
    static void Render(RenderTexture* renderTex, int32_t id, Face::Type faceType, int32_t formId,
                       const Textures& textureList, EndHandler callback);
    static void Release(RenderTexture* renderTex);
    static void ReleaseCharaFigure(); // what the last picture was drawn of
    void Reboot();                    // nobody waits for a picture any more
    bool isReadyToDraw() const;       // the pictures of the figure in work are there
    void OnRenderEnd(RenderTexture* renderTexture);
    void lateUpdate() override;
    GameObject& build() override;
    COMPONENT(StandFigureManager)

private:
    using Request = StandFigureRenderWaitStatus;
    void AddRender(Request request);
    std::deque<Request> renderWaitList;
    std::optional<Request> renderInfo; // in work
    bool isRenderWait = false;         // the camera hasn't taken it yet
};

// Draws the figure before it into a texture.
class StandFigureCamera : public Component {
public:
    enum class State : int32_t { IDLE, START, RENDER, SEND, ERROR };
    static constexpr int32_t Size = 1024;
    Wired<StandFigureManager> manager;
    State state() const { return state_; }
    // False while it is at work. The texture is the next one that it draws into.
    bool Request(RenderTexture* recycleTexture);
    void lateUpdate() override; // after the manager's
    void destroyed() override;
    COMPONENT(StandFigureCamera)

private:
    State state_ = State::IDLE;
    Ptr<RenderTexture> target_, recycleTexture_;
};
}
