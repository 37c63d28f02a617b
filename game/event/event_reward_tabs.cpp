/*
 * Lays out the buttons of an event's tabs and decides what a press on one does. TabInitialize()
 * comes first: it notes which tabs are open, drawing goes by that note, and press() sets it
 * against the present state to find a tab that has opened since. Positions run over all rows, but
 * the indexes given to ChangeTabInfo(), onChosen and onOpened count open tabs alone. A tab whose
 * opening is still to be shown is drawn closed until ShowNewTab() has played its effect, and then
 * the server is told.
 */
#include "game/event/event_reward_tabs.h"
#include "engine/core/answer.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/tutorial_flag.h"
#include "game/effect/common_effect_variants.h"
#include "game/event/event_reward_root_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/net/reply.h"
#include "game/net/requests/tutorial_event_set_request.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/event_reward_save_data.h"

namespace game {
FIELDS(EventRewardTab, button, plate, textSprite, nameLabel)
FIELDS(EventRewardTabs, tabs)

static constexpr auto ByQuest = CondType::Kind::QUEST_CLEAR; // what opens a tab; rows of other kinds keep none closed
// Null when the table has no enabled condition for this slot; isOpen() then counts the tab as
// open.
static Ref<EventRewardSceneReleaseEntity> releaseOf(const EventRewardSceneEntity& row) {
    return table<EventRewardSceneReleaseMaster>().getEnableEntity(row.eventId, row.slot);
}
static TutorialFlag::EventId newsOf(int32_t slot) { // only the first three are noted
    using Flag = TutorialFlag::EventId;
    // The flags must follow one another in the enum: slot 2 gives the first flag plus 2.
    return slot < 0 || slot > 2 ? Flag::NULL_ : Flag(int32_t(Flag::TUTORIAL_LABEL_EVENT_TAB1_EFFECT) + slot);
}
static bool isNews(const EventRewardSceneEntity& row) { // the event's explanations say so
    using Open = EventTutorialMaster::OpenType;
    auto kind = row.slot == 1   ? Open::EVENT_TAB2_EFFECT
                : row.slot == 2 ? Open::EVENT_TAB3_EFFECT
                                : Open::EVENT_TAB1_EFFECT;
    return EventTutorialMaster::IsTutorialAvailable(row.eventId, kind);
}

bool EventRewardTabs::isOpen(const EventRewardSceneEntity& row) {
    auto release = releaseOf(row);
    // False is possible here only with a release row at hand. draw() and press() rely on that when
    // they read the row of a closed tab without a check.
    return !release || ByQuest != release->condType ||
           CondType::IsOpen(CondType::Kind::QUEST_CLEAR_PHASE, release->condTargetId, release->condNum);
}
void EventRewardTabs::openNextAt(int32_t eventId, EventRewardSceneEntity::eventType kind) {
    auto all = orEmpty(table<EventRewardSceneMaster>().getEntityFromId(eventId));
    auto wanted = std::ranges::find_if(all, [&](auto& tab) { return kind == tab->type && isOpen(*tab); });
    if (wanted == all.end()) return;
    // The index counts open tabs before the wanted one and leaves out those of damage points. With
    // slots 0, 1 and 2, slot 1 closed and slot 2 wanted, it is 1. When no open tab is of this
    // kind, nothing is saved.
    EventRewardSaveData::PriorityIndex = int32_t(std::ranges::count_if(
        all, [&](auto& tab) { return tab->slot < (*wanted)->slot && !tab->IsDamagePoint() && isOpen(*tab); }));
    EventRewardSaveData::SaveCurrentEventData(eventId);
}
void EventRewardTabs::TabInitialize(const std::vector<Row>& all) {
    rows = all;
    wasOpen.clear();
    for (auto& row : rows) wasOpen.push_back(isOpen(*row));
    // The number of rows stands for "no new tab", as no position can equal it.
    newTab = rows.size();
    for (size_t i = 0; i < rows.size() && rows.size() > 1; ++i) {
        auto release = releaseOf(*rows[i]);
        if (release && ByQuest == release->condType) newTab = i; // the last one that had to be opened
    }
    // There is something to show only when no tab is closed any more and the explanations still
    // have it as news. One closed tab is enough to drop it.
    if (std::ranges::count(wasOpen, false) || newTab == rows.size() || !isNews(*rows[newTab])) newTab = rows.size();
    gameObject().isActive(isNeeded());
    auto count = std::min(rows.size(), tabs.size());
    for (size_t i = 0; i < tabs.size(); ++i) {
        auto& o = tabs[i].gameObject();
        o.isActive(i < count);
        if (i >= count) continue;
        auto width = Width / float(count);
        // Positions are measured from the middle. Four tabs are 155 wide each and lie at -232.5,
        // -77.5, 77.5 and 232.5, their plates 149 wide, which leaves a gap of 6.
        o.localPosition({width * (float(i) + 0.5f) - Width / 2, 0, 0});
        Vec2 size{width - 6, tabs[i].plate->size().y};
        tabs[i].plate->size(size);
        if (auto touched = tabs[i].button->get<Widget>()) touched->size(size); // no further than it is seen
        tabs[i].button->onClick.set([this, i] { press(i); });
    }
}
size_t EventRewardTabs::besideNewTab(size_t wanted) const { // while there is one, all are open
    // Position and open index are the same then, and a new tab needs at least two rows, so index 1
    // exists when the new one is 0.
    return wanted != newTab ? wanted : newTab == 0 ? 1 : 0;
}
void EventRewardTabs::draw(size_t position, bool isClosed, bool isChosen) {
    auto& tab = tabs[position];
    auto& row = *rows[position];
    // The new tab is drawn closed too, though it is open. It has a release row all the same, since
    // TabInitialize() picks it among rows with a quest condition.
    auto name = isClosed ? formatText("btn_disable_txt_{0}", releaseOf(row)->tabImageId)
                         : formatText("btn_txt_{0}_{1}_{2}", isChosen ? "on" : "off", row.eventId, row.tabImageId);
    tab.plate->spriteName(isChosen ? "tab_on" : "tab");
    bool hasOwn = EventRewardRootComponent::setRewardInfoImg(tab.textSprite, name);
    tab.nameLabel->text(hasOwn ? "" : text("EVENT_REWARD_TAB_" + std::to_string(row.type)));
    tab.nameLabel->colour(isClosed ? Colour(0.45f, 0.48f, 0.6f, 1) : Colour(1, 0.965f, 0.875f, 1));
}
void EventRewardTabs::ChangeTabInfo(size_t index) {
    chosen = index;
    size_t open = 0;
    for (size_t i = 0; i < std::min(rows.size(), tabs.size()); ++i) {
        // Goes by the note of TabInitialize(), not by isOpen(), so that the picture agrees with
        // the indexes. With open, closed, open, index 1 is the button at position 2. The new tab
        // looks closed but is counted as open.
        bool isClosed = !wasOpen[i];
        draw(i, isClosed || i == newTab, !isClosed && open == index);
        if (!isClosed) ++open;
    }
}
void EventRewardTabs::press(size_t position) {
    if (!isOpen(*rows[position])) {
        SoundManager::playSystemSe(SystemSeKind::WARNING);
        CommonUI::Instance()->OpenNotificationDialog({}, releaseOf(*rows[position])->closedMessage, nullptr,
                                                     {.canMaskTouchClose = true});
        return;
    }
    // Opened since the last TabInitialize(). Its index is counted by what is open now, because the
    // tabs are filled anew before it is used; the old note would miss others that opened
    // meanwhile.
    if (!wasOpen[position]) {
        auto isOpenNow = [](auto& row) { return isOpen(*row); };
        auto before = std::count_if(rows.begin(), rows.begin() + ptrdiff_t(position), isOpenNow);
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        return onOpened(size_t(before));
    }
    auto open = size_t(std::count(wasOpen.begin(), wasOpen.begin() + ptrdiff_t(position), true));
    if (open == chosen) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    onChosen(open);
}
Task EventRewardTabs::ShowNewTab() {
    // Kept apart because open() sets newTab back to "none", while the request at the end still
    // needs the row. Call this only while hasNewTab() is true.
    auto position = newTab;
    BusySign busy(ConnectMark::Mode::LOAD);
    co_await answer<Told>([&](auto tell) { effects.loadOrTell({"Effect/EventShop"}, tell); });
    busy = {};
    auto& held = effects.entry();
    auto seed = held ? held->GetObject<GameObject>(formatText("ef_{0}tab_open", rows.size())) : nullptr;
    auto made = createObject(seed, &tabs[position].plate->gameObject());
    auto effect = made ? made->get<TabOpenEffectComponent>() : nullptr;
    // May run twice, from the effect and again below; the second time it just draws the same
    // state.
    Callback open = whileAlive([this] {
        newTab = rows.size();
        ChangeTabInfo(chosen);
    });
    if (effect) {
        SoundManager::playSystemSe(SystemSeKind::GET_ITEM);
        effect->SetChangeUICallback(open);
        co_await answer<Told>([&](auto tell) { effect->SetAnimationEndCallback(tell); });
        destroy(made);
    }
    // Without an effect this is what opens the tab. It also covers an effect that ended without
    // calling back.
    open();
    effects.release();
    co_await replyTo<TutorialEventSetRequest>(int32_t(newsOf(rows[position]->slot)), rows[position]->eventId);
}
}
