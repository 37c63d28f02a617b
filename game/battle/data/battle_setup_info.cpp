/*
 * Builds the record of a chosen quest in two ways, from a save or from bare ids, and works out
 * bonuses, restrictions and branches from the master data each time. Both ways run the same three
 * steps, with the branches last, because TargetQuestId answers with the branch as soon as the list
 * of branches is there. Restoring keeps the saved party, while a fresh record has it chosen by the
 * restrictions.
 */
#include "game/battle/data/battle_setup_info.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/quest_group.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_quest.h"

namespace game {
// A new saved field has to be added in four places: both structs, this list and copySaved. One
// that is missing here doesn't reach the saved text.
REFLECT(BattleSetupInfo::BattleSetupSaveInfo, warId, questId, questPhase, deckId, followerId, followerClassId, itemId,
        userEquipId, isQuestNew, isScriptBeforePartySelect, isChildFollower, eventId, battleBefore, isBefore, demoInfo,
        selectedBranchIdx, followerType, originQuestId, followrRandomLimitCount, choiceRandomLimitCounts)

// The saved fields have the same names in both records.
template<class From, class To> static void copySaved(const From& from, To& to) {
    to.warId = from.warId;
    to.questId = from.questId;
    to.questPhase = from.questPhase;
    to.deckId = from.deckId;
    to.followerId = from.followerId;
    to.followerClassId = from.followerClassId;
    to.itemId = from.itemId;
    to.userEquipId = from.userEquipId;
    to.isQuestNew = from.isQuestNew;
    to.isScriptBeforePartySelect = from.isScriptBeforePartySelect;
    to.isChildFollower = from.isChildFollower;
    to.eventId = from.eventId;
    to.battleBefore = from.battleBefore;
    to.isBefore = from.isBefore;
    to.demoInfo = from.demoInfo;
    to.selectedBranchIdx = from.selectedBranchIdx;
    to.followerType = from.followerType;
    to.originQuestId = from.originQuestId;
    to.followrRandomLimitCount = from.followrRandomLimitCount;
    to.choiceRandomLimitCounts = from.choiceRandomLimitCounts;
}

BattleSetupInfo::BattleSetupInfo(const BattleSetupSaveInfo& saved) {
    copySaved(saved, *this);
    SetEventUpValues();
    // With false, the deckId and userEquipId just copied stay as they were saved.
    SetRestriction(false);
    SetSelectableQuests(); // last: what is above is worked out for the quest itself
}

// What comes from the master data is left out, and so is cost, which is -1 again after restoring.
Ref<BattleSetupInfo::BattleSetupSaveInfo> BattleSetupInfo::GetInfoForSave() const {
    auto saved = make<BattleSetupSaveInfo>();
    copySaved(*this, *saved);
    return saved;
}

bool BattleSetupInfo::hasBranch() const {
    // With two branches, index 1 is a branch, while 2 or -1 is none and questId is played. The
    // sign is tested before the cast to an unsigned type.
    return selectableQuestIds && selectedBranchIdx >= 0 && size_t(selectedBranchIdx) < selectableQuestIds.size();
}

int32_t BattleSetupInfo::TargetQuestId() const { return hasBranch() ? selectableQuestIds[selectedBranchIdx] : questId; }
int32_t BattleSetupInfo::TargetQuestBranchIdx() const { return hasBranch() ? selectedBranchIdx : 0; }

void BattleSetupInfo::SetEventUpValues() {
    // Returns without clearing, so bonuses set by an earlier call would stay.
    if (eventId < 1) return;
    if (table<EventDetailMaster>().HasFlag(eventId, EventDetailEntity::Flag::TYPE_BONUS_SKILL))
        eventUpValSetupInfo = make<EventUpValSetupInfo>(TargetQuestId(), questPhase, eventId);
}

void BattleSetupInfo::SetRestriction(bool isResetDeck) {
    questRestrictionInfo = make<QuestRestrictionInfo>(eventId, TargetQuestId(), questPhase);
    if (!isResetDeck) return;
    auto player = UserGameMaster::getSelfUserGame();
    auto& rules = *questRestrictionInfo;
    // One such rule is enough to leave deckId at 0 and take the player's active equipment.
    // Otherwise the active deck is used and 0 stands for that deck's own equipment.
    bool needsOwnParty = rules.IsNoSupportBattle() || rules.IsSupportOnly() || rules.IsServantNum() ||
                         rules.IsNpcMulitipleOrOnly() || rules.GetUserEventDeckNum() > 0;
    userEquipId = needsOwnParty ? player->getActiveUserEquipId() : 0;
    deckId = needsOwnParty ? 0 : player->activeDeckId;
    isChildFollower = false;
}

void BattleSetupInfo::SetSelectableQuests() {
    auto phase = table<QuestPhaseMaster>().getEntityFromId(questId, questPhase);
    // Without a row for the phase the list is absent, and hasBranch is false.
    selectableQuestIds = phase ? phase->getSelectableQuests() : List<int32_t>();
}

static bool isChallenged(int32_t questId) {
    auto quest = table<UserQuestMaster>().getEntityFromId(userId(), questId);
    // No row counts as not challenged, so the quest is shown as new.
    return quest && quest->challengeNum > 0;
}

Ref<BattleSetupInfo> BattleSetupInfo::ConvertBattleSetupInfo(int32_t warId, int32_t questId, int32_t questPhase,
                                                             bool isScriptBeforePartySelect, int32_t selectedBranch) {
    auto info = make<BattleSetupInfo>();
    info->warId = warId;
    info->questId = questId;
    info->selectedBranchIdx = selectedBranch;
    info->questPhase = questPhase;
    info->isQuestNew = !isScriptBeforePartySelect && !isChallenged(questId);
    info->isScriptBeforePartySelect = isScriptBeforePartySelect;
    // The branches aren't loaded yet, so this is the event of questId even when selectedBranch is
    // 1.
    info->eventId = table<QuestGroupMaster>().GetEventId(info->TargetQuestId());
    info->SetEventUpValues();
    info->SetRestriction(true);
    info->SetSelectableQuests();
    info->choiceRandomLimitCounts = "";
    return info;
}
}
