#pragma once
// Small questions about lists, texts and clips that the standard library has no word for.
#include "engine/core/list.h"
#include "engine/core/random.h"
#include <algorithm>

namespace engine {
class ClipPlayer;
}

namespace game {
struct BasicHelper {
    // The element, or `def` when the list is absent or has no such index.
    template<class T> static T IndexValue(const engine::List<T>& list, int32_t index, std::type_identity_t<T> def) {
        return list && index >= 0 && size_t(index) < list.size() ? T(list[size_t(index)]) : def;
    }
    // Shuffles it in place, for show: the battle's own chance is not touched.
    template<class T> static std::vector<T>& Shuffle(std::vector<T>& list) {
        auto count = int32_t(list.size());
        for (auto& item : list) std::swap(item, list[size_t(engine::randomRange(0, count))]);
        return list;
    }
    // The bounds may come in either order.
    template<class N> static N Clamp(N value, std::type_identity_t<N> a, std::type_identity_t<N> b) {
        return std::clamp(value, std::min<N>(a, b), std::max<N>(a, b));
    }
    // One number for each piece between separators, 0 for a piece that is none: "1,x,3" gives 1, 0, 3.
    static engine::List<int32_t> Convert2IntArray(std::string_view text, char separator);
    // Plays a clip in step with another player's. False, and no change, unless both clips are there, equally long and
    // wrap alike.
    static bool SynchronizeAnimation(engine::ClipPlayer& self, std::string_view selfAnimStr, std::string_view tgAnimStr,
                                     engine::ClipPlayer& targetAnim);
};
}
