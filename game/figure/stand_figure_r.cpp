/*
 * Shows a stand figure as one flat texture that StandFigureManager draws from the bundle. A
 * request passes through load(), an End method that takes over the bundle, RequestRenderAsset()
 * and EndRenderAsset(), which shows the result and runs the queued callbacks. Loads, preloads and
 * uses are numbered, so an answer that comes too late is recognised by its old number. Bundles
 * taken over are held in formAssetList, with assetData pointing to the one being drawn, until
 * another figure is loaded or the figure is released.
 */
#include "game/figure/stand_figure_r.h"
#include "engine/core/tell_each.h"
#include "engine/scene/tween.h"
#include "game/assets/asset_manager.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/figure/stand_figure_render.h"

namespace game {
FIELDS(UIStandFigureR, bodyTexture)
CALLABLE(UIStandFigureR, SetActive, SetAlpha, ReleaseCharacter)

GameObject& UIStandFigureR::build() {
    // A second call leaves the texture part as it is.
    if (bodyTexture) return gameObject();
    auto& body = gameObject().childOrNew("bodyTexture");
    body.isPlaced = true;
    bodyTexture = &body.ensure<TextureWidget>();
    bodyTexture->size({StandFigureCamera::Size, StandFigureCamera::Size});
    bodyTexture->pivot(Pivot::Top);
    // Stays hidden until EndRenderAsset() has a first drawing to show.
    body.isActive(false);
    return gameObject();
}

// ---- whom it shows
void UIStandFigureR::SetCharacter(int32_t svtId, int32_t limitCount, int32_t, OffsetKind offset, Face::Type face,
                                  Callback callback) {
    SetCharacter(svtId, ImageLimitCount::GetImageLimitCount(svtId, limitCount), offset, face, std::move(callback));
}
void UIStandFigureR::SetCharacter(int32_t svtId, int32_t imageLimitCount, OffsetKind offset, Face::Type face,
                                  Callback callback) {
    SetCharacter(svtId, imageLimitCount, offset, face, 0, std::move(callback));
}
void UIStandFigureR::SetCharacter(int32_t svtId, int32_t imageLimitCount, OffsetKind offset, Face::Type face,
                                  int32_t form, Callback callback) {
    imageId = ServantScriptMaster::getId(svtId, imageLimitCount);
    offsetKind = offset;
    faceType = face;
    formId = form;
    // Callbacks of replaced requests stay in the queue and run together with this one.
    callbackFunc.push_back(std::move(callback));
    load(UIStandFigureRender::GetAssetNameWithForm(imageId, form), &UIStandFigureR::EndLoadAsset);
}
void UIStandFigureR::SetFace(Face::Type face) {
    faceType = face;
    // While a bundle is loading, the stored face is enough, as the drawing after the load will use
    // it. With no bundle at all, nothing is drawn yet.
    if (!IsLoad() && assetData) RequestRenderAsset();
}
void UIStandFigureR::SetFace(Face::Type face, Callback callback) {
    // Queued before the drawing is asked for, so that it is there whenever the drawing ends.
    callbackFunc.push_back(std::move(callback));
    SetFace(face);
}
void UIStandFigureR::SetFace(Face::Type face, int32_t form, Callback callback) {
    if (form == formId) return SetFace(face, std::move(callback));
    callbackFunc.push_back(std::move(callback));
    faceType = face;
    formId = form;
    auto name = UIStandFigureRender::GetAssetNameWithForm(imageId, form);
    auto held = heldForm(name);
    if (!held) return load(name, &UIStandFigureR::EndLoadFormAsset);
    // The form is held already, so a load still on its way is given up. The emptied loadName also
    // makes its late answer stop in load().
    if (IsLoad()) AssetManager::releaseAssetStorage(std::exchange(loadName, {}));
    assetData = held;
    RequestRenderAsset();
}
void UIStandFigureR::RemoveCallback() {
    // Takes back the callback queued last; earlier ones still run.
    if (!callbackFunc.empty()) callbackFunc.pop_back();
}
// The queue is emptied before the calls, so a callback that asks for another figure starts a new
// queue.
void UIStandFigureR::runCallbacks() { tellEach(std::exchange(callbackFunc, {})); }

// ---- what it is drawn of
void UIStandFigureR::load(const std::string& name, void (UIStandFigureR::*end)(const Entry&)) {
    if (IsLoad()) AssetManager::releaseAssetStorage(loadName);
    loadName = name;
    auto loaded = whileAlive([this, end, load = ++loads_](const Entry& data) {
        // The number tells this load from a later one, even of the same name. The second test
        // covers a load that was released with none after it.
        if (load != loads_ || !IsLoad()) return; // another has taken its place
        loadName.clear();
        // An empty bundle still runs the callbacks, and the picture shown before stays.
        data && !data->IsEmpty() ? (this->*end)(data) : runCallbacks();
    });
    if (AssetManager::loadAssetStorage(name, loaded)) return;
    loadName.clear();
    runCallbacks(); // there is no such figure
}
void UIStandFigureR::EndLoadAsset(const Entry& data) {
    // The new bundle is in the list before the old ones are given back, so one that is loaded
    // again stays in use throughout.
    AssetManager::releaseAsset(std::exchange(formAssetList, {data}));
    assetData = data;
    RequestRenderAsset();
}
void UIStandFigureR::EndLoadFormAsset(const Entry& data) {
    keepForm(data);
    assetData = data;
    RequestRenderAsset();
}
UIStandFigureR::Entry UIStandFigureR::heldForm(const std::string& name) const {
    auto found = std::ranges::find_if(formAssetList, [&](auto& entry) { return entry->IsSame(name); });
    return found == formAssetList.end() ? nullptr : *found;
}
void UIStandFigureR::keepForm(const Entry& data) {
    // The list has one hold for each name. If the form is there already, the second hold is given
    // back at once.
    heldForm(data->Name()) ? AssetManager::releaseAsset(data) : formAssetList.push_back(data);
}
void UIStandFigureR::PreloadFormAssets(const std::vector<int32_t>& formIdList, Callback callback) {
    giveBackPreload();
    for (auto form : formIdList) {
        auto name = UIStandFigureRender::GetAssetNameWithForm(imageId, form);
        bool isAsked = std::ranges::find(loadNameList, name) != loadNameList.end();
        // Leaves out forms asked for twice, forms already held and names that aren't known. Forms
        // that fall back to the same plain figure share a name and are asked for once.
        if (!isAsked && !heldForm(name) && AssetManager::isExistAssetStorage(name)) loadNameList.push_back(name);
    }
    callbackFuncAfterLoadForms = std::move(callback);
    auto names = loadNameList; // it may end before this returns
    AssetManager::loadAssetStorage(names, whileAlive([this, preload = ++preloads_] {
                                       // The number makes the answer to an abandoned preload pass
                                       // without effect.
                                       if (preload == preloads_) OnEndPreloadForms();
                                   }));
}
void UIStandFigureR::OnEndPreloadForms() {
    // Emptying the list hands its holds over to formAssetList. Otherwise giveBackPreload() would
    // give them back a second time.
    for (auto& name : std::exchange(loadNameList, {})) {
        if (auto entry = AssetManager::getAssetStorage(name)) keepForm(entry);
    }
    callOnce(callbackFuncAfterLoadForms);
}
void UIStandFigureR::giveBackPreload() {
    ++preloads_;
    if (!loadNameList.empty()) AssetManager::releaseAssetStorage(std::exchange(loadNameList, {}));
}

// ---- drawing: one at a time; what changes meanwhile shares the next one
void UIStandFigureR::RequestRenderAsset() {
    if (isBusyRender) {
        // However many changes arrive during a drawing, one more follows, with the values that are
        // current by then.
        isRetryRender = true;
        return;
    }
    isBusyRender = true;
    // Remembers the figure and its use at the time of the request. If the figure is gone when the
    // drawing is done, the texture goes straight back to the manager.
    auto drawn = [figure = Ptr<UIStandFigureR>(this), use = uses_](RenderTexture* texture) {
        figure ? figure->EndRenderAsset(texture, use) : StandFigureManager::Release(texture);
    };
    // The present texture is handed to the manager along with the request, so renderTexture is
    // null until the drawing ends.
    StandFigureManager::Render(std::exchange(renderTexture, nullptr).get(), imageId, faceType, formId,
                               UIStandFigureRender::GetTextureList(*assetData), drawn);
}
void UIStandFigureR::EndRenderAsset(RenderTexture* texture, uint32_t use) {
    isBusyRender = false;
    // ReleaseCharacter() raises the number, so a drawing begun before it isn't shown.
    if (use == uses_) {
        StandFigureManager::Release(renderTexture);
        renderTexture = texture;
        bodyTexture->mainTexture(renderTexture);
        auto place = UIStandFigureRender::GetCharacterOffset(imageId, formId, offsetKind);
        bodyTexture->gameObject().localPosition(Vec3(place, 0));
        SetActive(true);
    } else {
        StandFigureManager::Release(texture); // it was released meanwhile
    }
    // With another drawing due, the callbacks wait for it. They also wait while a load is on its
    // way, since the drawing that follows belongs to them too.
    if (std::exchange(isRetryRender, false) && assetData)
        RequestRenderAsset();
    else if (use == uses_ && !IsLoad()) // else they wait for whoever comes next
        runCallbacks();
}

// ---- the picture
void UIStandFigureR::SetActive(bool isActive) { bodyTexture->gameObject().isActive(isActive); }
void UIStandFigureR::SetAlpha(float alpha) { bodyTexture->alpha(alpha); }
void UIStandFigureR::MoveAlpha(float duration, float alpha, GameObject* callbackObject,
                               const std::string& callbackName) {
    if (duration > 0) {
        auto& tween = AlphaTween::begin(bodyTexture->gameObject(), duration, alpha);
        tween.receiver = callbackObject;
        tween.message = callbackObject ? callbackName : "";
        return;
    }
    // A tween still running would overwrite the alpha set below in its next step.
    if (auto running = bodyTexture->get<AlphaTween>()) running->isEnabled(false);
    SetAlpha(alpha);
    if (callbackObject) callbackObject->send(callbackName);
}
void UIStandFigureR::SetDepth(int32_t depth) { bodyTexture->depth(depth); }
void UIStandFigureR::SetLayer(int32_t layer) {
    if (gameObject().layer() != layer) gameObject().layerOfAll(layer);
}

void UIStandFigureR::ReleaseCharacter() {
    // A drawing under way can't be stopped, so it is made out of date. isBusyRender stays set
    // until it ends, and a new request in the meantime is drawn after it.
    ++uses_;
    isRetryRender = false;
    if (bodyTexture) {
        SetActive(false);
        // The widget lets go of the texture before giveBackAll() returns it to the manager.
        bodyTexture->mainTexture(nullptr);
    }
    giveBackAll();
}
UIStandFigureR::~UIStandFigureR() {
    // When the program ends, the asset manager may be gone before this figure, and there is nobody
    // left to give anything back to.
    if (AssetManager::getInstance()) giveBackAll();
}
void UIStandFigureR::giveBackAll() {
    StandFigureManager::Release(std::exchange(renderTexture, nullptr));
    AssetManager::releaseAsset(std::exchange(formAssetList, {}));
    assetData = nullptr;
    if (IsLoad()) AssetManager::releaseAssetStorage(std::exchange(loadName, {}));
    // Also raises the preload number, so forms still on their way aren't taken into the emptied
    // list.
    giveBackPreload();
}
}
