// Classes, and the frames, levels and backs of cards.
#include "content/samples/builder/studio.h"
#include "game/common/format_text.h"
#include <algorithm>
#include <glm/glm.hpp>
#include <numbers>

namespace samples {
using game::formatText;
using std::string;

static string coin(Studio& studio, const string& glyphName, int32_t frame) {
    static const char* const metals[][2] = {
        {"#8ea6dd", "#2f427b"}, {"#f3c7a2", "#6b3d22"}, {"#f4f8ff", "#5a6b92"}, {"#fff1c2", "#8a6127"}};
    // The frame must be from 0 to 3, as nothing checks it here. It is also part of the gradient's
    // name, so coins of different metals can stand in one drawing.
    auto& metal = metals[frame];
    return fade("m" + std::to_string(frame), metal[0], metal[1]) + "<circle cx='48' cy='48' r='47' fill='#0b1030'/>" +
           formatText("<circle cx='48' cy='48' r='44' fill='url(#m{0})'/>", frame) +
           "<circle cx='48' cy='48' r='35' fill='#1b2653'/>" + studio.lit(glyphName, "a8b8e0", 20, 19, 56);
}
// Who beats whom: rings in which each beats the next one, and below them those who stand outside.
static string classChart(Studio& studio) {
    // Ordered by id, which also settles which class begins a ring and which ring stands furthest
    // left.
    std::map<int32_t, string> glyphs, names;
    for (auto& row : studio.rows("mstClass")) {
        if (row["id"] > 100) continue;
        glyphs[row["id"]] = studio.byNumber(studio.icons.at("class"), row["iconImageId"]).glyph;
        names[row["id"]] = row.name;
    }
    std::map<int32_t, int32_t> beats;
    for (auto& row : studio.rows("mstClassRelation")) {
        // Only a rate above 1000 counts as beating. Each class keeps one target, so if several
        // rows qualify, the last one read stays.
        if (row["attackRate"] > 1000) beats[row["atkClass"]] = row["defClass"];
    }
    string ways, signs;
    // Takes the middle of a coin 64 wide, hence the 32 taken off below. The name goes under the
    // coin unless there is an arrow's ring in the way.
    auto put = [&](int32_t sort, int32_t x, int32_t y, bool isNameAbove = false) { // by its middle
        signs += shown(coin(studio, glyphs[sort], 3), x - 32, y - 32, 64, 64, 0, 0, 96, 96) +
                 letters(names[sort], x, y + (isNameAbove ? -38 : 50), 17,
                         "fill='#fff' stroke='#0b1030' stroke-width='4' "
                         "paint-order='stroke'");
    };
    std::set<int32_t> placed;
    int32_t left = 8, alone = 0;
    for (auto& [first, glyph] : glyphs) {
        std::vector<int32_t> ring;
        // Follows who beats whom until a class comes up that is placed already or beats nobody. If
        // 1 beats 2, 2 beats 3 and 3 beats 1, starting at 1 gives the ring 1, 2, 3, and starting
        // at 2 or 3 gives an empty one. The first test must come before the insertion, or classes
        // that beat nobody would count as placed and be missing below.
        for (auto one = first; beats.contains(one) && placed.insert(one).second; one = beats[one]) ring.push_back(one);
        if (ring.empty()) continue;
        // The radius grows with the number of classes, so neighbours keep about the same distance
        // along the circle: three classes give a radius of 63 and a third of a turn each.
        auto radius = 21 * double(ring.size()), turn = 2 * std::numbers::pi / double(ring.size());
        // The first ring of three has its middle at 8 + 40 + 63 = 111; the 40 leaves room for the
        // coins, which reach beyond the circle.
        double x = left + 40 + radius, y = 206, shorter = 40;
        for (size_t i = 0; i < ring.size(); ++i) {
            // Starts at the top and runs clockwise, since y grows downwards. For the last class, i
            // + 1 makes the turn complete and leads back to the first.
            glm::dvec2 from(std::sin(turn * double(i)), -std::cos(turn * double(i))),
                to(std::sin(turn * double(i + 1)), -std::cos(turn * double(i + 1)));
            auto way = glm::normalize(to - from);
            auto start = glm::dvec2(x, y) + from * radius, end = glm::dvec2(x, y) + to * radius;
            // Names in the upper half go above their coins and the others below, so they stay
            // outside the ring.
            put(ring[i], int32_t(start.x), int32_t(start.y), from.y < 0);
            // Both ends are drawn back from the coins' middles. In a ring of three these are about
            // 109 apart, which leaves 109 - 40 - 46 = 23 for the line. The far end gives up 6 more
            // because the arrow's tip reaches beyond it.
            start += way * shorter;
            end -= way * (shorter + 6);
            ways += formatText("<path d='M{0} {1} L{2} {3}' stroke='#f4d79a' stroke-width='5' stroke-linecap='round' "
                               "marker-end='url(#tip)'/>",
                               int32_t(start.x), int32_t(start.y), int32_t(end.x), int32_t(end.y));
        }
        // Moves on by the ring's width and a gap: after a first ring of three, left is 8 + 126 +
        // 64 = 198.
        left += int32_t(2 * radius) + 64;
    }
    for (auto& [sort, glyph] : glyphs) {
        if (placed.contains(sort)) continue;
        // One row for each class outside the rings, 90 apart: the first at 270, the next at 360.
        auto y = 270 + 90 * alone++;
        put(sort, 80, y);
        signs += "<text x='130' y='" + std::to_string(y + 8) +
                 "' font-family='Noto Sans CJK TC' font-size='20' fill='#fff'>與其他職階沒有相剋</text>";
    }
    // SVG paints in the order of the text, so the coins come after the arrows and lie over them.
    return "<defs><marker id='tip' markerWidth='4' markerHeight='4' refX='1.5' refY='2' orient='auto'>"
           "<path d='M0 0 L4 2 L0 4Z' fill='#f4d79a'/></marker></defs>" +
           ways + signs;
}
static void drawCardFrames(Studio& studio, const string& atlas) {
    static const Words metals{"5a5a68", "b97a50", "a9b8d6", "e0b565"};
    for (size_t frame = 0; frame < metals.size(); ++frame) {
        Colour metal(metals[frame]);
        // Each bar is a drawing of its own, so all of them can call their gradient "a".
        auto bar = [&](int32_t w, int32_t h) {
            return svg(w, h,
                       fade("a", metal.light(), metal.shade()) +
                           box(0, 0, w, h, 4, "fill='url(#a)' stroke='" + metal.outline() + "' stroke-width='3'"));
        };
        // The number is filled in now, while kind and side stay open for formatText: frame 0 gives
        // "frame0T" without a kind and "eframe0B" for the kind "e".
        auto name = atlas + "{0}frame" + std::to_string(frame) + "{1}";
        for (auto kind : {"", "e", "c"}) {
            studio.add(formatText(name, kind, "T"), bar(512, 22));
            studio.add(formatText(name, kind, "B"), bar(512, 96));
        }
        // Only frames without a kind letter have sides; the other two kinds consist of top and
        // bottom.
        studio.add(formatText(name, "", "L"), bar(16, 600));
        studio.add(formatText(name, "", "R"), bar(16, 600));
    }
    for (auto word : {"atk", "hp"}) {
        // Made a string first, since comparing two character pointers would compare addresses and
        // not words.
        string label = word == string("atk") ? "ATK" : "HP";
        studio.add(atlas + "eframeB_" + word, svg(64, 28, letters(label, 32, 22, 22, "fill='#ffe2a0'")));
    }
}
// The backs of cards: two to a sheet, by the metal of the rarity.
static void drawDesignCards(Studio& studio) {
    static const std::map<string, string> metals{{"n", "5a5a68"}, {"b", "b97a50"}, {"s", "a9b8d6"}, {"g", "e0b565"}};
    // Draws one half, 512 by 875. The outer box begins at 4 because half of its stroke of 8 lies
    // outside it, so the edge just touches the border. The sign, 280 wide and starting at 116 and
    // 297, has its middle at 256 and 437, where the circle has its own.
    auto back = [&](const Colour& metal, const string& sign) {
        return fade("d", metal.shade(), metal.dark()) +
               box(4, 4, 504, 867, 26, "fill='url(#d)' stroke='" + metal.light() + "' stroke-width='8'") +
               box(30, 30, 452, 815, 16, "fill='none' stroke='" + metal.light() + "' stroke-width='3'") +
               "<circle cx='256' cy='437' r='190' fill='" + metal.dark() + "' stroke='" + metal.light() +
               "' stroke-width='6'/>" + studio.glyph(sign, 116, 297, 280, "fill='" + metal.light() + "'");
    };
    for (auto& [key, colour] : metals) {
        Colour metal(colour);
        // Steps by two because each sheet shows id on the left and id + 1 on the right: the sheets
        // 1, 3 and so on up to 11 cover the classes 1 to 12, and each of these needs an icon row.
        for (int32_t id = 1; id <= 11; id += 2) {
            auto half = [&](int32_t of) { return back(metal, studio.byNumber(studio.icons.at("class"), of).glyph); };
            studio.add(formatText("bundles/ClassCard/class_{0}_{1}", key, id),
                       svg(1024, 1024,
                           shown(half(id), 0, 0, 512, 875, 0, 0, 512, 875) +
                               shown(half(id + 1), 512, 0, 512, 875, 0, 0, 512, 875)));
        }
        // Cards that lie face down; equipment, which has no class.
        for (auto& [id, left, right] :
             {std::tuple(101, "night-sky", "star-formation"), {1001, "heart-necklace", "prism"}})
            studio.add(formatText("bundles/ClassCard/class_{0}_{1}", key, id),
                       svg(1024, 1024,
                           shown(back(metal, left), 0, 0, 512, 875, 0, 0, 512, 875) +
                               shown(back(metal, right), 512, 0, 512, 875, 0, 0, 512, 875)));
        // The plainest metal has class cards but no command cords.
        if (key == "n") continue;
        for (auto& [id, sign] : {std::pair(1, "rune-stone"), {101, "star-formation"}})
            studio.add(formatText("bundles/CommandCord/cord_{0}_{1}", key, id), svg(1024, 1024, back(metal, sign)));
    }
}
static void drawCardLevels(Studio& studio) {
    for (auto& row : studio.rows("mstCommandCardRankParam")) {
        auto rank = row["rank"];
        // The last three share one width. "bright" differs in colour, while "thick" looks just
        // like "l" and is there under its own name.
        for (auto& [size, width] : {std::pair("s", 16), {"m", 24}, {"l", 36}, {"bright", 36}, {"thick", 36}}) {
            bool isBright = size == string("bright");
            Colour colour(isBright ? "ffe08a" : "d88a3c");
            // Drawn on a field 128 wide whatever the final width, so the number's place and size
            // hold for all of them.
            studio.addIcon(
                formatText("bundles/CardLevel/DownloadCardLevel.bundle/DownloadCardLevelAtlas.atlas/"
                           "icon_commandcard_level_{0}_{1}",
                           rank, size),
                icon(width, width, 128, stone(colour) + letters(std::to_string(rank), 64, 88, 68, "fill='#fff'")));
        }
    }
}
void drawClasses(Studio& studio) {
    auto atlas = string("bundles/ClassIcons/DownloadClassIcons.bundle/DownloadClassIconsAtlas.atlas/");
    auto cards = string("bundles/CharaGraphOption/CharaGraphOption.bundle/CharaGraphOption.atlas/");
    for (auto& row : studio.rows("mstClass")) {
        auto id = row["iconImageId"];
        auto& sort = studio.byNumber(studio.icons.at("class"), id);
        // The four frames are the four metals that coin() knows; a fifth would need a colour there
        // first.
        for (int32_t frame = 0; frame < 4; ++frame) {
            auto sign = coin(studio, sort.glyph, frame);
            // The same coin serves twice: small among the icons, and at its full 96 among the
            // parts of the cards.
            studio.addIcon(formatText("{0}class{1}_{2}", atlas, frame, id), icon(34, 34, 96, sign));
            studio.add(formatText("{0}class{1}_{2}", cards, frame, id), svg(96, 96, sign));
            // The name doesn't depend on the frame, but is stored once for each, so that it can be
            // found by the same numbers as the coin.
            studio.addIcon(formatText("{0}class{1}_txt_{2}", atlas, frame, id),
                           icon(80, 20, 160,
                                letters(row.name, 80, 30, 28,
                                        "fill='#fff' stroke='#1b2148' stroke-width='5' "
                                        "paint-order='stroke'")));
        }
    }
    studio.addIcon(atlas + "img_classchart", icon(620, 420, 620, classChart(studio)));
    for (int32_t rarity = 0; rarity <= 5; ++rarity) {
        for (int32_t exceed = 0; exceed < 3; ++exceed) {
            string stars;
            // Stars stand 30 apart and are 34 wide, so neighbours overlap a little. Any exceed
            // above 0 gives the same second colour.
            for (int32_t i = 0; i < rarity; ++i) {
                stars += shown("<path d='M10 1.5l2.6 5.6 6 .7-4.5 4.1 1.2 6-5.3-3-5.3 3 1.2-6L1.4 7.8l6-.7z' "
                               "fill='" +
                                   string(exceed ? "#ff9c6a" : "#f6c95a") + "' stroke='#5a3310'/>",
                               i * 30, 0, 34, 34, 0, 0, 20, 20);
            }
            // Five stars need 5 * 30 + 4 = 154, which is where the last one ends (120 + 34).
            // Rarity 0 gets an empty picture one star wide, so its name exists too.
            studio.add(formatText("{0}rarity{1}_{2}", cards, rarity, exceed),
                       svg(std::max(1, rarity) * 30 + 4, 34, stars));
        }
    }
    drawCardFrames(studio, cards);
    drawDesignCards(studio);
    drawCardLevels(studio);
}
}
