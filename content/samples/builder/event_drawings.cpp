// What events and summons have of their own.
#include "content/samples/builder/json_source.h"
#include "content/samples/builder/studio.h"
#include "game/common/format_text.h"
#include <algorithm>
#include <array>

namespace samples {
using game::formatText;
using std::string;

// What hangs under the lamps of the week's road, each with its number; the last day's is the first of several.
static void drawLoginPresents(Studio& studio) {
    // The one gift type drawn as a face; every other type gets the picture of the item that its
    // objectId names.
    enum : int64_t { Servant = 1 };
    auto file = studio.worldFile("login_bonus.json");
    if (!std::filesystem::exists(file)) return;
    std::map<int32_t, int32_t> images;
    for (auto& row : studio.rows("mstItem")) images[row["id"]] = row["imageId"];
    int32_t day = 0;
    // One entry is one day, in the order of the file, and only its first gift is drawn. A day
    // without gifts makes at(0) throw.
    for (auto& gifts : readJson(file).items) {
        std::map<string, int32_t> gift;
        auto& first = gifts.items.at(0);
        // Names and values of a JSON object lie in two lists of equal order. Only whole numbers
        // are kept, and a name that is absent reads as 0 below.
        for (size_t i = 0; i < first.items.size(); ++i) gift[first.names[i].text] = int32_t(first.items[i].whole);
        // This is looked up for people too: an id that no item has gives imageId 0, and the
        // picture then goes unused.
        auto& picture = studio.byNumber(studio.icons.at("item"), images[gift["objectId"]]);
        // Up to 999 the number has an x before it, as in x999; from 1000 on it is written in the
        // N0 form without the x.
        auto number = gift["num"] < 1000 ? formatText("x{0}", gift["num"]) : formatText("{0:N0}", gift["num"]);
        // The counter goes up inside the name, so the first day is login_gift_1.
        studio.addIcon(
            formatText(
                "bundles/EventUI/DownloadEventUIPresents.bundle/DownloadEventUIAtlasPresents.atlas/login_gift_{0}",
                ++day),
            icon(76, 76, 128,
                 box(4, 4, 120, 120, 18, "fill='#0b1030' fill-opacity='.82' stroke='#f0cd86' stroke-width='4'") +
                     (gift["type"] == Servant ? studio.head(gift["objectId"], 0, 18, 8, 92)
                                              : studio.lit(picture.glyph, picture.colour, 20, 8, 88)) +
                     letters(number, 64, 118, 30,
                             "fill='#fff6df' stroke='#0b1030' stroke-width='8' paint-order='stroke'")));
    }
}

void drawEvents(Studio& studio) {
    drawLoginPresents(studio);
    // The colour follows from the event's id alone, as its remainder by the number of people, so
    // all banners of one event share it. There must be at least one person, or the remainder would
    // divide by zero.
    auto banner = [&](const string& name, int32_t id, int32_t width, int32_t height) {
        Colour colour(std::next(studio.people.begin(), id % int64_t(studio.people.size()))->second[2]);
        // Names are UTF-8 with three bytes to a Chinese character, so size() / 3 counts characters
        // and the 2 leaves a margin. On 480 by 144, eight characters are 24 bytes and get 480 / 10
        // = 48; four would get 80 and are held to half the height, 72.
        auto size = std::min(height / 2, width / int32_t(std::max<size_t>(4, name.size() / 3 + 2)));
        // The words sit a sixth of the height left of the middle, at 216 instead of 240 on a
        // banner 480 wide, because the glyph fills the right end.
        return svg(width, height,
                   fade("a", colour.shade(), "#1b2350") +
                       box(2, 2, width - 4, height - 4, 12, "fill='url(#a)' stroke='#f0cd86' stroke-width='4'") +
                       studio.glyph("night-sky", width - height, 0, height, "fill='#fff' fill-opacity='.2'") +
                       letters(name, (width - height / 3) / 2, height / 2 + size / 3, size,
                               "fill='#fff' stroke='#141a3c' stroke-width='5' paint-order='stroke'"));
    };
    string shop = "bundles/ShopBanners/DownloadShopBanner.bundle/DownloadShopBannerAtlas.atlas/shop_event_menu_";
    string atlas = "bundles/Banner/DownloadBanner.bundle/DownloadBannerAtlas.atlas/banner_";
    for (auto& row : studio.rows("mstEvent")) {
        auto id = row["id"];
        for (auto column : {"bannerId", "noticeBannerId", "iconId"}) {
            // A number below 1 means that the event has no such picture.
            if (row[column] < 1) continue;
            // The column is a bare char pointer, so it is compared with a string; two pointers
            // would compare addresses, not text.
            auto kind = column == string("bannerId") ? "" : column == string("iconId") ? "icon_" : "notice_";
            studio.add(atlas + kind + std::to_string(row[column]), banner(row.name, id, 480, 144));
        }
        // Both names get the same picture.
        studio.add(shop + std::to_string(id), banner(row.name, id, 420, 96));
        studio.add(shop + std::to_string(id) + "r", banner(row.name, id, 420, 96));
    }
    for (auto& row : studio.rows("mstEventDetail")) { // the way into its rewards, in the header
        auto id = row["rewardButtonImageId"];
        if (id < 1) continue;
        // The detail row has no name of its own, so the event is sought for it; a detail whose
        // event is not in the table draws nothing.
        for (auto& event : studio.rows("mstEvent")) {
            if (event["id"] != row["eventId"]) continue;
            string header = "bundles/Banner/DownloadBanner.bundle/DownloadBannerAtlas.atlas/";
            auto eventId = std::to_string(row["eventId"]);
            // The button is named by its image number, the logo and the title's background by the
            // event.
            studio.add(header + "btn_event_" + std::to_string(id), banner(event.name, id, 216, 88));
            // The lettering shrinks with the bytes of the name: 30 bytes give 800 / 30 = 26, and
            // up to 10 bytes it stays at 76. The name must not be empty, since its length is the
            // divisor.
            studio.add(header + "event_logo_" + eventId,
                       svg(400, 112,
                           studio.glyph("night-sky", 0, 4, 104, "fill='#ffe2a0'") +
                               letters(event.name, 248, 84, std::min<int32_t>(76, 800 / int32_t(event.name.size())),
                                       "fill='#fff6df' stroke='#5c2c08' stroke-width='8' paint-order='stroke'")));
            studio.add(header + "img_titlebg_" + eventId,
                       svg(560, 144,
                           "<linearGradient id='a'><stop stop-color='#b8783c'/><stop offset='1' stop-color='#b8783c' "
                           "stop-opacity='0'/></linearGradient>" +
                               box(0, 0, 560, 144, 0, "fill='url(#a)'")));
        }
    }
    // The lettering of its own screen, by the kind of tab.
    string rewards = "bundles/EventReward/EventRewardAtlas.bundle/EventRewardAtlas.atlas/";
    // The space is one character wider than the words, which leaves room for the outline, and the
    // icon shows it at half size. Three characters at size 44 need 4 * 44 = 176 and become an icon
    // 88 by 33.
    auto lettering = [&](const string& name, const string& words, int32_t size, const char* style) {
        auto width = int32_t(words.size() / 3 + 1) * size;
        studio.addIcon(rewards + name,
                       icon(width / 2, size * 3 / 4, width, letters(words, width / 2, size * 11 / 10, size, style)));
    };
    for (auto& row : studio.rows("mstEventRewardScene")) {
        // By the type of the tab: first the words on the tab itself, then the line that tells what
        // it is for. A type without an entry, such as 5, gets no lettering at all.
        static const std::map<int64_t, std::array<const char*, 2>> words{
            {1, {"交換所", "收集道具交換好禮"}}, {2, {"抽獎箱", "大獎每箱一個"}},
            {3, {"點數獎勵", "累積點數的獎勵"}}, {4, {"任務", "完成任務領取獎勵"}},
            {6, {"排行", "到地圖上加油"}}, {7, {"高塔", "在地圖上登塔領獎"}},
            {8, {"休息處", "讓夥伴恢復精神"}},   {9, {"棋子", "收集全部的棋子"}}};
        auto found = words.find(row["type"]);
        if (found == words.end()) continue;
        auto& [tab, type] = found->second;
        auto own = formatText("{0}_{1}", row["eventId"], row["tabImageId"]);
        lettering("btn_txt_on_" + own, tab, 44,
                  "fill='#ffe9a8' stroke='#5c2c08' stroke-width='6' paint-order='stroke'");
        lettering("btn_txt_off_" + own, tab, 40, "fill='#cfd8f6'");
        // This name holds no event, so tabs of different events with the same tabImageId share it.
        lettering(formatText("btn_disable_txt_{0}", row["tabImageId"]), tab, 40, "fill='#6c7494'");
        lettering(formatText("event_type_txt_{0}_{1}", row["eventId"], row["imageId"]), type, 44,
                  "fill='#ffe9a8' stroke='#1b2148' stroke-width='6' paint-order='stroke'");
        // Only the event is in this name, so each further tab of the same event adds the same
        // picture under it again.
        lettering(formatText("btn_txt_event_{0}_1", row["eventId"]), "接受心意", 44,
                  "fill='#fff6df' stroke='#5c2c08' stroke-width='6' paint-order='stroke'");
    }
    for (auto& team : studio.rows("mstEventPointGroup")) {
        static const std::array<std::pair<const char*, const char*>, 3> emblems{
            {{"lantern-flame", "c8783c"}, {"star-swirl", "7a5ab4"}, {"night-sky", "3c8c8c"}}};
        // iconId counts from 1, so 1 to 3 take the three emblems in turn and 4 begins again with
        // the first.
        auto& [shape, colour] = emblems[size_t(team["iconId"] - 1) % emblems.size()];
        studio.addIcon(rewards + formatText("event_ranking_group_{0}_{1}", team["eventId"], team["iconId"]),
                       studio.tile(shape, colour, 64));
    }
    // Only the first entry spells out its type. The list takes its element type from it, and the
    // bare braces after it are converted to that.
    for (auto& [rarity, colour] : {std::pair(1, "b87c4c"), {2, "a8b4cc"}, {3, "e8b84c"}})
        studio.addIcon(
            rewards + formatText("event_rewardframe_{0}", rarity),
            icon(64, 64, 64, box(2, 2, 60, 60, 10, formatText("fill='none' stroke='#{0}' stroke-width='4'", colour))));
    studio.addIcon(rewards + "icon_event_1", studio.tile("lantern-flame", "c8503c", 34)); // what only the festival has
    string pieces = "bundles/EventUI/Prefabs/80285.bundle/DownloadEventUIAtlas8028500.atlas/";
    studio.addIcon(pieces + "token_enpty",
                   icon(48, 48, 48, box(4, 4, 40, 40, 20, "fill='#0b1030' stroke='#4a5488' stroke-width='2'")));
    for (auto& row : studio.rows("mstEventBoardGameToken")) {
        static constexpr std::array shapes{"star-medal", "lotus-flower",  "horse-head",
                                           "wyvern",     "chalice-drops", "polar-star"};
        // Here the remainder is taken without subtracting 1: imageId 6 gives the first shape and 8
        // the third, horse-head. The colour tells odd tokenIds from even ones.
        auto shape = size_t(row["imageId"]) % shapes.size();
        studio.addIcon(pieces + std::to_string(row["imageId"]),
                       studio.tile(shapes[shape], row["tokenId"] % 2 ? "8c98b8" : "c89030", 48));
    }
    // Around the outfit that an event lends.
    string outfits = "bundles/EventUI/DownloadEventUIOutfits.bundle/DownloadEventUIAtlasOutfits.atlas/";
    // Drawn in a space 160 wide and shown at half that size, so the box of 156 by 40 just fits the
    // 80 by 22 icon.
    for (auto& [name, words, colour] : {std::tuple("btn_skill_off", "活動裝束", "c8783c"),
                                        {"btn_skill_on", "自己的裝束", "3c5a9c"},
                                        {"icon_equip_fixation", "活動固定", "a8324a"}})
        studio.addIcon(outfits + name, icon(80, 22, 160,
                                            box(2, 2, 156, 40, 18,
                                                formatText("fill='#{0}' stroke='#ffe9a8' stroke-width='3'", colour)) +
                                                letters(words, 80, 32, 26, "fill='#fff6df'")));
    for (auto& [name, colour] : {std::pair("event_emblem_dim", "1b2148"), {"event_emblem_frame", "ffb84c"}})
        studio.addIcon(
            outfits + name,
            icon(56, 56, 56, box(2, 2, 52, 52, 8, formatText("fill='none' stroke='#{0}' stroke-width='4'", colour))));
    string event = "bundles/Event/DownloadEvent.bundle/DownloadEventAtlas.atlas/";
    studio.addIcon(event + "icon_sleep", studio.tile("night-sleep", "7c8cb8", 28));
    for (auto& [type, colour] : {std::pair(1, "5b35ad"), {2, "f5961d"}, {3, "c4d0e8"}})
        studio.addIcon(event + "icon_commandchange_" + std::to_string(type), studio.tile("cycle", colour, 28));
}
namespace {
// What a summon's banner promises: the best partners it has, and how often they come.
struct Promise {
    // Empty until the first line about partners has been read; summonPromises relies on that to
    // keep the words of that line.
    string words;
    std::set<int32_t> partners; // all who may come
};
}
// Each key of summons.json is a gacha's id alone or "gacha/part", and the tables turn it into the
// number of a banner. Without the file the result is empty, and drawSummons then leaves out both
// the words and the check of who may come.
static std::map<int32_t, Promise> summonPromises(const Studio& studio) { // by the banner's number
    // Partner serves twice: as the type of a row in mstSvt and as the kind of a line in
    // summons.json.
    enum : int64_t { Partner = 1, Always = 100 };
    std::map<int32_t, Promise> promises;
    auto file = studio.worldFile("summons.json");
    if (!std::filesystem::exists(file)) return promises;
    std::map<int32_t, string> names;
    // Filled only with those who are in names, so names has to be complete first. Whoever has
    // limit rows of several rarities stands under each of them.
    std::map<int32_t, std::set<int32_t>> ofRarity;
    for (auto& row : studio.rows("mstSvt"))
        if (row["type"] == Partner && row["collectionNo"]) names[row["id"]] = row.name;
    for (auto& row : studio.rows("mstSvtLimit"))
        if (names.contains(row["svtId"])) ofRarity[row["rarity"]].insert(row["svtId"]);
    std::map<string, int32_t> banners;
    for (auto& row : studio.rows("mstGacha")) banners[std::to_string(row["id"])] = row["imageId"];
    for (auto& row : studio.rows("mstGachaStoryAdjust"))
        banners[formatText("{0}/{1}", row["gachaId"], row["adjustId"])] = row["imageId"];
    // These keys have the same form as those of mstGachaStoryAdjust. Where both tables have the
    // same pair, this later one wins.
    for (auto& row : studio.rows("mstGachaSub"))
        banners[formatText("{0}/{1}", row["gachaId"], row["adjustAddId"])] = row["imageId"];
    auto summons = readJson(file);
    for (size_t i = 0; i < summons.items.size(); ++i) {
        Promise promise;
        for (auto& line : summons.items[i].items) {
            std::map<string, int32_t> told;
            std::set<int32_t> who;
            // Plain numbers go into told by their name, while the members of every list in the
            // line go into who, whatever the list is called.
            for (size_t k = 0; k < line.items.size(); ++k) {
                told[line.names[k].text] = int32_t(line.items[k].whole);
                for (auto& id : line.items[k].items) who.insert(int32_t(id.whole));
            }
            if (told["kind"] != Partner) continue;
            // A line that lists nobody stands for everyone of its rarity. This is a copy, so the
            // merge below leaves ofRarity whole for the next summon.
            if (who.empty()) who = ofRarity[told["rarity"]];
            if (promise.words.empty()) {
                auto name = who.size() == 1 ? " " + names[*who.begin()] : "夥伴";
                promise.words = told["percent"] == Always
                                    ? formatText("必定獲得★{0}{1}", told["rarity"], name)
                                    : formatText("★{0}{1}　機率{2}%", told["rarity"], name, told["percent"]);
            }
            // merge moves the entries out of who, so it must come after the words, which still
            // count them.
            promise.partners.merge(who);
        }
        // A key that no table knows lands on banner 0, and of two summons with the same banner the
        // later one stays.
        promises[banners[summons.names[i].text]] = promise;
    }
    return promises;
}
// The banners of summons, with those who may come: the first one stands in front.
void drawSummons(Studio& studio) {
    auto promises = summonPromises(studio);
    for (auto& [id, look] : studio.summons) {
        // A look begins with three colours, and the ids of the people follow from the fourth entry
        // on.
        Colour edge(look[0]), middle(look[1]), light(look[2]);
        string picture =
            formatText("<linearGradient id='sky' x2='1' y2='1'><stop stop-color='{0}'/><stop offset='.65' "
                       "stop-color='{1}'/><stop offset='1' stop-color='{0}'/></linearGradient>",
                       edge.text(), middle.text()) +
            formatText("<radialGradient id='glow'><stop stop-color='{0}' stop-opacity='.8'/><stop offset='1' "
                       "stop-color='{0}' stop-opacity='0'/></radialGradient>",
                       light.text()) +
            box(2, 2, 916, 286, 18, "fill='url(#sky)'") + "<circle cx='640' cy='145' r='230' fill='url(#glow)'/>";
        // The dots are scattered by remainders of i and id instead of chance, so a banner looks
        // the same at each build. They keep within x 14 to 905 and y 14 to 275, inside the frame;
        // for id 1 the first is at 75, 51. Their radii go 1, 1.5, 2.
        for (int32_t i = 0; i < 48; ++i)
            picture += formatText("<circle cx='{0}' cy='{1}' r='{2}' fill='{3}' fill-opacity='.6'/>",
                                  14 + (i * 197 + id * 61) % 892, 14 + (i * 83 + id * 37) % 262, 1 + i % 3 / 2.0,
                                  light.text());
        for (int32_t radius : {132, 120, 78})
            picture += formatText("<circle cx='640' cy='145' r='{0}' fill='none' stroke='{1}' stroke-opacity='.7' "
                                  "stroke-width='2'/>",
                                  radius, light.text());
        // The middle of each person and their height: the first largest in the centre, the second
        // to the left, the third to the right.
        static constexpr std::array<std::pair<int32_t, int32_t>, 3> places{{{640, 282}, {490, 240}, {790, 240}}};
        auto promise = promises.find(id);
        // Counting down draws the first person last and so in front of the others. People beyond
        // the third are left out. The subtraction is unsigned, so a look needs its three colours
        // at least.
        for (size_t i = std::min(look.size() - 3, places.size()); i-- > 0;) {
            auto [x, size] = places[i];
            auto who = std::stoi(look[3 + i]);
            // Whoever is pictured must be among those the summon can give, or the build stops. A
            // banner without a promise is not checked.
            if (promise != promises.end() && !promise->second.partners.contains(who))
                throw std::runtime_error(formatText("looks.txt: {0} stands on banner {1}, but never comes", who, id));
            auto width = size * 3 / 2; // with what they hold beside them
            // The feet stand at 287 whatever the size. The first person, 282 high and 423 wide,
            // begins at x 429 and y 5. The last two numbers, 960 by 640, have the same ratio of 3
            // to 2 as the width and size here.
            picture += shown(studio.person(who, 0, i == 0), x - width / 2, 287 - size, width, size, 20, 44, 960, 640);
        }
        // Added after the people, because the box reaches to x 420 and the left one begins at 310.
        if (promise != promises.end())
            picture += box(40, 186, 380, 44, 22, "fill='#0b1030' fill-opacity='.55'") +
                       letters(promise->second.words, 230, 217, 25, "fill='#ffe9a8'");
        // The same box as the sky, now only as an edge, and last so that nobody covers it.
        picture += box(2, 2, 916, 286, 18, "fill='none' stroke='#d9b36a' stroke-width='4'");
        studio.add(
            formatText("bundles/SummonBanners/DownloadSummonBanner.bundle/SummonBanner.atlas/img_summon_{0}", id),
            svg(920, 290, picture));
    }
}
}
