// Draws the atlases that ship with the program and built-in backgrounds from SVG text: one palette, one corner shape.
//   make_art SOURCES FOLDER
// Two pixels make a unit: halved they are as sharp as one, and a window of twice the size shows them all.
#include "drawing.h"
#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <librsvg/rsvg.h>
#include <sstream>
#include <string>
#include <vector>

using std::string;

namespace {
// Drawings are measured in units and only become pixels on output, so this number also opens each
// list file: a reader needs it to relate the pixel rectangles there to the borders, which stay in
// units.
constexpr int PixelsPerUnit = 2;

// These definitions go into each document that svg() builds, so a drawing can name a gradient by
// its id alone. Since x2 is 0 and y2 is 1, the linear ones run from the top to the bottom of the
// shape they fill, whatever its size. A body that adds gradients of its own has to choose other
// ids.
const char* const palette = R"(<defs>
<linearGradient id='gold' x2='0' y2='1'><stop offset='0' stop-color='#fff1c2'/><stop offset='.45' stop-color='#e0b565'/><stop offset='1' stop-color='#8a6127'/></linearGradient>
<linearGradient id='silver' x2='0' y2='1'><stop offset='0' stop-color='#f4f8ff'/><stop offset='.5' stop-color='#a9b8d6'/><stop offset='1' stop-color='#5a6b92'/></linearGradient>
<linearGradient id='bronze' x2='0' y2='1'><stop offset='0' stop-color='#f3c7a2'/><stop offset='.5' stop-color='#b97a50'/><stop offset='1' stop-color='#6b3d22'/></linearGradient>
<linearGradient id='night' x2='0' y2='1'><stop offset='0' stop-color='#2c3d78'/><stop offset='1' stop-color='#141c42'/></linearGradient>
<linearGradient id='row' x2='0' y2='1'><stop offset='0' stop-color='#33457f' stop-opacity='.94'/><stop offset='1' stop-color='#1a2450' stop-opacity='.94'/></linearGradient>
<linearGradient id='amber' x2='0' y2='1'><stop offset='0' stop-color='#ffd98a'/><stop offset='.5' stop-color='#e79a35'/><stop offset='1' stop-color='#b4611c'/></linearGradient>
<linearGradient id='steel' x2='0' y2='1'><stop offset='0' stop-color='#8ea6dd'/><stop offset='.5' stop-color='#4f68ab'/><stop offset='1' stop-color='#2f427b'/></linearGradient>
<linearGradient id='tile' x2='0' y2='1'><stop offset='0' stop-color='#fff'/><stop offset='1' stop-color='#8a8a9a'/></linearGradient>
<linearGradient id='gloss' x2='0' y2='1'><stop offset='0' stop-color='#fff' stop-opacity='.55'/><stop offset='1' stop-color='#fff' stop-opacity='.05'/></linearGradient>
<radialGradient id='glow'><stop offset='0' stop-color='#fff'/><stop offset='1' stop-color='#fff' stop-opacity='0'/></radialGradient>
</defs>)";

// The viewBox is in units and the root has no size of its own; render() decides how many pixels it
// covers. The body is joined on and not passed through text(), so a percent sign in it stays as it
// is.
string svg(int width, int height, const string& body) {
    return text("<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 %d %d'>", width, height) + palette + body +
           "</svg>";
}

// Here x, y, width and height are pixels on the surface. The document must have the same
// proportions as this rectangle to fill it, which holds as callers scale both sides alike. Text
// that cannot be parsed ends the whole program with status 1.
void render(cairo_surface_t* surface, const string& svg, double x, double y, double width, double height) {
    GError* error = nullptr;
    auto handle = rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error);
    if (!handle) {
        std::cerr << error->message << "\n" << svg.substr(0, 400) << "\n";
        std::exit(1);
    }
    // The clip holds back whatever a drawing paints beyond its viewBox. Without it, plates that
    // overshoot on purpose, such as those of "header", would spill onto neighbours in an atlas.
    auto cairo = cairo_create(surface);
    cairo_rectangle(cairo, x, y, width, height);
    cairo_clip(cairo);
    RsvgRectangle viewport{x, y, width, height};
    rsvg_handle_render_document(handle, cairo, &viewport, &error);
    cairo_destroy(cairo);
    g_object_unref(handle);
}

// ---- the common atlas

