/*
 * Answers from the model's name first; the memory is asked for only when the name doesn't settle
 * it.
 */
#include "game/common/helpers/common_helper.h"
#include "engine/device/device.h"

namespace game {
static bool isRoomyModel() {
    auto model = engine::Device::get().model();
    return model.starts_with("iPhone13") || model.starts_with("iPad");
}
bool CommonHelper::bHoldMoreAtlas() { return isRoomyModel() || engine::Device::get().memoryMegabytes() > 2188; }
}
