#pragma once
// Marks the object of a scene that shows which server a test build talks to. It does nothing itself.
#include "engine/core/object.h"

namespace game::NetworkOverrideAsset {
class Server : public engine::Component {
    COMPONENT(Server)
};
}
