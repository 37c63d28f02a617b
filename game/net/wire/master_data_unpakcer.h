#pragma once
// Packets of which only some is needed: the values of their dictionaries stay packed, as texts, until somebody reads
// them with Unpack() or any other reader of MessagePack.
#include "engine/core/message_pack.h"

namespace game {
struct MasterDataUnpakcer {
    // The first value. What is cut short or no MessagePack, and a dictionary with a key twice, is a failure.
    static engine::Value Unpack(std::string_view buf) { return engine::messagePack::readOuter(buf); }
    // Copies the next value of `s` as it stands to the end of `ws`, and leaves `s` behind it.
    static void UnpackByte(std::string_view& s, std::string& ws) { ws += engine::messagePack::take(s); }
};
}
