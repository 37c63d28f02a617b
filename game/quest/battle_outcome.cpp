/*
 * Turns the text of a battle's reply into a QuestEndResult and keeps the list of shown boss
 * defeats as text. The REFLECT lines give the records the names by which JsonManager fills them.
 * readOutcome() hands it one field at a time, while EventRaidDefeatedEffectInfo splits its own
 * short format by hand.
 */
#include "game/quest/battle_outcome.h"
#include "engine/core/log.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/script.h"
#include "game/userdata/user_event.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
REFLECT(QuestRewardInfo, type, objectId, num, isNew, isGetEffect, userSvtId, limitCount, isSkipSvtDetail)
REFLECT(EventPointWinReward, id, winGroup1, giftId)
REFLECT(EventRaceBoostInfo, termId, groupId, addPoint, questId, itemId)
REFLECT(CostumeReleaseAnnounce, svtId, costumeId)
REFLECT(WarClearReward, giftId, title, message)
REFLECT(EventTowerReward, eventId, towerId, floor, giftId, iconId, bgId, effectId, svtId, limitCount, bgmId, voiceIds)
REFLECT(EventConquestInfo, type, objectId, rewardNum, getNum, productNum, productAdd)
REFLECT(QuestEndResult, eventId, oldUserSvt, oldUserQuest, oldUserSvtCollection, rewardInfos,
        resultQuestPhaseRewardInfos, eventPointWinReward, raceResult, costumeReleaseAnnounce, costumeGetAnnounce,
        eventTowerReward, resultEventTowerRewardInfos, resultBoostItemRewardInfos, resultEventBoardGameTokenRewardInfos,
        warClearReward, resultDispFlag, oldUserEventSuperBoss, eventActivityPointAddFlag, eventConquestInfos)

void readOutcome(QuestEndResult& result, const std::string& reply) {
    // Parsed outside the try below, so a text that can't be parsed fails for the caller.
    auto told = engine::json::parse(reply);
    for (auto& [key, value] : told.members()) {
        // A null field is passed over, and the record keeps what it held before.
        if (!value) continue;
        try {
            // Each field goes in as a dictionary of its own, so an exception ends this field alone
            // and the loop goes on.
            JsonManager::CreateByDictInside(result, Value::dictionary({{key, value}}));
        } catch (const std::exception& damaged) {
            log::warn("a battle's " + std::string(key) + " can't be read: " + damaged.what());
        }
    }
}

EventRaidDefeatedEffectInfo::EventRaidDefeatedEffectInfo(const std::string& text) {
    for (auto& event : script::split(text, ';')) {
        auto parts = script::split(event, ':');
        auto eventId = script::readNumber(parts[0]);
        if (!eventId) continue;
        std::vector<int32_t> days;
        if (parts.size() > 1) {
            for (auto& piece : script::split(parts[1], ',')) {
                if (auto day = script::readNumber(piece)) days.push_back(*day);
            }
        }
        // An event without readable days is still entered, with an empty list.
        playedEffectList.set(*eventId, std::move(days));
    }
}
std::string EventRaidDefeatedEffectInfo::ConvertToStringData() const {
    std::string text;
    for (auto& [eventId, days] : playedEffectList) {
        // An event without days is written with nothing after the colon, such as "82:;".
        text += std::to_string(eventId) + ":";
        for (size_t i = 0; i < days.size(); ++i) text += (i > 0 ? "," : "") + std::to_string(days[i]);
        text += ";";
    }
    return text;
}
}
