// What the hub tells after a quest: which quests, profiles and costumes have opened. What cannot be shown now is kept
// on the device for the next visit.
#include "engine/core/log.h"
#include "engine/device/preferences.h"
#include "game/hub/quest_clear_chain.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/masterdata/tables/servant/servant_costume.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
// Builds message dialogs from the quest just played and shows them one after another, or writes
// them to preferences as one JSON text. StartQuestClearChangeAction is the way in after a quest:
// it gathers new messages in qcChangeMessages, adds the stored ones, and then either opens the
// chain or writes the list. The same list serves for gathering, showing and writing, so it is
// cleared after each use. writeMessages replaces the stored text as a whole, so the stored
// messages must be loaded before it is called.
static engine::Preferences& preferences() { return engine::Preferences::sealed(); }

// ---- keeping them
static List<Ref<AdditionalDlgMessage>> storedMessages() {
    // No key means nothing is kept, because writeMessages removes the key rather than storing an
    // empty list.
    if (!preferences().has(QuestClearChain::TERMINAL_DIALOG_MESSAGES_KEY))
        return List<Ref<AdditionalDlgMessage>>::empty();
    try {
        auto text = preferences().getText(QuestClearChain::TERMINAL_DIALOG_MESSAGES_KEY);
        return orEmpty(JsonManager::DeserializeArray<AdditionalDlgMessage>(text));
    } catch (const std::exception& damaged) {
        // A text that cannot be parsed costs its messages but not the visit: the caller gets an
        // empty list, and the next write or the end of a shown chain replaces or removes the text.
        engine::log::warn(std::string("messages of the hub are lost: ") + damaged.what());
        return List<Ref<AdditionalDlgMessage>>::empty();
    }
}
void QuestClearChain::LoadTerminalDialogueMessages() {
    for (auto& message : storedMessages()) AddMessageToTerminalDialogue(message);
}
void QuestClearChain::SaveTerminalDialogueMessages() {
    // Loading first merges the old messages with those just gathered; writing without it would
    // overwrite the old ones.
    LoadTerminalDialogueMessages();
    writeMessages();
}
void QuestClearChain::writeMessages() {
    if (qcChangeMessages.empty())
        preferences().remove(TERMINAL_DIALOG_MESSAGES_KEY);
    else
        preferences().setText(TERMINAL_DIALOG_MESSAGES_KEY,
                              JsonManager::toJson(List<Ref<AdditionalDlgMessage>>(qcChangeMessages)));
    preferences().save();
    // The list is emptied once it is on the device, so a later load does not meet the same
    // messages still in memory.
    qcChangeMessages.clear();
}
bool QuestClearChain::IsDuplicateTerminalDialogueMessages(const std::string& text) {
    // Only stored messages are compared, not those still waiting in qcChangeMessages. An empty
    // text never counts as a duplicate, which matters for costume messages, since they carry no
    // text.
    return !text.empty() &&
           std::ranges::any_of(storedMessages(), [&](auto& stored) { return stored->Message == text; });
}
void QuestClearChain::SetMaterialAddSvts(int32_t svtId, const std::string& message) {
    AddMessageToTerminalDialogue(
        make<AdditionalDlgMessage>(AdditionalDlgMessage::TYPE::SERVANT_MATERIAL, svtId, message));
    // Saved at once, not shown: the message waits for the next time the stored ones are loaded.
    SaveTerminalDialogueMessages();
}

// ---- showing them
void QuestClearChain::ShowTerminalMessagesDialogue(Callback callback) {
    // Whatever was gathered but not written is dropped here, so this shows just what the device
    // holds.
    qcChangeMessages.clear();
    LoadTerminalDialogueMessages();
    OpenTerminalMessages(0, std::move(callback));
}
void QuestClearChain::OpenTerminalMessages(size_t index, Callback callback) {
    // Each dialog opens the next one when it closes: with two messages the calls run with index 0,
    // 1 and 2, and 2 falls through to the cleanup. The stored text stays until then, so a game
    // killed halfway tells the stored ones again from the first.
    if (index < qcChangeMessages.size())
        return qcChangeMessages[index]->Open(whileAlive([=, this] { OpenTerminalMessages(index + 1, callback); }));
    qcChangeMessages.clear();
    preferences().remove(TERMINAL_DIALOG_MESSAGES_KEY); // before anybody keeps new ones
    preferences().save();                               // or a killed game would tell them again
    Call(callback);
}

// ---- what this quest has opened
static bool isPowerUpQuest(const QuestEntity& quest) {
    auto war = table<WarMaster>().getEntityFromId(quest.GetWarId());
    // Only the war itself and its direct children count; a quest whose war is not in the table is
    // no power-up quest.
    return war && (war->id == BalanceConfig::PowerUpQuestWarId || war->parentWarId == BalanceConfig::PowerUpQuestWarId);
}

