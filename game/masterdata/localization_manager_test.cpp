/*
 * Tests the look-ups and builders with small sets and fixed times, and holds the texts against the
 * program's own sources, layouts and text files. Those are read by paths such as "game" and
 * "content", so the tests must run in the folder that holds both. The source checks are plain text
 * searches and see only keys written out in a call. SetTextData changes the one table of the whole
 * process and nothing here sets it back, so texts set by one test are still there for the next.
 */
#include "engine/scene/layout.h"
#include "game/common/signed_in.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/test_tables.h"
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <set>

using namespace game;

TEST(Localization, SetsOverwriteAndCommentsEnd) {
    // The first set's comment has to end at the "\r\n" or "B" would be lost. The second begins
    // with a comment line and gives "A" as a number, which is read as the text "2".
    LocalizationManager::SetTextData({"{ \"A\": \"1\", // one\r\n \"B\": \"b\" }", "// all\n{\"A\":2}"});
    EXPECT_EQ(text("A") + text("B") + text("NO_SUCH") + text("NO_SUCH", ""), "2bNO_SUCH");
    EXPECT_EQ(LocalizationManager::GetUnknownName(), "？？？"); // the built-in texts lie below
}

// Keys that the code puts together are told by the log, when somebody asks for them.
TEST(Localization, WhateverTheCodeAsksForIsThere) {
    size_t asked = 0;
    for (auto& entry : std::filesystem::recursive_directory_iterator("game")) {
        auto path = entry.path().string();
        if (path.ends_with("_test.cpp") || !(path.ends_with(".cpp") || path.ends_with(".h"))) continue;
        std::ifstream file(path, std::ios::binary);
        std::string code{std::istreambuf_iterator<char>(file), {}};
        for (size_t at = 0; (at = code.find("(\"", at)) != code.npos; at += 2) {
            auto call = std::string_view(code).substr(0, at);
            auto key = std::string_view(code).substr(at + 2, code.find('"', at + 2) - at - 2);
            // A whole key has an underscore inside and none at either end. One like "TIME_REST_"
            // is a beginning that the code completes, so it can't be looked up here.
            bool isWhole = key.find_first_not_of("ABCDEFGHIJKLMNOPQRSTUVWXYZ_0123456789") == key.npos &&
                           key.find('_', 1) != key.npos && !key.starts_with('_') && !key.ends_with('_');
            bool isAsked =
                call.ends_with("text") || call.ends_with("Manager::Get") || call.ends_with("Manager::Format");
            if (!isWhole || !isAsked) continue;
            ++asked;
            EXPECT_TRUE(LocalizationManager::ContainsKey(key)) << path << ": there is no text " << key;
        }
    }
    // Without this, a search that no longer matches how the code writes its calls would pass with
    // nothing checked.
    EXPECT_GT(asked, 500u);
}

// The arguments of a call, from behind its bracket on.
static std::vector<std::string_view> argumentsOf(std::string_view code) {
    // Splits at the commas outside inner brackets and quotes, and stops at the call's own closing
    // bracket. `"A_B", f(x, y))` gives two arguments, `"A_B"` and ` f(x, y)`.
    std::vector<std::string_view> arguments;
    size_t begin = 0, depth = 0;
    bool isQuoted = false;
    for (size_t i = 0; i < code.size(); ++i) {
        char c = code[i];
        if (isQuoted && c == '\\') {
            // Skips the character after a backslash, so that \" doesn't end the quoted text.
            ++i;
        } else if (c == '"') {
            isQuoted = !isQuoted;
        } else if (isQuoted) {
            continue;
        } else if (depth == 0 && (c == ',' || c == ')')) {
            // This case has to come before the one that lowers `depth`: the call's own ')' is met
            // at depth 0, and an unsigned depth would wrap round.
            arguments.push_back(code.substr(begin, i - begin));
            begin = i + 1;
            if (c == ')') break;
        } else if (c == '(' || c == '{' || c == '[') {
            ++depth;
        } else if (c == ')' || c == '}' || c == ']') {
            --depth;
        }
    }
    return arguments;
}

static std::map<std::string, size_t, std::less<>> places() {
    std::map<std::string, size_t, std::less<>> places;
    std::ifstream list("game/masterdata/text_places.txt");
    // Reads pairs of a key and a count, parted by blanks or line breaks, and stops at the first
    // pair that can't be read.
    for (auto [key, count] = std::pair<std::string, size_t>(); list >> key >> count;) places[key] = count;
    return places;
}

