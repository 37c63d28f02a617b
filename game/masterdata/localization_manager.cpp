/*
 * Holds the player's texts in one table by key, and builds names, times and numbers with their
 * help. The first call of texts() loads the files of the texts folder; a downloaded set later goes
 * through the same SetTextData, which overwrites key by key and then lets refresh() renew the
 * values that are kept in a ready form. Look-ups by key end in the text, the key itself or the
 * caller's fallback. The time functions measure against the server's clock, unless some of them
 * are given a moment, and mostly pick a text by unit.
 */
#include "game/masterdata/localization_manager.h"
#include "engine/core/asked.h"
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/view/label.h"
#include "game/assets/asset_manager.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/net/network_manager.h"
#include <algorithm>
#include <chrono>
#include <fstream>
#include <set>
#include <unordered_map>

namespace game {
// is_transparent here, together with std::equal_to<> in the map, lets find() take a string_view
// without building a std::string. It works because the standard library gives a string and a view
// of the same characters the same hash.
struct TextHash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
// Apart from `missed` and `isBusy`, the members below `lookup` are derived from it by refresh().
// Whoever changes `lookup` elsewhere must call refresh() too, or the getters go on returning the
// old values.
struct Texts {
    std::unordered_map<std::string, std::string, TextHash, std::equal_to<>> lookup;
    // Keys that find() has already warned about, so that a text drawn again and again is logged
    // once.
    std::set<std::string, std::less<>> missed;
    std::string unknownName, noEntryName, kinsokuTop, kinsokuLast, kinsokuSeparation;
    // The index is the number in `low` and `team`, so their first sign is the one for zero. `tens`
    // may hold one sign for all tens or one for each; see ChineseNumber.
    std::vector<std::string> low, tens, team; // single characters
    std::string hundreds;
    engine::Colour normalEffect{1}, selectEffect{1};
    // True from the start of LoadAssetData until its callback has run or the load was turned down.
    bool isBusy = false;
};
static Texts& texts() {
    static Texts all;
    static bool isLoaded = false;
    // The flag is set before Initialize() runs, since that comes back here through SetTextData.
    // The inner call then finds it true and gets `all`, still empty, to fill; setting it
    // afterwards would recurse without end.
    if (!std::exchange(isLoaded, true)) LocalizationManager::Initialize(); // whoever asks first
    return all;
}

// ---- reading the sets
static std::vector<std::string> characters(std::string_view text) {
    std::vector<std::string> all;
    for (char c : text) {
        // In UTF-8 a byte of the form 10xxxxxx continues a character and any other byte begins
        // one. The six bytes of "十廿" thus become two strings of three bytes. Continuation bytes
        // before the first beginning are dropped.
        if ((c & 0xc0) != 0x80) all.emplace_back();
        if (!all.empty()) all.back() += c;
    }
    return all;
}
static engine::Colour colour(std::string_view text) { // "#rrggbb" or "#rrggbbaa"
    engine::Colour c{1};
    // A component is read only if both its digits are there; the others keep 1. "#ff8000" has 7
    // characters, so i = 2 still fits (2 * 2 + 3 = 7) and i = 3 doesn't, which leaves alpha at 1.
    for (int32_t i = 0; i < 4 && size_t(i * 2 + 3) <= text.size(); ++i) {
        uint32_t part = 255;
        // from_chars leaves `part` alone when it finds no hex digit, so such a pair counts as 255.
        std::from_chars(text.data() + i * 2 + 1, text.data() + i * 2 + 3, part, 16);
        c[i] = float(part) / 255;
    }
    return c;
}
Value LocalizationManager::GetDictCache(std::string_view set) {
    std::string text(set), json;
    for (auto mark : {"\xEF\xBB\xBF", "\xEF\xBF\xBE"}) { // byte order marks, either way round, end a line
        // Each mark is three bytes long. As a line break it also ends a comment that runs up to
        // it, so that what follows the mark is still read.
        for (size_t at = 0; (at = text.find(mark, at)) != text.npos;) text.replace(at, 3, "\n");
    }
    for (size_t from = 0, end; from < text.size(); from = end + 1) {
        // Either character ends a line, so "\r\n" makes an empty line in between, which is dropped
        // below. A last line without a break ends at the size of the text.
        end = std::min(text.find_first_of("\r\n", from), text.size());
        auto line = std::string_view(text).substr(from, end - from);
        // The search doesn't look at quotes, so "//" can't be part of a text. The character before
        // it goes as well: write a blank there, since in "1,// one" the comma would be lost.
        if (auto comment = line.find("//"); comment != line.npos) { // with the character before it
            // Steps back at least one byte, then on over continuation bytes to the first byte of
            // that character, so that no half character stays in the JSON. A comment at the very
            // start has nothing before it and leaves an empty line.
            while (comment > 0 && (line[--comment] & 0xc0) == 0x80) {
            }
            line = line.substr(0, comment);
        }
        if (!line.empty()) (json += line) += '\n';
    }
    return JsonManager::getDictionary(json);
}
static void refresh(Texts& t) {
    auto get = [&](const char* key) {
        auto found = t.lookup.find(key);
        return found == t.lookup.end() ? std::string() : found->second;
    };
    t.unknownName = get("UNKNOWN_NAME");
    t.noEntryName = get("NO_ENTRY_NAME");
    t.kinsokuTop = get("KINSOKU_TOP_STR");
    t.kinsokuLast = get("KINSOKU_LAST_STR");
    t.kinsokuSeparation = get("KINSOKU_SEPARATION_STR");
    // Without the numerals in the table the lists stay as they were. `tens` and `hundreds` are
    // read only along with KANNSUUJI_1, so a set that brings just KANNSUUJI_10 relies on the other
    // key being there from an earlier set.
    if (t.lookup.contains("KANNSUUJI_1")) {
        t.low = characters(get("KANNSUUJI_1"));
        t.tens = characters(get("KANNSUUJI_10"));
        t.hundreds = get("KANNSUUJI_100");
    }
    if (t.lookup.contains("KANNSUUJI_TEAM")) t.team = characters(get("KANNSUUJI_TEAM"));
    // The normal colour's key decides for both. If it is there and SELECT_EFFECT_COLOR isn't,
    // colour() gets an empty text and returns 1 in each component.
    bool hasColours = t.lookup.contains("NORMAL_EFFECT_COLOR");
    t.normalEffect = hasColours ? colour(get("NORMAL_EFFECT_COLOR")) : engine::Colour(1);
    t.selectEffect = hasColours ? colour(get("SELECT_EFFECT_COLOR")) : engine::Colour(1);
}
void LocalizationManager::SetTextData(const std::vector<std::string>& sets) {
    auto& t = texts();
    for (auto& set : sets) {
        auto members = GetDictCache(set);
        if (!members) {
            // A broken set is skipped and the others still count. Only its first 60 bytes are
            // logged, as a set can be very long.
            engine::log::error("a text set is no JSON object: " + set.substr(0, 60));
            continue;
        }
        // Keys are added or overwritten, never removed, so a set needs to hold only what it
        // changes. A value that is null becomes an empty text, not a missing one.
        for (auto& [key, text] : members.members()) t.lookup[key] = text ? text.text() : std::string();
    }
    // Once after all sets, so that the derived values see the last writer of each key.
    refresh(t);
}
void LocalizationManager::Initialize() {
    std::vector<std::filesystem::path> files;
    if (auto folder = engine::contentPath("texts"); !folder.empty()) {
        for (auto& file : std::filesystem::directory_iterator(folder)) files.push_back(file.path());
    }
    // A directory is listed in no set order. Sorting by path settles which file wins when two hold
    // the same key.
    std::ranges::sort(files);
    std::vector<std::string> sets;
    for (auto& file : files) {
        // Binary mode keeps the bytes as they are; GetDictCache deals with line ends and byte
        // order marks itself.
        std::ifstream in(file, std::ios::binary);
        sets.emplace_back(std::istreambuf_iterator<char>(in), std::istreambuf_iterator<char>());
    }
    SetTextData(sets);
}
void LocalizationManager::LoadAssetData() {
    static constexpr const char* entry = "Localization";
    texts().isBusy = true; // before it is asked for: one in memory comes at once
    bool isComing = AssetManager::loadAssetStorage(entry, [](const Ref<AssetData>& loaded) {
        // Cleared whether or not the text is found, so that nobody waits for a download that
        // brought nothing.
        texts().isBusy = false;
        if (auto text = loaded->GetObjectText("LocalizationJpn1"))
            SetTextData({*text});
        else
            engine::log::warn("no texts were downloaded; the built-in ones stay");
        // Only after SetTextData has put its own copies into the table, since `text` belongs to
        // the loaded data.
        AssetManager::releaseAssetStorage(entry);
    });
    // When no load is under way the callback can't clear the flag, so it is done here.
    if (!isComing) texts().isBusy = false;
}
bool LocalizationManager::IsBusySetAssetData() { return texts().isBusy; }

// Returns null for a missing key. The pointer leads into the table: entries stay where they are
// when the map grows, but a later set may change the text behind it, which is why Get hands out
// copies.
static const std::string* find(std::string_view key) {
    auto& t = texts();
    auto found = t.lookup.find(key);
    if (asked("text", key, found != t.lookup.end())) return &found->second;
    // emplace tells whether the key is new to `missed`. An empty key is passed over in silence.
    if (!key.empty() && t.missed.emplace(key).second)
        engine::log::warn("there is no text " + std::string(key)); // and the player reads the key
    return nullptr;
}
std::string LocalizationManager::Get(std::string_view key) {
    auto text = find(key);
    return text ? *text : std::string(key);
}
// Layouts name the same keys.
static const bool fillsLayouts = (engine::wordsOf = [](auto& key) -> const std::string& {
    // The result is a reference into the table or to the caller's own key, so it must not outlive
    // that key. The hook is set while the program's static objects are initialised; the `true`
    // after the comma only gives the constant a value.
    auto text = find(key);
    return text ? *text : key;
}, true);
// Having a fallback, the caller reckons with a missing key, so unlike the other Get this one logs
// no warning.
std::string LocalizationManager::Get(std::string_view key, std::string_view fallback) {
    auto& lookup = texts().lookup;
    auto found = lookup.find(key);
    return asked("text", key, found != lookup.end()) ? found->second : std::string(fallback);
}
bool LocalizationManager::ContainsKey(std::string_view key) { return asked("text", key, texts().lookup.contains(key)); }
const std::string& LocalizationManager::GetUnknownName() { return texts().unknownName; }
const std::string& LocalizationManager::GetNoEntryName() { return texts().noEntryName; }
const std::string& LocalizationManager::GetKinsokuTopString() { return texts().kinsokuTop; }
const std::string& LocalizationManager::GetKinsokuLastString() { return texts().kinsokuLast; }
const std::string& LocalizationManager::GetKinsokuSeparationString() { return texts().kinsokuSeparation; }
engine::Colour LocalizationManager::GetNormalEffectColor() { return texts().normalEffect; }
engine::Colour LocalizationManager::GetSelectEffectColor() { return texts().selectEffect; }

// ---- markup
// The servant's name, or one of two given names: the first while the true one is hidden.
static std::string servantName(std::string_view body) {
    auto parts = script::split(body, ':');
    // An id that can't be read counts as 0. The servant is looked up first even if two names are
    // given, so "x:a:b" yields the unknown name and neither a nor b.
    auto servant = table<ServantMaster>().getEntityFromId(script::readNumber(parts[0]).value_or(0));
    if (!servant) return LocalizationManager::GetUnknownName();
    // With "5:a:b" the true name gives b and the hidden one a. With fewer than three parts the
    // servant's getName() decides.
    return parts.size() >= 3 ? parts[servant->IsNameTrue() ? 2 : 1] : servant->getName();
}
std::string LocalizationManager::ReplaceCommonTag(const std::string& text) {
    static constexpr std::string_view head = "servantName ";
    std::string out;
    size_t from = 0;
    while (from < text.size()) {
        // A missing '[' is passed on as a missing ']', so one test ends the loop for both. What is
        // left, an unclosed bracket included, is appended at the end as it stands.
        auto open = text.find('[', from), close = open == text.npos ? open : text.find(']', open);
        if (close == text.npos) break;
        // Three cases: "a[]b" copies up to but without the ']' and gives "a[b", a servantName tag
        // is replaced, and any other tag is copied with its brackets for whoever draws the text.
        auto body = std::string_view(text).substr(open + 1, close - open - 1);
        if (body.empty())
            out.append(text, from, close - from); // "[]" is a bracket
        else if (body.starts_with(head))
            out.append(text, from, open - from) += servantName(body.substr(head.size()));
        else
            out.append(text, from, close + 1 - from);
        from = close + 1;
    }
    return out.append(text, from);
}
static bool isHex(std::string_view text) {
    // The parameter is unsigned because isxdigit is undefined for negative values, which the bytes
    // of non-ASCII text may be. An empty text passes, so callers check the length too.
    return std::ranges::all_of(text, [](unsigned char c) { return std::isxdigit(c); });
}
bool LocalizationManager::IsGreyCode(std::string_view tag) { return tag.size() == 2 && isHex(tag); }
bool LocalizationManager::IsColorCode(std::string_view tag) {
    return (tag.size() == 6 || tag.size() == 8) && isHex(tag);
}
// An empty result for a name that wasn't empty mostly means that it holds a tag that names may not
// have: one such tag drops the whole name, not just itself. With isUseColorTag false the colour
// tags go and the rest stays.
std::string LocalizationManager::ReplaceNameTag(const std::string& text, bool isUseColorTag) {
    static constexpr std::string_view forbidden[] = {"b",     "i",  "u",  "s",  "o",  "g",  "r",    "sub", "sup",
                                                     "image", "/b", "/u", "/s", "/o", "/g", "/sub", "/sup"};
    std::string out;
    size_t from = 0;
    while (from < text.size()) {
        auto open = text.find('[', from);
        if (open == text.npos || open + 1 == text.size()) break;
        auto close = text.find(']', open + 1);
        if (close == text.npos) break;
        // In "[[b]x" the search from the left finds the first '[', but the tag that would take
        // effect is "[b]". Going back from the ']' finds it, and the name is refused.
        open = text.rfind('[', close); // the innermost pair
        auto body = std::string_view(text).substr(open + 1, close - open - 1);
        // The word before the first blank decides whether a tag is refused. A tag that isn't
        // refused and is no bare colour code is kept as typed, like "[hello]". Of a colour code
        // with 8 digits the first 6 stay, so that a player can't set the alpha; one with 2 digits
        // is dropped.
        auto word = body.substr(0, body.find(' '));
        if (body.empty()) {
            out.append(text, from, close - from);
            from = close + 1;
            continue;
        }
        out.append(text, from, open - from);
        from = close + 1;
        if (body[0] == '#') { // a reading: what it stands for stays
            if (body.size() == 1) return "";
            // "#好:hao" gives "好". Without a colon, find() returns npos and substr takes all that
            // follows the '#'.
            out += body.substr(1, body.find(':') - 1);
        } else if (std::string_view("&^~%").find(body[0]) != std::string_view::npos || body.starts_with("line")) {
            return "";
        } else if (word == "-") {
            // This tag ends a colour, so it goes when the colours go.
            if (isUseColorTag) out += "[-]";
        } else if (std::ranges::find(forbidden, word) != std::end(forbidden)) {
            return "";
        } else if (word != body || !(IsGreyCode(word) || IsColorCode(word))) {
            (out += '[').append(body) += ']';
        } else if (isUseColorTag && IsColorCode(word)) {
            (out += '[').append(word.substr(0, 6)) += ']';
        }
    }
    return out.append(text, std::min(from, text.size()));
}

// ---- time
static constexpr int64_t Minute = 60, Hour = 3600, Day = 86400, Year = 31536000;

// Whole units, rounded down: 3599 seconds are 59 minutes and 86399 are 23 hours. A year counts as
// 365 days, from which on a text without a number is used. A negative difference, as GetBeforeTime
// has for a moment still to come, reads as 0 minutes.
static std::string inOneUnit(int64_t difference, const std::string& prefix) {
    auto text = [&](const char* unit, int64_t n) { return LocalizationManager::Format(prefix + unit, n); };
    if (difference < Minute) return text("MINUTES", 0);
    if (difference < Hour) return text("MINUTES", difference / Minute);
    if (difference < Day) return text("HOURS", difference / Hour);
    if (difference < Year) return text("DAYS", difference / Day);
    return LocalizationManager::Get(prefix + "OVER_YEARS");
}
static std::string rest(int64_t at, int64_t nowTime, const std::string& prefix) {
    auto difference = at - (nowTime >= 0 ? nowTime : serverTime());
    // The very second of the end still counts as time left and reads as 0 minutes; only after it
    // comes the TIMEOVER text.
    return difference < 0 ? LocalizationManager::Get(prefix + "TIMEOVER") : inOneUnit(difference, prefix);
}
std::string LocalizationManager::GetBeforeTime(int64_t at) { return inOneUnit(serverTime() - at, "TIME_BEFORE_"); }
std::string LocalizationManager::GetRestTime(int64_t at) { return rest(at, -1, "TIME_REST_"); }
std::string LocalizationManager::GetRestTime2(int64_t at, int64_t nowTime) { return rest(at, nowTime, "TIME_REST2_"); }
std::string LocalizationManager::GetRestTime5(int64_t at, int64_t nowTime) { return rest(at, nowTime, "TIME_REST5_"); }
// The same steps as inOneUnit, but with number and unit apart. Here the number is empty once the
// time is over, and "1" from a year on.
void LocalizationManager::GetRestTimeWithSeparatedTimeStr(int64_t at, std::string& numStr, std::string& charStr) {
    auto difference = at - serverTime();
    auto set = [&](const std::string& number, const char* unit) {
        numStr = number;
        charStr = Get(std::string("TIME_STR_") + unit);
    };
    if (difference < 0)
        set("", "TIMEOVER");
    else if (difference < Hour)
        set(std::to_string(difference / Minute), "MINUTES");
    else if (difference < Day)
        set(std::to_string(difference / Hour), "HOURS");
    else if (difference < Year)
        set(std::to_string(difference / Day), "DAYS");
    else
        set("1", "OVER_YEARS");
}
bool LocalizationManager::GetRestIsLastHours(int64_t at) {
    auto difference = at - serverTime();
    return difference >= 0 && difference < Day;
}
// The hours aren't wrapped into days: 97509 seconds are 27:05:09.
static std::string clock(int64_t seconds, const char* format) {
    return formatText(format, seconds / Hour, seconds / Minute % 60, seconds % 60);
}
std::string LocalizationManager::GetRestTime3(int64_t at) {
    auto difference = at - serverTime();
    return difference < 0 ? "" : clock(difference, "{0:D2}:{1:D2}:{2:D2}");
}
std::optional<std::string> LocalizationManager::GetRestTime4(int64_t at, int64_t nowTime) {
    auto difference = at - (nowTime >= 0 ? nowTime : serverTime());
    if (difference < 0) return std::nullopt;
    // 359999 seconds are 99:59:59, the last time whose hours fit two digits.
    return difference > 359999 ? "99:99:99" : clock(difference, "{0:D2}:{1:D2}:{2:D2}");
}
std::string LocalizationManager::GetLapTime(int64_t time) { return clock(time, "{0:D2}h{1:D2}m{2:D2}s"); }

std::string LocalizationManager::GetDateTime(int64_t time, const std::string& format) {
    // Zero or less stands for no time at all, so it gives an empty text rather than a date in
    // 1970.
    if (time < 1) return "";
    auto moment = NetworkManager::getLocalDateTime(time);
    // floor goes to the midnight before, also for a moment before 1970. An early time can become
    // that in a zone west of Greenwich, and rounding toward zero would then give the wrong day.
    auto day = std::chrono::floor<std::chrono::days>(moment);
    std::chrono::year_month_day date(day);
    std::chrono::hh_mm_ss clock(moment - day);
    return formatText(format, int32_t(date.year()), uint32_t(date.month()), uint32_t(date.day()), clock.hours().count(),
                      clock.minutes().count());
}
std::string LocalizationManager::GetDate(int64_t time) { return GetDateTime(time, "{0:D}/{1:D2}/{2:D2}"); }
std::string LocalizationManager::GetTime(int64_t time) { return GetDateTime(time, "{3:D2}:{4:D2}"); }
std::string LocalizationManager::GetPeriod(int64_t startedAt, int64_t endedAt, bool isDispStartTime,
                                           bool isDispEndTime) {
    // If only one end is unset, its side of the "~" stays empty.
    if (startedAt < 1 && endedAt < 1) return "";
    return (isDispStartTime ? GetDateTime(startedAt) : GetDate(startedAt)) + " ~ " +
           (isDispEndTime ? GetDateTime(endedAt) : GetDate(endedAt));
}

// ---- numbers
std::string LocalizationManager::GetNumberFormat(const std::string& text) {
    // Finds where the digits at the end begin: 1 for "-12345", which gives "-12,345"; 0 if there
    // are only digits; the size if there are none. In "1234.5678" only what follows the point is
    // grouped: "1234.5,678".
    auto digits = text.find_last_not_of("0123456789");
    digits = digits == text.npos ? 0 : digits + 1;
    return text.substr(0, digits) + groupDigits(text.substr(digits));
}
std::string LocalizationManager::GetEventPointInfo(int32_t addPoint, int32_t ratePoint, std::string_view unit) {
    // Only the plus is added by hand, since a negative number brings its own minus. The unit
    // belongs to the points, not to the rate.
    auto added = (addPoint >= 0 ? "+" : "") + GetNumberFormat(addPoint) + std::string(unit);
    // Whole division drops the last tenth: 125 gives "+12".
    auto rate = (ratePoint >= 0 ? "+" : "") + GetNumberFormat(ratePoint / 10); // it comes in tenths
    if (addPoint && ratePoint) return Format("EVENT_POINT_ADD_RATE_INFO", added, rate);
    if (addPoint) return Format("EVENT_POINT_ADD_INFO", added);
    if (ratePoint) return Format("EVENT_POINT_RATE_INFO", rate);
    return Get("EVENT_POINT_NONE_INFO");
}
std::string LocalizationManager::GetLevelList(const List<int32_t>& levels) {
    std::string out;
    for (auto lv : levels) {
        if (!out.empty()) out += '/';
        out += lv < 1 ? "-" : std::to_string(lv);
    }
    return out;
}
std::string LocalizationManager::GetLevelList(const List<Ref<SkillInfo>>& skills) {
    std::string out;
    for (auto& skill : skills) {
        // Compares addresses, not contents, to leave out the slash before the first entry.
        if (&skill != &skills[0]) out += '/';
        // An empty slot still gets its "-", so the levels keep their places.
        if (!skill || skill->lv <= 0) {
            out += '-';
            continue;
        }
        // Coloured by how often the skill was strengthened: every further record is a step, less those still to come.
        auto strengthened = skill->skillRecord - 1 - (skill->strengthStatus == 99 ? 0 : skill->strengthStatus);
        // A skillRecord of 3 gives 3 - 1 = 2 steps with a strengthStatus of 0 and 1 step with a
        // status of 1. A status of 99 counts as none to come.
        if (strengthened == 2) out += "[ff730f]";
        if (strengthened == 1) out += "[FCF050]";
        out += std::to_string(skill->lv);
        if (strengthened > 0) out += "[-]";
    }
    return out;
}
static const std::string& characterAt(const std::vector<std::string>& all, int32_t i) {
    // Also catches a numeral list that was never filled or is too short for the number.
    if (i < 0 || size_t(i) >= all.size()) engine::throwMissing("numeral");
    return all[size_t(i)];
}
std::string LocalizationManager::ChineseNumber(int32_t n) {
    auto& t = texts();
    if (n < 10) return characterAt(t.low, n);
    std::string out;
    if (n >= 100) {
        // A single hundred is written without its digit: 105 begins with 百, but 345 with 三百.
        if (auto hundreds = n / 100 % 10; hundreds >= 2) out += characterAt(t.low, hundreds);
        out += t.hundreds;
    }
    auto tens = n / 10 % 10, units = n % 10;
    bool hasOwnSign = size_t(tens) < t.tens.size(); // "十十廿卅" has one for each up to 30
    // The digit before the ten is needed when `tens` has no sign of its own for it. With one sign
    // there, 40 is 四十, 10 is plain 十, and 110 is 百一十, since a one is written after a hundred. With
    // "十十廿卅" 25 is 廿五, while 40 is past the list and falls back to 四 and the first sign.
    if (!hasOwnSign && (tens >= 2 || (tens == 1 && n >= 100))) out += characterAt(t.low, tens);
    if (tens)
        out += characterAt(t.tens, hasOwnSign ? tens : 0);
    else if (units)
        out += characterAt(t.low, 0); // 105: a zero stands for the missing tens
    if (units) out += characterAt(t.low, units);
    return out;
}
// `team` needs eleven signs, for 0 to 10. A negative number ends in characterAt's check, not in an
// empty text.
std::string LocalizationManager::BChineseNumber(int32_t n) { return n < 11 ? characterAt(texts().team, n) : ""; }
}
