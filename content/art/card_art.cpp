// What cards are made of: frames by rarity, the band that says what kind of card it is, stars, signs before numbers.
#include "drawing.h"

using std::string;

namespace {
// Draws the parts of cards and lists as SVG and returns them as one list of Drawings. Small
// helpers make the bodies for frames, stars, gems, badges, arrows and grids; cardDrawings starts
// with a fixed table of pictures and then appends those that follow a pattern: stars by rarity and
// step, bands by kind, signs by look. The helpers keep no state, so order matters only within a
// body, where later shapes cover earlier ones. Fills such as url(#gold) name gradients that these
// bodies use but don't define, so whatever draws them has to supply those.
const char* const starShape = "l2.6 5.6 6 .7-4.5 4.1 1.2 6-5.3-3-5.3 3 1.2-6L%g 7.8l6-.7z";

// Four plates, each inside the one before, leave a dark edge, the rim, a dark line and the ground.
// The rim is a gradient's id without url(#), while the ground is a fill as it stands. The
// innermost corner ends at 4.75 + 4.4 = 9.15, within the borders of 12 that cardDrawings gives, so
// stretching doesn't bend it.
string frame(const string& rim, const string& ground) {
    return plate(0.5, 0.5, 43, 43, 8, "#0b1030") + plate(1.5, 1.5, 41, 41, 7, "url(#" + rim + ")") +
           plate(4, 4, 36, 36, 5, "#0b1030") + plate(4.75, 4.75, 34.5, 34.5, 4.4, ground);
}
string stars(int count, const string& fill) {
    string all;
    // Stars stand 14 apart but are 17.2 wide, so each overlaps the one before by 3.2. The shape is
    // relative to its tip at x except for one absolute point, the left arm, which therefore has to
    // be passed in: x - 8.6, or 1.4 for the first star.
    for (int i = 0; i < count; ++i) {
        double x = 10 + i * 14;
        all += text("<path d='M%g 1.5", x) + text(starShape, x - 8.6) + "' fill='" + fill +
               "' stroke='#2a1606' stroke-width='1.2' stroke-linejoin='round'/>";
    }
    return all;
}
// The stroke adds 0.7 times the root of 2, about 0.99, at each tip, so the gem just fills its 14
// units; a wider rim would leave the picture.
string gem(const string& fill, const string& rim) {
    return "<path d='M7 1l6 6-6 6-6-6z' fill='" + fill + "' stroke='" + rim + "' stroke-width='1.4'/>";
}
// The corner radius is half the height, which makes the ends round. The pale plate over the upper
// part is a shine and has to come before the letters, or it would veil them.
string badge(const string& letters, const string& fill) {
    return plate(0.5, 0.5, 43, 19, 9.5, "#0b1030") + plate(1.5, 1.5, 41, 17, 8.5, fill) +
           plate(4, 2.5, 36, 7, 4, "#fff", "fill-opacity='.25'") + word(letters, 22, 14.5, 12, "#fff");
}
string arrow(bool isUp, bool isLarge) {
    string fill = isUp ? "url(#amber)" : "#7fb0ff";
    // Here y is the arrow's tip in both directions: an arrow up covers y to y + 12, one down y -
    // 12 to y. Both forms take the same two arguments in the same order, and have to go on doing
    // so.
    auto chevron = [&](double y) {
        return text(isUp ? "<path d='M9 %gl8 8h-5v4H6v-4H1z' fill='%s' stroke='#0b1030' stroke-width='1.2'/>"
                         : "<path d='M9 %gl8-8h-5v-4H6v4H1z' fill='%s' stroke='#0b1030' stroke-width='1.2'/>",
                    y, fill.c_str());
    };
    // A single arrow covers 5 to 17 either way. A large one is two arrows, at 2 to 14 and 8 to 20,
    // and the one further ahead is drawn last so that it lies in front.
    if (!isLarge) return chevron(isUp ? 5 : 17);
    return isUp ? chevron(8) + chevron(2) : chevron(14) + chevron(20);
}
// The cells share 24 units with gaps of 2: two columns give cells of 10, three of 6, four of 4.
// From twelve columns on nothing would be left of a cell.
string grid(int columns) { // how large a list shows its cards
    string cells;
    double size = 24.0 / columns;
    for (int row = 0; row < columns; ++row) {
        for (int column = 0; column < columns; ++column)
            cells += plate(10 + column * size, 6 + row * size, size - 2, size - 2, 1.5, "#fff6df");
    }
    return plate(1, 1, 42, 34, 8, "url(#silver)") + plate(2.5, 2.5, 39, 31, 7, "url(#steel)") + cells;
}
}

