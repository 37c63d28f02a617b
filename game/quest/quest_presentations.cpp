// The story with which a quest begins, and the introduction of a new servant.
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_servant.h"
#include "game/quest/quest_check.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/story/script_manager.h"
#include "game/userdata/user_servant.h"

namespace game {
// The quest id comes from the terminal state, which must be set beforehand. A missing quest row
// simply means no start action.
bool clsQuestCheck::isPlayQuestStartAction() const {
    auto quest = table<QuestMaster>().getQuestEntity(TerminalPramsManager::QuestId);
    return quest && quest->hasStartAction != 0 && mfCheck_IsQuestNew(quest->id);
}
// The callback isn't lost when there is nothing to play: it is either handed to the script or
// called at once, and may be empty in the second case.
void clsQuestCheck::PlayQuestStartAction(std::function<void()> end_act) {
    if (isPlayQuestStartAction())
        ScriptManager::PlayQuestStart(TerminalPramsManager::WarId, TerminalPramsManager::QuestId, 0,
                                      std::move(end_act));
    else if (end_act)
        end_act();
}

// Collects at most two notices. The event text is written first; a friendship quest then takes its
// place and moves it to the next notice. If neither applies, all texts stay empty.
clsQuestCheck::Introduction clsQuestCheck::introductionOf(const Ref<UserServantEntity>& userSvtEntity, int32_t svt_id,
                                                          bool is_event_svt_get, bool checkQuestOpens,
                                                          bool isEventJoinSkip) const {
    Introduction texts;
    auto visit = userSvtEntity && !isEventJoinSkip ? userSvtEntity->getEventServant(true) : nullptr;
    // Joining goes before getting: a servant for whom both hold is announced with the join message
    // only.
    if (visit && userSvtEntity->IsEventJoin()) {
        texts.title = text("SUMMON_EVENT_SERVANT_TITLE_JOIN");
        texts.message = visit->joinMessage;
    } else if (visit && is_event_svt_get) {
        texts.title = text("SUMMON_EVENT_SERVANT_TITLE_GET");
        texts.message = visit->getMessage;
    }
    if (!checkQuestOpens) return texts;
    for (auto& quest : GetReleaseQuestEntityByServantGet(svt_id, TypeFlag::FRIENDSHIP)) {
        // With join message A and quest message B, B becomes the message and A the nextMessage.
        // Without an event text, the next notice stays empty and PlayGacha adds no dialog.
        if (!texts.message.empty()) {
            texts.nextTitle = texts.title;
            texts.nextMessage = texts.message;
        }
        texts.title = text("SUMMON_OPEN_FRINEDQUEST_TITLE");
        texts.message = LocalizationManager::Format("SUMMON_OPEN_FRINEDQUEST_NAME", quest->getQuestName());
        texts.opensQuest = true;
        break; // only the first one is named
    }
    return texts;
}

// An id below 1 stands for no owned servant. The null passed on rules out event texts, but a quest
// can still be announced through svt_id.
void clsQuestCheck::PlayGacha(int64_t user_svt_id, int32_t svt_id, int32_t limit_count, bool is_event_svt_get,
                              bool checkQuestOpens, std::function<void()> end_act) {
    auto& owned = table<UserServantMaster>();
    PlayGacha(user_svt_id < 1 ? nullptr : owned.getEntityFromId(user_svt_id), svt_id, limit_count, is_event_svt_get,
              checkQuestOpens, std::move(end_act), false);
}
void clsQuestCheck::PlayGacha(const Ref<UserServantEntity>& userSvtEntity, int32_t svt_id, int32_t limit_count,
                              bool is_event_svt_get, bool checkQuestOpens, std::function<void()> end_act,
                              bool isEventJoinSkip) {
    auto texts = introductionOf(userSvtEntity, svt_id, is_event_svt_get, checkQuestOpens, isEventJoinSkip);
    // The event text that had to make way is registered before the introduction starts.
    if (!texts.nextMessage.empty()) ScriptManager::SetAddNotificationDialog(false, texts.nextTitle, texts.nextMessage);
    ScriptManager::PlayGacha(userSvtEntity, svt_id, limit_count, true, texts.title, texts.message, texts.opensQuest,
                             std::move(end_act));
}
}
