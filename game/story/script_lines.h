#pragma once
// A story's text as lines, and a line as what is read and what stands in brackets.
#include <functional>
#include <string>
#include <string_view>
#include <vector>

namespace game {
// Files come with marks of their encoding, in the middle too when they were joined.
std::vector<std::string> storyLines(std::string_view text);
inline bool isMarked(std::string_view line, std::string_view mark) { return !mark.empty() && line.starts_with(mark); }

// Each stretch of text, and each tag without its outer brackets, in their order. Quoted brackets are text; a bracket or
// a quote that nobody closes ends with the line.
struct StoryPart {
    std::string text;
    bool isTag, isLast;
    std::string name() const; // of a tag, up to the first blank outside quotes
    std::string data() const; // what follows the name and that blank
};
void eachStoryPart(std::string_view line, const std::function<void(const StoryPart&)>& then);
}
