#pragma once
// What the device allows, and through which channel the game came to it.
#include <string>

namespace game {
struct CommonHelper {
    static std::string getRKChannel() { return "1"; } // the distribution channel, sent with every request
    static bool bHoldMoreAtlas();                     // there is room for atlases that nobody shows right now
};
}
