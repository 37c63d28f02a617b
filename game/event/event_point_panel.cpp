/*
 * Lists what an event's points bring, marks the rewards already reached, and tells the player once
 * when some of them are replaced for now. The total comes from points() and is compared with each
 * reward's threshold while the list is filled. The notice about replaced gifts is built separately
 * after the explanation, from the same reward rows, and a device setting per event keeps it from
 * coming again.
 */
#include "game/event/event_point_panel.h"
#include "engine/device/preferences.h"
#include "engine/view/label.h"
#include "game/common/signed_in.h"
#include "game/event/event_reward_root_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/select_rows.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_event.h"

namespace game {
FIELDS(EventPointPanel, eventPointTxt, pointTxtSprite, pointWord)

int64_t EventPointPanel::points() const {
    // A raid without points has its total damage measured against the same thresholds.
    auto detail = table<EventDetailMaster>().getEntityFromId(eventId);
    if (detail && detail->IsRaidWithoutPoints()) return table<UserEventRaidMaster>().getTotalDamagePoint(eventId);
    return table<UserEventPointMaster>().GetPoint(userId(), eventId, groupId);
}
void EventPointPanel::fill(EventRewardListViewManager& list) {
    auto total = points();
    EventRewardRootComponent::letter(*pointTxtSprite, formatText("img_pointtxt01_{0}_{1}", eventId, slot), *pointWord);
    eventPointTxt->text(LocalizationManager::GetNumberFormat(total));
    auto needed = text("EVENT_POINT_ITEM_REQUIRED_POINT" + std::to_string(eventId),
                       text("EVENT_POINT_ITEM_REQUIRED_POINT")); // an event may name its points
    for (auto& reward : table<EventRewardMaster>().GetEventRewardEntitiyList(eventId, groupId)) {
        auto& row = list.add();
        // Reaching the number exactly is enough: 500 points earn the reward for 500, 499 don't.
        row.isGetReward = total >= reward->point;
        row.boardImage = imageName("event_rewardpoint_", reward->bgImageId);
        row.stampImage = imageName("event_rewardget_", reward->bgImageId);
        row.condition = formatText(needed, reward->point);
        using Kind = EventRewardEntity::Type;
        // Each branch fetches data for its own kind alone and otherwise yields null, which leads
        // on to the next. A reward whose data isn't found keeps its row with condition and images,
        // but without a description.
        if (auto set = Kind(reward->type) == Kind::SET ? reward->getRewardSetData() : nullptr)
            row.describe(set->name, set->detail, set->iconId);
        else if (auto extra = Kind(reward->type) == Kind::EXTRA ? reward->getSetRewardData() : nullptr)
            row.describe(extra->name, extra->detail, extra->iconId);
        else if (auto gift = Kind(reward->type) == Kind::GIFT ? reward->getGiftData() : nullptr)
            row.describe(List<Ref<GiftEntity>>{gift});
    }
}

// ---- rewards that others stand in for
void EventPointPanel::OpenReplaseRewardDialog() {
    auto key = "EVENT_POINT_OPEN_REPLASE_REWARD_" + std::to_string(eventId);
    if (Preferences::plain().getInt(key, 0) != 0) return;
    // Counts characters, not bytes: in UTF-8 the bytes after a character's first have the top bits
    // 10 and are skipped. "「石」" has 9 bytes and a width of 3.
    auto widthOf = [](const std::string& words) {
        return std::ranges::count_if(words, [](char c) { return (c & 0xC0) != 0x80; });
    };
    std::vector<std::pair<std::string, std::string>> changes;
    for (auto& reward : table<EventRewardMaster>().GetEventRewardEntitiyList(eventId, groupId)) {
        auto now =
            EventRewardEntity::Type::GIFT == EventRewardEntity::Type(reward->type) ? reward->getGiftData() : nullptr;
        if (!now || !now->IsReplacedData) continue;
        auto listed = firstRow(table<GiftMaster>(), [&](auto& gift) { return gift.id == reward->giftId; });
        if (!listed) continue;
        std::string before, after, count;
        listed->GetInfo(before, count);
        now->GetInfo(after, count);
        // Numbers below 10 get a space in front, so 3 and 12 take up two places alike.
        changes.emplace_back(
            (Gift::IsCommandCode(listed->type) ? text("EVENT_POINT_GIFT_ADD_COMMAND_CODE") : "") + "「" + before + "」",
            formatText("　→　「{0}{1}{2}」", after, (now->num < 10 ? " " : "") + std::to_string(now->num),
                       text("EVENT_POINT_GIFT_ADD_COUNT")));
    }
    // Leaves the setting untouched, so a replacement that begins later in the event is still
    // announced.
    if (changes.empty()) return;
    auto widest = widthOf(changes[0].first);
    for (auto& change : changes) widest = std::max(widest, widthOf(change.first));
    std::string lines;
    for (auto& [before, after] : changes) { // the arrows stand below each other
        lines += (lines.empty() ? "" : "\n") + before;
        // One full-width space for each missing character: beside a widest name of 8, a name of 5
        // gets three. This lines up exactly for full-width letters.
        for (auto width = widthOf(before); width < widest; ++width) lines += "　";
        lines += after;
    }
    auto title = text("EVENT_POINT_GIFT_ADD" + std::to_string(eventId), text("EVENT_POINT_GIFT_ADD"));
    // The setting is written in the dialog's callback and not on opening, so an interrupted dialog
    // comes again. The key is captured by value, since this method has returned by then.
    CommonUI::Instance()->OpenNotificationDialog(title, lines, Callback([key] {
                                                     Preferences::plain().setInt(key, 1);
                                                     Preferences::plain().save();
                                                 }),
                                                 {.sound = SystemSeKind::DECIDE});
}
}
