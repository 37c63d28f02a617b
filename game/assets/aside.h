#pragma once
// Work on a thread of its own, for what reads or writes much:
//
//     Aside reading([file] { return files::read(file); });
//     co_await until([&reading] { return reading.isDone(); });
//     show(reading.result());
//
// The work may use only what belongs to it. Whoever goes away before it is done waits for it. A stepped clock stands
// still meanwhile.
//
// Long work that must stay on the main thread goes on over several frames:
//
//     for (TimeSlice slice; auto& row : rows) {
//         add(row);
//         if (slice.isOver()) co_await nextFrame();
//     }
#include "engine/core/world.h"
#include <future>

namespace game {
inline constexpr size_t MuchWork = 100 << 10; // bytes to decipher, unpack, parse, write or copy: more goes aside

class TimeSlice {
public:
    bool isOver() { // of this frame; the next one has its own
        auto now = Clock::now();
        auto frame = engine::world().clock.frame;
        if (std::exchange(frame_, frame) != frame) end_ = now + Length;
        return now >= end_;
    }

private:
    using Clock = std::chrono::steady_clock;
    static constexpr auto Length = std::chrono::milliseconds(4);
    uint64_t frame_ = engine::world().clock.frame;
    Clock::time_point end_ = Clock::now() + Length;
};

template<class Work> class Aside {
public:
    explicit Aside(Work work) : future_(std::async(std::launch::async, std::move(work))) {
        engine::world().clock.hold();
    }
    Aside(const Aside&) = delete;
    ~Aside() { engine::world().clock.release(); }
    bool isDone() const { return future_.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
    auto result() { return future_.get(); } // once

private:
    std::future<std::invoke_result_t<Work>> future_;
};
}