// Works on UTF-8, where further bytes look like 10xxxxxx. For "é" (C3 A9), A9 & C0 gives 80 and is
// popped by the loop, C3 & C0 gives C0 and ends it, and the last line pops C3. A line break is a
// single byte, so only the last line acts.
static void dropLastLetter(std::string& text) {
    while (!text.empty() && (text.back() & 0xC0) == 0x80) text.pop_back(); // its further bytes
    if (!text.empty()) text.pop_back();
}
void QuestClearChain::addOpenedQuests(Ref<AdditionalDlgMessage>& story) {
    std::vector<Ref<QuestEntity>> powerUps, stories;
    auto& check = clsQuestCheck::Instance();
    for (auto& release : table<QuestReleaseMaster>().getListByTargetAndCondType(TerminalPramsManager::QuestId,
                                                                                int32_t(CondType::Kind::QUEST_CLEAR))) {
        auto quest = table<QuestMaster>().getQuestEntity(release->questId);
        // The release row only ties a quest to the one played; whether it is really open is asked
        // separately.
        if (!quest || !check.IsQuestRelease(quest->id, -1, CondType::Kind::NONE)) continue;
        if (QuestEntity::TypeFlag::EVENT == quest->GetTypeFlag() && isPowerUpQuest(*quest)) powerUps.push_back(quest);
        // Quests of other types that open here are passed over without a message.
        if (QuestEntity::TypeFlag::FRIENDSHIP == quest->GetTypeFlag()) stories.push_back(quest);
    }
    if (!stories.empty()) {
        auto text = game::text("QUEST_START_ACTION_TITLE_STORY");
        Ref<QuestEntity> target;
        for (auto& quest : stories) {
            auto servant = table<ServantMaster>().getEntityFromId(quest->getServantId());
            if (!servant) continue;
            text += LocalizationManager::Format("QUEST_CLEAR_CHANGE_ACTION_STORY_FORMAT", servant->getName(),
                                                quest->getQuestName());
            // The dialog's target is the quest with the highest priority, and a tie goes to the
            // later one: priorities 5, 8, 8 pick the third.
            if (!target || quest->getPriority() >= target->getPriority()) target = quest;
        }
        constexpr size_t WithoutScrolling = 2; // then no line break ends the text
        if (stories.size() <= WithoutScrolling) dropLastLetter(text);
        // Handed back instead of added, so that the caller can put it after profiles, costume and
        // stored messages. It also carries the number of power-up quests opened with it.
        story = make<AdditionalDlgMessage>(AdditionalDlgMessage::TYPE::QUEST_STORY, target ? target->id : 0, text,
                                           int32_t(powerUps.size()));
    }
    if (!powerUps.empty()) {
        std::string text;
        for (auto& quest : powerUps)
            text += LocalizationManager::Format("QUEST_CLEAR_CHANGE_ACTION_POWERUP_FORMAT", quest->getQuestName());
        text += "\n" + game::text("QUEST_CLEAR_CHANGE_ACTION_STORY");
        AddMessageToTerminalDialogue(make<AdditionalDlgMessage>(AdditionalDlgMessage::TYPE::QUEST, 0, text));
    }
}

void QuestClearChain::addOpenedProfiles() {
    // A finished quest looks up the profiles under phase 0, a mere phase under PhaseCnt + 1, so a
    // PhaseCnt of 1 asks for 2.
    auto phase = TerminalPramsManager::IsQuestClear ? 0 : TerminalPramsManager::PhaseCnt + 1;
    for (auto id : table<ServantCommentMaster>().GetServantListWithQuestClear(TerminalPramsManager::QuestId, phase)) {
        auto servant = table<ServantMaster>().getEntityFromId(id);
        if (!servant) continue;
        auto known = table<UserServantCollectionMaster>().getEntityFromId(userId(), id);
        auto& copies = table<UserServantMaster>().getCopies(id);
        bool isGuest = std::ranges::any_of(copies, [](auto& owned) { return owned->IsEventJoin(); });
        // Only servants for whom IsOrganization holds must be known to the player, either through
        // the collection or through a copy that joined for an event. The others are told of
        // regardless.
        if (servant->IsOrganization() && !(known && known->IsGet()) && !isGuest) continue;
        AddMessageToTerminalDialogue(make<AdditionalDlgMessage>(
            AdditionalDlgMessage::TYPE::SERVANT_MATERIAL, id,
            LocalizationManager::Format("QUEST_CLEAR_CHANGE_ACTION_COLLECTION", servant->getName())));
    }
}

void QuestClearChain::addCostume() {
    if (TerminalPramsManager::questClearCostumeGet.isEmpty()) return;
    auto got = TerminalPramsManager::questClearCostumeGet[0];
    // Emptied before the checks, so the costume is not tried again on the next visit even if one
    // of them fails. Only the first entry is used.
    TerminalPramsManager::questClearCostumeGet = {};
    if (!table<UserServantCollectionMaster>().getEntityFromId(userId(), got->svtId)) return;
    if (!table<ServantCostumeMaster>().getEntityFromId(got->svtId, got->costumeId)) return;
    AddMessageToTerminalDialogue(
        make<AdditionalDlgMessage>(AdditionalDlgMessage::TYPE::SERVANT_COSTUME, got->svtId, "", got->costumeId));
}

void QuestClearChain::StartQuestClearChangeAction() {
    Ref<AdditionalDlgMessage> story;
    auto played = table<UserQuestMaster>().getEntityFromId(userId(), TerminalPramsManager::QuestId);
    if (TerminalPramsManager::IsPhaseClear && played) {
        // The clear is already counted here, so the first one reads 1. In a quest of three phases
        // the first two leave clearNum at 0 and tell only profiles; the third makes it 1 and tells
        // quests too. Later clears tell neither.
        bool isFirstClear = TerminalPramsManager::IsQuestClear && played->clearNum == 1;
        if (isFirstClear) addOpenedQuests(story);
        if (isFirstClear || played->clearNum == 0) addOpenedProfiles();
    }
    // Outside the condition above, because a costume may be waiting even when no phase was
    // cleared.
    addCostume();
    LoadTerminalDialogueMessages();
    if (story) AddMessageToTerminalDialogue(story);
    if (qcChangeMessages.empty()) return StartScene();
    // With no mCallBeforeFadein the scene starts when the last dialog closes; otherwise the
    // messages are put by and it starts at once.
    if (!mCallBeforeFadein) return OpenTerminalMessages(0, [this] { StartScene(); });
    // SaveTerminalDialogueMessages would load the stored messages a second time.
    writeMessages(); // the stored ones are among them
    StartScene();
}
}
