/*
 * Runs work on background threads that are kept for reuse. A job is queued under the lock, and a
 * waiting thread or a new one takes it.
 */
#include "game/common/helpers/aside.h"
#include <condition_variable>
#include <mutex>
#include <thread>

namespace game {
namespace {
class Threads { // as many as were ever busy at once
public:
    void run(std::function<void()> work) {
        std::lock_guard lock(mutex);
        waiting.push_back(std::move(work));
        // Counts all queued jobs, because a woken thread stays in idle until it has the lock
        // again. Two quick jobs with one idle thread thus start a second.
        if (waiting.size() <= idle) return awake.notify_one();
        std::thread([this] { stand(); }).detach();
    }

private:
    void stand() {
        std::unique_lock lock(mutex);
        while (true) {
            ++idle;
            awake.wait(lock, [this] { return !waiting.empty(); });
            --idle;
            auto work = std::move(waiting.front());
            waiting.pop_front();
            // Released during the work, so that others can queue and take jobs meanwhile.
            lock.unlock();
            work();
            work = nullptr; // what it held goes here, too
            lock.lock();
        }
    }
    std::mutex mutex;
    std::condition_variable awake;
    std::deque<std::function<void()>> waiting;
    size_t idle = 0;
};
}
void runAside(std::function<void()> work) {
    // Never destroyed, because the detached threads go on using its lock and queue.
    static auto& threads = *new Threads; // they stand until the process ends
    threads.run(std::move(work));
}
}