string button(const string& fill, const string& rim) {
    // Four plates from back to front: a shadow two units lower, the rim, the face and a gloss on
    // its upper part. The face lies 1.5 units inside the rim and its radius is smaller by as much,
    // 7.5 against 9, so the rim keeps one width round the corners. The sizes suit a 48 by 40
    // drawing only.
    return plate(1, 3, 46, 36, 9, "#000", "fill-opacity='.35'") + plate(1, 1, 46, 36, 9, "url(#" + rim + ")") +
           plate(2.5, 2.5, 43, 33, 7.5, "url(#" + fill + ")") + plate(4, 3.5, 40, 14, 6, "url(#gloss)");
}
// A stroke lies half on either side of its edge. The dark one thus covers 0 to 3 units from the
// border, the metal 1 to 4 on top of it, and the thin one 4 to 5: what shows is one dark unit,
// three of metal and a faint inner line. The argument is the id of a gradient in the palette.
string frame(const string& metal) {
    return plate(1.5, 1.5, 61, 61, 8, "none", "stroke='#0b1030' stroke-width='3'") +
           plate(2.5, 2.5, 59, 59, 7, "none", "stroke='url(#" + metal + ")' stroke-width='3'") +
           plate(4.5, 4.5, 55, 55, 5, "none", "stroke='#0b1030' stroke-opacity='.55'");
}
// Shared by the closed and the open gift, so the box stays the same when one icon replaces the
// other.
const string giftBox = plate(7, 22, 34, 22, 3, "url(#amber)", "stroke='#5a3310'");
string window() {
    // Drawn once, for the upper left corner. It reaches no further than about 25 units, well
    // inside the 36 unit borders given to "window" in the table.
    const char* corner = "<path d='M6 24V12a6 6 0 0 1 6-6h12' fill='none' stroke='url(#gold)' stroke-width='2'/><path "
                         "d='M12 8l4 4-4 4-4-4z' fill='url(#gold)'/>";
    auto out = plate(1, 1, 94, 94, 12, "#0a0e26") + plate(2, 2, 92, 92, 11, "url(#gold)") +
               plate(4, 4, 88, 88, 9, "#1b2653") +
               plate(8, 8, 80, 80, 5, "none", "stroke='#e0b565' stroke-opacity='.45'");
    // Quarter turns about 48 48, the middle of the 96 unit square, carry the ornament to the other
    // three corners. A window of another size needs another centre.
    for (int angle = 0; angle < 360; angle += 90) out += text("<g transform='rotate(%d 48 48)'>%s</g>", angle, corner);
    return out;
}
// The fill is the bare id of a palette gradient, such as "amber"; the url() around it is added
// here.
string arrow(const string& path, const string& fill) {
    return "<path d='" + path + "' fill='url(#" + fill +
           ")' stroke='#0b1030' stroke-width='1.5' stroke-linejoin='round'/>";
}
std::vector<Drawing> drawings() {
    // The tag is left open after its outline: whoever uses it has to add a fill and close it, as
    // the entry "star" does.
    const char* star = "<path d='M10 1.5l2.6 5.6 6 .7-4.5 4.1 1.2 6-5.3-3-5.3 3 1.2-6L1.4 7.8l6-.7z' ";
    // After the name come width and height, then the left, right, top and bottom borders, all in
    // units, then the SVG body. Plain fills begin outside the picture, for example at -1 with a
    // size of 6 in a 4 unit square, so that the clip cuts through solid colour and no softened
    // edge is left. A name may hold several words; the writers below list the picture under each
    // of them.
    return {
        // what code asks for by name
        {"clear00", 4, 4, 0, 0, 0, 0, ""},
        {"mask00", 4, 4, 0, 0, 0, 0, plate(-1, -1, 6, 6, 0, "#060818", "fill-opacity='.67'")},
        {"black00", 4, 4, 0, 0, 0, 0, plate(-1, -1, 6, 6, 0, "#000")},
        {"white00", 4, 4, 0, 0, 0, 0, plate(-1, -1, 6, 6, 0, "#fff")},
        {"btn_sort_up", 24, 24, 0, 0, 0, 0, arrow("M12 3l9 11h-5v7H8v-7H3z", "amber")},
        {"btn_sort_down", 24, 24, 0, 0, 0, 0, arrow("M12 21l9-11h-5V3H8v7H3z", "amber")},
        {"btn_sort_new", 48, 22, 0, 0, 0, 0, sign("新", "#ffd98a")},
        {"btn_sort_old", 48, 22, 0, 0, 0, 0, sign("舊", "#b2c2ec")},
        {"img_list_lv", 32, 22, 0, 0, 0, 0, sign("Lv.", "#ffd98a", 32)},
        {"img_list_hp", 48, 22, 0, 0, 0, 0, sign("HP", "#9fe8a8")},
        {"img_list_atk", 48, 22, 0, 0, 0, 0, sign("ATK", "#ffb0a0")},
        // what every screen is built of
        {"glow", 64, 64, 0, 0, 0, 0, "<circle cx='32' cy='32' r='32' fill='url(#glow)'/>"},
        {"header", 16, 72, 0, 0, 0, 0,
         plate(-2, 0, 20, 62, 0, "url(#night)") + plate(-2, 0, 20, 20, 0, "#fff", "fill-opacity='.05'") +
             plate(-2, 59, 20, 3, 0, "url(#gold)") + plate(-2, 56, 20, 1, 0, "#e0b565", "fill-opacity='.5'") +
             plate(-2, 62, 20, 4, 0, "#000", "fill-opacity='.35'") +
             plate(-2, 66, 20, 3, 0, "#000", "fill-opacity='.15'")},
        {"row", 48, 48, 16, 16, 16, 16,
         plate(1, 3, 46, 44, 10, "#000", "fill-opacity='.3'") +
             plate(1, 1, 46, 44, 10, "#8fa6e6", "fill-opacity='.75'") + plate(2.2, 2.2, 43.6, 41.6, 9, "#141c42") +
             plate(2.2, 2.2, 43.6, 41.6, 9, "url(#row)")},
        {"well", 24, 24, 8, 8, 8, 8,
         plate(0.5, 0.5, 23, 23, 6, "#0a0f2a", "fill-opacity='.62' stroke='#8fa6e6' stroke-opacity='.28'")},
        {"window", 96, 96, 36, 36, 36, 36, window()},
        {"ribbon", 96, 44, 36, 36, 0, 0,
         "<path d='M2 8h20v30H2l9-15z' fill='#6d2438'/><path d='M94 8H74v30h20l-9-15z' fill='#6d2438'/><path d='M14 "
         "2h68v36H14z' fill='url(#gold)'/>"
         "<path d='M15 4h66v32H15z' fill='#a63a52'/><path d='M15 4h66v14H15z' fill='#fff' fill-opacity='.13'/>"
         "<path d='M15 33h66' stroke='#ffe2a0' stroke-opacity='.6'/><path d='M14 38l8 5v-5zM82 38l-8 5v-5z' "
         "fill='#3d1220'/>"},
        {"button_gold", 48, 40, 14, 14, 16, 16, button("amber", "gold")},
        {"btn_bg_16", 120, 52, 0, 0, 0, 0,
         plate(1, 3, 118, 48, 9, "#000", "fill-opacity='.35'") + plate(1, 1, 118, 48, 9, "url(#gold)") +
             plate(3, 3, 114, 44, 7, "url(#steel)") + plate(5, 4, 110, 18, 6, "url(#gloss)")},
        {"notice", 32, 32, 0, 0, 0, 0,
         "<circle cx='16' cy='17' r='14.5' fill='#000' fill-opacity='.35'/><circle cx='16' cy='15.5' r='14.5' "
         "fill='url(#gold)'/><circle cx='16' cy='15.5' r='12' fill='#b8323f'/>"},
        {"button_steel", 48, 40, 14, 14, 16, 16, button("steel", "silver")},
        {"tab", 48, 44, 14, 14, 14, 14,
         plate(1, 1, 46, 42, 8, "#0f1638", "fill-opacity='.8'") +
             plate(1.5, 1.5, 45, 41, 8, "none", "stroke='#8fa6e6' stroke-opacity='.4'")},
        {"tab_on", 48, 44, 14, 14, 14, 14,
         plate(1, 1, 46, 42, 8, "url(#gold)") + plate(2.5, 2.5, 43, 39, 7, "url(#steel)") +
             plate(4, 3.5, 40, 15, 6, "url(#gloss)", "fill-opacity='.6'")},
        {"tile", 64, 64, 0, 0, 0, 0,
         plate(3, 3, 58, 58, 7, "url(#tile)") +
             "<circle cx='32' cy='26' r='30' fill='url(#glow)' fill-opacity='.35'/>"},
        {"frame_gold", 64, 64, 0, 0, 0, 0, frame("gold")},
        {"frame_silver", 64, 64, 0, 0, 0, 0, frame("silver")},
        {"rim_gold", 64, 64, 14, 14, 14, 14, frame("gold")}, // round whatever is wider than high
        {"frame_bronze", 64, 64, 0, 0, 0, 0, frame("bronze")},
        {"line", 80, 8, 0, 0, 0, 0, plate(0, 3.5, 80, 1, 0, "#fff")}, // a dash in a story, ten letters long
        {"star", 20, 20, 0, 0, 0, 0, string(star) + "fill='url(#amber)' stroke='#5a3310' stroke-width='1'/>"},
        {"gauge", 32, 14, 6, 6, 6, 6, plate(0.5, 0.5, 31, 13, 6.5, "#070b20", "stroke='#a9b8d6' stroke-opacity='.6'")},
        {"gauge_fill", 280, 16, 0, 0, 0, 0,
         plate(2, 2, 276, 12, 6, "#4fc3f0") + plate(4, 3, 272, 4, 2, "#fff", "fill-opacity='.5'")},
        {"thumb", 12, 32, 5, 5, 12, 12, plate(1, 1, 10, 30, 5, "url(#gold)")},
        {"weave", 24, 24, 0, 0, 0, 0,
         "<path d='M12 0l12 12-12 12L0 12z' fill='none' stroke='#fff'/><circle cx='12' cy='12' r='1.5' fill='#fff'/>"},
        {"page_on", 16, 16, 0, 0, 0, 0, "<circle cx='8' cy='8' r='6' fill='url(#amber)' stroke='#fff1c2'/>"},
        {"page_off", 16, 16, 0, 0, 0, 0,
         "<circle cx='8' cy='8' r='4.5' fill='#0a0f2a' fill-opacity='.7' stroke='#8fa6e6'/>"},
        {"btn_auto_on", 16, 16, 0, 0, 0, 0, "<circle cx='8' cy='8' r='6' fill='url(#amber)' stroke='#fff1c2'/>"},
        {"btn_auto_off", 16, 16, 0, 0, 0, 0,
         "<circle cx='8' cy='8' r='5.5' fill='#0a0f2a' fill-opacity='.7' stroke='#c8d6ff'/>"},
        {"turn_page", 40, 56, 0, 0, 0, 0,
         "<path d='M11 7l20 21-20 21' fill='none' stroke='#0b1030' stroke-opacity='.7' stroke-width='11' "
         "stroke-linecap='round' stroke-linejoin='round'/><path d='M11 7l20 21-20 21' fill='none' stroke='url(#gold)' "
         "stroke-width='6' stroke-linecap='round' stroke-linejoin='round'/>"},
        {"cross", 48, 48, 0, 0, 0, 0,
         "<circle cx='24' cy='25' r='22' fill='#000' fill-opacity='.35'/><circle cx='24' cy='23.5' r='22' "
         "fill='url(#silver)'/><circle cx='24' cy='23.5' r='20' fill='url(#steel)'/><path d='M16 15.5l16 16M32 "
         "15.5l-16 16' stroke='#fff6df' stroke-width='4.5' stroke-linecap='round'/>"},
        {"menu", 48, 48, 0, 0, 0, 0,
         "<path d='M12 15h24M12 24h24M12 33h24' stroke='#fff6df' stroke-width='4.5' stroke-linecap='round'/>"},
        {"status_icongift_close", 48, 48, 0, 0, 0, 0,
         giftBox + plate(4, 15, 40, 10, 2.5, "url(#amber)", "stroke='#5a3310'") + plate(20, 15, 8, 29, 0, "#c23a48") +
             "<path d='M24 15c-3-10-15-11-14-4 1 4 9 4 14 4c5 0 13 0 14-4 1-7-11-6-14 4z' fill='#c23a48' "
             "stroke='#5a1320'/>"},
        {"status_icongift_open", 48, 48, 0, 0, 0, 0, // nothing is in it
         "<g transform='rotate(-15 5 19)'>" + plate(4, 12, 39, 8, 2.5, "url(#amber)", "stroke='#5a3310'") +
             plate(20, 12, 8, 8, 0, "#c23a48") + "</g>" + giftBox + plate(10, 22, 28, 6, 2, "#3d1220") +
             plate(20, 28, 8, 16, 0, "#c23a48")},
        {"sweat", 12, 16, 0, 0, 0, 0,
         "<path d='M6 1c3 5 5 7 5 9.5a5 5 0 0 1-10 0C1 8 3 6 6 1z' fill='#8fd8ff' stroke='#f4f8ff'/>"},
        {"pointer", 56, 72, 0, 0, 0, 0, // its tip is at the bottom
         "<path d='M28 69L5 39h13V5h20v34h13z' fill='url(#amber)' stroke='#fff1c2' stroke-width='3' "
         "stroke-linejoin='round'/>"},
        {"touch", 56, 56, 0, 0, 0, 0,
         "<circle cx='28' cy='28' r='22' fill='none' stroke='#0a0e26' stroke-opacity='.5' stroke-width='7'/>"
         "<circle cx='28' cy='28' r='22' fill='none' stroke='#fff1c2' stroke-width='3.5'/>"}, // words stay legible
        {"peep", 48, 48, 18, 18, 18, 18,
         plate(3, 3, 42, 42, 9, "none", "stroke='#ffd98a' stroke-opacity='.35' stroke-width='6'") +
             plate(3, 3, 42, 42, 9, "none", "stroke='#fff1c2' stroke-width='2.5'")},
        {"spark", 32, 32, 0, 0, 0, 0,
         "<path d='M16 0l2.5 13.5L32 16l-13.5 2.5L16 32l-2.5-13.5L0 16l13.5-2.5z' fill='#fff'/><circle cx='16' cy='16' "
         "r='9' fill='url(#glow)'/>"},
    };
}

