/*
 * Fills the menu of ways to strengthen servants and keeps its notices up to date. CombineKind
 * holds the fixed table that ties each state to its texts and picture, and says which campaigns
 * concern it. The list control passes the running campaigns and the counts of possible upgrades to
 * its entries, and an entry sends its type to the root component when tapped. Event notices take
 * turns by the world's real-time clock, while the remaining time of the special ascension is
 * refreshed from the server time.
 */
#include "game/combine/menu_list_control.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/combine/check_combine_enalble_control.h"
#include "game/combine/special_ascension.h"
#include "game/common/ui/notice_number_component.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/net/network_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
using State = CombineRootComponent::State;
using Target = EventInfoData::Target;
FIELDS(EventNoticeControl, eventDetailLabel, eventRemainLabel, eventDetailSprite, eventNoticeImg, isFactor)
FIELDS(CombineMenuEntry, type, icon, words, word, about, eventNotice, noticeNum, restTimeLabel, textImage)
CALLABLE(CombineMenuEntry, OnClickEntry)
FIELDS(MenuListControl, menuListScrollView, menuListGrid)

// ---- the ways to grow
std::span<const CombineKind> CombineKind::all() {
    static constexpr CombineKind kinds[] = {
        {State::SVT_COMBINE, "COMBINE_HELP_COMBINE", "img_combine_1"},
        {State::SKILL_COMBINE, "COMBINE_HELP_COMBINE_SKILL", "img_combine_2"},
        {State::SVTEQ_COMBINE, "COMBINE_HELP_COMBINE_SVT_EQ", "img_combine_5"},
        {State::LIMIT_UP, "COMBINE_HELP_COMBINE_LIMIT", "img_combine_4"},
        {State::SPECIAL_ASCENSION, "COMBINE_HELP_COMBINE_SPECIAL_ASCENSION", "img_combine_10"},
        {State::FRIENDSHIP, "COMBINE_HELP_COMBINE_FRIENDSHIP_EXCEED", "img_combine_9"},
        {State::COMMAND_CODE, "COMBINE_HELP_COMBINE_CMD_CODE", "img_combine_8"},
        {State::COMMAND_CARD_EXCEED, "COMBINE_HELP_COMBINE_CMD_CARD_EXCEED", "img_combine_11"},
        {State::NP_COMBINE, "COMBINE_HELP_COMBINE_NP", "img_combine_3"},
        {State::LV_EXCEED, "COMBINE_HELP_COMBINE_LV_EXCEED", "img_combine_7"},
        {State::SVT_COSTUME, "COMBINE_HELP_COMBINE_COSTUME", "img_combine_6"}};
    return kinds;
}
// Just two kinds can be absent; the others are there without a check. Friendship is switched off
// by any DisableFriendshipExceed of 1 or more.
bool CombineKind::isThere() const {
    if (state == State::SPECIAL_ASCENSION) return IsEnableSpecialAscension();
    return state != State::FRIENDSHIP || BalanceConfig::DisableFriendshipExceed < 1;
}

// ---- campaigns
static std::vector<Target> targetsOf(State kind) {
    // Kinds not named here get no targets, so campaigns() leaves nothing for them and their notice
    // stays hidden.
    switch (kind) {
    case State::SVT_COMBINE:
        return {Target::COMBINE_QP, Target::COMBINE_EXP, Target::LARGE_SUCCESS, Target::SUPER_SUCCESS,
                Target::EXCHANGE_SVT_COMBINE_EXP};
    case State::SVTEQ_COMBINE:
        return {Target::SVTEQUIP_COMBINE_QP, Target::SVTEQUIP_COMBINE_EXP, Target::SVTEQUIP_LARGE_SUCCESS,
                Target::SVTEQUIP_SUPER_SUCCESS};
    case State::SKILL_COMBINE: return {Target::SKILL_QP};
    case State::LIMIT_UP: return {Target::LIMIT_QP};
    case State::NP_COMBINE: return {Target::TREASURE_DEVICE_QP};
    default: return {};
    }
}
// The list comes by value, so erasing from it leaves the caller's list whole. A null base skips
// the check for a particular servant, as the menu needs before anyone is chosen.
CombineCampaigns::List CombineKind::campaigns(State state, const UserServantEntity* base,
                                              CombineCampaigns::List running) {
    auto targets = targetsOf(state);
    std::erase_if(running, [&](auto& campaign) {
        return std::ranges::find(targets, campaign->type) == targets.end() || (base && !campaign->isFor(*base));
    });
    return running;
}