std::vector<Drawing> cardDrawings() {
    // Each row follows Drawing's order: names, width, height, then the borders left, right, top
    // and bottom, then the body. The rarity0 row gives cards without stars an empty picture under
    // each of the three steps, as the loop below starts at 1.
    std::vector<Drawing> all{
        {"listframes0_bg listframes00_bg", 44, 44, 12, 12, 12, 12, frame("steel", "#1a2450")},
        {"listframes1_bg", 44, 44, 12, 12, 12, 12, frame("bronze", "#3a2a34")},
        {"listframes2_bg", 44, 44, 12, 12, 12, 12, frame("silver", "#2b3a63")},
        {"listframes3_bg", 44, 44, 12, 12, 12, 12, frame("gold", "#4a3a2c")},
        {"listframes6_bg", 44, 44, 12, 12, 12, 12, frame("tile", "#20222c")},
        {"listframes20_bg", 44, 44, 12, 12, 12, 12, frame("amber", "#46204a")},
        {"listcframes1_bg", 44, 44, 12, 12, 12, 12, frame("bronze", "#23303a")},
        {"listcframes2_bg", 44, 44, 12, 12, 12, 12, frame("silver", "#1f3d46")},
        {"listcframes3_bg", 44, 44, 12, 12, 12, 12, frame("gold", "#1f4640")},
        {"listframes_shadow", 8, 72, 0, 0, 0, 0,
         "<linearGradient id='fall' x2='0' y2='1'><stop offset='.6' stop-color='#060818' stop-opacity='0'/><stop "
         "offset='1' stop-color='#060818' stop-opacity='.85'/></linearGradient>" +
             plate(-2, 0, 12, 72, 0, "url(#fall)")},
        {"img_frames_nodata", 64, 72, 0, 0, 0, 0,
         plate(1, 1, 62, 70, 7, "#0a0f2a",
               "fill-opacity='.55' stroke='#8fa6e6' stroke-opacity='.5' "
               "stroke-dasharray='4 3'") +
             "<path d='M32 21Q34 34 47 36Q34 38 32 51Q30 38 17 36Q30 34 32 21Z' fill='#8fa6e6' fill-opacity='.4'/>"},
        {"img_frames_nodata3", 64, 72, 0, 0, 0, 0,
         plate(1, 1, 62, 70, 7, "#0a2a2a",
               "fill-opacity='.55' stroke='#8fe6c6' stroke-opacity='.5' "
               "stroke-dasharray='4 3'") +
             word("支援", 32, 41, 15, "#8fe6c6", "fill-opacity='.8'")},
        {"img_commonbg_02", 24, 24, 8, 8, 8, 8, plate(0.5, 0.5, 23, 23, 6, "#0a0f2a", "fill-opacity='.5'")},
        {"img_commonbg_04", 24, 24, 8, 8, 8, 8, plate(0.5, 0.5, 23, 23, 6, "#1b2757")},
        {"img_masterform_bg", 24, 24, 8, 8, 8, 8, plate(0.5, 0.5, 23, 23, 6, "#4a2757")},
        {"img_common_frame01", 24, 24, 8, 8, 8, 8,
         plate(1, 1, 22, 22, 5, "none", "stroke='#0b1030' stroke-width='2'") +
             plate(1.75, 1.75, 20.5, 20.5, 4.5, "none", "stroke='url(#silver)' stroke-width='1.5'")},
        {"img_shopbg04", 32, 32, 15, 15, 15, 15,
         plate(0.5, 0.5, 31, 31, 15.5, "#0a0f2a", "fill-opacity='.66' stroke='#8fa6e6' stroke-opacity='.35'")},
        {"img_listbg_01", 48, 48, 16, 16, 16, 16,
         plate(1, 1, 46, 46, 10, "#8fa6e6", "fill-opacity='.6'") + plate(2.2, 2.2, 43.6, 43.6, 9, "#1a2450")},
        {"img_listbg_02", 48, 48, 16, 16, 16, 16, // of those whom the game lends
         plate(1, 1, 46, 46, 10, "#7fd0a8", "fill-opacity='.7'") + plate(2.2, 2.2, 43.6, 43.6, 9, "#16343c")},
        {"img_listbg_03 img_listbg_04 img_masterprofile_bg2 img_mastername_line2", 48, 48, 16, 16, 16, 16,
         plate(1, 1, 46, 46, 10, "url(#gold)") + plate(2.5, 2.5, 43, 43, 9, "#2b2148")},
        {"status_master_frame", 24, 24, 8, 8, 8, 8,
         plate(0.5, 0.5, 23, 23, 6, "#0a0f2a", "fill-opacity='.5' stroke='#8fa6e6' stroke-opacity='.5'")},
        {"status_master_frame1 frame_master_bg1", 48, 48, 16, 16, 16, 16,
         plate(1, 1, 46, 46, 10, "url(#gold)") + plate(2.5, 2.5, 43, 43, 9, "#4a2757")},
        {"icon_grade_1", 26, 26, 0, 0, 0, 0,
         "<circle cx='13' cy='13' r='12' fill='#0b1030'/><circle cx='13' cy='13' r='11' fill='url(#gold)'/><circle "
         "cx='13' cy='13' r='8' fill='#a63a52'/><path d='M13 7l1.8 4 4.2.5-3.100 2.900.8 4.200L13 16.500l-3.700 "
         "2.100.8-4.200L7 11.500l4.200-.5z' fill='#fff1c2'/>"},

        {"rarity0_0 rarity0_1 rarity0_2", 4, 4, 0, 0, 0, 0, ""},

        // marks
        {"icon_limit_on", 14, 14, 0, 0, 0, 0, gem("url(#amber)", "#3a200a")},
        {"icon_limit_off", 14, 14, 0, 0, 0, 0, gem("#0a0f2a", "#8fa6e6")},
        {"icon_common_new01", 44, 20, 0, 0, 0, 0, badge("NEW", "#c8384c")},
        {"icon_eventjoin_01", 44, 20, 0, 0, 0, 0, badge("活動", "#2f8f6a")},
        {"icon_stateup_on icon_np_on", 16, 16, 0, 0, 0, 0,
         "<path d='M8 1l7 7h-4v7H5V8H1z' fill='url(#amber)' stroke='#0b1030'/>"},
        {"icon_stateup_off icon_np_off", 16, 16, 0, 0, 0, 0,
         "<path d='M8 1l7 7h-4v7H5V8H1z' fill='#0a0f2a' stroke='#8fa6e6'/>"},
        {"img_arrow_1", 18, 22, 0, 0, 0, 0, arrow(true, true)},
        {"img_arrow_2", 18, 22, 0, 0, 0, 0, arrow(true, false)},
        {"img_arrow_3", 18, 22, 0, 0, 0, 0, arrow(false, true)},
        {"img_arrow_4", 18, 22, 0, 0, 0, 0, arrow(false, false)},
        {"btn_list_normal", 44, 36, 0, 0, 0, 0, grid(2)},
        {"btn_list_small", 44, 36, 0, 0, 0, 0, grid(3)},
        {"btn_list_extremely_small", 44, 36, 0, 0, 0, 0, grid(4)},
    };
    // stars: silver ones for a card that was raised, white ones for one that can rise no further
    const char* const metals[] = {"url(#amber)", "url(#silver)", "#fff"};
    // Rarity 3 in step 1 becomes rarity3_1, 48 wide, with three silver stars. The width 6 + 14 per
    // star leaves room for the arms and the rim: at five stars the last arm ends at 74.6 of 76.
    for (int rarity = 1; rarity <= 5; ++rarity) {
        // The step is also the index into metals, so both must grow together.
        for (int step = 0; step < 3; ++step)
            all.push_back(
                {text("rarity%d_%d", rarity, step), 6 + rarity * 14, 19, 0, 0, 0, 0, stars(rarity, metals[step])});
    }
    // the band below a card; all frames share it
    const std::pair<const char*, const char*> kinds[] = {
        {"servant", "夥伴"},   {"zozizirizoda", "裝備"}, {"statusup", "能力強化"},  {"expup", "經驗"},
        {"item", "道具"},      {"point", "點數"},        {"quest", "任務獎勵"},     {"costume", "服裝"},
        {"plain", "可選禮物"}, {"mysticcode", "裝束"},   {"eventbonus", "活動加成"}};
    for (auto& [kind, letters] : kinds) {
        // One picture per kind carries the names for eight frames, such as listframes0_txt_item
        // and listframes00_txt_item. Each name is followed by a blank, the last one too.
        string names;
        for (auto frame : {"0", "00", "1", "2", "3", "4", "5", "20"})
            names += text("listframes%s_txt_%s ", frame, kind);
        all.push_back({names, 116, 16, 0, 0, 0, 0,
                       plate(0, 0, 116, 16, 4, "#0a0f2a", "fill-opacity='.55'") +
                           word(letters, 58, 12.4, 11.5, "#dfe6ff", "letter-spacing='1.500'")});
    }
    // signs before numbers
    const std::pair<const char*, std::pair<const char*, const char*>> signs[] = {
        {"img_list_cost", {"COST", "#9fe8ff"}},
        {"img_list_no", {"No.", "#dfe6ff"}},
        {"img_list_limitcount img_list_limit_cnt", {"明度", "#ffd98a"}},
        {"img_list_costume_num img_list_release_num", {"服裝", "#e6b8ff"}},
        {"img_list_not_release_costume", {"未開放", "#b2c2ec"}},
        {"img_list_not_clear_cond", {"條件", "#b2c2ec"}},
        {"img_nplv icon_nplv", {"奧義", "#ffe27a"}},
        {"img_txt_bondslevel", {"羈絆", "#ffb0c8"}},
        {"img_txt_fp", {"FP", "#ffb0c8"}}};
    for (auto& [name, look] : signs) {
        // size() counts bytes, and each of these Chinese characters takes three in UTF-8: two make
        // 6 and get 48 units, three make 9 and get 56. COST has 4 bytes and stays at 48.
        int width = string(look.first).size() > 8 ? 56 : 48;
        // Looks at the start of the whole list of names, so img_nplv has to stay first in its row.
        bool isShownSmall = string(name).starts_with("img_nplv"); // on narrow cards
        all.push_back({name, width, 22, 0, 0, 0, 0, sign(look.first, look.second, width, isShownSmall ? 18 : 14)});
    }
    return all;
}
