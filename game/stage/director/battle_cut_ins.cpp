/*
 * Puts short pictures before the battlefield in two ways. Cut-ins from effect templates are made
 * on a shared panel, and link() sees to it that only the latest of them can hide that panel when
 * it goes. A treasure device's owner has a stage of his own on it: prepareDeviceCutIn() loads his
 * figure, beginDeviceCutIn() shows and moves it, endDeviceCutIn() hides it, and
 * forgetDeviceCutIn() also destroys it. Colours for that figure are remembered, so they may be set
 * before he is there. Cut-ins of masters also speak the skill's line, and the enemy master's ends
 * the record that plays.
 */
#include "game/stage/director/battle_cut_ins.h"
#include "engine/core/log.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/resources.h"
#include "engine/scene/tween.h"
#include "engine/view/graphics.h"
#include "engine/view/label.h"
#include "engine/view/material.h"
#include "engine/view/renderer.h"
#include "game/assets/master_figure_managers.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/format_text.h"
#include "game/common/kinds/gender.h"
#include "game/effect/common_effect_component.h"
#include "game/effect/effect_component.h"
#include "game/figure/flat_figure.h"
#include "game/figure/stand_figure_m.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/tables/battle/enemy_mst_battle.h"
#include "game/stage/actors/battle_actor_control.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/card_chains.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_pop_ups.h"
#include "game/stage/director/battle_voices.h"
#include "game/stage/effects/battle_panel_event.h"
#include "game/stage/effects/loaded_entry.h"
#include "game/stage/panels/battle_performance_master.h"
#include "game/stage/panels/battle_performance_player.h"
#include "game/stage/panels/battle_performance_status.h"

