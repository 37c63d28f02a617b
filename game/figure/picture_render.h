#pragma once
// A picture that hangs in the widget tree as a mesh of its own: what stand figures and story pictures share. It has the
// shades and filters of a story, moves its alpha, and takes other shaders while an effect runs.
//
// Before a picture is there, and after ReleaseCharacter(), everything may be called: colours and filters are kept for
// the next one, what only a picture can have is left out.
#include "engine/view/renderer.h"
#include "game/figure/tween_renderer.h"

namespace game {
using Textures = std::vector<Ptr<Texture>>;

class PictureRender : public UITweenRenderer {
public:
    static constexpr bool plainPart = false;
    Ptr<MeshFilter> bodyFilter;
    Ptr<MeshRenderer> bodyRenderer;
    bool isShadow = false, isTalkMask = false;
    std::string filterName = "normal"; // "silhouette", or any other for the colours as they are
    Colour filterColor{1};
    Vec2 figureOffset{}, dispOffset{}, dispTop{};
    Textures textureList; // the picture, then what its transparency comes from, if that is kept apart

    // ---- shades
    void SetTweenColor(Colour c) override;
    void SetBaseColor(); // by the two shades; the alpha stays
    void SetShadow(bool on);
    void SetTalkMask(bool on); // somebody else talks
    void SetFilter(const std::string& name, Colour c);

    // ---- shaders of effects, and what they read
    void SetSharder(const std::string& shaderName, Colour filter);
    void RecoverSharder(); // the picture's own filter again
    void SetWipeTexture(Ptr<Texture> pattern);
    void SetGradation(float g);
    void SetVolume(float v);
    void SetMaskInteraction(int32_t kind); // see GetRenderingCompareFunction(); later pictures have it too

    // ---- alpha. The callback is an operation of the object, called once when the move ends.
    void MoveAlpha(float duration, float alpha, GameObject* callbackObject = nullptr,
                   const std::string& callbackFunc = {}) override;
    void MoveAlphaSpeed(float speed, float alpha, GameObject* callbackObject = nullptr,
                        const std::string& callbackFunc = {}); // in alpha per second; at once for 0
    bool IsBusyMoveAlpha() const { return isBusyMoveAlpha; }
    void EndMoveAlpha();

    // ---- place
    void SetDepth(float depth); // larger ones lie in front
    void SetSortingOrder(int32_t order);
    virtual void SetDispOffset(); // where the picture's own row of the master data wants it
    virtual Vec2 GetBodySize() const = 0;
    Vec2 GetCenterOffset() const; // the middle of the screen below the picture's top edge

    virtual void SetActive(bool isActive);
    virtual void ReleaseCharacter();
    GameObject& build() override;
    void destroyed() override { ReleaseCharacter(); }
    COMPONENT(PictureRender)

protected:
    virtual void SetCharacterRender() = 0; // makes meshes and materials of the textures
    virtual Vec2 sheetSize() const = 0;
    virtual std::vector<Material*> materials() const; // all that filters and effects change
    virtual std::vector<MeshRenderer*> renderers() const { return {bodyRenderer}; }
    virtual std::string shaderName(bool isSilhouette) const;
    virtual bool hasSeparateAlpha() const { return textureList.size() > 1 && textureList[1]; }
    Ptr<Material> newMaterial() const;
    void showBuilt(); // the last step of SetCharacterRender()
    virtual void placeParts(Vec2 place);
    static void letGo(MeshFilter* filter, MeshRenderer* renderer);
    // A child with a mesh; made when the layout has none.
    void ensurePart(const char* name, Ptr<MeshFilter>& filter, Ptr<MeshRenderer>& renderer);

    bool isBusyMoveAlpha = false;

private:
    int32_t maskInteraction = 0;
    Ptr<GameObject> moveAlphaCallbackObject;
    std::string moveAlphaCallbackFunc;
};

// The textures of a bundle are named like the last part of its name, with an ending for each further one.
class AssetData;
Ptr<Texture> textureOf(const AssetData& entry, const std::string& ending = {});
}
