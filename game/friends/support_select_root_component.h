#pragma once
// The screen on which the player puts together what others may borrow: support decks, one to a page, and which of them
// serves in main quests and which in those of events.
//
// Changes to a deck are made here and sent together; until then (isEdit) the page stays, and leaving asks first. Each
// thing that the player does is one task; while it runs nothing else counts.
//
// With a SupportInfoJump it shows what somebody else lends, and changes nothing. The same record goes back, with the
// class that was chosen there, or -1.
#include "game/common/scene_root_component.h"
#include "game/friends/support_select_menu.h"

namespace game {
class CancelConfirmMenu;
class FollowerQuestInfomationDraw;
class SupportInfoJump;
class SupportSelectConfirmMenu;
class SupportServantSelectMenu;
class TitleInfoControl;
class UISkinSprite;
struct EventUpValSetupInfo;
struct SceneJumpInfo;

class SupportSelectRootComponent : public SceneRootComponent {
public:
    static constexpr const char* INITIAL_PAGE_INDEX = "SUPPORT_SETTING_SCENE_INITIAL_PAGE_INDEX";
    using Decks = SupportSelectMenu::Decks;

    Ptr<UISkinSprite> backSkinSprite;
    Wired<GameObject> blackMask;
    Wired<TitleInfoControl> titleInfo;
    Wired<SupportSelectMenu> supportSelectMenu;
    Wired<SupportServantSelectMenu> supportServantSelectMenu;
    Wired<SupportSelectConfirmMenu> supportSelectConfirmMenu;
    Wired<CancelConfirmMenu> cancelConfirmMenu;
    Wired<FollowerQuestInfomationDraw> followerQuestInfomationDraw; // of the quest for which one is chosen

    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override;
    void beginFinish() override;
    using SceneRootComponent::beginStartUp;
    void Init(); // the screen is seen
    void OnClickBack();
    void OnClickFixMainQuestSupportDeck() { keep(0); }
    void OnClickFixEventQuestSupportDeck() { keep(1); }

    const Decks& decks() const { return decks_; } // for the editor
    void reload();                                // as the server has them
    void setEditUI(bool editOn);
    COMPONENT(SupportSelectRootComponent)

private:
    using Result = SupportSelectMenu::ResultKind;
    using Quests = SupportSelectMenu::Quests;

    // ---- the way in and out
    void showOwn();
    void showOthers();
    void reset();
    void leave();
    void leaveWith(int32_t classId);

    // ---- what the player does
    void EndSupportSelectMenu(Result result, int32_t deckNum, int32_t classPos);
    void swapEquip(int32_t from, int32_t to);
    void keep(size_t quests);
    bool isActing() const;
    Task chooseServant(int32_t classPos);
    Task chooseEquip(int32_t classPos);
    Task save();
    Task goBack();
    Task showServant(int32_t classPos);
    Task showEquip(int32_t classPos);
    void chooseFollower(int32_t classPos);
    void endChoice(); // of a servant or equipment

    // ---- which decks serve
    void turned();
    void showServing();
    int32_t servingDeck(size_t quests) const { return kept[quests] ? kept[quests] : page + 1; }
    Ref<SupportServantData> deck() const;

    Decks decks_; // the player's by their number; or what somebody else lends, for main quests and for events
    Ref<EventUpValSetupInfo> eventSetupInfo;
    Ref<SupportInfoJump> supportInfoJump;
    Ref<SceneJumpInfo> sceneJumpInfo;
    int32_t page = 0;
    std::array<int32_t, 2> kept{}; // by Quests: the deck that serves there whichever page is open; 0: the open one
    bool isEdit = false, isDragSwapState = false;
    uint32_t acting = 0;
};
}