// Each picture in a file of its own: what nobody sees takes no memory.
constexpr int LargestTogether = 768 * 768; // pixels of an atlas that is shown from one texture
void writePieces(const std::vector<Drawing>& all, const std::filesystem::path& folder) {
    std::filesystem::create_directories(folder);
    // The list lies beside the folder, not in it: for a folder Common it is Common.txt, the same
    // path that writeAtlas uses for a joined atlas.
    std::ofstream list(folder.string() + ".txt");
    list << PixelsPerUnit << "\n";
    for (auto& one : all) {
        int width = one.width * PixelsPerUnit, height = one.height * PixelsPerUnit;
        // A new image surface starts fully transparent, so what a drawing leaves bare stays clear.
        auto surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
        render(surface, svg(one.width, one.height, one.body), 0, 0, width, height);
        // A drawing with two names is rendered once but saved as two files, one for each name.
        std::istringstream names(one.name);
        for (string name; names >> name;) {
            cairo_surface_write_to_png(surface, (folder / (name + ".png")).c_str());
            // The same columns as in writeAtlas, with 0 0 as the position because the picture
            // starts at the corner of its own file. Position and size are pixels, the four borders
            // units.
            list << name << " 0 0 " << width << " " << height << " " << one.left << " " << one.right << " " << one.top
                 << " " << one.bottom << "\n";
        }
        cairo_surface_destroy(surface);
    }
}

