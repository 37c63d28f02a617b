#include "content/samples/builder/deeds.h"
#include "content/samples/builder/kinds.h"
#include "content/samples/builder/levels.h"
#include "game/common/format_text.h"
#include <algorithm>
#include <cmath>
#include <set>
#include <sstream>

namespace samples {
namespace {
constexpr int64_t Always = -1; // turns
constexpr int32_t Levels = 10, DeviceLevels = 5, Gauges = 5;
constexpr int32_t Blow = 1000;       // the scale of what counts in attacks
constexpr int64_t NextLevel = 10000; // QP for each level that a device has, as for skills (mstCombineSkill)

// What can be done, and how players read it: * is for whom, # how strong, @ how many turns. "full" is the strength for
// each of all; the battle reads it "scale" times as large. Below 20 some of a skill's ten levels bring nothing, so it
// stands beside something else.
struct Kind {
    const char *name, *text, *note, *values;
    int32_t full, scale, turns, icon;
};
constexpr const char *Lasting = "[1000,@,-1,#]", *Counted = "[1000,@,-1]", *Sudden = "[1000,#]", *Likely = "[#,@,-1]";
enum Icon : int32_t { // 1 hides what somebody can do
    Heal = 2,
    Wing,
    Aim,
    Shield,
    Power,
    Crack,
    Nature,
    Hour,
    Lock,
    Stars = 23,
    Magnet,
    Blade,
    Daze = 28,
    Fist
};
const Kind kinds[] = {
    {"攻擊力提升", "*攻擊力提升#%", "", Lasting, 20, 10, 3, Fist},
    {"攻擊力下降", "*攻擊力下降#%", "", Lasting, 20, 10, 3, Crack},
    {"防禦力提升", "*防禦力提升#%", "", Lasting, 20, 10, 3, Shield},
    {"防禦力下降", "*防禦力下降#%", "", Lasting, 20, 10, 3, Crack},
    {"強襲提升", "*強襲提升#%", "", Lasting, 20, 10, 3, Fist},
    {"秘術提升", "*秘術提升#%", "", Lasting, 20, 10, 3, Power},
    {"迅捷提升", "*迅捷提升#%", "", Lasting, 20, 10, 3, Wing},
    {"暴擊威力提升", "*暴擊威力提升#%", "", Lasting, 20, 10, 3, Aim},
    {"星星產生率提升", "*星星產生率提升#%", "", Lasting, 40, 10, 3, Stars},
    {"星星集中度提升", "*星星集中度提升#%", "", Lasting, 200, 10, 3, Magnet},
    {"奧義威力提升", "*奧義威力提升#%", "", Lasting, 20, 10, 3, Power},
    {"NP獲得量提升", "*NP獲得量提升#%", "", Lasting, 20, 10, 3, Power},
    {"弱化抗性提升", "*弱化抗性提升#%", "", Lasting, 40, 10, 3, Shield},
    {"傷害追加", "*每次攻擊追加#點傷害", "", Lasting, 500, 1, 3, Blade},
    {"每回合回復HP", "*每回合回復HP#", "", Lasting, 800, 1, 3, Heal},
    {"每回合獲得NP", "*每回合獲得NP#%", "", Lasting, 5, 100, 3, Power},
    {"每回合獲得星星", "*每回合獲得#顆星星", "", Lasting, 5, 1, 3, Stars},
    {"毒", "*中毒", "每回合#", Lasting, 500, 1, 3, Crack},
    {"堅忍", "*堅忍", "以HP#撐住", "[1000,@,1,#]", 1000, 1, 3, Shield},
    {"暈眩", "*暈眩", "#%機率", Likely, 30, 10, 1, Daze},
    {"技能封印", "*技能封印", "#%機率", Likely, 60, 10, 1, Lock},
    {"奧義封印", "*奧義封印", "#%機率", Likely, 40, 10, 1, Lock},
    {"迴避", "*迴避", "", Counted, 0, 1, 1, Wing},
    {"無敵", "*無敵", "", Counted, 0, 1, 1, Shield},
    {"貫穿無敵", "*貫穿無敵", "", Counted, 0, 1, 3, Fist},
    {"沉睡", "*沉睡", "", Counted, 0, 1, 1, Lock},
    {"吸引攻擊", "*吸引攻擊", "", "[1000,@,-1,5000]", 0, 1, 1, Shield},
    {"HP回復", "*HP回復#", "", Sudden, 2000, 1, 0, Heal},
    {"NP增加", "*NP增加#%", "", Sudden, 20, 100, 0, Power},
    {"獲得星星", "獲得#顆星星", "", Sudden, 10, 1, 0, Stars},
    {"減少蓄力", "*蓄力減少1格", "", "[1000,1]", 0, 1, 0, Lock},
    {"縮短技能冷卻", "*技能冷卻縮短1回合", "", "[1000,1]", 0, 1, 0, Hour},
    {"解除弱化", "*解除弱化", "", "[1000]", 0, 1, 0, Heal},
    {"解除強化", "*解除強化", "", "[1000]", 0, 1, 0, Crack},
    // Blows of devices: as many times as strong as an attack.
    {"攻擊", "對*造成#倍的攻擊", "", Sudden, 0, Blow, 0, Fist},
    {"無視防禦的攻擊", "對*造成#倍的攻擊，無視防禦", "", Sudden, 0, Blow, 0, Fist},
};

// Whom a deed reaches, as the game numbers it.
struct Reach {
    const char* name;
    int64_t target;
    bool isAll;
};
constexpr int64_t WholeParty = 3;
constexpr Reach reaches[] = {{"自身", 0, false},
                             {"我方單體", 1, false},
                             {"我方全體", WholeParty, true},
                             {"敵方單體", 4, false},
                             {"敵方全體", 6, true}};

Json detail(int64_t id, const std::string& words, size_t line) { // whoever shows it says the level
    return object({{"id", whole(id)}, {"detail", quoted(words)}, {"detailShort", quoted(words)}}, line);
}

void replace(std::string& in, const std::string& what, const std::string& with) {
    for (auto at = in.find(what); at != in.npos; at = in.find(what, at + with.size()))
        in.replace(at, what.size(), with);
}
std::string digits(double n) { // 3.5, 7, 1,100
    if (n >= 1000) return game::formatText("{0:N0}", int64_t(n));
    std::ostringstream out;
    out << n;
    return out.str();
}
}

struct Deeds::Deed {
    const Kind* kind = nullptr;
    const Reach* reach = nullptr;
    int64_t function = 0, turns = 0;
    double times = 0; // of an enemy's blow
    bool isLate = false, isStronger = false, isSecond = false;
    std::string extra;

