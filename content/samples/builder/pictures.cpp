/*
 * Draws the sources to PNG and packs folders of them into atlases. readPicture brings PNG, SVG and
 * pages to the same form, a cairo surface, from which drawPicture writes a single PNG. packAtlas
 * reads a whole folder, sorts it, tries several widths and paints the pieces onto one surface, or
 * keeps them apart when they are too many pixels. writeAtlases walks through the source tree and
 * puts the results at the same places of the output.
 */
#include "content/samples/builder/pictures.h"
#include "content/samples/builder/json_source.h"
#include "content/samples/builder/pages.h"
#include "content/samples/builder/tables.h"
#include <algorithm>
#include <librsvg/rsvg.h>
#include <map>
#include <memory>
#include <sstream>

namespace samples {
namespace {
// One deleter for three C types: the overload that fits the pointer is chosen, so each is given
// back by its own library's function.
struct Free {
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* cairo) const { cairo_destroy(cairo); }
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
};
using Surface = std::unique_ptr<cairo_surface_t, Free>;

Surface clearSurface(int32_t width, int32_t height) {
    return Surface(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height));
}
// A page becomes SVG text first and then takes the same way as an SVG file. Throws with the file's
// name when something can't be read or drawn.
Surface readPicture(const std::filesystem::path& file) {
    if (file.extension() == ".png") {
        Surface surface(cairo_image_surface_create_from_png(file.c_str()));
        // Cairo gives a surface even when it fails, so its status has to be asked instead of
        // comparing with null.
        if (cairo_surface_status(surface.get())) throw std::runtime_error(file.string() + ": no PNG");
        return surface;
    }
    auto text = readFile(file);
    if (file.extension() == ".page") text = pageAsSvg(text);
    GError* error = nullptr;
    std::unique_ptr<RsvgHandle, Free> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(text.data()), text.size(), &error));
    if (!handle) throw std::runtime_error(file.string() + ": " + error->message);
    double width = 0, height = 0;
    // A size in percent can't be turned into pixels here, so such a picture is refused.
    if (!rsvg_handle_get_intrinsic_size_in_pixels(handle.get(), &width, &height))
        throw std::runtime_error(file.string() + ": the picture needs a width and a height in pixels");
    // Rounded up, so that a picture 10.5 wide gets 11 pixels and loses nothing at its edge.
    auto surface = clearSurface(int32_t(std::ceil(width)), int32_t(std::ceil(height)));
    std::unique_ptr<cairo_t, Free> cairo(cairo_create(surface.get()));
    RsvgRectangle whole{0, 0, width, height};
    if (!rsvg_handle_render_document(handle.get(), cairo.get(), &whole, &error))
        throw std::runtime_error(file.string() + ": " + error->message);
    return surface;
}

std::string writePng(cairo_surface_t* surface) {
    std::string png;
    // Cairo calls this with one stretch of bytes after another. It captures nothing, as it must
    // become a plain C function pointer; the string comes in through the first argument.
    auto append = [](void* to, const unsigned char* bytes, unsigned length) {
        static_cast<std::string*>(to)->append(reinterpret_cast<const char*>(bytes), length);
        return CAIRO_STATUS_SUCCESS;
    };
    cairo_surface_write_to_png_stream(surface, append, &png);
    return png;
}

constexpr int32_t LargestTogether = 768 * 768; // pixels of an atlas that is shown from one texture
constexpr int32_t LargestSide = 2048;          // that every phone likes
struct Piece {
    std::string name;
    Surface picture;
    int32_t width, height, x = 0, y = 0;
};

// Rows of pictures, the highest first. Says how high it became.
int32_t placeInRows(std::vector<Piece>& pieces, int32_t atlasWidth) {
    constexpr int32_t gap = 2;
    int32_t x = gap, y = gap, rowHeight = 0;
    for (auto& piece : pieces) {
        // A picture wider than the atlas still gets a row of its own and reaches beyond the limit,
        // so packAtlas measures the real width afterwards.
        if (x + piece.width + gap > atlasWidth) {
            x = gap;
            y += rowHeight + gap;
            rowHeight = 0;
        }
        piece.x = x;
        piece.y = y;
        x += piece.width + gap;
        rowHeight = std::max(rowHeight, piece.height);
    }
    return y + rowHeight + gap;
}
}

std::string drawPicture(const std::filesystem::path& file) { return writePng(readPicture(file).get()); }

