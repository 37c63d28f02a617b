// The boards of the hub, and the titles of its maps.
#include "content/samples/builder/studio.h"
#include "game/common/format_text.h"
#include <algorithm>

namespace samples {
using game::formatText;
using std::string;

// A map's name in the header, written like those of the other screens.
static void drawMapTitles(Studio& studio, const string& folder) {
    // Collects a title for each header image and draws them at the end, so that an image named by
    // several rows is drawn once, with the title that won. The wars have to be read before the
    // maps, since looking up an unknown war here would quietly enter an empty name.
    std::map<int64_t, string> wars, ofMap, titles;
    for (auto& row : studio.rows("mstWar")) wars[row["id"]] = row.name;
    // Assigned from right to left: the map takes the name of its war, then its header image takes
    // the same. If two maps share an image, the later row wins.
    for (auto& row : studio.rows("mstMap")) titles[row["headerImageId"]] = ofMap[row["id"]] = wars[row["warId"]];
    constexpr int32_t Banner = 3, Header = 4;
    for (auto& row : studio.rows("mstWarAdd")) // a war that changes has another name
        if (row["type"] == Banner) titles[row["overwriteId"]] = row.name;
    // Here emplace leaves a title alone that the rows above have already set, so this loop has to
    // come after them. It only fills in images that have none.
    for (auto& row : studio.rows("mstMapCond"))
        if (row["changeType"] == Header) titles.emplace(row["targetId"], ofMap[row["mapId"]]);
    for (auto& [id, name] : titles) {
        // Counts characters and not bytes: in UTF-8 the bytes after a character's first begin with
        // the bits 10 and are skipped. A name of two Chinese characters has six bytes but counts
        // 2, which makes it 2 * 31 + 12 = 74 wide. Narrow Latin letters are given the same room.
        auto count = std::ranges::count_if(name, [](unsigned char byte) { return (byte & 0xC0) != 0x80; });
        auto width = int32_t(count) * 31 + 12;
        auto title = formatText("<text x='6' y='32' font-family='Noto Sans CJK TC' font-weight='bold' font-size='30' "
                                "fill='#fff6df' stroke='#0b1030' stroke-width='5' stroke-linejoin='round' "
                                "paint-order='stroke'>{0}</text>",
                                escaped(name));
        studio.addIcon(folder + "img_title_header_" + std::to_string(id), icon(width, 42, width, title));
    }
}
// The hub's boards: of chapters, folders and events, and what quests lie on.
void drawBoards(Studio& studio) {
    string folder = "bundles/Banner/DownloadBanner.bundle/DownloadBannerAtlas.atlas/";
    string signs = "bundles/EventUI/DownloadEventUIQuests.bundle/DownloadEventUIAtlasQuests.atlas/";
    string shop = "bundles/ShopBanners/DownloadShopBanner.bundle/DownloadShopBannerAtlas.atlas/";
    // Two rows of hills, one behind the other; the loop below adds the stars to the same string.
    // All boards share it, so it is built once.
    string starsAndHills = "<path d='M4 120V92Q60 62 120 86T240 78T350 88T436 66V120Z' fill='#0b1030' "
                           "fill-opacity='.3'/><path d='M4 120V108Q90 84 180 104T330 98T436 100V120Z' "
                           "fill='#0b1030' fill-opacity='.35'/>";
    // The stars look strewn but come out the same in each run. The remainders keep x between 14
    // and 425 and y between 10 and 69, inside the board. For i = 3 that is x 14 + 591 % 412 = 193,
    // y 10 + 249 % 60 = 19 and radius 0.8.
    for (int32_t i = 0; i < 22; ++i)
        starsAndHills += formatText("<circle cx='{0}' cy='{1}' r='{2}' fill='#fff' fill-opacity='.45'/>",
                                    14 + i * 197 % 412, 10 + i * 83 % 60, 0.8 + i % 3 * 0.4);
    // Looks up by the board's name who is to stand on it, and gives nothing for a name without an
    // entry. Things and persons are cut differently, but 780 by 646 and 480 by 398 both keep the
    // proportions of the 140 by 116 they are shown in.
    auto visitor = [&](const string& name) {
        auto who = studio.boards.find(name);
        if (who == studio.boards.end()) return string();
        return studio.isThing(who->second)
                   ? shown(studio.thing(who->second), 290, 4, 140, 116, 110, 150, 780, 646)
                   : shown(studio.person(who->second, 0, 1), 290, 4, 140, 116, 260, 46, 480, 398);
    };
    // The order makes the layers: ground, hills, pale glyph, visitor, then the golden frame over
    // the visitor's edges, and the name on top. The size of the name is counted in bytes: 30 are
    // ten Chinese characters of three bytes each, and anything longer is written smaller.
    auto board = [&](const string& name, const string& above, const string& below, const string& glyphName) {
        return icon(440, 124, 440,
                    fade("a", above, below) + box(2, 2, 436, 120, 14, "fill='url(#a)'") + starsAndHills +
                        studio.glyph(glyphName, 300, -10, 150, "fill='#fff' fill-opacity='.2'") + visitor(name) +
                        box(2, 2, 436, 120, 14, "fill='none' stroke='#f0cd86' stroke-width='4'") +
                        letters(name, 180, 76, name.size() > 30 ? 28 : 36,
                                "fill='#fff6df' stroke='#0b1030' stroke-opacity='.55' stroke-width='6' "
                                "paint-order='stroke'"));
    };
    constexpr int32_t WithMap = 2, Event = 32, Main = 128;
    std::map<int64_t, int64_t> flags;
    for (auto& row : studio.rows("mstWar")) {
        auto flag = row["flag"], id = row["bannerId"];
        // Noted before any war is skipped, because the loop over mstWarAdd asks for the flags of
        // its war later.
        flags[row["id"]] = flag;
        if (flag & Event) continue;
        // Main is asked first, so it decides even if the war has a map of its own. A war with a
        // map that is not a main one gets no board here. The number is padded to three digits for
        // main wars, 7 becoming 007, but not for the others.
        if (flag & Main)
            studio.add(folder + formatText("questboard_cap{0:D3}", id),
                       board(row.name, "#4a6ab8", "#1b2350", "polar-star"));
        else if (!(flag & WithMap))
            studio.add(folder + formatText("vorsha_category_{0}", id),
                       board(row.name, "#7a5ab4", "#241a4c", "magic-swirl"));
    }
    constexpr int32_t Banner = 3;
    // The changed board goes into the same family of names as the war's first one, chosen by the
    // flags gathered above. An unknown war reads as 0 and so falls to the second family.
    for (auto& row : studio.rows("mstWarAdd")) { // what they look like for a time
        if (row["type"] != Banner) continue;
        auto id = row["overwriteId"];
        studio.add(folder + (flags[row["warId"]] & Main ? formatText("questboard_cap{0:D3}", id)
                                                        : formatText("vorsha_category_{0}", id)),
                   board(row.name, "#e0906a", "#5c3468", "sunbeams"));
    }
    for (auto& row : studio.rows("mstEvent")) {
        auto who = studio.boards.find(row.name);
        // The end has to be ruled out before the entry is read. Only a thing lends its colour; an
        // event with a person on its board keeps the brown.
        bool isHunt = who != studio.boards.end() && studio.isThing(who->second); // in the colours of its beast
        auto above = isHunt ? studio.colourOf(who->second).shade() : "#b8783c";
        auto below = isHunt ? Night : "#3c1c34";
        // Both columns get the same board, each under its own number, and a column without a
        // number is skipped.
        for (auto column : {"bannerId", "noticeBannerId"}) {
            if (row[column] > 0)
                studio.add(folder + "event_war_" + std::to_string(row[column]),
                           board(row.name, above, below, "night-sky"));
        }
    }
    for (auto& row : studio.rows("mstEventAdd")) { // and what an event's becomes
        if (row["overwriteId"] > 0)
            studio.add(folder + "event_war_" + std::to_string(row["overwriteId"]),
                       board(row.name, "#b8783c", "#1c2c54", "night-sky"));
    }
    studio.add(folder + "questboard_cap_closed", board("敬請期待", "#4a5068", "#1c2034", "padlock"));
    drawMapTitles(studio, folder);
    for (auto& row : studio.rows("mstBanner"))
        studio.add(shop + "terminal_banner_" + std::to_string(row["bannerId"]),
                   board(studio.notices.at(row["bannerId"]), "#2c8c8c", "#15304a", "night-sky"));
    // Two ids are at work: the picture is filed under the one it replaces, while its words are the
    // notice of the banner it belongs to.
    for (auto& row : studio.rows("mstBannerAdd")) // another look: it leads where the banner leads
        studio.add(shop + "terminal_banner_" + std::to_string(row["overwriteBannerId"]),
                   board(studio.notices.at(row["bannerId"]), "#b8783c", "#15304a", "sunbeams"));
    // The dark box is drawn first and ends at y 136, the plate over it at 132, so it shows below
    // as a shadow.
    auto quest = [&](const char* above, const char* below) {
        return icon(480, 138, 480,
                    fade("a", above, below) + box(4, 6, 472, 130, 12, "fill='#05081a' fill-opacity='.5'") +
                        box(2, 2, 474, 130, 12, "fill='url(#a)' stroke='#cfd8f6' stroke-width='3'") +
                        box(8, 8, 462, 118, 8, "fill='none' stroke='#fff' stroke-opacity='.18'"));
    };
    studio.add(folder + "img_questboard_main_0", quest("#3f5fa8", "#17204a"));
    studio.add(folder + "img_questboard_free_0", quest("#3a7a68", "#122c38"));
    // Drawn at twice its size: the picture is width by 30, its coordinates 2 * width by 60. The
    // middle is given in units of the finished picture and doubled here, so 38 puts the words
    // around 76.
    auto record = [&](const char* name, int32_t width, const char* words, int32_t middle) {
        studio.addIcon(folder + name, icon(width, 30, 2 * width,
                                           box(0, 0, 2 * width, 60, 16, "fill='#080c22' fill-opacity='.62'") +
                                               letters(words, 2 * middle, 39, 26, "fill='#ffd98a'")));
    };
    record("img_questboard_damage", 200, "最高傷害", 38);
    record("img_questboard_knockdown", 220, "擊倒", 24);
    studio.addIcon(
        folder + "img_quest_lasttime",
        icon(60, 22, 120, box(2, 2, 116, 40, 10, "fill='#2c6a8c'") + letters("上次", 60, 33, 28, "fill='#fff'")));
    // With half of its line the circle reaches from 2 to 90, just inside the 92 units. The colour
    // fills only the disc; rim and words look the same on each sign.
    auto round = [&](const string& text, const char* colour) {
        return svg(92, 92,
                   formatText("<circle cx='46' cy='46' r='42' fill='{0}' stroke='#f0cd86' stroke-width='4'/>", colour) +
                       letters(text, 46, 53, 20, "fill='#fff6df'"));
    };
    studio.add(signs + "img_questtxt_free", round("自由", "#2c6a5a"));
    studio.add(signs + "img_questtxt_event", round("活動", "#8c4a2c"));
    studio.add(signs + "img_questtxt_main", round("故事", "#5a3f8c"));
    // Many quests belong to one chapter, and the set leaves one sign for each. Ids of 0 or less
    // get none. The number is padded to two digits, so chapter 3 ends in cap03.
    std::set<int64_t> chapters;
    for (auto& row : studio.rows("mstQuest")) chapters.insert(row["chapterId"]);
    for (auto id : chapters) {
        if (id > 0) studio.add(signs + formatText("questboard_icon_cap{0:D2}", id), round("主線", "#2c4a8c"));
    }
}
}
