/*
 * Turns the label's text into a timetable when the component is enabled, then looks up in each
 * frame which text is due. Delays are summed into moments counted from the start, so update()
 * keeps no position and follows a clock that jumps back.
 */
#include "game/movie/talk_show_auto_component.h"
#include "engine/view/label.h"
#include "game/effect/common_effect_component.h"
#include "game/masterdata/script.h"
#include <charconv>

namespace game {
FIELDS(TalkShowAutoComponent)

void TalkShowAutoComponent::enable() {
    entries.clear();
    auto label = get<Label>();
    if (!label || label->text().empty()) return;
    double whole = 0;
    for (auto& part : script::split(label->text(), '@')) {
        auto fields = script::split(part, ':');
        double delay = 0;
        std::from_chars(fields[0].data(), fields[0].data() + fields[0].size(), delay);
        if (!clock && world().clock.scale > 1) delay *= 2; // the voices don't run faster
        // A negative delay counts as zero, which keeps the entries sorted for the search in
        // update(). Delays of 1.5 and 2 give 1.5 and 3.5.
        whole += std::max(delay, 0.0);
        entries.push_back({whole, fields.size() > 1 ? fields[1] : part}); // without a time it comes at once
    }
    label->text("");
    begun = world().clock.time;
    auto effect = gameObject().getAbove<CommonEffectComponent>(); // it stays as long as somebody talks in it
    if (effect) effect->endtime = float(whole > 0 ? whole + RestTime : UntoldTime);
}
void TalkShowAutoComponent::update() {
    if (entries.empty()) return;
    double now = clock ? clock() : world().clock.time - begun;
    // Finds the first entry still to come; the one before it is due, and of several with the same
    // moment the last wins.
    auto next = std::ranges::upper_bound(entries, now, {}, &Entry::from);
    bool isSilent = next == entries.begin() || now >= entries.back().from + RestTime;
    get<Label>()->text(isSilent ? "" : std::prev(next)->text);
}
}
