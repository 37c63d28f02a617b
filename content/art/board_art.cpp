// The small pictures on the hub's boards: progress, costs, marks, and the plates of servants' stories.
#include "drawing.h"

using std::string;

// Builds the SVG bodies of the hub boards' pictures and collects them, with names and sizes, in
// one list. The helpers each return a body and add nothing to the list; boardDrawings passes what
// they return to its lambda add, which appends a Drawing. iconAtlases then puts the whole list at
// the end of the hub's atlas. The only state that lasts is the counter in board, which gives each
// gradient an id of its own: board1, then board2, and a second call of boardDrawings goes on with
// board3.
static string board(const char* above, const char* below, const char* rim) {
    static int number = 0;
    auto id = "board" + std::to_string(++number);
    // Later shapes cover earlier ones, so the shadow comes first. The rim is centred on its
    // plate's edge and reaches 1.5 beyond it: to 477.5 across and 133.5 down, within the 480 by
    // 138 that the callers give.
    return "<linearGradient id='" + id + "' x2='1' y2='1'><stop stop-color='" + above +
           "'/><stop offset='1' stop-color='" + below + "'/></linearGradient>" +
           plate(4, 5, 472, 130, 12, "#05081a", "fill-opacity='.5'") +
           plate(2, 2, 474, 130, 12, "url(#" + id + ")", string("stroke='") + rim + "' stroke-width='3'") +
           plate(8, 8, 462, 118, 8, "none", "stroke='#fff' stroke-opacity='.18'");
}
static string cost(const char* colour, const char* letters) {
    return plate(1, 1, 38, 22, 6, colour, "stroke='#fff' stroke-opacity='.5'") + word(letters, 20, 17.5, 15, "#fff");
}
// The width must be the one that add gets for the same picture: 84 puts the plate from 1 to 83 and
// the letters' middle at 42. Nothing measures the letters, so longer ones need a larger width.
static string tag(const char* letters, const char* above, int width) {
    return plate(1, 1, width - 2, 22, 5, above, "stroke='#fff6df' stroke-width='1.5'") +
           word(letters, width / 2.0, 17.5, 15, "#fff");
}
// Fits a picture of 48 by 20 only, since plate and middle are fixed.
static string smallTag(const char* letters, const char* above) {
    return plate(1, 1, 46, 18, 5, above, "stroke='#fff6df' stroke-width='1.5'") + word(letters, 24, 14.7, 13, "#fff");
}
static string arrow(const char* fill) {
    return string("<path d='M3 3h9l7 9l-7 9h-9l7-9z' fill='") + fill + "' stroke='#0b1030' stroke-width='1.5'/>";
}
// The same arc is drawn twice, 7 wide in dark and then 4 wide in the colour, which leaves a dark
// rim of 1.5 on both sides. The arrowhead covers the arc's start.
static string loop(const char* colour) {
    return string("<path d='M22 8A9.500 9.500 0 1 0 23.500 16' fill='none' stroke='#0b1030' stroke-width='7'/><path "
                  "d='M22 "
                  "8A9.500 9.500 0 1 0 23.500 16' fill='none' stroke='") +
           colour + "' stroke-width='4'/><path d='M26 2v10h-10z' fill='" + colour + "'/>";
}
// The dark stroke of 12 is centred 6 units in, so it covers everything from the picture's edge at
// 0 to 12, and the middle stays open. The golden one lies on the same line, from 4 to 8.
static string frame() { // hides a face's corners
    return plate(6, 6, 112, 112, 16, "none", "stroke='#0b1030' stroke-width='12'") +
           plate(6, 6, 112, 112, 16, "none", "stroke='#f0cd86' stroke-width='4'");
}

