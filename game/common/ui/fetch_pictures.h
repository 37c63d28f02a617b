#pragma once
// For shows that turn something over or uncover it. A picture is else decoded only once it is seen, and comes late.
#include "engine/core/object.h"
#include "engine/core/task.h"

namespace game {
using namespace engine;

// Asks for all pictures on these objects and below them, hidden ones too; an object may be missing. Whoever awaits it
// goes on once they are there, or after 5 seconds.
Pause fetchPictures(std::vector<Ptr<GameObject>> shown);
}
