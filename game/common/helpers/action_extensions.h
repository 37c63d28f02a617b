#pragma once
// Calls a callback that may be empty.
//
// The callback stays alive while it runs. So it may do what ends of movements do all the time: start the next one, and
// with it replace the very callback that is running.
#include <functional>
#include <utility>

namespace game {
using Callback = std::function<void()>;

template<class... P, class... A> void Call(std::function<void(P...)> action, A&&... arguments) {
    if (action) action(std::forward<A>(arguments)...);
}
// Leaves nothing of it behind: it may set the next one.
inline void callOnce(Callback& action) { Call(std::exchange(action, nullptr)); }
}
