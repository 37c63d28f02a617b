/*
 * Runs coroutines as jobs, each a stack of frames with the innermost last. resume() runs the top
 * frame until a Pause fills in job.wait or no frame is left; awaiting a Task only pushes its
 * frame. goOn() then picks the jobs whose wait is over in the given phase.
 */
#include "engine/core/world.h"
#include <algorithm>

namespace engine {
void Task::await_suspend(Frame waiting) {
    // Kept here as well, because the awaited frame is already destroyed when await_resume() looks
    // for its failure.
    job_ = waiting.promise().job;
    frame_.promise().job = job_;
    job_->frames.push_back(frame_); // resume() goes on with it
}
void Task::await_resume() const {
    if (job_->failure) std::rethrow_exception(std::exchange(job_->failure, nullptr));
}
void Pause::await_suspend(Task::Frame waiting) {
    auto& job = *waiting.promise().job;
    auto& clock = world().clock;
    // At game time 10, seconds(0.5) gives until = 10.5.
    job.wait = {what, (what == Wait::RealTime ? clock.realTime : clock.time) + delay, condition};
    job.since = clock.frame;
}
Pause finished(uint32_t task) {
    return until([task] { return !world().jobs.isRunning(task); });
}

uint32_t Jobs::start(Object& owner, Task task, std::string name) {
    // Held by pointer, so the job stays in place when its first piece starts others and jobs_
    // grows.
    auto& job = *jobs_.emplace_back(std::make_unique<Job>());
    job.id = ++lastId_;
    job.owner = &owner;
    job.name = std::move(name);
    job.frames.push_back(task.frame());
    task.frame().promise().job = &job;
    auto id = job.id;
    resume(job);
    return id;
}

// Waiting tasks are resumed from here and never from each other: a long chain needs no stack.
void Jobs::resume(Job& job) {
    job.wait = {};
    job.running = true;
    while (!job.frames.empty() && !job.stopped && job.wait.what == Wait::Nothing) {
        auto frame = job.frames.back();
        frame.resume();
        if (!frame.done()) continue;
        // Taken out before destroy() ends the promise. The frame below rethrows it in
        // await_resume(); with none left it is reported.
        job.failure = frame.promise().failure;
        job.frames.pop_back();
        frame.destroy();
    }
    job.running = false;
    if (job.stopped)
        unwind(job);
    else if (job.frames.empty() && job.failure)
        world().report(job.owner, "task " + job.name, std::exchange(job.failure, nullptr));
}
void Jobs::unwind(Job& job) {
    while (!job.frames.empty()) {
        auto frame = job.frames.back();
        // Popped first, so that a destructor which leads back here doesn't meet the same frame
        // again.
        job.frames.pop_back();
        frame.destroy();
    }
}
void Jobs::stop(const std::function<bool(const Job&)>& which) {
    for (size_t i = 0; i < jobs_.size(); ++i) { // locals that die may start and stop others
        auto& job = *jobs_[i];
        if (job.stopped || job.frames.empty() || !which(job)) continue;
        job.stopped = true;
        // A running coroutine must not be destroyed; resume() unwinds it once it suspends.
        if (!job.running) unwind(job);
    }
}
bool Jobs::isRunning(uint32_t id) const {
    return std::ranges::any_of(jobs_,
                               [=](auto& job) { return job->id == id && !job->stopped && !job->frames.empty(); });
}
bool Jobs::isDue(Job& job, Wait::For phase) {
    if (job.running || job.stopped || job.frames.empty()) return false;
    if ((job.wait.what == Wait::EndOfFrame) != (phase == Wait::EndOfFrame)) return false;
    auto& clock = world().clock;
    if (phase != Wait::EndOfFrame && job.since == clock.frame) return false; // a wait lasts into a later frame
    if (job.wait.what == Wait::Frames) return clock.isDue(job.wait.until);
    if (job.wait.what == Wait::RealTime) return job.wait.until <= clock.realTime + 1e-6;
    if (job.wait.what != Wait::Condition) return true;
    try {
        return job.wait.condition();
    } catch (...) {
        world().report(job.owner, "task " + job.name, std::current_exception());
        // A condition that throws ends its task, or it would be tested and reported again each
        // frame.
        job.stopped = true;
        unwind(job);
        return false;
    }
}
void Jobs::goOn(Wait::For phase) {
    // Jobs started during the loop wait for the next call. Finished ones are erased only
    // afterwards, so the indices hold.
    for (size_t i = 0, n = jobs_.size(); i < n; ++i) {
        if (auto& job = *jobs_[i]; isDue(job, phase)) resume(job);
    }
    std::erase_if(jobs_, [](auto& job) { return !job->running && job->frames.empty(); });
}
}
