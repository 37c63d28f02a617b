// How hard the quests are, each fought a hundred times at its recommended level, or with the party that it lends. Ends
// with those that are rarely won, or only after many turns.
//
//     balance_bench              the first chapter, trials and events
//     balance_bench 1000007 20   one quest, twenty times
#include "server/test_balance.h"
#include <cstdio>

int main(int argc, char** argv) {
    int64_t only = argc > 1 ? std::atoll(argv[1]) : 0;
    int32_t times = argc > 2 ? std::atoi(argv[2]) : 100;
    server::Balance balance;
    std::string odd;
    std::puts("  quest phase lv    won turns HP left  devices: ours, theirs");
    for (auto [id, phase] : balance.quests()) {
        if (only && id != only) continue;
        auto quest = balance.master().find("mstQuest", id);
        auto name = quest.text("name"), lv = quest.text("recommendLv");
        try {
            auto all = balance.fight(id, phase, times);
            std::printf("%7d %d %6s %5.0f %% %4.0f %5.0f %% %9.1f %6.1f   %s\n", int32_t(id), int32_t(phase),
                        lv.c_str(), all.won * 100, all.turns, all.hpLeft * 100, all.ours, all.theirs, name.c_str());
            if (!all.isPlayable()) odd += "\n  " + std::to_string(id) + " " + name;
        } catch (const std::exception& failure) {
            std::printf("%7d %d %s: %s\n", int32_t(id), int32_t(phase), name.c_str(), failure.what());
            odd += "\n  " + std::to_string(id) + " " + name;
        } catch (const server::Refusal&) { // nobody goes there without a helper
        }
    }
    std::printf("hardly won: %s\n", odd.empty() ? "none" : odd.c_str());
}