void EventNoticeControl::SetCombineEventData(CombineCampaigns::List campaigns) {
    eventInfoList = std::move(campaigns);
    gameObject().isActive(!eventInfoList.empty());
    // No turn worked out from the clock is -1, so the update that follows shows the new list at
    // once, even in the middle of a turn.
    shownTurn = -1;
    update();
}
void EventNoticeControl::update() {
    if (eventInfoList.empty()) return;
    auto now = world().clock.realTime;
    // Turns are counted from the shared clock and not from when the notice opened, so notices
    // change at the same moment.
    auto turn = int64_t(now / ALPHA_ANIMATION_INTERVAL);
    // Texts and pictures are set once per turn, the remaining time among them; a single campaign
    // is refreshed this way too.
    if (std::exchange(shownTurn, turn) != turn) show(size_t(turn) % eventInfoList.size());
    // Alpha rises from 0 over FADE at the start of a turn and falls again at its end. With an
    // interval of 4 and a FADE of 1, a part of 0.5 gives 0.5, 2 gives 1 and 3.5 gives 0.5 again. A
    // single campaign has nothing to change with and stays fully visible.
    auto part = now - double(turn) * ALPHA_ANIMATION_INTERVAL;
    auto alpha = eventInfoList.size() == 1
                     ? 1
                     : float(std::clamp(std::min(part, ALPHA_ANIMATION_INTERVAL - part) / FADE, 0.0, 1.0));
    for (auto label : {&*eventDetailLabel, &*eventRemainLabel}) label->alpha(alpha);
    for (auto& picture : {eventDetailSprite, eventNoticeImg})
        if (picture) picture->alpha(alpha);
}
static std::string factorOf(const EventInfoData& campaign) {
    auto factor = [&](const char* key) {
        // The cast comes before the division, so the fraction is kept: were FIXED_VAL 1000, a
        // value of 1500 would give 1.5.
        return LocalizationManager::Format(key, float(campaign.value) / CombineAdjustTarget::FIXED_VAL);
    };
    switch (campaign.type) {
    case Target::COMBINE_EXP:
    case Target::SVTEQUIP_COMBINE_EXP:
    case Target::EXCHANGE_SVT_COMBINE_EXP: return factor("MSG_CAMPAIGN_COMBINE_EXP");
    case Target::COMBINE_QP:
    case Target::SVTEQUIP_COMBINE_QP:
    case Target::SKILL_QP:
    case Target::LIMIT_QP:
    case Target::TREASURE_DEVICE_QP: return factor("MSG_CAMPAIGN_COMBINE_QP");
    case Target::LARGE_SUCCESS:
    case Target::SUPER_SUCCESS:
    case Target::SVTEQUIP_LARGE_SUCCESS:
    case Target::SVTEQUIP_SUPER_SUCCESS: return factor("MSG_CAMPAIGN_COMBINE_SUCCESS");
    default: return campaign.eventEntity->getEventName();
    }
}
void EventNoticeControl::show(size_t number) {
    auto& campaign = *eventInfoList[number];
    auto& event = *campaign.eventEntity;
    std::string picture;
    // The first script entry that names a picture wins; later ones are passed over.
    for (auto& data : orEmpty(event.GetScriptData()))
        if (picture.empty()) picture = data->combineMessageImageId;
    // The picture is asked for only if factors aren't wanted, a name was found and a sprite is
    // wired. If loading it fails, isPicture is false and the event's name is shown instead.
    bool isPicture = !isFactor && !picture.empty() && eventDetailSprite &&
                     AtlasManager::SetEventUI(eventDetailSprite.get(), "synthesis_notice_" + picture);
    if (eventDetailSprite) eventDetailSprite->gameObject().isActive(isPicture);
    if (eventNoticeImg) {
        bool hasSign = event.iconId > 0 && AtlasManager::SetBannerIcon(eventNoticeImg.get(), campaign.eventEntity);
        eventNoticeImg->gameObject().isActive(hasSign);
    }
    eventDetailLabel->text(isPicture ? "" : isFactor ? factorOf(campaign) : event.getEventName());
    showRest(*eventRemainLabel, campaign.endAt);
}
void EventNoticeControl::showRest(Label& label, int64_t endAt) {
    constexpr int64_t Hour = 3600, Day = 24 * Hour;
    auto rest = endAt - NetworkManager::getTime();
    // The largest unit that fits is shown, rounded down: 90000 seconds give 1 day, 86399 give 23
    // hours, and 40 give 0 minutes. Anything below 1 counts as over.
    label.text(rest < 1       ? text("EVENT_TIMEOVER_TXT")
               : rest >= Day  ? LocalizationManager::Format("EVENT_DAY_TXT", rest / Day)
               : rest >= Hour ? LocalizationManager::Format("EVENT_TIME_TXT", rest / Hour)
                              : LocalizationManager::Format("EVENT_MIN_TXT", rest / 60));
    label.effectColour(rest < Hour ? Colour(0.72f, 0.1f, 0.16f, 1) : Colour(0, 0, 0, 1)); // the last hour stands out
}
// ---- an entry
void CombineMenuEntry::wake() {
    // The entry's type must be set by now. A type that isn't in the table leaves icon and texts as
    // the layout has them.
    for (auto& kind : CombineKind::all()) {
        if (kind.state != type) continue;
        icon->spriteName(kind.imageName);
        word->text(text(kind.textCode + std::string("_TITLE")));
        about->text(text(kind.textCode + std::string("_ABOUT")));
    }
}
void CombineMenuEntry::setNoticeNum(int32_t count) {
    if (noticeNum) noticeNum->SetNumber(count);
}
// An entry has to stand somewhere below a CombineRootComponent, as the one found is used
// unchecked.
void CombineMenuEntry::OnClickEntry() { gameObject().getAbove<CombineRootComponent>()->TapMenu(type); }

