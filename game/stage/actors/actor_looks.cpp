/*
 * Controls how an actor's model and its ground shadow look. takeLooks has to follow a change of
 * model: it gathers the skinned renderers, applies the shadow or chocolate look and sets the
 * shadow up again. The colour methods then paint through that list of renderers, which parts can
 * join and leave. The flat shadow is a sprite on the child "Shadow", and a special one is an
 * effect hung below the same child, so hiding the child hides both. update moves the model along
 * while a shake runs.
 */
#include "game/stage/actors/actor_looks.h"
#include "engine/view/particles.h"
#include "engine/view/renderer.h"
#include "game/common/kinds/event_kinds.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/battle_bg.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/stage/actors/actor_auras.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/field/battle_performance_bg.h"

namespace game {
FIELDS(ActorLooks)
CALLABLE(ActorLooks, SetMainColor, SetAddColor, ShakePosition, invisibleSvtModel)

BattleActorControl& ActorLooks::actor() const { return *get<BattleActorControl>(); }
void ActorLooks::takeLooks() {
    // The old list belongs to the former model. Its renderers would otherwise stay in front, where
    // the getters read their colour.
    rendererArrayList.clear();
    AddChildNodesRenderer(actor().actorObject());
    // A combatant with an appearance id keeps the look that its model came with.
    if (!actor().BattleSvtData()->isAppearanceId()) SetDispServant(isShadowServant(), isChocoServant());
    UpdateShadow();
}
void ActorLooks::release() { rendererArrayList.clear(); }

// ---- the shadow
namespace {
struct ShadowPlace {
    Vec3 scale, position, specialScale;
};
// By the size that a combatant has in battle.
constexpr Vec3 FEET{0, 0.03f, -0.2f};
// The index is the battle size, from 0 to 11, and each row holds the flat scale, the position and
// the scale for a special shadow. Size 0 shrinks the shadow to nothing. A further size needs a row
// here and a larger count.
constexpr std::array<ShadowPlace, 12> SHADOWS{{{Vec3(0), Vec3(0), Vec3(0)},
                                               {{1.2f, 1.2f, 1}, FEET, Vec3(1.2f)},
                                               {{2, 3, 1}, FEET, Vec3(2)},
                                               {{2.2f, 3.3f, 1}, FEET, Vec3(3)},
                                               {{2.3f, 3.45f, 1}, FEET, Vec3(3.45f)},
                                               {{2.5f, 3.75f, 1}, FEET, Vec3(3.75f)},
                                               {{25, 15, 1}, {3.76f, 0.13f, -2.48f}, Vec3(25)},
                                               {{5, 4, 1}, {0.85f, 0.19f, -0.12f}, Vec3(5)},
                                               {{5, 3.75f, 1}, FEET, Vec3(5)},
                                               {{7.5f, 3.75f, 1}, FEET, Vec3(7.5f)},
                                               {{6, 3.5f, 1}, {-0.6f, 0.03f, -0.2f}, {6, 3.5f, 1}},
                                               {{8, 9.5f, 1}, {0, 0.03f, -1}, {8, 9.5f, 1}}}};
}
static SpriteRenderer* flatShadow(GameObject* shadow) { return shadow ? shadow->get<SpriteRenderer>() : nullptr; }

void ActorLooks::UpdateShadow() {
    auto perf = actor().performance();
    // Returns quietly as long as the stage, its data or the combatant isn't there yet, so it may
    // be called early.
    if (!perf || !perf->data || !actor().BattleSvtData()) return;
    ChangeShadowTexture(table<BattleBgMaster>().GetBgShadowImageId(perf->CurrentGroundNo, perf->CurrentGroundType));
    SetShadowColor(perf->data->getGroundShadowColor());
    // Has to come before SetShadowSize, which chooses the scale by whether a special shadow is
    // active.
    if (int32_t effect = perf->data->getSpecialShadowEffectId(); effect > 0) changeSpecialShadow(effect);
    auto off = orEmpty(perf->data->GetShadowOffSvtIds());
    bool isOff = std::ranges::find(off, actor().getActorSvtId()) != off.end();
    if (ShadowObj() && isOff) ShadowObj()->isActive(false);
    SetShadowSize(actor().BattleSvtData()->BattleSize());
}
void ActorLooks::ChangeShadowTexture(int32_t shadowId) {
    auto shadow = flatShadow(ShadowObj());
    if (!shadow) return;
    auto ground = actor().performance()->bgPerf;
    Ptr<Texture> texture = ground ? ground->GetShadowTexture(shadowId) : nullptr;
    // The ground's own texture comes first, then the one with this id, then shadow_1. The first
    // that is found stays, and if there is none the shadow keeps what it has.
    for (auto path : {"Battle/Textures/shadow_" + std::to_string(shadowId), std::string("Battle/Textures/shadow_1")}) {
        if (!texture) texture = Texture::load(path);
    }
    if (!texture) return;
    shadow->texture(texture);
    // With as many pixels to the unit as the texture is wide, the sprite is one unit wide whatever
    // its resolution, and the scales in SHADOWS give its width directly. The 1 keeps a width of 0
    // from becoming the divisor.
    shadow->pixelsPerUnit(float(std::max(texture->width(), 1)));
}
void ActorLooks::SetShadowColor(Colour colour) {
    if (colour == Colour(0)) colour = actor().performance()->data->getGroundShadowColor();
    if (auto shadow = flatShadow(ShadowObj())) shadow->colour(colour);
}
void ActorLooks::ChangeShadowColor(Colour colour, float) {
    bool isGrounds = colour == Colour(0);
    // For any colour but the ground's only the alpha counts: red at 0.5 gives white at 0.5.
    SetShadowColor(isGrounds ? colour : Colour(1, 1, 1, colour.a));
    if (!specialShadowObj) return;
    for (auto renderer : specialShadowObj->allBelow<Renderer>()) {
        bool isParticles = dynamic_cast<ParticleSystem*>(renderer);
        // At alpha 0 the particles are switched off as objects, while other renderers stay active
        // and are just transparent. Any alpha above 0, or the ground's colour, brings the
        // particles back.
        renderer->gameObject().isActive(isGrounds || colour.a > 0 || !isParticles);
        if (auto material = renderer->material()) material->colour(isGrounds ? Colour(1) : Colour(1, 1, 1, colour.a));
    }
}
void ActorLooks::SetShadowSize(int32_t battleSize) {
    // A size outside the table leaves the shadow as it was. Size 3, for example, gives the flat
    // one 2.2 by 3.3 and a special one 3 each way.
    if (!ShadowObj() || battleSize < 0 || size_t(battleSize) >= SHADOWS.size()) return;
    auto& place = SHADOWS[size_t(battleSize)];
    bool isSpecial = specialShadowObj && specialShadowObj->isActive();
    ShadowObj()->localScale(isSpecial ? place.specialScale : place.scale);
    ShadowObj()->localPosition(place.position);
}
void ActorLooks::changeSpecialShadow(int32_t effectId) {
    // A special shadow that exists is kept, even if another effect is asked for.
    if (!ShadowObj() || specialShadowObj) return;
    // Switches off the sprite and not its object, because the special shadow hangs below that
    // object and would vanish with it.
    if (auto shadow = flatShadow(ShadowObj())) shadow->isEnabled(false);
    specialShadowObj = BattleEffectUtility::loadEffectToNode(ShadowObj(), effectId, &gameObject(),
                                                             actor().getActorSvtId(), actor().getLimitCount());
    if (!specialShadowObj) return;
    ResetTransform(specialShadowObj);
    specialShadowObj->isActive(true);
}
void ActorLooks::changeShadowType(bool isNormal) {
    auto shadow = flatShadow(ShadowObj());
    // Does nothing unless both kinds are there, so an actor never loses its one shadow. After it
    // exactly one of them is switched on.
    if (!shadow || !specialShadowObj) return;
    shadow->isEnabled(isNormal);
    specialShadowObj->isActive(!isNormal);
}

// ---- its colours
void ActorLooks::AddChildNodesRenderer(GameObject* obj) {
    for (auto renderer : obj ? obj->allBelow<SkinnedMeshRenderer>(false) : std::vector<SkinnedMeshRenderer*>()) {
        auto isKnown = [&](auto& known) { return known.get() == renderer; };
        // A part that is added twice is listed once, so one removal is enough.
        if (std::ranges::none_of(rendererArrayList, isKnown)) rendererArrayList.emplace_back(renderer);
    }
}
void ActorLooks::RemoveChildNodesRenderer(GameObject* obj) {
    // Looks for the renderers below obj, so it has to be called while the part still has them.
    for (auto renderer : obj ? obj->allBelow<SkinnedMeshRenderer>(false) : std::vector<SkinnedMeshRenderer*>())
        std::erase_if(rendererArrayList, [&](auto& known) { return known.get() == renderer; });
}
static Colour colourOf(const std::vector<Ptr<Renderer>>& renderers, const char* property, Colour otherwise) {
    // The first renderer speaks for them all, as paint gives each the same colour. Without one, or
    // without a material, the caller's neutral value is returned: white to multiply, 0 to add.
    auto material = renderers.empty() || !renderers[0] ? nullptr : renderers[0]->material();
    return material ? material->colour(property) : otherwise;
}
Colour ActorLooks::GetMainColor() const { return colourOf(rendererArrayList, "_Color", Colour(1)); }
Colour ActorLooks::GetAddColor() const { return colourOf(rendererArrayList, "_AddColor", Colour(0)); }
void ActorLooks::paint(const char* property, Colour colour) {
    for (auto& renderer : rendererArrayList) {
        if (!renderer) continue;
        for (auto& material : renderer->materials()) {
            if (material) material->colour(property, colour);
        }
    }
}
void ActorLooks::SetMainColor(Colour col) { paint("_Color", col); }
void ActorLooks::SetAddColor(Colour col) { paint("_AddColor", col); }
void ActorLooks::SetMaterialColor(Colour fadeColour, float alpha) {
    // The look is set back first because the colour below is read from the material. Otherwise
    // calls would pile up: two at alpha 0.5 would take white to 0.5 and then to 0.25.
    actor().BattleSvtData()->isAppearanceId() ? SetMaterialWhite()
                                              : SetDispServant(isShadowServant(), isChocoServant());
    for (auto renderer : gameObject().allBelow<SkinnedMeshRenderer>(false)) { // each part keeps a colour of its own
        auto first = renderer->material();
        // Read once before the loop, so that the materials of a renderer all start from its first
        // one and not from a colour that was just mixed.
        auto base = first ? first->colour("_Color") : Colour(1);
        for (auto& material : renderer->materials()) {
            if (!material) continue;
            // Fades from the base to the colour by multiplying and adding. White with red at alpha
            // 0.25 gets 0.75 in each channel and 0.25 more in red; at 1 nothing but the colour is
            // left.
            material->colour("_Color", {(1 - alpha) * Vec3(base), 1});
            material->colour("_AddColor", {alpha * Vec3(fadeColour), 0});
        }
    }
}

// ---- the rest
bool ActorLooks::isShadowServant() const {
    auto& combatant = actor().BattleSvtData();
    return combatant && DisplayType::Type::SHADOW == combatant->displayType;
}
bool ActorLooks::isChocoServant() const {
    auto& combatant = actor().BattleSvtData();
    return combatant && DisplayType::Type::CHOCO == combatant->displayType;
}
void ActorLooks::SetDispServant(bool isShadow, bool isChoco) {
    // The former effect object goes first, so repeated calls don't heap them up. The member is
    // already empty by then and stays so when there is no model.
    destroy(std::exchange(shadowEffectObject, nullptr).get());
    if (auto model = actor().actorObject())
        shadowEffectObject = BattleEffectUtility::ChangeServantView(model, isShadow, isChoco);
}
void ActorLooks::ShakePosition(float range_x, float range_y, float range_z, float tm) {
    shake_.begin({range_x, range_y, range_z}, tm);
}
void ActorLooks::update() {
    // The model is looked up each frame, so a shake that is running goes on with a new one.
    if (auto model = actor().actorObject()) shake_.step(*model);
}
void ActorLooks::invisibleSvtModel(bool hideFlg) {
    if (auto model = actor().actorObject()) model->isActive(!hideFlg);
    if (auto shadow = ShadowObj()) shadow->isActive(!hideFlg);
    // Passed as no treasure device, so hiding stops the lasting effects and leaves their particle
    // objects active. Showing again plays them, unless the combatant died silently.
    if (auto auras = get<ActorAuras>()) auras->LoopEffectParticleSwitch(!hideFlg, false);
}
// Some models scale themselves to nothing; what belongs to their head isn't shown then.
bool ActorLooks::IsVisible() const {
    auto model = actor().actorObject();
    auto checked = orEmpty(table<ConstantStrMaster>().GetValueArray("SHOW_EFFECT_CHECK_SCALE_SVT_IDS"));
    // Servants that aren't on the list count as visible without a look at the model, even while it
    // is hidden.
    if (std::ranges::find(checked, actor().getServantId()) == checked.end()) return true;
    auto head = model && model->isShown() ? actor().node("en_Head") : nullptr;
    // Each axis has to exceed 0.01, so a head scaled to (1, 1, 0.005) isn't visible. Without a
    // shown model or the node the answer is no.
    return head && glm::all(glm::greaterThan(head->localScale(), Vec3(0.01f)));
}
}
