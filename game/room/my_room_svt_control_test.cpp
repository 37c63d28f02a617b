#include "engine/core/random.h"
#include "engine/core/world.h"
#include "game/room/my_room_svt_control.h"
#include <gtest/gtest.h>
#include <set>

namespace game {
// Everything is said in turn, and nothing twice in a row.
TEST(MyRoomSvtControl, SaysEverythingInTurn) {
    seedRandom(3);
    auto& speaker = world().addRoot(new GameObject("speaker")).add<MyRoomSvtControl>();
    VoiceList pieces;
    for (auto label : {"0_H010", "0_H020", "0_H030"}) {
        auto line = make<ServantVoiceData>();
        line->id = label;
        pieces.push_back(VoiceLines({line}));
    }
    EXPECT_EQ(speaker.playVoice({}), "");
    speaker.setSvtVoice(pieces, "");
    std::string before;
    std::set<std::string> round;
    for (int32_t i = 0; i < 30; ++i) {
        int32_t ends = 0;
        auto label = speaker.playVoice([&] { ++ends; });
        EXPECT_EQ(ends, 1); // this one has no voice, so it is over at once
        EXPECT_NE(label, before);
        before = label;
        round.insert(label);
        if (i == 2) EXPECT_EQ(round.size(), 3u);
    }
    speaker.setSvtVoice({pieces[0]}, "");
    for (int32_t i = 0; i < 3; ++i) EXPECT_EQ(speaker.playVoice({}), "0_H010");
}
}
