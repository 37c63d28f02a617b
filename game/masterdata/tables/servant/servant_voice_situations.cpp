// Which voices fit a situation: the player's progress, the date, an ascension, an event.
#include "game/common/weight_rate.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/masterdata/tables/servant/servant_voice.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/net/network_manager.h"
#include "game/quest/quest_tree.h"
#include "game/userdata/random_limit_count_manager.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_quest.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>
#include <chrono>

namespace game {
using Cond = VoiceCondType::Type;
using Type = SvtVoiceType::Type;

// Picks the pieces of a voice set that suit a moment in the game, such as a visit to my room, a
// level up, an ascension or an event. The row methods walk scriptJson in order, test each piece's
// conds and return the infos of those that fit, so the order of the script is the order of the
// answer. Conditions shared by home and level ups are judged in IsAvailableHomeAndGrowth, to which
// isAvailableVoice and isAvailableMyRoomVoice pass what they don't handle themselves. The play
// conditions of a line are a separate matter, asked through mayPlay by some of the lists. The
// table methods at the end find the set for a servant and pass the question on to it.
static Cond kindOf(const ServantVoiceCond& cond) { return Cond(cond.condType); }
// A piece without conditions gets the enum's zero value, so that conds[0] is not read from an
// empty list.
static Cond firstKind(const SvtVoiceInfo& voice) { return voice.conds.isEmpty() ? Cond() : kindOf(*voice.conds[0]); }
static Ref<EventEntity> eventOf(int32_t id) { return table<EventMaster>().getEntityFromId(id); }

// Asks the play conditions of one line under the set's owner, by that line's label. A piece
// without lines, or an index past its last line, gets false before anything is looked up.
bool ServantVoiceEntity::mayPlay(const SvtVoiceInfo& voice, size_t line, int64_t userSvtId) const {
    return !voice.infos.isEmpty() && line < voice.infos.size() &&
           table<VoicePlayCondMaster>().isVoicePlay(id, voice.infos[line]->id, {}, userSvtId);
}

// ---- single conditions
bool ServantVoiceEntity::isEventEndState(int32_t eventId, int64_t time) {
    // The end second itself counts as ended: with endedAt 1000 the event runs at 999 and is over
    // at 1000. An unknown event is not ended, so EVENT_NOEND holds for it in isAvailableVoice.
    auto event = eventOf(eventId);
    return event && time >= event->endedAt;
}
// A quest without a row for the player counts as not cleared, so NOT_QUEST_CLEAR holds for it.
bool ServantVoiceEntity::isQuestClearState(int32_t questId) {
    auto row = table<UserQuestMaster>().getEntityFromId(userId(), questId);
    return row && row->getClearNum() > 0;
}
// Only month and day are compared. A birthday of 0 or less means that none is set and never
// matches, and one on 29 February matches in leap years only.
static bool isBirthday() {
    auto birthday = UserGameMaster::getSelfUserGame()->birthDay;
    if (birthday <= 0) return false;
    auto dayOf = [](NetworkManager::Date date) {
        return std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(date));
    };
    auto born = dayOf(NetworkManager::getDateTime(birthday)), today = dayOf(NetworkManager::getLocalDateTime());
    return born.month() == today.month() && born.day() == today.day();
}
// The condition's value plays no part: one enabled quest event with the voice flag is enough for
// every EVENT condition.
static bool isVoicedEventOpen() {
    return std::ranges::any_of(
        table<EventMaster>().GetEnableEntityList(int32_t(GameEventType::TYPE::EVENT_QUEST), true), [](auto& event) {
            return table<EventDetailMaster>().HasFlag(event->id, EventDetailEntity::Flag::EVENT_VOICE_PLAY);
        });
}
static bool ownsAnother(int32_t svtId) { // visitors don't count
    return std::ranges::any_of(table<UserServantMaster>().getAllList(),
                               [&](auto& row) { return row->svtId == svtId && !row->IsEventJoin(); });
}
// Judges a single condition; the callers require all conditions of a piece. A kind that is not
// listed here is false, so one such condition rules out the whole piece. A new kind has to be
// added here, or in the caller's own switch, before pieces that carry it can be heard.
bool ServantVoiceEntity::IsAvailableHomeAndGrowth(const ServantVoiceCond& cond, const UserServantEntity& owned,
                                                  int32_t rankWithVoice, int32_t rankNow,
                                                  bool isBeforeFriendship) const {
    auto value = cond.value;
    switch (kindOf(cond)) {
    case Cond::BIRTH_DAY: return isBirthday();
    case Cond::EVENT: return isVoicedEventOpen();
    // With voices at ranks 1, 3 and 5 and a friendship of 4, rankWithVoice is 3. Normally just the
    // piece for 3 fits, so a newer voice takes the place of the older ones; with
    // isBeforeFriendship the pieces for 1 and 3 both fit.
    case Cond::FRIENDSHIP: return isBeforeFriendship ? rankWithVoice >= value : rankWithVoice == value;
    case Cond::SVT_GET: return ownsAnother(value);
    case Cond::SVT_GROUP:
        // The servant itself is left out, so its own copies can't fulfil the condition: another
        // member of the group must be owned.
        return std::ranges::any_of(table<ServantGroupMaster>().getEntityListById(value), [&](auto member) {
            return member->svtId != owned.svtId && ownsAnother(member->svtId);
        });
    case Cond::QUEST_CLEAR: return isQuestClearState(value);
    case Cond::NOT_QUEST_CLEAR: return !isQuestClearState(value);
    case Cond::LIMIT_COUNT: return owned.limitCount == value;
    case Cond::LIMIT_COUNT_ABOVE: return owned.limitCount >= value;
    case Cond::FRIENDSHIP_ABOVE: return rankNow >= value;
    case Cond::FRIENDSHIP_BELOW: return rankNow <= value;
    case Cond::ISNEW_WAR: return !QuestTree::Instance().IsWarNew(value);
    default: return false;
    }
}
// Looks through every condition of every piece in the set and doesn't ask whether the piece may
// play. Without a voice up to rankNow it gives -1, which equals no rank, so no FRIENDSHIP
// condition holds by accident.
int32_t ServantVoiceEntity::FriendShipRankWithVoice(int32_t rankNow) const {
    int32_t highest = -1;
    for (auto& voice : orEmpty(scriptJson)) {
        for (auto& cond : orEmpty(voice->conds)) {
            if (kindOf(*cond) == Cond::FRIENDSHIP && cond->value <= rankNow) highest = std::max(highest, cond->value);
        }
    }
    return highest;
}
bool ServantVoiceEntity::isAvailableVoice(const SvtVoiceInfo& voice, const Ref<UserServantEntity>& owned) const {
    // all_of is true for an empty list, so without this test a piece with no conditions would fit
    // every level up.
    if (!owned || voice.conds.isEmpty()) return false;
    auto rankNow = owned->getFriendshipRank(), rankWithVoice = FriendShipRankWithVoice(rankNow);
    return std::ranges::all_of(voice.conds, [&](auto& cond) {
        auto value = cond->value;
        switch (kindOf(*cond)) {
        // This only marks the piece as one for level ups; its other conditions decide.
        case Cond::LEVEL_UP: return true;
        // Without these cases the shared function would accept LIMIT_COUNT and LIMIT_COUNT_ABOVE
        // whenever the stage fits, and an ascension's voice could be drawn at a level up.
        case Cond::LIMIT_COUNT: // these belong to ascensions
        case Cond::LIMIT_COUNT_COMMON:
        case Cond::LIMIT_COUNT_ABOVE: return false;
        case Cond::EVENT_END: return isEventEndState(value, serverTime());
        case Cond::EVENT_NOEND: return !isEventEndState(value, serverTime());
        case Cond::LEVEL_UP_LIMIT_COUNT: return owned->limitCount == value;
        case Cond::LEVEL_UP_LIMIT_COUNT_ABOVE: return owned->limitCount >= value;
        case Cond::LEVEL_UP_LIMIT_COUNT_BELOW: return owned->limitCount <= value;
        // The false keeps to the voice of the highest friendship rank reached, not those of lower
        // ranks.
        default: return IsAvailableHomeAndGrowth(*cond, *owned, rankWithVoice, rankNow, false);
        }
    });
}
bool ServantVoiceEntity::isAvailableMyRoomVoice(const SvtVoiceInfo& voice, int32_t imageLimitCount,
                                                bool isBeforeFriendship) const {
    // Progress is measured on the player's favourite servant, not on the set's owner. A piece with
    // conditions therefore needs the favourite's row to exist.
    auto favourite = table<UserServantMaster>().getEntityFromId(UserGameMaster::getSelfUserGame()->favoriteUserSvtId);
    if (voice.conds.isEmpty()) return false;
    auto rankNow = favourite->getFriendshipRank(), rankWithVoice = FriendShipRankWithVoice(rankNow);
    return std::ranges::all_of(voice.conds, [&](auto& cond) {
        // Value 0 fits every look, a positive one just that look, and a negative one none. For
        // imageLimitCount 11, values 0 and 11 pass and 12 fails.
        return kindOf(*cond) == Cond::COSTUME
                   ? cond->value == 0 || (cond->value > 0 && cond->value == imageLimitCount)
                   : IsAvailableHomeAndGrowth(*cond, *favourite, rankWithVoice, rankNow, isBeforeFriendship);
    });
}

