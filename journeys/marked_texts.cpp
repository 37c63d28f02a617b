/*
 * Puts marks into the downloaded texts before a client gets them, and reads them back out of what
 * its labels hold. markedTexts() builds the set, and worldWithMarkedTexts() puts it in place of
 * the usual download, once for the process. Values that are filled in later stand between the
 * marks of their places, where readMarks() finds them; withoutMarks() and lookAtTexts() both rest
 * on it. marked() and readMarks() must agree on the form of a mark, so change them together.
 */
#include "journeys/marked_texts.h"
#include "engine/core/content.h"
#include "engine/core/world.h"
#include "engine/view/label.h"
#include "game/assets/test_storage.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/localization_manager.h"
#include "journeys/own_data.h"

namespace journeys {
// A link prints nothing but its words, so marks are links: "[url=!KEY]", around a place "[url=!0]", and for the values
// that a text doesn't show "[url=!+0]".
static constexpr size_t MostPlaces = 9;

static bool isForReading(const std::string& key, const std::string& text) {
    for (auto beginning : {"KINSOKU", "KANNSUUJI", "NORMAL_EFFECT", "SELECT_EFFECT", "SCRIPT_ACTION_CODE"})
        if (key.starts_with(beginning)) return false;
    // A text with links of its own stays unmarked, and so does a colour.
    return key.find("_COLOR") == key.npos && !text.starts_with('#') && text.find("[url=") == text.npos;
}
// How many values it is told. Places that nothing fills would be printed.
static size_t placesOf(const std::string& key, const std::string& text) {
    // Read once, by a path relative to the working directory. Without the file the map is empty,
    // and the guess below decides for all.
    static auto listed = [] {
        std::map<std::string, size_t> places;
        std::ifstream list("game/masterdata/text_places.txt");
        for (auto [key, count] = std::pair<std::string, size_t>(); list >> key >> count;) places[key] = count;
        return places;
    }();
    if (auto known = listed.find(key); known != listed.end()) return known->second;
    return text.find('{') == text.npos ? 0 : MostPlaces;
}
// With three places, "{0:N0} of {2}" under K becomes "[url=!K][url=!0]{0:N0}[/url] of
// [url=!2]{2}[/url][url=!+1]{1}[/url][/url]".
static std::string marked(const std::string& key, const std::string& text) {
    std::string out = "[url=!" + key + "]";
    std::set<char> shown;
    for (size_t at = 0; at < text.size(); ++at) {
        auto end = text.find('}', at);
        // Only a brace with a digit right behind it is a place; others are copied as they are.
        bool isPlace = text[at] == '{' && end != text.npos && at + 1 < text.size() && std::isdigit(text[at + 1]);
        if (!isPlace) {
            out += text[at];
            continue;
        }
        shown.insert(text[at + 1]);
        ((out += "[url=!") += text[at + 1]) += "]" + text.substr(at, end + 1 - at) + "[/url]";
        at = end;
    }
    // The copy loses its braces, so nothing is filled in twice. Values that the text doesn't show
    // are left out here.
    if (std::getenv("JOURNEY_TEXTS_LONG")) {
        std::string again;
        for (char c : text)
            if (c != '{' && c != '}' && c != '/') again += c; // "//" begins a comment
        return out + "[url=!+]" + again + "[/url][/url]";
    }
    for (char n = '0'; n < char('0' + placesOf(key, text)); ++n)
        if (!shown.contains(n)) ((((out += "[url=!+") += n) += "]{") += n) += "}[/url]";
    return out + "[/url]";
}
std::string markedTexts() {
    auto all =
        game::JsonManager::getDictionary(readContent("samples/bundles/Localization.bundle/LocalizationJpn1.txt"));
    for (auto& file : contentFiles("texts")) {
        auto set = game::LocalizationManager::GetDictCache(readContent(file));
        // A key that isn't for reading is skipped, so it keeps what the base file gave it, if
        // anything.
        for (auto& [key, text] : set.members())
            if (isForReading(key, text.text())) all.set(key, marked(key, text.text()));
    }
    return game::JsonManager::toJson(all);
}
const std::string& worldWithMarkedTexts() {
    static OwnData data;
    static auto folder = [] {
        data.replaceDownload("Localization", game::bundleOf({{"LocalizationJpn1.txt", markedTexts()}}));
        return data.folder.string();
    }();
    return folder;
}

// ---- what labels hold
struct OpenMark {
    ShownText text;
    // An unseen mark, "+" or "+1", counts as a place too.
    bool isPlace = false, isUnseen = false;
};
// Calls back for inner texts before the one around them, and returns what a player reads. The
// bottom of the stack has no key and gathers words outside all marks.
static std::string readMarks(const std::string& label, const std::function<void(const ShownText&)>& each) {
    std::vector<OpenMark> open(1);
    std::string seen;
    std::vector<bool> links; // whether each that is open is a mark
    auto isUnseen = [&] { return std::ranges::any_of(open, &OpenMark::isUnseen); };
    auto close = [&] {
        auto last = std::move(open.back());
        open.pop_back();
        if (!last.isPlace) {
            // A value that is itself a marked text is noted by its key: "<NAME>".
            if (open.back().isPlace) open.back().text.words += "<" + last.text.key + ">";
            return each(last.text);
        }
        if (last.text.key == "+") return; // the second half of a long one
        auto& values = open.back().text.values;
        // "+2" gives 2, so the list grows to three; values not met yet stay empty.
        auto place = size_t(last.text.key.back() - '0');
        if (values.size() <= place) values.resize(place + 1);
        // An untouched place still begins with its own brace, as "{2" or "{2:N0}". It is a gap
        // only where a player would see it.
        bool isFilled = !last.text.words.starts_with("{" + std::to_string(place));
        if (isFilled) values[place] = last.text.words;
        if (!isFilled && !last.isUnseen) open.back().text.hasGap = true;
    };
    for (size_t at = 0; at < label.size();) {
        auto end = label.find(']', at);
        if (end != label.npos && label.compare(at, 6, "[url=!") == 0) {
            OpenMark mark;
            mark.text.key = label.substr(at + 6, end - at - 6);
            mark.isUnseen = mark.text.key[0] == '+';
            mark.isPlace = mark.isUnseen || std::isdigit(mark.text.key[0]);
            open.push_back(std::move(mark));
            links.push_back(true);
            at = end + 1;
        } else if (label.compare(at, 5, "[url=") == 0) {
            // An ordinary link stays in the text, but is remembered, so that its end isn't taken
            // for a mark's.
            links.push_back(false);
            seen += label[at++];
        } else if (label.compare(at, 6, "[/url]") == 0 && !links.empty() && links.back()) {
            links.pop_back();
            close();
            at += 6;
        } else {
            if (label.compare(at, 6, "[/url]") == 0 && !links.empty()) links.pop_back();
            if (!isUnseen()) seen += label[at];
            open.back().text.words += label[at++];
        }
    }
    while (open.size() > 1) close();
    if (!open[0].text.words.empty()) each(open[0].text);
    return seen;
}
std::string withoutMarks(std::string label) {
    return label.find("[url=!") == label.npos ? label : readMarks(label, [](auto&) {});
}
void lookAtTexts(const std::function<void(const ShownText&)>& each) {
    for (auto root : world().roots()) {
        for (auto label : root->allBelow<Label>(false)) {
            if (!label->isVisible() || label->text().empty()) continue;
            constexpr float SmallestFont = 9;
            // A label set at 20 and printed at 8 is small; one that was set at 9 or less never is.
            bool isSmall = label->fontSize() > SmallestFont && label->printedFontSize() < SmallestFont;
            readMarks(label->text(), [&](ShownText text) {
                text.label = label->gameObject().path();
                text.isSmall = isSmall;
                each(text);
            });
        }
    }
}
}
