/*
 * Lets stars and chests spring out of fighters, keeps them in one list while they lie there, and
 * sends them to the counters of the interface. The drop methods make a piece and setPopObject
 * enters it in popitemlist; startMovePopObjects sends off those at rest, and arrive strikes them
 * off, refreshes the counter and gives them back. A piece hangs under root_drop while it is on the
 * field and under popupTr once it flies, and resetOriginalPos goes by that difference.
 */
#include "game/stage/director/battle_drops.h"
#include "engine/core/random.h"
#include "engine/scene/clip_player.h"
#include "engine/view/particles.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/battle/data/battle_deck_servant_data.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_pop_ups.h"
#include "game/stage/effects/battle_effect_control.h"
#include "game/stage/effects/battle_move_object.h"
#include "game/stage/panels/battle_performance_status.h"

namespace game {
FIELDS(BattleDrops)

static constexpr float FLIGHT_TIME = 0.4f; // the rules wait half a second

// ---- out of a fighter
void BattleDrops::setPopObject(GameObject& obj, Vec3 from, Vec3 aside) {
    // The piece must have its parent by now, since the shift aside is counted in the parent's
    // coordinates. BattleMoveObject is ensured before the piece enters the list, because piecesOut
    // and arrive use it without a check.
    obj.layerOfAll(layerOf("Battle2D"));
    obj.position(from);
    obj.localPosition(obj.localPosition() + aside);
    obj.ensure<BattleMoveObject>().setAction(from);
    popitemlist.push_back(&obj);
}
GameObject* BattleDrops::dropCriticalPoint(Vec3 worldPos) {
    auto star = perf().effectcontrol->getEffectInstantiate(BattleEffectControl::ID::STAR);
    if (!star) return nullptr;
    star->parent(perf().root_drop);
    setPopObject(*star, worldPos, {randomRange(-0.3f, 0.3f), randomRange(0.4f, 1.2f), 0});
    star->get<BattleMoveObject>()->velocity = {randomRange(-1.0f, 1.0f), randomRange(2.0f, 4.0f),
                                               randomRange(-1.0f, 1.0f)};
    if (auto clips = star->get<ClipPlayer>(); clips && clips->current()) { // each turns in its own way
        clips->current()->part(randomRange(0.0f, 1.0f));
        clips->current()->speed = randomRange(0.5f, 2.0f);
    }
    return star;
}
// Stars skip setTypeItem; it is called here for whatever comes out as a chest, items and servants
// alike.
GameObject* BattleDrops::dropChest(GameObject& tr, const DropInfo& dropInfo, float aside) {
    auto chest = perf().effectcontrol->getTreasureObject(dropInfo.rarity, perf().root_drop);
    if (!chest) return nullptr;
    setPopObject(*chest, tr.position(), {aside, randomRange(0.4f, 1.2f), 0});
    auto& piece = *chest->get<BattleMoveObject>();
    piece.velocity = {0, 3, 0};
    piece.setTypeItem();
    return chest;
}
GameObject* BattleDrops::dropGetItem(GameObject& tr, const DropInfo& dropInfo, int32_t max, int32_t index) {
    constexpr int32_t FIRST_ITEM = 1000;
    // A row centred on the enemy with 0.4 between neighbours: of three, the places are -0.4, 0 and
    // 0.4, each shifted by up to 0.1. One alone stays around 0.
    float place = float(index) * 0.4f - float(max - 1) * 0.2f + randomRange(-0.1f, 0.1f);
    auto chest = dropChest(tr, dropInfo, place);
    if (!chest) return nullptr;
    auto item = dropInfo.rarity >= FIRST_ITEM ? table<ItemMaster>().getEntityFromId(dropInfo.objectId) : nullptr;
    if (auto picture = item ? chest->getBelow<Sprite>() : nullptr) AtlasManager::SetItem(picture, item->imageId);
    return chest;
}
void BattleDrops::dropGetServant(GameObject& tr, const DropInfo& dropInfo) {
    dropChest(tr, dropInfo, randomRange(-0.3f, 0.3f));
}

// ---- to the counters
int32_t BattleDrops::piecesOut(bool areItems) const {
    return int32_t(std::ranges::count_if(popitemlist, [areItems](auto& obj) {
        return obj && obj->template get<BattleMoveObject>()->isMoveToItems() == areItems;
    }));
}
void BattleDrops::startMovePopObjects() {
    // Walks a copy, because arrive erases from the list itself. Pieces already on their way are
    // left alone, so a second call doesn't start them anew.
    for (auto& obj : std::vector(popitemlist)) {
        auto piece = obj ? obj->get<BattleMoveObject>() : nullptr;
        if (piece && !piece->isMoving()) fly(*piece);
    }
}
// From the field to the interface, at the same place and as large as it is seen.
void BattleDrops::fly(BattleMoveObject& piece) {
    auto& obj = piece.gameObject();
    auto& status = *perf().statusPerf;
    auto target = piece.isMoveToItems() ? status.getCollectDropPoint() : status.getCollectStarPoint();
    auto& pops = room<BattlePopUps>();
    auto& parent = *perf().popupTr;
    for (auto particles : obj.allBelow<ParticleSystem>()) particles->stop(false, true); // they are of the field
    auto here = parent.toLocal(pops.toInterface(obj.position()));
    auto scale = obj.lossyScale() * pops.interfaceScale(obj.position());
    obj.parent(&parent);
    obj.layerOfAll(parent.layer());
    obj.localScale({scale.x, scale.y, 1});
    obj.localPosition(here);
    piece.SetEasingType(BattleMoveObject::EASING::EASEINBACK);
    piece.StartNotTweenMove(here, target ? parent.toLocal(target->position()) : here,
                            randomRange(FLIGHT_TIME / 2, FLIGHT_TIME), 0,
                            whileAlive([this](GameObject& arrived) { arrive(arrived); }));
}
// The kind is read first, as the object is given back at the end. The piece leaves the list before
// the counter is refreshed, so piecesOut no longer holds it back; entries whose object is gone are
// swept out too.
void BattleDrops::arrive(GameObject& obj) {
    bool isItem = obj.get<BattleMoveObject>()->isMoveToItems();
    std::erase_if(popitemlist, [&](auto& one) { return !one || one.get() == &obj; });
    // The first item in frame 120 finds an older number, stores 120 and sounds; a second one in
    // that frame finds 120 and stays silent. Stars sound one by one.
    if (isItem && std::exchange(heardAt, world().clock.frame) != world().clock.frame)
        SoundManager::playSystemSe(SeManager::SystemSeKind::GET_ITEM);
    if (!isItem) SoundManager::playSe("Battle", "ba12");
    count(isItem);
    perf().effectcontrol->destroyInstantiate(&obj);
}
void BattleDrops::count(bool isItem) {
    isItem ? perf().statusPerf->updateDropItemCount() : perf().statusPerf->updateCriticalPoint();
}
void BattleDrops::resetPopObject() {
    // Takes pieces in flight as well. The list is empty before the counters are refreshed, so they
    // show everything at once.
    for (auto& obj : std::exchange(popitemlist, {})) perf().effectcontrol->destroyInstantiate(obj.get());
    count(true);
    count(false);
}

// ---- during a treasure device
void BattleDrops::saveOriginalPos(GameObject* obj, Vec3 currentPos, Vec3 originalPos) {
    constexpr float SMALLEST = 0.01f;
    // Sideways only. Somebody moved to x 2.5 whose place is 1 gives -1.5, and a piece lying at 2.7
    // later goes to 1.2.
    float way = originalPos.x - currentPos.x;
    if (obj && std::abs(way) >= SMALLEST) saveList.emplace_back(obj, Vec3(way, 0, 0));
}
void BattleDrops::resetOriginalPos() {
    for (auto& [obj, way] : std::exchange(saveList, {})) {
        // A piece that has taken off hangs under popupTr and is no longer measured on the field,
        // so it isn't shifted.
        if (obj && obj->parent() == perf().root_drop.get()) obj->position(obj->position() + way);
    }
}
}