// ---- the menu
std::vector<CombineMenuEntry*> MenuListControl::entries() const { return gameObject().allBelow<CombineMenuEntry>(); }
CombineMenuEntry* MenuListControl::entry(State kind) const {
    for (auto found : entries())
        if (found->type == kind) return found;
    return nullptr;
}
void MenuListControl::SetMenuEventNotice() {
    // Fetched once for the whole menu; each entry filters its own copy.
    auto running = CombineCampaigns::running();
    constexpr float Middle = -7; // where nothing stands below them
    for (auto entry : entries()) {
        entry->eventNotice->SetCombineEventData(CombineKind::campaigns(entry->type, nullptr, running));
        // Reads whether the notice is active, which the line above has just decided, so the two
        // can't change places.
        entry->words->localPosition({0, entry->eventNotice->gameObject().isActive() ? 0 : Middle, 0});
    }
}
void MenuListControl::CheckCombineEnable() {
    auto counts = CheckCombineEnalbleControl().count();
    // A kind without an entry in the layout is skipped, so the table may hold more than the menu
    // shows.
    for (auto& kind : CombineKind::all())
        if (auto meant = entry(kind.state)) meant->gameObject().isActive(kind.isThere());
    for (auto entry : entries()) {
        switch (entry->type) {
        case State::SKILL_COMBINE: entry->setNoticeNum(counts.skillUpEnableNum); break;
        case State::LIMIT_UP: entry->setNoticeNum(counts.limitUpEnableNum); break;
        case State::FRIENDSHIP: entry->setNoticeNum(counts.friendshipExceedEnableNum); break;
        case State::NP_COMBINE: entry->setNoticeNum(counts.npUpEnableNum); break;
        case State::LV_EXCEED: entry->setNoticeNum(counts.lvExceedEnableNum); break;
        case State::SVT_COSTUME: entry->setNoticeNum(counts.costumeCombineEnableNum); break;
        case State::SPECIAL_ASCENSION:
            // Kept for update(), which counts down to it.
            privilegeEnd = specialAscensionEnd();
            if (auto& heading = entry->textImage) {
                // The heading is shown only if its picture could be set, and is sized to it only
                // then.
                bool isThere = AtlasManager::SetBondAtlasImage(heading, "img_txt_special_ascension");
                heading->gameObject().isActive(isThere);
                if (isThere) heading->makePixelPerfect();
            }
            // Makes the next update write the remaining time at once, instead of waiting for the
            // second to change.
            shownAt = 0;
            break;
        default: entry->setNoticeNum(0);
        }
    }
    // Entries may have appeared or vanished above, so the grid has to be laid out again.
    menuListGrid->repositionNow = true;
}
void MenuListControl::resetScrollView() { menuListScrollView->resetPosition(); }

void MenuListControl::update() {
    if (std::exchange(shownAt, NetworkManager::getTime()) == NetworkManager::getTime()) return; // once a second
    for (auto entry : entries())
        if (entry->restTimeLabel) EventNoticeControl::showRest(*entry->restTimeLabel, privilegeEnd);
}
}
