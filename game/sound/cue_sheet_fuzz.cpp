// Archives of cue sheets from the cache: whatever their bytes are, reading and playing them does no harm.
#include "engine/core/zip.h"
#include "game/sound/cue_sheet.h"

using namespace game;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view bytes(reinterpret_cast<const char*>(data), size);
    std::array<int16_t, 8192> frames;
    auto play = [&](std::unique_ptr<SoundStream> stream) {
        for (int32_t blocks = 0; stream && blocks < 20 && stream->read(frames.data(), frames.size() / 2); ++blocks) {
        }
    };
    if (auto sheet = CueSheet::read(bytes)) {
        for (auto& cue : sheet->cues()) play(sheet->open(cue.name, 0.1, true));
    }
    play(openOgg(std::make_shared<std::string>(bytes)));
    return 0;
}
