/*
 * Reads numbers out of separated text and sets one clip player to another's clip time; the latter
 * checks everything before it changes anything.
 */
#include "game/common/helpers/basic_helper.h"
#include "engine/scene/clip_player.h"
#include "game/masterdata/script.h"

namespace game {
engine::List<int32_t> BasicHelper::Convert2IntArray(std::string_view text, char separator) {
    engine::List<int32_t> numbers;
    for (auto& piece : script::split(text, separator)) numbers.add(script::readNumber(piece).value_or(0));
    return numbers;
}
bool BasicHelper::SynchronizeAnimation(engine::ClipPlayer& self, std::string_view selfAnimStr,
                                       std::string_view tgAnimStr, engine::ClipPlayer& targetAnim) {
    auto own = self.state(selfAnimStr), other = targetAnim.state(tgAnimStr);
    if (!own || !other || own->actualWrapMode() != other->actualWrapMode() || own->length() != other->length())
        return false;
    // The time is set before the start: play leaves it alone, so the clip goes on from there.
    own->time = other->time;
    return self.play(selfAnimStr);
}
}
