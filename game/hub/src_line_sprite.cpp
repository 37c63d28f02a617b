/*
 * Draws the road between two map points as one stretched sprite and animates its appearing,
 * vanishing and change of colour. Setters store the ends and the picture and raise mtIsUpdate;
 * update applies them to the sprite later. SetState compares the wanted look with the one in the
 * road info, picks an animation, and each path ends in StateQaaEnd, which calls the caller back
 * and returns to MAP_MAIN.
 */
#include "game/hub/src_line_sprite.h"
#include "engine/scene/tween.h"
#include "game/common/format_text.h"
#include "game/common/ui/easing_object.h"

namespace game {
FIELDS(srcLineSprite, mcLineSprite, mfWidth)
CALLABLE(srcLineSprite, StateQaaEnd)
using DispType = MapControl::SpotRoadInfo::DispType;

std::string srcLineSprite::GetGobjName(int32_t id) { return formatText("Spot_Line_{0:D2}", id); }
float srcLineSprite::GetAim(Vec2 p1, Vec2 p2) { return glm::degrees(std::atan2(p2.y - p1.y, p2.x - p1.x)); }

GameObject& srcLineSprite::build() {
    auto& picture = gameObject().childOrNew("mcLineSprite");
    picture.isPlaced = true; // in the middle
    mcLineSprite = &picture.ensure<Sprite>();
    return gameObject();
}

// ---- its place and picture
void srcLineSprite::mfSetITweenSize(float fSrcW, float fDstW, float fTime) {
    gameObject().localScale({1, fSrcW, 1});
    // With a duration the line fades in from nothing; with none it is opaque at once.
    mcLineSprite->alpha(fTime > 0 ? 0 : 1);
    ScaleTween::begin(gameObject(), fTime, {1, fDstW, 1});
    AlphaTween::begin(mcLineSprite->gameObject(), fTime, 1);
}
void srcLineSprite::mfSetPos2(Vec2 cFrom, Vec2 cTo) {
    mcFrom = cFrom;
    mcTo = cTo;
    auto& o = gameObject();
    // The object sits at the midpoint and turns towards cTo: from (0, 0) to (30, 40) it lies at
    // (15, 20), at about 53 degrees, and update makes it 50 long.
    o.localPosition({(cFrom + cTo) / 2.0f, o.localPosition().z});
    o.localEulerAngles({0, 0, GetAim(cFrom, cTo)});
    mtIsUpdate = true;
}
void srcLineSprite::mfSetAtlas(Atlas* cAtlasP, const std::string& sSpriteName) {
    mcAtlasP = cAtlasP;
    msSpriteName = sSpriteName;
    mtIsUpdate = true;
}
void srcLineSprite::update() {
    // The state is tested first, so a change made during an animation keeps its flag and is
    // applied once MAP_MAIN returns.
    if (mState != STATE::MAP_MAIN || !std::exchange(mtIsUpdate, false)) return;
    mcLineSprite->isEnabled(mcAtlasP);
    mcLineSprite->atlas(mcAtlasP);
    mcLineSprite->spriteName(msSpriteName);
    mcLineSprite->size({std::ceil(glm::distance(mcFrom, mcTo)), std::floor(mfWidth)});
}

// ---- changes of its look
void srcLineSprite::SetState(STATE state, Callback end_act) {
    mStateEndAct = std::move(end_act);
    mState = state;
    if (state == STATE::NONE || state == STATE::MAP_MAIN) return;
    auto type = mMapCtrl_SpotRoadInfo->GetDispType();
    auto wanted = state == STATE::QAA_HIDE   ? DispType::None
                  : state == STATE::QAA_GRAY ? DispType::Gray
                                             : DispType::Normal;
    // The road info must still hold the old look when SetState is called. If it already holds the
    // wanted one, nothing moves and the callback runs before SetState returns.
    if (type == wanted) return StateQaaEnd();
    if (wanted == DispType::None) return SetQaaScaleAnim(false);
    bool isWhite = wanted == DispType::Normal;
    if (type != DispType::None) return SetQaaColorAnim(isWhite);
    SetContrast(isWhite ? WHITE : GRAY);
    SetQaaScaleAnim(true);
}
void srcLineSprite::StateQaaEnd() {
    callOnce(mStateEndAct);
    SetState(STATE::MAP_MAIN, {});
}
void srcLineSprite::SetQaaScaleAnim(bool is_disp) {
    auto& o = gameObject();
    // The line grows out of mcFrom because scale and position move together, with the same time
    // and easing. From (0, 0) to (100, 0), at half way the scale is 0.5 and the centre 25, so it
    // covers 0 to 50. Hiding runs this backwards.
    auto whole = Vec3((mcFrom + mcTo) / 2.0f, o.localPosition().z), start = Vec3(mcFrom, whole.z);
    o.localScale(Vec3(is_disp ? 0 : 1));
    o.localPosition(is_disp ? start : whole);
    auto& scale = ScaleTween::begin(o, QAA_TIME, Vec3(is_disp ? 1 : 0));
    scale.ease = Ease::OutSine;
    scale.onFinished.set(this, "StateQaaEnd");
    PositionTween::begin(o, QAA_TIME, is_disp ? whole : start).ease = Ease::OutSine;
}
void srcLineSprite::SetQaaColorAnim(bool is_disp) {
    float from = is_disp ? GRAY : WHITE, to = is_disp ? WHITE : GRAY;
    auto& easing = gameObject().ensure<EasingObject>();
    easing.Play(
        from, to, QAA_TIME, [this, &easing] { SetContrast(easing.Now()); },
        [this, to] {
            // Sets the exact end value, whatever the last step of the easing gave, before the
            // caller is told.
            SetContrast(to);
            StateQaaEnd();
        },
        0, Easing::TYPE::EXPONENTIAL_OUT);
}
}
