/*
 * Tests summoning from the drawn result to its reveal on screen. Two tests feed rows to a
 * TestPlayer and check plain functions: what summonInfoOf() makes of a drawn card, and which draws
 * waysToDraw() still offers. The other two build a reveal inside the hub, start it with Play() and
 * let frames() move time on, once with the component's own test cards and once led by a state
 * machine from the layout.
 */
#include "engine/scene/clip_player.h"
#include "engine/scene/graph.h"
#include "engine/view/texture_widget.h"
#include "game/common/format_text.h"
#include "game/common/signed_in.h"
#include "game/summon/summon_effect_component.h"
#include "game/summon/summon_offers.h"
#include "game/summon/summon_result_component.h"
#include "game/ui/common/test_hub.h"
#include "game/userdata/test_player.h"
#include <gtest/gtest.h>

using namespace game;
using Effect = SummonEffectComponent;

// Which cards seem to be less at first, and which are announced.
TEST(Summon, OnlyServantsOfTheBetterMetalsSurprise) {
    TestPlayer player;
    // Servants 1 to 3 differ in rarity (5, 4, 3), 4 in class, 5 and 6 in type. The command code
    // shares id 1 with a servant, so only the drawn type, 11, tells them apart.
    player.rows(R"("mstSvt":[{"id":1,"type":1,"classId":1},{"id":2,"type":1,"classId":1},{"id":3,"type":1,"classId":1},
                             {"id":4,"type":1,"classId":9},{"id":5,"type":6,"classId":1},{"id":6,"type":3,"classId":1}],
                   "mstSvtLimit":[{"svtId":1,"rarity":5},{"svtId":2,"rarity":4},{"svtId":3,"rarity":3},
                                  {"svtId":4,"rarity":5},{"svtId":5,"rarity":5},{"svtId":6,"rarity":5}],
                   "mstCommandCode":[{"id":1,"rarity":2}])");
    using Notice = Effect::NoticeEffect;
    using Card = Effect::CardType;
    struct Case {
        int32_t id, type;
        float chance;
        int32_t key; // of 100
        bool isUp;
        Notice notice;
        Card card;
        bool isNew = true;
    };
    // For servant 1 at 0.1 the key decides: 50 gives a rank-up, 30 an SR notice, 10 an SSR one. At
    // 0.3 key 50 gives neither, while rarity 4 still ranks up there and stops at 0.4. The rows for
    // ids 3 to 6 and the command code use values that would move servant 1, yet stay plain.
    for (auto& c : std::vector<Case>{{1, 1, 0.1f, 50, true, Notice::NONE, Card::SERVANT},
                                     {1, 1, 0.3f, 50, false, Notice::NONE, Card::SERVANT},
                                     {1, 1, 0.1f, 30, false, Notice::SR, Card::SERVANT},
                                     {1, 1, 0.1f, 10, false, Notice::SSR, Card::SERVANT},
                                     {2, 1, 0.3f, 50, true, Notice::NONE, Card::SERVANT},
                                     {2, 1, 0.3f, 10, false, Notice::SR, Card::SERVANT},
                                     {2, 1, 0.4f, 50, false, Notice::NONE, Card::SERVANT},
                                     {3, 1, 0.1f, 10, false, Notice::NONE, Card::SERVANT},
                                     {4, 1, 0.1f, 50, false, Notice::NONE, Card::SERVANT},
                                     {5, 6, 0.1f, 10, false, Notice::NONE, Card::CANCER},
                                     {6, 3, 0.1f, 10, false, Notice::NONE, Card::OTHER, false},
                                     {1, 11, 0.1f, 10, false, Notice::NONE, Card::COMMAND_CODE}}) {
        auto drawn = make<GachaInfos>();
        drawn->objectId = c.id;
        drawn->type = c.type;
        // True for each row, so the false expected for type 3 must come from summonInfoOf()
        // itself.
        drawn->isNew = true;
        // A fixed key in place of a random one; the sum is checked because the keys in the table
        // are meant out of 100.
        auto info = summonInfoOf(*drawn, c.chance, [&](int32_t sum) {
            EXPECT_EQ(sum, 100);
            return c.key;
        });
        SCOPED_TRACE(std::to_string(c.id) + " of type " + std::to_string(c.type) + ", " + std::to_string(c.key));
        EXPECT_EQ(info.IsRankUp, c.isUp);
        EXPECT_EQ(info.NoticeRarity, c.notice);
        EXPECT_EQ(info.CardType, c.card);
        EXPECT_EQ(info.IsNewCard, c.isNew);
    }
}

