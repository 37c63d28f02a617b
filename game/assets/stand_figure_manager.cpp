/*
 * Makes figures, names and fetches their entries, and draws figures into textures one at a time. A
 * picture's request goes through Render() into renderWaitList; lateUpdate() moves the front one to
 * renderInfo, hands it to the camera and dresses the shared figure. The camera's own lateUpdate()
 * draws once isReadyToDraw() agrees, and OnRenderEnd() passes the texture to the callback and
 * frees the place for the next request. The camera has to run after the manager, so that a figure
 * is dressed before it is drawn.
 */
#include "game/assets/stand_figure_manager.h"
#include "engine/view/graphics.h"
#include "game/assets/widget_template.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/figure/stand_figure_m.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/tables/servant/servant_script.h"

namespace game {
FIELDS(StandFigureManager, standFigureMPrefab, standFigureRPrefab, standFigureRender, standFigureCamera)
FIELDS(StandFigureCamera, manager)

static int32_t imageOf(int32_t svtId, int32_t limitCount) {
    return ImageLimitCount::GetImageLimitCount(svtId, limitCount);
}

// ---- figures
UIStandFigureM* StandFigureManager::CreateMeshPrefab(GameObject* parent) {
    auto manager = Instance();
    return manager ? &makeWidget(manager->standFigureMPrefab, *manager, parent, "StandFigureM") : nullptr;
}
UIStandFigureM* StandFigureManager::CreateMeshPrefab(GameObject* parent, int32_t svtId, int32_t limitCount, int32_t,
                                                     Face::Type faceType, float panelDepth, Callback callbackFunc) {
    return CreateMeshPrefab(parent, svtId, imageOf(svtId, limitCount), faceType, panelDepth, std::move(callbackFunc));
}
UIStandFigureM* StandFigureManager::CreateMeshPrefab(GameObject* parent, int32_t svtId, int32_t imageLimitCount,
                                                     Face::Type faceType, float panelDepth, Callback callbackFunc) {
    auto figure = CreateMeshPrefab(parent);
    if (!figure) return nullptr;
    figure->gameObject().name(CreateStandFigureMName(svtId, imageLimitCount));
    figure->SetCharacter(svtId, imageLimitCount, faceType, std::move(callbackFunc));
    figure->SetDepth(panelDepth);
    return figure;
}
std::string StandFigureManager::CreateStandFigureMName(int32_t svtId, int32_t imageLimitCount) {
    // The numbers are joined without a gap: 100100 and 2 give "StandFigureM(1001002)".
    return "StandFigureM(" + std::to_string(svtId) + std::to_string(imageLimitCount) + ")";
}
UIStandFigureR* StandFigureManager::CreateRenderPrefab(GameObject* parent) {
    auto manager = Instance();
    return manager ? &makeWidget(manager->standFigureRPrefab, *manager, parent, "StandFigureR") : nullptr;
}
UIStandFigureR* StandFigureManager::CreateRenderPrefab(GameObject* parent, int32_t svtId, int32_t limitCount, int32_t,
                                                       AnyKind offsetKind, Face::Type faceType, int32_t depth,
                                                       Callback callbackFunc) {
    return CreateRenderPrefab(parent, svtId, imageOf(svtId, limitCount), offsetKind, faceType, depth,
                              std::move(callbackFunc));
}
UIStandFigureR* StandFigureManager::CreateRenderPrefab(GameObject* parent, int32_t svtId, int32_t imageLimitCount,
                                                       AnyKind offsetKind, Face::Type faceType, int32_t depth,
                                                       Callback callbackFunc, bool isIgnoreFormChange,
                                                       int32_t friendship) {
    auto figure = CreateRenderPrefab(parent);
    if (!figure) return nullptr;
    auto image = ServantScriptMaster::getId(svtId, imageLimitCount);
    // Form 0 is forced when form changes are ignored. Otherwise the form depends on the picture's
    // id and on friendship, which is -1 for callers that leave it out.
    int32_t form = isIgnoreFormChange ? 0 : UIStandFigureRender::GetForm(image, false, friendship);
    figure->gameObject().name("StandFigureR(" + std::to_string(svtId) + std::to_string(imageLimitCount) + ")");
    figure->SetCharacter(svtId, imageLimitCount, offsetKind, faceType, form, std::move(callbackFunc));
    figure->SetDepth(depth);
    return figure;
}

// ---- entries
std::string StandFigureManager::GetAssetName(int32_t svtId, int32_t limitCount, int32_t) {
    return GetAssetName(svtId, imageOf(svtId, limitCount));
}
std::string StandFigureManager::GetAssetName(int32_t svtId, int32_t imageLimitCount) {
    return UIStandFigureRender::GetAssetName(svtId, imageLimitCount);
}
std::string StandFigureManager::GetAssetName(int32_t id) { return UIStandFigureRender::GetAssetName(id); }
// Needs a name of its own: as an overload of GetAssetName() it would have the same three int32_t
// parameters as the one that takes a limitCount.
std::string StandFigureManager::GetAssetNameByForm(int32_t svtId, int32_t imageLimitCount, int32_t formId) {
    return UIStandFigureRender::GetAssetName(svtId, imageLimitCount, formId);
}
void StandFigureManager::DownloadAsset(int32_t svtId, int32_t limitCount, int32_t, LoadEndDataHandler callback) {
    DownloadAsset(svtId, imageOf(svtId, limitCount), std::move(callback));
}
void StandFigureManager::DownloadAsset(int32_t svtId, int32_t imageLimitCount, LoadEndDataHandler callback) {
    AssetManager::downloadAssetStorage(GetAssetName(svtId, imageLimitCount), std::move(callback));
}
void StandFigureManager::LoadAsset(int32_t svtId, int32_t limitCount, int32_t, LoadEndDataHandler callback) {
    LoadAsset(svtId, imageOf(svtId, limitCount), std::move(callback));
}
void StandFigureManager::LoadAsset(int32_t svtId, int32_t imageLimitCount, LoadEndDataHandler callback) {
    AssetManager::loadAssetStorage(GetAssetName(svtId, imageLimitCount), std::move(callback));
}
void StandFigureManager::ReleaseAsset(int32_t svtId, int32_t limitCount, int32_t) {
    ReleaseAsset(svtId, imageOf(svtId, limitCount));
}
// Builds the name in the same way as LoadAsset(), so the same arguments reach the same entry. A
// change to the name in only one of them would leave loaded entries behind.
void StandFigureManager::ReleaseAsset(int32_t svtId, int32_t imageLimitCount) {
    AssetManager::releaseAssetStorage(GetAssetName(svtId, imageLimitCount));
}

// ---- pictures
void StandFigureManager::Render(int32_t svtId, int32_t limitCount, int32_t lv, Face::Type faceType,
                                const Textures& textureList, EndHandler callback) {
    Render(nullptr, svtId, limitCount, lv, faceType, textureList, std::move(callback));
}
void StandFigureManager::Render(int32_t svtId, int32_t imageLimitCount, Face::Type faceType,
                                const Textures& textureList, EndHandler callback) {
    Render(nullptr, svtId, imageLimitCount, faceType, textureList, std::move(callback));
}
// For callers that have the picture's id already; the other overloads get it from getId(). The
// form is 0 here.
void StandFigureManager::Render(int32_t id, Face::Type faceType, const Textures& textureList, EndHandler callback) {
    Render(nullptr, id, faceType, 0, textureList, std::move(callback));
}
void StandFigureManager::Render(RenderTexture* renderTex, int32_t svtId, int32_t limitCount, int32_t,
                                Face::Type faceType, const Textures& textureList, EndHandler callback) {
    Render(renderTex, svtId, imageOf(svtId, limitCount), faceType, textureList, std::move(callback));
}
void StandFigureManager::Render(RenderTexture* renderTex, int32_t svtId, int32_t imageLimitCount, Face::Type faceType,
                                const Textures& textureList, EndHandler callback) {
    Render(renderTex, ServantScriptMaster::getId(svtId, imageLimitCount), faceType, 0, textureList,
           std::move(callback));
}
// All overloads end here. From here on renderTex belongs to the request, so the asker must not use
// or release it any more.
void StandFigureManager::Render(RenderTexture* renderTex, int32_t id, Face::Type faceType, int32_t formId,
                                const Textures& textureList, EndHandler callback) {
    if (auto manager = Instance())
        manager->AddRender({id, formId, faceType, textureList, renderTex, std::move(callback)});
}
void StandFigureManager::AddRender(Request request) { renderWaitList.push_back(std::move(request)); }
// Takes null, so callers can pass on textures that may not be there.
void StandFigureManager::Release(RenderTexture* renderTex) {
    if (renderTex) RenderTexture::release(renderTex);
}
void StandFigureManager::ReleaseCharaFigure() {
    auto manager = Instance();
    if (manager && manager->standFigureRender) manager->standFigureRender->ReleaseCharacter();
}
void StandFigureManager::Reboot() {
    // Requests that still wait own their old textures, so these are given back before the list is
    // cleared. A picture that the camera is already at work on isn't stopped; if renderInfo is
    // still empty when it is done, OnRenderEnd() releases it.
    for (auto& waiting : renderWaitList) Release(waiting.renderTex.get());
    renderWaitList.clear();
    renderInfo.reset();
    isRenderWait = false;
}
void StandFigureManager::lateUpdate() {
    // A new request is taken only when the last one is done. Three requests made together, with
    // all textures loaded, are therefore drawn in three successive frames.
    if (!renderInfo && !renderWaitList.empty()) {
        renderInfo = std::move(renderWaitList.front());
        renderWaitList.pop_front();
        isRenderWait = true;
    }
    // Request() changes the camera's state, so it must be the last condition, asked only when a
    // request waits. If the camera is busy, isRenderWait stays true and the next frame tries
    // again.
    if (!renderInfo || !isRenderWait || !standFigureCamera->Request(renderInfo->renderTex)) return;
    isRenderWait = false;
    // The camera sees this layer only, so every part of the figure has to be in it.
    standFigureRender->gameObject().layerOfAll(layerOf("StandFigure"));
    standFigureRender->gameObject().isActive(true);
    standFigureRender->SetActive(true);
    standFigureRender->SetCharacter(renderInfo->imageId, renderInfo->faceType, renderInfo->formId,
                                    renderInfo->textureList);
}
// With nothing in work, or without open graphics, there is nothing to wait for, and the camera may
// finish.
bool StandFigureManager::isReadyToDraw() const {
    if (!renderInfo || !graphics().isOpen()) return true;
    for (auto& texture : renderInfo->textureList) {
        // Called for its effect, not its result: without it a texture that was never used would
        // not start to load before the question below. Empty entries are skipped.
        if (texture) texture->handle(); // its pixels are fetched at the first use
    }
    return Texture::areAllLoaded();
}
void StandFigureManager::OnRenderEnd(RenderTexture* renderTexture) {
    standFigureRender->gameObject().isActive(false);
    // Taken out before the callback runs, so the callback may call Render() or even Reboot()
    // without destroying the request it is running from.
    auto done = std::exchange(renderInfo, std::nullopt);
    if (done && done->callbackFunc)
        done->callbackFunc(renderTexture);
    else
        Release(renderTexture); // nobody waits for it any more
}

// The figure that is drawn stands in a layer of its own, and is there only while the camera looks.
GameObject& StandFigureManager::build() {
    auto& home = gameObject();
    auto layer = layerOf("StandFigure");
    home.childOrNew("standFigureRender").isActive(false);
    auto& eye = home.childOrNew("standFigureCamera");
    eye.ensure<StandFigureCamera>();
    auto& camera = eye.ensure<Camera>();
    camera.isEnabled(false); // it draws when it is told to
    // The mask has one bit for each layer: layer 8 would give 256.
    camera.layers(1u << layer);
    camera.isStraight(true);
    camera.straightSize(StandFigureCamera::Size / 2);
    camera.clear(Camera::Clear::Colour);
    // With an alpha of 0, whatever the figure doesn't cover stays transparent in the picture.
    camera.background({0, 0, 0, 0});
    return home;
}

// ---- the camera
bool StandFigureCamera::Request(RenderTexture* recycleTexture) {
    if (state_ != State::IDLE) return false;
    state_ = State::START;
    // Draws into the texture offered with the request before, not into the one offered now, so the
    // asker's old picture stays whole while its successor is drawn. If A is offered first and
    // nothing second, the first picture gets a new texture, the second gets A, and the third a new
    // one again.
    target_ = recycleTexture_ ? recycleTexture_ : RenderTexture::temporary(Size, Size, false);
    recycleTexture_ = recycleTexture;
    return true;
}
void StandFigureCamera::lateUpdate() {
    // Waits in START for as many frames as the textures need; Request() refuses others meanwhile.
    if (state_ != State::START || !manager->isReadyToDraw()) return;
    state_ = State::RENDER;
    auto camera = get<Camera>();
    camera->target(target_);
    camera->draw();
    // The texture is about to be handed over, so the camera must not keep it as its target.
    camera->target(nullptr);
    // Idle again before the manager is told, so that a Request() made from there on is accepted.
    state_ = State::IDLE;
    // Emptied as it is handed over, because destroyed() releases whatever target_ still holds and
    // the texture now belongs to its receiver.
    manager->OnRenderEnd(std::exchange(target_, nullptr));
}
void StandFigureCamera::destroyed() {
    StandFigureManager::Release(target_);
    StandFigureManager::Release(recycleTexture_);
}
}
