#pragma once

namespace engine {
// What has gone leaves gaps between what stays: the system gets them back. That takes as long as a frame, so it happens
// on a thread of its own; but whoever needs new memory meanwhile may have to wait for it. So ask for it where a frame
// may take longer, not while something moves.
void giveBackFreeMemory();
}