// Downloaded texts count on how many values a key gets, so that number stays as text_places.txt lists it.
TEST(Localization, EachKeyGetsTheValuesThatTextsCountOn) {
    auto places = ::places();
    std::set<std::string, std::less<>> given;
    for (auto& entry : std::filesystem::recursive_directory_iterator("game")) {
        auto path = entry.path().string();
        if (path.ends_with("_test.cpp") || !(path.ends_with(".cpp") || path.ends_with(".h"))) continue;
        std::ifstream file(path, std::ios::binary);
        std::string code{std::istreambuf_iterator<char>(file), {}};
        for (std::string_view call : {"Manager::Format(", "formatText(text("}) {
            for (size_t at = 0; (at = code.find(call, at)) != code.npos;) {
                // Goes behind the first bracket only. In formatText(text("K"), n) the first
                // argument is then text("K") as a whole and n is the one value, just as with
                // Format("K", n).
                at += call.find('(') + 1;
                auto arguments = argumentsOf(std::string_view(code).substr(at));
                auto keys = arguments[0];
                for (size_t quote = 0; (quote = keys.find('"', quote)) != keys.npos;) { // of several, one is chosen
                    auto key = keys.substr(quote + 1, keys.find('"', quote + 1) - quote - 1);
                    // The key's length and its two quotes, so that the next search starts behind
                    // the closing one.
                    quote += key.size() + 2;
                    if (!LocalizationManager::ContainsKey(key)) continue; // a part of one
                    given.emplace(key);
                    auto known = places.find(key);
                    // The first argument is the key, so it isn't counted. A key that isn't listed
                    // counts as 0, so a new text with values fails until it is added to the list.
                    EXPECT_EQ(known == places.end() ? 0 : known->second, arguments.size() - 1) << path << ": " << key;
                    // A place that nothing fills would be read as it stands.
                    auto text = LocalizationManager::Get(key);
                    // With two values the places {2} to {9} must not occur. The search leaves out
                    // the closing bracket and so finds "{2:D2}" too.
                    for (size_t n = arguments.size() - 1; n < 10; ++n)
                        EXPECT_EQ(text.find("{" + std::to_string(n)), text.npos) << key << ": " << text;
                }
            }
        }
    }
    // The other direction: a listed key that no call gives values any more has to leave the list.
    for (auto& [key, count] : places) EXPECT_TRUE(given.contains(key)) << key << " gets no values any more";
}

// What a layout shows by its key is shown as it stands.
TEST(Localization, LayoutsNameTextsWithoutValues) {
    auto withValues = places();
    size_t named = 0;
    for (auto& entry : std::filesystem::recursive_directory_iterator("content")) {
        if (entry.path().extension() != ".txt") continue;
        std::ifstream file(entry.path());
        for (std::string line; std::getline(file, line);) {
            // Without its first letter the pattern matches both "words=" and "promptWords=".
            auto at = line.find("ords="); // and fields such as promptWords
            if (at == line.npos) continue;
            // The key runs to the next blank. Without one, the length is cut off at the end of the
            // line.
            auto key = line.substr(at + 5, line.find(' ', at) - at - 5);
            ++named;
            EXPECT_TRUE(LocalizationManager::ContainsKey(key)) << entry.path() << ": there is no text " << key;
            // A layout has no values to hand over, so the player would see the bare {0}.
            EXPECT_FALSE(withValues.contains(key)) << entry.path() << ": " << key << " needs values";
        }
    }
    EXPECT_GT(named, 0u);
}

// Numbers, signs and blanks may stand in a layout, words may not: downloaded texts wouldn't reach them.
static void findWords(const engine::Node& node, const std::string& file) {
    auto look = [&](int32_t line, const std::string& text) {
        // Bytes 0xe4 to 0xe9 begin the UTF-8 characters from U+4000 to U+9FFF, where the common
        // Chinese characters are. Full-width signs begin with 0xef and pass.
        auto isLetter = [](unsigned char c) { return std::isalpha(c) || (c >= 0xe4 && c <= 0xe9); };
        EXPECT_TRUE(std::ranges::none_of(text, isLetter)) << file << ":" << line << ": \"" << text << "\" has no key";
    };
    if (!node.isKey) look(node.line, node.text);
    for (auto& line : node.clips) {
        // An animation can set a label's text as well. What follows the 11 characters of the
        // track's name is the text it sets.
        auto track = line.text.find("Label.text ");
        if (track != line.text.npos) look(line.number, line.text.substr(track + 11));
    }
    for (auto& child : node.children) findWords(child, file);
}
TEST(Localization, EachWordOfALayoutHasAKey) {
    for (auto folder : {"content/resources", "content/scenes"}) {
        for (auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            auto path = entry.path().string();
            // Looks for the name anywhere in the path, so it passes over folders and files that
            // begin with it.
            auto isIn = [&](const char* name) { return path.find(name) != path.npos; };
            if (isIn("/Debug") || isIn("/Demo") || isIn("/Sample")) continue; // for developers alone
            if (entry.path().extension() != ".txt") continue;
            std::ifstream file(path, std::ios::binary);
            findWords(engine::readLayout(std::string{std::istreambuf_iterator<char>(file), {}}, path).root, path);
        }
    }
}

// Of two texts with one key only the last file's would be read.
TEST(Localization, EachBuiltInTextStandsOnce) {
    std::map<std::string, std::string> files;
    for (auto& entry : std::filesystem::directory_iterator("content/texts")) {
        std::ifstream file(entry.path());
        for (std::string line; std::getline(file, line);) {
            // Takes only lines where the first thing after blanks and braces is a quoted key. A
            // second key on the same line isn't seen, so the built-in files keep one to a line.
            auto begin = line.find('"'), end = line.find("\":");
            if (begin != line.find_first_not_of(" {") || end == line.npos) continue;
            // operator[] makes an empty entry for a new key, so anything else in it is the file
            // where the key stood before.
            auto& first = files[line.substr(begin + 1, end - begin - 1)];
            EXPECT_EQ(first, "") << entry.path() << ": " << line;
            first = entry.path().string();
        }
    }
    EXPECT_GT(files.size(), 1000u);
}

