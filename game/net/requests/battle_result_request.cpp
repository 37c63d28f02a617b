/*
 * Packs the outcome of a battle into a form and can read the outcome back from it. beginRequest()
 * turns lists and dictionaries into JSON values, signs the main numbers, and puts nearly
 * everything into the one field "result". isWon() parses that same field again, so it depends on
 * the names used there and on the form having been filled.
 */
#include "game/net/requests/battle_result_request.h"
#include "game/masterdata/tables/servant/servant_comment.h"
#include "game/net/network_manager.h"
#include "game/net/wire/form.h"

namespace game {
using engine::List;
using engine::Value;

// For a part that travels as text inside the JSON: "voicePlayedList" is a string holding an array,
// while "usedTurnList" is an array itself.
static std::string json(const Value& value) {
    std::string text;
    engine::json::write(text, value);
    return text;
}
static Value numbers(const List<int32_t>& list) {
    auto all = Value::array();
    // A null list becomes an empty array, so the field is still a list for the server.
    if (list) {
        for (auto number : list) all.add(number);
    }
    return all;
}
static Value pairs(const BattleResultRequest::IntDict& dictionary) {
    auto all = Value::array();
    // Keys stay numbers this way, which a JSON object doesn't allow: {3: 1, 5: 2} becomes
    // [[3,1],[5,2]].
    for (auto& [key, value] : dictionary) all.add(Value::array({key, value}));
    return all;
}

void BattleResultRequest::beginRequest(int64_t battleId, int32_t battleResult, int32_t winResult,
                                       const std::string& scores, const std::string& action,
                                       const List<List<int32_t>>& voicePlayedArray, const List<int32_t>& aliveUniqueIds,
                                       const std::vector<RaidResult>& raidResult,
                                       const std::vector<SuperBossResult>& superBossResult, int32_t elapsedTurn,
                                       const List<int32_t>& usedTurnArray, int32_t recordType, const Value& recordJson,
                                       const Value& firstNpPlayList, const IntDict& usedEquipSkillDict,
                                       const IntDict& svtCommonFlagDict) {
    auto raids = Value::array(), bosses = Value::array(), voices = Value::array();
    for (auto& [uniqueId, day, addDamage] : raidResult)
        raids.add(Value::dictionary({{"uniqueId", uniqueId}, {"day", day}, {"addDamage", addDamage}}));
    for (auto& [uniqueId, superBossId, addDamage] : superBossResult) {
        bosses.add(Value::dictionary({{"uniqueId", uniqueId}, {"superBossId", superBossId}, {"addDamage", addDamage}}));
    }
    if (voicePlayedArray) {
        for (auto& pair : voicePlayedArray) voices.add(numbers(pair));
    }

    // Signed by itself too, so that a result cannot be moved to another battle.
    std::string signedText = std::to_string(NetworkManager::UserId());
    // The order and the colons are part of what is signed. User 1234 with battle 50, result 1, win
    // result 0, 12 turns and record type 1 gives "1234:50:1:0:12:1". The casts give the list a
    // single element type, without which it wouldn't compile.
    for (int64_t part :
         {battleId, int64_t(battleResult), int64_t(winResult), int64_t(elapsedTurn), int64_t(recordType)})
        signedText += ":" + std::to_string(part);

    // The damage to raids and super bosses is sent twice, as fields of their own and again inside
    // "result".
    addField("raidResult", raids);
    addField("superBossResult", bosses);
    addField("result", Value::dictionary({
                           {"battleId", battleId},
                           {"battleResult", battleResult},
                           {"winResult", winResult},
                           {"scores", scores},
                           {"action", action},
                           {"raidResult", raids},
                           {"superBossResult", bosses},
                           {"elapsedTurn", elapsedTurn},
                           {"recordType", recordType},
                           {"recordValueJson", recordJson},
                           {"tdPlayed", firstNpPlayList},
                           {"usedEquipSkillList", pairs(usedEquipSkillDict)},
                           {"svtCommonFlagList", pairs(svtCommonFlagDict)},
                           {"aliveUniqueIds", numbers(aliveUniqueIds)},
                           {"battleStatus", wire::sign(signedText, NetworkManager::secretKey())},
                           {"voicePlayedList", json(voices)},
                           {"usedTurnList", numbers(usedTurnArray)},
                       }));
    send();
}

bool BattleResultRequest::isWon() const {
    // A missing field, a report that isn't a dictionary or a "battleResult" that isn't an integer
    // counts as not won; 1 is the value for a victory.
    auto report = texts_.find("result");
    auto result = report ? engine::json::parse(*report) : Value();
    auto end = result.isDictionary() ? result.find("battleResult") : nullptr;
    return end && end->kind() == Value::Int && end->asInt() == 1;
}
void BattleResultRequest::requestCompleted(const ResponseList& responses) {
    ServantCommentManager::UpdateChapter(); // the battle may have ended a war
    JsonRequest::requestCompleted(responses);
}
}
