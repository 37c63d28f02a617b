// New players are led to their first draw, and with whom it brought to the party. Later ones are told once what summons
// are, and what a summon explains by itself when they first see it.
#include "engine/view/collider.h"
#include "engine/view/label.h"
#include "game/common/format_text.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/net/network_manager.h"
#include "game/net/reply.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/sound/sound_manager.h"
#include "game/summon/mask_with_opening.h"
#include "game/summon/summon_control.h"
#include "game/summon/summon_info_control.h"
#include "game/summon/summon_root_component.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
using Flag = TutorialFlag::Id;
using Progress = TutorialFlag::Progress;
using Entry = MainMenuBarButton::Kind;
constexpr int32_t BelowMenuBar = 29;

// ---- the first draw
static Vec2 above(const Rect& button) { return {button.center().x, button.y + button.height}; } // where arrows point
static bool isTold() { return TutorialFlag::Get(Flag::TUTORIAL_LABEL_STONE_GACHA); }            // that he has drawn
// Either sign is enough: the flag, or a counter above 0 for the tutorial summon. A missing counter
// row means no draw yet. The two can differ when the draw went through but the flag was never
// stored, and guide() looks for just that case.
static bool hasDrawn() {
    auto counter = table<UserGachaMaster>().getEntityFromId(UserGameMaster::getSelfUserGame()->userId,
                                                            ConstantMaster::getValue("TUTORIAL_GACHA_ID"));
    return isTold() || (counter && counter->num > 0);
}
// Holds from the end of the first step until exeFormation() sets the second. After that guide()
// takes the explain() branch.
bool SummonControl::isLed() {
    return TutorialFlag::IsProgressDone(Progress::_1) && !TutorialFlag::IsProgressDone(Progress::_2);
}
void SummonControl::checkSummonTutorial() { run(guide(), "guide"); }
Task SummonControl::guide() {
    if (!isTold() && hasDrawn()) { // refused or broken off before; until it is told the hub sends him back here
        // Shuts the controls while the request is on its way. Both lead() and explain() set them
        // anew afterwards, so nothing stays locked from here.
        setTutorialCtrEnable(false);
        co_await procTutorialFlg();
    }
    isLed() ? lead() : explain();
}
void SummonControl::explain() {
    setTutorialCtrEnable(true);
    // The full explanation needs a finished first draw and a scene flag that isn't set yet. In
    // each other case only the help of the summon on show is considered, and showHelpImg() may
    // still decide to show nothing.
    isTold() && !TutorialFlag::Get(Flag::TUTORIAL_LABEL_GACHA_SCENE) ? openSvtEqInfo() : showHelpImg();
}
void SummonControl::lead() {
    if (hasDrawn()) return openAfterSummonInfo();
    // With no current summon the list stays empty, so canDraw is false and the controls are given
    // back. Only the first way is tested, because the arrow points at the single-draw button,
    // which is the one that carries ways[0].
    auto ways = currentGachaInfo ? waysToDraw(*currentGachaInfo->summon) : std::vector<GachaRqParamData>();
    bool canDraw = !ways.empty() && ways[0].isAffordable(); // else he goes his own way
    setTutorialCtrEnable(!canDraw);
    if (canDraw) openSummonExeArrow(ways[0]);
}
// Sets the blocker, the arrow sign and the buttons together, the blocker being on exactly when the
// controls are off. Whoever wants one control open or the sign visible must do that after this
// call, or it is undone here.
void SummonControl::setTutorialCtrEnable(bool isEnable) {
    touchBlocker->gameObject().isActive(!isEnable);
    touchBlocker->SetDepth(BelowMenuBar);
    touchBlocker->SetBlock();
    tutorialArrowObj->isActive(false);
    // Without this flag the back button and the menu only lose their colliders and look as before;
    // the index panel and the help button aren't touched at all.
    if (!ConstantMaster::isFlag20200805()) {
        titleInfo->setBackBtnColliderEnable(isEnable);
        return MainMenuBar::SetMenuBtnColliderEnable(isEnable, false);
    }
    indexPanel->isActive(isEnable); // what can't be used isn't there, or grey
    summonInfoCtr->setTutorialBtnEnable(isEnable);
    titleInfo->setBackBtnEnable(isEnable);
    MainMenuBar::SetMenuBtnColliderEnable(isEnable, !isEnable);
}
void SummonControl::openSummonExeArrow(const GachaRqParamData& draw) {
    // The position is the button's middle, while a Rect starts at its lower left corner. At (100,
    // -200) with a size of 240 by 80 the Rect starts at (-20, -240), and above() then gives (100,
    // -160), the middle of the upper edge.
    Vec2 at(summonInfoCtr->singlePayBtn->position()), size = summonInfoCtr->singlePayBtn->size;
    Rect button{at.x - size.x / 2, at.y - size.y / 2, size.x, size.y};
    isPointing = true;
    auto words = formatText(text("TUTORIAL_MESSAGE_SUMMON1"), draw.gachaResourceNum);
    // Keeps its own copy of the rectangle, since the dialog may call it after this method has
    // returned. With the screen's own sign there is no dialog to wait for, so it is called at
    // once.
    auto allow = [this, button] { touchBlocker->SetOpening(button, BelowMenuBar); };
    if (ConstantMaster::isFlag20200805()) { // the screen has a sign of its own
        tutorialArrowObj->isActive(true);
        tutorialArrowObj->getBelow<Label>()->text(words);
        return allow();
    }
    CommonUI::Instance()->OpenTutorialNotificationDialogArrow(words, above(button), button, 0.f, {0, 45},
                                                              BalanceConfig::DefaultFontSize, whileAlive(allow));
}
void SummonControl::closeArrows() {
    // The exchange makes a second call do nothing. It isn't recorded which kind of pointer was
    // opened, so all three are closed; whoever opens one has to set isPointing, or it stays on the
    // screen.
    if (!std::exchange(isPointing, false)) return;
    tutorialArrowObj->isActive(false);
    CommonUI::Instance()->CloseTutorialNotificationDialogArrow();
    CommonUI::Instance()->CloseTutorialArrowMark();
}
Task SummonControl::procTutorialFlg() { // the way on is open whatever the answer is
    if (!isTold()) co_await replyTo<TutorialSetRequest>(int32_t(Flag::TUTORIAL_LABEL_STONE_GACHA));
}
void SummonControl::pointAtBackButton() {
    auto place = titleInfo->backBtn->getBelow<Collider>(true)->bounds();
    Rect button{place.min.x, place.min.y, place.size().x, place.size().y};
    // This shuts the back button along with the rest, so the next line has to come after it. In
    // the other order the arrow would point at a button that doesn't react.
    setTutorialCtrEnable(false);
    titleInfo->setBackBtnColliderEnable(true);
    touchBlocker->SetOpening(button, BelowMenuBar);
    isPointing = true;
    // The arrow is turned by 180 degrees and stands at the lower edge, so it points up at the
    // button. The others stand at the upper edge, given by above(), and aren't turned.
    CommonUI::Instance()->OpenTutorialArrowMark(Vec2(button.center().x, button.y), 180.f, button);
}

