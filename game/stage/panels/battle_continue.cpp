// After a defeat the party may rise again: for command spells, else for a star crystal.
#include "engine/core/world.h"
#include "game/battle/battle_logic.h"
#include "game/battle/data/battle_entity.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_spell.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/requests/battle_command_spell_request.h"
#include "game/net/requests/battle_use_continue_request.h"
#include "game/stage/director/battle_performance.h"
#include "game/userdata/user_game.h"

namespace game {
// What the device remembers until the server has taken the price.
enum ContinuePrice : int32_t { NONE, CRYSTAL, SPELLS };

void BattlePerformance::startContinue(bool isProgress) { run(offerContinue(isProgress)); }
// Asks at most two questions, and a no to spells still leads to the one about the crystal. It ends
// in answer("OK") after the server has accepted, or in answer("NG") from the lose dialog's
// callback.
Task BattlePerformance::offerContinue(bool isProgress) {
    world().clock.scale = 1;
    auto player = UserGameMaster::getSelfUserGame();
    int32_t spellId = ConstantMaster::getValue("GAME_OVER_COMMAND_SPELL_ID");
    auto spell = DataManager::getMasterData<CommandSpellMaster>().getEntityFromId(spellId);
    auto price = NONE;
    // Without a master entry for the spell, or with too few spells left, the first question is
    // skipped.
    if (spell && areSpellsAllowed() && player->getCommandSpell() >= spell->consume) {
        // The optional tells "no answer yet" from a no. It is shared so that the callback owns it
        // too and doesn't depend on this coroutine's frame.
        auto answer = std::make_shared<std::optional<bool>>();
        ask("BATTLE_CONTINUE_CHECK_SPELL", [answer](bool isYes) { *answer = isYes; });
        co_await until([answer] { return answer->has_value(); });
        if (**answer) price = SPELLS;
    }
    if (price == NONE && player->stone > 0) {
        auto answer = std::make_shared<std::optional<bool>>();
        ask("BATTLE_CONTINUE_CHECK_STONE", [answer](bool isYes) { *answer = isYes; });
        co_await until([answer] { return answer->has_value(); });
        if (**answer) price = CRYSTAL;
    }
    if (price == NONE) {
        logic->OpenBattleLoseDlg(true, false, whileAlive([this] { answer("NG"); }));
        co_return;
    }

    // Noted before the party is restored and before the first request, and cleared only after the
    // server's "ok", so the chosen price stays on record for as long as the request is open.
    BattleData::setContinueBattleFlg(price, false);
    // Read once, before procPlayerContinue, so each retry sends the same count.
    int32_t count = data->GetContinueCount();
    data->procPlayerContinue(isProgress);
    auto reply = std::make_shared<std::string>();
    auto done = [reply](const std::string& result) { *reply = result; };
    int64_t battleId = data->battle_ent->id;
    while (*reply != "ok") {
        // An empty reply means that none has come. Without the clear, a retry would take the last
        // failure for its own result and not wait.
        reply->clear();
        if (price == SPELLS)
            NetworkManager::getRequest<BattleCommandSpellRequest>(done)->beginRequest(
                battleId, spellId, data->waveClearNeedTurn, count, true);
        else
            NetworkManager::getRequest<BattleUseContinueRequest>(done)->beginRequest(battleId, data->waveClearNeedTurn,
                                                                                     count);
        co_await until([reply] { return !reply->empty(); });
        if (*reply != "ok") co_await seconds(1); // the network has told the player
    }
    data->SuccessContinue();
    BattleData::setContinueBattleFlg(NONE, true);
    answer("OK");
}
bool BattlePerformance::areSpellsAllowed() const {
    return !QuestMaster::HasFlag(data->battle_ent->questId, QuestEntity::Flag::DISABLE_COMMAND_SPEEL);
}
}
