#pragma once
// Waits written as straight code, on the main thread:
//
//     Task Blink(int32_t times) {
//         while (times-- > 0) {
//             lamp->isEnabled(!lamp->isEnabled());
//             co_await seconds(0.5f);
//         }
//     }
//
// A component starts it with run(Blink(3)); its first piece runs at once. It ends, wherever it waits, when its object
// is hidden or destroyed; its locals are then destroyed in order. A failure inside reaches the task that waits for it,
// at last the log. A task that nobody starts or awaits does nothing.
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>
#include <vector>

namespace engine {
class Object;
struct Job;

class [[nodiscard]] Task { // trivial on purpose: the job owns the frames
public:
    struct promise_type {
        Job* job = nullptr;
        std::exception_ptr failure;
        Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
        std::suspend_always initial_suspend() noexcept { return {}; }
        std::suspend_always final_suspend() noexcept { return {}; }
        void return_void() {}
        void unhandled_exception() { failure = std::current_exception(); }
    };
    using Frame = std::coroutine_handle<promise_type>;
    explicit Task(Frame frame) : frame_(frame) {}
    Frame frame() const { return frame_; }

    bool await_ready() const { return false; }
    void await_suspend(Frame waiting);
    void await_resume() const;

private:
    Frame frame_;
    Job* job_ = nullptr;
};

// What a task is given must live as long as it does, so references and lambdas (their captures die) are refused. A
// member function's own object is a reference too, and fine: the task ends with the component. A closure is told by
// being incomplete inside its own body.
template<class A>
constexpr bool isTheObject = requires {
    sizeof(std::remove_reference_t<A>);
} && std::is_class_v<std::remove_reference_t<A>> && !std::is_const_v<std::remove_reference_t<A>>;
template<class... A> constexpr bool outlives = true;
template<class First, class... A>
constexpr bool outlives<First, A...> =
    (!std::is_reference_v<First> || isTheObject<First>) && (!std::is_reference_v<A> && ...);

struct Wait { // what a job waits for
    enum For : uint8_t { Nothing, Frames, RealTime, Condition, EndOfFrame } what = Nothing;
    double until = 0;
    std::function<bool()> condition = {};
};

struct Pause {
    Wait::For what;
    double delay;
    std::function<bool()> condition = {};
    bool await_ready() const { return condition && condition(); }
    void await_suspend(Task::Frame waiting);
    void await_resume() const {}
};
inline Pause nextFrame() { return {Wait::Frames, 0}; }
inline Pause seconds(double gameTime) { return {Wait::Frames, gameTime}; }
inline Pause realSeconds(double time) { return {Wait::RealTime, time}; } // not slowed or stopped by the time scale
inline Pause endOfFrame() { return {Wait::EndOfFrame, 0}; }              // after drawing
// Goes on at once when the condition holds already, else tests it each frame.
inline Pause until(std::function<bool()> condition) { return {Wait::Condition, 0, std::move(condition)}; }

struct Job {
    uint32_t id = 0;
    Object* owner = nullptr; // a component
    std::string name;
    std::vector<Task::Frame> frames; // the innermost last
    Wait wait;
    uint64_t since = 0; // the frame in which the wait began
    std::exception_ptr failure;
    bool running = false, stopped = false;
};

// All tasks under way. Components use it through run() and stop().
class Jobs {
public:
    uint32_t start(Object& owner, Task task, std::string name);
    void stop(const std::function<bool(const Job&)>& which); // a running one ends at its next wait
    bool isRunning(uint32_t id) const;
    void goOn(Wait::For phase); // resumes what is due: Frames or EndOfFrame

private:
    bool isDue(Job& job, Wait::For phase);
    void resume(Job& job);
    static void unwind(Job& job);
    std::vector<std::unique_ptr<Job>> jobs_;
    uint32_t lastId_ = 0;
};

void startCalled(Object& component, Task task); // for an operation that is a task, called by name
// The tasks that operations called by name have started while `call` ran.
std::vector<uint32_t> tasksCalledBy(const std::function<void()>& call);
Pause finished(uint32_t task); // waits for a task that was started elsewhere
}

template<class... A> struct std::coroutine_traits<engine::Task, A...> {
    static_assert(engine::outlives<A...>, "a task takes its arguments by value and is never a lambda");
    using promise_type = engine::Task::promise_type;
};
