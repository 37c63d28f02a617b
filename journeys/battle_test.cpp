// A battle as a player fights it: a skill, cards, the victory, and the way back.
#include "game/battle/battle_logic.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_performance_continue.h"
#include "game/stage/panels/battle_performance_status.h"
#include "game/stage/panels/tactical_panel.h"
#include "game/stage/results/battle_result_component.h"
#include "game/stage/windows/battle_select_servant_window.h"
#include "game/stage/windows/battle_spell_window.h"
#include "game/stage/windows/battle_window_component.h"
#include "game/story/talk_script_info.h"
#include "game/ui/common/user_name_entry_component.h"
#include "journeys/whole_client.h"

namespace journeys {
struct BattleJourney : WholeClient {
    game::BattlePerformance& stage() { return *world().find<game::BattlePerformance>(); }
    bool isResult() { return stage().resultwindow->gameObject().isShown(); }
    bool isPlayersTurn() {
        return stage().logic && stage().logic->isTimingUseSkill() && stage().statusPerf->tacticalPanel->isOpen();
    }

    void enterBattle(int32_t questId) {
        enterHub();
        waitForWindow<game::UserNameEntryComponent>();
        destroy(&world().find<game::UserNameEntryComponent>()->gameObject());
        auto setup = make<game::BattleSetupInfo>();
        setup->warId = 1;
        setup->questId = questId;
        setup->questPhase = 1;
        setup->deckId = 1;
        using game::TalkScriptInfo;
        auto talk =
            make<TalkScriptInfo>(setup, game::TalkType::BATTLE_BEFORE, 0, TalkScriptInfo::WinResult::None, true);
        game::MeridelSceneManager::changeScene(game::SceneList::Type::BattleScript,
                                               game::MeridelSceneManager::FadeType::BLACK, talk);
        waitFor("BattleScene");
        runUntil([&] { return isPlayersTurn(); }, "the player's turn");
    }
    void openCards() {
        tap("attackButton");
        runUntil([&] { return stage().commandPerf->isOpen(); }, "the cards");
    }
    // Treasure devices first, then the hand from the left.
    void strike() {
        auto& cards = *stage().commandPerf;
        for (size_t card : {5, 6, 7, 0, 1, 2}) {
            if (cards.isOpen() && cards.selected().size() < 3 && cards.cards[card].getData())
                cards.cards[card].OnClick();
        }
    }
};

TEST_F(BattleJourney, FoughtToTheEnd) {
    enterBattle(1000001);
    show("battle-1-tactics");
    auto fighter = stage().statusPerf->playerParam[0].getData();
    auto skills = fighter->getActiveSkillInfos();
    ASSERT_FALSE(skills.isEmpty());
    stage().data->systemflg_skipskillconf = true;
    stage().statusPerf->tacticalPanel->clickSkill(skills[0]);
    if (stage().statusPerf->tacticalPanel->selectWindow->isOpen())
        stage().statusPerf->tacticalPanel->selectWindow->choose(fighter->uniqueId);
    runUntil([&] { return isPlayersTurn() && skills[0]->chargeTurn > 0; }, "the skill");

    for (int32_t turn = 1; turn < 60 && !isResult(); ++turn) {
        openCards();
        if (turn == 1) show("battle-2-cards");
        strike();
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
TEST_F(BattleJourney, WavesAndTreasureDevices) {
    enterBattle(1000002);
    stage().statusPerf->tacticalPanel->OnClickSpeed();
    bool hasSeenDevice = false;
    for (int32_t turn = 1; turn < 60 && !isResult(); ++turn) {
        for (auto& fighter : stage().data->getFieldPlayerServantList()) fighter->changeNp(fighter->lineMaxNp, false);
        openCards();
        if (turn == 1) show("battle-5-devices");
        strike();
        if (!std::exchange(hasSeenDevice, true)) {
            runUntil([&] { return stage().currentAction() && stage().currentAction()->isTypeTA(); }, "a device");
            for (int32_t i = 0; i < 12; ++i) frame();
            show("battle-6-device");
        }
        runUntil([&] { return isPlayersTurn() || isResult(); }, "the next turn");
    }
    ASSERT_TRUE(isResult());
    EXPECT_EQ(stage().data->getDispWaveCount(), 2);
}
TEST_F(BattleJourney, ACommandSpellThenGivenUp) {
    enterBattle(1000001);
    auto fighter = stage().statusPerf->playerParam[1].getData();
    fighter->hp = 1;
    tap("spell");
    show("battle-7-spells");
    stage().statusPerf->tacticalPanel->spellWindow->rows[0].OnClick();
    show("battle-8-target");
    stage().statusPerf->tacticalPanel->selectWindow->choose(fighter->uniqueId);
    runUntil([&] { return isPlayersTurn() && fighter->hp > 1; }, "the spell");
    EXPECT_EQ(fighter->hp, fighter->getMaxHp());
    stage().logic->playRetire();
    waitFor("TerminalScene");
    EXPECT_LT(game::BattleData::getResumeBattleId(), 1);
}
TEST_F(BattleJourney, GoesOnWhereItWasLeft) {
    enterBattle(1000002);
    openCards();
    strike();
    runUntil([&] { return isPlayersTurn(); }, "the second turn");
    auto hp = [&] {
        std::vector<int32_t> all;
        for (auto& one : stage().data->getServantList()) all.push_back(one->hp);
        return all;
    };
    auto before = hp();
    using Scenes = game::MeridelSceneManager;
    Scenes::transitionScene(game::SceneList::Type::Terminal);
    waitFor("TerminalScene");
    runUntil([] { return !Scenes::isBusy(); }, "the end of the change");
    frames(60); // the hub fades in
    Scenes::transitionScene(game::SceneList::Type::Battle);
    waitFor("BattleScene");
    runUntil([&] { return isPlayersTurn(); }, "the same turn");
    EXPECT_EQ(stage().data->turnCount, 2);
    EXPECT_EQ(hp(), before);
    show("battle-9-resumed");
}
TEST_F(BattleJourney, RisesAgainAfterADefeat) {
    enterBattle(1000002);
    auto isAsked = [&] { return stage().contPerf->bg->isShown(); };
    for (int32_t turn = 0; turn < 20 && !isAsked(); ++turn) {
        for (auto& enemy : stage().data->getFieldEnemyServantList()) enemy->hp = enemy->getMaxHp();
        for (auto& fighter : stage().data->getFieldPlayerServantList()) fighter->hp = 1;
        openCards();
        strike();
        runUntil([&] { return isPlayersTurn() || isAsked(); }, "the enemies");
    }
    ASSERT_TRUE(isAsked());
    int32_t count = stage().data->GetContinueCount();
    show("battle-10-defeat");
    tap("commandSpellSprite");
    frames(10);
    stage().contPerf->useCheckWindow->gameObject().child("yes")->send("OnClick");
    runUntil([&] { return isPlayersTurn(); }, "the next turn");
    for (auto& fighter : stage().data->getFieldPlayerServantList()) EXPECT_EQ(fighter->hp, fighter->getMaxHp());
    EXPECT_EQ(stage().data->GetContinueCount(), count + 1);
    show("battle-11-risen");
}
}
