/*
 * Opens web and text windows from a page of the room's menu, and shows the game's help as a list
 * that folds on three levels. Each opener first makes sure that the room isn't held. Those that
 * open a window pass it a callback that owns a hold on the room, so further taps do nothing while
 * that callback lives. The help list is built anew on each entry: a title row for each type of
 * topic, a row for each topic below it, and the topic's text below that. Rows point to their
 * children, and folding follows these pointers.
 */
#include "game/room/notice_info_component.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/scroll_view.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/system/game_illustration.h"
#include "game/masterdata/tables/system/user_term.h"
#include "game/net/network_manager.h"
#include "game/room/my_room_control.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/web_view_manager.h"

namespace game {
FIELDS(NoticeInfoComponent)
CALLABLE(NoticeInfoComponent, setInfomationWebViewInfo, setInquiryWebViewInfo, setRulesWebViewInfo,
         setPrivacyWebViewInfo, setCreditWebViewInfo, setRightWebViewInfo, setHelpWebViewInfo)
FIELDS(GameHelpListViewObject, mLabelType, mLabel, jianTou)
CALLABLE(GameHelpListViewObject, OnClickRow, ShowHelpInfo)
FIELDS(GameHelpListViewManager, mainLabelPrefab, childLabelPrefab, textLabelPrefab, scrollView, parentPrefab)

// ---- what opens a window
void NoticeInfoComponent::wake() { // some that a platform has no use for
    // The numbers are indexes into PlatformManagement(), not a running count: help is 6. A 0 there
    // hides the entry, and an entry that the layout lacks is passed over.
    for (auto [flag, name] : {std::pair(1, "contact"), {2, "terms"}, {3, "credit"}, {4, "rights"}, {6, "help"}}) {
        auto entry = gameObject().find(name);
        if (entry && NetworkManager::PlatformManagement()[size_t(flag)] == 0) entry->isActive(false);
    }
}
bool NoticeInfoComponent::isThere() const { return !BalanceConfig::IsIOS_Examination; }
// The returned function does nothing when called. What counts is its capture, which keeps the room
// held as long as a copy of the function exists.
std::function<void()> NoticeInfoComponent::begin() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    return [holding = room().hold()] {};
}
// The check must come before begin(), which takes the hold itself.
void NoticeInfoComponent::setInfomationWebViewInfo() {
    if (!room().isHeld()) WebViewManager::OpenWebView(text("WEB_VIEW_TITLE_INFOMATION"), begin());
}
void NoticeInfoComponent::setInquiryWebViewInfo() {
    if (!room().isHeld()) WebViewManager::OpenViewDynamic(text("WEB_VIEW_TITLE_CONTACT_US"), "InquiryTop", begin());
}
// Shared by the terms, privacy, credit and rights entries. A term that the table lacks still opens
// a window, with a single space as its text.
void NoticeInfoComponent::openTerm(const char* title, int32_t termId) {
    if (room().isHeld()) return;
    auto term = table<UserTermMaster>().getEntityFromId(termId);
    bool isOfNames = termId == CreditsId; // each in its own line
    WebViewManager::OpenText(text(title), term ? term->detail : " ", begin(), isOfNames);
}
void NoticeInfoComponent::setHelpWebViewInfo() {
    if (room().isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    room().Open<GameHelpListViewManager>();
}

// ---- how the game is played
void GameHelpListViewObject::init(const std::string& words) {
    // The words must be set before printedSize() is asked. Only TEXT rows grow with them: 60
    // printed units give a plate of 80.
    mLabel->text(words);
    constexpr float Margin = 20;
    if (mLabelType != LabelType::TEXT) return;
    auto plate = get<Widget>();
    plate->size({plate->size().x, mLabel->printedSize().y + Margin});
}
// Opening shows the direct children only, while closing goes all the way down. A title that is
// opened again therefore shows its topics folded.
void GameHelpListViewObject::open(bool isNowOpen) {
    isOpen = isNowOpen;
    if (jianTou) jianTou->localEulerAngles({0, 0, isOpen ? -90.f : 0.f});
    for (auto& child : childList) {
        child->gameObject().isActive(isOpen);
        if (!isOpen) child->open(false);
    }
}
void GameHelpListViewObject::OnClickRow() {
    // The sound is picked from the state before the tap, so it has to be played before open()
    // turns it round.
    SoundManager::playSystemSe(isOpen ? SystemSeKind::CANCEL : SystemSeKind::DECIDE);
    open(!isOpen);
    gameObject().getAbove<Table>()->repositionNow = true;
}
void GameHelpListViewObject::ShowHelpInfo() {
    // For a topic's row the first child is the text row that enter() put below it.
    if (!childList.empty())
        gameObject().getAbove<GameHelpListViewManager>()->ShowHelpInfo(mLabel->text(), childList[0]->mLabel->text());
}
void GameHelpListViewManager::ShowHelpInfo(const std::string& topic, const std::string& words) const {
    if (room().isHeld()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    WebViewManager::OpenText(topic, words, [holding = room().hold()] {});
}
Task GameHelpListViewManager::enter() {
    auto& list = parentPrefab->gameObject();
    // The loop runs over a copy, as destroying rows may change the list of children.
    for (auto row : std::vector(list.children())) {
        row->isActive(false); // until it is gone it would have its place
        destroy(row);
    }
    auto add = [&](Template<GameHelpListViewObject>& seed, const std::string& words, GameHelpListViewObject* parent) {
        auto row = createObject(&seed.seed(*this), &list)->get<GameHelpListViewObject>();
        row->init(words);
        if (parent) parent->childList.push_back(row);
        row->gameObject().isActive(!parent);
        return row;
    };
    // A group stands where its first topic stood: types 1, 2, 1 give the groups {1, 1} and {2}. No
    // group is ever empty, so topics[0] exists.
    std::vector<std::vector<Ref<GameIllustrationEntity>>> groups; // in the table's order
    for (auto& topic : table<GameIllustrationMaster>().getEntitys()) {
        auto group = std::ranges::find(groups, topic->type, [](auto& topics) { return topics[0]->type; });
        (group == groups.end() ? groups.emplace_back() : *group).push_back(topic);
    }
    for (auto& topics : groups) {
        auto title = add(mainLabelPrefab, topics[0]->titleName, nullptr);
        // The inner add() runs first, so each topic's row is made before its text and stands above
        // it.
        for (auto& topic : topics) add(textLabelPrefab, topic->detial, add(childLabelPrefab, topic->labelName, title));
    }
    parentPrefab->reposition(); // first, so that the list begins where it will stand
    scrollView->resetPosition();
    co_return;
}
}