std::vector<Drawing> boardDrawings() {
    std::vector<Drawing> all;
    // A side applies to left and right alike; top and bottom get no border, so these pictures are
    // meant to stretch in width only.
    auto add = [&](const char* name, int width, int height, const string& body, int side = 0) {
        all.push_back({name, width, height, side, side, 0, 0, body});
    };
    add("img_questboard_story02 img_questboard_story03", 480, 138, board("#6a3a78", "#2a1c50", "#e0b0ff"));
    add("img_questboard_hero02 img_questboard_hero03", 480, 138, board("#7a5a28", "#33240f", "#ffd98a"));
    add("img_questboard_story02mask img_questboard_story03mask img_questboard_story04mask img_questboard_story05mask",
        124, 124, frame());
    add("questboard_ap_main questboard_ap_free questboard_ap_story", 40, 24, cost("#2f7a4a", "AP"));
    add("raid_point_frame raid_point_frame_old", 40, 24, cost("#8c3434", "RP"));
    add("raid_point raid_point_old", 8, 8, "<circle cx='4' cy='4' r='3' fill='#ffd98a'/>");
    add("raid_point_over raid_point_over_old", 8, 8, "<circle cx='4' cy='4' r='3.500' fill='#ff8a3c'/>");
    add("status_raid_point_frame", 10, 10, "<circle cx='5' cy='5' r='3.500' fill='#0b1030' stroke='#8fa0d0'/>");
    add("status_raid_frame status_raid_frame_old", 4, 18, plate(1, 1, 2, 16, 1, "#f0cd86"));
    // The borders of 12 hold the corners of radius 8, so only the plain 40 units between them
    // stretch.
    add("questboard_shohi_bg", 64, 28, plate(0, 0, 64, 28, 8, "#080c22", "fill-opacity='.62'"), 12);
    add("questboard_shohi_bg_01 questboard_shohi_bg_02", 64, 28, plate(0, 0, 64, 28, 8, "#080c22", "fill-opacity='.4'"),
        12);
    add("questboard_cost_win", 84, 24, tag("勝利時消耗", "#6a4a1c", 84));
    add("questboard_challenge", 72, 24, tag("已挑戰", "#34568c", 72));
    add("img_questboard_phase", 44, 24, word("進度", 22, 17.5, 15, "#cfd8f6"));
    add("img_questboard_lv", 60, 24, word("推薦Lv", 30, 17.5, 15, "#ffd98a"));
    add("img_questboard_class", 44, 24, word("職階", 22, 17.5, 15, "#cfd8f6"));
    add("img_questboard_nobattle", 72, 24, tag("無戰鬥", "#4a5478", 72));
    add("img_questboard_new", 110, 25, // a ribbon from the board's edge on; further out it would touch the player's bar
        "<path d='M16 2h92v20H16l8-10z' fill='#7c1f1a' transform='translate(0 1.5)'/><path d='M16 1h93v20H16l8-10z' "
        "fill='#c8483c' stroke='#ffe2a0' stroke-width='1.3'/><path d='M19 2.500h89v7H24z' fill='#fff' "
        "fill-opacity='.18'/>" +
            word("NEW", 66, 17, 16, "#fff6df"));
    add("img_questboard_clear", 84, 24, tag("CLEAR", "#3c78b8", 84));
    add("img_questboard_complete", 84, 24, tag("COMPLETE", "#b4862c", 84));
    add("img_questboard_pickup", 84, 24, tag("推薦", "#b8487c", 84));
    // The plate ends at 21 and the pointer starts at 20, so that no gap shows between them; its
    // tip at 27 needs the height of 28.
    add("img_questboard_next", 72, 28,
        plate(1, 1, 70, 20, 6, "#e0a030", "stroke='#fff6df' stroke-width='1.5'") + word("NEXT", 36, 16.5, 14, "#fff") +
            "<path d='M30 20h12l-6 7z' fill='#fff6df'/>");
    add("img_questboard_first", 48, 20, smallTag("首次", "#c87828"));
    add("img_questboard_got", 48, 20, smallTag("已獲得", "#4a5478"));
    add("img_questboard_prism", 72, 24, tag("已購買", "#6a58b4", 72));
    add("img_questarrow_on img_questarrow1_on", 22, 24, arrow("#ffd25a"));
    add("img_questarrow_off img_questarrow1_off", 22, 24, arrow("#3a4468"));
    add("img_questloop_on", 30, 28, loop("#ffd25a"));
    add("img_questloop_off img_loop_off", 30, 28, loop("#8fa6e6"));
    // The first pair is spelt out because the list's type is deduced from it; the braces after it
    // take that type. Each pair gives a bright and a dull picture, such as
    // questinfo_tab_btn_txt_01_on and questinfo_tab_btn_txt_01_off.
    for (auto [number, letters] : {std::pair("01", "獎勵"), {"02", "敵人"}}) {
        auto name = string("questinfo_tab_btn_txt_") + number;
        add((name + "_on").c_str(), 100, 30, word(letters, 50, 22, 20, "#fff6df"));
        add((name + "_off").c_str(), 100, 30, word(letters, 50, 22, 20, "#8fa0d0"));
    }
    add("questinfo_enemy_brank", 84, 84,
        plate(1, 1, 82, 82, 8, "#1b2653", "stroke='#5a68a0' stroke-width='2'") + word("？", 42, 58, 46, "#5a68a0"));
    add("questinfo_drop_brank", 64, 64,
        plate(1, 1, 62, 62, 8, "#10163a", "stroke='#5a68a0' stroke-width='2' stroke-dasharray='5 4'") +
            word("？", 32, 44, 34, "#5a68a0"));
    add("img_slider_on", 14, 14, "<circle cx='7' cy='7' r='5.500' fill='#ffd98a' stroke='#0b1030'/>");
    add("img_slider_off", 14, 14, "<circle cx='7' cy='7' r='5' fill='#3a4468' stroke='#0b1030'/>");
    return all;
}