// ---- lists by kind of condition
VoiceList ServantVoiceEntity::getVoiceList(Type type, Cond condType) const {
    VoiceList list;
    if (!isOf(type)) return list;
    // Only the first condition counts here, so a piece with condType in second place is not found.
    // The overload with a value looks at all places.
    for (auto& voice : orEmpty(scriptJson)) {
        if (firstKind(*voice) == condType) list.push_back(voice->infos);
    }
    return list;
}
// Walks all conditions of each piece and adds the piece once for each one that matches, so a piece
// with two matches appears twice.
VoiceList ServantVoiceEntity::getVoiceList(Type type, Cond condType, int32_t condValue) const {
    VoiceList list;
    if (!isOf(type)) return list;
    for (auto& voice : orEmpty(scriptJson)) {
        for (size_t i = 0; voice->conds && i < voice->conds.size(); ++i) {
            auto& cond = *voice->conds[i];
            if (kindOf(cond) != condType) continue;
            // For other kinds condValue is ignored and the kind alone decides.
            bool isExact = isOneOf(condType, {Cond::FRIENDSHIP, Cond::LIMIT_COUNT, Cond::COSTUME});
            if (isExact && cond.value != condValue) continue;
            if (condType == Cond::FRIENDSHIP && !mayPlay(*voice, i)) continue;
            list.push_back(voice->infos);
        }
    }
    return list;
}
VoiceList ServantVoiceEntity::getSpecificLimitCntUpVoiceList(int32_t limitCount) const {
    return getVoiceList(Type::GROETH, Cond::LIMIT_COUNT, limitCount);
}
// Goes through the search by first condition, so LIMIT_COUNT_COMMON must lead the piece's
// conditions.
VoiceList ServantVoiceEntity::getLimitCntUpVoiceList() const {
    return getVoiceList(Type::GROETH, Cond::LIMIT_COUNT_COMMON);
}
VoiceList ServantVoiceEntity::getCostumeGetVoiceList(int32_t costumeId) const {
    return getVoiceList(Type::GROETH, Cond::COSTUME, costumeId);
}
// Matches the exact rank and asks the play conditions too. An empty list thus means that this rank
// has nothing to hear, which isOpenByServantFriendShip relies on.
VoiceList ServantVoiceEntity::getRankUpFriendShip(int32_t friendShipRank) const {
    return getVoiceList(Type::HOME, Cond::FRIENDSHIP, friendShipRank);
}

