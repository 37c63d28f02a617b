// Which buffs the player sees: on the status panel, on command cards, beside a damage number. Nothing here rolls.
#include "game/battle/buff_lists.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/system/constant.h"

namespace game {
using namespace buffLists;
using State = BuffData::STATEENUM;
using TYPE = BuffList::TYPE;
using Icons = BattleBuffData::Icons;

// Chooses the buffs to show in three places and wraps those for the panel and the damage number as
// ShowBuffData, which copies their values at that moment and does not follow later changes. The
// status panel walks the full lists, so a buff that can't act may appear there with isReady false.
// The command cards and the damage number take acting buffs, and the damage number also asks for
// isAct. Active buffs are mostly shown unless a state hides them, while passive ones need a
// reason, such as a running turn or a boost.
BattleBuffData::ShowBuffData::ShowBuffData(const BuffData& buff)
    : buffId(buff.buffId),
      isPassive(buff.passive),
      isReady(buff.checkAct()),
      isBoost(buff.checkState(State::BOOST)),
      turn(buff.turn),
      count(buff.count),
      isFrame(buff.checkState(State::FRAME)),
      isHideParam(buff.checkState(State::ISHIDEPARAM)),
      addOrder(buff.addOrder) {}
static void show(Icons& icons, In<BuffData> entry) { icons.add(make<BattleBuffData::ShowBuffData>(*entry)); }

bool BattleBuffData::BuffData::isEffectBuff() const { return row() && row()->effectId > 0; }
bool BattleBuffData::isHide(In<BuffData> entry) { return entry->checkState(State::ISHIDE); }
bool BattleBuffData::isShow(In<BuffData> entry) { return entry->checkState(State::ISSHOW); }
bool BattleBuffData::isShowDeff(In<BuffData> entry) { return entry->checkState(State::ISSHOWDEFF); }
bool BattleBuffData::isShowStatusBuffOnly(In<BuffData> entry) {
    return entry->checkState(State::IS_SHOW_STATUS_BUFF_ONLY);
}
bool BattleBuffData::isShowDamageAndCommandCardBuff(In<BuffData> entry) {
    return entry->checkState(State::IS_SHOW_DAMAGE_AND_COMMANDCARD_BUFF);
}
// This state keeps a buff off the status panel and lets a passive one onto the command cards.
// Beside a damage number it shuts out active buffs.
bool BattleBuffData::isHideOtherCommand(In<BuffData> entry) { return entry->checkState(State::ISSHOWCOMMAND); }
// The state hides a buff just while it can't act; once checkAct holds again, the buff is shown as
// before.
bool BattleBuffData::isInvalidHide(In<BuffData> entry) {
    return !entry->checkAct() && entry->checkState(State::INVALID_HIDE);
}
bool BattleBuffData::checkBuffSpecialAttack(In<BuffData> entry) { return BuffList::isSpHit(entry->type()); }
// A negative turn or count is not a running one, as the countdowns lower values above 0. Turn 3
// with count -1 is true, -1 with -1 is false.
bool BattleBuffData::checkBuffTurnCount(In<BuffData> entry) { return entry->turn >= 1 || entry->count > 0; }
bool BattleBuffData::checkBoostSkill(In<BuffData> entry) { return entry->checkState(State::BOOST); }

// ---- the status panel
Icons BattleBuffData::getShowServantParam() const {
    auto icons = Icons::empty();
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list) {
            if (isHide(entry) || isHideOtherCommand(entry) || isShowDeff(entry) ||
                isShowDamageAndCommandCardBuff(entry) || isInvalidHide(entry) || IsUnfix(entry))
                continue;
            // An active buff that passed the exclusions is shown without further question. A
            // passive one must not come from a command code and needs one of the four reasons.
            if (!entry->passive ||
                (!entry->isCommandCodeBuff() && (isShow(entry) || checkBuffSpecialAttack(entry) ||
                                                 checkBuffTurnCount(entry) || checkBoostSkill(entry))))
                show(icons, entry);
        }
    return icons;
}
Icons BattleBuffData::getShowServantConf() const { return getShowServantParam(); }
Icons BattleBuffData::DebugGetShowServantParamAll() const {
    auto icons = Icons::empty();
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list) show(icons, entry);
    return icons;
}

