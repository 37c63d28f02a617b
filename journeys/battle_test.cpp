// A battle as a player fights it: a skill, cards, the victory, and the way back.
#include "game/battle/battle_logic.h"
#include "game/boot/meridel_scene_manager.h"
#include "game/stage/battle_performance.h"
#include "game/stage/battle_performance_command_card.h"
#include "game/stage/battle_result_component.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/user_name_entry_component.h"
#include "journeys/journey.h"

namespace journeys {
struct BattleJourney : Journey {
    game::BattlePerformance& stage() { return *world().find<game::BattlePerformance>(); }
    bool isResult() { return stage().resultwindow->gameObject().isShown(); }
    bool isPlayersTurn() { return stage().attackButton->isShown(); }
};
TEST_F(BattleJourney, FoughtToTheEnd) {
    enterHub();
    waitForWindow<game::UserNameEntryComponent>();
    destroy(&world().find<game::UserNameEntryComponent>()->gameObject());
    auto setup = make<game::BattleSetupInfo>();
    setup->warId = 1;
    setup->questId = 1000001;
    setup->questPhase = 1;
    setup->deckId = 1;
    game::MeridelSceneManager::changeScene(game::SceneList::Type::BattleScript,
                                           game::MeridelSceneManager::FadeType::BLACK,
                                           make<game::TalkScriptInfo>(setup, game::TalkType::BATTLE_BEFORE, 0,
                                                                      game::TalkScriptInfo::WinResult::None, true));
    waitFor("BattleScene");
    runUntil([&] { return isPlayersTurn(); }, "the player's turn");
    show("battle-1-tactics");

    auto fighter = stage().playerParam[0].getData();
    auto skills = fighter->getActiveSkillInfos();
    ASSERT_FALSE(skills.isEmpty());
    stage().data->systemflg_skipskillconf = true;
    stage().clickSkill(skills[0]);
    stage().clickParam(*fighter); // chooses its target, when it needs one
    runUntil([&] { return isPlayersTurn() && skills[0]->chargeTurn > 0; }, "the skill");

    for (int32_t turn = 1; turn < 60 && !isResult(); ++turn) {
        tap("attackButton");
        runUntil([&] { return stage().commandPerf->isOpen(); }, "the cards");
        if (turn == 1) show("battle-2-cards");
        for (size_t card : {0, 1, 2}) stage().commandPerf->cards[card].OnClick();
        if (turn == 1) {
            runUntil([&] { return stage().currentAction() && stage().currentAction()->isCommandAttack(); }, "a strike");
            for (int32_t i = 0; i < 9; ++i) frame();
            show("battle-3-strike");
        }
        runUntil([&] { return isPlayersTurn() || isResult(); }, "the next turn");
    }
    ASSERT_TRUE(isResult());
    EXPECT_TRUE(stage().data->isResultWin());
    show("battle-4-result");
    stage().resultwindow->OnClickNext();
    runUntil([] { return game::MeridelSceneManager::getNowSceneName() != "BattleScene"; }, "the way out");
    EXPECT_EQ(world().clock.scale, 1);
}
}
