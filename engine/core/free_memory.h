#pragma once

namespace engine {
// What has gone leaves gaps between what stays: the system gets them back. That takes as long as a frame, so it happens
// on a thread of its own.
void giveBackFreeMemory();
}
