/*
 * Holds the changed marks in a map for each player and writes it to the preferences whenever it
 * changes. keep and forget edit single entries, send turns them into one request for each pair of
 * box and mark, and the answer removes what was sent. sendLeftOver fills the map from the
 * preferences and then goes the same way.
 */
#include "game/cards/waiting_marks.h"
#include "engine/device/preferences.h"
#include "game/common/per_player.h"
#include "game/masterdata/data_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/card_status_sync_request.h"
#include "game/net/requests/command_code_status_sync_request.h"
#include <map>
#include <sstream>

namespace game {
using Mark = CardListViewItem::Mark;
namespace {
enum class Box : int32_t { MAIN, STORAGE, CODES };
struct MarkKey { // one for each card and mark
    Box box;
    Mark mark;
    int64_t ownedId;
    // Gives the map its order. Equal keys are one entry, so a later change to the same mark
    // replaces the earlier one.
    auto operator<=>(const MarkKey&) const = default;
};
struct Change {
    // Set when a request takes the entry. keep writes a new Change with false, so what the player
    // changes in the meantime isn't removed by the answer to the older request.
    bool isOn, isOnItsWay = false;
};
}
static auto& changes = perPlayer<std::map<MarkKey, Change>>();

static std::string fileKey() { return "WaitingMarks-" + std::to_string(userId()); }
static void store() {
    std::ostringstream text;
    // Four values for each entry. The enums are stored as numbers, so their order must stay.
    // isOnItsWay isn't stored: after a restart everything counts as unsent.
    for (auto& [key, change] : changes)
        text << int32_t(key.box) << ' ' << int32_t(key.mark) << ' ' << key.ownedId << ' ' << change.isOn << ' ';
    auto& preferences = engine::Preferences::plain();
    changes.empty() ? preferences.remove(fileKey()) : preferences.setText(fileKey(), text.str());
    preferences.save();
}

static MarkKey keyOf(const WaitingMarks::Card& card, Mark mark) {
    // Command codes have a box of their own and are never looked up in the storage.
    bool isStored = !card.isCommandCode && table<UserServantStorageMaster>().isOnList(card.ownedId);
    return {card.isCommandCode ? Box::CODES : isStored ? Box::STORAGE : Box::MAIN, mark, card.ownedId};
}
static bool isOwned(const MarkKey& key) { // it may have gone to the storage since, or come back
    if (key.box == Box::CODES) return table<UserCommandCodeMaster>().isEntityExistsFromId(key.ownedId);
    return table<UserServantMaster>().isEntityExistsFromId(key.ownedId) ||
           table<UserServantStorageMaster>().isOnList(key.ownedId);
}
void WaitingMarks::keep(const Card& card, Mark mark, bool isOn) {
    changes[keyOf(card, mark)] = {isOn};
    store();
}
void WaitingMarks::forget(const Card& card, Mark mark) {
    // erase returns 0 when there was no entry, and then nothing is written.
    if (changes.erase(keyOf(card, mark))) store();
}
void WaitingMarks::keep(const CardListViewItem& row, Mark mark) {
    bool isLock = mark == Mark::LOCK;
    Card card{row.OwnedId(), row.IsCommandCode()};
    if (isLock ? row.IsSwapLock() : row.IsSwapChoice())
        keep(card, mark, isLock ? row.IsDispLock() : row.IsDispChoice());
    else
        forget(card, mark);
}

void WaitingMarks::send(std::function<void(bool)> then) {
    struct Ids {
        List<int64_t> marked, revoked;
    };
    // The server refuses a whole request for one card that is gone.
    if (std::erase_if(changes, [](auto& entry) { return !isOwned(entry.first); })) store();
    std::map<std::pair<Box, Mark>, Ids> groups; // a request for each
    for (auto& [key, change] : changes) {
        // Tests and sets the flag in one step, so a second send doesn't repeat entries that are
        // already in a request.
        if (std::exchange(change.isOnItsWay, true)) continue;
        auto& ids = groups[{key.box, key.mark}];
        (change.isOn ? ids.marked : ids.revoked).add(key.ownedId);
    }
    // Also the case when everything that waits is already on its way.
    if (groups.empty()) {
        if (then) then(false);
        return;
    }
    // Shared by all the requests and set to their full number before the first one starts, so that
    // an early answer can't bring it to zero too soon.
    auto open = std::make_shared<size_t>(groups.size());
    for (auto& [group, ids] : groups) {
        auto [box, mark] = group;
        // A refusal was told, and there is nothing to say again.
        auto end = [open, then, group](const std::string&) {
            // Runs whatever the result was. Entries of this group that are no longer flagged were
            // changed since and stay for the next send.
            std::erase_if(changes, [&](auto& entry) {
                return entry.second.isOnItsWay && std::pair(entry.first.box, entry.first.mark) == group;
            });
            store();
            if (--*open == 0 && then) then(true);
        };
        bool isLock = mark == Mark::LOCK;
        if (box == Box::CODES)
            NetworkManager::getRequest<CommandCodeStatusSyncRequest>(end)->beginRequest(ids.marked, ids.revoked, isLock,
                                                                                        !isLock);
        else
            NetworkManager::getRequest<CardStatusSyncRequest>(end)->beginRequest(ids.marked, ids.revoked,
                                                                                 box == Box::STORAGE, isLock, !isLock);
    }
}

void WaitingMarks::sendLeftOver() {
    std::istringstream text(engine::Preferences::plain().getText(fileKey()));
    int32_t box = 0, mark = 0;
    int64_t id = 0;
    // Reading ends at the first value that fails, so an empty text adds nothing and a half-written
    // last entry is dropped.
    for (bool isOn = false; text >> box >> mark >> id >> isOn;) changes[{Box(box), Mark(mark), id}] = {isOn};
    send();
}
}
