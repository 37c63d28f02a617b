#include "game/stage/panels/battle_performance_continue.h"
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
FIELDS(BattlePerformanceContinue)

// What the device remembers until the server has taken the price.
enum ContinuePrice : int32_t { NONE, CRYSTAL, SPELLS };

void BattlePerformanceContinue::StartContinue(bool isProgress) {
    gameObject().isActive(true);
    run(offerContinue(isProgress));
}
Task BattlePerformanceContinue::offerContinue(bool isProgress) {
    world().clock.scale = 1;
    auto player = UserGameMaster::getSelfUserGame();
    int32_t spellId = ConstantMaster::getValue("GAME_OVER_COMMAND_SPELL_ID");
    auto spell = DataManager::getMasterData<CommandSpellMaster>().getEntityFromId(spellId);
    auto price = NONE;
    if (spell && !QuestMaster::HasFlag(perf->data->battle_ent->questId, QuestEntity::Flag::DISABLE_COMMAND_SPEEL) &&
        player->getCommandSpell() >= spell->consume) {
        auto answer = std::make_shared<std::optional<bool>>();
        perf->ask("BATTLE_CONTINUE_CHECK_SPELL", [answer](bool isYes) { *answer = isYes; });
        co_await until([answer] { return answer->has_value(); });
        if (**answer) price = SPELLS;
    }
    if (price == NONE && player->stone > 0) {
        auto answer = std::make_shared<std::optional<bool>>();
        perf->ask("BATTLE_CONTINUE_CHECK_STONE", [answer](bool isYes) { *answer = isYes; });
        co_await until([answer] { return answer->has_value(); });
        if (**answer) price = CRYSTAL;
    }
    if (price == NONE) {
        perf->logic->OpenBattleLoseDlg(true, false, whileAlive([this] { perf->answer("NG"); }));
        co_return;
    }

    BattleData::setContinueBattleFlg(price, false);
    int32_t count = perf->data->GetContinueCount();
    perf->data->procPlayerContinue(isProgress);
    auto reply = std::make_shared<std::string>();
    auto done = [reply](const std::string& result) { *reply = result; };
    int64_t battleId = perf->data->battle_ent->id;
    while (*reply != "ok") {
        reply->clear();
        if (price == SPELLS)
            NetworkManager::getRequest<BattleCommandSpellRequest>(done)->beginRequest(
                battleId, spellId, perf->data->waveClearNeedTurn, count, true);
        else
            NetworkManager::getRequest<BattleUseContinueRequest>(done)->beginRequest(
                battleId, perf->data->waveClearNeedTurn, count);
        co_await until([reply] { return !reply->empty(); });
        if (*reply != "ok") co_await seconds(1); // the network has told the player
    }
    perf->data->SuccessContinue();
    BattleData::setContinueBattleFlg(NONE, true);
    perf->answer("OK");
}
}
