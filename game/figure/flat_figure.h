#pragma once
// Figures and faces that are pictures on one widget, cut out by a mask: the player's own figure in the equipment that
// he wears, enemy commanders, and servants as narrow strips for lists.
//
//     figure->SetCharacter(UIMasterFigureRenderOld::FULL, gender, equipId, [this] { slideIn(); });
//
// The renderers know which picture it is and where it lies on its sheet; the classes called Texture also fetch and show
// it. Figures hang from their upper edge, faces and narrow figures are centred. The callback also runs when there is no
// picture to be had. See held_assets.h for loads that follow each other.
#include "engine/view/texture_widget.h"
#include "game/common/ui/rect.h"
#include "game/figure/held_assets.h"
#include "game/figure/picture_render.h"

namespace game {
class FlatFigureRender : public UITweenRenderer {
public:
    using Names = std::vector<std::string>;
    using Entries = std::vector<Ref<AssetData>>;
    static constexpr bool plainPart = false;
    virtual Vec2 GetBodySize() const = 0;
    virtual Rect GetBodyUvRect() const = 0;
    virtual Ptr<Texture> GetBodyTexture(const Entries& entries);
    virtual Ptr<Texture> GetBodyAlphaTexture(const Entries& entries);

protected:
    virtual std::optional<Vec2> place() const { return {}; } // where the widget goes; nothing: it stays
    virtual Pivot standardPivot() const { return Pivot::Center; }
};

// ---- the player
class MasterRender : public FlatFigureRender {
public:
    int32_t dispType = 0, genderType = 0, equipId = 0; // a Gender::Type; equipment below 1 is none
    Vec2 dispOffset{};

protected:
    // By gender and equipment; the gender's plain picture for what the storage lacks.
    static int32_t imageFor(const std::string& folder, int32_t genderType, int32_t equipId);
    static std::string nameOf(const std::string& folder, int32_t imageId);
};
class UIMasterFaceRender : public MasterRender {
public:
    enum DispType : int32_t { FULL, STATUS }; // the second one small, and round
    static constexpr int32_t MAIN_SIZE_X = 256, MAIN_SIZE_Y = 256, BODY_SIZE_X = 254, BODY_SIZE_Y = 254;
    static Names GetAssetNameList(int32_t dispType, int32_t genderType, int32_t equipId);
    void SetCharacter(int32_t dispType, int32_t genderType, int32_t equipId);
    Vec2 GetBodySize() const override;
    Rect GetBodyUvRect() const override;
    Ptr<Texture> GetBodyTexture(const Entries& entries) override;
    Ptr<Texture> GetMaskTexture(const Entries& entries) const;
    Ptr<Texture> GetBodyAlphaTexture(const Entries& entries) override { return GetMaskTexture(entries); }
    COMPONENT(UIMasterFaceRender)
};
class UIMasterFigureRenderOld : public MasterRender {
public:
    enum DispType : int32_t { FULL, USER_SELECT, MY_ROOM };
    static constexpr int32_t MAIN_SIZE_X = 1024, MAIN_SIZE_Y = 1024, BODY_SIZE_X = 1022, BODY_SIZE_Y = 766;
    static Names GetAssetNameList(int32_t genderType, int32_t equipId);
    static Names GetEnemyAssetNameList(int32_t enemyFaceId);
    void SetCharacter(int32_t dispType, int32_t genderType, int32_t equipId);
    void SetEnemy(int32_t enemyBattleId);
    Vec2 GetBodySize() const override { return {BODY_SIZE_X, BODY_SIZE_Y}; }
    Rect GetBodyUvRect() const override;
    COMPONENT(UIMasterFigureRenderOld)

protected:
    std::optional<Vec2> place() const override { return dispOffset; }
    Pivot standardPivot() const override { return Pivot::Top; }
};
class UIMasterFullFigureRender : public MasterRender {
public:
    enum DispType : int32_t { USER_SELECT };
    static constexpr int32_t MAIN_SIZE_X = 1024, MAIN_SIZE_Y = 1024, BODY_SIZE_X = 1022, BODY_SIZE_Y = 1022;
    static Names GetAssetNameList(int32_t genderType, int32_t equipId);
    void SetCharacter(int32_t dispType, int32_t genderType, int32_t equipId);
    Vec2 GetBodySize() const override { return {BODY_SIZE_X, BODY_SIZE_Y}; }
    Rect GetBodyUvRect() const override;
    COMPONENT(UIMasterFullFigureRender)

protected:
    std::optional<Vec2> place() const override { return dispOffset; }
    Pivot standardPivot() const override { return Pivot::Top; }
};

// ---- servants: three ascension stages side by side on each sheet
class UINarrowFigureRender : public FlatFigureRender {
public:
    static constexpr int32_t MAIN_SIZE_X = 512, MAIN_SIZE_Y = 512, BODY_SIZE_X = 148, BODY_SIZE_Y = 375,
                             TEXTURE_PAGE_SIZE = 3;
    int32_t svtId = 0;
    int32_t imageLimitCount = -1, textureImageLimitCount = -1; // the second one is what the sheets really have
    static std::string GetAssetName(int32_t svtId, int32_t imageLimitCount);
    void SetCharacter(int32_t svtId, int32_t imageLimitCount);
    Vec2 GetBodySize() const override { return {BODY_SIZE_X, BODY_SIZE_Y}; }
    Rect GetBodyUvRect() const override; // after GetBodyTexture()
    Ptr<Texture> GetBodyTexture(const Entries& entries) override;
    Ptr<Texture> GetBodyAlphaTexture(const Entries& entries) override;
    COMPONENT(UINarrowFigureRender)
};

// ---- with their own pictures
template<class Render> class FlatFigure : public Render {
public:
    Ptr<TextureWidget> bodyTexture;
    bool IsLoad() const { return assets.isLoading(); }
    void SetTweenColor(Colour c) override;
    void SetDepth(int32_t depth) { bodyTexture->depth(depth); }
    void SetActive(bool isActive) { bodyTexture->gameObject().isActive(isActive); }
    void ReleaseCharacter();
    void Destroy() { ReleaseCharacter(); }
    GameObject& build() override;
    void destroyed() override { ReleaseCharacter(); }

protected:
    void SetTexture();
    HeldAssets assets{*this, [this] { SetTexture(); }};
};

class UIMasterFaceTexture : public FlatFigure<UIMasterFaceRender> {
public:
    void SetCharacter(int32_t dispType, int32_t genderType, int32_t equipId, Callback callback);
    COMPONENT(UIMasterFaceTexture)
};
class UIMasterFigureTextureOld : public FlatFigure<UIMasterFigureRenderOld> {
public:
    void SetCharacter(int32_t dispType, int32_t genderType, int32_t equipId, Callback callback);
    void SetEnemy(int32_t enemyFaceId, int32_t battleId, Callback callback);
    void SetOffsetDirect(float x, float y, float z); // once it is shown
    void SetSizeDirect(int32_t width, int32_t height);
    COMPONENT(UIMasterFigureTextureOld)
};
class UIMasterFullFigureTexture : public FlatFigure<UIMasterFullFigureRender> {
public:
    void SetCharacter(int32_t dispType, int32_t genderType, int32_t equipId, Callback callback);
    COMPONENT(UIMasterFullFigureTexture)
};
class UINarrowFigureTexture : public FlatFigure<UINarrowFigureRender> { // hides while another servant loads
public:
    void SetCharacter(int32_t svtId, int32_t imageLimitCount, Callback callback);
    void SetHideCharacter(Callback callback); // in place of a servant that its owner doesn't show
    COMPONENT(UINarrowFigureTexture)
};
}
