/*
 * Shows the controls around the support decks and reports what the player does with them. Open
 * gives the same callback to the list, so taps on a place and presses of a button arrive at one
 * function; the buttons pass -1 for deck and place, since they concern neither. Open has to come
 * before any of these buttons is pressed, because the handlers call the callback unchecked. The
 * other methods only set what is visible, from states the caller passes in.
 */
#include "game/friends/support_select_menu.h"
#include "engine/view/grid.h"
#include "engine/view/sprite.h"
#include "game/common/format_text.h"
#include "game/friends/support_select_list_view_manager.h"
#include "game/friends/support_servant_data.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(SupportSelectMenu, decideButton, swapButton, editButton, cancelButton, helpButton, namePanel,
       fixMainQuestSupportDeckButton, fixEventQuestSupportDeckButton, fixMainQuestSupportDeckLabelSprite,
       fixEventQuestSupportDeckLabelSprite, fixMainQuestSupportDeckFrameSprite, fixEventQuestSupportDeckFrameSprite,
       applyMainQuestSupport, applyMainQuestSupportFrame, applyEventQuestSupport, applyEventQuestSupportFrame,
       currentMainQuestSupportSprite, currentEventQuestSupportSprite, supportSelectListViewManager, indicator)
CALLABLE(SupportSelectMenu, OnClickDecide, OnClickCancel, OnClickSwap, OnClickSupportEdit, OnClickDeckName,
         onClickHelpButton)

void SupportSelectMenu::Open(const Decks& decks, int32_t mainDeckIdx, CallbackFunc callback) {
    callbackFunc = std::move(callback);
    auto& list = *supportSelectListViewManager;
    // A copy, taken after the move above has filled callbackFunc.
    list.report = callbackFunc;
    list.CreateList(decks, mainDeckIdx);
}

// ---- what is shown
void SupportSelectMenu::buttonDispSetting(bool isOwn, bool isEditing) {
    auto show = [](UICommonButton& button, bool on) { button.gameObject().isActive(on); };
    // Three states follow from the two flags. Somebody else's deck shows none of these buttons. An
    // own deck being edited shows decide, cancel, edit and a name that can't be pressed. An own
    // deck being chosen shows all but cancel.
    bool isChoosing = isOwn && !isEditing;
    show(*helpButton, isChoosing);
    show(*swapButton, isChoosing);
    show(*cancelButton, isOwn && isEditing);
    show(*decideButton, isOwn);
    show(*editButton, isOwn);
    // While editing, the edit button stands 51 units further right, at -301 instead of -352.
    constexpr Vec3 Editing{-301, -225, 0}, Choosing{-352, -225, 0};
    editButton->gameObject().localPosition(isEditing ? Editing : Choosing);
    show(*namePanel, isOwn);
    namePanel->SetEnable(isChoosing);
    show(*fixMainQuestSupportDeckButton, isChoosing);
    show(*fixEventQuestSupportDeckButton, isChoosing);
}
void SupportSelectMenu::SetActiveSupportApplyIcon(Quests quests, bool isActive, bool isFixed) {
    bool isMain = quests == Quests::MAIN;
    auto& icon = *(isMain ? applyMainQuestSupport : applyEventQuestSupport);
    auto& frame = *(isMain ? applyMainQuestSupportFrame : applyEventQuestSupportFrame);
    icon.gameObject().isActive(isActive);
    frame.gameObject().isActive(isFixed);
    // A hidden icon would leave a gap, so the row is laid out again if the icon stands in one.
    if (auto row = icon.gameObject().getAbove<Grid>()) row->reposition();
}
void SupportSelectMenu::SetActiveCurrentSupportSprite(bool isMain, bool isEvent) {
    currentMainQuestSupportSprite->isActive(isMain);
    currentEventQuestSupportSprite->isActive(isEvent);
    // Only the row of the main quest sprite is laid out, so the event sprite belongs in the same
    // row.
    if (auto row = currentMainQuestSupportSprite->getAbove<Grid>()) row->reposition();
}
// A fixedId above 0 means that a deck is fixed for these quests, and the button then names that
// deck instead of the current one. With fixedId 3 the sprite is btn_txt_set3_2; with fixedId 0 and
// current deck 5 it is btn_txt_set5_1.
void SupportSelectMenu::SetFixDeckButton(Quests quests, int32_t currentId, int32_t fixedId) {
    bool isFixed = fixedId > 0, isMain = quests == Quests::MAIN;
    auto& words = *(isMain ? fixMainQuestSupportDeckLabelSprite : fixEventQuestSupportDeckLabelSprite);
    auto& frame = *(isMain ? fixMainQuestSupportDeckFrameSprite : fixEventQuestSupportDeckFrameSprite);
    words.spriteName(formatText(isFixed ? "btn_txt_set{0}_2" : "btn_txt_set{0}_1", isFixed ? fixedId : currentId));
    // Has to follow the change of sprite, as the size is taken from the new one.
    words.makePixelPerfect();
    frame.gameObject().isActive(isFixed);
}

// ---- buttons
void SupportSelectMenu::OnClickDecide() { callbackFunc(ResultKind::DECIDE, -1, -1); }
void SupportSelectMenu::OnClickCancel() { callbackFunc(ResultKind::CANCEL, -1, -1); }
void SupportSelectMenu::OnClickSwap() { callbackFunc(ResultKind::SWAP, -1, -1); }
void SupportSelectMenu::OnClickSupportEdit() { callbackFunc(ResultKind::EDIT, -1, -1); }
void SupportSelectMenu::OnClickDeckName() { callbackFunc(ResultKind::DECK_NAME, -1, -1); }
// Answered here alone: help opens over the menu, and the callback hears nothing of it.
void SupportSelectMenu::onClickHelpButton() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    EventTutorialMaster::ShowTutorialWithoutCheck(-1, EventTutorialMaster::OpenType::SUPPORT_SETTING, nullptr);
}
}
