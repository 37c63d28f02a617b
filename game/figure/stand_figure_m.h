#pragma once
// A stand figure that fetches its own pictures and stands in the screen as meshes: in stories, and where figures cut
// in.
//
//     figure->SetCharacter(svtId, imageLimitCount, Face::Type::NORMAL, [this] { fadeIn(); });
//
// The figure before stays until the new one is there. See held_assets.h for loads that follow each other.
#include "game/figure/held_assets.h"
#include "game/figure/stand_figure_render.h"

namespace game {
class UIStandFigureM : public UIStandFigureRender {
public:
    // False: there is no such figure, and the callback will not run.
    bool SetCharacter(int32_t svtId, int32_t limitCount, int32_t lv, Face::Type faceType, Callback callback);
    bool SetCharacter(int32_t svtId, int32_t imageLimitCount, Face::Type faceType, Callback callback);
    bool SetCharacter(int32_t svtId, int32_t imageLimitCount, Face::Type faceType, int32_t formId, Callback callback);
    bool IsLoad() const { return assets.isLoading(); }

    void SetOffsetDirect(float x, float y, float z); // instead of the places of the figure's own row
    void SetSclDirect(float x, float y, float z);

    // Becomes a blend of two other figures, both shown before: MoveAlpha() to 1 turns one into the other.
    void SetCrossFadeCharactar(UIStandFigureM& inFigure, UIStandFigureM& outFigure);
    void SetTweenColor(Colour c) override;
    Colour GetTweenColor() const override;

    void ReleaseCharacter() override;
    void Dispose(); // and the object with it
    COMPONENT(UIStandFigureM)

private:
    void SetTexture();
    HeldAssets assets{*this, [this] { SetTexture(); }};
    bool isCrossFade = false;
    float fadeFactor = 0; // 0: the one that goes
};
}
