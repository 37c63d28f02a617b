/*
 * Saves the support leaders of one deck by class, the deck's name and the choice of main and event
 * deck. Leaders, name and choices that are not sent stay as they are. The two fix bits are
 * rewritten by every request.
 */
#include "server/rules/people.h"

namespace server {
ANSWERS(action::FollowerSetup) {
    auto deck = call.number("supportDeckId"), decks = call.master.constant("SUPPORT_DECK_MAX");
    call.need(deck >= 1 && deck <= decks, "支援編成錯誤");
    auto sent = call.json("followerData");
    if (sent.isArray()) {
        for (auto& entry : sent.items()) {
            Row slot(entry);
            auto servant = call.player.find("userSvt", {slot["userSvtId"]});
            auto equip = call.player.find("userSvt", {slot["userSvtEquipId"]});
            call.need(slot["classId"] >= 0 && slot["classId"] < 9, "支援編成錯誤");
            // An id of zero or less is allowed and empties the slot; only a positive id must
            // belong to the player.
            call.need(slot["userSvtId"] <= 0 || servant, "找不到夥伴");
            auto leader = call.player.edit("userSvtLeader", {slot["classId"], deck});
            leader.set("userSvtId", servant["id"]);
            leader.set("svtId", servant["svtId"]);
            auto worn = equip ? describeWorn(call.master, call.player.id(), equip["id"], equip) : Row();
            leader.set("equipTarget1", worn.whole());
        }
    }
    if (auto name = call.text("deckName"); !name.empty()) call.player.edit("userSupportDeck", {deck}).set("name", name);
    auto user = call.user();
    // Zero means no choice was sent. Others are pulled into range: with ten decks, 12 becomes 10.
    if (auto main = call.number("mainSupportDeckId"))
        user.set("mainSupportDeckId", std::clamp<int64_t>(main, 1, decks));
    if (auto event = call.number("eventSupportDeckId"))
        user.set("eventSupportDeckId", std::clamp<int64_t>(event, 1, decks));
    constexpr int64_t fixMain = 2048, fixEvent = 4096;
    // Both bits are cleared before the wanted ones are set, so flag 2049 becomes 1 when neither is
    // asked for.
    user.set("flag", (user["flag"] & ~(fixMain | fixEvent)) | (call.flag("fixMainSupportDeck") ? fixMain : 0) |
                         (call.flag("fixEventSupportDeck") ? fixEvent : 0));
    return {};
}
}
