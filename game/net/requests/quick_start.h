#pragma once
// Two requests of the title screen's quick start, which this game doesn't offer: they have no address, so they are
// never sent and answer "ng".
#include "game/net/request_base.h"

namespace game {
class QuickStartMin : public OkRequest<wire::action::TopLogin> {
public:
    std::string getURL() override { return {}; }
};
class QuickStartMax : public QuickStartMin {};
}
