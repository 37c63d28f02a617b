// Boards of missions: the banner that tells of progress, the rows of the list, and the signs of their kinds.
#include "drawing.h"

using std::string;

// Ids must be unique within an SVG document, so the counter gives each board a gradient of its
// own: mission1, mission2 and so on. The rim is 2 wide and centred one unit inside, so it just
// touches the border without being cut.
static string board(int width, int height, const char* above, const char* below, const char* rim) {
    static int number = 0;
    auto id = "mission" + std::to_string(++number);
    return "<linearGradient id='" + id + "' x2='0' y2='1'><stop stop-color='" + above +
           "'/><stop offset='1' stop-color='" + below + "'/></linearGradient>" +
           plate(1, 1, width - 2, height - 2, 9, "url(#" + id + ")", string("stroke='") + rim + "' stroke-width='2'") +
           plate(5, 5, width - 10, height - 10, 6, "none", "stroke='#fff' stroke-opacity='.14'");
}

std::vector<Drawing> missionDrawings() {
    std::vector<Drawing> all;
    // Side is used for both the left and the right border, ends for top and bottom. Left out, they
    // are 0.
    auto add = [&](const string& name, int width, int height, const string& body, int side = 0, int ends = 0) {
        all.push_back({name, width, height, side, side, ends, ends, body});
    };
    // Borders of 16 hold the rounded corner of radius 9 and the inner line, which starts 5 units
    // in.
    add("mission_board_01", 64, 64, board(64, 64, "#26336a", "#141c42", "#7f92d8"), 16, 16);
    add("mission_board_02", 64, 64, board(64, 64, "#2b3870", "#121a3e", "#8fa6e6"), 16, 16);
    add("mission_board_03", 64, 64, board(64, 64, "#7a5a1c", "#3a2a10", "#ffd98a"), 16, 16);
    add("mission_board_05", 64, 64, board(64, 64, "#5a2c5c", "#2a1634", "#e6a8e0"), 16, 16);
    add("mission_board_06", 64, 64, board(64, 64, "#6a3468", "#301a3c", "#f0b8ea"), 16, 16);
    // Only the first entry spells out its type; the braces after it are converted to the same one.
    // The x given to word() is half the width, 28 of 56.
    for (auto [name, letters, colour] : {std::tuple("event", "活動", "#b8487c"),
                                         {"weekly", "每週", "#3c78b8"},
                                         {"daily", "每日", "#2f8a5a"},
                                         {"extra", "常駐", "#6a58b4"},
                                         {"special", "限時", "#c87828"}})
        add(string("master_mission_") + name, 56, 24,
            plate(1, 1, 54, 22, 5, colour, "stroke='#fff6df' stroke-width='1.5'") +
                word(letters, 28, 17.5, 15, "#fff"));
    add("frame_glow", 64, 64, plate(3, 3, 58, 58, 9, "none", "stroke='#fff' stroke-width='4'"), 16, 16);
    add("mission_clear", 92, 30,
        plate(1, 1, 90, 28, 7, "#c8483c", "stroke='#ffe9a8' stroke-width='2'") + word("達成", 46, 21.5, 18, "#fff6df"));
    // These are letters alone, with no plate behind them.
    for (auto [name, letters] : {std::pair("all", "全部"),
                                 {"receipt", "可領取"},
                                 {"progress", "進行中"},
                                 {"notopen", "未開放"},
                                 {"completed", "已完成"}})
        add(string("btn_txt_") + name, 100, 28, word(letters, 50, 21, 18, "#fff6df"));
    // A radius of 21 on a side of 42 turns the plate into a disc. The two arcs are filled as well
    // as stroked, so they come out as slim crescents.
    add("icon_speaker", 44, 44,
        plate(1, 1, 42, 42, 21, "#26336a", "stroke='#ffd98a' stroke-width='2'") +
            "<path d='M12 18h6l8-7v22l-8-7h-6zM30 16q5 6 0 12M33 12q9 10 0 20' fill='#fff6df' stroke='#fff6df' "
            "stroke-width='2'/>");
    return all;
}
