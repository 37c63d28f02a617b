#pragma once
// The last lines of what somebody did, for the debug screens.
#include "engine/core/list.h"
#include <deque>

namespace game {
class BattleLogData {
public:
    explicit BattleLogData(std::string tag = {}, size_t max = 10) : tag_(std::move(tag)), max_(max) {}
    void addStr(const std::string& line) {
        lines_.push_back(tag_ + line);
        if (lines_.size() > max_) lines_.pop_front();
    }
    engine::List<std::string> getStringList() const { // the oldest first
        return engine::List<std::string>(std::vector<std::string>(lines_.begin(), lines_.end()));
    }

private:
    std::string tag_;
    size_t max_;
    std::deque<std::string> lines_;
};
}
