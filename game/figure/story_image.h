#pragma once
// Still pictures of a story, each hanging from its upper edge: pictures and backgrounds, wide and tall ones, which lie
// in two strips on one sheet, and the cards of equipment.
//
//     image->SetCharacter("00012", Face::Type::NORMAL, [this] { fadeIn(); });
//
// The four renderers show textures; the classes with an M also fetch them. The picture before stays until the new one
// is there; see held_assets.h for loads that follow each other.
#include "game/common/kinds/voice.h"
#include "game/figure/held_assets.h"
#include "game/figure/picture_render.h"

namespace game {
class StoryImageRender : public PictureRender {
public:
    using Names = std::vector<std::string>;
    void SetCharacter(const std::string& name, Face::Type faceType, Textures textureList); // only the textures count
    static Vec2 GetCharacterOffset() { return {0, 0}; }

protected:
    struct Strip { // a part of the sheet, from its upper left corner, and where it is drawn
        int32_t left, top, right, bottom;
        float u, v, w, h;
    };
    virtual std::vector<Strip> strips() const = 0;
    void SetCharacterRender() override;
    static Names listed(const std::string& folder, const std::string& name, const char* standIn);
};

class UIImageRender : public StoryImageRender {
public:
    static constexpr int32_t MAIN_SIZE_X = 1024, MAIN_SIZE_Y = 1024, BODY_SIZE_X = 1022, BODY_SIZE_Y = 1022;
    static constexpr int32_t LEFT_X = -510, RIGHT_X = 511, TOP_Y = 511, BOTTOM_Y = -510;
    static constexpr float BODY_U = 1.5f / MAIN_SIZE_X, BODY_V = (MAIN_SIZE_Y - 1.5f) / MAIN_SIZE_Y,
                           BODY_W = (BODY_SIZE_X - 1.0f) / MAIN_SIZE_X, BODY_H = (BODY_SIZE_Y - 1.0f) / MAIN_SIZE_Y;
    static Names GetAssetNameList(const std::string& name); // the first picture of all for one that isn't known
    Vec2 GetBodySize() const override { return {BODY_SIZE_X, BODY_SIZE_Y}; }
    COMPONENT(UIImageRender)

protected:
    Vec2 sheetSize() const override { return {MAIN_SIZE_X, MAIN_SIZE_Y}; }
    std::vector<Strip> strips() const override;
};

// The upper row holds the left part, the lower one the right part; OVERLAP_U pixels of the picture are in both.
class UIHorizontalImageRender : public StoryImageRender {
public:
    static constexpr int32_t MAIN_SIZE_X = 2048, MAIN_SIZE_Y = 2048, BODY_SIZE_X = 2046, BODY_SIZE_Y = 1022,
                             OVERLAP_U = 128;
    static constexpr int32_t LEFT_X = -510, RIGHT_X = 1535 - OVERLAP_U / 2, RIGHT_X2 = 3583 - OVERLAP_U, TOP_Y = 511,
                             BOTTOM_Y = -510;
    static constexpr float BODY_U = 1.5f / MAIN_SIZE_X, BODY_V = (MAIN_SIZE_Y - 1.5f) / MAIN_SIZE_Y,
                           BODY_U2 = (OVERLAP_U / 2 + 1.5f) / MAIN_SIZE_X,
                           BODY_V2 = (MAIN_SIZE_Y - 1.5f - 1024) / MAIN_SIZE_Y,
                           BODY_W = (BODY_SIZE_X - OVERLAP_U / 2 - 1.0f) / MAIN_SIZE_X,
                           BODY_H = (BODY_SIZE_Y - 1.0f) / MAIN_SIZE_Y;
    static Names GetAssetNameList(const std::string& name) { return UIImageRender::GetAssetNameList(name); }
    Vec2 GetBodySize() const override { return {BODY_SIZE_X, BODY_SIZE_Y}; }
    COMPONENT(UIHorizontalImageRender)

protected:
    Vec2 sheetSize() const override { return {MAIN_SIZE_X, MAIN_SIZE_Y}; }
    std::vector<Strip> strips() const override;
};

// The left column holds the upper part, the right one the lower part.
class UIVerticalImageRender : public StoryImageRender {
public:
    static constexpr int32_t MAIN_SIZE_X = 2048, MAIN_SIZE_Y = 2048, BODY_SIZE_X = 1022, BODY_SIZE_Y = 2046,
                             OVERLAP_V = 128;
    static constexpr int32_t LEFT_X = -510, RIGHT_X = 511, TOP_Y = 511, BOTTOM_Y = OVERLAP_V / 2 - 1534,
                             BOTTOM_Y2 = BOTTOM_Y + OVERLAP_V - 2048;
    static constexpr float BODY_U = 1.5f / MAIN_SIZE_X, BODY_V = (MAIN_SIZE_Y - 1.5f) / MAIN_SIZE_Y,
                           BODY_U2 = 1025.5f / MAIN_SIZE_X,
                           BODY_V2 = (MAIN_SIZE_Y - 1.5f - OVERLAP_V / 2) / MAIN_SIZE_Y,
                           BODY_W = (BODY_SIZE_X - 1.0f) / MAIN_SIZE_X,
                           BODY_H = (BODY_SIZE_Y - OVERLAP_V / 2 - 1.0f) / MAIN_SIZE_Y;
    static Names GetAssetNameList(const std::string& name) { return UIImageRender::GetAssetNameList(name); }
    Vec2 GetBodySize() const override { return {BODY_SIZE_X, BODY_SIZE_Y}; }
    COMPONENT(UIVerticalImageRender)

protected:
    Vec2 sheetSize() const override { return {MAIN_SIZE_X, MAIN_SIZE_Y}; }
    std::vector<Strip> strips() const override;
};

class UIEquipGraphRender : public StoryImageRender {
public:
    static constexpr int32_t MAIN_SIZE_X = 1024, MAIN_SIZE_Y = 1024, BODY_SIZE_X = 510, BODY_SIZE_Y = 872;
    static constexpr int32_t LEFT_X = -254, RIGHT_X = 255, TOP_Y = 511, BOTTOM_Y = -364;
    static constexpr float BODY_U = 1.5f / MAIN_SIZE_X, BODY_V = (MAIN_SIZE_Y - 1.5f) / MAIN_SIZE_Y,
                           BODY_W = (BODY_SIZE_X - 1.0f) / MAIN_SIZE_X, BODY_H = (BODY_SIZE_Y - 1.0f) / MAIN_SIZE_Y;
    using StoryImageRender::SetCharacter;
    void SetCharacter(int32_t svtId, Face::Type face, Textures textures) {
        StoryImageRender::SetCharacter(std::to_string(svtId), face, std::move(textures));
    }
    static Names GetAssetNameList(const std::string& name);
    Vec2 GetBodySize() const override { return {BODY_SIZE_X, BODY_SIZE_Y}; }
    COMPONENT(UIEquipGraphRender)

protected:
    Vec2 sheetSize() const override { return {MAIN_SIZE_X, MAIN_SIZE_Y}; }
    std::vector<Strip> strips() const override;
    std::string shaderName(bool isSilhouette) const override;
    bool hasSeparateAlpha() const override { return false; }
};

// ---- with their own pictures
template<class Render> class StoryImage : public Render {
public:
    // The callback also runs when there is no such picture.
    void SetCharacter(const std::string& name, Face::Type faceType, Callback callback);
    bool IsLoad() const { return assets.isLoading(); }
    void ReleaseCharacter() override;
    void Destroy() { ReleaseCharacter(); }

protected:
    virtual std::vector<std::string> namesFor(const std::string& name) { return Render::GetAssetNameList(name); }
    virtual Textures texturesOf(const AssetData& entry) const { return {textureOf(entry), textureOf(entry, "a")}; }

private:
    void SetTexture();
    HeldAssets assets{*this, [this] { SetTexture(); }};
};

class UIImageM : public StoryImage<UIImageRender> {
    COMPONENT(UIImageM)
protected:
    std::vector<std::string> namesFor(const std::string& name) override; // also "Back/…", a background
    Textures texturesOf(const AssetData& entry) const override;
    std::vector<Strip> strips() const override;

private:
    bool isBackImage = false;
};
class UIHorizontalImageM : public StoryImage<UIHorizontalImageRender> {
    COMPONENT(UIHorizontalImageM)
};
class UIVerticalImageM : public StoryImage<UIVerticalImageRender> {
    COMPONENT(UIVerticalImageM)
};
class UIEquipGraphM : public StoryImage<UIEquipGraphRender> {
    COMPONENT(UIEquipGraphM)
protected:
    Textures texturesOf(const AssetData& entry) const override { return {textureOf(entry, "a")}; }
};
}