// The last ascension has voices for friends and for others; a friend hears both in turn.
VoiceList ServantVoiceEntity::getCntStopVoiceList(int32_t display, bool isPlayVoice) const {
    if (!isOf(Type::GROETH)) return {};
    std::vector<Ref<SvtVoiceInfo>> voices;
    for (auto& voice : orEmpty(scriptJson)) {
        if (firstKind(*voice) == Cond::COUNT_STOP) voices.push_back(voice);
    }
    // The last FRIENDSHIP_ABOVE found sets the rank. A piece with a single condition has no
    // friendship bound and ends the search; if no bound was found by then, friendRank stays 0 and
    // friendship is ignored.
    int32_t friendRank = 0; // from which on a friend's voice plays
    for (auto& voice : voices) {
        if (voice->conds.size() == 1) break;
        auto above = std::ranges::find(voice->conds, Cond::FRIENDSHIP_ABOVE, [](auto& cond) { return kindOf(*cond); });
        if (above != voice->conds.end()) friendRank = (*above)->value;
    }
    // While rank is -1 the first piece alone is returned, so the script must put the piece for
    // others before the friend's. Take A with FRIENDSHIP_BELOW 4 and B with FRIENDSHIP_ABOVE 5,
    // which makes friendRank 5. At friendship 3 rank stays -1 and A plays. At 7 rank is 7 and B
    // plays, or rank is set to 4 and A plays when it is the normal voice's turn.
    int32_t rank = -1;
    auto reached = table<UserServantCollectionMaster>().getEntityFromId(userId(), id)->getFriendShipRank();
    if (friendRank >= 1 && reached >= friendRank) {
        rank = reached;
        auto screen = ServantLimitUpVoiceCache::Type(display);
        // With NONE there are no turns, and a friend gets the friend's voice each time.
        if (screen != ServantLimitUpVoiceCache::Type::NONE) {
            // The turn is read before it is updated, so the answer rests on what earlier plays
            // left. Callers that only want to know the voice pass isPlayVoice as false, and the
            // turn is not used up.
            if (ServantLimitUpVoiceCache::IsLimitUpVoiceNormal(screen, id)) rank = friendRank - 1;
            if (isPlayVoice) ServantLimitUpVoiceCache::UpdateLimitUpVoice(screen, id);
        }
    }
    VoiceList list;
    for (auto& voice : voices) {
        // This also ends the list at a piece with a single condition, which is added whatever the
        // rank.
        if (rank == -1 || voice->conds.size() == 1) {
            list.push_back(voice->infos);
            break;
        }
        // One fitting bound is enough, and both bounds include their own value. COUNT_STOP itself
        // matches neither test, so it can't let a piece in alone.
        if (std::ranges::any_of(voice->conds, [&](auto& cond) {
                return (kindOf(*cond) == Cond::FRIENDSHIP_ABOVE && cond->value <= rank) ||
                       (kindOf(*cond) == Cond::FRIENDSHIP_BELOW && cond->value >= rank);
            }))
            list.push_back(voice->infos);
    }
    return list;
}

