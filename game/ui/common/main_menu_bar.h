#pragma once
// The bar with which the player goes from screen to screen. Its button opens and closes the list of screens; the
// present one is marked. Without a bar in the scenes its operations do nothing.
//
// A chosen screen is recorded and told to the present scene's state machine as "MAIN_MENU_BAR_SELECT", so that the
// scene can save first; its graph then calls ChangeSelectedScene. Where the graph doesn't take the event, the bar
// changes the scene itself.
#include "game/common/kinds/scene_list.h"
#include "game/common/ui/rect.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/parts/main_menu_bar_button.h"

namespace engine {
class Camera;
class Collider;
}

namespace game {
class ShopNoticeBadge;
struct QuestEntity;

class MainMenuBarBase : public SingletonMonoBehaviour<MainMenuBarBase> {
public:
    using Kind = MainMenuBarButton::Kind;
    static constexpr int32_t SIZEOF = int32_t(Kind::SIZEOF);

    Wired<Panel> panel;
    Wired<GameObject> frame;      // slides out of the screen
    Wired<GameObject> menuList;   // shown while the list is open
    Wired<GameObject> menuButton; // opens and closes it
    Wired<Collider> outSideCollider;
    WiredList<MainMenuBarButton> buttonList{SIZEOF}; // in the order of their kinds
    WiredList<GameObject> noticeList{SIZEOF};        // their badges
    Wired<ShopNoticeBadge> shopLimits;               // what the shop sells for a while, and for how long

    void wake() override;
    void setKind(int32_t kind, int32_t depth);
    void FrameIn(bool isForce);
    void FrameOut(bool isForce);
    void setOpen(bool isOpen);
    bool isOpen() const { return menuList->isActive(); }
    void setMenuButton(bool isEnable, bool isGray);
    void setListButtons(bool enable, int32_t kind);
    void UpdateNoticeNumber();
    void CheckLatestScenarioButtonEnable();
    void CheckTerminalButtonEnable();
    bool IsSpotSelectWait() const;
    void SendSelectSignal(SceneList::Type type, Ref<Record> data = {});
    void ChangeSelectedScene();

    void OnClickMenu();
    void OnClickOutSide();
    void OnClickTerminal();
    void OnClickFormation();
    void OnClickSummon();
    void OnClickCombine();
    void OnClickShop();
    void OnClickFriend();
    void OnClickMyroom();
    void OnClickLatestScenario();
    Callback menuBtnAct;
    std::array<Callback, SIZEOF> dispBtnActs;
    COMPONENT(MainMenuBarBase)

private:
    void slide(float y, bool isForce);
    bool press(Kind kind);
    void select(Kind kind, SceneList::Type type);
    static Ref<QuestEntity> latestScenario();
    std::optional<float> restingY_;
    SceneList::Type selected_ = SceneList::Type::None;
    Ref<Record> selectedData_;
};

struct MainMenuBar {
    enum class Kind : int32_t { NONE, TERMINAL = 2, FORMATION, SUMMON, COMBINE, SHOP, FRIEND, MYROOM };
    static void setMainMenuBar(Kind kind, int32_t depth); // as a scene begins; NONE hides the bar
    static void setMenuActive(bool isActive, Camera* camera = nullptr);
    static void FrameIn(bool isForce);
    static void FrameOut(bool isForce);
    static void SetMenuBtnColliderEnable(bool isEnable, bool isGray);
    static void SetDispBtnColliderEnable(bool enable, MainMenuBarButton::Kind kind); // that one alone
    static void SetMenuBtnAct(Callback action);                                      // at the next opening or closing
    static void SetDispBtnAct(MainMenuBarButton::Kind kind, Callback action);        // at the next press of that one
    static Rect placeOf(MainMenuBarButton::Kind kind); // on the screen; of the menu's own button for SIZEOF
    static void UpdateNoticeNumber();
    static bool IsEnableOutSideCollider(); // the list is open
    static void requestTerminalSceneChange();
};
}
