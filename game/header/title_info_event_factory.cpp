/*
 * Builds a row of an event's plants with the point rate at its end, and animates a plant that
 * gains levels. Open creates a unit for each plant with a bought level, and a plain picture for
 * one that can be bought now; makeRoom then fits them into the row. StartLvUpEffect begins a chain
 * that update moves on whenever a clip has ended: first the plant's effect, then the rate's, then
 * the caller's callback. effectIndex says which of them is running, and timed calls change the
 * icons and the rate while the clips play.
 */
#include "game/header/title_info_event_factory.h"
#include "game/common/kinds/shop_kinds.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_side_tables.h"
#include "game/masterdata/tables/shop/shop.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(TitleInfoEventFactoryUnit, grid, iconSprite, lvBase, lvLabel, lvLeftLabel, lvUpAnimetionTime)
FIELDS(TitleInfoEventFactory, titleSprite, lineSprite, bgRateSprite, createSprite, grid, RateBase, rateLabel,
       titleInfoEventFactoryUnitPrefab, lvUpAnimetionOffset, lvUpIconCreateTime, rateChangeTime, rowWidth, plantWidth)
CALLABLE(TitleInfoEventFactory, LvUpIconCreate, RateChange, OnClickPlate)

static int32_t boughtLevels(int32_t shopId) { return table<UserShopMaster>().getEntityFromId(userId(), shopId)->num; }

// ---- a plant
void TitleInfoEventFactoryUnit::Open(int32_t eventId, int32_t factoryId, int32_t level) {
    // A plant without levels stays empty, and one that is already open is not filled twice.
    if (level < 1 || lv > 0) return;
    // The sprite in the template is itself the icon of level 1, so level 4 needs three copies.
    lv = 1;
    showEventPicture(iconSprite, formatText(SPRITE_NAME_ICON, eventId, factoryId));
    CreateIcon(level - 1, false);
}

void TitleInfoEventFactoryUnit::CreateIcon(int32_t count, bool isAnimated) {
    for (int32_t i = 0; i < count; ++i) {
        auto& icon = copy(iconSprite->gameObject(), &grid->gameObject());
        // Each copy gets a higher depth than the icons before it: from level 3, two more levels
        // take the base depth plus 3 and plus 4.
        icon.get<Sprite>()->depth(iconSprite->depth() + i + lv);
        if (isAnimated) fade(icon, 0, 1, lvUpAnimetionTime, Ease::OutQuad);
    }
    lv += count;
    lvLabel->text(std::to_string(lv));
    if (isAnimated) {
        // The level display leaves the grid first, so that reposition does not move it while its
        // labels slide. Two levels at a cell width of 20 slide them by 40.
        lvBase->parent(&gameObject(), true);
        for (auto label : {lvLabel.get(), lvLeftLabel.get()}) {
            if (!label) continue;
            auto from = label->gameObject().localPosition();
            slide(label->gameObject(), from, from + Vec3(float(count) * grid->cellWidth, 0, 0), lvUpAnimetionTime,
                  Ease::OutSine);
        }
    } else {
        lvBase->parent(&grid->gameObject());
        // As the last child, the level display takes the cell after all icons.
        lvBase->siblingIndex(grid->gameObject().children().size() - 1);
    }
    grid->reposition();
}
void TitleInfoEventFactoryUnit::LvUp(int32_t count) {
    if (lv > 0) CreateIcon(count, true);
}
Vec3 TitleInfoEventFactoryUnit::GetLvUpEffectOffset() const {
    // Existing icons fill cells 0 to lv - 1, so the next one belongs in cell lv: at level 3 and a
    // width of 20, that is 60 to the right. It has to be asked for before LvUp raises lv.
    return grid->gameObject().localPosition() + Vec3(grid->cellWidth * float(lv), 0, 0);
}

// ---- all of them
int32_t TitleInfoEventFactory::rate() const {
    // 1000 stands for a rate of 1.0. With calcValues of 100 and 250, level 1 makes it 1100 and
    // level 2 makes it 1250, shown as 1.25. Levels past the end of the list use its last value.
    // Setup must have given the event before this is called.
    int32_t sum = 1000;
    for (auto& factory : table<EventFactoryMaster>().GetDatas(eventDetailEntity->eventId)) {
        auto level = boughtLevels(factory->shopId);
        if (level >= 1 && factory->calcValues && !factory->calcValues.isEmpty())
            sum += factory->calcValues[std::min(size_t(level), factory->calcValues.size()) - 1];
    }
    return sum;
}
void TitleInfoEventFactory::OnClickPlate() {
    if (eventDetailEntity) openEventScreen(eventDetailEntity->eventId);
}
void TitleInfoEventFactory::RateChange() {
    rateLabel->text(LocalizationManager::Format("EVENT_FACTORY_GET_EP_RATE", double(rate()) / 1000));
}

// The first item and its price decide here, after the conditions of the shop entry; an entry
// without items or prices does not count as affordable.
static bool isAffordable(const ShopEntity& shop) {
    if (!shop.IsAllCondClear() || !shop.itemIds || shop.itemIds.isEmpty() || !shop.prices || shop.prices.isEmpty())
        return false;
    return table<UserItemMaster>().getEntityFromId(userId(), shop.itemIds[0])->num >= shop.prices[0];
}

