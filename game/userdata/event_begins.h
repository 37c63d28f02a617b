#pragma once
// When each open event began, as this device saw it last. An event can come back under its own number; then nothing
// that the device keeps of the first time holds any more.
#include "game/common/local_record.h"

namespace game {
struct EventBegin {
    int32_t eventId = 0;
    int64_t startedAt = 0;
};
LocalFile& operator<<(LocalFile& file, const EventBegin& begin);
LocalFile& operator>>(LocalFile& file, EventBegin& begin);

struct EventBegins : LocalRecord<EventBegins, EventBegin> {
    static constexpr auto SAVE_DATA_VERSION = "EventBegins_1";
    static constexpr auto FILE = "eventbeginssave.dat";
    static void LoginProcess();
};
}
