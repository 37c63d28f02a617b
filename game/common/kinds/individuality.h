#pragma once
#include "engine/core/list.h"
#include <functional>

namespace game {
// Traits. `self` is what somebody has, `target` what is asked for. Asking for nothing always holds; an absent `self`
// holds too, an empty one does not.
//
// In a signed list an entry of 0 or less asks that the trait be absent.
struct Individuality {
    enum class TYPE : int32_t { NONE };
    using Traits = engine::List<int32_t>;
    using Matcher = std::function<bool(const Traits& self, const Traits& target)>;

    static bool CheckIndividualities(const Traits& self, const Traits& target); // any of them
    static bool CheckIndividualities(const Traits& self, const engine::List<int64_t>& target);
    static bool CheckAllIndividualities(const Traits& self, const Traits& target);          // all of them
    static bool ContainsIndividualities(const Traits& self, const Traits& target);          // as many as are asked for
    static bool CheckSignedIndividualities(const Traits& self, const Traits& signedTarget); // any wanted, none unwanted
    static bool CheckSignedIndividualities(const Traits& self, const Traits& signedTarget, const Matcher& matched,
                                           const Matcher& mismatched);

    // Plain matchers: an absent list never matches.
    static bool IsPartialMatchArray(const Traits& selfs, const Traits& targets);
    static bool IsMatchArray(const Traits& selfs, const Traits& targets);
    static void DivideUnsignedAndSignedArray(const Traits& base, Traits& unsignedArray, Traits& signedArray);
};
}