    bool isBlow() const { return kind->scale == Blow; }
    // One alone gets twice as much as each of all. What is over with the turn is twice as strong, what stays for the
    // whole battle a quarter. What comes beside something else is half of it.
    double full() const {
        double strength = kind->full * (reach->isAll ? 1 : 2);
        if (kind->turns > 1 && turns == 1) strength *= 2;
        if (turns == Always) strength /= 4;
        return isSecond ? strength / 2 : strength;
    }
    // The tenth level is the full strength, and each one below it lacks a twentieth: so all are round.
    double atLevel(int64_t level) const { return std::ceil(full() * double(Levels + level) / (2 * Levels)); }

    // A device's blow on one enemy is as strong as nine attacks at its third level. Whoever does nothing beside it
    // strikes harder, whoever helps the whole party less hard. Each of many gets half.
    double blow(int64_t level, const std::vector<Deed>& all) const {
        if (times > 0) return times;
        bool helpsParty = std::ranges::any_of(all, [](auto& deed) { return deed.reach->target == WholeParty; });
        double strength = all.size() == 1 ? 11 : helpsParty ? 7 : 9;
        strength += double(level - 3) * (isLate ? 2 : 1) + isStronger;
        return reach->isAll ? strength / 2 : strength;
    }

    std::string values(double strength) const {
        std::string written = kind->values;
        replace(written, "#", std::to_string(std::llround(strength * kind->scale)));
        replace(written, "@", std::to_string(turns));
        if (!extra.empty()) written.insert(written.size() - 1, "," + extra);
        return written;
    }
    // `others` are the words before these: whom both are for needs to be said only once.
    std::string words(const std::string& others, const std::string& strength, bool growsWithGauge = false) const {
        std::string what = kind->text, note = kind->note;
        auto addNote = [&](const std::string& more) { note += (note.empty() ? "" : "・") + more; };
        if (turns > 0) addNote(std::to_string(turns) + "回合");
        if (growsWithGauge) addNote("NP每100%增強");
        if (!note.empty()) what += "（" + note + "）";
        bool isSaid = others.starts_with(reach->name) && what.starts_with("*");
        replace(what, "#", strength);
        replace(what, "*", isSaid ? "" : reach->name);
        return others + (others.empty() ? "" : "＆") + what;
    }
};

Deeds::Deeds(const std::filesystem::path& tables) {
    std::set<std::filesystem::path> files;
    for (auto& entry : std::filesystem::directory_iterator(tables))
        if (entry.path().filename().string().starts_with("mstFunc.")) files.insert(entry.path());
    for (auto& file : files)
        for (auto& told : readJson(file).items) try {
                for (auto& row : allLevels(told)) {
                    numberKinds("mstFunc", row);
                    if (auto popup = row.find("popupText"))
                        functions_.emplace(std::pair(popup->text, row.number("targetType")), row.number("id"));
                }
            } catch (const std::invalid_argument& mistake) {
                throw SourceError(file, told.line, mistake.what());
            }
}

std::vector<Deeds::Deed> Deeds::read(const std::filesystem::path& file, const Json& told, bool isPassive) const {
    auto fail = [&](const std::string& what) { throw SourceError(file, told.line, what); };
    std::vector<Deed> deeds;
    auto needWhole = [&] {
        if (deeds.empty() || !deeds.back().kind) fail("something is missing here");
    };
    std::istringstream words(told.text);
    for (std::string word; words >> word;) {
        if (word == "＋") needWhole();
        if (word == "＋" || deeds.empty()) {
            deeds.push_back({.isSecond = !deeds.empty()});
            if (word == "＋") continue;
        }
        auto& deed = deeds.back();
        auto isNamed = [&](auto& each) { return each.name == word; };
        auto numberBefore = [&](std::string_view unit) { return word.ends_with(unit) ? std::atof(word.c_str()) : 0; };
        if (!deed.reach) {
            deed.reach = std::ranges::find_if(reaches, isNamed);
            if (deed.reach == std::end(reaches)) fail("nobody is called " + word);
        } else if (!deed.kind) {
            deed.kind = std::ranges::find_if(kinds, isNamed);
            if (deed.kind == std::end(kinds)) fail("no deed is called " + word);
            deed.turns = isPassive && deed.kind->turns ? Always : deed.kind->turns;
            auto function = functions_.find({word, deed.reach->target});
            if (function == functions_.end()) fail("mstFunc has no " + word + " for " + deed.reach->name);
            deed.function = function->second;
        } else if (word == "晚成") {
            deed.isLate = true;
        } else if (word == "更強") {
            deed.isStronger = true;
        } else if (auto turns = numberBefore("回合")) {
            deed.turns = int64_t(turns);
        } else if (auto times = numberBefore("倍")) {
            deed.times = times;
        } else if (word.find(':') != word.npos) {
            deed.extra = word;
        } else {
            fail("what does " + word + " mean?");
        }
    }
    needWhole();
    return deeds;
}

std::vector<Deeds::Row> Deeds::told(const std::filesystem::path& file, const std::string& table, Json row) const {
    auto does = row.find("does");
    if (!does) return {{table, std::move(row)}};
    bool isSkill = table == "mstSkill", isPassive = row.number("type") == 2;
    auto deeds = read(file, *does, isPassive);
    row.take("does");
    std::vector<Row> rows;
    isSkill ? addSkill(row, deeds, isPassive, rows) : addDevice(row, deeds, rows);
    rows.push_back({table, std::move(row)});
    return rows;
}

Json Deeds::functionsOf(const std::vector<Deed>& deeds) {
    std::vector<Json> ids;
    for (auto& deed : deeds) ids.push_back(whole(deed.function));
    return list(ids);
}
void Deeds::addSkill(Json& skill, const std::vector<Deed>& deeds, bool isPassive, std::vector<Row>& rows) {
    skill.add("type", whole(1));
    skill.add("maxLv", whole(isPassive ? 1 : Levels));
    skill.add("iconId", whole(isPassive ? Nature : deeds[0].kind->icon));
    skill.add("motion", whole(isPassive ? 0 : 20));
    skill.add("effectList", isPassive ? list({}) : list({whole(14)}));
    auto id = skill.number("id"), most = skill.number("maxLv");
    bool isOfOutfit = skill.number("isOfOutfit");
    skill.take("isOfOutfit");
    for (int64_t level = 1; level <= most; ++level) {
        std::vector<Json> values;
        std::string words;
        for (auto& deed : deeds) {
            auto strength = most == 1 ? std::ceil(deed.full()) : deed.atLevel(level);
            values.push_back(quoted(deed.values(strength)));
            words = deed.words(words, digits(strength));
        }
        // Whoever does more rests longer, and practice shortens it twice. What an outfit has in its pockets lasts for a
        // few uses in a battle.
        auto rest = 6 + deeds[0].reach->isAll + (deeds.size() > 1) - (level >= 6) - (level >= Levels) + 4 * isOfOutfit;
        rows.push_back({"mstSkillLv", object({{"skillId", whole(id)},
                                              {"lv", whole(level)},
                                              {"chargeTurn", whole(isPassive ? 0 : rest)},
                                              {"funcId", functionsOf(deeds)},
                                              {"svals", list(values)},
                                              {"skillDetailId", whole(id * 100 + level)}},
                                             skill.line)});
        rows.push_back({"mstSkillDetail", detail(id * 100 + level, words, skill.line)});
    }
}

void Deeds::addDevice(Json& device, const std::vector<Deed>& deeds, std::vector<Row>& rows) {
    auto& first = deeds[0];
    bool isBlow = first.isBlow(), isAll = first.reach->isAll;
    device.add("rank", quoted(first.isStronger ? "A+" : "A"));
    device.add("maxLv", whole(DeviceLevels));
    device.add("typeText", quoted(!isBlow ? "支援" : isAll ? "全體攻擊" : "單體攻擊"));
    device.add("attackAttri", whole(1));
    device.add("effectFlag", whole(!isBlow ? 0 : isAll ? 1 : 2));
    auto id = device.number("id"), told = device.number("gaugeCount");
    device.take("gaugeCount");
    for (int64_t level = 1; level <= device.number("maxLv"); ++level) {
        auto gauges = told ? told : 1 + (level >= 2) + (level >= DeviceLevels);
        // The level makes the first deed stronger, the gauge all others: each time that it is full they count once
        // more. Where the row itself says how much the gauge holds, the blow grows with it, too, from less.
        auto strengthOf = [&](const Deed& deed, int64_t gauge) {
            if (deed.isBlow()) return deed.blow(level, deeds) + (told > 1 ? 2 * double(gauge - 2) : 0);
            return std::ceil(deed.isSecond ? deed.full() * double(gauge) : deed.full() * double(2 + level) / 4);
        };
        auto row = object({{"treaureDeviceId", whole(id)},
                           {"lv", whole(level)},
                           {"gaugeCount", whole(gauges)},
                           {"qp", whole(NextLevel * level)},
                           {"funcId", functionsOf(deeds)},
                           {"detailId", whole(id * 100 + level)}},
                          device.line);
        for (auto column : {"tdPoint", "tdPointQ", "tdPointA", "tdPointB", "tdPointEx"}) row.add(column, whole(100));
        row.add("tdPointDef", whole(300));
        const char* columns[] = {"svals", "svals2", "svals3", "svals4", "svals5"};
        for (int64_t gauge = 1; gauge <= Gauges; ++gauge) {
            std::vector<Json> values;
            for (auto& deed : deeds) values.push_back(quoted(deed.values(strengthOf(deed, gauge))));
            row.add(columns[gauge - 1], list(values));
        }
        std::string words;
        for (auto& deed : deeds) {
            auto least = digits(strengthOf(deed, 1)), most = digits(strengthOf(deed, Gauges));
            bool grows = least != most;
            words = deed.words(words, grows ? least + "～" + most : least, grows);
        }
        rows.push_back({"mstTreasureDeviceLv", std::move(row)});
        rows.push_back({"mstTreasureDeviceDetail", detail(id * 100 + level, words, device.line)});
    }
}
}
