#include "game/event/event_reward_tabs.h"
#include "engine/core/answer.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/conditions/cond_type.h"
#include "game/common/tutorial_flag.h"
#include "game/event/event_reward_root_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/tutorial_event_set_request.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(EventRewardTab, button, plate, textSprite, nameLabel)
FIELDS(EventRewardTabs, tabs)

static Ref<EventRewardSceneReleaseEntity> releaseOf(const EventRewardSceneEntity& row) {
    return table<EventRewardSceneReleaseMaster>().getEnableEntity(row.eventId, row.slot);
}
static TutorialFlag::EventId newsOf(int32_t slot) { // only the first three are noted
    using Flag = TutorialFlag::EventId;
    return slot < 0 || slot > 2 ? Flag::NULL_ : Flag(int32_t(Flag::TUTORIAL_LABEL_EVENT_TAB1_EFFECT) + slot);
}

bool EventRewardTabs::isOpen(const EventRewardSceneEntity& row) {
    auto release = releaseOf(row);
    return !release || release->condType != 1 ||
           CondType::IsOpen(CondType::Kind::QUEST_CLEAR_PHASE, release->condTargetId, release->condNum);
}
void EventRewardTabs::TabInitialize(const std::vector<Row>& all) {
    rows = all;
    newTab = rows.size();
    gameObject().isActive(isNeeded());
    auto count = std::min(rows.size(), tabs.size());
    for (size_t i = 0; i < tabs.size(); ++i) {
        auto& o = tabs[i].gameObject();
        o.isActive(i < count);
        if (i >= count) continue;
        auto width = Width / float(count);
        o.localPosition({width * (float(i) + 0.5f) - Width / 2, 0, 0});
        tabs[i].plate->size({width - 6, tabs[i].plate->size().y});
        tabs[i].button->onClick.set([this, i] { press(i); });
        auto news = newsOf(rows[i]->slot);
        if (count > 1 && releaseOf(*rows[i]) && isOpen(*rows[i]) && news != TutorialFlag::EventId::NULL_ &&
            !TutorialFlag::Get(news, rows[i]->eventId))
            newTab = i;
    }
}
void EventRewardTabs::draw(size_t position, bool isClosed, bool isChosen) {
    auto& tab = tabs[position];
    auto& row = *rows[position];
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
        bool isClosed = !isOpen(*rows[i]);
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
    size_t open = 0;
    for (size_t i = 0; i < position; ++i) open += isOpen(*rows[i]);
    if (open == chosen) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    onChosen(open);
}
Task EventRewardTabs::ShowNewTab() {
    auto position = std::exchange(newTab, rows.size());
    auto& o = tabs[position].gameObject();
    SoundManager::playSystemSe(SystemSeKind::GET_ITEM);
    ScaleTween::begin(o, 0.15f, Vec3(1.25f));
    co_await seconds(0.2);
    ChangeTabInfo(chosen);
    ScaleTween::begin(o, 0.25f, Vec3(1)).ease = Ease::OutQuad;
    co_await answer<std::string>([&](auto tell) {
        NetworkManager::getRequest<TutorialEventSetRequest>(tell)->beginRequest(int32_t(newsOf(rows[position]->slot)),
                                                                                rows[position]->eventId);
    });
}
}