// ---- my room and level ups
VoiceList ServantVoiceEntity::getMyRoomVoiceList(int32_t imageLimitCount) const {
    VoiceList list;
    if (!isOf(Type::HOME)) return list;
    for (auto& voice : orEmpty(scriptJson)) {
        // Pieces without conditions are let in here, because isAvailableMyRoomVoice turns them
        // away. The play conditions are asked of the first line only.
        if (mayPlay(*voice) && (voice->conds.isEmpty() || isAvailableMyRoomVoice(*voice, imageLimitCount, false)))
            list.push_back(voice->infos);
    }
    return list;
}
VoiceList ServantVoiceEntity::getMyRoomFriendShipVoiceList(int32_t friendShipRank) const {
    VoiceList list;
    if (!isOf(Type::HOME)) return list;
    for (auto& voice : orEmpty(scriptJson)) {
        for (size_t i = 0; voice->conds && i < voice->conds.size(); ++i) {
            // The true keeps voices of lower ranks open: at friendship 7 with a voice there, the
            // piece for rank 3 would otherwise fail its own FRIENDSHIP condition. The look is
            // given as 0, so a piece that also asks for a positive COSTUME value is left out.
            if (kindOf(*voice->conds[i]) == Cond::FRIENDSHIP && voice->conds[i]->value == friendShipRank &&
                mayPlay(*voice, i) && isAvailableMyRoomVoice(*voice, 0, true))
                list.push_back(voice->infos);
        }
    }
    return list;
}
VoiceLines ServantVoiceEntity::lotteryLevelUpVoice(const Ref<UserServantEntity>& owned,
                                                   const std::string& voiceId) const {
    if (!owned || !isOf(Type::GROETH)) return {};
    WeightRate<VoiceLines> candidates;
    for (auto& voice : orEmpty(scriptJson)) {
        // Both tests below read the first line, so a piece without lines must be skipped first.
        if (voice->infos.isEmpty()) continue;
        // A wanted label wins over the draw and is not asked for its conditions. If no piece
        // starts with it, the draw goes on as if none had been named.
        if (!voiceId.empty() && voice->infos[0]->id == voiceId) return voice->infos;
        // Equal weights give each fitting piece the same chance.
        if (mayPlay(*voice, 0, owned->id) && isAvailableVoice(*voice, owned)) candidates.setWeight(1, voice->infos);
    }
    return candidates.checkWeight() ? candidates.getData(engine::randomRange(0, candidates.getTotalWeight()))
                                    : orEmpty(VoiceLines());
}

