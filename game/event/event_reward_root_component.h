#pragma once
// The screen of one event: what can be bought, drawn and earned there, a tab for each. A guide receives the player on
// every tab, which has its own picture and music.
//
// What a tab shows is an EventRewardPanel of its own. The player goes from tab to tab by the buttons, the arrows, or by
// pushing the guide aside: the next tab's guide stands beside him.
#include "game/common/kinds/gift.h"
#include "game/common/scene_jump_info.h"
#include "game/common/scene_root_component.h"
#include "game/event/event_guide.h"
#include "game/masterdata/tables/event/event_tutorial.h"

namespace engine {
class Sprite;
}
namespace game {
class Carousel;
class EventRewardPanel;
class EventRewardTabs;
class EventSvtControl;
class ExUITexture;
class GiftButtonCtrl;
class ShopActionManager;
class TitleInfoControl;
class UIStandFigureR;
struct EventEntity;

class EventRewardRootComponent : public SceneRootComponent {
public:
    static constexpr int32_t DEFAULT_BG_ID = 10310;
    static constexpr int32_t DEFAULT_INFOPANEL_HEIGHT = -202, DEFAULT_SLIDERPANEL_HEIGHT = -262;
    static constexpr float CHANGE_TIME = 0.4f; // seconds, of picture and music
    static constexpr float OPEN_TIME = 0.3f;   // before a tab's rows come in
    static constexpr float SHIFT_LOGO = 20;    // units between the event's logo and what stands beside it

    Wired<TitleInfoControl> titleInfo;
    Wired<EventRewardTabs> tabs;
    WiredList<ExUITexture> backgroundTextures{2}; // the present one, and the one before
    Wired<Carousel> sliderInfo;                   // a guide for each tab
    Wired<EventSvtControl> svtVoiceCtr;
    Wired<ShopActionManager> shopActions;
    Wired<Sprite> eventLogoSprite, eventLogoBgSprite, tabTypeImage, titleTxtSprite;
    Wired<GameObject> maskPanel; // while a tab shows something, nothing can be touched
    Wired<GameObject> helpObj, playBntObj, voicePlayEffect;
    Wired<GameObject> infoPanel, indexPanel; // at the guide's feet: what the tab is for, and which one it is
    Wired<GameObject> ground;                // of the list
    Wired<GiftButtonCtrl> giftButtonControl;

    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override; // a SceneJumpInfo with the event, and maybe the tab
    void beginFinish() override;
    void beginResume() override;
    void update() override; // the screen closes with its event
    using SceneRootComponent::beginResume;
    using SceneRootComponent::beginStartUp;

    void OnClickBack();
    void OnClickHelp();
    void OnClickSvt(); // says something, or no more

    // ---- pictures of the event's own, as large as they were drawn, unless what they lie on is smaller; without one
    // the sprite is empty
    static bool setRewardInfoImg(Sprite* sprite, const std::string& imgName);
    static void letter(Sprite& sprite, const std::string& imgName, GameObject& word); // or the word stays
    static bool SetRewardRaritySprite(Sprite* sprite, Gift::Type giftType, int32_t objectId, int32_t rarityId);

    // ---- for the tabs
    const EventGuide& currentGuide() const { return guides[current]; }
    std::string guideName() const;
    std::string voiceAssetName() const { return voiceSheet; }
    bool isInput() const; // nothing is under way, on the tab or between two
    void hush();
    void calmDown(); // the guide looks as before
    void PlayPurchaseSvtVoice(int32_t purchaseShopId);
    bool IsShopVoiceWait() const; // what was bought is told after it
    void playBGM();               // again, after something with music of its own
    void refreshHeader();         // after something that changed what the player has
    void setDisp(bool isDisp);    // false: only the guide stays beside what the tab shows
    // What lies at the guide's feet; above a window of the tab it stands higher.
    void placeInfo(int32_t height);

    // ---- for the state machine
    void init();            // sends "SET_END"
    void ReturnCallScene(); // "MENU_CANCEL" when another change bars the way
    COMPONENT(EventRewardRootComponent)

private:
    using Row = Ref<EventRewardSceneEntity>;
    size_t firstTab() const;
    Task load();
    Task begin();
    Task choose(size_t tab);
    Task leave();
    Task change(size_t tab);
    bool mayTurn() const { return isTurning || isInput(); }
    void SetEventLogo();
    void AdjustmentShiftInfo();
    void takeRoomOfTabs(); // a single one has no buttons
    void showTab();        // its title, music and picture
    void openPanel();      // what it offers
    void closePanel();
    void hearOfSlider();
    void showGuides();
    void showPage(GameObject& page, size_t tab);
    UIStandFigureR* figure() const;
    bool hasArrows() const;
    void greet(bool isHeard = true); // or the guide only gets ready to speak
    Task welcome();
    void speak(bool isWelcome = false);
    void holdVoice(const std::string& sheet, bool isGreeting = false);
    EventTutorialMaster::OpenType helpKind() const;
    void hearOfGifts();
    void showBackground(const EventRewardSceneEntity& row);
    Task explain();
    void finish(); // the event can't be shown, or is over

    Ref<SceneJumpInfo> jumpInfo;
    Ref<EventEntity> event;
    std::vector<Row> rows; // of the open tabs
    size_t current = 0;
    std::vector<EventGuide> guides; // of each open tab
    Ptr<EventRewardPanel> panel;
    std::string bgmName, voiceSheet;
    int32_t backgroundId = 0;
    int64_t checkedAt = 0;
    bool hasNotifications = false, hasRoomOfTabs = false;
    bool isBusy = true, isTurning = false; // on its way to a tab: he may still choose another
};
}
