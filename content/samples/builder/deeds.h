#pragma once
// What somebody can do in battle, told once. A row of mstSkill or mstTreasureDevice with the column "does" gives all
// its levels, what a fuller gauge adds, and the text that players read: so text and effect can't disagree, and a new
// skill needs no number.
//
//     "does": "我方全體 攻擊力提升 ＋ 自身 防禦力提升 1回合"
//
// Each deed says for whom, what (as the pop-ups of mstFunc call it), and what is unusual about it:
//
//     1回合         it lasts so long instead of as long as its kind does
//     晚成, 更強     of a device's blow: it gains more with each level; it is what another one became
//     1.5倍         of an enemy's blow: as strong as that
//     AuraEffectId:1   anything that the game itself reads
//
// How strong a deed is follows from a few rules, which stand in deeds.cpp.
#include "content/samples/builder/json_source.h"
#include <map>

namespace samples {
class Deeds {
public:
    explicit Deeds(const std::filesystem::path& tables);
    struct Row {
        std::string table;
        Json columns;
    };
    // What follows from a row in other tables, and at last the row itself. One that tells no deed stays alone as it is.
    std::vector<Row> told(const std::filesystem::path& file, const std::string& table, Json row) const;

private:
    struct Deed;
    std::vector<Deed> read(const std::filesystem::path& file, const Json& told, bool isPassive) const;
    static void addSkill(Json& skill, const std::vector<Deed>& deeds, bool isPassive, std::vector<Row>& rows);
    static void addDevice(Json& device, const std::vector<Deed>& deeds, std::vector<Row>& rows);
    static Json functionsOf(const std::vector<Deed>& deeds);
    std::map<std::pair<std::string, int64_t>, int64_t> functions_; // by their pop-up and whom they aim at
};
}