// However many there are, they stand in one row with the rate.
void TitleInfoEventFactory::makeRoom() {
    // One child is the rate, the others are plants. The grid's width on entry is what the rate
    // takes up.
    auto plants = float(grid->gameObject().children().size() - 1), rate = grid->cellWidth;
    if (plants < 1) return;
    // With a row of 296 and a cell width of 80, three plants get (296 - 80) / 3 = 72 each. Five
    // would get 43.2, which is raised to the minimum of 56.
    grid->cellWidth = std::max(std::min((rowWidth - rate) / plants, rate), plantWidth);
    auto& row = grid->gameObject();
    // This shrinks the row where that minimum makes it too long: five plants need 5 * 56 + 80 =
    // 360, so the scale becomes 296 / 360, about 0.82. The scale is multiplied, so a second run on
    // the same row would shrink it again.
    row.localScale(row.localScale() * std::min(rowWidth / (plants * grid->cellWidth + rate), 1.f));
    for (auto& [id, unit] : unitDictionary) {
        // The last picture needs plantWidth, and the icons share what is left of the cell: at 72
        // and level 4, each steps by (72 - 56) / 4 = 4. The level is at least 1, since units are
        // created for no less.
        auto step = (grid->cellWidth - plantWidth) / float(unit->level());
        unit->grid->cellWidth = std::min(unit->grid->cellWidth, step);
        unit->grid->reposition();
    }
}
void TitleInfoEventFactory::Open() {
    takeTapsOnHub(gameObject());
    // Leaving here when the row is filled also keeps makeRoom from scaling it twice.
    if (!eventDetailEntity || grid->gameObject().children().size() > 1) return; // it stands there
    auto factories = table<EventFactoryMaster>().GetDatas(eventDetailEntity->eventId);
    if (factories.empty()) return;
    setEventPicture(titleSprite, SPRITE_NAME_TITLE);
    setEventPicture(createSprite, SPRITE_NAME_POSSIBLE);
    setEventPicture(lineSprite, SPRITE_NAME_LINE);
    setEventPicture(bgRateSprite, SPRITE_NAME_BG_RATE);
    // The original is hidden and serves as a pattern; its copies are switched on one by one below.
    createSprite->gameObject().isActive(false);
    for (auto& factory : factories) {
        auto level = boughtLevels(factory->shopId);
        if (level >= 1) {
            auto unit = createObject(&titleInfoEventFactoryUnitPrefab.seed(*this), &grid->gameObject())
                            ->get<TitleInfoEventFactoryUnit>();
            unit->Open(factory->eventId, factory->id, level);
            unitDictionary[factory->id] = unit;
        } else if (auto shop = table<ShopMaster>().getEntityFromId(factory->shopId); shop && isAffordable(*shop)) {
            copy(createSprite->gameObject(), &grid->gameObject()).isActive(true);
        }
    }
    RateChange();
    RateBase->parent(&grid->gameObject());
    auto others = grid->gameObject().children().size() - 1;
    // The rate goes in after the plants so that it stands last, which makeRoom relies on when it
    // counts the children.
    RateBase->siblingIndex(others);
    if (lineSprite) lineSprite->gameObject().isActive(others > 0); // between them and the rate
    makeRoom();
    grid->reposition();
}

// ---- a level more
void TitleInfoEventFactory::StartLvUpEffect(const Ref<ShopEntity>& shop, int32_t buyCount, Callback callback,
                                            const Ref<AssetData>& effects) {
    bool isFactory = shop && shop->purchaseType == int32_t(Purchase::Type::EVENT_FACTORY) && shop->targetIds &&
                     !shop->targetIds.isEmpty();
    auto unit = isFactory ? unitDictionary.find(shop->targetIds[0]) : unitDictionary.end();
    // A purchase that is no plant, or one whose plant has no unit in the row, has nothing to
    // animate, so the caller goes on at once.
    if (unit == unitDictionary.end() || !unit->second) return Call(callback);
    effectAsset = effects;
    animationEndCallback = std::move(callback);
    effectIndex = EffectId::FACTORY;
    // LvUpIconCreate is called by name and takes no arguments, so the plant and the number of
    // levels wait in these fields.
    lvUpIndex = unit->first;
    lvUpCount = buyCount;
    effect_ = copyFrom(effects, OBJECT_NAME_EFFECT_1, &unit->second->gameObject());
    // The offset is taken while the unit still has its old level, so the effect appears where the
    // first new icon will be.
    if (effect_) effect_->localPosition(unit->second->GetLvUpEffectOffset() + lvUpAnimetionOffset);
    playClip(effect_, EFFECT_ANIMATION_START_1);
    callLater("LvUpIconCreate", lvUpIconCreateTime);
}
void TitleInfoEventFactory::LvUpIconCreate() {
    if (auto unit = unitDictionary[lvUpIndex]) unit->LvUp(lvUpCount);
}

void TitleInfoEventFactory::update() {
    // Checked on each update: nothing happens until the current clip has ended, and then its
    // object is removed before the next step.
    if (effectIndex == EffectId::NONE || isClipPlaying(effect_)) return;
    removeObject(effect_);
    if (effectIndex == EffectId::FACTORY) return StartRateEffect();
    endEffect();
}
void TitleInfoEventFactory::StartRateEffect() {
    // Without effects the rate is still brought up to date, and the chain ends here.
    if (!effectAsset) {
        callLater("RateChange", 0);
        return endEffect();
    }
    effectIndex = EffectId::RATE;
    effect_ = copyFrom(effectAsset, OBJECT_NAME_EFFECT_2, RateBase);
    playClip(effect_, EFFECT_ANIMATION_START_2);
    callLater("RateChange", rateChangeTime);
}
void TitleInfoEventFactory::endEffect() {
    // The state is cleared before the callback runs, so a callback that starts another level
    // effect does not have its new values wiped.
    effectIndex = EffectId::NONE;
    effectAsset = nullptr;
    callOnce(animationEndCallback);
}

void TitleInfoEventFactory::Close() {
    gameObject().isActive(false);
    removeObject(effect_);
    endEffect(); // whoever waits for a level goes on
}
}
