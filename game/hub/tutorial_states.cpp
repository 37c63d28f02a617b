/*
 * Builds the states that guide the player's finger through the hub during the opening tutorial. A
 * spot state leads to its quest state and a menu state to its entry state; the quest and entry
 * states end in NORMAL, which does nothing of its own. These pairs aren't linked to one another
 * here: PlayTutorial picks the one to start from the progress CheckTutorial found. The taps come
 * long after begin has returned, so the callbacks hold copies of the Arrow and handles to the hub,
 * not references to locals.
 */
#include "game/hub/tutorial_states.h"
#include "engine/view/bars.h"
#include "engine/view/collider.h"
#include "engine/view/scroll_view.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/hub/quest_board_list_view_manager.h"
#include "game/hub/scr_player_status.h"
#include "game/hub/scr_terminal_list_top.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/src_spot_base_prefab.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"

namespace game {
using STATE = TerminalSceneComponent::STATE;
using BarButton = MainMenuBarButton::Kind;

// A small value, copied into the callbacks that close it. open and close both choose by message,
// so the copy that closes must have the same one, or the wrong kind of arrow would be told to go.
struct Arrow {
    Vec2 place;
    float way;
    Rect bright;
    const char* message; // nothing: an arrow alone
    Vec2 messagePlace{};