// ---- from there to the party
void SummonControl::openAfterSummonInfo() {
    setTutorialCtrEnable(false);
    auto button = MainMenuBar::placeOf(Entry::SIZEOF);
    isPointing = true;
    // Switches the menu button alone. The colliders of the entries get false both times;
    // exeFormation() turns on the one for the party when its arrow is there.
    auto allow = [](bool isEnable) {
        MainMenuBar::SetMenuBtnColliderEnable(isEnable, false);
        MainMenuBar::SetDispBtnColliderEnable(false, Entry::SIZEOF);
    };
    CommonUI::Instance()->OpenTutorialNotificationDialogArrow(text("TUTORIAL_MESSAGE_SUMMON2"), above(button), button,
                                                              0.f, {0, 0}, BalanceConfig::DefaultFontSize,
                                                              whileAlive([allow] { allow(true); }));
    MainMenuBar::SetMenuBtnAct(whileAlive([this, allow] {
        // The menu button is shut first, so a second press can't start this again while the dialog
        // closes. The next arrow waits for the closing to finish, and exeFormation() then sets
        // isPointing again.
        allow(false);
        isPointing = false;
        CommonUI::Instance()->CloseTutorialNotificationDialogArrow(whileAlive([this] { exeFormation(); }));
    }));
}
void SummonControl::exeFormation() {
    auto button = MainMenuBar::placeOf(Entry::FORMATION);
    isPointing = true;
    CommonUI::Instance()->OpenTutorialArrowMark(
        above(button), 0.f, button, whileAlive([] { MainMenuBar::SetDispBtnColliderEnable(true, Entry::FORMATION); }));
    // The press ends the guided part: the progress is stored, the controls come back, and the
    // arrow goes last. closeArrows() works here only because isPointing was set above.
    MainMenuBar::SetDispBtnAct(Entry::FORMATION, whileAlive([this] {
                                   TutorialFlag::SetProgress(Progress::_2); // the next screen asks for it
                                   setTutorialCtrEnable(true);
                                   closeArrows();
                               }));
}