// Shelf by shelf, the highest first, in the smallest atlas that holds them all and is no larger than a phone likes.
void writeAtlas(std::vector<Drawing> all, const std::filesystem::path& file) {
    // Limit in pixels for either side of the texture.
    constexpr int Largest = 2048;
    // With falling heights the first picture on a shelf sets its height, and little is wasted
    // above the rest. The sort is stable so that pictures of equal height keep their order and the
    // same input gives the same atlas. It works on a copy, as the vector is passed by value.
    std::ranges::stable_sort(all, std::greater(), &Drawing::height);
    struct Place {
        int x, y;
    };
    std::vector<Place> places;
    int sizeX = 0, sizeY = 0, filled = 0;
    // Counts the pixels of the pictures alone, without gaps: one of 48 by 40 units adds 96 * 80 =
    // 7680.
    for (auto& one : all) filled += one.width * one.height * PixelsPerUnit * PixelsPerUnit;
    // The path without an ending is the folder of pieces, which goes with all that is in it. Both
    // removals come before the form is chosen, so that a change from one form to the other leaves
    // nothing stale behind. Neither minds if there is nothing to remove.
    std::filesystem::remove_all(file); // it may have been made in the other form
    std::filesystem::remove(file.string() + ".png");
    // Above 768 * 768 = 589824 pixels the pictures are saved one by one, and none of the packing
    // below is done.
    if (filled > LargestTogether) return writePieces(all, file);
    // Tries sixteen widths, from 128 to 2048, and keeps the layout with the smallest area.
    for (int limit = 128; limit <= Largest; limit += 128) {
        std::vector<Place> tried;
        // Two clear pixels go round the border and four between neighbours, so that smoothing at
        // the edge of one picture does not pick up colour from the next.
        int x = 2, y = 2, shelf = 0, used = 0;
        for (auto& one : all) {
            int width = one.width * PixelsPerUnit, height = one.height * PixelsPerUnit;
            // The second test lets a picture wider than the limit stay at the start of a shelf,
            // where a new shelf would not help. "gauge_fill" with its 560 pixels does so at a
            // limit of 128; the atlas then simply becomes wider than that limit.
            if (x + width + 2 > limit && x > 2) {
                x = 2;
                y += shelf + 4;
                shelf = 0;
            }
            tried.push_back({x, y});
            x += width + 4;
            shelf = std::max(shelf, height);
            // x already stands four pixels past the picture, so taking two off leaves the right
            // border: after a first picture of 96 pixels x is 102 and used is 100.
            used = std::max(used, x - 2);
        }
        int high = y + shelf + 2;
        // As long as sizeX is 0 nothing has been found, and the first layout that fits is taken.
        // Later ones must have a truly smaller area, so on a tie the narrower limit stays. The
        // side checks come first and keep the product within 2048 * 2048.
        if (used > Largest || high > Largest || (sizeX && used * high >= sizeX * sizeY)) continue;
        // Places are matched to drawings by index, so the order of the drawings must not change
        // from here on.
        places = std::move(tried);
        sizeX = used;
        sizeY = high;
    }
    // Up to 512 * 512 pixels empty room is accepted. Beyond that at least half must be filled:
    // 1000 by 600 with 290000 filled pixels is refused. An empty list of drawings also ends here,
    // because its width stays 0. By now the former output has already been removed.
    if (!sizeX || (sizeX * sizeY > 512 * 512 && filled < sizeX * sizeY / 2)) {
        std::cerr << file << ": too much for one texture, or half of it would be empty\n";
        std::exit(1);
    }
    std::filesystem::create_directories(file.parent_path());
    auto surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, sizeX, sizeY);
    std::ofstream list(file.string() + ".txt");
    list << PixelsPerUnit << "\n";
    for (size_t i = 0; i < all.size(); ++i) {
        auto& one = all[i];
        // The place is in pixels, as PixelsPerUnit was applied while packing.
        auto [x, y] = places[i];
        int width = one.width * PixelsPerUnit, height = one.height * PixelsPerUnit;
        render(surface, svg(one.width, one.height, one.body), x, y, width, height);
        // Here several names share one rectangle, so a second name costs a line in the list but no
        // room in the texture.
        std::istringstream names(one.name);
        for (string name; names >> name;)
            list << name << " " << x << " " << y << " " << width << " " << height << " " << one.left << " " << one.right
                 << " " << one.top << " " << one.bottom << "\n";
    }
    cairo_surface_write_to_png(surface, (file.string() + ".png").c_str());
    cairo_surface_destroy(surface);
}
// Gathers the built-in drawings of all kinds first, then the icons from the text file. The order
// matters only between pictures of equal height, as writeAtlas sorts the rest.
std::vector<Drawing> commonDrawings(const string& icons) {
    auto all = drawings();
    std::ranges::move(cardDrawings(), std::back_inserter(all));
    std::ranges::move(statusDrawings(), std::back_inserter(all));
    std::ranges::move(partyDrawings(), std::back_inserter(all));
    std::ranges::move(missionDrawings(), std::back_inserter(all));
    std::ifstream lines(icons);
    // The first word of a line is the name, and what follows up to its end is SVG. Blank lines are
    // passed over by the reading of the name. If the file cannot be opened, the loop does not run
    // and no icon is added.
    for (string name, shapes; lines >> name && std::getline(lines, shapes);) {
        // A line whose first word starts with # is a remark. The other icons are drawn on a square
        // of 512 and scaled to 48 units, as 512 * .09375 = 48.
        if (name[0] != '#')
            all.push_back({name, 48, 48, 0, 0, 0, 0, "<g transform='scale(.09375)'>" + shapes + "</g>"});
    }
    return all;
}

