#pragma once
// Work on a thread of its own, for what reads or writes much:
//
//     Aside reading([file] { return files::read(file); });
//     co_await until([&reading] { return reading.isDone(); });
//     show(reading.result());
//
// The work may use only what belongs to it, or what nobody touches meanwhile. Whoever goes away before it is done waits
// for it. A stepped clock stands still meanwhile.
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

void runAside(std::function<void()> work); // on a thread that stands ready: to start one costs a frame too much

template<class Work> class Aside {
public:
    explicit Aside(Work work) : job_(std::make_shared<Job>(std::move(work))), result_(job_->run.get_future()) {
        engine::world().clock.hold();
        runAside([job = job_] { job->run(); });
    }
    Aside(const Aside&) = delete;
    ~Aside() {
        if (result_.valid()) result_.wait();
        job_->work.reset(); // what belongs to it goes on this thread, where it came from
        engine::world().clock.release();
    }
    bool isDone() const { return result_.wait_for(std::chrono::seconds(0)) == std::future_status::ready; }
    auto result() { return result_.get(); } // once

private:
    using Result = std::invoke_result_t<Work>;
    struct Job {
        explicit Job(Work wanted) : work(std::move(wanted)), run([this] { return (*work)(); }) {}
        std::optional<Work> work;
        std::packaged_task<Result()> run;
    };
    std::shared_ptr<Job> job_;
    std::future<Result> result_;
};
}
