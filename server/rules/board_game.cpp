/*
 * Moves a player's piece round an event's ring of squares and keeps the flag that says whether he
 * may throw again. Square and flag live in his "userEvent" row, and both are written in one place,
 * stand, which works the flag out from the quests still waiting on the square. A throw goes
 * through movePiece, a won quest through settleSquare, which reads the player's clears and so has
 * to run once the victory is recorded. Tokens are kept apart from this, in
 * "userEventBoardGameToken".
 */
#include "server/rules/board_game.h"
#include "server/rules/gifts.h"

namespace server {
namespace {
constexpr int64_t releasedBySquare = 116, mayThrow = 128;
enum Cell : int64_t { HoldsBack = 1, SendsOn = 2 };

// A quest without any such release row counts as on the board, since all_of holds for an empty
// list.
bool isOnBoard(const Call& call, int64_t questId) { // those of the next board wait for it
    constexpr int64_t questClear = 1;
    auto before = call.master.all("mstQuestRelease", {{"questId", questId}, {"type", questClear}});
    return std::ranges::all_of(before, [&](auto& row) { return call.hasCleared(row["targetId"]); });
}
bool hasQuest(const Call& call, int64_t eventId, int64_t square) {
    auto quests =
        call.master.all("mstQuestRelease", {{"type", releasedBySquare}, {"targetId", eventId}, {"value", square}});
    return std::ranges::any_of(
        quests, [&](auto& row) { return isOnBoard(call, row["questId"]) && !call.hasCleared(row["questId"]); });
}
void stand(Call& call, int64_t eventId, int64_t square) {
    auto event = call.player.edit("userEvent", {eventId});
    event.set("value", square);
    // Only the one bit changes, the rest of the flag stays as it was. An uncleared quest on the
    // square takes the bit away, a square without one gives it back.
    event.set("flag", hasQuest(call, eventId, square) ? event["flag"] & ~mayThrow : event["flag"] | mayThrow);
    event.set("updatedAt", call.now);
}
}

void movePiece(Call& call, int64_t eventId, int64_t steps) {
    auto cells = call.master.all("mstEventBoardGameCell", {{"eventId", eventId}});
    auto event = call.player.find("userEvent", {eventId});
    // A value below 1 means that the piece hasn't entered the board yet, so the first throw needs
    // no flag.
    call.need(event["value"] < 1 || event["flag"] & mayThrow, "請先完成這一格的關卡");
    auto square = std::max<int64_t>(event["value"], 1);
    for (; steps > 0 && !cells.empty(); --steps) {
        // The ring closes here: with 20 cells, square 20 gives 20 % 20 + 1 = 1, and square 7 gives
        // 8.
        square = square % int64_t(cells.size()) + 1;
        auto cell = call.master.find("mstEventBoardGameCell", {{"eventId", eventId}, {"cellId", square}});
        // The piece stays on this square and the steps that are left are lost. Other squares with
        // a quest are passed over, and bind him only when the throw ends there.
        if (cell["cellType"] == HoldsBack && hasQuest(call, eventId, square)) break;
    }
    stand(call, eventId, square);
}
Value giveTokens(Call& call, int64_t questId, bool isLaterRound) {
    constexpr int64_t firstToken = 80285000; // a gift names the piece by its number from here on
    auto tokens = Value::array();
    auto add = [&](const Row& token, int64_t num) {
        call.player.edit("userEventBoardGameToken", {token["eventId"], token["tokenId"]}).add("num", num);
        tokens.add(Value::dictionary({{"type", int64_t(gift::EVENT_BOARD_GAME_TOKEN)},
                                      {"objectId", firstToken + token["tokenId"]},
                                      {"num", num}}));
    };
    if (isLaterRound) {
        if (!call.master.find("mstQuestRelease", {{"questId", questId}, {"type", releasedBySquare}})) return tokens;
        for (auto& token : call.master.rows("mstEventBoardGameToken")) {
            // Only a token he holds none of will do, and the first one in the table's order is
            // given, one piece for each call.
            if (call.player.find("userEventBoardGameToken", {token["eventId"], token["tokenId"]})["num"] > 0) continue;
            add(token, 1);
            break;
        }
        return tokens;
    }
    auto reward = call.master.find("mstEventBoardGameTokenReward", {{"questId", questId}});
    // A gift with objectId 80285003 means the token with tokenId 3, in the number that the gift
    // names.
    for (auto& gift : call.master.all("mstGift", {{"id", reward["giftId"]}, {"type", gift::EVENT_BOARD_GAME_TOKEN}}))
        add(call.master.find("mstEventBoardGameToken", {{"tokenId", gift["objectId"] - firstToken}}), gift["num"]);
    return tokens;
}
void movePieces(Call& call) {
    for (auto& piece : call.player.all("userEventBoardGameToken")) {
        auto id = piece["tokenId"], num = piece["num"];
        auto there = call.master.find("mstEventBoardGameToken", {{"tokenId", id}})["eventId"];
        // The piece stays when no event knows its token, or when its own event still does.
        if (!there || call.master.find("mstEventBoardGameToken", {{"eventId", piece["eventId"]}, {"tokenId", id}}))
            continue;
        call.player.remove("userEventBoardGameToken", {piece["eventId"], id});
        // Added and not set, so that pieces he already holds at the new event aren't lost.
        call.player.edit("userEventBoardGameToken", {there, id}).add("num", num);
    }
}
void settleSquare(Call& call, int64_t questId) {
    auto release = call.master.find("mstQuestRelease", {{"questId", questId}, {"type", releasedBySquare}});
    if (!release) { // one that opens the next board may bring a quest to where he stands
        auto game = call.master.find("mstEventQuest", {{"questId", questId}})["eventId"];
        auto there = call.player.find("userEvent", {game})["value"];
        if (there > 0 && call.master.find("mstEventBoardGameCell", {{"eventId", game}})) stand(call, game, there);
        return;
    }
    auto eventId = release["targetId"], square = release["value"];
    // A quest of another square changes nothing for the piece.
    if (call.player.find("userEvent", {eventId})["value"] != square) return;
    auto cell = call.master.find("mstEventBoardGameCell", {{"eventId", eventId}, {"cellId", square}});
    // A square may hold several quests, and it sends the piece on only when none of them is left.
    bool isSent = cell["cellType"] == SendsOn && !hasQuest(call, eventId, square);
    // Even without a move the flag has to be worked out anew, and after one it follows the quests
    // of the square reached.
    stand(call, eventId, isSent ? cell["cellValue"] : square);
}
}