// ---- an evening over hills

string hills(double base, double height, unsigned seed, const char* colour, double opacity) {
    // Heights for x from 0 to 1024, both ends included, hence 1025. They are sums of smoothed
    // random curves, each half as wide and half as strong as the one before.
    std::vector<double> line(1025, 0);
    // Six rounds, with steps of 256 down to 8 and weights of 1 down to 1/32. The sum stays below
    // 1.96875.
    for (int step = 256, octave = 0; step >= 8; step /= 2, ++octave) {
        std::vector<double> knots;
        // The last x needs a knot beyond it: with a step of 256, x = 1024 lies at knot 4 and still
        // reads knot 5, so six are made. The seed wraps round at 32 bits, and dividing by
        // 4294967296 gives a value from 0 up to but not including 1.
        for (int i = 0; i <= 1024 / step + 1; ++i)
            knots.push_back((seed = seed * 1664525u + 1013904223u) / 4294967296.0);
        for (int x = 0; x <= 1024; ++x) {
            // The curve t * t * (3 - 2 * t) is level at both knots, so slopes meet without a kink.
            // For x = 320 and a step of 256, t is 0.25 and the height lies 0.15625 of the way from
            // knot 1 to knot 2.
            double t = double(x % step) / step;
            line[size_t(x)] +=
                std::lerp(knots[size_t(x / step)], knots[size_t(x / step) + 1], t * t * (3 - 2 * t)) / (1 << octave);
        }
    }
    // The outline starts at the lower left corner and is closed along the bottom edge, so 576 has
    // to match the height used in drawBackground.
    string path = "<path d='M0 576";
    // Every fourth point is enough for the eye. A ridge rises above base by less than 1.19 times
    // height: with 430 and 210 it stays below y = 181 on the screen.
    for (int x = 0; x <= 1024; x += 4) path += text("L%d %d", x, int(base - height * line[size_t(x)] * 0.6));
    return path + text("V576Z' fill='%s' fill-opacity='%g'/>", colour, opacity);
}