namespace game {
FIELDS(BattleCutIns, cutinDevice, cutinFigure)
CALLABLE(BattleCutIns, PlayActionStartText, startAddAttackEffect)

void BattleCutIns::start() {
    if (perf().cutinRootTr) perf().cutinRootTr->isActive(false);
    if (cutinDevice) cutinDevice->isActive(false);
    // takeDownloadedCutIn() is the callback of these assets; until it has run, the built-in cut-in
    // serves.
    deviceCutIns.load({"Ultimar/CutIns"}, {});
}
void BattleCutIns::takeDownloadedCutIn() {
    auto seed = deviceCutIns.entry() ? deviceCutIns.entry()->GetObject<GameObject>("StandardCutIn") : nullptr;
    // The exchange is refused while the present cut-in shows, since it would vanish in the middle
    // of its film, and when the new one has no place for a figure.
    if (!seed || !cutinDevice || cutinDevice->isActive() || !seed->find("cutinFigure")) return;
    auto cutIn = createObject(seed, cutinDevice->parent());
    // The member names the new cut-in before the old one is destroyed, so it doesn't point to a
    // destroyed object in between.
    destroy(std::exchange(cutinDevice, cutIn).get());
    cutinFigure = cutIn->find("cutinFigure");
    cutIn->isActive(false);
}

// ---- with a record's beginning
void BattleCutIns::playBattleActionCutIn(const BattleActionData& record) {
    auto& status = *perf().statusPerf;
    // The cases exclude each other in this order: a boost item's skill, an actor of the player, an
    // enemy, and then whoever is on neither side. Only the last gets a big cut-in in the card's
    // colour.
    if (record.isBoostSkill()) {
        if (!record.NoOperation()) status.masterPerf->flashBoostSkillIcon();
        return;
    }
    if (data().isPlayerID(record.actorId)) {
        auto actor = data().getServantData(record.actorId);
        if (record.isTypeTA()) {
            if (actor) actor->updateNpGauge();
            perf().commandPerf->chains().playNobleCardEffect(record.commandattack);
        } else {
            // Without a card there is neither a target to show on the panel nor a flash of the
            // actor's face.
            if (record.commandattack < 0) return;
            status.setTargetParam(data().getServantData(record.targetId));
        }
        if (auto panel = status.GetSvtParamComponent(record.actorId)) panel->playAttackEffect();
        return;
    }
    if (data().isEnemyID(record.actorId)) return;
    auto colours = record.isTypeOrderArts()     ? "bit_ramification04"
                   : record.isTypeOrderBuster() ? "bit_ramification07"
                   : record.isTypeOrderQuick()  ? "bit_ramification01"
                                                : nullptr;
    if (!colours) return;
    perf().commandPerf->chains().playTypeEffect(!record.isTypeOrderArts());
    playActorBigCutIn(colours, {}, true);
}
void BattleCutIns::PlayActionStartText(GameObject* actorObject, const std::string& text) {
    auto actor = actorObject ? actorObject->get<BattleActorControl>() : nullptr;
    if (!actor) return;
    auto label = make<BattleActionData::BuffData>();
    label->popLabel = text;
    room<BattlePopUps>().popBuffLabel(*actor, *label, {}, -1, {}, false);
}
Task BattleCutIns::startAddAttackEffect(GameObject* actorObject) {
    constexpr double AGAIN = 0.6;
    auto actor = actorObject ? actorObject->get<BattleActorControl>() : nullptr;
    if (!actor) co_return;
    // The id is taken before the wait, so the second flash doesn't need the actor to be still
    // there.
    auto uniqueId = actor->uniqueID();
    perf().statusPerf->playerPerf->playAttackEffect(uniqueId);
    co_await seconds(AGAIN);
    perf().statusPerf->playerPerf->playAttackEffect(uniqueId);
}

// ---- on the panel
void BattleCutIns::link(GameObject& cutIn) {
    // Letting go of the older one comes before the new link, so linking the same cut-in twice
    // still leaves it in charge of the panel.
    if (lastCutInPanelEvt) lastCutInPanelEvt->Panel = nullptr; // the older one may go without hiding this one
    lastCutInPanelEvt = &cutIn.ensure<BattlePanelEvent>();
    lastCutInPanelEvt->Panel = perf().cutinRootTr;
}
GameObject* BattleCutIns::playActorBigCutIn(const std::string& filename, Vec3 inpos, bool isBit) {
    auto& root = perf().cutinRootTr;
    if (!root) return nullptr;
    auto cutIn = showInFront(Resources::object((isBit ? "effect/BitEffect/" : "effect/") + filename), root);
    if (!cutIn) return nullptr;
    // The panel opens only when the cut-in exists; a missing template therefore leaves no empty
    // panel that nothing would close.
    root->isActive(true);
    cutIn->localPosition(inpos);
    link(*cutIn);
    return cutIn;
}
void BattleCutIns::playBigCutIn(int32_t uniqueId, int32_t type, Vec3 inpos) {
    auto combatant = data().getServantData(uniqueId);
    // The type is written with two digits: type 2 gives "bit_cutin02", looked for under
    // "effect/BitEffect/".
    auto cutIn = combatant ? playActorBigCutIn(formatText("bit_cutin{0:D2}", type), inpos, true) : nullptr;
    auto effect = cutIn ? cutIn->get<EffectComponent>() : nullptr;
    if (!effect) return;
    int32_t svtId = combatant->getActorSvtId(), limitCount = combatant->getDispLimitCount();
    effect->setFigure(svtId, ServantAssetLoadManager::GetLimitImageIndex(svtId, limitCount), {});
}
GameObject* BattleCutIns::showCutIn(GameObject* seed) {
    return perf().cutinTargetTr ? showInFront(seed, perf().cutinTargetTr) : nullptr;
}

// ---- who gives orders
void BattleCutIns::speak() {
    auto& voices = room<BattleVoices>();
    if (voices.isAnySkillVoice()) voices.PlayAnySkillVoice({});
}
void BattleCutIns::playMasterCutIn() {
    auto cutIn = playActorBigCutIn("bit_mastercutin01", {}, true);
    auto place = cutIn ? cutIn->find("masterfigure") : nullptr;
    auto shown = whileAlive([this] { speak(); });
    // The line is normally spoken when the figure is there. Without a place for him it is spoken
    // at once, so it isn't lost with the picture.
    if (!place) return shown();
    MasterFigureManagerOld::CreatePrefab(place, UIMasterFigureRenderOld::FULL, Gender::Type(data().battleGenderType),
                                         data().getMasterEquipId(), 1, shown);
}
void BattleCutIns::playEnemyMasterCutIn(const std::string& voice) {
    auto record = perf().currentAction();
    auto& master = data().enemyMasterInfo;
    // The record ends as soon as he is there; the cut-in plays on.
    auto shown = whileAlive([this, record] {
        // The figure may arrive late, when another record already plays. The comparison keeps that
        // one from being ended in place of its predecessor.
        if (record && perf().currentAction() == record) perf().endActionData();
        speak();
    });
    // Without an enemy master no cut-in is made, and shown() runs directly below. Every way out of
    // this method has to lead to shown(), else the record would wait for an end that doesn't come.
    auto cutIn = master ? playActorBigCutIn("bit_enemymastercutin01", {}, true) : nullptr;
    auto place = cutIn ? cutIn->find("masterfigure") : nullptr;
    if (!place) return shown();
    bool isSpell = record && record->isTypeEnemySpellCutIn();
    // Only a command spell chooses a face by the number of spells used; 0 means that the master's
    // usual face is taken.
    int32_t face = isSpell ? master->GetCommandSpellCntFromCutInId(data().enemyMasterCommandSpellUseCnt) : 0;
    if (auto effect = voice.empty() ? nullptr : cutIn->get<CommonEffectComponent>())
        effect->SetVoice(voice, isSpell ? room<BattleVoices>().untilSaid() : std::function<void()>());
    if (!MasterFigureManagerOld::CreateEnemyPrefab(place, face ? face : master->faceId, master->id, 1, shown)) shown();
}

// ---- the owner of a treasure device
Task BattleCutIns::prepareDeviceCutIn(DeviceFigure wanted, bool isEnemy) {
    static constexpr double FIGURE_WAIT = 3; // seconds that a figure may take to load
    if (!perf().cutinRootTr || !cutinFigure) co_return;
    // Only one figure is held at a time, so the former one goes before the next is made.
    forgetDeviceCutIn();
    isDeviceOfEnemy_ = isEnemy;
    auto isThere = std::make_shared<bool>(false);
    auto figure = StandFigureManager::CreateMeshPrefab(cutinFigure.get(), wanted.svtId, wanted.imageLimitCount,
                                                       wanted.face, 0, [isThere] { *isThere = true; });
    if (!figure) co_return;
    // He is noted before the waiting begins, so hasDeviceFigure() already says yes while he is
    // still loading.
    deviceFigure_ = &figure->gameObject();
    deviceFigureIs_ = wanted;
    // Both waits share this one limit: a figure that needs two seconds leaves his textures one
    // more.
    double latest = world().clock.time + FIGURE_WAIT;
    co_await until([isThere, latest] { return *isThere || world().clock.time > latest; });
    auto isComing = [](auto& look) { return !look->handle(); }; // else the film begins with his empty place
    co_await until([this, isComing, latest] {
        // An empty list ends the wait at once, which is the case without a window or when the
        // figure has gone meanwhile.
        return std::ranges::none_of(deviceLooks(), isComing) || world().clock.time > latest;
    });
}
std::vector<Ptr<Texture>> BattleCutIns::deviceLooks() const {
    std::vector<Ptr<Texture>> looks;
    if (!deviceFigure_ || !graphics().isOpen()) return looks;
    for (auto part : deviceFigure_->allBelow<Renderer>())
        if (auto material = part->sharedMaterial(); material && material->mainTexture())
            looks.push_back(material->mainTexture());
    return looks;
}
void BattleCutIns::deviceColours(const ColourEffect::Look& look) {
    // The look is kept even when nobody is there yet; beginDeviceCutIn() hands it in again for a
    // figure that came later.
    deviceColours_ = look;
    if (!deviceFigure_) return;
    for (auto part : deviceFigure_->allBelow<Renderer>()) {
        auto material = part->sharedMaterial();
        if (!material) continue;
        // The shader's variant is needed as soon as one of the two values differs from 1:
        // saturation 1 with contrast 1.2 turns it on, 1 and 1 turn it off.
        material->keyword("_saturation", look.saturation() != 1 || look.contrast() != 1);
        material->number("_saturation", look.saturation());
        material->number("_contrast", look.contrast());
    }
}
void BattleCutIns::beginDeviceCutIn(int32_t way) {
    if (!perf().cutinRootTr || !cutinFigure || !cutinDevice) return;
    deviceColours(deviceColours_); // he may have come after they changed
    perf().cutinRootTr->isActive(true);
    cutinDevice->isActive(true);
    bool hasOwnWay = false;
    for (auto clips : cutinDevice->allBelow<ClipPlayer>()) {
        clips->stop(); // the last one may have been cut short
        // Way 0 asks for "CutIn1", and a player without that clip tries its default one. The |=
        // evaluates its right side each time, so every player below starts, not just the first
        // that can.
        hasOwnWay |= clips->play("CutIn" + std::to_string(way + 1)) || clips->play();
    }
    // A clip moves the figure by itself; the tweens below are only for a cut-in where no clip
    // could be started.
    if (hasOwnWay) return;
    // The start is home plus an offset: (-260, 296) for an enemy, (260, 296) for others, (0, -4)
    // from below. From afar he stands at home already and grows from 0.6 to 1. Higher ways repeat
    // these: way 4 asks for "CutIn5", and without clips he comes from below, as 4 % 3 is 1.
    Vec3 home(0, 296, 0), from(isDeviceOfEnemy_ ? -260 : 260, 0, 0);
    if (way % 3 == 1) from = {0, -300, 0};
    bool isFromAfar = way % 3 == 2;
    cutinFigure->localPosition(isFromAfar ? home : home + from);
    cutinFigure->localScale(Vec3(isFromAfar ? 0.6f : 1));
    PositionTween::begin(*cutinFigure, 0.25f, home).ease = Ease::OutQuad;
    ScaleTween::begin(*cutinFigure, 0.25f, Vec3(1)).ease = Ease::OutQuad;
}
void BattleCutIns::endDeviceCutIn() {
    // When the device's cut-in isn't showing, the panel is left alone, because another cut-in may
    // be using it.
    if (!cutinDevice || !cutinDevice->isActive()) return;
    perf().cutinRootTr->isActive(false);
    cutinDevice->isActive(false);
}
void BattleCutIns::forgetDeviceCutIn() {
    endDeviceCutIn();
    destroy(deviceFigure_.get());
}
}
