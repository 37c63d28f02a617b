// The icon atlases: each picture is a shape in a tint on a ground, as atlases.txt says.
#include "drawing.h"
#include <fstream>
#include <iostream>
#include <map>
#include <set>
#include <sstream>

using std::string;

namespace {
// Turns the text files of a folder into lists of Drawings, one list for each atlas path.
// iconAtlases loads the shapes first, then reads atlases.txt line by line into a Look: two
// colours, and a shape that is either SVG markup or, for some kinds, the letters to write. It
// hands each Look to add, which picks the layout by kind and builds the body with lit, flat,
// ground, cardGround and lettering. Pictures go to the atlas named last, so an atlas line has to
// precede its pictures. Counters that are never reset give gradients and masks their own ids.
struct Look {
    string ground, tint, shape;
};

// A shape in a box, lit from above, with its shadow.
string lit(const Look& look, double x, double y, double size) {
    // Each helper has its own counter and its own prefix, so shape1 and flat1 can stand in one
    // document. With equal ids, a url(#...) could find another picture's mask.
    static int number = 0;
    auto id = "shape" + std::to_string(++number);
    // Shapes are drawn in a box of 512 units; a size of 40 scales them by 0.078125.
    auto place = text("translate(%g %g) scale(%g)", x, y, size / 512);
    // The shape isn't painted itself but serves as a mask, through which a large rectangle shows.
    // SVG masks go by brightness, so a shape has to be painted in a light colour: black, which is
    // SVG's default, would let nothing through.
    auto fill = [&](const string& colour, const string& more) {
        return "<rect width='200' height='200' fill='" + colour + "' mask='url(#" + id + ")' " + more + "/>";
    };
    // The gradient is measured in the picture's units, from y to y + size, because one fitted to
    // the rectangle would spread over 200 units and the shape would show just a piece of it. With
    // y 2 and size 40 it is white down to 10 and reaches the tint at 40. The shape is joined with
    // + rather than passed to text(), which keeps 899 bytes at most. The shadow comes first, so
    // that the lit shape covers it.
    return "<linearGradient id='" + id + "l' gradientUnits='userSpaceOnUse' x1='0' x2='0'" +
           text(" y1='%g' y2='%g'>", y, y + size) +
           "<stop offset='.2' stop-color='#fff'/><stop offset='.95' stop-color='" + look.tint +
           "'/></linearGradient><mask id='" + id + "'><g transform='" + place + "'>" + look.shape +
           "</g></mask><g transform='translate(1.2 2)'>" + fill("#060818", "fill-opacity='.5'") + "</g>" +
           fill("url(#" + id + "l)", "");
}
// The same mask as in lit, but with one plain tint and no shadow.
string flat(const Look& look, double x, double y, double size) {
    static int number = 0;
    auto id = "flat" + std::to_string(++number);
    return "<mask id='" + id + "'><g transform='" + text("translate(%g %g) scale(%g)", x, y, size / 512) + "'>" +
           look.shape + "</g></mask><rect width='200' height='200' fill='" + look.tint + "' mask='url(#" + id + ")'/>";
}
// Draws at 0, 0, so a caller that wants it elsewhere has to move it with a group.
string ground(const Look& look, double width, double height, double corner) {
    static int number = 0;
    auto id = "ground" + std::to_string(++number);
    return "<linearGradient id='" + id + "' x2='0' y2='1'><stop offset='0' stop-color='" + look.ground +
           "'/><stop offset='1' stop-color='#0e1330'/></linearGradient>" +
           plate(0, 0, width, height, corner, "url(#" + id + ")");
}

// What a command card lies on, in the colour of its kind up to the rim: light rises from below, behind the one who
// strikes. Treasure devices have a golden rim.
string cardGround(const Look& look, bool isDevice) {
    static int number = 0;
    auto id = "card" + std::to_string(++number);
    string rays;
    // Nine narrow triangles share a tip at 92, 214, just below the card, and are 22 wide at the
    // top. The middle one runs from 81 to 103; the outermost are centred at -92 and 276, beyond
    // the card, which is why the clip path below is needed.
    for (int ray = -4; ray <= 4; ++ray)
        rays += text("<path d='M92 214L%d -4H%dz'/>", 92 + ray * 46 - 11, 92 + ray * 46 + 11);
    // The panel is drawn in its colour and then again with a gradient that darkens it towards the
    // bottom. Rays and glow come last and are clipped to the panel, so they don't run over the
    // rim. For a device the rim is golden and both lights are twice as strong.
    return "<linearGradient id='" + id +
           "' x2='0' y2='1'><stop offset='.4' stop-opacity='0'/><stop offset='1' stop-opacity='.3'/></linearGradient>"
           "<clipPath id='" +
           id + "c'>" + plate(7, 7, 170, 192, 9, "#fff") + "</clipPath>" +
           plate(1, 4, 182, 204, 14, "#000", "fill-opacity='.4'") + plate(1, 1, 182, 204, 14, "#0b1030") +
           plate(2.5, 2.5, 179, 201, 13, isDevice ? "url(#gold)" : look.ground) +
           plate(7, 7, 170, 192, 9, look.ground) + plate(7, 7, 170, 192, 9, "url(#" + id + ")") +
           "<g clip-path='url(#" + id + "c)'><g fill='#fff' fill-opacity='" + (isDevice ? ".2" : ".1") + "'>" + rays +
           "</g><circle cx='92' cy='92' r='84' fill='url(#glow)' fill-opacity='" + (isDevice ? ".5" : ".25") +
           "'/></g>";
}
string lettering(const string& letters, double x, double y, double size, const string& fill, const string& rim,
                 double rimWidth = 0) {
    // The outline is a text of its own beneath the filled one, since a stroke on the letters
    // themselves would eat into them. A rimWidth of 0 means a fifth of the size, such as 4 for 20.
    // The letters go twice into text(), whose result ends after 899 bytes, so they must stay
    // short.
    return text("<g font-family='Noto Sans CJK TC' font-weight='900' font-size='%g' text-anchor='middle'><text x='%g' "
                "y='%g' stroke='%s' stroke-width='%g' stroke-linejoin='round' fill='none'>%s</text><text x='%g' y='%g' "
                "fill='%s'>%s</text></g>",
                size, x, y, rim.c_str(), rimWidth ? rimWidth : size / 5, letters.c_str(), x, y, fill.c_str(),
                letters.c_str());
}

// A command card as small as an icon: its colour and its sign.
string smallCard(const Look& look) {
    // Made for the 36 by 44 units that iconAtlases gives it.
    return plate(1, 1, 34, 42, 6, "#0b1030") + plate(2, 2, 32, 40, 5, look.ground) +
           plate(2, 2, 32, 18, 5, "#fff", "fill-opacity='.15'") + flat(look, 5, 9, 26);
}

// Appends the pictures of one line; names may hold several names with blanks between them, except
// where a branch builds something from it. The kind decides size, layout and which parts of the
// look are used.
void add(std::vector<Drawing>& all, const string& kind, const Look& look, const string& names) {
    if (kind == "emblem") {
        // Five pictures, one for each metal: names of 7 gives class0_7, class1_7, class2_7,
        // class3_7 and class20_7. The prefix is put before the whole string, so an emblem takes
        // one name only. Its tint is fixed; the line's own isn't used here.
        const std::pair<const char*, const char*> metals[] = {
            {"0", "steel"}, {"1", "bronze"}, {"2", "silver"}, {"3", "gold"}, {"20", "amber"}};
        for (auto& [frame, metal] : metals)
            all.push_back({"class" + string(frame) + "_" + names, 34, 34, 0, 0, 0, 0,
                           "<circle cx='17' cy='17' r='16.5' fill='#0b1030'/><circle cx='17' cy='17' r='15.5' "
                           "fill='url(#" +
                               string(metal) + ")'/><circle cx='17' cy='17' r='12.5' fill='#1b2653'/>" +
                               lit({{}, "#dfe6ff", look.shape}, 7, 7, 20)});
    } else if (kind == "word") {
        all.push_back({names, 80, 20, 0, 0, 0, 0,
                       "<text x='40' y='16' font-family='Noto Sans CJK TC' font-weight='bold' font-size='15' "
                       "text-anchor='middle' fill='" +
                           look.tint + "'>" + look.shape + "</text>"});
    } else if (kind == "card" || kind == "device") {
        all.push_back({names, 184, 208, 0, 0, 0, 0, cardGround(look, kind == "device")});
    } else if (kind == "back") { // a card that strikes nothing
        all.push_back({names, 133, 170, 0, 0, 0, 0,
                       plate(1, 1, 131, 168, 12, "#0b1030") + plate(2.5, 2.5, 128, 165, 11, "url(#steel)") +
                           plate(6, 6, 121, 158, 8, look.ground) + lit(look, 36, 55, 60)});
    } else if (kind == "type") {
        all.push_back({names, 60, 60, 0, 0, 0, 0,
                       "<circle cx='30' cy='31' r='28' fill='#000' fill-opacity='.4'/><circle cx='30' cy='30' r='28' "
                       "fill='#0b1030'/><circle cx='30' cy='30' r='25.500' fill='" +
                           look.ground + "'/>" + flat(look, 10, 10, 40)});
    } else if (kind == "cardword") {
        // The first lettering is just a dark outline of 11. The second has a rim of 34 / 5 = 6.8
        // in the ground's colour, so 2.1 of the dark one stays visible around it.
        all.push_back({names, 150, 48, 0, 0, 0, 0,
                       lettering(look.shape, 75, 36, 34, "none", "#0b1030", 11) +
                           lettering(look.shape, 75, 36, 34, look.tint, look.ground)});
    } else if (kind == "order") { // the place of a chosen card
        all.push_back({names, 76, 76, 0, 0, 0, 0,
                       "<circle cx='38' cy='38' r='36' fill='url(#glow)' fill-opacity='.5'/><circle cx='38' cy='38' "
                       "r='30' fill='#0b1030' fill-opacity='.85'/><circle cx='38' cy='38' r='28' fill='none' "
                       "stroke='url(#gold)' stroke-width='4'/>" +
                           lettering(look.shape, 38, 52, 40, look.tint, look.ground)});
    } else if (kind == "count") { // how many are still to be chosen
        // The shape is two texts with a colon between them: the first is written small on the
        // left, the second large on the right. Without a colon both places get the whole text, as
        // npos + 1 is 0.
        auto colon = look.shape.find(':');
        all.push_back({names, 190, 44, 0, 0, 0, 0,
                       plate(0, 6, 190, 32, 16, look.ground, "fill-opacity='.75'") +
                           lettering(look.shape.substr(0, colon), 74, 30, 20, "#fff6df", "#0b1030") +
                           lettering(look.shape.substr(colon + 1), 162, 36, 34, look.tint, "#0b1030")});
    } else if (kind == "stop") { // over a card that can't strike, and why
        all.push_back({names, 160, 40, 0, 0, 0, 0,
                       plate(1, 3, 158, 34, 6, "#0b1030", "fill-opacity='.88'") +
                           plate(2.5, 4.5, 155, 31, 5, "none", "stroke='" + look.tint + "' stroke-width='1.500'") +
                           lettering(look.shape, 80, 27, 19, look.tint, "#0b1030")});
    } else if (kind == "heading") { // a screen's name in its header
        // Counts characters, not bytes: in UTF-8 the bytes that continue a character begin with
        // the bits 10 and are passed over. Four Chinese characters have 12 bytes but count as 4,
        // which gives a width of 4 * 31 + 12 = 136.
        int letters = 0;
        for (unsigned char c : look.shape) letters += (c & 0xC0) != 0x80;
        all.push_back({names, letters * 31 + 12, 42, 0, 0, 0, 0,
                       "<g font-family='Noto Sans CJK TC' font-weight='bold' font-size='30'><text x='6' y='32' "
                       "stroke='#0b1030' stroke-width='5' stroke-linejoin='round' fill='none'>" +
                           look.shape + "</text><text x='6' y='32' fill='" + look.tint + "'>" + look.shape +
                           "</text></g>"});
    } else if (kind == "mark") { // a shape alone
        all.push_back({names, 44, 44, 0, 0, 0, 0, lit(look, 2, 2, 40)});
    } else if (kind == "wide") { // the same with room beside it, for a place further left
        all.push_back({names, 70, 44, 0, 0, 0, 0, lit(look, 15, 2, 40)});
    } else if (kind == "dim") { // the same where nobody stands
        // The opacity is on the group, so shape and shadow fade as one and the shadow doesn't show
        // through.
        all.push_back({names, 44, 44, 0, 0, 0, 0, "<g opacity='.35'>" + lit(look, 2, 2, 40) + "</g>"});
    } else if (kind == "corner") { // what a button at the screen's left edge lies on
        all.push_back({names, 96, 72, 0, 0, 0, 0,
                       "<path d='M0 0H72q22 0 20 24L86 58q-2 14-20 14H0z' fill='#0b1030'/><path d='M0 3H71q20 0 18 "
                       "21L83 56q-2 13-18 13H0z' fill='url(#steel)'/><path d='M0 6H70q18 0 16 18L80 55q-2 11-16 11H0z' "
                       "fill='" +
                           look.ground + "'/>"});
    } else if (kind == "strip") { // behind a header, darker above
        // The name is also the gradient's id, so a strip must have a single name, without blanks,
        // that no other id equals.
        all.push_back({names, 64, 80, 16, 16, 0, 0,
                       "<linearGradient id='" + names + "' x2='0' y2='1'><stop offset='0' stop-color='" + look.ground +
                           "' stop-opacity='.96'/><stop offset='1' stop-color='" + look.tint +
                           "' stop-opacity='.82'/></linearGradient><path d='M0 0h64v74H0z' fill='url(#" + names +
                           ")'/><path d='M0 74h64v2H0z' fill='#ffd98a'/><path d='M0 77h64v1H0z' fill='#ffd98a' "
                           "fill-opacity='.4'/>"});
    } else if (kind == "tile") { // a large button with room for words
        static int number = 0;
        auto id = "room" + std::to_string(++number);
        all.push_back({names, 284, 104, 0, 0, 0, 0,
                       "<linearGradient id='" + id + "'><stop offset='0' stop-color='" + look.ground +
                           "'/><stop offset='1' stop-color='#141c42'/></linearGradient>" +
                           plate(2, 4, 280, 99, 12, "#05081a", "fill-opacity='.5'") +
                           plate(2, 2, 280, 98, 12, "url(#" + id + ")", "stroke='url(#gold)' stroke-width='2.5'") +
                           plate(7, 6, 270, 40, 8, "#fff", "fill-opacity='.07'") + lit(look, 12, 12, 78)});
    } else if (kind == "item") {
        all.push_back({names, 100, 100, 0, 0, 0, 0, lit(look, 8, 8, 84)});
    } else if (kind == "code") {
        all.push_back({names, 100, 100, 0, 0, 0, 0,
                       "<path d='M50 3l41 23.500v47L50 97 9 73.500v-47z' fill='url(#silver)'/><path d='M50 7l37.500 "
                       "21.500v43L50 93 12.500 71.500v-43z' fill='" +
                           look.ground + "'/>" + lit(look, 24, 24, 52)});
    } else { // skill, buff
        // Whatever kind no branch above knows ends here too and is drawn at 28 units, without a
        // message. The other measures follow from the size: the shape has a margin of 0.12 on each
        // side and 0.76 between, which for 48 is 36.48 units from 5.76 on.
        double size = kind == "skill" ? 48 : 28;
        all.push_back({names, int(size), int(size), 0, 0, 0, 0,
                       plate(0, 0, size, size, size / 6, "#0b1030") + "<g transform='translate(1 1)'>" +
                           ground(look, size - 2, size - 2, size / 7) + "</g>" +
                           plate(1.5, 1.5, size - 3, size - 3, size / 7, "none", "stroke='#fff' stroke-opacity='.3'") +
                           lit(look, size * 0.12, size * 0.12, size * 0.76)});
    }
}
}