void drawPicture(const string& shapes, int width, int height, cairo_format_t format,
                 const std::filesystem::path& file) {
    // Width and height serve both as units and as pixels here, so one unit is one pixel and
    // PixelsPerUnit plays no part.
    std::filesystem::create_directories(file.parent_path());
    auto surface = cairo_image_surface_create(format, width, height);
    render(surface, svg(width, height, shapes), 0, 0, width, height);
    cairo_surface_write_to_png(surface, file.c_str());
}
void drawBackground(const string& shapes, const std::filesystem::path& file) {
    // Backgrounds fill the whole picture, so a format without transparency will do.
    drawPicture(shapes, 1024, 576, CAIRO_FORMAT_RGB24, file);
}

void drawEvening(const std::filesystem::path& file) {
    // The sky comes first because SVG paints in the order of the text. Ids such as sky can return
    // in other pictures, as each is a document of its own.
    string all = "<linearGradient id='sky' x2='0' y2='1'><stop offset='0' stop-color='#0d1238'/><stop offset='.45' "
                 "stop-color='#34407f'/><stop offset='.75' stop-color='#a3679a'/>"
                 "<stop offset='1' stop-color='#f0a985'/></linearGradient><linearGradient id='fog' x2='0' y2='1'><stop "
                 "offset='0' stop-color='#f0a985' stop-opacity='0'/>"
                 "<stop offset='1' stop-color='#f0a985' stop-opacity='.35'/></linearGradient><rect width='1024' "
                 "height='576' fill='url(#sky)'/>";
    // A fixed start makes the stars the same on each run; another number gives another sky.
    unsigned seed = 7;
    auto chance = [&] { return (seed = seed * 1664525u + 1013904223u) / 4294967296.0; };
    for (int i = 0; i < 160; ++i) {
        // Declared one after the other, the four draws have a fixed order. As arguments of one
        // call they would not, and the picture could differ between compilers. One draw more or
        // less moves all the stars that follow.
        double x = chance() * 1024, y = chance() * 300, radius = 0.4 + chance(), opacity = 0.2 + 0.6 * chance();
        all += text("<circle cx='%g' cy='%g' r='%g' fill='#fff' fill-opacity='%g'/>", x, y, radius, opacity);
    }
    // The order is depth: light over the stars, then the far hills, then the fog, then two nearer
    // ridges. The fog therefore veils only the far hills and the sky.
    all += "<radialGradient id='moonlight'><stop offset='0' stop-color='#fff'/><stop offset='.3' stop-color='#fff' "
           "stop-opacity='.6'/><stop offset='.65' stop-color='#fff' stop-opacity='.15'/><stop offset='1' "
           "stop-color='#fff' stop-opacity='0'/></radialGradient><circle cx='880' cy='120' r='330' "
           "fill='url(#moonlight)' fill-opacity='.3'/>" +
           hills(430, 210, 3, "#5c4b86", 0.75) + "<rect y='300' width='1024' height='200' fill='url(#fog)'/>" +
           hills(500, 190, 11, "#33336b", 0.92) + hills(580, 170, 23, "#171c42", 1);
    drawBackground(all, file);
}

// ---- behind tips and profiles, while the player waits: calm, and dark enough to read on

