/*
 * Runs a table of rank kinds through GetRankString and compares the text, from plain letters to
 * kinds without one.
 */
#include "game/common/kinds/status_rank.h"
#include <gtest/gtest.h>

using namespace game;

TEST(StatusRanks, AsPlayersReadThem) {
    using Kind = StatusRank::Kind;
    for (auto& [kind, text] : {std::pair(Kind::A, "A"),
                               {Kind::A_PLUS3, "A+++"},
                               {Kind::E_MINUS, "E-"},
                               {Kind::EX, "EX"},
                               {Kind::QUESTION, "?"},
                               {Kind::NONE, ""},
                               {Kind(0), ""}})
        EXPECT_EQ(StatusRank::GetRankString(kind), text) << int32_t(kind);
}
