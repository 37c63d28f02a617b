#pragma once
// A servant's stand figure: the large picture of a whole person, with faces that can be exchanged.
//
// The body lies on a sheet of 1024 x 1024 pixels. Face 0 is the one painted on it. Further ones lie in the sheet's
// lowest row (1 to 4) and on sheets of their own, or all on such sheets when the figure's row of the master data gives
// their size. A face that the figure doesn't have shows the nearest thing to it, at worst the painted one.
#include "game/common/kinds/voice.h"
#include "game/common/ui/rect.h"
#include "game/figure/picture_render.h"
#include "game/masterdata/tables/servant/servant_script.h"

namespace game {
class UIStandFigureRender : public PictureRender {
public:
    using OffsetKind = ServantScriptEntity::OffsetKind;
    static constexpr int32_t MAIN_SIZE_X = 1024, MAIN_SIZE_Y = 1024, BODY_SIZE_X = 1022, BODY_SIZE_Y = 766,
                             FACE_SIZE_X = 254, FACE_SIZE_Y = 254;
    static constexpr int32_t LEFT_X = -510, RIGHT_X = 511, TOP_Y = 511, BOTTOM_Y = -254; // of the body, in units
    // Places in a texture are half a pixel inside the picture's edge, so nothing of its neighbours shows.
    static constexpr float BODY_U = 1.5f / MAIN_SIZE_X, BODY_V = (MAIN_SIZE_Y - 1.5f) / MAIN_SIZE_Y,
                           BODY_W = (BODY_SIZE_X - 1.0f) / MAIN_SIZE_X, BODY_H = (BODY_SIZE_Y - 1.0f) / MAIN_SIZE_Y,
                           FACE1_W = (FACE_SIZE_X - 1.0f) / MAIN_SIZE_X, FACE1_H = (FACE_SIZE_Y - 1.0f) / MAIN_SIZE_Y;

    Ptr<MeshFilter> faceFilter, fadeFilter;
    Ptr<MeshRenderer> faceRenderer, fadeRenderer; // without the second, faces change at once
    int32_t imageId = 0;                          // see ServantScriptMaster::getId()
    int32_t formId = 0;                           // another drawing of the same picture; 0: the usual one
    Face::Type faceType{};
    int32_t faceTextureSize = 0; // of one face, when all lie on sheets of their own
    bool isFaceUse = false;
    Rect facePositionRect, faceTextureRect; // the place of the face on the body: in units, and in its texture
    Rect faceRect;                          // the face that is shown, in its texture
    float faceFadeAlpha = 0;                // of the face before, while it fades

    void SetCharacter(int32_t id, Face::Type faceType, int32_t formId, Textures textureList);
    // Changes the face; with a time, the one before fades away over the new one.
    void SetFace(Face::Type faceType, float fadeTime = 0);
    void StopChangeFaceFade();
    void StartChaseParentAlpha(); // takes the alpha of the texture widget above, from the next frame on

    void SetTweenColor(Colour c) override;
    void SetActive(bool isActive) override;
    void ReleaseCharacter() override;
    Vec2 GetBodySize() const override { return {BODY_SIZE_X, BODY_SIZE_Y}; }
    GameObject& build() override;

    // The sheet and its transparency, then each sheet of faces with its own.
    static Textures GetTextureList(const AssetData& entry);

    // ---- names of bundles. What the storage doesn't have becomes the figure for everybody without one.
    static std::string GetAssetName(int32_t svtId, int32_t imageLimitCount, int32_t formId = 0);
    static std::string GetAssetName(int32_t imageId);
    static std::string GetAssetName(const std::string& imageName);
    static std::string GetAssetNameWithForm(int32_t imageId, int32_t formId); // at least the usual form
    // What a name from a story means: "CharaFigure/Form/1/1001002", "CharaFigure/1001002" or "1001002".
    static int32_t GetServantId(const std::string& imageName);
    static int32_t GetImageLimitCount(const std::string& imageName);
    static int32_t GetImageForm(const std::string& imageName);
    // The form to show, at these friendship points; below 0 by the player's own progress.
    static int32_t GetForm(int32_t imageId, bool isMyRoom, int32_t friendship);
    static Vec2 GetCharacterOffset(int32_t id, int32_t formId, OffsetKind offsetKind);
    COMPONENT(UIStandFigureRender)

protected:
    void SetCharacterRender() override;
    Vec2 sheetSize() const override { return {MAIN_SIZE_X, MAIN_SIZE_Y}; }
    std::vector<MeshRenderer*> renderers() const override { return {bodyRenderer, faceRenderer}; }
    void placeParts(Vec2 place) override;
    Ptr<Mesh> newBodyMesh() const;        // with the painted face
    std::vector<int32_t> ownFace() const; // its triangles

    struct ShownFace {
        int32_t sheet = 0; // 0: on the body's own; its texture is the list's entry 2 * sheet
        Rect place;
    };
    std::optional<ShownFace> shownFace; // nothing: the painted one

private:
    std::optional<ShownFace> find(int32_t face) const;
    void placeFace(); // by the figure's row of the master data
    void bindSheet(int32_t number);
    void CopyFaceFadeMesh();
    Task ChangeFaceFade(float time);
    Task ChaseParentAlpha();
    int32_t faceTextureSelect = 0; // the sheet that the face's material shows
};
}