TEST(Summon, ALimitedOneOffersNoMoreThanItHasLeft) {
    TestPlayer player;
    auto offered = [&](int32_t drawn) {
        player.rows(formatText(R"("mstGacha":[{"id":1,"type":1,"shopId1":1,"shopId2":2,"drawNum1":1,"drawNum2":10,
                                               "maxDrawNum":15}],
                                  "userGame":[{"userId":{0}}],"userGacha":[{"userId":{0},"gachaId":1,"num":{1}}])",
                               userId(), drawn));
        std::string counts;
        for (auto& way : waysToDraw(*table<GachaMaster>().getEntityFromId(1)))
            counts += std::to_string(way.gachaTime) + " ";
        return counts;
    };
    // Of 15 draws, 5 used leave 10, enough for both ways; 6 leave 9, so the ten falls away; 15
    // leave none.
    EXPECT_EQ(offered(5), "1 10 ");
    EXPECT_EQ(offered(6), "1 ");
    EXPECT_EQ(offered(15), "");
}

// Whoever lays it out sees cards without any download.
TEST_F(HubTest, TestCardsStandForAllOthers) {
    auto& reveal =
        world().addRoot(&buildTree(readLayout("reveal like=Summon/Reveal EditMode=true\n", "Reveal"), "Reveal"));
    auto& effect = *reveal.get<Effect>();
    std::vector<Effect::SummonInfo> cards(1);
    cards[0].ServantId = 7;
    cards[0].Rarity = Rarity::TYPE::SSRARE;
    // The rank-up is what lets the first card look lesser than the second, as checked below.
    cards[0].IsRankUp = true;
    effect.Play(cards, 0, false, {});
    frames(0.5);
    EXPECT_TRUE(effect.stage->isPlaying());
    auto colourOf = [&](auto& card) {
        EXPECT_EQ(card->mainTexture(), effect.testCards.get());
        return card->colour();
    };
    EXPECT_EQ(colourOf(effect.first), colourOf(effect.back));
    EXPECT_NE(colourOf(effect.first), colourOf(effect.second)) << "the better metal";
    EXPECT_EQ(effect.art->getBelow<engine::TextureWidget>(true)->mainTexture(), effect.testCards.get());
    takeLog();
}

// A downloaded reveal may bring a state machine that tells it in its own way, each time from the beginning.
TEST_F(HubTest, ADownloadedGraphTellsTheReveal) {
    // countIndex is 1, so the graph tells the second card. Begin and Card are left on events,
    // INIT_DONE and SETUP_DONE, and Turn closes with endAnimation.
    auto& reveal = world().addRoot(&buildTree(readLayout(R"(Reveal SummonEffectComponent StateMachine off
  card
graph
  int countMax, int countIndex = 1, bool IsNoSkip, text CardNodeName = card, int Rank, int ServantId
  text UpAnimationName
  Begin: InitSummonEffect; INIT_DONE > Card
  Card:  UpdateCardTexture; SETUP_DONE > Turn
  Turn:  SetUpAnimation; FadeIn; wait 0.1; endAnimation
)",
                                                         "Reveal"),
                                              "Reveal"));
    auto& graph = *reveal.get<StateMachine>();
    // The second round fails if the graph stays where the first one left it.
    for (int32_t time = 0; time < 2; ++time) {
        std::vector<Effect::SummonInfo> cards(2);
        cards[1].ServantId = 7;
        reveal.get<Effect>()->Play(cards, 5, true, say("over"));
        // At most 30 steps, so that a stuck graph fails the test rather than hanging it.
        for (int32_t i = 0; i < 30 && heard.empty(); ++i) frames(0.5);
        EXPECT_EQ(took(), Lines{"over"});
        EXPECT_EQ(graph.get<int32_t>("countMax"), 2);
        EXPECT_EQ(graph.get<int32_t>("ServantId"), 7);
        EXPECT_EQ(graph.get<std::string>("UpAnimationName"), Effect::RANKUP_NONE_ANIMATION);
    }
    takeLog();
}