// ---- events, missions and shops
VoiceList ServantVoiceEntity::getBoxGachaVoiceList() const {
    VoiceList list;
    for (auto& voice : orEmpty(scriptJson)) {
        if (voice->conds.isEmpty()) list.push_back(voice->infos);
        for (auto& cond : orEmpty(voice->conds)) {
            auto event = eventOf(cond->value);
            // Here finishedAt counts, not endedAt, and the three kinds are treated alike. With
            // endedAt 100 and finishedAt 200, an EVENT_NOEND piece is still listed at 150, while
            // getEventRewardVoiceList has dropped it by then.
            if (event && event->finishedAt >= serverTime() &&
                isOneOf(kindOf(*cond), {Cond::EVENT_END, Cond::EVENT_NOEND, Cond::EVENT_PERIOD}))
                list.push_back(voice->infos);
        }
    }
    return list;
}
// Whether a condition on an event's time holds: the event runs, is over, or either.
static bool fitsTime(const ServantVoiceCond& cond, const EventEntity& event) {
    auto kind = kindOf(cond);
    // With endedAt 100, EVENT_NOEND holds at 99 and EVENT_END at 100, never both at once. The
    // start is not looked at, so an event still to come counts as not ended. Any other kind is
    // false.
    return kind == Cond::EVENT_PERIOD || kind == (serverTime() >= event.endedAt ? Cond::EVENT_END : Cond::EVENT_NOEND);
}
// One fitting condition is enough, and each further one adds the piece again. Pieces without
// conditions always fit, and conditions whose event is unknown are passed over.
VoiceList ServantVoiceEntity::getEventRewardVoiceList() const {
    VoiceList list;
    for (auto& voice : orEmpty(scriptJson)) {
        if (voice->conds.isEmpty()) list.push_back(voice->infos);
        for (auto& cond : orEmpty(voice->conds)) {
            auto event = eventOf(cond->value);
            if (event && fitsTime(*cond, *event)) list.push_back(voice->infos);
        }
    }
    return list;
}
VoiceList ServantVoiceEntity::getEventMissionActionVoiceList() const {
    VoiceList list;
    for (auto& voice : orEmpty(scriptJson)) {
        for (auto& cond : orEmpty(voice->conds)) {
            // The value is not compared, so pieces for the missions of all events in the set are
            // listed.
            if (kindOf(*cond) == Cond::EVENT_MISSION_ACTION) list.push_back(voice->infos);
        }
    }
    return list;
}
VoiceList ServantVoiceEntity::getMasterMissionActionVoiceList() const {
    VoiceList list;
    for (auto& voice : orEmpty(scriptJson)) {
        // Starts anew for each piece. With X as some other kind, MASTER_MISSION then X passes,
        // since X is not first, but X then MASTER_MISSION fails at once. Quest conditions must
        // hold in any place.
        bool isFirst = true;
        if (!voice->conds.isEmpty() && std::ranges::all_of(voice->conds, [&](auto& cond) {
                bool isPassedOver = !std::exchange(isFirst, false); // other kinds count only at the start
                switch (kindOf(*cond)) {
                case Cond::MASTER_MISSION: return true;
                case Cond::QUEST_CLEAR: return isQuestClearState(cond->value);
                case Cond::NOT_QUEST_CLEAR: return !isQuestClearState(cond->value);
                default: return isPassedOver;
                }
            }))
            list.push_back(voice->infos);
    }
    return list;
}
// Each condition must name this very event. Take event 7 while it runs: a piece with just
// EVENT_NOEND 7 is a welcome, and fails as a purchase because nothing sets isPurchase. With
// EVENT_SHOP_PURCHASE 7 added it becomes a purchase voice, and fails as a welcome because that
// kind is no date condition.
VoiceList ServantVoiceEntity::getEventShopVoiceList(bool isEventDateCondOnly, int32_t eventId,
                                                    Cond checkCondType) const {
    VoiceList list;
    auto event = eventOf(eventId);
    for (auto& voice : orEmpty(scriptJson)) {
        if (!event || voice->conds.isEmpty()) continue;
        bool isPurchase = false;
        bool isCandidate = std::ranges::all_of(voice->conds, [&](auto& cond) {
            bool isAsked = !isEventDateCondOnly && kindOf(*cond) == checkCondType;
            // all_of may stop before it reaches the asked kind, but only after a failure, and then
            // isCandidate is false anyway.
            isPurchase |= isAsked;
            return cond->value == eventId && (isAsked || fitsTime(*cond, *event));
        });
        if (isCandidate && (isEventDateCondOnly || isPurchase)) list.push_back(voice->infos);
    }
    return list;
}
// The kind passed here has no effect, because the first argument limits the search to date
// conditions.
VoiceList ServantVoiceEntity::getEventShopWelcomeVoiceList(int32_t eventId) const {
    return getEventShopVoiceList(true, eventId, Cond::EVENT_SHOP_PURCHASE);
}
VoiceList ServantVoiceEntity::getEventShopPurchaseVoiceList(int32_t eventId) const {
    return getEventShopVoiceList(false, eventId, Cond::EVENT_SHOP_PURCHASE);
}
VoiceList ServantVoiceEntity::getEventIndividualPurchaseVoiceList(int32_t eventId) const {
    return getEventShopVoiceList(false, eventId, Cond::SPACIFIC_SHOP_PURCHASE);
}
// The label must match in full, prefix included, but may be that of any line in the piece. The
// whole piece comes back, from its first line.
static VoiceLines withLine(const VoiceList& voices, std::string_view id) {
    for (auto& lines : voices) {
        if (std::ranges::any_of(orEmpty(lines), [&](auto& line) { return line->id == id; })) return lines;
    }
    return {};
}
// Searches only what fits the present time, so a label whose event condition doesn't hold now
// finds nothing.
VoiceLines ServantVoiceEntity::getEventVoiceListByName(std::string_view id) const {
    return withLine(getEventRewardVoiceList(), id);
}
// Searches by kind alone; the quest conditions that getMasterMissionActionVoiceList tests are not
// asked here.
VoiceLines ServantVoiceEntity::getMstMissionVoiceListByName(std::string_view id) const {
    return withLine(getVoiceList(Type::MASTER_MISSION), id);
}

