/*
 * Runs an effect by its times and puts texts, pictures or a figure into it; a second component
 * changes its size, colour, pace and direction. Time counts from OnSpawn, so an object that is
 * used again starts over. After endtime the actor's buff is shown and the particles stop, and
 * after losttime the object goes back to the spawner or is destroyed.
 */
#include "game/effect/effect_component.h"
#include "game/assets/spawner.h"
#include "game/assets/stand_figure_manager.h"
#include "game/figure/stand_figure_r.h"

namespace game {
FIELDS(EffectComponent, endtime, losttime, uieffect, loop, deleteInstantly, label, texture, filename)
CALLABLE(EffectComponent, setLabel, setTexture, OnSpawn)
FIELDS(EffectLook, colour, size, pace, comesFromAcross, atlas)

// ---- what it shows
void EffectComponent::setLabel(const std::string& text) {
    if (label) label->text(text);
}
void EffectComponent::setTexture(const std::string& path) {
    if (texture) texture->mainTexture(Texture::load(path));
}
void EffectComponent::EndLoadAsset(const Ref<AssetData>& loadData) {
    // Without loaded data the picture is cleared rather than left as it was.
    if (texture) texture->mainTexture(loadData ? loadData->GetObject<Texture>(filename) : nullptr);
}
GameObject* EffectComponent::figurePlace() {
    auto place = gameObject().find("Texture");
    // The place's own picture is switched off, as the figure appears there instead.
    if (auto picture = place ? place->get<TextureWidget>() : nullptr) picture->isEnabled(false);
    return place;
}
void EffectComponent::placeFigure(UIStandFigureR* figure) {
    myStandFigure = figure;
    if (!figure) return;
    auto& o = figure->gameObject();
    o.localPosition({-280, 475, 0});
    o.localRotation({1, 0, 0, 0});
    o.localScale({1, 1, 1});
    figure->SetDepth(200);
}
void EffectComponent::setFigure(int32_t svtId, int32_t limit, Callback callback) {
    auto place = figurePlace();
    // The figure's loader and the last line here may both answer. They share one callback, so it
    // runs once, even when no figure could be made.
    auto loaded = std::make_shared<Callback>(std::move(callback));
    auto answer = [loaded] { callOnce(*loaded); };
    auto made = place ? StandFigureManager::CreateRenderPrefab(
                            place, svtId, limit, ServantScriptEntity::OffsetKind::BATTLE, Face::Type::CRY, 0, answer)
                      : nullptr;
    placeFigure(made);
    if (!made) answer();
}
void EffectComponent::replaceFigure(GameObject& figure) {
    auto moved = figure.get<UIStandFigureR>();
    if (!moved) return;
    // Without a place the figure keeps its parent but is still moved and remembered.
    if (auto place = figurePlace()) figure.parent(place);
    placeFigure(moved);
}

// ---- its life
void EffectComponent::SetBattleActor(GameObject& actor, int32_t buffIconId) {
    battleActor = &actor;
    effectBuffIconId = buffIconId;
    // Only reserves the icon; StartActorBuffEffect later activates it with the same id.
    actor.send("AddReservedEffectBuffIconId", {buffIconId});
}
void EffectComponent::StartActorBuffEffect() {
    // update() comes here in every frame after endtime, and letting go of the actor makes it send
    // once.
    if (auto actor = std::exchange(battleActor, nullptr)) actor->send("ActiveReservedBuffEffect", {effectBuffIconId});
}
void EffectComponent::OnSpawn() { totaltime = 0; }
void EffectComponent::update() {
    if (loop) return;
    totaltime += float(world().clock.delta);
    if (totaltime < endtime) return;
    // Comes before the check for the end, so the buff is shown even if one long frame passes both
    // times. With an endtime of 1 and a losttime of 0.5 the particles stop at 1 and the object
    // goes after 1.5.
    StartActorBuffEffect();
    if (totaltime > endtime + losttime) {
        if (auto spawner = Spawner::Instance())
            spawner->Despawn(&gameObject(), true);
        else
            destroy(&gameObject());
        return;
    }
    for (auto particles : gameObject().allBelow<ParticleSystem>()) particles->stop(false);
}

void EffectLook::enable() {
    if (!comesFromAcross) return;
    bool isRight = gameObject().position().x > 0;
    for (auto child : gameObject().children()) {
        // Works from the absolute value, so enabling it again doesn't turn it back. An x of
        // exactly 0 counts as left.
        auto scale = child->localScale();
        child->localScale({isRight ? -std::abs(scale.x) : std::abs(scale.x), scale.y, scale.z});
    }
}
// Multiplies what is there, so it must run once per object. With a size of 2 a child at 10 moves
// to 20 and doubles its scale; what lies deeper follows its parent.
void EffectLook::wake() {
    for (auto child : gameObject().children()) {
        child->localPosition(child->localPosition() * size);
        child->localScale(child->localScale() * size);
    }
    for (auto particles : gameObject().allBelow<ParticleSystem>()) {
        particles->startColour *= colour;
        particles->endColour *= colour;
        particles->simulationSpeed *= pace;
    }
    for (auto picture : gameObject().allBelow<SpriteRenderer>()) picture->colour(picture->colour() * colour);
}
}
