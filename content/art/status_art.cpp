// What the status screens are made of: tabs, choices, switches, ranks, gauges.
#include "drawing.h"

using std::string;

namespace {
// From below upwards: a dark edge, the rim, the fill, a white gloss over the upper half. The fill
// starts 1.5 units inside the rim, and that strip is what remains visible of it. The rim is the
// bare id of a gradient, but the fill is a finished paint, either a colour or a whole url(#steel).
// A higher gloss makes the button look brighter; btn_bg_19 takes the default.
string slab(const string& rim, const string& fill, const string& gloss = "0.25") {
    return plate(1, 1, 46, 38, 9, "#0b1030") + plate(1.5, 1.5, 45, 37, 8.5, "url(#" + rim + ")") +
           plate(3, 3, 42, 34, 7, fill) + plate(4.5, 4, 39, 14, 5.5, "#fff", "fill-opacity='" + gloss + "'");
}
// Mind the order: here the size comes before x and y, while word wants it after them. With
// paint-order the outline is painted first and the fill covers its inner half, so of 2.4 units
// about 1.2 show around the letters. Inside this function text is the parameter and hides the
// function of that name.
string letter(const string& text, const string& colour, double size, double x, double y) {
    return word(text, x, y, size, colour, "stroke='#0b1030' stroke-width='2.4' paint-order='stroke'");
}
// Knob and word change sides with the state. On, the knob stands at 63 and the word at 30; off,
// they stand at 21 and 54. Each pair adds up to the width of 84, so the two looks mirror one
// another and the word stays clear of the knob, whose radius is 14.
string lamp(const string& letters, bool isOn) {
    return plate(1, 1, 82, 38, 19, "#0b1030") + plate(2.5, 2.5, 79, 35, 17.5, isOn ? "url(#amber)" : "#26305c") +
           text("<circle cx='%d' cy='20' r='14' fill='url(#silver)' stroke='#0b1030'/>", isOn ? 63 : 21) +
           word(letters, isOn ? 30 : 54, 26, 16, isOn ? "#3a200a" : "#b2c2ec");
}
// These are only the path data, without an element around them, so that each user can set its own
// place and colours. Padlock and heart are centred on x 14: round moves them by 6 to the middle of
// 40, the bond gauge moves the heart by 1 to the middle of 30.
const char *const padlock = "M8 13V9a6 6 0 0 1 12 0v4h2v11H6V13zm3 0h6V9a3 3 0 0 0-6 0z",
                  *const tick = "M5 15l4-4 4 4 9-10 3 3-12 14z",
                  *const heart = "M14 24L5 14a5.500 5.500 0 0 1 9-6 5.500 5.500 0 0 1 9 6z";
// Three discs of shrinking radius give a dark edge, a ring 2.5 wide and the ground for the shape.
// The colour counts only when the button is set; otherwise the ground is a fixed dark blue. The
// evenodd rule keeps the opening in the padlock's shackle clear. The choices need their brackets,
// since a plus binds tighter than a question mark.
string round(const char* shape, bool isSet, const string& colour) {
    return "<circle cx='20' cy='20' r='18.500' fill='#0b1030'/><circle cx='20' cy='20' r='17.500' fill='" +
           string(isSet ? "url(#gold)" : "#5a6b92") + "'/><circle cx='20' cy='20' r='15' fill='" +
           (isSet ? colour : "#1a2450") + "'/><path transform='translate(6 5.500)' d='" + shape + "' fill='" +
           (isSet ? "#fff6df" : "#8fa6e6") + "' fill-rule='evenodd'/>";
}
}

