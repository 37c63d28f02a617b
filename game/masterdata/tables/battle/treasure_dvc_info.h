#pragma once
// What the screens show of a servant's treasure device.
#include "engine/core/record.h"

namespace game {
using namespace engine;

struct TreasureDvcInfo : Record {
    int32_t id = 0, lv = 0, maxLv = 0;
    std::string name, explanation;
    int32_t guageCount = 0, cardId = 0, strengthStatus = 0;
    bool isUse = false;

    bool Equals(const Ref<TreasureDvcInfo>& other) const; // an empty record equals none
    std::string GetName() const;
};
}
