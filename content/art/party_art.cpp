// What parties are made of: frames of their places, numbers, masks over who can't take part.
#include "drawing.h"

using std::string;

namespace {
// Three outlines without a fill lie inside one another, so whatever is behind the frame shows
// through. They share the centre 24 of a 48 wide picture: 1 to 47, 2.5 to 45.5, 4.5 to 43.5. The
// rim is the bare id of a gradient, "gold" becoming url(#gold); unlike ground, nothing here
// defines that gradient, so a new name needs a definition of its own.
string frame(const string& rim) {
    return plate(1, 1, 46, 46, 8, "none", "stroke='#0b1030' stroke-width='2'") +
           plate(2.5, 2.5, 43, 43, 7, "none", "stroke='url(#" + rim + ")' stroke-width='3'") +
           plate(4.5, 4.5, 39, 39, 5, "none", "stroke='#0b1030' stroke-opacity='.6'");
}
// The picture carries its own gradient under the id g and then fills a plate with it. With x2 at 0
// and y2 at 1 the colours run straight down, from the first to the second. Since each ground uses
// the same id, two of them put into one svg would both point at one definition. The colours go in
// through %s, hence c_str.
string ground(const string& top, const string& bottom) {
    return text("<linearGradient id='g' x2='0' y2='1'><stop offset='0' stop-color='%s'/><stop offset='1' "
                "stop-color='%s'/></linearGradient>",
                top.c_str(), bottom.c_str()) +
           plate(1, 1, 46, 46, 8, "url(#g)");
}
// An empty place; it is drawn at half its size.
string place(const string& colour, const string& mark, const string& letters) {
    // Later parts cover earlier ones: the dark plate, the dashed border, the sign, the words. The
    // mark is raw svg in coordinates of the whole 74 by 190 picture, so it has to be drawn around
    // x 37 and stay above the words at y 122. The colour reaches only border and words; a mark
    // brings its own, and the callers keep the two alike.
    return plate(1, 1, 72, 188, 4, "#0a0f2a", "fill-opacity='.72'") +
           plate(2, 2, 70, 186, 4, "none", "stroke='" + colour + "' stroke-opacity='.75' stroke-dasharray='5 3'") +
           mark + word(letters, 37, 122, 10, colour);
}
// The opacity comes as text because it goes into the attribute unchanged. The plate covers the
// same 1 to 47 as the outer line of frame, so a mask lies over a place up to its edge.
string mask(const string& colour, const string& opacity) {
    return plate(1, 1, 46, 46, 7, colour, "fill-opacity='" + opacity + "'");
}
// Made for a picture of 140 by 32: the words stand at 70, half the width, and the plates keep
// about one unit free around them. As in frame, the rim is the id of a gradient and not a colour.
string banner(const string& letters, const string& rim) {
    return plate(1, 1, 138, 30, 6, "#0a0f2a", "fill-opacity='.85'") +
           plate(1.5, 1.5, 137, 29, 6, "none", "stroke='url(#" + rim + ")' stroke-width='1.6'") +
           word(letters, 70, 22, 17, "#fff6df");
}
// The coloured plate lies one unit inside the dark one, which leaves a dark edge all round. The
// white gloss covers only the upper part, 2.5 to 9.5 of 20, and the letters come last so that it
// does not pale them.
string tag(const string& letters, const string& fill) {
    return plate(0.5, 0.5, 51, 19, 5, "#0b1030") + plate(1.5, 1.5, 49, 17, 4, fill) +
           plate(3, 2.5, 46, 7, 3, "#fff", "fill-opacity='.22'") + word(letters, 26, 14.5, 12, "#fff");
}
}

