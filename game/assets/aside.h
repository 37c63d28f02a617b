#pragma once
// Work on a thread of its own, for what reads or writes much:
//
//     Aside reading([file] { return files::read(file); });
//     co_await until([&reading] { return reading.isDone(); });
//     show(reading.result());
//
// The work may use only what belongs to it. Whoever goes away before it is done waits for it. A stepped clock stands
// still meanwhile.
#include "engine/core/world.h"
#include <future>

namespace game {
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
