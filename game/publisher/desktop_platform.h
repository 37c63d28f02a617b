#pragma once

namespace game {
// Makes the desktop's stand-ins for a phone's classes known: the publisher's kit with an account of its own, the
// makers' plug-ins. The program calls it before anything else.
void provideDesktopPlatform();
}
