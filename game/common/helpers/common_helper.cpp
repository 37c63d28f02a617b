#include "game/common/helpers/common_helper.h"
#include "engine/device/device.h"

namespace game {
static bool isRoomyModel() {
    auto model = engine::Device::get().model();
    return model.starts_with("iPhone13") || model.starts_with("iPad");
}
bool CommonHelper::isLowMemoryDevice() {
    auto& device = engine::Device::get();
    return !device.system().starts_with("Android") && !isRoomyModel() && device.memoryMegabytes() < 1689;
}
bool CommonHelper::bHoldMoreAtlas() { return isRoomyModel() || engine::Device::get().memoryMegabytes() > 2188; }
}