std::map<string, std::vector<Drawing>> iconAtlases(const string& folder) {
    std::map<string, string> shapes;
    // Where both files have a shape of the same name, the one in shapes.txt wins, as it is read
    // later. A name is followed by its markup on the same line. A file that can't be opened simply
    // adds nothing here; its shapes are then reported below when a line asks for them.
    for (auto file : {"/icons.txt", "/shapes.txt"}) {
        std::ifstream lines(folder + file);
        for (string name, shape; lines >> name && std::getline(lines, shape);) shapes[name] = shape;
    }
    std::map<string, std::vector<Drawing>> all;
    std::ifstream lines(folder + "/atlases.txt");
    string atlas;
    for (string line; std::getline(lines, line);) {
        std::istringstream words(line);
        string kind, names, shape;
        Look look;
        // Passes over blank lines and those whose first word starts with #.
        if (!(words >> kind) || kind[0] == '#') continue;
        if (kind == "atlas") {
            words >> atlas;
            continue;
        }
        // Blanks divide the fields, so neither the names nor letters to be written can contain
        // one.
        words >> look.ground >> look.tint >> shape >> names;
        // For these kinds the fourth field is the text itself; for the others it is the name of a
        // shape.
        static const std::set<string> written{"word", "heading", "cardword", "order", "count", "stop"};
        look.shape = written.contains(kind) ? shape : shapes[shape];
        // Only reports: the picture is still added, with nothing where the shape belongs. A "-"
        // says on purpose that there is none, which suits kinds that use colours alone, such as
        // corner and strip.
        if (look.shape.empty() && shape != "-") std::cerr << "atlases.txt: no shape " << shape << "\n";
        // One line makes a whole set: five pictures in the current atlas and a small card in
        // Common. It has a sixth field, the letters for the card's word. Prefixes are put before
        // names, and commas aren't replaced on this path, so it must be a single name.
        if (kind == "command") {
            string letters;
            words >> letters;
            for (auto& [part, name] : {std::pair("card", "card_bg_"), {"device", "card_bg_np"}, {"type", "card_icon_"}})
                add(all[atlas], part, look, name + names);
            add(all[atlas], "cardword", {look.ground, look.tint, letters}, "card_txt_" + names);
            // The sign is the shape called padlock in white, whatever the line's own shape and
            // tint, so one of the shape files has to hold it.
            add(all[atlas], "buff", {look.ground, "#fff", shapes["padlock"]}, "icon_cardsealed_" + names);
            all["Common"].push_back({"icon_commandcard_" + names, 36, 44, 0, 0, 0, 0, smallCard(look)});
            continue;
        }
        // In the file commas divide the names, while a Drawing's name wants blanks: a,b becomes a
        // b.
        for (auto& letter : names) letter = letter == ',' ? ' ' : letter;
        add(all[atlas], kind, look, names);
        // Comes after add, so it affects only the picture in Common below; the emblems made by add
        // have a tint of their own.
        if (look.tint == "-") look.tint = "#dfe6ff";
        // The name has to begin with a number, or stoi throws and ends the whole run of lines: 7
        // gives icon_class_007.
        if (kind == "emblem") // before a speaker's name
            all["Common"].push_back(
                {text("icon_class_%03d", std::stoi(names)), 32, 32, 0, 0, 0, 0, lit(look, 2, 2, 28)});
    }
    auto boards = boardDrawings();
    // Makes the hub's list if atlases.txt named no such atlas; otherwise the boards follow the
    // icons already in it.
    auto& hub = all["Terminal/Atlas/TerminalAtlas"];
    hub.insert(hub.end(), boards.begin(), boards.end());
    return all;
}