PackedAtlas packAtlas(const std::filesystem::path& folder) {
    std::vector<Piece> pieces;
    std::map<std::string, std::string> borders;
    std::string unit = "1";
    for (auto& entry : std::filesystem::directory_iterator(folder)) {
        if (entry.path().filename() == "borders.txt") {
            std::istringstream lines(readFile(entry.path()));
            std::string name, rest;
            // The rest of the line keeps its leading blank. The unit drops it, while borders need
            // it as the gap behind the numbers in the list.
            while (lines >> name && std::getline(lines, rest)) {
                if (name == "unit")
                    unit = rest.substr(1);
                else
                    borders[name] = rest;
            }
            continue;
        }
        auto picture = readPicture(entry.path());
        auto width = cairo_image_surface_get_width(picture.get());
        auto height = cairo_image_surface_get_height(picture.get());
        pieces.push_back({entry.path().stem(), std::move(picture), width, height});
    }
    // Highest first, so little room is lost within a row, and by name among equals, since a
    // directory is listed in no certain order and the atlas should come out the same.
    std::ranges::sort(pieces, [](const Piece& a, const Piece& b) {
        return std::tuple(-a.height, a.name) < std::tuple(-b.height, b.name);
    });
    int32_t filled = 0;
    for (auto& piece : pieces) filled += piece.width * piece.height;
    PackedAtlas packed{{}, unit + "\n"};
    auto add = [&](const Piece& piece) {
        packed.list += piece.name;
        for (auto number : {piece.x, piece.y, piece.width, piece.height}) packed.list += " " + std::to_string(number);
        packed.list += borders[piece.name] + "\n";
    };
    // One picture of 1024 x 576 has just 589824 pixels, the same as 768 * 768, and still goes the
    // other way; one pixel more in the folder and each becomes a file. Their places stay 0, 0
    // then.
    if (filled > LargestTogether) {
        for (auto& piece : pieces) {
            packed.pictures.push_back({piece.name, writePng(piece.picture.get())});
            add(piece);
        }
        return packed;
    }

    int32_t width = 0, height = 0, best = 0;
    for (int32_t limit = 128; limit <= LargestSide; limit += 128) {
        int32_t high = placeInRows(pieces, limit), wide = 0;
        for (auto& piece : pieces) wide = std::max(wide, piece.x + piece.width + 2);
        // Leaves out a width whose result is too large or takes no less area than the best so far,
        // so among equals the narrowest limit wins. While best is 0, nothing has fitted yet.
        if (wide > LargestSide || high > LargestSide || (best && wide * high >= width * height)) continue;
        best = limit;
        width = wide;
        height = high;
    }
    if (!best) throw std::runtime_error(folder.string() + ": a picture is too large for an atlas");
    // The pieces still hold the places of the last width tried, so they are placed once more for
    // the chosen one.
    placeInRows(pieces, best);

    auto surface = clearSurface(width, height);
    std::unique_ptr<cairo_t, Free> cairo(cairo_create(surface.get()));
    for (auto& piece : pieces) {
        cairo_set_source_surface(cairo.get(), piece.picture.get(), piece.x, piece.y);
        cairo_paint(cairo.get());
        add(piece);
    }
    // The empty name tells writeAtlases to name the file after the atlas itself.
    packed.pictures.push_back({"", writePng(surface.get())});
    return packed;
}

void writeAtlases(const std::filesystem::path& sources, const std::filesystem::path& output) {
    for (auto& entry : std::filesystem::recursive_directory_iterator(sources)) {
        // An SVG directly inside an atlas folder is left to packAtlas, though the walk comes past
        // it too.
        bool isAlone = entry.path().extension() == ".svg" && entry.path().parent_path().extension() != ".atlas";
        if (isAlone)
            writeFile((output / std::filesystem::relative(entry.path(), sources)).replace_extension(".png"),
                      drawPicture(entry.path()));
        if (entry.path().extension() != ".atlas") continue;
        auto atlas = packAtlas(entry.path());
        // Drops ".atlas" from the path; the endings for the picture and the list are added to what
        // remains.
        auto place = (output / std::filesystem::relative(entry.path(), sources)).replace_extension();
        std::filesystem::remove_all(place); // it may have been made in the other form
        std::filesystem::remove(place.string() + ".png");
        for (auto& [name, png] : atlas.pictures)
            writeFile((name.empty() ? place : place / name).string() + ".png", png);
        writeFile(place.string() + ".txt", atlas.list);
    }
}
}