// The fixed pictures stand in one list, and the numbered series are added to it by the loops
// below. Where one picture serves several sprites, their names share one string with spaces
// between them.
std::vector<Drawing> partyDrawings() {
    // What a quest asks of the place stands between the sign and the words.
    const string plus = "<path d='M37 57v26M24 70h26' stroke='#8fa6e6' stroke-width='4' stroke-linecap='round'/>",
                 lock = "<path d='M27 54v-7a10 10 0 0 1 20 0v7' fill='none' stroke='#8f95a8' stroke-width='4'/><rect "
                        "x='23' y='53' width='28' height='20' rx='3' fill='#8f95a8'/>",
                 hands = "<circle cx='37' cy='60' r='8' fill='#9fe8a8'/><path d='M22 88a15 15 0 0 1 30 0z' "
                         "fill='#9fe8a8'/>";
    // Width and height here have to fit the coordinates inside the helpers: tag counts on 52 by
    // 20, banner on 140 by 32, place on 74 by 190. Changing a size in a row alone would cut the
    // drawing or leave it off centre.
    std::vector<Drawing> all{
        {"formation_framebg_0", 48, 48, 12, 12, 12, 12, ground("#4a4658", "#16151f")},
        {"formation_framebg_1", 48, 48, 12, 12, 12, 12, ground("#6f4a38", "#20130f")},
        {"formation_framebg_2", 48, 48, 12, 12, 12, 12, ground("#5d7099", "#161d33")},
        {"formation_framebg_3", 48, 48, 12, 12, 12, 12, ground("#8c6a30", "#261a0b")},
        {"formation_frame_0 formation_frame_support0", 48, 48, 12, 12, 12, 12, frame("night")},
        {"formation_frame_1 formation_frame_support1", 48, 48, 12, 12, 12, 12, frame("bronze")},
        {"formation_frame_2 formation_frame_support2", 48, 48, 12, 12, 12, 12, frame("silver")},
        {"formation_frame_3 formation_frame_support3", 48, 48, 12, 12, 12, 12, frame("gold")},
        {"formation_blank_01", 74, 190, 0, 0, 0, 0, place("#8fa6e6", plus, "加入夥伴")},
        {"formation_support", 74, 190, 0, 0, 0, 0, place("#9fe8a8", hands, "支援")},
        {"formation_limit", 74, 190, 0, 0, 0, 0, place("#8f95a8", lock, "不可加入")},
        {"formation_blank_small", 118, 120, 0, 0, 0, 0,
         plate(1, 1, 116, 118, 8, "#0a0f2a", "fill-opacity='.7' stroke='#8fa6e6' stroke-opacity='.5'") +
             word("空位", 59, 66, 18, "#8fa6e6")},
        {"formation_support_small", 118, 120, 0, 0, 0, 0,
         plate(1, 1, 116, 118, 8, "#0a0f2a", "fill-opacity='.7' stroke='#9fe8a8' stroke-opacity='.6'") +
             word("支援", 59, 66, 18, "#9fe8a8")},
        {"formation_member_bg formation_support_bg", 48, 48, 16, 16, 16, 16,
         plate(1, 1, 46, 46, 12, "#0a0f2a", "fill-opacity='.45' stroke='#8fa6e6' stroke-opacity='.35'")},
        {"formation_txtbg_02", 48, 22, 0, 0, 0, 0,
         plate(1, 1, 46, 20, 5, "#a63a52") + plate(2, 2, 44, 8, 4, "#fff", "fill-opacity='.2'")},
        {"formation_txtbg_03", 48, 22, 0, 0, 0, 0,
         plate(1, 1, 46, 20, 5, "#345cb4") + plate(2, 2, 44, 8, 4, "#fff", "fill-opacity='.2'")},
        {"img_frames_mask02", 48, 48, 12, 12, 12, 12, mask("#fff", ".62")}, // takes the colour of its sprite
        {"img_frames_mask03", 48, 48, 12, 12, 12, 12, mask("#fff", ".72")},
        {"img_frames_mask07", 48, 48, 12, 12, 12, 12, mask("#fff", ".66")},
        {"img_frames_mask08", 48, 48, 12, 12, 12, 12, mask("#fff", ".45")},
        {"icon_support_01", 52, 20, 0, 0, 0, 0, tag("關卡", "#a8762a")},
        {"icon_support_02", 52, 20, 0, 0, 0, 0, tag("支援", "#2f8f5a")},
        {"correction_icon_0 correction_icon_1 correction_icon_2 correction_icon_3", 52, 20, 0, 0, 0, 0,
         tag("補正", "#8a4fb0")}, // the quest changes who he is
        {"icon_friend", 52, 20, 0, 0, 0, 0, tag("好友", "#3f72b4")},
        {"icon_follow", 52, 20, 0, 0, 0, 0, tag("追蹤", "#6a58b4")},
        {"icon_eventjoin_02", 52, 20, 0, 0, 0, 0, tag("客串", "#b4622c")},
        {"solo_bg", 140, 32, 0, 0, 0, 0, banner("單人出陣", "silver")},
        {"specialparty_bg", 140, 32, 0, 0, 0, 0, banner("特別編隊", "gold")},
        {"pair_bg", 140, 32, 0, 0, 0, 0, banner("雙人出陣", "silver")},
        {"startingonly_bg", 140, 32, 0, 0, 0, 0, banner("僅限前衛", "silver")},
        {"limited_bg", 140, 32, 0, 0, 0, 0, banner("限定編隊", "silver")},
        {"buttontxt_queststart", 132, 34, 0, 0, 0, 0,
         word("出發", 66, 26, 28, "#fff6df", "stroke='#5c2c08' stroke-width='1' paint-order='stroke'")},
        {"buttontxt_battlestart", 132, 34, 0, 0, 0, 0,
         word("戰鬥開始", 66, 26, 26, "#fff6df", "stroke='#5c2c08' stroke-width='1' paint-order='stroke'")},
    };
    // The digit stands at 8, half of the 16 units of width; the names run from member_txt_1 to
    // member_txt_6.
    for (int number = 1; number <= 6; ++number)
        all.push_back(
            {text("member_txt_%d", number), 16, 18, 0, 0, 0, 0, word(std::to_string(number), 8, 15, 16, "#fff")});
    // The 0 in the name is a plain character and no padding, so 3 gives img_skill_03, while a
    // tenth would become img_skill_010. The dark disc of radius 9.5 on the silver one of 11 leaves
    // a ring 1.5 wide.
    for (int number = 1; number <= 3; ++number) // an outfit's skills
        all.push_back({text("img_skill_0%d", number), 24, 24, 0, 0, 0, 0,
                       "<circle cx='12' cy='12' r='11' fill='url(#silver)'/><circle cx='12' cy='12' r='9.500' "
                       "fill='#1b2653'/>" +
                           word(std::to_string(number), 12, 17, 14, "#fff6df")});
    // The series starts at 2, so there is no picture for a single share. The number goes into the
    // name without padding, icon_race_2 to icon_race_10, and the last one has to fit three
    // characters into the same 64 units.
    for (int times = 2; times <= 10; ++times) // how much more a boost brings
        all.push_back({text("icon_race_%d", times), 64, 30, 0, 0, 0, 0,
                       plate(1, 1, 62, 28, 8, "#0b1030") + plate(2, 2, 60, 26, 7, "url(#amber)") +
                           plate(4, 3, 56, 10, 5, "#fff", "fill-opacity='.25'") +
                           word("×" + std::to_string(times), 32, 23, 21, "#fff6df",
                                "stroke='#5c2c08' stroke-width='3' paint-order='stroke'")});
    // Unicode has single characters for the Roman numbers up to twelve; from thirteen on they are
    // put together from the sign for ten and the rest, as 14 from Ⅹ and Ⅳ.
    static const char* const numerals[] = {"Ⅰ", "Ⅱ", "Ⅲ",  "Ⅳ",  "Ⅴ",  "Ⅵ",  "Ⅶ",  "Ⅷ",  "Ⅸ",  "Ⅹ",
                                           "Ⅺ", "Ⅻ", "ⅩⅢ", "ⅩⅣ", "ⅩⅤ", "ⅩⅥ", "ⅩⅦ", "ⅩⅧ", "ⅩⅨ", "ⅩⅩ"};
    // The array sets the end of the loop, so another numeral brings another picture. Numbers count
    // from 1 and the array from 0: party_txt_13 takes numerals[12]. The words begin with a string
    // because two plain literals cannot be joined with a plus.
    for (int number = 1; number <= int(std::size(numerals)); ++number) {
        all.push_back({text("party_txt_%d", number), 104, 32, 0, 0, 0, 0,
                       plate(1, 1, 102, 30, 6, "#0a0f2a", "fill-opacity='.85'") +
                           plate(1.5, 1.5, 101, 29, 6, "none", "stroke='#5568a8'") +
                           word(string("編成 ") + numerals[number - 1], 52, 22, 17, "#ffe2a0")});
    }
    return all;
}