void drawWaiting(const std::filesystem::path& file, const char* top, const char* bottom, const char* far,
                 const char* near, unsigned seed) {
    // The picture is built like the evening, but its colours and its seed come from the caller.
    string all = text("<linearGradient id='sky' x2='0' y2='1'><stop offset='0' stop-color='%s'/><stop offset='1' "
                      "stop-color='%s'/></linearGradient><rect width='1024' height='576' fill='url(#sky)'/>",
                      top, bottom);
    // Moves on the parameter itself, which is a copy, so the caller's number stays as it was.
    auto chance = [&] { return (seed = seed * 1664525u + 1013904223u) / 4294967296.0; };
    for (int i = 0; i < 110; ++i) {
        double x = chance() * 1024, y = chance() * 330, radius = 0.3 + 0.8 * chance(), opacity = 0.1 + 0.5 * chance();
        all += text("<circle cx='%g' cy='%g' r='%g' fill='#fff' fill-opacity='%g'/>", x, y, radius, opacity);
    }
    // By now the seed has gone through 440 draws. The remainders turn it into two small seeds for
    // the ridges; hills() gets copies, so chance() goes on below as if they had not been drawn.
    all += hills(470, 170, seed % 97, far, 0.8) + hills(560, 150, seed % 31, near, 1);
    for (int i = 0; i < 9; ++i) {
        // Lights hang low, between y = 380 and 530, in front of both ridges. Each is a wide faint
        // glow with a core a seventh of its size: 14 gives a core with a radius of 2.
        double x = 60 + chance() * 900, y = 380 + chance() * 150, size = 6 + 14 * chance();
        all += text("<circle cx='%g' cy='%g' r='%g' fill='url(#glow)' fill-opacity='.22'/>", x, y, size);
        all += text("<circle cx='%g' cy='%g' r='%g' fill='#ffe7b0' fill-opacity='.8'/>", x, y, size / 7);
    }
    drawBackground(all, file);
}

// ---- the title: lanterns rise from a tower's town into a clear night

void drawTitle(const std::filesystem::path& file) {
    string all = "<linearGradient id='sky' x2='0' y2='1'><stop offset='0' stop-color='#070b26'/><stop offset='.5' "
                 "stop-color='#1c2b66'/><stop offset='.8' stop-color='#4a5fa8'/><stop offset='1' stop-color='#b78fb5'/>"
                 "</linearGradient><radialGradient id='lamp'><stop offset='0' stop-color='#fff3c9'/><stop offset='.25' "
                 "stop-color='#ffc46b' stop-opacity='.8'/><stop offset='1' stop-color='#ff9a3c' stop-opacity='0'/>"
                 "</radialGradient><rect width='1024' height='576' fill='url(#sky)'/>";
    unsigned seed = 21;
    auto chance = [&] { return (seed = seed * 1664525u + 1013904223u) / 4294967296.0; };
    for (int i = 0; i < 260; ++i) {
        double x = chance() * 1024, y = chance() * 420, radius = 0.3 + chance() * 1.1, opacity = 0.15 + 0.75 * chance();
        all += text("<circle cx='%g' cy='%g' r='%g' fill='#fff' fill-opacity='%g'/>", x, y, radius, opacity);
    }
    // Painted after the stars, so the disc hides those behind it while the glow lets them through.
    all += "<circle cx='806' cy='128' r='230' fill='url(#glow)' fill-opacity='.22'/><circle cx='806' cy='128' r='58' "
           "fill='#f4f2e4'/><circle cx='788' cy='112' r='11' fill='#d9d6c6'/><circle cx='826' cy='146' r='16' "
           "fill='#dedbcb'/><circle cx='818' cy='104' r='6' fill='#dedbcb'/>";
    all += hills(470, 150, 5, "#33437f", 0.8);
    // The towers stand between the far hills and the two nearer ridges, which are painted over
    // their feet wherever they reach so high. The windows are a group of their own, as they need
    // another fill.
    all += "<g fill='#141b40'><path d='M170 470V330l14-44 14 44v140z'/><path d='M198 480V362l22-30 22 30v118z'/>"
           "<path d='M128 486V380l20-28 20 28v106z'/><path d='M242 490v-84l16-22 16 22v84z'/></g>"
           "<g fill='#ffd98a'><path d='M181 336h6v10h-6zM181 360h6v10h-6zM215 372h6v9h-6zM215 396h6v9h-6zM145 "
           "392h6v9h-6zM255 416h6v8h-6z'/></g>";
    all += hills(545, 150, 17, "#1b2350", 1) + hills(606, 140, 29, "#0d122f", 1);
    for (int i = 0; i < 26; ++i) { // the higher, the smaller
        // One draw sets both height and size: a rise of 0.5 gives y = 285 and size 6.5, while the
        // extremes are 500 with 10 and 70 with 3.
        double rise = chance(), x = 90 + chance() * 840, y = 500 - rise * 430, size = 10 - rise * 7;
        all += text("<circle cx='%g' cy='%g' r='%g' fill='url(#lamp)' fill-opacity='.75'/>", x, y, size * 3.2);
        // A lantern a little wider below than above: the top is 0.84 of the size, each side leans
        // out by 0.12, and the way back is 0.84 + 2 * 0.12 = 1.08. It starts 0.55 above y and is
        // 1.1 high, so it is centred in its glow.
        all += text("<path d='M%g %gh%gl%g %gh%gz' fill='#ffe7b0'/>", x - size * 0.42, y - size * 0.55, size * 0.84,
                    size * 0.12, size * 1.1, -size * 1.08);
    }
    drawBackground(all, file);
}

