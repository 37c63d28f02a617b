#include "game/movie/talk_show_auto_component.h"
#include "engine/view/label.h"
#include "game/effect/common_effect_component.h"
#include "game/masterdata/script.h"
#include <charconv>

namespace game {
FIELDS(TalkShowAutoComponent)

void TalkShowAutoComponent::enable() {
    auto label = get<Label>();
    if (!label || label->text().empty()) return;
    word = label->text();
    label->text("");
    std::vector<Entry> entries;
    double whole = 0;
    for (auto& part : script::split(word, '@')) {
        auto fields = script::split(part, ':');
        Entry entry;
        auto& delay = fields[0];
        std::from_chars(delay.data(), delay.data() + delay.size(), entry.delay);
        if (world().clock.scale > 1) entry.delay *= 2;     // the voices don't run faster
        entry.text = fields.size() > 1 ? fields[1] : part; // without a time it comes at once
        whole += entry.delay;
        entries.push_back(std::move(entry));
    }
    auto effect = gameObject().getAbove<CommonEffectComponent>(); // it stays as long as somebody talks in it
    if (effect) effect->endtime = float(whole > 0 ? whole + RestTime : UntoldTime);
    run(show(std::move(entries)), "texts");
}
Task TalkShowAutoComponent::show(std::vector<Entry> wordArray) {
    for (auto& entry : wordArray) {
        co_await seconds(std::max(entry.delay, 0.0));
        get<Label>()->text(entry.text);
    }
    co_await seconds(RestTime);
    get<Label>()->text("");
}
}
