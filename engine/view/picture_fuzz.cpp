// Pictures, atlas lists and texts come from bundles and web servers.
#include "engine/view/atlas.h"
#include "engine/view/text.h"

// The first byte picks the reader and the rest is its input. For texts it sets the style too: 5
// gives case 2, a width of 5 and overflow 1, so the fuzzer reaches these without a format of its
// own.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view input(reinterpret_cast<const char*>(data), size);
    if (size == 0) return 0;
    auto rest = input.substr(1);
    switch (data[0] % 3) {
    case 0: engine::readPicture(rest); break;
    case 1: {
        auto atlas = engine::Atlas::read(rest, engine::Ptr<engine::Texture>(), "fuzz");
        for (auto& name : atlas->names()) atlas->has(name);
        delete atlas.get();
        break;
    }
    case 2: {
        engine::TextStyle style;
        style.width = data[0];
        style.height = 60;
        style.overflow = engine::Overflow(data[0] / 3 % 4);
        engine::layOutText(rest, style);
        engine::wrapText(rest, style);
        break;
    }
    }
    return 0;
}