// Pictures that come in two states are mostly made by a loop over a bool, so both looks share one
// geometry and cannot drift apart when a size changes. The name's ending is chosen from the same
// bool as the colours.
std::vector<Drawing> statusDrawings() {
    // As with the parties, the sizes have to fit the helpers: slab draws for 48 by 40 and lamp for
    // 84 by 40. The signs on 52 wide pictures pass that width along as a last argument, while
    // those on 48 wide ones leave it out.
    std::vector<Drawing> all{
        {"btn_bg_03", 48, 40, 14, 14, 14, 14, slab("gold", "#8a5a20", "0.3")},
        {"btn_bg_04", 48, 40, 14, 14, 14, 14, slab("steel", "#2b3a70", "0.12")},
        {"img_select", 40, 40, 12, 12, 12, 12,
         plate(2, 2, 36, 36, 8, "none", "stroke='url(#gold)' stroke-width='3.500'")},
        {"btn_bg_12", 48, 40, 14, 14, 14, 14, slab("steel", "#141c42", "0.06")},
        {"btn_bg_19", 48, 40, 14, 14, 14, 14, slab("gold", "url(#steel)")},
        {"btn_bg_20", 48, 40, 14, 14, 14, 14, slab("silver", "#2b3a70", "0.12")},
        {"btn_bg_21", 48, 40, 14, 14, 14, 14, slab("gold", "#8a5a20", "0.3")},
        {"btn_on", 84, 40, 0, 0, 0, 0, lamp("開", true)},
        {"btn_off", 84, 40, 0, 0, 0, 0, lamp("關", false)},
        {"icon_equip", 52, 22, 0, 0, 0, 0, sign("使用中", "#ffd98a", 52)},
        {"icon_select", 40, 30, 8, 8, 8, 8, plate(1, 1, 38, 28, 9, "url(#amber)", "stroke='#0b1030' stroke-width='2'")},
        {"icon_party", 48, 22, 0, 0, 0, 0, sign("隊伍", "#fff6df")},
        {"icon_chocolate", 30, 30, 0, 0, 0, 0,
         plate(3, 5, 24, 20, 4, "#7a4a2a", "stroke='#0b1030'") + plate(6, 8, 8, 6, 1.5, "#b07a4a") +
             plate(16, 8, 8, 6, 1.5, "#b07a4a") + plate(6, 16, 8, 6, 1.5, "#b07a4a") +
             plate(16, 16, 8, 6, 1.5, "#b07a4a")},
        {"icon_equip_cc", 52, 22, 0, 0, 0, 0, sign("已裝上", "#8fe6c6", 52)},
        {"img_parameter_plus", 14, 20, 0, 0, 0, 0, letter("+", "#ffe27a", 17, 7, 16)},
        {"img_parameter_minus", 14, 20, 0, 0, 0, 0, letter("-", "#b2c2ec", 17, 7, 15)},
        {"img_parameter_EX", 40, 26, 0, 0, 0, 0, letter("EX", "#ffe27a", 22, 20, 21)},
        {"img_parameter_question", 24, 26, 0, 0, 0, 0, letter("?", "#b2c2ec", 22, 12, 21)},
        {"img_parametergage_edge img_parametergage_bar", 16, 10, 4, 4, 4, 4,
         plate(0.5, 0.5, 15, 9, 3, "#4fc3f0", "stroke='#0b1030'")},
        {"img_parametergage_edge_ex img_parametergage_bar_ex", 16, 10, 4, 4, 4, 4,
         plate(0.5, 0.5, 15, 9, 3, "url(#amber)", "stroke='#0b1030'")},
        {"img_bondsgage_11", 30, 30, 0, 0, 0, 0,
         "<path transform='translate(1 1)' d='" + string(heart) + "' fill='#ff8fb0' stroke='#0b1030'/>"},
        {"img_bondsgage_frame", 30, 30, 0, 0, 0, 0,
         "<path transform='translate(1 1)' d='" + string(heart) + "' fill='#0a0f2a' stroke='#8fa6e6'/>"},
        {"img_bondsgage_point", 30, 30, 0, 0, 0, 0, "<circle cx='15' cy='15' r='3' fill='#8fa6e6' fill-opacity='.6'/>"},
        {"icon_skill_on", 16, 16, 0, 0, 0, 0, "<path d='M8 1l7 7-7 7-7-7z' fill='url(#amber)' stroke='#0b1030'/>"},
        {"icon_skill_off", 16, 16, 0, 0, 0, 0, "<path d='M8 1l7 7-7 7-7-7z' fill='#0a0f2a' stroke='#8fa6e6'/>"},
        {"img_slider_on", 20, 20, 0, 0, 0, 0, "<circle cx='10' cy='10' r='7' fill='url(#amber)' stroke='#fff1c2'/>"},
        {"img_slider_off", 20, 20, 0, 0, 0, 0,
         "<circle cx='10' cy='10' r='5.500' fill='#0a0f2a' fill-opacity='.7' stroke='#8fa6e6'/>"},
        {"img_npgage_bg", 42, 12, 5, 5, 5, 5,
         plate(0.5, 0.5, 41, 11, 4, "#0a0f2a", "stroke='#8fa6e6' stroke-opacity='.6'")},
        {"img_txt_synthesis", 48, 22, 0, 0, 0, 0, sign("強化", "#9fe8a8")},
        {"img_txt_battle", 48, 22, 0, 0, 0, 0, sign("戰鬥", "#ffb0a0")},
        {"img_txt_other", 48, 22, 0, 0, 0, 0, sign("其他", "#b2c2ec")},
    };
    // One loop serves two series that happen to have five steps each, the letters A to E and the
    // gauges 100 to 500. Both colour arrays are read with grade as index, so they need as many
    // entries as the loop has turns.
    for (int grade = 0; grade < 5; ++grade) {
        // The count comes first and the character second. Adding to 'A' gives an int, which the
        // cast turns back into a character: grade 2 becomes "C".
        string name(1, char('A' + grade));
        const char* const colours[] = {"#ff9f7a", "#ffd98a", "#9fe8a8", "#8fc8ff", "#c8d6ff"};
        all.push_back({"img_parameter_" + name, 24, 26, 0, 0, 0, 0, letter(name, colours[grade], 22, 12, 21)});
        // Each further hundred has its own colour: grade 2 gives img_npgage_300 in #ffd25a.
        const char* const charges[] = {"#4fc3f0", "#7fd48a", "#ffd25a", "#ff9f4a", "#ff6a5a"};
        all.push_back({"img_npgage_" + std::to_string(100 * (grade + 1)), 42, 12, 5, 5, 5, 5,
                       plate(0.5, 0.5, 41, 11, 4, charges[grade], "stroke='#0b1030'") +
                           plate(3, 2, 36, 3, 1.5, "#fff", "fill-opacity='.5'")});
    }
    // The first of each pair goes into the sprite's name, the second is what the player reads.
    const std::pair<const char*, const char*> picks[] = {
        {"select", "選擇"}, {"infocheck", "詳情"}, {"alllock", "鎖定"}, {"allchoice", "標記"}};
    // Four words in two states make eight pictures, such as button_select_reg and
    // button_select_unreg. The marks further down use the same pattern of names, so a word added
    // here must not repeat one of theirs.
    for (auto& [name, letters] : picks) {
        for (bool isOn : {true, false}) {
            all.push_back({text("button_%s_%s", name, isOn ? "reg" : "unreg"), 108, 40, 0, 0, 0, 0,
                           plate(1, 1, 106, 38, 9, "#0b1030") +
                               plate(2, 2, 104, 36, 8, isOn ? "url(#amber)" : "#2b3a70") +
                               letter(letters, isOn ? "#fff6df" : "#9fb0dc", 18, 54, 26)});
        }
    }
    // The same funnel is drawn in two sizes, the larger on a plate and the smaller bare. The plain
    // name without an ending belongs to the state that is off.
    for (bool isOn : {true, false}) {
        all.push_back({isOn ? "btn_filter_on" : "btn_filter", 44, 36, 0, 0, 0, 0,
                       plate(1, 1, 42, 34, 8, "#0b1030") + plate(2, 2, 40, 32, 7, isOn ? "#8a5a20" : "#2b3a70") +
                           "<path d='M11 9h22l-8 10v9l-6-3v-6z' fill='url(#" + (isOn ? "amber" : "silver") + ")'/>"});
        // Without a string at the start, the plus would try to join a literal to the pointer from
        // the choice, which does not compile. The larger funnel needs none, as plate already
        // begins its sum.
        all.push_back({isOn ? "btn_sefilter_on" : "btn_sefilter", 24, 24, 0, 0, 0, 0,
                       std::string("<path d='M2 3h20l-7 9v9l-6-3v-6z' fill='url(#") + (isOn ? "amber" : "silver") +
                           ")'/>"});
    }
    // These words have one look only, so their names carry no ending for a state.
    const std::pair<const char*, const char*> orders[] = {
        {"up", "升序"}, {"down", "降序"}, {"old", "舊"}, {"new", "新"}};
    for (auto& [name, letters] : orders)
        all.push_back({text("btn_txt_%s", name), 44, 22, 0, 0, 0, 0, letter(letters, "#fff6df", 15, 22, 16)});
    const std::pair<const char*, const char*> tabs[] = {
        {"status", "狀態"},        {"profile", "檔案"},      {"detail", "詳情"},       {"battlecharacter", "戰鬥形象"},
        {"voice", "語音"},         {"servant", "夥伴"},      {"zozizirizoda", "裝備"}, {"cc", "刻印"},
        {"cardtoarchive", "存入"}, {"archivetocard", "取出"}};
    // Ten tabs in two states make twenty pictures, such as btn_txt_voice_on and btn_txt_voice_off.
    // The longest words have four characters, about 80 units at size 20, which leaves room on both
    // sides of the middle at 55.
    for (auto& [name, letters] : tabs) {
        for (bool isOn : {true, false})
            all.push_back({text("btn_txt_%s_%s", name, isOn ? "on" : "off"), 110, 28, 0, 0, 0, 0,
                           letter(letters, isOn ? "#fff6df" : "#9fb0dc", 20, 55, 21)});
    }
    // Each mark brings its path along with its colour, for round draws whatever shape it is
    // handed.
    const std::tuple<const char*, const char*, const char*> marks[] = {
        {"lock", padlock, "#a63a52"}, {"choice", tick, "#2f8f6a"}, {"favorite", heart, "#d0507a"}};
    // Both states are given the colour, but round lays it down only for the one that is set.
    for (auto& [name, shape, colour] : marks) {
        all.push_back({text("button_%s_reg", name), 40, 40, 0, 0, 0, 0, round(shape, true, colour)});
        all.push_back({text("button_%s_unreg", name), 40, 40, 0, 0, 0, 0, round(shape, false, colour)});
    }
    // In the name below, the placeholder is followed directly by the word space: archive becomes
    // img_txt_archivespace.
    const std::pair<const char*, const char*> boxes[] = {{"archive", "保管庫空位"}, {"card", "持有空位"}};
    for (auto& [name, letters] : boxes)
        all.push_back({text("img_txt_%sspace", name), 110, 28, 0, 0, 0, 0, letter(letters, "#bcd0ff", 17, 55, 20)});
    // The number stands both in the name and in the words, counted from 1 and without padding.
    for (int number = 1; number <= 9; ++number) {
        all.push_back({"img_txt_profile" + std::to_string(number), 90, 26, 0, 0, 0, 0,
                       letter("檔案 " + std::to_string(number), "#ffd98a", 18, 45, 20)});
    }
    return all;
}
