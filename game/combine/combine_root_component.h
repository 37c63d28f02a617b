#pragma once
// The scene in which servants grow. Its root knows what is shown: the menu beside which a guide stands, one panel, or a
// list of cards over that panel. Every change of it happens behind one fade.
//
// An entry of the menu opens the panel of its kind (CombineMenuControl). What else the scene does are components on the
// same object: CombineSelection chooses cards, CombineGrowth leads from a panel's button to the result and back.
#include "game/common/scene_jump_info.h"
#include "game/common/scene_root_component.h"

namespace game {
class CombineGuideVoice;
class CombineHelpMenu;
class CombineMenuControl;
class CombineSelection;
class CombineTutorial;
class EventBannerComponent;
class GiftButtonCtrl;
class ExUITexture;
class MenuListControl;
class StandFigureBack;
class TitleInfoControl;
struct EventUpValSetupInfo;
struct UserServantEntity;

class CombineRootComponent : public SceneRootComponent {
public:
    enum class State : int32_t {
        INIT,
        INIT_TOP, // the menu
        HELP,
        SVT_COMBINE,
        SVTEQ_COMBINE,
        LIMIT_UP,
        LV_EXCEED,
        SPECIAL_ASCENSION,
        SVT_COSTUME,
        COMMAND_CODE,
        SKILL_COMBINE,
        NP_COMBINE,
        FRIENDSHIP,
        COMMAND_CARD_EXCEED
    };
    enum class MenuState : int32_t { NON, MENU_TOP, BASE_SELECT, MATERIAL_SELECT, COMMAND_CODE_SELECT };
    static constexpr int32_t DEFAULT_FIGURE_ID = 500900, DEFAULT_FIGURE_LIMIT_CNT = 0, DEFAULT_BG_ID = 10600;
    static constexpr const char* BG_ROOT = "Back/back{0}";

    Wired<TitleInfoControl> titleInfo;
    Wired<ExUITexture> backgroundTexture;
    Wired<StandFigureBack> standFigureBack;
    Wired<GameObject> servantBase; // all that belongs to the menu
    Wired<MenuListControl> menuCtr;
    Wired<EventBannerComponent> bannerCtr;
    Wired<CombineHelpMenu> helpMenu;
    Wired<GameObject> maskPanelObj; // takes all touches but those of the header
    Wired<GiftButtonCtrl> gift;
    Ptr<CombineSelection> selection;
    Ptr<CombineGuideVoice> guideVoice;
    Ptr<CombineTutorial> tutorial;

    State state = State::INIT;
    MenuState menuState = MenuState::NON;

    // Covers the screen, arranges it anew and uncovers it, as soon as it is uncovered from the last time. False, and
    // nothing happens, while another change is under way.
    bool change(std::function<void()> arrange, std::function<void()> then = {});
    bool IsChanging() const { return isChanging; }
    void TapMenu(State kind);                                            // an entry of the menu
    void open(State kind, const Ref<UserServantEntity>& base = nullptr); // a panel, from the menu or from another one
    void BackMenu(bool isTimeOver = false); // true: tells that the panel's time is over
    CombineMenuControl* panel(State kind) const; // nothing for one that isn't there
    CombineMenuControl* panel() const { return panel(state); }
    void SetState(State next);
    void SetTitleInfo();
    void CheckCombineEnable(); // how many could grow now
    void SetMaskPanelActive(bool isActive);
    const Ref<EventUpValSetupInfo>& SetupInfo() const { return setupInfo; }             // bonuses of events that run
    const Ref<EventUpValSetupInfo>& FinishSetupInfo() const { return finishSetupInfo; } // and of those just over

    // ---- called by name
    void Init();
    void checkTransitionInfo(); // opens the panel that another scene has asked for
    void leaveForHub();         // "MENU_CANCEL" when another change bars the way
    void OnClickHelp();
    void OnClickBack();

    void wake() override;
    void beginInitialize() override;
    void beginStartUp(const Ref<Record>& data) override;
    void beginStartUp() override;
    void beginFinish() override;
    COMPONENT(CombineRootComponent)

private:
    Task changeScreen(std::function<void()> arrange, std::function<void()> then);
    void DispMain(bool isShow);
    void closeHelp();
    void Quit();

    Ref<SceneJumpInfo> transitionData;
    Ref<EventUpValSetupInfo> setupInfo, finishSetupInfo;
    bool isChanging = false;
};
}
