#pragma once
// The panel of the screen for supports: pages of decks, the buttons below them, and the signs that tell which deck
// serves in main quests and which in those of events.
//
// It decides nothing: what the player does goes to the screen, which tells it what to show.
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Sprite;
}
namespace game {
class SupportSelectListViewIndicator;
class SupportSelectListViewManager;
class SupportServantData;
class UICommonButton;

class SupportSelectMenu : public BaseMonoBehaviour {
public:
    enum class ResultKind : int32_t {
        CANCEL,
        DECIDE,
        SELECT_SERVANT,
        SELECT_EQUIP,
        DECK_NAME,
        SWAP,
        EDIT,
        SELECT_FOLLOWER,      // of somebody else's supports
        SUPPORT_INFO_SERVANT, // the player wants to look at it
        SUPPORT_INFO_EQUIP
    };
    using CallbackFunc = std::function<void(ResultKind result, int32_t deckNum, int32_t classPos)>; // -1 of a button
    using Decks = std::vector<Ref<SupportServantData>>;
    enum class Quests : int32_t { MAIN, EVENT };

    Wired<UICommonButton> decideButton, swapButton, editButton, cancelButton, helpButton, namePanel;
    // The buttons that keep a deck for such quests, each with its words and frame; and the signs at decks that serve.
    Wired<UICommonButton> fixMainQuestSupportDeckButton, fixEventQuestSupportDeckButton;
    Wired<Sprite> fixMainQuestSupportDeckLabelSprite, fixEventQuestSupportDeckLabelSprite;
    Wired<Sprite> fixMainQuestSupportDeckFrameSprite, fixEventQuestSupportDeckFrameSprite;
    Wired<Sprite> applyMainQuestSupport, applyMainQuestSupportFrame;
    Wired<Sprite> applyEventQuestSupport, applyEventQuestSupportFrame;
    Wired<GameObject> currentMainQuestSupportSprite, currentEventQuestSupportSprite; // at another player's
    Wired<SupportSelectListViewManager> supportSelectListViewManager;
    Wired<SupportSelectListViewIndicator> indicator;

    void Open(const Decks& decks, int32_t mainDeckIdx, CallbackFunc callback);
    void buttonDispSetting(bool isOwn, bool isEditing); // which buttons there are
    void SetActiveSupportApplyIcon(Quests quests, bool isActive, bool isFixed);
    void SetActiveCurrentSupportSprite(bool isMain, bool isEvent);
    void SetFixDeckButton(Quests quests, int32_t currentId, int32_t fixedId); // 0: none is kept

    void OnClickDecide();
    void OnClickCancel();
    void OnClickSwap();
    void OnClickSupportEdit();
    void OnClickDeckName();
    void onClickHelpButton();
    COMPONENT(SupportSelectMenu)

private:
    CallbackFunc callbackFunc;
};
}
