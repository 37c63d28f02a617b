#pragma once
// What the status dialog tells at its end. A caller takes as much as it cares for:
//
//     [](bool isModify)   [](bool isModify, int32_t questId)   [](bool isModify, bool isIndividualityChanged)
//     [](bool isModify, bool isIndividualityChanged, int32_t questId)
//
// Only those that take a quest are offered the servant's quests in the dialog.
#include <cstdint>
#include <functional>

namespace game {
class StatusDialogEnd {
public:
    StatusDialogEnd() = default;
    StatusDialogEnd(std::nullptr_t) {}
    template<class F>
        requires(!std::is_same_v<F, StatusDialogEnd>)
    StatusDialogEnd(F f) {
        if constexpr (std::is_invocable_v<F, Only<bool>, Only<bool>, Only<int32_t>>) {
            end_ = std::move(f);
            takesQuest_ = true;
        } else if constexpr (std::is_invocable_v<F, Only<bool>, Only<int32_t>>) {
            end_ = [f = std::move(f)](bool isModify, bool, int32_t questId) { f(isModify, questId); };
            takesQuest_ = true;
        } else if constexpr (std::is_invocable_v<F, Only<bool>, Only<bool>>) {
            end_ = [f = std::move(f)](bool isModify, bool isChanged, int32_t) { f(isModify, isChanged); };
        } else {
            end_ = [f = std::move(f)](bool isModify, bool, int32_t) { f(isModify); };
        }
    }
    bool losesChanges = false; // of the caller's, when the player goes on to a quest: he is told before
    bool takesQuest() const { return takesQuest_; }
    explicit operator bool() const { return bool(end_); }
    void operator()(bool isModify, bool isIndividualityChanged = false, int32_t questId = 0) const {
        if (end_) end_(isModify, isIndividualityChanged, questId);
    }

private:
    template<class T> struct Only { // becomes a T and nothing that a T would become
        template<class U>
            requires std::is_same_v<T, U>
        operator U() const;
    };
    std::function<void(bool, bool, int32_t)> end_;
    bool takesQuest_ = false;
};
}