// ---- the table's questions
template<class Ask>
static VoiceList ask(const ServantVoiceMaster& table, Type type, int32_t svtId, int32_t limitCount, Ask question) {
    // Without a set the question is never put, so the questions can take the set by reference and
    // need no null test.
    auto set = table.getEntity(type, svtId, limitCount);
    return set ? question(*set) : VoiceList();
}
VoiceList ServantVoiceMaster::getSpecificLimitCntUpVoiceList(int32_t svtId, int32_t limitCount) const {
    return getSpecificLimitCntUpVoiceList(svtId, limitCount, limitCount);
}
// The first stage chooses the set and the second is the ascension asked about: with 0 and 2, the
// voices for ascension 2 are sought in the set used at stage 0.
VoiceList ServantVoiceMaster::getSpecificLimitCntUpVoiceList(int32_t svtId, int32_t limitCount,
                                                             int32_t limitCount2) const {
    return ask(*this, Type::GROETH, svtId, limitCount,
               [&](auto& set) { return set.getSpecificLimitCntUpVoiceList(limitCount2); });
}
VoiceList ServantVoiceMaster::getLimitCntUpVoiceList(int32_t svtId, int32_t limitCount) const {
    return ask(*this, Type::GROETH, svtId, limitCount, [](auto& set) { return set.getLimitCntUpVoiceList(); });
}
// The costume's id does both jobs: it chooses the set as a stage would, and it is the value that
// the COSTUME condition must equal.
VoiceList ServantVoiceMaster::getCostumeGetVoiceList(int32_t svtId, int32_t costumeId) const {
    return ask(*this, Type::GROETH, svtId, costumeId, [&](auto& set) { return set.getCostumeGetVoiceList(costumeId); });
}
VoiceList ServantVoiceMaster::getCntStopVoiceList(int32_t svtId, int32_t limitCount, int32_t display,
                                                  bool isPlayVoice) const {
    return ask(*this, Type::GROETH, svtId, limitCount,
               [&](auto& set) { return set.getCntStopVoiceList(display, isPlayVoice); });
}
VoiceList ServantVoiceMaster::getRankUpFriendShip(int32_t svtId, int32_t limitCount, int32_t friendShipRank) const {
    return ask(*this, Type::HOME, svtId, limitCount,
               [&](auto& set) { return set.getRankUpFriendShip(friendShipRank); });
}
bool ServantVoiceMaster::isOpenByServantFriendShip(int32_t svtId, int32_t limitCnt, int32_t oldFriendShipRank) {
    // The voices are those of the servant's present voice owner, while the friendship below is the
    // servant's own.
    auto set = table<ServantVoiceMaster>().getEntity(Type::HOME, getSvtVoiceId(svtId), limitCnt);
    auto collected = table<UserServantCollectionMaster>().getEntityFromIdNull(userId(), svtId);
    if (!set || !collected) return false;
    // The old rank is left out and the present one included: from 3 to 5, ranks 4 and 5 are asked.
    // If the rank has not risen, the loop doesn't run and the answer is false.
    for (auto rank = oldFriendShipRank + 1; rank <= collected->friendshipRank; ++rank) {
        if (!set->getRankUpFriendShip(rank).empty()) return true;
    }
    return false;
}
}
