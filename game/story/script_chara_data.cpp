/*
 * Creates and steers one stage figure through a widget chosen by its kind. Loading and changing
 * set a state that the widget's callback turns back to IDLE, while the remaining questions go to
 * the widget or to the effect managers. Face and default depth are remembered here, so that later
 * calls can use them again. After Destroy the widget is gone: the effect queries and stops allow
 * for that, but calls through widget() do not.
 */
#include "game/story/script_chara_data.h"
#include "game/effect/common_effect_manager.h"
#include "game/effect/program_effect_manager.h"

namespace game {
Vec3 ScriptPosition::GetPosition(int32_t index) {
    static constexpr float places[] = {-256, 0, 256, -438, -512, 438, 512};
    return {places[index < 0 || index > 6 ? 0 : index], 0, 0};
}

ScriptCharaData::ScriptCharaData(Kind kind, Text name, Text imageName, GameObject& parent) : kind(kind), name(name) {
    // In the order of Kind, whose value is the index; a new kind needs its entry at the same
    // position.
    static constexpr const char* heads[] = {"Figure", "Equip", "Image", "VerticalImage", "HorizontalImage"};
    auto& object = parent.addChild(heads[size_t(kind)] + name);
    object.layer(parent.layer());
    switch (kind) {
    case Kind::FIGURE: chara = &object.add<UIScriptFigure>(); break;
    case Kind::EQUIP: chara = &object.add<UIScriptEquip>(); break;
    case Kind::IMAGE: chara = &object.add<UIScriptImage>(); break;
    case Kind::VERTICAL_IMAGE: chara = &object.add<UIScriptVerticalImage>(); break;
    case Kind::HORIZONTAL_IMAGE: chara = &object.add<UIScriptHorizontalImage>(); break;
    }
    // Repeated now that the component exists, so that objects it may have added below get the
    // parent's layer too.
    object.layerOfAll(parent.layer());
    SetCharacter(imageName);
    SetDepth(0);
}
// May be called more than once, as the destructor does after an explicit call: the cleared pointer
// prevents a second removal.
void ScriptCharaData::Destroy() {
    if (chara) destroy(&chara->gameObject());
    chara = nullptr;
    state = State::DESTROY;
}
void ScriptCharaData::SetCharacter(Text imageName) {
    // Set before the call, because a callback that runs at once would otherwise have its IDLE
    // overwritten by LOAD.
    state = State::LOAD;
    widget().SetCharacter(imageName, Face::Type(faceType), [this] { state = State::IDLE; }); // the widget goes first
}
void ScriptCharaData::ChangeCharacter(Text changeKind, float speed, Text imageName, int32_t type) {
    // Kept for the next SetCharacter, which loads its image with this face.
    faceType = type;
    state = State::MOVE;
    widget().ChangeCharacter(changeKind, speed, imageName, Face::Type(type), [this] { state = State::IDLE; });
}
void ScriptCharaData::SetFace(int32_t type, float fadeTime) {
    faceType = type;
    widget().SetFace(Face::Type(type), fadeTime);
}
void ScriptCharaData::SetDepth(int32_t d) {
    // Remembered apart from the widget's depth, so RecoverDepth can undo the 9 of SetTalkDepth.
    defaultDepth = d;
    RecoverDepth();
}
float ScriptCharaData::GetDepthPos() const {
    auto parent = widget().gameObject().parent();
    // With the parent at z 2 and a widget depth of 9 this is 11; without a parent it is 9.
    return (parent ? parent->localPosition().z : 0) + widget().GetDepth();
}
void ScriptCharaData::MoveAlpha(float duration, float alpha, bool isWaitTalk) {
    isWaitTalkMoveAlpha = isWaitTalk;
    widget().MoveAlpha(duration, alpha);
}
void ScriptCharaData::MoveAlphaSpeed(float speed, float alpha, bool isWaitTalk) {
    isWaitTalkMoveAlpha = isWaitTalk;
    widget().MoveAlphaSpeed(speed, alpha);
}

// ---- what runs
bool ScriptCharaData::IsEffect(Text n) const { return chara && CommonEffectManager::IsBusy(chara->baseEffect, n); }
bool ScriptCharaData::IsEffectStart(Text n) const {
    // A missing widget counts as started here but as not running in IsEffect, so neither question
    // keeps a caller waiting for a figure that is gone.
    return !chara || CommonEffectManager::IsStart(chara->baseEffect, n);
}
bool ScriptCharaData::IsBackEffect(Text n) const {
    return chara && CommonEffectManager::IsBusy(chara->baseEffectBack, n);
}
bool ScriptCharaData::IsBackEffectStart(Text n) const {
    return !chara || CommonEffectManager::IsStart(chara->baseEffectBack, n);
}
bool ScriptCharaData::IsSpecialEffect(Text n) const {
    return chara && ProgramEffectManager::IsBusy(chara->baseSpecialEffect, n);
}
bool ScriptCharaData::IsSpecialEffectStart(Text n) const {
    return !chara || ProgramEffectManager::IsStart(chara->baseSpecialEffect, n);
}
bool ScriptCharaData::StopEffect(bool isSkip) {
    // True without a widget, as there is nothing left to stop; the empty name covers every effect.
    return !chara || CommonEffectManager::Stop(chara->baseEffect, {}, isSkip);
}
bool ScriptCharaData::StopBackEffect(bool isSkip) {
    return !chara || CommonEffectManager::Stop(chara->baseEffectBack, {}, isSkip);
}
void ScriptCharaData::StopSpecialEffect() {
    if (chara) ProgramEffectManager::Stop(chara->baseSpecialEffect);
}
}