// ---- what stands behind a summoned card: white, so that each metal can tint it

void drawCircle(const std::filesystem::path& file) {
    constexpr double Turn = 2 * 3.14159265358979;
    // Part is a share of a full turn, clockwise from the top: 0 with radius 496 gives "512 16",
    // and a quarter with 470 lies at the right, at 982 512. Shares above 1 just go round again,
    // which the chords below rely on.
    auto at = [](double part, double radius) {
        return text("%g %g", 512 + radius * std::sin(part * Turn), 512 - radius * std::cos(part * Turn));
    };
    string lines;
    for (double radius : {496., 470., 392., 250., 236., 96.}) lines += text("<circle cx='512' cy='512' r='%g'/>", radius);
    // A mark every five degrees, between the two outer circles. Each sixth one, twelve in all,
    // reaches the outermost circle.
    for (int i = 0; i < 72; ++i) lines += "<path d='M" + at(i / 72., 470) + "L" + at(i / 72., i % 6 ? 482 : 496) + "'/>";
    for (int i = 0; i < 12; ++i) { // a star with twelve points, and one with eight within
        // Joining each point to the fifth after it makes a single star of twelve long chords. They
        // pass about 101 from the centre, just outside the circle of 96. The inner star joins
        // every third of eight points.
        lines += "<path d='M" + at(i / 12., 392) + "L" + at((i + 5) / 12., 392) + "'/>";
        if (i < 8) lines += "<path d='M" + at(i / 8., 236) + "L" + at((i + 3) / 8., 236) + "'/>";
    }
    string stars;
    for (int i = 0; i < 12; ++i) {
        // Small stars with four tips sit at radius 431, midway between the circles of 392 and 470.
        // The first tip is the outer one, 431 + 23 = 454.
        stars += "<path d='M" + at(i / 12., 454);
        for (int corner = 1; corner < 8; ++corner) {
            double angle = corner / 8. * Turn, radius = corner % 2 ? 6 : 23;
            double across = radius * std::sin(angle), up = radius * std::cos(angle);
            // A step sideways becomes a share of the turn by dividing it by the circumference at
            // 431: 23 units are about 0.0085. That way each star is turned to face outward along
            // with its place on the ring.
            stars += "L" + at(i / 12. + across / (431 * Turn), 431 + up);
        }
        stars += "Z'/>";
    }
    // The same lines are drawn twice, broad and faint below, thin and full above, which gives them
    // a soft glow without a filter.
    drawPicture("<g fill='none' stroke='#fff' stroke-width='14' stroke-opacity='.1'>" + lines +
                    "</g><g fill='none' stroke='#fff' stroke-width='3'>" + lines + "</g><g fill='#fff'>" + stars + "</g>",
                1024, 1024, CAIRO_FORMAT_ARGB32, file);
}
void drawRays(const std::filesystem::path& file) {
    unsigned seed = 5;
    auto chance = [&] { return (seed = seed * 1664525u + 1013904223u) / 4294967296.0; };
    // All rays form one path on purpose. The gradient is fitted to the box around the whole path,
    // so it fades from the centre outward; separate paths would each get a glow in their own
    // middle.
    string rays = "<path fill='url(#glow)' d='";
    for (int i = 0; i < 28; ++i) {
        // Each ray lies in the first half of its 28th of the turn, so they are uneven but spread
        // all round. Half is in radians, from 0.02 to 0.08. Neighbours may overlap, which leaves
        // no hole because all wedges run the same way round.
        double middle = (i + 0.5 * chance()) / 28 * 6.2831853, half = 0.02 + 0.06 * chance();
        rays += text("M256 256L%g %gL%g %gZ", 256 + 256 * std::sin(middle - half), 256 - 256 * std::cos(middle - half),
                     256 + 256 * std::sin(middle + half), 256 - 256 * std::cos(middle + half));
    }
    drawPicture(rays + "'/>", 512, 512, CAIRO_FORMAT_ARGB32, file);
}
}

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "usage: make_art SOURCES FOLDER\n";
        return 2;
    }
    std::filesystem::path folder = arguments[2];
    string sources = arguments[1];
    auto atlases = iconAtlases(sources);
    // These drawings are put behind whatever iconAtlases has already gathered under "Common".
    std::ranges::move(commonDrawings(sources + "/icons.txt"), std::back_inserter(atlases["Common"]));
    // Atlases go first: writeAtlas removes the folder that bears its path, so one called Title
    // would otherwise take Title/Night.png with it.
    for (auto& [path, pictures] : atlases) writeAtlas(pictures, folder / path);
    drawEvening(folder / "Demo/Evening.png");
    drawTitle(folder / "Title/Night.png");
    drawCircle(folder / "Summon/Circle.png");
    drawRays(folder / "Summon/Rays.png");
    // The two differ only in colours and seed, the last argument, which moves the stars, ridges
    // and lights.
    drawWaiting(folder / "System/tips_back01.png", "#0b1233", "#2f3f78", "#25336a", "#10173a", 41);
    drawWaiting(folder / "System/tips_back02.png", "#130f33", "#4a3a74", "#332a63", "#151238", 77);
}
