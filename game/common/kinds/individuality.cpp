/*
 * Compares the traits somebody has with the traits asked for. The Check and Contains methods let
 * early settle absent and empty lists, and only then compare entries. The signed check splits its
 * list into wanted and unwanted traits and gives each part to a matcher, by default the partial
 * one for both.
 */
#include "game/common/kinds/individuality.h"
#include <algorithm>
#include <optional>

namespace game {
template<class A, class B> static bool contains(const A& list, B entry) {
    // Both sides are widened to 64 bits, so a large 64-bit target is not cut down to match a small
    // trait.
    return std::ranges::any_of(list, [=](auto each) { return int64_t(each) == int64_t(entry); });
}
// What holds before anything is compared.
template<class T> static std::optional<bool> early(const Individuality::Traits& self, const engine::List<T>& target) {
    // The order decides when both lists are empty: asking for nothing is tested first, so the
    // answer is true.
    if (target.isEmpty() || !self) return true;
    if (self.isEmpty()) return false;
    return std::nullopt;
}
template<class T> static bool any(const Individuality::Traits& self, const engine::List<T>& target) {
    // This tests whether there is an answer, not what it is; the answer itself may be false.
    if (auto known = early(self, target)) return *known;
    return std::ranges::any_of(self, [&](auto each) { return contains(target, each); });
}
bool Individuality::CheckIndividualities(const Traits& self, const Traits& target) { return any(self, target); }
bool Individuality::CheckIndividualities(const Traits& self, const engine::List<int64_t>& target) {
    return any(self, target);
}
bool Individuality::CheckAllIndividualities(const Traits& self, const Traits& target) {
    if (auto known = early(self, target)) return *known;
    return IsMatchArray(self, target);
}
bool Individuality::ContainsIndividualities(const Traits& self, const Traits& target) {
    if (auto known = early(self, target)) return *known;
    // Entries of self are counted, repeats included: {1, 1} against {1, 2} counts 2 and holds,
    // while CheckAllIndividualities fails for want of 2.
    auto common = std::ranges::count_if(self, [&](auto each) { return contains(target, each); });
    return size_t(common) >= target.size();
}
bool Individuality::CheckSignedIndividualities(const Traits& self, const Traits& signedTarget) {
    return CheckSignedIndividualities(self, signedTarget, IsPartialMatchArray, IsPartialMatchArray);
}
bool Individuality::CheckSignedIndividualities(const Traits& self, const Traits& signedTarget, const Matcher& matched,
                                               const Matcher& mismatched) {
    // The signed list is judged whole, so an empty self fails even {-5}.
    if (auto known = early(self, signedTarget)) return *known;
    Traits wanted, unwanted;
    DivideUnsignedAndSignedArray(signedTarget, wanted, unwanted);
    // An empty part is skipped, so its matcher has no say. With the partial matchers, {3, -5}
    // holds for a self of {3, 7}: 3 is found and 5 is not.
    return (wanted.isEmpty() || matched(self, wanted)) && (unwanted.isEmpty() || !mismatched(self, unwanted));
}
bool Individuality::IsPartialMatchArray(const Traits& selfs, const Traits& targets) {
    return selfs && targets && std::ranges::any_of(selfs, [&](auto each) { return contains(targets, each); });
}
bool Individuality::IsMatchArray(const Traits& selfs, const Traits& targets) {
    return selfs && targets && std::ranges::all_of(targets, [&](auto each) { return contains(selfs, each); });
}
void Individuality::DivideUnsignedAndSignedArray(const Traits& base, Traits& unsignedArray, Traits& signedArray) {
    // Both outputs start as new empty lists, so nothing the caller had in them remains.
    unsignedArray = Traits(std::vector<int32_t>());
    signedArray = Traits(std::vector<int32_t>());
    for (auto trait : base) {
        // Unwanted traits are stored without their sign, -5 as 5, so they compare directly with
        // self. A 0 lands among them unchanged.
        if (trait >= 1)
            unsignedArray.add(trait);
        else
            signedArray.add(-trait);
    }
}
}
