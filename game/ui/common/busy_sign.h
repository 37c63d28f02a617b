#pragma once
// "LOADING", for as long as somebody holds it. The sign also goes when its holder dies or drops it:
//
//     busy = BusySign(ConnectMark::Mode::LOAD);
//     load(path, whileAlive([this] { busy = {}; … }));
//
// Of several signs the newest is seen, and none of a wait that is over in a moment.
#include "game/ui/common/connect_mark.h"

namespace game {
class BusySign {
public:
    BusySign() = default; // none
    explicit BusySign(ConnectMark::Mode mode);

private:
    std::shared_ptr<void> held_;
};
}
