/*
 * Cuts a story's text into lines and a line into plain stretches and tags. Both walk the text once
 * from front to back and accept whatever they are given: unclosed quotes and brackets run to the
 * end of the input instead of failing.
 */
#include "game/story/script_lines.h"
#include <algorithm>

namespace game {
std::vector<std::string> storyLines(std::string_view text) {
    static constexpr std::string_view ends[] = {"\n", "\xEB\xAE\xBF", "\xEF\xBB\xBF", "\xEF\xBF\xBE"};
    std::vector<std::string> lines(1);
    while (!text.empty()) {
        // A mark is removed whole and starts a new line, as "\n" does. So "a\nb\n" gives three
        // lines, the last one empty, and an empty text gives one.
        auto end = std::ranges::find_if(ends, [&](auto mark) { return text.starts_with(mark); });
        if (end != std::end(ends)) {
            text.remove_prefix(end->size());
            lines.emplace_back();
            continue;
        }
        if (text[0] != '\r') lines.back() += text[0];
        text.remove_prefix(1);
    }
    return lines;
}

static size_t nameLength(std::string_view tag) {
    size_t end = 0;
    // A blank inside quotes does not end the name.
    for (bool isQuoted = false; end < tag.size() && (isQuoted || tag[end] != ' '); ++end) isQuoted ^= tag[end] == '"';
    return end;
}
std::string StoryPart::name() const { return text.substr(0, nameLength(text)); }
// A tag without data has no blank to step over, and the clamp makes that an empty string instead
// of an exception.
std::string StoryPart::data() const { return text.substr(std::min(nameLength(text) + 1, text.size())); }

// Copies a quoted stretch, whose end may be missing, and leaves `at` behind it.
static void copyQuoted(std::string_view text, size_t& at, std::string& into) {
    auto end = text.find('"', at + 1);
    into += text.substr(at, end == text.npos ? end : end + 1 - at);
    // The missing quote is added, so what is handed on has its quotes in pairs.
    if (end == text.npos) into += '"';
    at = end == text.npos ? text.size() : end + 1;
}
void eachStoryPart(std::string_view text, const std::function<void(const StoryPart&)>& then) {
    for (size_t at = 0; at < text.size();) {
        std::string run;
        while (at < text.size() && text[at] != '[') {
            if (text[at] == '"')
                copyQuoted(text, at, run);
            else
                run += text[at++];
        }
        if (!run.empty()) then({std::move(run), false, at >= text.size()});
        if (at >= text.size()) return;

        std::string tag;
        int32_t level = 0;
        for (++at; at < text.size();) {
            if (text[at] == '"') {
                copyQuoted(text, at, tag);
                continue;
            }
            // Inner brackets stay in the tag: in "[a [b] c]" the first "]" only lowers the level,
            // the second ends the tag "a [b] c".
            if (text[at] == ']' && level-- == 0) break;
            if (text[at] == '[') ++level;
            tag += text[at++];
        }
        // Without a closing bracket this steps past the end, hence the comparisons with >= rather
        // than ==.
        ++at;
        then({std::move(tag), true, at >= text.size()});
    }
}
}
