#include "game/cards/waiting_marks.h"
#include "engine/device/preferences.h"
#include "game/common/per_player.h"
#include "game/common/signed_in.h"
#include "game/net/network_manager.h"
#include "game/net/requests/card_status_sync_request.h"
#include "game/net/requests/command_code_status_sync_request.h"
#include <map>
#include <sstream>

namespace game {
using Mark = CardListViewItem::Mark;
namespace {
struct MarkKey { // one for each card and mark
    bool isCommandCode;
    Mark mark;
    int64_t ownedId;
    auto operator<=>(const MarkKey&) const = default;
};
struct Change {
    bool isOn, isOnItsWay = false;
};
}
static auto& changes = perPlayer<std::map<MarkKey, Change>>();

static std::string fileKey() { return "WaitingMarks-" + std::to_string(userId()); }
static void store() {
    std::ostringstream text;
    for (auto& [key, change] : changes)
        text << key.isCommandCode << ' ' << int32_t(key.mark) << ' ' << key.ownedId << ' ' << change.isOn << ' ';
    auto& preferences = engine::Preferences::plain();
    changes.empty() ? preferences.remove(fileKey()) : preferences.setText(fileKey(), text.str());
    preferences.save();
}

void WaitingMarks::keep(const CardListViewItem& row, Mark mark) {
    bool isLock = mark == Mark::LOCK;
    MarkKey key{row.IsCommandCode(), mark, row.OwnedId()};
    if (isLock ? row.IsSwapLock() : row.IsSwapChoice())
        changes[key] = {isLock ? row.IsDispLock() : row.IsDispChoice()};
    else
        changes.erase(key);
    store();
}

void WaitingMarks::send(std::function<void(bool)> then) {
    auto isAnswered = std::make_shared<int32_t>(1); // and once more for the loop itself
    auto answer = [isAnswered, then](bool wasSent) {
        if (--*isAnswered == 0 && then) then(wasSent);
    };
    bool wasSent = false;
    for (bool isCommandCode : {false, true}) {
        for (auto mark : {Mark::LOCK, Mark::CHOICE}) {
            List<int64_t> marked, revoked;
            for (auto& [key, change] : changes) {
                if (key.isCommandCode != isCommandCode || key.mark != mark || change.isOnItsWay) continue;
                change.isOnItsWay = true;
                (change.isOn ? marked : revoked).add(key.ownedId);
            }
            if (marked.isEmpty() && revoked.isEmpty()) continue;
            wasSent = true;
            ++*isAnswered;
            // A refusal was told, and there is nothing to say again.
            auto end = [answer, isCommandCode, mark](const std::string&) {
                std::erase_if(changes, [&](auto& entry) {
                    return entry.second.isOnItsWay && entry.first.isCommandCode == isCommandCode &&
                           entry.first.mark == mark;
                });
                store();
                answer(true);
            };
            bool isLock = mark == Mark::LOCK;
            if (isCommandCode)
                NetworkManager::getRequest<CommandCodeStatusSyncRequest>(end)->beginRequest(marked, revoked, isLock,
                                                                                            !isLock);
            else
                NetworkManager::getRequest<CardStatusSyncRequest>(end)->beginRequest(marked, revoked, false, isLock,
                                                                                     !isLock);
        }
    }
    answer(wasSent);
}

void WaitingMarks::sendLeftOver() {
    std::istringstream text(engine::Preferences::plain().getText(fileKey()));
    int32_t mark = 0;
    MarkKey key{};
    for (bool isOn = false; text >> key.isCommandCode >> mark >> key.ownedId >> isOn;) {
        key.mark = Mark(mark);
        changes[key] = {isOn};
    }
    send();
}
}