// ---- command cards
static bool isOnCards(In<BuffData> entry) {
    return entry->checkAct() && !BattleBuffData::isHide(entry) && !BattleBuffData::isShowStatusBuffOnly(entry);
}
Buffs BattleBuffData::getShowCommandBuffListActive() const {
    auto result = Buffs::empty();
    for (auto& entry : activeList)
        if (isOnCards(entry)) result.add(entry);
    return result;
}
// Passive buffs need a reason besides isOnCards, where active ones don't. Unlike on the panel,
// buffs from command codes are not shut out.
Buffs BattleBuffData::getShowCommandBuffListPassive() const {
    auto result = Buffs::empty();
    for (auto& entry : passiveList)
        if (isOnCards(entry) &&
            (isHideOtherCommand(entry) || isShowDamageAndCommandCardBuff(entry) || checkBuffSpecialAttack(entry) ||
             checkBuffTurnCount(entry) || checkBoostSkill(entry) || isShow(entry)))
            result.add(entry);
    return result;
}

// ---- beside a damage number: what took effect in the recorded action
static std::vector<int32_t> typesHiddenFromDefenders() {
    std::vector<int32_t> types;
    // Without the constant the list stays empty and no type is hidden.
    if (auto text = ConstantStrMaster::getValue("HIDE_DEFF_TYPE"))
        for (auto& piece : script::split(*text, ',')) {
            int32_t type = 0;
            auto end = piece.data() + piece.size();
            // A piece must be a number to its last character, or it counts as type 0: "12,7x"
            // gives 12 and 0.
            if (std::from_chars(piece.data(), end, type).ptr != end) type = 0;
            types.push_back(type);
        }
    return types;
}
Icons BattleBuffData::getRectBuffList(bool isAtkSide, bool isShowOverwriteClassRelation,
                                      bool isShowDarkClassRelation) const {
    auto sideType = isAtkSide ? TYPE::OVERWRITE_CLASSRELATIO_ATK : TYPE::OVERWRITE_CLASSRELATIO_DEF;
    auto isRelation = [=](In<BuffData> entry) {
        return isType(entry, sideType) || isType(entry, TYPE::OVERWRITE_CLASS_RELATION);
    };
    auto icons = Icons::empty();
    auto list = [&](In<BuffData> entry) {
        if (isRelation(entry) && !isShowOverwriteClassRelation) return;
        show(icons, entry);
        // Marks the icon that was just added, not the buff, so the darkening stays in the display.
        // It has to follow show, which appends that icon.
        if (isRelation(entry) && isShowDarkClassRelation) icons[icons.size() - 1]->isReady = false;
    };

    auto hiddenTypes = isAtkSide ? std::vector<int32_t>() : typesHiddenFromDefenders();
    for (auto& entry : getActiveList()) {
        if (!entry->isAct || isInvalidHide(entry) || isShowStatusBuffOnly(entry) || isHideOtherCommand(entry)) continue;
        // Being meant for this side outweighs ISHIDE: a hidden buff with ISSHOWDEFF still appears
        // for the defender, but not for the attacker. The hidden types apply even then.
        bool isForSide = isAtkSide ? isShowDamageAndCommandCardBuff(entry) : isShowDeff(entry);
        if ((!isHide(entry) || isForSide) && std::ranges::find(hiddenTypes, entry->row()->type) == hiddenTypes.end())
            list(entry);
    }
    for (auto& entry : getPassiveList()) {
        if (!entry->isAct) continue;
        // What fails here, buffs from command codes among them, can still enter through the branch
        // below if its code is active and it has ISSHOW. That branch calls show directly, so the
        // two class relation switches don't affect it.
        if (!entry->isCommandCodeBuff() && !isInvalidHide(entry) &&
            (checkBuffSpecialAttack(entry) || checkBuffTurnCount(entry) || isShow(entry) ||
             (isAtkSide && isShowDamageAndCommandCardBuff(entry))))
            list(entry);
        else if (entry->isActiveCommandCode() && isShow(entry))
            show(icons, entry);
    }
    return icons;
}

// Takes in buffs that can't act too. Sorting mixes the two lists by when the buffs were added:
// passive 2 and 9 with active 4 give 2, 4, 9.
Buffs BattleBuffData::GetEffectBuffList() const {
    auto result = Buffs::empty();
    for (auto* list : {&passiveList, &activeList})
        for (auto& entry : *list)
            if (entry->isEffectBuff()) result.add(entry);
    if (!result.isEmpty())
        std::ranges::stable_sort(result.items(), {}, [](In<BuffData> entry) { return entry->addOrder; });
    return result;
}
}
