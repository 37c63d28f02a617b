// Servants, equipment, codes and the player: their pictures, figures and voices.
#include "content/samples/builder/studio.h"
#include "game/common/format_text.h"
#include <algorithm>

namespace samples {
using game::formatText;
using std::string;

static string nameStrip(const string& name) {
    return letters(name, 512, 984, 84, "fill='#3c2410'"); // on a plate of gold
}
// Without stages there is one face, one figure and one card in battle, yet the two large sheets
// below still ask the studio for cards of stages 0 to 3.
static void drawServant(Studio& studio, int32_t id, const string& name, bool hasStages) {
    auto number = std::to_string(id);
    for (int32_t stage = 0; stage < (hasStages ? 4 : 1); ++stage) {
        auto picture = number + std::to_string(stage);
        if (stage == 0)
            studio.addIcon("resources/AtlasManager/Faces/FaceAtlas.atlas/f_" + picture, studio.face(id, stage));
        // Stage 0 keeps the plain name, "DownloadFaceAtlas.atlas", while stage 2 goes to
        // "DownloadFaceAtlas2.atlas".
        auto part = stage ? std::to_string(stage) : ""; // an atlas for each stage, or they become too large
        for (auto atlas : {"Faces/DownloadFace.bundle/DownloadFaceAtlas",
                           "FaceBattle/DownloadFaceBattle.bundle/DownloadFaceBattleAtlas"})
            studio.addIcon(formatText("bundles/{0}{1}.atlas/f_{2}", atlas, part, picture), studio.face(id, stage));
        studio.add("bundles/CharaFigure/" + picture, studio.figureSheet(id, stage));
        auto back = "<circle cx='128' cy='138' r='112' fill='" + studio.colourOf(id).light() + "' fill-opacity='.35'/>";
        auto bust = studio.isThing(id)
                        ? studio.head(id, stage, 20, 20, 216)
                        : shown(studio.person(id, stage, 0), 14, 22, 228, 234, 277, 63, 445, 457); // inside its rim
        // The stages count from 0 here but from 1 in these names: stage 0 is card_servant_1.
        // drawCostume relies on that when it copies the pictures.
        studio.add(formatText("bundles/Servants/Commands/{0}.bundle/card_servant_{1}", number, stage + 1),
                   svg(256, 256, back + bust));
        studio.add(formatText("bundles/Servants/Status/{0}.bundle/status_servant_{1}", number, stage + 1),
                   svg(256, 256, studio.head(id, stage, 0, 0, 256)));
    }
    // Two cards side by side on a sheet of 1024: each is 510 wide, and the second begins at 512,
    // so two pixels stay free between them.
    auto two = [&](int32_t stage) {
        return shown(studio.card(id, stage, 722), 0, 0, 510, 722, 0, 0, 510, 722) +
               shown(studio.card(id, stage + 1, 722), 512, 0, 510, 722, 0, 0, 510, 722);
    };
    studio.add(formatText("bundles/CharaGraph/{0}.bundle/{0}a", number), svg(1024, 1024, two(0) + nameStrip(name)));
    // The sheet with the later two stages doesn't tell the name.
    studio.add(formatText("bundles/CharaGraph/{0}.bundle/{0}b", number), svg(1024, 1024, two(2) + nameStrip("？？？")));
    studio.add(formatText("bundles/NarrowFigure/{0}.bundle/{0}", number), studio.narrowSheet(id, 0));
    studio.add(formatText("bundles/NarrowFigure/{0}.bundle/{0}_2", number), studio.narrowSheet(id, 3));
}
// Picks the skeleton that the fighter's model builds on. One word of the look that is in the list
// is enough for the shooter's; things get the beast's before their look is searched.
static string bonesOf(const Studio& studio, int32_t id) {
    static const std::set<string> far{"bow", "staff", "lantern", "scales"};
    auto reachesFar = [&] { return std::ranges::any_of(studio.lookOf(id), [](auto& w) { return far.contains(w); }); };
    return studio.isThing(id) ? "Battle/Beast" : reachesFar() ? "Battle/Shooter" : "Battle/Figure";
}
// Draws the sheet of parts and writes beside it how it is cut, the model and the marks of the
// animations. A costume other than 0 changes the model and the marks but not the sheet's cut, and
// the fighter is returned so that drawCostume can use its size and cut again.
static Fighter drawFighter(Studio& studio, int32_t id, int32_t stages, int32_t costume = 0) {
    auto draw = [&](const string& part, int32_t stage) {
        // A thing has a single part, "beast"; for other parts it gives an empty drawing.
        if (studio.isThing(id)) return part == "beast" ? studio.beast(id) : string();
        return studio.person(id, stage, 0, part);
    };
    auto look = studio.isThing(id) ? studio.byNumber(studio.things, id) : Words();
    auto fighter = studio.tailor.cut(stages, bonesOf(studio, id), draw, look.size() > 3 ? look[3] : "");
    // Words 4 and 5 of a thing's look say where it is aimed at: "120 40" there gives the line
    // "en_target01 0,120,-40". People have an empty look here and keep the skeleton's own.
    if (look.size() > 5) fighter.model += "  en_target01 0," + look[4] + ",-" + look[5] + "\n";
    auto folder = formatText("bundles/Servants/{0}.bundle/", id);
    studio.add(folder + "parts", svg(fighter.width, fighter.height, fighter.sheet));
    studio.addText(folder + "cut.txt", fighter.cut);
    // For costume 11 the model is just "chr like=" with the skeleton and a body_level_11 that
    // shows the cut parts. The {1} in this text is filled in by formatText below, together with
    // {0}.
    auto body = "  body_level_{1} 0,0 CutOutFigure picture=parts cut=cut show=body\n";
    studio.addText(folder + "chr.template.txt",
                   costume ? formatText(string("chr like={0}\n") + body, bonesOf(studio, id), costume) : fighter.model);
    studio.addText(folder + "fbxevent.txt", costume ? studio.tailor.marksOf(costume) : fighter.marks);
    return fighter;
}
// Somebody in other clothes, with pictures of his own. His sheet is cut like his usual one, so what looks like him
// (effects of his device and of battles with his number) may wear either.
static void drawCostume(Studio& studio, int32_t wearer, int32_t costume, int32_t id) {
    string name;
    for (auto& row : studio.rows("mstSvt")) {
        if (row["id"] == wearer) name = row.name;
    }
    // Comes before the copies below, because textOf reads pictures that this call has added.
    drawServant(studio, id, name, false);
    auto fighter = drawFighter(studio, id, 4, costume);
    // The wearer's own folders get the costume's card and status picture too, under the costume's
    // number. The source ends in 1 since the costume was drawn with a single stage.
    for (auto path : {"bundles/Servants/Commands/{0}.bundle/card_servant_{1}",
                      "bundles/Servants/Status/{0}.bundle/status_servant_{1}"}) {
        studio.add(formatText(path, wearer, costume), studio.textOf(formatText(path, id, 1) + ".svg"));
    }
    for (auto path : {"bundles/Ultimar/{0}.bundle/", "bundles/Battle/Effect/{0}.bundle/"}) {
        auto likeness = formatText(path, wearer);
        // An empty sheet of the same size as the real one, so that the places in cut.txt fit it.
        studio.add(likeness + "blank", svg(fighter.width, fighter.height, ""));
        studio.addText(likeness + "cut.txt", fighter.cut);
    }
}
// Nobody speaks: they hum, each with a voice of his own.
static void hum(Studio& studio, int32_t id) {
    static const Words voices{"flute bright 0.5", "strings bright 0.4", "flute bright 0.9", "strings bright 0.8"},
        notes{"C", "C#", "D", "D#", "E", "F", "F#", "G", "G#", "A", "A#", "B"};
    // Servant 100100 gives 1001 % 4 = 1, the strings at 0.4.
    auto& voice = voices[size_t(id / 100) % voices.size()];
    // Between 52 and 65. For 100100 it is 52 + 5005 % 14 = 59, which is B4.
    int32_t own = 52 + id / 100 * 5 % 14; // half steps from the lowest C
    for (auto& [sheet, phrases] : studio.phrases) {
        for (auto& phrase : phrases) {
            // Phrases of this sheet are written just for those who say them; other sheets get all
            // of theirs.
            if (sheet == "ChrVoice" && !studio.says(id, "0_" + phrase[0])) continue;
            string tune;
            for (size_t i = 1; i < phrase.size(); ++i) {
                // A phrase holds its name, then steps from the own note, with an optional length
                // behind a star. With own note 59, "7*2" becomes note 66, written "F#5*2": stoi
                // stops at the star, and the rest is copied. A step must not lead below 0, or
                // there is no entry in notes.
                auto star = phrase[i].find('*');
                int32_t note = own + std::stoi(phrase[i]);
                tune += " " + notes[size_t(note % 12)] + std::to_string(note / 12) +
                        (star == string::npos ? "" : phrase[i].substr(star));
            }
            studio.addText(formatText("bundles/Audio/{0}_{1}.cpk.bytes/{0}_{1}.acb/0_{2}.sound", sheet, id, phrase[0]),
                           voice + " step 0.08 ring 0.12:" + tune + "\nroom 0.25\nloudness 0.45\n");
        }
    }
}
static string devicePlate(const string& name) {
    // Long names shrink to fit the plate of 512: eight characters are 24 bytes, which gives size
    // 58 and a width of about 464. Up to five keep 92. The inner max keeps an empty name from
    // dividing by zero. The baseline moves with the size, so that smaller letters stay in the
    // middle.
    auto size = std::min<int32_t>(92, 1400 / std::max<int32_t>(1, int32_t(name.size()))); // three bytes each
    return letters(name, 256, 64 + size * 3 / 8, size,
                   "fill='#ffe9a8' stroke='#3a1a06' stroke-width='10' paint-order='stroke'");
}
// What its cards say, by their number: two to a picture, the even one above.
static void drawDeviceNames(Studio& studio, int32_t id, std::map<int32_t, string> names) {
    // Numbers 0 and 1 go to card_servant_np, 2 and 3 to card_servant_np1. Looking up a missing
    // number adds an empty name, which is why the map is taken as a copy. It must have at least
    // one entry, as rbegin is read at once.
    for (int32_t first = 0; first <= names.rbegin()->first; first += 2)
        studio.add(formatText("bundles/Servants/Commands/{0}.bundle/card_servant_np{1}", id,
                              first ? std::to_string(first / 2) : ""),
                   svg(512, 256,
                       devicePlate(names[first]) + "<g transform='translate(0 128)'>" + devicePlate(names[first + 1]) +
                           "</g>"));
}
static void drawEquipment(Studio& studio, int32_t id, const string& name) {
    auto number = std::to_string(id);
    // The same face goes into four atlases, two among the bundles and two among the resources,
    // under the same name.
    for (auto atlas :
         {"Faces/DownloadFace.bundle/DownloadFaceAtlas", "EquipFaces/DownloadEquipFace.bundle/DownloadEquipFaceAtlas"})
        studio.addIcon(formatText("bundles/{0}.atlas/f_{1}0", atlas, number), studio.face(id, 0));
    for (auto atlas : {"Faces/FaceAtlas", "EquipFaces/EquipFaceAtlas"})
        studio.addIcon(formatText("resources/AtlasManager/{0}.atlas/f_{1}0", atlas, number), studio.face(id, 0));
    studio.add(formatText("bundles/CharaGraph/{0}.bundle/{0}a", number),
               svg(1024, 1024, studio.card(id, 0, 872) + nameStrip(name)));
}
static void drawCommandCode(Studio& studio, int32_t id, const string& name) {
    auto number = std::to_string(id);
    auto folder = string("bundles/CommandCodes/DownloadCommandCode.bundle/");
    // The stone lies beneath, in the colour of the code, and the thing stands in its middle: 20 +
    // 88 + 20 is the whole 128.
    auto sign =
        icon(100, 100, 128, stone(studio.colourOf(id)) + shown(studio.thing(id), 20, 20, 88, 88, 110, 150, 780, 780));
    studio.addIcon(folder + "DownloadCommandCodeAtlas.atlas/c_" + number, sign);
    studio.addIcon(folder + "DownloadCommandCodeMiniAtlas.atlas/c_" + number, sign);
    studio.add(formatText("bundles/CommandCodes/Texture/{0}.bundle/c_{0:D7}", id), sign);
    studio.add(formatText("bundles/CommandGraph/{0}.bundle/{0}a", number),
               svg(1024, 1024, studio.card(id, 0, 872) + nameStrip(name)));
}
static void drawMaster(Studio& studio, int32_t id) {
    auto name = formatText("equip{0:D5}", id);
    studio.add("bundles/MasterFace/" + name, svg(256, 256, studio.head(id, 0, 0, 0, 256)));
    studio.add("bundles/MasterFigure/" + name, studio.figureSheet(id, 0));
    studio.add("bundles/MasterFullFigure/" + name,
               svg(1024, 1024, shown(studio.person(id, 0, 0), 0, 0, 1022, 1022, -150, 0, 1300, 1300)));
    studio.add("bundles/MasterFace/statusMask", svg(256, 256, "<circle cx='128' cy='128' r='126' fill='#fff'/>"));
}
// Goes through the tables and has everybody drawn who appears in them. Names of devices are
// gathered first, because the table that joins them to servants has just their numbers.
void drawPeople(Studio& studio) {
    enum : int64_t { Fighter = 1, Heroine = 2, Enemy = 4, Equipment = 6, ForEquipment = 8 };
    std::map<int32_t, string> devices;
    for (auto& row : studio.rows("mstTreasureDevice")) devices[row["id"]] = row.name;
    std::map<int32_t, std::map<int32_t, string>> names; // of each servant's
    // Where several devices of a servant share an imageIndex, emplace keeps the first row's name.
    // A device without a row of its own gives an empty name.
    for (auto& row : studio.rows("mstSvtTreasureDevice"))
        names[row["svtId"]].emplace(row["imageIndex"], devices[row["treasureDeviceId"]]);
    for (auto& [id, own] : names) drawDeviceNames(studio, id, own);
    for (auto& row : studio.rows("mstSvt")) {
        auto type = row["type"];
        bool isCard = type == Equipment || type == ForEquipment;
        // Whatever isn't equipment gets the pictures of a servant, but just the first two types
        // get them in four stages.
        isCard ? drawEquipment(studio, row["id"], row.name)
               : drawServant(studio, row["id"], row.name, type == Fighter || type == Heroine);
        // Enemies are cut with one stage, and they don't hum.
        if (type == Fighter || type == Heroine || type == Enemy) drawFighter(studio, row["id"], type == Enemy ? 1 : 4);
        if (type == Fighter || type == Heroine) hum(studio, row["id"]);
    }
    for (auto& row : studio.rows("mstSvtLimitAdd")) {
        // A row that names the servant himself as the one who fights needs no further pictures.
        if (row["battleCharaId"] != row["svtId"])
            drawCostume(studio, row["svtId"], row["limitCount"], row["battleCharaId"]);
    }
    for (auto& [id, look] : studio.people) { // who only speaks in stories has no row
        // Numbers from 980000 to 989999: they get a figure to stand in a story, and nothing for
        // battles or lists.
        if (id / 10'000 == 98) studio.add(formatText("bundles/CharaFigure/{0}0", id), studio.figureSheet(id, 0));
    }
    for (auto& row : studio.rows("mstCommandCode")) drawCommandCode(studio, row["id"], row.name);
    for (auto& row : studio.rows("mstEquipImage")) drawMaster(studio, row["id"]);
    for (auto& row : studio.rows("mstEnemyMaster")) {
        auto name = formatText("figure{0:D5}", row["id"]);
        // All of them share the figure and the face of person 990100.
        studio.add("bundles/EnemyMasterFigure/" + name, studio.figureSheet(990100, 0));
        studio.add(formatText("bundles/EnemyMasterFace/enemyMstFace{0:D5}.bundle/enemyMstFace{0:D5}", row["id"]),
                   svg(256, 256, studio.head(990100, 0, 0, 0, 256)));
    }
}
}
