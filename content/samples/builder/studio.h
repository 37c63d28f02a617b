#pragma once
// Where the sample pictures are drawn: the rows that name them, what people and things look like, and the folder that
// the pictures go to. A picture's name is its path there, without ".svg".
#include "content/samples/builder/companions.h"
#include "content/samples/builder/fighters.h"
#include "content/samples/builder/svg.h"
#include <map>
#include <set>

namespace samples {
using Words = std::vector<std::string>;

class Studio {
public:
    struct Icon {
        std::string glyph, colour;
    };
    struct Row {
        std::map<std::string, int64_t> numbers;
        std::string name;
        int32_t operator[](const std::string& column) const {
            auto found = numbers.find(column);
            return found == numbers.end() ? 0 : int32_t(found->second);
        }
    };
    Studio(std::filesystem::path tables, const std::filesystem::path& sources, std::filesystem::path output);
    std::vector<Row> rows(const std::string& table) const;
    bool says(int32_t person, const std::string& line) const;       // to the player, as the tables tell
    std::filesystem::path worldFile(const std::string& name) const; // of what only the server knows

    // ---- what the sources say, mostly by the number of somebody or something
    FighterTailor tailor;
    std::map<int32_t, Words> people, things, summons;
    std::map<int32_t, std::string> paintings; // whole cards, in place of a thing before the sky; lists show the middle
    std::map<int32_t, std::string> beasts;    // whole ones, that look to the right, in place of a sign
    std::map<std::string, int32_t> boards;    // who stands on the board of that name
    std::map<int64_t, std::string> notices;   // what the hub's banners say
    std::map<std::string, std::map<int32_t, Icon>> icons;
    std::map<std::string, std::vector<Words>> phrases; // by the sheets that hold them
    template<class T> static const T& byNumber(const std::map<int32_t, T>& all, int32_t id) { // or else any
        auto found = all.find(id);
        return found != all.end() ? found->second : std::next(all.begin(), id % int64_t(all.size()))->second;
    }

    // ---- pictures
    void add(const std::string& name, const std::string& picture);
    void addText(const std::string& name, const std::string& text);
    void addIcon(const std::string& name, const std::string& picture); // see icon()
    std::string textOf(const std::string& name) const;                 // of what was added
    void forgetOthers() const;                                         // deletes what wasn't added this time

    // ---- people and things, on a board of 1000 x 1300
    bool isThing(int32_t id) const;            // without a look of their own, cards are things
    const Words& lookOf(int32_t person) const; // without one of his own, that of another of his kind
    Colour colourOf(int32_t id) const;
    std::string glyph(const std::string& name, int32_t x, int32_t y, int32_t size, const std::string& style) const;
    std::string person(int32_t id, int32_t stage, int32_t face, const std::string& onlyPart = {}) const;
    std::string thing(int32_t id) const;
    std::string beast(int32_t id) const; // the same, lit from above
    std::string subject(int32_t id, int32_t stage = 0, int32_t face = 0) const;
    std::string head(int32_t id, int32_t stage, int32_t x, int32_t y, int32_t size) const;

    // ---- signs: lit from above, with a shadow, and the same on a tile
    std::string lit(const std::string& glyphName, const std::string& colourDigits, int32_t x, int32_t y,
                    int32_t size) const;
    std::string tile(const std::string& glyphName, const std::string& colourDigits, int32_t size) const;

    // ---- pictures of one of them
    std::string face(int32_t id, int32_t stage) const; // lists lay stars and words upon its lower part
    std::string card(int32_t id, int32_t stage, int32_t height) const;
    std::string figureSheet(int32_t id, int32_t stage) const;
    std::string narrowSheet(int32_t id, int32_t firstStage) const;

private:
    struct Part { // a piece of the drawing; `names` say what it belongs to when the drawing is cut up
        Words conditions, names;
        std::string body;
    };
    void readParts(const std::filesystem::path& file);

    Sources sources_;
    std::filesystem::path tables_, output_;
    std::map<std::string, std::string> glyphs_;
    std::map<int32_t, int32_t> kinds_; // of people: a companion doesn't look like an enemy
    std::vector<Part> parts_;
    std::set<std::filesystem::path> files_;
};

// Each draws its kind for all rows.
void drawPeople(Studio& studio); // and what they wear, carry and call
void drawIcons(Studio& studio);
void drawClasses(Studio& studio); // and the frames and backs of cards
void drawEvents(Studio& studio);
void drawSummons(Studio& studio);
void drawBoards(Studio& studio);
void drawStandIns(Studio& studio); // for whatever has no picture of its own
}