    void open(Callback opened) const {
        auto ui = CommonUI::Instance();
        if (message)
            ui->OpenTutorialNotificationDialogArrow(text(message), place, bright, way, messagePlace, -1, opened);
        else
            ui->OpenTutorialArrowMark(place, way, bright, opened);
    }
    void close(Callback closed) const {
        auto ui = CommonUI::Instance();
        message ? ui->CloseTutorialNotificationDialogArrow(closed) : ui->CloseTutorialArrowMark(closed);
    }
};

// A place on the map.
class StateSpotArrow : public IState<TerminalSceneComponent> {
public:
    StateSpotArrow(const char* message, STATE next) : message_(message), next_(next) {}
    void begin(TerminalSceneComponent& hub) override {
        mIsGoNext = false;
        Ptr<SrcSpotBasePrefab> spot = hub.TerminalMap()->GetFocusSpot();
        Arrow arrow{hub.TUTORIAL_SPOT_ARROW_POS, hub.TUTORIAL_SPOT_ARROW_WAY, hub.TUTORIAL_SPOT_ARROW_RECT, message_,
                    hub.TUTORIAL_SPOT_MESSAGE_POS};
        // The place takes a tap once the arrow is open, not before. There may be no focused place,
        // hence the check.
        arrow.open([spot] {
            if (spot) spot->SetBtnColliderEnable(true);
        });
        hub.TerminalMap()->SetMapCamera_FocusSpot(spot, 0.5f, {});
        hub.TerminalMap()->SetSpotClickAct(
            [arrow, self = Ref<StateSpotArrow>(this)] { arrow.close([self] { self->mIsGoNext = true; }); });
    }
    void update(TerminalSceneComponent& hub) override {
        using Mode = QuestBoardListViewManager::InitMode;
        // Both conditions are needed, in whichever order they come true. If the arrow has closed
        // while the boards are still on their way, mIsGoNext waits here, because the next state
        // points at a quest on those boards.
        auto boards = hub.TerminalList()->GetQuestBoardListViewManager()->GetInitMode();
        bool isThere = boards == Mode::VALID || boards == Mode::INPUT; // it slid in, or the screen faded in with it
        if (mIsGoNext && isThere) hub.SetState(next_);
    }

private:
    const char* message_;
    STATE next_;
    bool mIsGoNext = false; // the place was tapped, and the arrow has gone
};
struct StateTutorial1_SpotArrow : StateSpotArrow {
    StateTutorial1_SpotArrow() : StateSpotArrow("TUTORIAL_MESSAGE_TERMINAL_SPOT1", STATE::TUTORIAL1_QUEST_ARROW) {}
};
struct StateTutorial2_SpotArrow : StateSpotArrow {
    StateTutorial2_SpotArrow() : StateSpotArrow("TUTORIAL_MESSAGE_TERMINAL_SPOT2", STATE::TUTORIAL2_QUEST_ARROW) {}
};
struct StateTutorial4_SpotArrow : StateSpotArrow {
    StateTutorial4_SpotArrow() : StateSpotArrow(nullptr, STATE::TUTORIAL4_QUEST_ARROW) {}
};

// The place's first quest.
class StateQuestArrow : public IState<TerminalSceneComponent> {
public:
    explicit StateQuestArrow(const char* message) : message_(message) {}
    void begin(TerminalSceneComponent& hub) override {
        Ptr<ScrTerminalListTop> list = hub.TerminalList();
        Arrow arrow{hub.TUTORIAL_QUEST_ARROW_POS, hub.TUTORIAL_QUEST_ARROW_WAY, hub.TUTORIAL_QUEST_ARROW_RECT, message_,
                    hub.TUTORIAL_QUEST_MESSAGE_POS};
        auto boards = list->GetQuestBoardListViewManager();
        // The arrow points at a fixed spot on the screen, so the quest must not move from under
        // it. The bar loses its colliders here; the scroll view and the quest's own dragging are
        // switched off once the arrow is open.
        if (auto bar = boards->scrollBar) {
            for (auto collider : bar->gameObject().allBelow<Collider>()) destroy(collider);
        }
        arrow.open([list, boards = Ptr<QuestBoardListViewManager>(boards)] {
            if (boards->scrollView) boards->scrollView->isEnabled(false);
            auto quest = list->GetFocusQuest();
            if (!quest) return;
            quest->SetInput(true);
            if (auto drag = quest->gameObject().getBelow<DragScrollView>()) drag->isEnabled(false);
        });
        list->SetQuestClickAct(
            [arrow, hub = Ptr<TerminalSceneComponent>(&hub)] { arrow.close([hub] { hub->SetState(STATE::NORMAL); }); });
    }

private:
    const char* message_;
};
struct StateTutorial1_QuestArrow : StateQuestArrow {
    StateTutorial1_QuestArrow() : StateQuestArrow("TUTORIAL_MESSAGE_TERMINAL_QUEST1") {}
};
struct StateTutorial2_QuestArrow : StateQuestArrow {
    StateTutorial2_QuestArrow() : StateQuestArrow("TUTORIAL_MESSAGE_TERMINAL_QUEST2") {}
};
struct StateTutorial4_QuestArrow : StateQuestArrow {
    StateTutorial4_QuestArrow() : StateQuestArrow("TUTORIAL_MESSAGE_TERMINAL_QUEST3") {}
};

// ---- the main menu: its button alone, then one of its entries. Each takes a tap from the first moment it is pointed
// at.
static void allowMenuButton(bool isEnable) {
    MainMenuBar::SetMenuBtnColliderEnable(isEnable, false);
    MainMenuBar::SetDispBtnColliderEnable(false, BarButton::SIZEOF);
}
static void pointAtMenu(TerminalSceneComponent& hub, Arrow arrow, STATE next) {
    // The lit area is asked of the menu bar now and replaces what the caller gave. SIZEOF names no
    // single entry and here stands for the menu button itself.
    arrow.bright = MainMenuBar::placeOf(BarButton::SIZEOF);
    arrow.open({});
    allowMenuButton(true);
    MainMenuBar::SetMenuBtnAct(hub.whileAlive([=, hub = Ptr<TerminalSceneComponent>(&hub)] {
        // Shut before the arrow begins to close, so a second tap can't close it twice.
        allowMenuButton(false);
        arrow.close([=] { hub->SetState(next); });
    }));
}
static void pointAtEntry(TerminalSceneComponent& hub, Arrow arrow, BarButton entry, Callback tapped, Callback closed) {
    arrow.bright = MainMenuBar::placeOf(entry);
    // Puts the arrow at the middle of the entry's edge: an entry at x 100, y 200, 80 wide and 60
    // high gives the place 140, 260.
    arrow.place = {arrow.bright.center().x, arrow.bright.y + arrow.bright.height};
    arrow.open({});
    MainMenuBar::SetDispBtnColliderEnable(true, entry);
    MainMenuBar::SetDispBtnAct(entry, hub.whileAlive([=, hub = Ptr<TerminalSceneComponent>(&hub)] {
        MainMenuBar::SetDispBtnColliderEnable(false, BarButton::SIZEOF);
        // tapped runs at the tap itself, closed after the arrow has gone and only if the hub is
        // still there. What must happen even when the tap opens another screen belongs in tapped;
        // what touches the hub belongs in closed.
        if (tapped) tapped();
        arrow.close([=] {
            if (!hub) return; // the tap has led to another screen
            hub->SetState(STATE::NORMAL);
            if (closed) closed();
        });
    }));
}
struct StateTutorial3_MenuArrow : IState<TerminalSceneComponent> {
    void begin(TerminalSceneComponent& hub) override {
        pointAtMenu(hub,
                    {hub.TUTORIAL_MENU_ARROW_POS, hub.TUTORIAL_MENU_ARROW_WAY, hub.TUTORIAL_MENU_ARROW_RECT,
                     "TUTORIAL_MESSAGE_TERMINAL_MENU", hub.TUTORIAL_MENU_MESSAGE_POS},
                    STATE::TUTORIAL3_GACHA_ARROW);
    }
};
struct StateTutorial3_GachaArrow : IState<TerminalSceneComponent> {
    void begin(TerminalSceneComponent& hub) override {
        // The progress is set at the tap, as the hub may be gone before the arrow closes. With _1
        // done, CheckTutorial moves on from the menu arrow to the summons.
        pointAtEntry(
            hub,
            {{}, hub.TUTORIAL_GACHA_ARROW_WAY, {}, "TUTORIAL_MESSAGE_TERMINAL_GACHA", hub.TUTORIAL_MENU_MESSAGE_POS},
            BarButton::SUMMON, [] { TutorialFlag::SetProgress(TutorialFlag::Progress::_1); }, {});
    }
};
struct StateTutorial5_MenuArrow : IState<TerminalSceneComponent> {
    void begin(TerminalSceneComponent& hub) override {
        pointAtMenu(hub,
                    {hub.TUTORIAL_MENU_ARROW_POS2,
                     hub.TUTORIAL_MENU_ARROW_WAY,
                     hub.TUTORIAL_MENU_ARROW_RECT,
                     "TUTORIAL_MESSAGE_COMBINE1",
                     {0, -41}},
                    STATE::TUTORIAL5_COMBINE_ARROW);
    }
};
struct StateTutorial5_CombineArrow : IState<TerminalSceneComponent> {
    void begin(TerminalSceneComponent& hub) override {
        // No message, so the arrow stands alone. Once it has closed, the player status gets back
        // the buttons that CheckTutorial disabled for the length of the tutorial.
        pointAtEntry(hub, {{}, hub.TUTORIAL_MENU_ARROW_WAY, {}, nullptr}, BarButton::COMBINE, {},
                     [hub = Ptr<TerminalSceneComponent>(&hub)] {
                         hub->TitleInfo()->setBackBtnColliderEnable(true);
                         hub->PlayerStatus()->EnableAllBtn();
                     });
    }
};
using StateNormal = IState<TerminalSceneComponent>;

std::unique_ptr<CStateManager<TerminalSceneComponent>> makeTutorialStates(TerminalSceneComponent& hub) {
    // The table has room for the values below SIZEOF. A new STATE needs its own add here before
    // PlayTutorial or another state may lead to it.
    auto states = std::make_unique<CStateManager<TerminalSceneComponent>>(hub, int32_t(STATE::SIZEOF));
    states->add(STATE::NORMAL, make<StateNormal>());
    states->add(STATE::TUTORIAL1_SPOT_ARROW, make<StateTutorial1_SpotArrow>());
    states->add(STATE::TUTORIAL1_QUEST_ARROW, make<StateTutorial1_QuestArrow>());
    states->add(STATE::TUTORIAL2_SPOT_ARROW, make<StateTutorial2_SpotArrow>());
    states->add(STATE::TUTORIAL2_QUEST_ARROW, make<StateTutorial2_QuestArrow>());
    states->add(STATE::TUTORIAL3_MENU_ARROW, make<StateTutorial3_MenuArrow>());
    states->add(STATE::TUTORIAL3_GACHA_ARROW, make<StateTutorial3_GachaArrow>());
    states->add(STATE::TUTORIAL4_SPOT_ARROW, make<StateTutorial4_SpotArrow>());
    states->add(STATE::TUTORIAL4_QUEST_ARROW, make<StateTutorial4_QuestArrow>());
    states->add(STATE::TUTORIAL5_MENU_ARROW, make<StateTutorial5_MenuArrow>());
    states->add(STATE::TUTORIAL5_COMBINE_ARROW, make<StateTutorial5_CombineArrow>());
    return states;
}
}