TEST(Localization, RestOfATimeInOneUnit) {
    struct {
        int64_t seconds;
        std::string text;
    } cases[] = {{-1, "已結束"},    {59, "0分鐘"},  {60, "1分鐘"},       {3599, "59分鐘"},      {3600, "1小時"},
                 {86399, "23小時"}, {86400, "1天"}, {31535999, "364天"}, {31536000, "一年以上"}};
    // Both moments are given, so the server's clock plays no part. The cases lie on either side of
    // each change of unit.
    for (auto& [seconds, text] : cases)
        EXPECT_EQ(LocalizationManager::GetRestTime2(1000 + seconds, 1000), text) << seconds;
    EXPECT_EQ(LocalizationManager::GetRestTime4(1000 + 3661, 1000), "01:01:01");
    // 361000 - 1000 is 360000 seconds, one more than the clock can show.
    EXPECT_EQ(LocalizationManager::GetRestTime4(361000, 1000), "99:99:99");
    EXPECT_EQ(LocalizationManager::GetRestTime4(0, 1000), std::nullopt);
}

TEST(Localization, Numbers) {
    EXPECT_EQ(LocalizationManager::GetNumberFormat(-1234), "-1,234");
    for (auto& [text, grouped] :
         {std::pair("-12345", "-12,345"), {"abc", "abc"}, {"1234.5678", "1234.5,678"}, {"123", "123"}})
        EXPECT_EQ(LocalizationManager::GetNumberFormat(std::string(text)), grouped);
    for (auto& [n, text] :
         {std::pair(7, "七"), {10, "十"}, {40, "四十"}, {105, "百〇五"}, {110, "百一十"}, {345, "三百四十五"}})
        EXPECT_EQ(LocalizationManager::ChineseNumber(n), text);
    // This stays in force, so the cases above, which need a single sign for ten, must come first:
    // with these four signs 110 would read 百十.
    LocalizationManager::SetTextData({R"({"KANNSUUJI_10": "十十廿卅"})"});
    for (auto& [n, text] : {std::pair(10, "十"), {25, "廿五"}, {105, "百〇五"}, {130, "百卅"}, {40, "四十"}})
        EXPECT_EQ(LocalizationManager::ChineseNumber(n), text);
    EXPECT_EQ(LocalizationManager::BChineseNumber(10), "十");
    EXPECT_EQ(LocalizationManager::BChineseNumber(11), "");
    EXPECT_EQ(LocalizationManager::GetLevelList({10, 0, 4}), "10/-/4");
}

TEST(Localization, NamesThatPlayersType) {
    struct {
        const char *typed, *kept, *shown;
    } cases[] = {{"Ann", "Ann", "Ann"},
                 {"[ff0000]A[-]", "[ff0000]A[-]", "A"},
                 {"[ff000080]A", "[ff0000]A", "A"},
                 {"[[b]x", "", ""},
                 {"a[]b", "a[b", "a[b"},
                 {"[#好:hao]x", "好x", "好x"},
                 {"[ab]x", "x", "x"},
                 {"[hello]", "[hello]", "[hello]"},
                 {"x[", "x[", "x["}};
    // `kept` is the result with colours and `shown` the one without. They differ only where a
    // valid colour tag was typed; a refused name is empty in both.
    for (auto& [typed, kept, shown] : cases) {
        EXPECT_EQ(LocalizationManager::ReplaceNameTag(typed), kept) << typed;
        EXPECT_EQ(LocalizationManager::ReplaceNameTag(typed, false), shown) << typed;
    }
}

TEST(Localization, ServantsNamesAndStrengthenedSkills) {
    TestTables tables;
    // Only servant 5 exists, so 6 shows what an unknown id gives.
    tables.fill<ServantMaster>(R"([{"id":5,"name":"Ann"}])");
    EXPECT_EQ(LocalizationManager::ReplaceCommonTag("[servantName 5] and [servantName 6]"), "Ann and ？？？");
    // The id "x" can't be read, so the two given names don't count. "[b]" stays, as
    // ReplaceCommonTag replaces no tag but the servant's name.
    EXPECT_EQ(LocalizationManager::ReplaceCommonTag("[servantName x:a:b][b]"), "？？？[b]");

    auto skill = make<SkillInfo>();
    skill->lv = 7;
    // Three records are two steps beyond the first, which picks the colour ff730f.
    skill->skillRecord = 3;
    EXPECT_EQ(LocalizationManager::GetLevelList(List<Ref<SkillInfo>>{skill}), "[ff730f]7[-]");
    skill->strengthStatus = 1; // one step is still to come
    EXPECT_EQ(LocalizationManager::GetLevelList(List<Ref<SkillInfo>>{skill}), "[FCF050]7[-]");
}
