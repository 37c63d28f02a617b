// Icons of items, skills and states.
#include "content/samples/builder/studio.h"
#include "game/common/format_text.h"

namespace samples {
using game::formatText;
using std::string;

// Goes through the tables and draws an icon for the numbers their rows mention. Item pictures are
// gathered first, as several tables name them; the others are drawn row by row.
void drawIcons(Studio& studio) {
    // `kind` chooses both the list in which the number is looked up and the look: an item is the
    // bare lit glyph, a skill or a state sits on a tile.
    auto add = [&](const string& atlas, const string& name, const string& kind, int32_t id, int32_t size) {
        auto& icon = studio.byNumber(studio.icons.at(kind), id);
        studio.addIcon("bundles/" + atlas + ".atlas/" + name,
                       kind == "item" ? samples::icon(size, size, 128, studio.lit(icon.glyph, icon.colour, 10, 8, 108))
                                      : studio.tile(icon.glyph, icon.colour, size));
    };
    // A set, so that a picture named by several rows or tables is drawn once. The numbers listed
    // here are wanted whether or not a row has them.
    std::set<int64_t> images{8008, 8009, 8014, // servants, equipment and codes, where they are counted
                             99, 8007};        // what is still hidden
    for (auto table : {"mstItem", "mstShop"}) {
        for (auto& row : studio.rows(table)) images.insert(row["imageId"]);
    }
    // Apart from the loop above because this table calls the column iconId.
    for (auto& row : studio.rows("mstEventRewardSet")) images.insert(row["iconId"]);
    // 0 stands for a row without a picture and mustn't be looked up.
    for (auto image : images)
        if (image)
            add("Items/DownloadItem.bundle/DownloadItemAtlas", std::to_string(image), "item", int32_t(image), 100);
    for (auto& row : studio.rows("mstEquip")) {
        // One row gives up to three pictures, and the number in the column is both the face to
        // draw and part of the icon's name.
        for (auto column : {"maleImageId", "femaleImageId", "imageId"}) {
            studio.addIcon(
                formatText("bundles/Items/DownloadItem.bundle/DownloadItemAtlas.atlas/masterequip{0:D5}", row[column]),
                studio.face(row[column], 0));
        }
    }
    // These share one drawing and differ only by name, so no face is needed for the number.
    for (auto& row : studio.rows("mstEventEquipSkillRelease"))
        studio.addIcon(formatText("bundles/Items/DownloadItem.bundle/DownloadItemAtlas.atlas/masterequip{0:D5}",
                                  row["overwriteEquipIconId"]),
                       studio.tile("hood", "a8324a", 100));
    for (auto& row : studio.rows("mstViewEnemy")) {
        // The name comes from iconId but the face from svtId; mixing them up would put the picture
        // of somebody else under the icon.
        if (row["iconId"] > 0)
            studio.addIcon(
                formatText("bundles/Enemys/DownloadEnemy.bundle/DownloadEnemyAtlas.atlas/{0}", row["iconId"]),
                studio.face(row["svtId"], 0));
    }
    for (auto& row : studio.rows("mstSkill")) {
        auto id = row["iconId"];
        // Below 1 there is no icon to look up. Rows with the same icon simply pass the same name
        // and drawing again.
        if (id < 1) continue;
        add("SkillIcons/DownloadSkillIcon.bundle/DownloadSkillIconAtlas", formatText("skill_{0:D5}", id), "skill", id,
            48);
    }
    for (auto& row : studio.rows("mstBuff")) {
        auto id = row["iconId"];
        if (id < 1) continue;
        add("BuffIcons/DownloadBuffIcon.bundle/DownloadBuffIconAtlas", formatText("bufficon_{0:000}", id), "buff", id,
            28);
    }
}
// What stands in where nothing else fits.
void drawStandIns(Studio& studio) {
    // These go below resources/, unlike the icons of drawIcons(), which go below bundles/.
    auto builtIn = [&](const string& atlas, const string& name, const string& picture) {
        studio.addIcon("resources/AtlasManager/" + atlas + ".atlas/" + name, picture);
    };
    // A dark card with a sign on it. The box is filled by the gradient "a", so that has to be part
    // of the same picture.
    auto mask = [&](const string& sign) {
        return icon(118, 120, 128,
                    fade("a", "#3a4468", Night) + box(0, 0, 128, 131, 0, "fill='url(#a)'") +
                        studio.lit(sign, "8fa6e6", 14, 12, 100));
    };
    // The number in the name tells the faces apart; the card behind the signs is the same for all
    // four.
    for (auto& [name, sign] : {std::pair("f_1000000", "help"),
                               {"f_1000010", "hidden"},
                               {"f_1000011", "padlock"},
                               {"f_1000012", "broken-heart"}})
        builtIn("Faces/FaceAtlas", name, mask(sign));
    builtIn("EquipFaces/EquipFaceAtlas", "f_1000000", mask("help"));
    builtIn("Marks/MarkAtlas", "mark_new", studio.tile("sparkles", "e0903c", 28));
    builtIn("CardLevel/CardLevelAtlas", "icon_commandcard_level_0_s", icon(16, 16, 128, stone(Colour("7a8098"))));
    builtIn("Enemys/EmenyAtlas", "0", studio.tile("goblin-head", "7a8098", 100));
    // Figures and cards whose own ones are missing.
    studio.add("bundles/CharaFigure/1000000", studio.figureSheet(990100, 0));
    studio.add("bundles/CharaGraph/100000.bundle/100000a", svg(1024, 1024, studio.card(990100, 0, 722)));
    studio.add("bundles/CommandGraph/1000000.bundle/1000000a", svg(1024, 1024, studio.card(8400020, 0, 872)));
    studio.add("bundles/NarrowFigure/100000.bundle/100000", studio.narrowSheet(990100, 0));
    string nobody = fade("a", "#3a4468", Night); // whom a quest keeps secret
    // Three panels side by side, 148 wide and 154 apart: they begin at 0, 154 and 308 and end at
    // 456, inside the sheet's 512. The one gradient put in front of them serves all three.
    for (int32_t i = 0; i < 3; ++i)
        nobody +=
            box(1 + 154 * i, 0, 148, 375, 0, "fill='url(#a)'") + studio.lit("hidden", "8fa6e6", 25 + 154 * i, 130, 100);
    studio.add("bundles/NarrowFigure/100001.bundle/100001", svg(512, 512, nobody));
}
}
