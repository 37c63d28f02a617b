/*
 * Lays a combatant's buffs out as icons and keeps them up to date. setBuffList first frees the
 * icons whose buffs are gone, then finds each buff its old icon, a free one or a new copy, and
 * puts it in its place. An icon without nowBuff is a free one, and addOrder tells buffs apart. A
 * tap goes up the tree to the panel and the status display around it.
 */
#include "game/stage/panels/battle_servant_show_buff_component.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/stage/panels/battle_performance_player.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/ui/list/ui_touch_press.h"

namespace game {
FIELDS(BattleServantBuffIconComponent, iconSprite, backSprite, flashEffectObj)
CALLABLE(BattleServantBuffIconComponent, OnClick)
FIELDS(BattleServantShowBuffComponent, IconClone, listTr, maxCount, maxLine, addPos)

// ---- one
void BattleServantBuffIconComponent::setIcon(int32_t id) {
    gameObject().isActive(id != -1);
    if (id != -1) AtlasManager::SetSBuffIcon(iconSprite, buffId = id);
}
void BattleServantBuffIconComponent::setIcon(In<BattleBuffData::ShowBuffData> buff) {
    // The former buff is kept for the comparison below: the flash comes only when an icon's buff
    // turns ready, not when a ready one first appears. Both must be separate objects, or no change
    // would be seen.
    auto before = std::exchange(nowBuff, buff);
    if (!buff) {
        if (flashEffectObjInstance) destroy(flashEffectObjInstance.get());
        return setIcon(buffId = -1);
    }
    setIcon(buff->buffId);
    UpdateActiveBuff();
    if (backSprite) backSprite->gameObject().isActive(buff->isPassive || buff->isFrame);
    if (before && buff->isReady && !before->isReady)
        flashEffectObjInstance = createObject(flashEffectObj, &iconSprite->gameObject());
}
// Leaves nowBuff alone, so the grid still counts such an icon as free.
void BattleServantBuffIconComponent::setImageId(int32_t iconId) {
    gameObject().isActive(iconId != 0);
    if (iconId != 0) AtlasManager::SetSBuffIconByIconId(iconSprite, iconId);
    if (backSprite) backSprite->gameObject().isActive(false);
}
void BattleServantBuffIconComponent::wake() {
    if (auto touch = gameObject().getBelow<UITouchPress>(true)) touch->onClick.set(this, "OnClick");
}
void BattleServantBuffIconComponent::OnClick() {
    auto status = gameObject().getAbove<BattlePerformanceStatus>();
    auto panel = gameObject().getAbove<BattleServantParamComponent>();
    if (!status || !panel || !panel->getData()) return;
    // With the details open a tap explains the buff; otherwise it counts as a tap on the combatant
    // himself.
    if (status->playerPerf->isOpenSvtConf())
        status->OpenBuffConf(buffId);
    else
        status->playerPerf->onClickServant(panel->getData()->uniqueId);
}
void BattleServantBuffIconComponent::UpdateActiveBuff() {
    if (nowBuff) iconSprite->colour(nowBuff->isReady ? Colour(1) : Colour(0.5f, 0.5f, 0.5f, 1));
}

// ---- the grid
BattleServantBuffIconComponent* BattleServantShowBuffComponent::showing(int32_t addOrder) const {
    for (auto& icon : objList)
        if (icon->GetNowBuff() && icon->GetNowBuff()->addOrder == addOrder) return icon.get();
    return nullptr;
}
void BattleServantShowBuffComponent::setBuffList(const BattleBuffData::Icons& list) {
    // A negative product would turn into a huge size, hence the 0. With 8 in a row and 2 rows, 20
    // buffs are cut to the first 16.
    size_t room = std::min(list.size(), size_t(std::max(maxCount * maxLine, 0)));
    for (auto& icon : objList) {
        auto& shown = icon->GetNowBuff();
        auto end = list.begin() + ptrdiff_t(room);
        bool isKept =
            shown && std::any_of(list.begin(), end, [&](auto& buff) { return buff->addOrder == shown->addOrder; });
        // An icon that is visible without a buff, as after setImageId, is cleared as well.
        if (!isKept && (shown || icon->gameObject().isActive())) icon->setIcon(Ref<BattleBuffData::ShowBuffData>());
    }
    for (size_t i = 0; i < room; ++i) {
        auto icon = showing(list[i]->addOrder);
        if (!icon) {
            auto free = std::ranges::find_if(objList, [](auto& each) { return !each->GetNowBuff(); });
            icon = free == objList.end() ? nullptr : free->get();
        }
        if (!icon) {
            if (!IconClone || !listTr) return;
            // The copy starts hidden like its model, and setIcon shows it.
            IconClone->isActive(false);
            icon = createObject(IconClone.get(), listTr.get())->get<BattleServantBuffIconComponent>();
            objList.emplace_back(icon);
        }
        icon->setIcon(list[i]);
        // With 8 in a row, place 9 is column 1, row 1: 18 to the right and 18 down. A maxCount of
        // 0 leaves no room, so the loop never divides by it.
        icon->gameObject().localPosition(
            {addPos.x * float(i % size_t(maxCount)), addPos.y * float(i / size_t(maxCount)), 0});
    }
}
void BattleServantShowBuffComponent::UpdateActiveBuffList() {
    for (auto& icon : objList) icon->UpdateActiveBuff();
}
}
