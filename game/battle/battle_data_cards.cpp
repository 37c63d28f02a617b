// The command cards: the deck, the hand, those that the player chose, and what becomes of them when members change.
//
// Base list, deck and hand share their cards; after a resume from an older save each has its own.
#include "game/battle/battle_command_data.h"
#include "game/battle/battle_data.h"
#include "game/battle/battle_random.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/card.h"

namespace game {
namespace {
// What the owner has fixed to the card at one of its five places.
void equip(BattleCommandData& card, BattleServantData& owner, int32_t place) {
    card.ClearCommandCode();
    auto& codes = owner.userCommandCodeIds;
    if (codes && place < int32_t(codes.size())) {
        card.userCommandCodeId = codes[size_t(place)];
        if (auto code = owner.GetCommandCodeInfo(card.userCommandCodeId)) card.commandCodeId = code->commandCodeId;
    }
    card.SetCommandCardParam(owner.commandCardParam, place);
}
}

// ---- the deck
void BattleData::createCommandCard() {
    p_cmlist = Cards::empty();
    for (int32_t id : p_entryid) {
        auto owner = id > 0 ? getPlayerServantData(id) : nullptr;
        if (!owner) continue;
        int32_t place = 0;
        for (int32_t type : owner->getCommandList()) {
            auto card = make<BattleCommandData>();
            card->type(type);
            card->setOwner(*owner);
            equip(*card, *owner, place++);
            p_cmlist.add(card);
        }
    }
    for (int32_t i = 0; i < battle_info->blankCardCnt; ++i) {
        auto card = make<BattleCommandData>();
        card->type(int32_t(BattleCommand::TYPE::BLANK));
        card->svtId = card->uniqueId = -1;
        p_cmlist.add(card);
    }
}
void BattleData::shuffleCommand() {
    p_shcmlist = BattleRandom::getShuffle(p_cmlist);
    shuffleindex = 0;
}
void BattleData::renewDeck() {
    createCommandCard();
    shuffleCommand();
    canSelectCommands = Cards::empty(); // made anew with the next hand
}
Ref<BattleCommandData> BattleData::getShuffleCommand() {
    auto card = p_shcmlist[size_t(shuffleindex)];
    if (++shuffleindex >= int32_t(p_cmlist.size())) shuffleCommand();
    return card;
}
Cards BattleData::getShuffleTempCommand(int32_t uniqueId) const {
    if (uniqueId == -1) return {};
    auto found = Cards::empty();
    for (auto& card : p_shcmlist)
        if (card->uniqueId == uniqueId) found.add(card);
    return found;
}

// ---- servants whose cards are not dealt
bool BattleData::CheckDoNotSelectCommandCard() {
    auto& blocked = doNotSelectCommandSvtIdList;
    auto onField = getFieldPlayerServantList();
    size_t before = blocked.size();
    bool isAnyBlocked = false, isChanged = false;
    auto holds = [&](int32_t id) { return std::ranges::find(blocked, id) != blocked.end(); };
    auto release = [&](int32_t id) {
        std::erase(blocked.own(), id);
        isChanged = true;
    };
    for (auto& servant : onField) {
        int32_t id = servant->getUniqueID();
        if (!servant->getBuffList(BuffList::ACTION::DONOT_SELECT_COMMANDCARD).isEmpty()) {
            if (!holds(id)) blocked.add(id);
            isAnyBlocked = true;
        } else if (holds(id)) {
            release(id);
        }
    }
    for (auto& servant : getSubPlayerServantList()) {
        if (holds(servant->getUniqueID()) || !servant->isAlive()) release(servant->getUniqueID());
    }
    if (blocked.size() < onField.size() && isAnyBlocked) {
        if (canSelectCommands.isEmpty() || isChanged || blocked.size() != before) shuffleCanSelectCommand();
        return true;
    }
    canSelectCommandIndex = 0;
    blocked = Ids::empty();
    canSelectCommands = Cards::empty();
    return false;
}
void BattleData::shuffleCanSelectCommand() {
    auto free = Cards::empty();
    for (auto& card : p_cmlist) {
        auto& blocked = doNotSelectCommandSvtIdList;
        if (std::ranges::find(blocked, card->uniqueId) == blocked.end()) free.add(card);
    }
    canSelectCommands = BattleRandom::getShuffle(free);
    canSelectCommandIndex = 0;
}
Ref<BattleCommandData> BattleData::getShuffleSelectedCommand() {
    auto card = canSelectCommands[size_t(canSelectCommandIndex)];
    if (++canSelectCommandIndex >= int32_t(canSelectCommands.size())) shuffleCanSelectCommand();
    return card;
}

// ---- a hand that stays
bool BattleData::IsFixedCommandData() {
    if (fixedCommands.isEmpty()) return false;
    auto onField = getFieldPlayerServantList();
    bool isKept = std::ranges::any_of(onField, [](auto& one) { return !one->getFixCommandCardBuff().isEmpty(); });
    // It goes with anybody whose cards lie in it, however he went.
    for (auto& card : fixedCommands) {
        isKept &= card->isBlank() || std::ranges::any_of(onField, [&](auto& one) {
                      return one->uniqueId == card->uniqueId && one->isAlive(false);
                  });
    }
    if (!isKept) fixedCommands = Cards::empty();
    return isKept;
}

// ---- the chain
bool BattleData::AddAttack() const { return combodata && combodata->isExtraAttack(); }
void BattleData::setFirstBonus(int32_t index, int32_t type) {
    auto row = table<CardMaster>().getEntityFromId(type, index + 1);
    if (!row) return;
    combodata->addAtk += row->addAtk;
    combodata->addCritical += row->addCritical;
    combodata->addTdGauge += row->addTdGauge;
}
void BattleData::setTDChain(int32_t addIndex) {
    combodata->tdChain = addIndex < 1 ? addIndex : combodata->tdChain + addIndex;
}

// ---- members that change
int32_t BattleData::getChangeType(Ids& outList, const Ids& inList, int32_t targetType, int32_t& hitIndex) {
    hitIndex = 0;
    for (size_t i = 0; i < outList.size(); ++i) {
        if (outList[i] != targetType) continue;
        outList[i] = -1; // each place is handed over once
        hitIndex = int32_t(i);
        return inList[i < inList.size() ? i : 0]; // forms of enemies have fewer
    }
    return inList[0];
}
void BattleData::replaceCommandCard(int32_t inUniqueID, int32_t outUniqueID) {
    auto in = getServantData(inUniqueID), out = getServantData(outUniqueID);
    auto inTypes = in->getCommandList().copy(), outTypes = Ids::empty();
    // Whoever leaves may have taken another form, or just takes one: what he had is told by his cards alone.
    for (auto& card : p_cmlist)
        if (card->uniqueId == outUniqueID) outTypes.add(card->GetOriginalType());
    std::set<BattleCommandData*> done; // lists may share their cards
    auto handOver = [&](const Cards& cards, const Ids& from) {
        auto types = from.copy();
        for (auto& card : cards) {
            if (card->uniqueId != outUniqueID || !done.insert(card.get()).second) continue;
            int32_t place = 0;
            card->type(getChangeType(types, inTypes, card->GetOriginalType(), place));
            card->setOwner(*in);
            equip(*card, *in, place);
        }
    };
    handOver(p_cmlist, outTypes);
    // Those of one type share out their places in the deck's order.
    auto newTypes = inTypes.copy();
    for (auto& card : p_shcmlist) {
        if (card->uniqueId != outUniqueID || !done.contains(card.get())) continue;
        int32_t place = 0;
        getChangeType(newTypes, inTypes, card->GetOriginalType(), place);
        equip(*card, *in, place);
    }
    handOver(p_shcmlist, outTypes);
    handOver(canSelectCommands, outTypes);

    // A hand of its own follows the places of the deck from which it was dealt.
    int32_t first = shuffleindex - 5;
    bool isFromDeck = first >= 0 && draw_commandlist.size() == 5;
    for (size_t i = 0; isFromDeck && i < 5; ++i) {
        auto& card = draw_commandlist[i];
        auto& dealt = p_shcmlist[size_t(first) + i];
        if (card->uniqueId != outUniqueID || done.contains(card.get())) continue;
        if (!done.contains(dealt.get())) { // the hand comes from elsewhere
            isFromDeck = false;
            break;
        }
        card->type(dealt->GetOriginalType());
        card->setOwner(*in);
        card->userCommandCodeId = dealt->userCommandCodeId;
        card->commandCodeId = dealt->commandCodeId;
        card->commandCardParam = dealt->commandCardParam;
        done.insert(card.get());
    }
    if (!isFromDeck) handOver(draw_commandlist, outTypes);
    handOver(fixedCommands, outTypes);
}
void BattleData::transformSvtCommand(In<BattleServantData> svtData) {
    for (auto& cards : {p_cmlist, p_shcmlist, draw_commandlist, canSelectCommands, fixedCommands}) {
        for (auto& card : cards) {
            if (card->uniqueId == svtData->getUniqueID()) card->setOwner(*svtData);
        }
    }
}
}
