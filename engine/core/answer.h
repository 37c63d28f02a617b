#pragma once
// A question to somebody who calls back, written as a value:
//
//     bool isYes = co_await answer<bool>([&](auto tell) { dialog->Open(text, tell); });
//
// So a chain of questions, requests and windows stands in one task, in its order. Only the first word counts. Who dies
// or drops `tell` without a word has cancelled: the answer is then an empty T. When the asking component is hidden or
// destroyed meanwhile, its task ends here, and a later word is heard by nobody.
#include "engine/core/task.h"
#include <optional>

namespace engine {
template<class T> class Answer {
public:
    template<class Ask> explicit Answer(Ask&& ask) : told_(std::make_shared<std::optional<T>>()), wait_(heard()) {
        auto last = std::shared_ptr<void>(nullptr, [told = told_](void*) { // goes with the last copy of `tell`
            if (!*told) told->emplace();
        });
        ask([told = told_, last](T word = {}) {
            if (!*told) *told = std::move(word);
        });
    }
    bool await_ready() const { return told_->has_value(); }
    void await_suspend(Task::Frame waiting) { wait_.await_suspend(waiting); }
    T await_resume() { return std::move(**told_); }

private:
    Pause heard() const {
        return until([told = told_] { return told->has_value(); });
    }
    std::shared_ptr<std::optional<T>> told_;
    Pause wait_;
};
template<class T, class Ask> Answer<T> answer(Ask&& ask) { return Answer<T>(std::forward<Ask>(ask)); }

struct Told {}; // for callbacks without a value: co_await answer<Told>([&](auto tell) { fade->Out(tell); });
}
