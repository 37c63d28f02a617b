#include "journeys/words_watch.h"
#include "engine/core/world.h"
#include "engine/view/canvas.h"
#include "engine/view/scroll_view.h"
#include "journeys/marked_texts.h"
#include "journeys/sight.h"
#include <gtest/gtest.h>

namespace journeys {
namespace {
constexpr double Pause = 0.06; // between two looks
constexpr float Step = 2;      // units between the points at which letters are looked at
constexpr float Opaque = 0.6f; // hides what lies behind
constexpr float Overlap = 30;  // square units: less is an accent that touches the line above
constexpr float Moved = 16;    // units: there it may lie over other words
constexpr float Readable = 11; // units; a label that is small by itself is meant so

bool isBelow(const Label& label, const char* part) { return label.gameObject().path().find(part) != std::string::npos; }
// Numbers fly up from whoever is hit, and digits roll: each is gone in a moment.
bool isPassing(const Label& label) { return isBelow(label, "/Battle/Pop/") || isBelow(label, "/diglabel"); }
// The finger moves lists and maps.
bool isMoved(const Label& label) {
    return label.gameObject().getAbove<ScrollView>() || isBelow(label, "/Map/dispRoot/");
}
// A story's picture hides the screen below it, and no widget draws it.
bool isStory(const Label& label) { return isBelow(label, "/Icons/Script/"); }
std::string quoted(const Label& label) { return "\"" + withoutMarks(label.text()) + "\""; }
}

void WordsWatch::tell(const Label& label, const std::string& fault) {
    if (told.insert(label.gameObject().path()).second)
        ADD_FAILURE() << label.gameObject().path() << ": " << quoted(label) << fault;
}
void WordsWatch::judge(const std::set<const Label*>& fresh) {
    Canvas::shared().order();
    std::vector<Seen> words, pictures;
    for (auto& [label, rest] : resting)
        if (rest.isStill && !isPassing(*label))
            if (auto s = seen(*label); !s.box.cut(s.clip).isEmpty()) words.push_back(std::move(s));
    std::ranges::sort(words, {}, &Seen::order);
    auto isClear = [&](const Seen& s, Vec2 p) { // nothing opaque lies in front
        if (pictures.empty()) pictures = seenPictures();
        float clear = 1;
        for (auto& front : pictures)
            if (front.order > s.order && front.box.has(p) && front.clip.has(p)) clear *= 1 - front.alphaAt(p);
        return clear > 1 - Opaque;
    };
    auto count = [](const Box& where, auto isCounted) { // in square units
        float sum = 0;
        for (float y = where.min.y + Step / 2; y < where.max.y; y += Step)
            for (float x = where.min.x + Step / 2; x < where.max.x; x += Step)
                if (isCounted(Vec2(x, y))) sum += Step * Step;
        return sum;
    };
    auto isSeen = [&](Seen& s) {
        float whole = count(s.box, [&](Vec2 p) { return s.isDrawnAt(p); });
        return count(s.box, [&](Vec2 p) { return s.isDrawnAt(p) && s.clip.has(p) && isClear(s, p); }) > whole / 10;
    };
    for (auto& s : words) {
        if (!fresh.contains(s.label)) continue;
        if (!design().contains(s.box) && !isMoved(*s.label) && isSeen(s)) {
            auto isBeyond = [&](Vec2 p) { return s.isDrawnAt(p) && !design().has(p); };
            if (count(s.box, isBeyond) >= Overlap) tell(*s.label, " reaches beyond the screen");
        }
        if (!s.label->layout().fits && isSeen(s)) tell(*s.label, " is cut");
        float size = s.label->printedFontSize();
        bool isMarked = s.label->text().find("[url=!") != std::string::npos; // longer than the game's own
        if (size < float(s.label->fontSize()) && size < Readable && !isMarked && isSeen(s))
            tell(*s.label, " is shrunk to " + std::to_string(int32_t(size)) + " units");
    }
    for (size_t i = 0; i < words.size(); ++i) {
        for (size_t k = i + 1; k < words.size(); ++k) {
            auto &behind = words[i], &front = words[k];
            if (!fresh.contains(behind.label) && !fresh.contains(front.label)) continue;
            auto both = behind.box.cut(behind.clip).cut(front.box).cut(front.clip);
            if (both.isEmpty() || isStory(*front.label) != isStory(*behind.label)) continue;
            auto isOver = [&](Vec2 p) { return behind.isDrawnAt(p) && front.isDrawnAt(p) && isClear(behind, p); };
            if (both.size() >= Overlap && count(both, isOver) >= Overlap)
                tell(*front.label, " lies over " + quoted(*behind.label) + " of " + behind.label->gameObject().path());
        }
    }
}
void WordsWatch::look() {
    if (world().clock.realTime < next) return;
    next = world().clock.realTime + Pause;
    std::map<Label*, Rest> now;
    std::set<const Label*> fresh; // have just come to rest
    for (auto root : world().roots()) {
        for (auto label : root->allBelow<Label>(false)) {
            if (label->text().empty() || label->finalAlpha() < 0.95f) continue; // it comes or goes
            auto before = resting.find(label);
            Rest rest{label->worldCenter(), label->text().size()}; // clocks go on
            rest.isStill = before != resting.end() && before->second.isLike(rest);
            auto place = glm::ivec2(glm::round(rest.place / Moved));
            if (rest.isStill && judged.emplace(label, rest.length, place.x, place.y).second) fresh.insert(label);
            now[label] = rest;
        }
    }
    resting = std::move(now);
    if (!fresh.empty()) judge(fresh);
}
}