// ---- help
constexpr int32_t General = 1; // its number; the others are marked as seen
static EventTutorialMaster::Rows helpPages(const VaildGachaInfo* info) {
    using Open = EventTutorialMaster::OpenType;
    // No summon means no pages, so callers may pass the current one without checking it.
    if (!info) return {};
    return EventTutorialMaster::GetEventTutorialEntity(0, Open::GACHA, std::to_string(info->summon->id));
}
void SummonControl::openSvtEqInfo() {
    auto pages = helpPages(currentGachaInfo.get());
    // If the tables bring no general page, a built-in one is added. It is sorted in by number:
    // pages 2 and 3 become 1, 2, 3. The sort is stable, so pages that share a number keep their
    // order.
    if (std::ranges::none_of(pages, [](auto& page) { return page->num == General; })) {
        auto page = make<EventTutorialEntity>();
        page->num = General;
        page->imageIds = {int32_t(TutorialFlag::ImageId::SUMMON_TOP)};
        pages.push_back(page);
        std::ranges::stable_sort(pages, {}, [](auto& p) { return p->num; });
    }
    // The general page is kept whatever its mark says, because the scene flag decides whether it
    // is shown.
    std::erase_if(pages, [](auto& page) { return page->num != General && TutorialFlag::GetGachaFlg(page->num); });
    // The scene flag and the marks are set in the callback, not before the pages open. The
    // callback holds its own copy of the list, which is needed after this method has ended.
    EventTutorialMaster::TutorialChainWithoutCheckStart(pages, [pages] {
        NetworkManager::getRequest<TutorialSetRequest>()->beginRequest(int32_t(Flag::TUTORIAL_LABEL_GACHA_SCENE));
        for (auto& page : pages)
            if (page->num != General) TutorialFlag::SetGachaFlg(page->num);
    });
}
void SummonControl::showHelpImg() {
    auto pages = helpPages(currentGachaInfo.get());
    // The first page speaks for the whole list: its number is checked and marked, then all pages
    // are shown. A list that begins with the general page is left to openSvtEqInfo().
    if (pages.empty() || pages[0]->num == General || TutorialFlag::GetGachaFlg(pages[0]->num)) return;
    TutorialFlag::SetGachaFlg(pages[0]->num);
    EventTutorialMaster::TutorialChainWithoutCheckStart(pages, nullptr);
}
void SummonControl::OnClickHelp() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Asked for by the player, so marks are neither read nor set, and the pages can be opened as
    // often as he likes.
    EventTutorialMaster::TutorialChainWithoutCheckStart(helpPages(currentGachaInfo.get()), nullptr);
}
}
