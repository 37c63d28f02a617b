/*
 * Answers what holds for a war now and searches the table of wars. Init first brings the globe
 * points into one nested array. After that the getters ask WarAddMaster for a row in force and
 * fall back to the war's column. The searches walk the rows in table order, and where they test
 * flags they see the replaced ones, so their results can change with time and progress.
 */
#include "game/masterdata/tables/map/war.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/map/war_add.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/quest_tree.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_quest.h"
#include <charconv>

namespace game {
REFLECT(WarEntity, id, age, name, longName, bannerId, priority, parentWarId, materialParentWarId, flag, emptyMessage,
        startType, targetId, eventId, lastQuestId, coordinate, coordinates, assetId,
        coordinatesXuyaoshiyongjsonchulidebianliang)
TABLE(WarMaster, "mstWar")

using Change = WarAddEntity::WarOverwriteType;
static const WarAddMaster& changes() { return table<WarAddMaster>(); }

// ---- one war
void WarEntity::Init() {
    // GetPrioredCoordinates can then read the column and a replacing text with the same call.
    std::vector<Value> points;
    for (auto& point : getValues(coordinatesXuyaoshiyongjsonchulidebianliang)) {
        points.push_back(Value::array({point.begin(), point.end()}));
    }
    coordinates = Value::array(std::move(points));
    // The texts are dropped once converted, so the points can't be built from this row a second
    // time.
    coordinatesXuyaoshiyongjsonchulidebianliang = {};
}

static float readCoordinate(std::string_view text) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    float number = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The number must fill the whole text: "1.5x" stops before the x and throws, and so does a
    // text of blanks, which the trimming leaves empty.
    if (error != std::errc() || end != text.data() + text.size()) {
        throw std::invalid_argument("no coordinate: " + std::string(text));
    }
    return number;
}

WarEntity::Points WarEntity::getValues(const List<std::string>& points) {
    Points all;
    if (!points) {
        all.add(List<float>::empty());
        return all;
    }
    all.own();
    for (std::string_view text : points) {
        // "[1.5,2]" becomes "1.5,2", which the loop below reads as 1.5 and then 2.
        text.remove_prefix(std::min(text.find_first_not_of('['), text.size()));
        // When nothing but closing brackets is left, the search gives npos, and npos + 1 wraps to
        // 0, so all of it is cut. "[]" thus gives an empty point.
        text.remove_suffix(text.size() - (text.find_last_not_of(']') + 1));
        List<float> numbers;
        numbers.own();
        while (!text.empty()) {
            auto comma = std::min(text.find(','), text.size());
            numbers.add(readCoordinate(text.substr(0, comma)));
            // After the last number comma equals the size, and the cap keeps the cut within the
            // text.
            text.remove_prefix(std::min(comma + 1, text.size()));
        }
        all.add(numbers);
    }
    return all;
}

// A replacing flag must repeat the bits that stay: 128 over 130 drops WITH_MAP and makes the war a
// folder.
bool WarEntity::HasFlag(int32_t anyOf) const { return changes().GetPrioredID(Change::FLAG, id, flag) & anyOf; }
// Goes by the column, so a replaced parent doesn't change the answer.
bool WarEntity::IsMainInterlude() const { return parentWarId == BalanceConfig::MainInterludeWarId; }
int32_t WarEntity::GetPrioredBannerId() const { return changes().GetPrioredID(Change::BANNER, id, bannerId); }
int32_t WarEntity::GetPrioredParentId() const { return changes().GetPrioredID(Change::PARENT_WAR, id, parentWarId); }
int32_t WarEntity::GetPrioredMaterialParentWarId() const {
    return changes().GetPrioredID(Change::MATERIAL_PARENT_WAR, id, materialParentWarId);
}
std::string WarEntity::GetPrioredName() const { return changes().GetPrioredStr(Change::NAME, id, name); }
std::string WarEntity::GetPrioredLongName() const { return changes().GetPrioredStr(Change::LONG_NAME, id, longName); }
// No column holds a base map, so without a row in force the answer is 0.
int32_t WarEntity::GetBaseMap() const { return changes().GetPrioredID(Change::BASE_MAP_ID, id, 0); }

