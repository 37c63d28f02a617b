#pragma once
// For developers, over the running game: how much memory it uses, and what it logged.
#include "game/common/base_mono_behaviour.h"
#include <deque>

namespace game {
class AllocMem : public BaseMonoBehaviour {
public:
    void lateUpdate() override;
    COMPONENT(AllocMem)
};

// A button that is hardly seen opens and closes the list of the latest log lines.
class ReporterShow : public BaseMonoBehaviour {
public:
    static constexpr size_t Lines = 30;
    void wake() override;
    void lateUpdate() override;
    void destroyed() override;
    COMPONENT(ReporterShow)

private:
    std::deque<std::string> lines_;
    int32_t listener_ = 0;
    bool isOpen_ = false;
};
}
