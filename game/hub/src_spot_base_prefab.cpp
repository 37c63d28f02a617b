/*
 * Draws one place of the map from its node and turns taps on it into a message to the map's root
 * object. Setters such as mfSetQuestCount store a value and raise mtIsUpdate; update() then
 * redraws through UpdateDisp, but only in MAP_MAIN, so a change under way isn't drawn over.
 * SetState starts a change, beginChange picks a scale or colour animation by the node's display
 * type, and StateQaaEnd goes back to MAP_MAIN and calls the caller's callback. The node must be
 * set before such a change starts, because beginChange reads it without a test.
 */
#include "game/hub/src_spot_base_prefab.h"
#include "engine/core/world.h"
#include "engine/scene/tween.h"
#include "engine/view/button.h"
#include "engine/view/collider.h"
#include "game/assets/asset_data.h"
#include "game/common/format_text.h"
#include "game/common/ui/easing_object.h"
#include "game/common/ui/ui_scale_same.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/localization_manager.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/own_look.h"

namespace game {
FIELDS(SrcSpotBasePrefab, mcSpotSprite, mcSpotNextSp, mSpotNameLabel, mNoticeNumberPrefab, loopIcon, mQaaDispEffObj,
       loopLastTime)
CALLABLE(SrcSpotBasePrefab, cbfBtn_Click)
using DispType = MapControl::SpotInfo::DispType;
using Flag = SpotEntity::Flag;

std::string SrcSpotBasePrefab::GetGobjName(int32_t id) { return formatText("Spot_{0:D2}", id); }
GameObject& SrcSpotBasePrefab::build() {
    takeLook(gameObject(), "Hub/MapSpotLook");
    gameObject().ensure<Widget>(); // it fades as a whole
    // A source that is already set wins; the default fills in only an empty one.
    if (mNoticeNumberPrefab.source.empty()) mNoticeNumberPrefab.source = "Hub/QuestCount";
    auto& button = gameObject().ensure<Button>();
    button.target = this;
    button.operation = "cbfBtn_Click";
    return gameObject();
}

// ---- drawing
void SrcSpotBasePrefab::SetSpotUI(const MapAtlases& atlases, Sprite* sprite, const Ref<SpotEntity>& spotEnt) {
    SetSpotUIWithOffsetY(atlases, sprite, spotEnt, DEFAULT_INNER_CONTENTS_OFS_Y);
}
void SrcSpotBasePrefab::SetSpotUIWithOffsetY(const MapAtlases& atlases, Sprite* sprite, const Ref<SpotEntity>& spotEnt,
                                             float innerOfsY) {
    drawSpot(atlases, sprite, spotEnt, spotEnt->GetPrioredImgId(), innerOfsY);
}
// Shows the picture as a sprite if an atlas holds its name, otherwise as an effect object below
// the sprite. Image 12 is looked for as "spot_000012" in the atlases, then as "MapSpotEffect_12"
// on the terminal map. An id below 1 leaves the place without a picture.
void SrcSpotBasePrefab::drawSpot(const MapAtlases& atlases, Sprite* sprite, const Ref<SpotEntity>& spotEnt,
                                 int32_t imageId, float innerOfsY) {
    // An effect from an earlier call hangs here as a child; if it stayed, redraws would pile them
    // up.
    for (auto child : sprite->gameObject().children()) destroy(child);
    sprite->isEnabled(false); // it may have shown another place
    if (imageId < 1) return;
    auto name = formatText("spot_{0:D6}", imageId);
    auto atlas = atlasHolding(atlases, name);
    sprite->isEnabled(atlas);
    auto& picture = sprite->gameObject();
    // imageOfsY is negated before the inner offset is added: 10 with the default -32 gives y =
    // -42.
    picture.localPosition({spotEnt->imageOfsX, float(-spotEnt->imageOfsY) + innerOfsY, 0});
    if (atlas) {
        sprite->atlas(atlas);
        sprite->spriteName(name);
        sprite->makePixelPerfect();
    } else { // a moving one
        auto hub = TerminalSceneComponent::Instance();
        auto effect = hub ? hub->TerminalMap()->GetMapObject(formatText(SPOT_EFFECT_NAME, imageId)) : nullptr;
        if (auto made = createOnMap(effect, &picture)) made->localPosition({});
    }
}
// Call it after drawSpot, which moves the sprite and turns it on or off. Width and height each
// take the larger of the object's own size and the sprite's: 60x60 and 50x120 give 60x120. With
// the sprite off, as for an effect, the object's own size counts alone.
void SrcSpotBasePrefab::takeTouchesWhereSeen() { // a tower is higher than a tent
    auto& touch = gameObject().ensure<Collider>();
    touch.center(mcSpotSprite->gameObject().localPosition());
    touch.size(Vec3(glm::max(gameObject().size, mcSpotSprite->isEnabled() ? mcSpotSprite->size() : Vec2()), 0));
}
void SrcSpotBasePrefab::SetSpotNameUI(const MapAtlases& atlases, Sprite* plate, Label* label, const std::string& name) {
    static const std::string plateName = "img_spotname_bg";
    label->text(name);
    if (!plate) return;
    if (auto atlas = atlasHolding(atlases, plateName)) {
        plate->atlas(atlas);
        plate->spriteName(plateName);
    }
    // The text must be set before this, since the plate follows the label: a text 100 wide gets a
    // plate of 150.
    plate->width(std::max(label->width() + SPOT_NAME_BG_W_OFS, SPOT_NAME_BG_W_MIN));
}

// ---- what the map tells it
void SrcSpotBasePrefab::mfSetCommopn(GameObject* rootObject) {
    mcRootGobjP = rootObject;
    mtIsUpdate = true;
}
void SrcSpotBasePrefab::mfSetSpotID(int32_t id) {
    miSpotID = id;
    mtIsUpdate = true;
}
void SrcSpotBasePrefab::mfSetQuestCount(int32_t count) {
    miQuestCount = count;
    mtIsUpdate = true;
}
void SrcSpotBasePrefab::SetFreeQuestCount(int32_t count) {
    freeQuestCount = count;
    mtIsUpdate = true;
}
void SrcSpotBasePrefab::mfSetAtlas(const MapAtlases& list) {
    atlases = list;
    mtIsUpdate = true;
}
// The offsets wait here until updateName applies them at the next redraw; an ofsY of 10 is kept as
// -22.
void SrcSpotBasePrefab::mfSetSpotName(const std::string& name, int32_t ofsX, int32_t ofsY) {
    mSpotNameStr = name;
    mSpotNameOfsX = float(ofsX);
    mSpotNameOfsY = float(ofsY) + DEFAULT_INNER_CONTENTS_OFS_Y;
    mtIsUpdate = true;
}
// Makes the badge at first use and keeps it. mfSetPositions and UpdateDisp can each be the first
// to ask, so neither needs the other to have run.
NoticeNumberComponent& SrcSpotBasePrefab::badge() {
    if (!mNoticeNumber)
        mNoticeNumber = createOnMap(&mNoticeNumberPrefab.seed(*this), &gameObject())->get<NoticeNumberComponent>();
    return *mNoticeNumber;
}
// These offsets take effect at once, unlike those of the name. An nOfsY of 10 puts the marker's
// holder at 100 + 10 - 32 = 78.
void SrcSpotBasePrefab::mfSetPositions(int32_t qOfsX, int32_t qOfsY, int32_t nOfsX, int32_t nOfsY) {
    badge().gameObject().localPosition({qOfsX, float(qOfsY) + DEFAULT_INNER_CONTENTS_OFS_Y, 0});
    mcSpotNextSp->gameObject().parent()->localPosition(
        {nOfsX, DEFAULT_NEXT_POS_Y + float(nOfsY) + DEFAULT_INNER_CONTENTS_OFS_Y, 0});
    mtIsUpdate = true;
}
// All three channels get the same value, so GetContrast can read it back from the picture's red
// alone; the colour animation starts from there.
void SrcSpotBasePrefab::SetContrast(float value) {
    Colour colour{value, value, value, 1};
    mcSpotSprite->colour(colour);
    mSpotNameLabel->colour(colour);
    if (auto plate = mSpotNameLabel->gameObject().parent()->get<Sprite>()) plate->colour(colour);
}
void SrcSpotBasePrefab::SetTouchType(TouchType type) {
    if (mMapCtrl_SpotInfo) mMapCtrl_SpotInfo->SetTouchType(type);
    SetTouchType();
}
// The colliders depend on the button as well, so they are set again from the last wish kept in
// mIsColliderOn.
void SrcSpotBasePrefab::SetTouchType() {
    get<Button>()->isEnabled(mMapCtrl_SpotInfo && mMapCtrl_SpotInfo->GetTouchType() == TouchType::Enable);
    SetBtnColliderEnable(mIsColliderOn);
}
void SrcSpotBasePrefab::SetBtnColliderEnable(bool enable) {
    // The wish is kept even while the button is off, so that a later SetTouchType can bring the
    // colliders back.
    mIsColliderOn = enable;
    bool isOn = enable && get<Button>()->isEnabled();
    for (auto part : gameObject().allBelow<Collider>()) part->isEnabled(isOn); // itself and its name
}
bool SrcSpotBasePrefab::IsBtnColliderEnable() const { return get<Collider>()->isEnabled(); }
void SrcSpotBasePrefab::SetUISacleSameCamera(Camera* camera) {
    mSpotNameLabel->gameObject().parent()->ensure<UIScaleSame>().SetCamera(camera);
}
void SrcSpotBasePrefab::SetSpotUIwithImgId(int32_t imgId) {
    auto spotEnt = row();
    if (!spotEnt) return;
    drawSpot(atlases, mcSpotSprite, spotEnt, imgId, DEFAULT_INNER_CONTENTS_OFS_Y);
    takeTouchesWhereSeen();
    // The next SetState(MAP_MAIN) uses this up and asks for no redraw; otherwise the prioritised
    // picture would return as soon as QAA_CHANGE ends. A setter that raises mtIsUpdate still
    // brings a redraw.
    mRequestDontUpdateDisp = true;
}

void SrcSpotBasePrefab::UpdateDisp(bool isForce) {
    auto spotEnt = row();
    // Without a row mtIsUpdate stays raised, so the redraw is made up for once there is one. A row
    // also proves that the node exists, which the lines below rely on.
    if ((!mtIsUpdate && !isForce) || !spotEnt) return;
    auto& node = *mMapCtrl_SpotInfo;
    bool isNormal = node.GetDispType() == DispType::Normal;
    SetSpotUI(atlases, mcSpotSprite, spotEnt);
    takeTouchesWhereSeen();
    updateName(spotEnt);
    // A forced redraw during a change leaves the number as it was.
    if (mState == STATE::MAP_MAIN) badge().SetNumber(isNormal ? miQuestCount : 0); // at 0 it hides
    mcSpotNextSp->gameObject().parent()->isActive(node.IsNextDisp());
    auto plate = mSpotNameLabel->gameObject().parent()->get<Widget>();
    if (loopIcon) {
        loopIcon->isActive(node.GetFreeQuestCount() > 0);
        // updateName has to run first, because it sets the plate's width. A plate of 150 puts the
        // icon at x = 75 - 26 = 49.
        float half = plate ? plate->size().x / 2 : 0;
        loopIcon->localPosition({half + SPOT_LOOP_ICON_X_OFFSET, SPOT_LOOP_ICON_Y_OFFSET, 0});
    }
    if (loopLastTime) {
        loopLastTime->gameObject().isActive(node.GetSpotID() == TerminalPramsManager::LastPlayedFreeQuestSpotId);
        loopLastTime->text(text("SPOT_FREE_QUEST_LAST_TIME"));
    }
    mtIsUpdate = false;
}
void SrcSpotBasePrefab::updateName(const Ref<SpotEntity>& spotEnt) {
    auto plate = mSpotNameLabel->gameObject().parent();
    auto holder = plate->parent();
    auto type = mMapCtrl_SpotInfo->GetDispType();
    // A Normal place shows its name unless HIDE_NAME is set, a Gray one only with
    // INACTIVE_DISPLAY_NAME, and any other type not at all.
    holder->isActive((type == DispType::Normal && !spotEnt->HasFlag(Flag::HIDE_NAME)) ||
                     (type == DispType::Gray && spotEnt->HasFlag(Flag::INACTIVE_DISPLAY_NAME)));
    holder->localPosition({mSpotNameOfsX, mSpotNameOfsY, holder->localPosition().z});
    SetSpotNameUI(atlases, plate->get<Sprite>(), mSpotNameLabel, mSpotNameStr);
}

// ---- taps
void SrcSpotBasePrefab::SelectSpot(bool isPlaySe) {
    if (!mcRootGobjP || !mMapCtrl_SpotInfo) return;
    auto now = world().clock.realTime;
    // clickTime is shared by all places, so a tap on a second place 0.2 s later is dropped too.
    // Dropped taps don't move it: of taps at 1.0, 1.2 and 1.4 the third counts again. A clock that
    // is behind clickTime lets the tap through instead of blocking until it catches up.
    if (now - clickTime <= CLICK_DISABLE_INTERVAL_TIME && now >= clickTime) return;
    clickTime = now;
    auto type = mMapCtrl_SpotInfo->GetDispType();
    if (type == DispType::Normal) {
        // Stored before the message goes out, so that its receiver can already read the chosen
        // place.
        TerminalPramsManager::SpotId = mfGetSpotID();
        if (isPlaySe) TerminalPramsManager::PlaySE_Decide();
        mcRootGobjP->send("smfSpotBtn_Click", {Arg(&gameObject())});
    } else if (type == DispType::Gray) {
        auto spotEnt = row();
        auto ui = CommonUI::Instance();
        // A grey place without a message ignores the tap, without a sound.
        if (!ui || !spotEnt || spotEnt->closedMessage.empty()) return;
        ui->OpenNotificationDialog("", spotEnt->closedMessage, nullptr, {.canMaskTouchClose = true});
        if (isPlaySe) TerminalPramsManager::PlaySE_Decide();
    }
}

// ---- changes of its look
void SrcSpotBasePrefab::update() {
    if (mState == STATE::MAP_MAIN) UpdateDisp(false);
}
void SrcSpotBasePrefab::SetState(STATE state, Callback endAct) {
    // Callback and state are both set before beginChange, which may call StateQaaEnd at once. The
    // callback of a change still running is replaced without being called.
    mStateEndAct = std::move(endAct);
    mState = state;
    if (state == STATE::MAP_MAIN) {
        if (!std::exchange(mRequestDontUpdateDisp, false)) mtIsUpdate = true;
    } else if (state != STATE::NONE) {
        beginChange(state);
    }
}
void SrcSpotBasePrefab::StateQaaEnd() {
    // Taken out first because SetState overwrites it, and called last so that it can start the
    // next change itself.
    auto end = std::exchange(mStateEndAct, {});
    SetState(STATE::MAP_MAIN, {});
    Call(end);
}
// Reads the type the node has when the change starts, so the node must not be switched before. For
// QAA_DISP a None place grows from 0 to 1, a Gray one brightens to 1 and a Normal one is there
// already and ends at once.
void SrcSpotBasePrefab::beginChange(STATE state) {
    auto type = mMapCtrl_SpotInfo->GetDispType();
    auto end = [this] { StateQaaEnd(); };
    bool isHidden = type == DispType::None;
    switch (state) {
    case STATE::QAA_HIDE: return isHidden ? end() : scaleThen(false, end);
    case STATE::QAA_GRAY:
        if (type == DispType::Gray) return end();
        if (type == DispType::Normal) return SetQaaColorAnim(false);
        // Coloured before it grows, so that it comes up grey.
        SetContrast(GRAY);
        return scaleThen(true, end);
    case STATE::QAA_DISP:
        SoundManager::playSe("ar2");
        if (isHidden) {
            SetContrast(WHITE);
            scaleThen(true, end);
        } else {
            type == DispType::Gray ? SetQaaColorAnim(true) : end();
        }
        // A Normal place gets the effect too, although its change has already ended. The old
        // effect goes first, so they don't pile up.
        DestroyEffect();
        mParticleSystemObj = createOnMap(mQaaDispEffObj, &gameObject());
        if (mParticleSystemObj) mParticleSystemObj->isActive(true);
        return;
    default: // another picture
        if (isHidden) return end();
        // The picture is swapped at scale 0, between two steps of 0.5 s. spotChangeImgId is read
        // only then, not when the change starts.
        scaleThen(false, [this, end] {
            SetSpotUIwithImgId(spotChangeImgId);
            scaleThen(true, end);
        });
    }
}
void SrcSpotBasePrefab::scaleThen(bool isDisp, Callback next) {
    // Replaces a callback that is still waiting, which is then not called.
    mAfterScaleAnim = std::move(next);
    SetQaaScaleAnim(isDisp);
}
// Showing starts from scale 0 and hiding from 1, whatever the scale is now, so a call halfway
// through makes it jump. With a time of 0 or less the final scale and the callback come before
// this returns.
void SrcSpotBasePrefab::SetQaaScaleAnim(bool isDisp, float time) {
    if (time <= 0) {
        // A tween left running would overwrite the scale set below.
        if (auto running = get<ScaleTween>()) running->isEnabled(false);
        gameObject().localScale(Vec3(isDisp ? 1 : 0));
        return AtScaleAnimEnd();
    }
    gameObject().localScale(Vec3(isDisp ? 0 : 1));
    auto& tween = ScaleTween::begin(gameObject(), time, Vec3(isDisp ? 1 : 0));
    tween.ease = Ease::OutSine;
    tween.onFinished.set([this] { AtScaleAnimEnd(); });
}
void SrcSpotBasePrefab::AtScaleAnimEnd() { callOnce(mAfterScaleAnim); }
// Unlike the scale animation, this one goes to StateQaaEnd by itself, also when called directly:
// the state becomes MAP_MAIN and a waiting mStateEndAct runs.
void SrcSpotBasePrefab::SetQaaColorAnim(bool isActive, float time) {
    float to = isActive ? WHITE : GRAY;
    auto end = [this, to] {
        SetContrast(to);
        StateQaaEnd();
    };
    if (time <= 0) return end();
    auto& easing = gameObject().ensure<EasingObject>();
    // Starting from the present contrast lets a fade turn round midway without a jump.
    easing.Play(
        GetContrast(), to, time, [this, &easing] { SetContrast(easing.Now()); }, end, 0, Easing::TYPE::EXPONENTIAL_OUT);
}
void SrcSpotBasePrefab::DestroyEffect() {
    destroy(mParticleSystemObj);
    mParticleSystemObj = nullptr;
}
}