WarEntity::Points WarEntity::GetPrioredCoordinates() const {
    auto change = changes().GetPrioredEntity(Change::COORDINATES, id);
    return JsonManager::DeserializeMultiArray<float>(change ? Value(change->overwriteStr) : coordinates);
}

bool WarEntity::IsPurchasedByRarePrism() const {
    // Asked first, as it spares other wars the walk over all quests.
    if (!IsShop()) return false;
    auto& played = table<UserQuestMaster>();
    return std::ranges::any_of(QuestTree::Instance().mfGetQuestInfoListP(), [&](auto& node) {
        // A quest that the player has no row for doesn't count; one purchased quest of the war is
        // enough.
        auto row = node->GetWarID() == id ? played.getEntityFromId(userId(), node->GetQuestID()) : nullptr;
        return row && row->HasStatus(UserQuestEntity::StatusFlag::PURCHASED_RARE_PRI);
    });
}

// ---- all wars
template<class Test> static Ref<WarEntity> first(const WarMaster& table, Test test) {
    // Of several matching wars the first in table order is returned.
    for (auto& war : table.rows()) {
        if (test(war)) return &war;
    }
    return {};
}

Ref<WarEntity> WarMaster::getByLastQuestId(int32_t questId) const {
    // Expects an id above 0, like getByEventId: wars without a last quest may hold 0 too, and 0
    // would find one of them.
    return first(*this, [&](auto& war) { return war.lastQuestId == questId; });
}
Ref<WarEntity> WarMaster::getByEventId(int32_t eventId) const {
    return first(*this, [&](auto& war) { return war.eventId == eventId; });
}
int32_t WarMaster::getEventID(int32_t warId) {
    auto war = table<WarMaster>().getEntityFromId(warId);
    return war ? war->eventId : -1;
}

List<Ref<WarEntity>> WarMaster::getPrioredWarEntsWithIds(List<int32_t>& ids) const {
    List<Ref<WarEntity>> wars;
    auto& found = wars.own();
    for (auto& war : rows()) {
        auto id = std::ranges::find(ids.own(), war.id);
        if (id == ids.own().end()) continue;
        // Each war takes out one id. With ids 5, 9, 5 and a table of wars 5 and 7, war 5 is
        // returned and 9, 5 are left.
        ids.own().erase(id);
        found.push_back(&war);
    }
    // Stable, so wars of equal priority stay in table order.
    std::ranges::stable_sort(found, std::greater(), [](auto& war) { return war->priority; });
    return wars;
}

static bool isLeftToClear(const WarEntity& war) {
    return war.lastQuestId > 0 && !CondType::IsQuestClear(war.lastQuestId);
}

List<int32_t> WarMaster::getClearWarIdList() const {
    List<int32_t> ids;
    ids.own();
    for (auto& war : rows()) {
        // The last quest is tested here again, because a war without one also counts as not left
        // to clear.
        if (war.lastQuestId > 0 && !war.IsEvent() && !isLeftToClear(war)) ids.add(war.id);
    }
    return ids;
}

bool WarMaster::IsLastQuest(int32_t warId, int32_t questId) {
    auto war = table<WarMaster>().getByLastQuestId(questId);
    // False for the last quest of any war but the one that the constant names.
    return war && warId == war->id && warId == ConstantMaster::getValue("FES_WAR_ID");
}

bool WarMaster::IsClearAllMainScenario() const {
    // Wars without a last quest, such as plain folders, don't hold this back.
    return !first(*this, [](auto& war) { return isLeftToClear(war) && war.HasFlag(WarEntity::Flag::MAIN_SCENARIO); });
}
}
