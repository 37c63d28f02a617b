#pragma once
// A stand figure as one flat picture, which can fade, move and be scaled like any widget: drawn anew for every face.
//
//     figure->SetCharacter(svtId, imageLimitCount, OffsetKind::NORMAL, Face::Type::NORMAL, [this] { slideIn(); });
//     figure->SetFace(Face::Type::ANGRY);
//
// The picture before stays until the new one is drawn. Each callback runs once, with the next picture that is drawn of
// what was asked for last; faces that follow each other quickly may share one.
#include "engine/view/texture_widget.h"
#include "game/assets/asset_data.h"
#include "game/common/helpers/action_extensions.h"
#include "game/common/kinds/voice.h"
#include "game/masterdata/tables/servant/servant_script.h"

namespace game {
class UIStandFigureR : public Component {
public:
    using OffsetKind = ServantScriptEntity::OffsetKind;
    Ptr<TextureWidget> bodyTexture; // hangs from its upper edge, where the master data wants it

    int32_t Id() const { return imageId; }
    bool IsLoad() const { return !loadName.empty(); }
    TextureWidget* Texture() const { return bodyTexture; }

    void SetCharacter(int32_t svtId, int32_t limitCount, int32_t lv, OffsetKind offsetKind, Face::Type faceType,
                      Callback callbackFunc);
    void SetCharacter(int32_t svtId, int32_t imageLimitCount, OffsetKind offsetKind, Face::Type faceType,
                      Callback callbackFunc);
    void SetCharacter(int32_t svtId, int32_t imageLimitCount, OffsetKind offsetKind, Face::Type faceType,
                      int32_t formId, Callback callbackFunc);
    void SetFace(Face::Type faceType);
    void SetFace(Face::Type faceType, Callback callbackFunc);
    void SetFace(Face::Type faceType, int32_t formId, Callback callbackFunc = {});

    void RemoveCallback(); // the one that was given last

    // Fetches forms ahead, so that changing to them takes no time.
    void PreloadFormAssets(const std::vector<int32_t>& formIdList, Callback callbackFunc);
    void CancelPreloadFormAssets() { callbackFuncAfterLoadForms = nullptr; } // the forms still come

    void SetActive(bool isActive);
    void SetAlpha(float alpha);
    // The callback is an operation of the object.
    void MoveAlpha(float duration, float alpha, GameObject* callbackObject = nullptr,
                   const std::string& callbackFunc = {});
    void SetDepth(int32_t depth);
    void SetLayer(int32_t layer); // also of everything below, unless it has that layer already

    void ReleaseCharacter();
    void Destroy() { ReleaseCharacter(); }
    GameObject& build() override;
    void destroyed() override { ReleaseCharacter(); }
    ~UIStandFigureR() override; // also of one that was never shown, which isn't told of its end
    COMPONENT(UIStandFigureR)

private:
    using Entry = Ref<AssetData>;
    void load(const std::string& name, void (UIStandFigureR::*end)(const Entry&));
    void EndLoadAsset(const Entry& data);
    void EndLoadFormAsset(const Entry& data);
    void OnEndPreloadForms();
    void RequestRenderAsset();
    void EndRenderAsset(RenderTexture* texture, uint32_t use);
    void giveBackPreload();
    void giveBackAll();
    void runCallbacks();
    Entry heldForm(const std::string& name) const;
    void keepForm(const Entry& data);

    int32_t imageId = 0, formId = 0;
    OffsetKind offsetKind{};
    Face::Type faceType{};
    std::vector<Entry> formAssetList; // what is held: the present form and those fetched ahead
    Entry assetData;
    Ptr<RenderTexture> renderTexture;
    std::vector<std::string> loadNameList;
    std::string loadName;
    std::vector<Callback> callbackFunc;
    Callback callbackFuncAfterLoadForms;
    uint32_t loads_ = 0, preloads_ = 0, uses_ = 0; // tell what arrives late from the present ones
    bool isBusyRender = false, isRetryRender = false;
};
}
