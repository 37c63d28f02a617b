/*
 * Builds object trees from short layout texts and checks what comes out: which objects fill which
 * fields, how graphs and clips run, and what is reported. A test usually passes its text through
 * readLayout and buildTree, hands the tree to world().addRoot and lets time pass with frames().
 * Two records are compared: say() collects what components and actions did, read with took(), and
 * takeLog() gives the reports. Reading either empties it, so the order of the checks matters.
 * layoutText and wordsOf are globals that a test sets before it builds.
 */
#include "engine/scene/animator.h"
#include "engine/scene/test_parts.h"
#include "engine/view/button.h"
#include "engine/view/label.h"

using namespace engine;

struct TitleInfo : Component {
    // Cell, ItemList and ShopRoot each wire a TitleInfo; because of this mark they share the
    // scene's one instead of getting one each.
    static constexpr bool onePerScene = true;
    Wired<Label> titleLabel;
    COMPONENT(TitleInfo)
};
struct Dialog : Component {
    Wired<GameObject> baseWindow;
    Wired<Button> closeButton;
    Ptr<GameObject> panel;
    // build() asks for the path through this virtual call, so a derived dialog names its own
    // window and button and shares the rest.
    virtual std::string closeBtnPath() const { return "Window/CloseButton"; }
    GameObject& build() override { // starts hidden, with its window and close button
        gameObject().isActive(false);
        // Steps of the path that are missing are made, and existing ones are kept, so a layout may
        // list the window itself. The window is then whatever the button lies in: for
        // BaseWindow/CancleButton that is BaseWindow.
        auto& close = gameObject().childOrNew(closeBtnPath());
        closeButton = &close.ensure<Button>();
        baseWindow = close.parent();
        // Children made for the fields go below the object returned here: the messageLabel that a
        // layout leaves out becomes errorDialog/BaseWindow/messageLabel.
        return *baseWindow;
    }
    // Goes to closeButton by the stem they share, unless the layout says without=OnClickClose.
    void OnClickClose() { say("close"); }
    COMPONENT(Dialog)
};
struct ErrorDialog : Dialog {
    Wired<Label> messageLabel;
    std::string closeBtnPath() const override { return "BaseWindow/CancleButton"; }
    COMPONENT(ErrorDialog)
};
struct Cell : Component {
    Wired<Label> nameLabel;
    // Two is the size when the layout names no more; a child called priceLabel3 makes it three.
    WiredList<Label> priceLabel{2};
    Wired<TitleInfo> titleInfo;
    COMPONENT(Cell)
};
struct ItemList : Component {
    Template<Cell> cell;
    Vec3 pitch{};
    Wired<GameObject> emptyMessageBase;
    Wired<TitleInfo> titleInfo;
    COMPONENT(ItemList)
};
struct ShopRoot : Component {
    Wired<GameObject> buyItemListViewBase;
    Wired<ItemList> buyItemListViewManager;
    Wired<TitleInfo> titleInfo;
    // ErrorDialog is not marked onePerScene, so each field gets a dialog of its own, named after
    // the field.
    Wired<ErrorDialog> errorDialog, retryDialog;
    Wired<Label> titleLabel;
    Wired<StateMachine> myFSM;
    Ptr<GameObject> dragParent, dropParent;
    void Init() { say("init"); }
    void OnClickHelp() { say("help"); }
    void OnClickBack() {
        say("back");
        // The graph decides what the event means: in Start, CLICK_BACK leads to Leave.
        myFSM->send("CLICK_BACK");
    }
    COMPONENT(ShopRoot)
};
struct Pong;
struct Ping : Component { // two that mean each other
    // Filling this makes a Pong, whose own ping has to find the Ping above it. A new Ping there
    // would need another Pong, and so on without end.
    Wired<Pong> pong;
    COMPONENT(Ping)
};
struct Pong : Component {
    Wired<Ping> ping;
    COMPONENT(Pong)
};
FIELDS(Ping, pong)
FIELDS(Pong, ping)
FIELDS(TitleInfo, titleLabel)
FIELDS(Dialog, baseWindow, closeButton, panel)
CALLABLE(Dialog, OnClickClose)
FIELDS(ErrorDialog, messageLabel)
FIELDS(Cell, nameLabel, priceLabel, titleInfo)
FIELDS(ItemList, cell, pitch, emptyMessageBase, titleInfo)
FIELDS(ShopRoot, buyItemListViewBase, buyItemListViewManager, titleInfo, errorDialog, retryDialog, titleLabel, myFSM,
       dragParent, dropParent)
CALLABLE(ShopRoot, Init, OnClickHelp, OnClickBack)

struct Layouts : CleanWorld {};

TEST_F(Layouts, BindWhatAScreenNeeds) {
    layoutText = [](auto& name) { return name == "shop/cell" ? "Cell 5,6\n  priceLabel3 \"9\"\n" : ""; };
    auto& scene =
        world().addRoot(&buildTree(readLayout("ShopRoot dragParent=buyItemListViewBase\n"
                                              "  buyItemListViewBase 180,-30 600x470 off\n"
                                              "    buyItemListViewManager cell=shop/cell pitch=0,-120 pich=3\n"
                                              "  infoButton 430,-250 \"情 \\\"1\\\"\" -> OnClickHelp\n"
                                              "  lamp Lamp 3,4\n"
                                              "graph\n"
                                              "  Start: Init; CLICK_BACK > Leave\n"
                                              "  Leave: wait 0.1\n",
                                              "ShopScene.txt"),
                                   "ShopScene"));
    EXPECT_EQ(takeLog(), "ShopScene.txt:5: \"Lamp\" is no class, place or size\n"
                         "ShopScene.txt:3: buyItemListViewManager has no field pich\n"
                         "ShopScene.txt: made 9 parts that it leaves out: titleInfo errorDialog retryDialog titleLabel "
                         "titleLabel messageLabel messageLabel emptyMessageBase\n");
    auto& root = *scene.get<ShopRoot>();
    auto& list = *root.buyItemListViewManager;
    EXPECT_EQ(list.gameObject().parent(), root.buyItemListViewBase.get());
    EXPECT_EQ(list.pitch.y, -120);
    EXPECT_EQ(root.dragParent.get(), root.buyItemListViewBase.get());
    EXPECT_FALSE(root.dropParent);
    EXPECT_EQ(list.titleInfo.get(), root.titleInfo.get());
    EXPECT_NE(root.titleLabel.get(), root.titleInfo->titleLabel.get()); // not the one inside another component
    EXPECT_NE(root.errorDialog.get(), root.retryDialog.get());
    EXPECT_EQ(root.errorDialog->messageLabel->gameObject().path(), "ShopScene/errorDialog/BaseWindow/messageLabel");
    EXPECT_FALSE(root.errorDialog->gameObject().isActive());

    // seed() gives the object built from shop/cell, and createObject puts a copy of it below the
    // base. The copy must be bound to this scene: it shares the scene's TitleInfo, and its
    // nameLabel, which shop/cell leaves out, lies below the same root.
    auto cell = createObject(&list.cell.seed(list), root.buyItemListViewBase)->get<Cell>();
    EXPECT_EQ(cell->priceLabel.size(), 3u);
    EXPECT_EQ(cell->titleInfo.get(), root.titleInfo.get());
    EXPECT_EQ(&cell->nameLabel->gameObject().root(), &scene);
    EXPECT_EQ(cell->gameObject().name(), "shop/cell(Clone)");
    destroy(&cell->gameObject());
    // The state machine enters Start in a frame, not when the root is added. Without this one,
    // init would not stand first in the record below.
    frames(1);

    // infoButton has its operation from the layout. BackButton was made for OnClickBack, as no
    // field of ShopRoot has that stem.
    for (auto name : {"infoButton", "BackButton"}) scene.child(name)->send("OnClick");
    // build() left the dialog hidden, so it is shown for the press and hidden again before the
    // tree is written.
    root.errorDialog->gameObject().isActive(true);
    scene.child("errorDialog/BaseWindow/CancleButton")->send("OnClick");
    root.errorDialog->gameObject().isActive(false);
    EXPECT_EQ(took(), "init help back close ");
    EXPECT_EQ(root.myFSM->state(), "Leave");

    // Emptied here so that the check after the second build sees only what that build reports.
    takeLog();
    auto written = writeLayout(scene);
    auto& again = buildTree(readLayout(written, "again"), "ShopScene");
    // Writing, reading and building must come back to the same text. The log stays empty as well,
    // because the written form includes the parts that had to be made the first time.
    EXPECT_EQ(writeLayout(again), written);
    EXPECT_EQ(takeLog(), "");
    // This tree was not handed to the world, so the test still owns it.
    delete &again;
}

TEST_F(Layouts, TakeTreesFromOtherLayouts) {
    layoutText = [](auto& name) {
        return name == "Notice"
                   ? "ErrorDialog 0,5 70x30\n  BaseWindow\n    messageLabel \"old\"\n    CancleButton lamp=1\n"
                   : "";
    };
    // The object's own line goes over the one in Notice: the place becomes 9,9 instead of 0,5,
    // while the size 70x30, which the line doesn't give, stays. The child extra joins those of
    // Notice, and panel= can name it.
    auto& scene =
        world().addRoot(&buildTree(readLayout("GameObject\n"
                                              "  errorDialog like=Notice 9,9 panel=extra without=OnClickClose\n"
                                              "    extra\n"
                                              "  other like=Nothing\n",
                                              "S.txt"),
                                   "S"));
    auto& dialog = *scene.child("errorDialog")->get<ErrorDialog>();
    EXPECT_EQ(dialog.gameObject().localPosition(), Vec3(9, 9, 0));
    EXPECT_EQ(dialog.gameObject().size, Vec2(70, 30));
    EXPECT_EQ(dialog.messageLabel->text(), "old");
    EXPECT_EQ(dialog.panel.get(), scene.child("errorDialog/extra"));
    // The field lamp is reported as Notice:4, not with a line of S.txt, because a node remembers
    // the file it came from.
    EXPECT_EQ(takeLog(), "S.txt:4: like=Nothing: no such layout\nNotice:4: CancleButton has no field lamp\n");
}

// Else a screen would go without it for good, and nobody would know.
TEST_F(Layouts, AFieldThatMissesWhatLiesBesideItIsTold) {
    // Builds the same screen each time, with an addition to the dialog's line and one to the
    // panel's, and returns the reports. The panel lies below front, not below the dialog, so the
    // dialog's Ptr can't find it by name.
    auto logOf = [](const std::string& named, const std::string& beside) {
        delete &buildTree(readLayout("GameObject\n"
                                     "  dialog ErrorDialog without=OnClickClose" +
                                         named +
                                         "\n    BaseWindow\n      messageLabel\n      CancleButton\n"
                                         "  front\n    panel" +
                                         beside,
                                     "S.txt"),
                          "S");
        return takeLog();
    };
    EXPECT_EQ(logOf("", ""), "S.txt:7: S/dialog doesn't see its panel here: it needs panel=, with a path or none\n");
    EXPECT_EQ(logOf(" panel=front/panel", ""), "");
    EXPECT_EQ(logOf(" panel=none", ""), "");
    // A panel that has a text of its own counts as there for itself, so nothing is told.
    EXPECT_EQ(logOf("", " \"for itself\""), "");
}

// Two pages of one kind have parts with the same names.
TEST_F(Layouts, NamesMeanWhatStandsNearest) {
    auto& scene = world().addRoot(&buildTree(readLayout("pages\n"
                                                        "  one\n"
                                                        "    question Dialog panel=menu\n"
                                                        "    menu\n"
                                                        "  two\n"
                                                        "    question Dialog panel=menu\n"
                                                        "    menu\n",
                                                        "Pages.txt"),
                                             "pages"));
    // Each question must get the menu beside it. A search from the root would give the first
    // page's menu to both.
    for (auto page : scene.children())
        EXPECT_EQ(page->child("question")->get<Dialog>()->panel.get(), page->child("menu")) << page->name();
}

TEST_F(Layouts, TwoClassesMayMeanEachOther) {
    auto& scene = world().addRoot(new GameObject("scene"));
    // Nothing is built from a layout here: add() alone has to wire the component, and as the scene
    // is already shown, the Pong made for it is live at once.
    auto& ping = scene.add<Ping>(); // later, on a shown object
    EXPECT_EQ(ping.pong->ping.get(), &ping);
    EXPECT_TRUE(ping.pong->isLive());
}

struct TitleBar : Component {
    static constexpr bool onePerScene = true;
    Wired<GameObject> backBtn;
    COMPONENT(TitleBar)
};
struct MenuRoot : Component {
    Wired<TitleBar> titleBar;
    // Both names fit OnClickInfo, but only infoBtn gets the operation. A press on info says
    // nothing, so the record below has a single info.
    Wired<GameObject> infoBtn, info;
    void OnClickBack() { say("back"); }
    void OnClickInfo() { say("info"); }
    COMPONENT(MenuRoot)
};
FIELDS(TitleBar, backBtn)
FIELDS(MenuRoot, titleBar, infoBtn, info)
CALLABLE(MenuRoot, OnClickBack, OnClickInfo)

TEST_F(Layouts, ButtonsAreFoundByTheirNames) {
    auto& root =
        *world()
             .addRoot(&buildTree(readLayout("MenuRoot layer=Menu rotation=90\n  infoBtn scale=2,1\n", "m"), "m"))
             .get<MenuRoot>();
    root.titleBar->backBtn->send("OnClick"); // the title bar's back button belongs to the scene's root
    root.infoBtn->send("OnClick");
    root.info->send("OnClick");
    EXPECT_EQ(took(), "back info ");
    EXPECT_EQ(layerName(root.infoBtn->layer()), "Menu");
    // A scale of two numbers leaves the third at 1.
    EXPECT_EQ(root.infoBtn->localScale(), Vec3(2, 1, 1));
    // The writer has its own order of fields: rotation comes before layer, though the layout above
    // gives them the other way round.
    EXPECT_TRUE(writeLayout(root.gameObject()).starts_with("MenuRoot rotation=90 layer=Menu\n"));
}

struct Touched : Component { // a touch calls it by itself
    void OnClick() { say("touch"); }
    COMPONENT(Touched)
};
FIELDS(Touched)
CALLABLE(Touched, OnClick)
TEST_F(Layouts, ATouchIsToldOnceWhateverALayoutNames) {
    // The layout names OnClick for own, which a touch already calls by itself, so binding it as
    // well would say touch twice. part has no component with that operation and reaches the one
    // above it, also once.
    auto& root =
        world().addRoot(&buildTree(readLayout("root\n  own Touched -> OnClick\n    part -> OnClick\n", "m"), "m"));
    root.find("own")->send("OnClick");
    EXPECT_EQ(took(), "touch ");
    root.find("part")->send("OnClick");
    EXPECT_EQ(took(), "touch ");
}

// ---- state machines
struct Count : Action {
    enum class Way { DOWN, UP };
    Way way = Way::DOWN;
    Bound<int32_t> number;
    Bound<std::string> sendEvent;
    Bound<Component*> who;
    int32_t left = 0;
    // Runs before the layout's values are set: way is UP here, then way=DOWN goes over it. So the
    // record says count0, not count1.
    void reset() override { way = Way::UP; }
    void enter() override {
        left = number.get();
        say("count" + std::to_string(int(way)) + (who.get() ? "+" : ""));
        // With nothing to count there is no update to wait for, so the action ends on entering.
        if (!left) finish();
    }
    void update() override {
        // Writes through the binding, so with number=n the graph's own variable goes from 2 to 1
        // to 0.
        number = --left;
        if (left > 0) return;
        // Has to come before finish(): the state has exits for both DONE and FINISHED, and the
        // test expects the one for DONE, to Pause.
        raise(sendEvent.get());
        finish();
    }
    void leave() override { say("left"); }
    COMPONENT(Count)
};
FIELDS(Count, way, number, sendEvent, who)
struct Logic : Component {
    void Step(const std::string& s, int32_t n) { say(s + std::to_string(n)); }
    void Answer() {
        get<StateMachine>()->send("NOBODY");
        // The state is not left in the middle of this call, nor before its remaining actions:
        // asked and then w2 from Step are still said before Count is entered. NOBODY, which no
        // state listens for, changes nothing.
        get<StateMachine>()->send("ANSWER");
        say("asked");
    }
    // Calls through an empty Ptr on purpose. It is reported as a missing object with the line of
    // the graph, and the actions after it still run.
    void Fail() { Ptr<Logic>()->Answer(); }
    COMPONENT(Logic)
};
FIELDS(Logic)
CALLABLE(Logic, Step, Answer, Fail)

TEST_F(Layouts, StateMachine) {
    auto& o = buildTree(readLayout("Logic\ngraph\n  object Self, int n = 2, text word\n  any: RESET > Idle Wait\n"
                                   "  Idle Wait: GO > Ask\n  Ask: Answer; Step word n; ANSWER > Count\n"
                                   "  Count: Fail; Count number=n who=Self sendEvent=DONE way=DOWN\n"
                                   "    Step \"two words\" 5; FINISHED > Idle Wait; DONE > Pause\n"
                                   "  Pause: wait 0.25; Step end 1; FINISHED > Loop\n  Loop: FINISHED > Loop\n",
                                   "logic.txt"),
                        "logic");
    auto& m = *o.get<StateMachine>();
    m.set("word", "w");
    // A text that is no number leaves n at 2, as w2 below shows. The graph declares no variable
    // gone, and setting it does no harm to the run.
    m.set("n", "no number");
    m.set("Self", o.get<Logic>());
    m.set("gone", 1);
    m.send("GO"); // waits for the start
    world().addRoot(&o);
    EXPECT_EQ(m.state() + "|" + took(), "|");
    EXPECT_TRUE(m.hasGlobal("RESET"));
    EXPECT_FALSE(m.hasGlobal("GO"));
    frames(1); // one update of the action happens in it
    // One frame goes from Idle Wait through Ask to Count. There, word and n are replaced by their
    // values, w and 2, while the quoted text is taken as it is.
    EXPECT_EQ(m.state() + "|" + took(), "Count|asked w2 count0+ two words5 ");
    EXPECT_EQ(takeLog(), "logic.txt:7: Fail: missing: object\n");
    o.isActive(false);
    frames(3);
    o.isActive(true); // stood still
    // The three frames while the object was off don't count: n is still 1, after the single update
    // before.
    EXPECT_EQ(m.state() + std::to_string(m.get<int32_t>("n")), "Count1");
    frames(1);
    // The second update brings n to 0 and raises DONE; leave() then says left on the way to Pause.
    EXPECT_EQ(m.state() + std::to_string(m.get<int32_t>("n")) + took(), "Pause0left ");
    frames(1);
    EXPECT_EQ(took(), "");
    frames(2);
    // The wait of 0.25 is over only now. No variable is called end, so the word itself is passed.
    EXPECT_EQ(took(), "end1 ");
    // Loop has no actions, so it finishes at once and leads to itself. The machine reports this
    // and stops following it instead of hanging, and RESET still gets it out.
    EXPECT_EQ(takeLog(), "logic: the states of logic.txt chase each other at Loop\n");
    m.send("RESET");
    takeLog();
    EXPECT_EQ(m.state(), "Idle Wait");
}

struct Point : Action { // may name an object, or have it in a variable, itself or as one of its components
    Bound<GameObject*> at;
    Bound<Logic*> logic;
    void enter() override {
        say((at.get() ? at.get()->name() : "-") + "/" + (logic.get() ? logic.get()->gameObject().name() : "-"));
        finish();
    }
    COMPONENT(Point)
};
struct Row : Component {
    WiredList<Label> price{2};
    COMPONENT(Row)
};
FIELDS(Point, at, logic)
FIELDS(Row, price)

TEST_F(Layouts, ObjectsAreNamedInGraphsAndLists) {
    // gone names no object, so it is reported and left out, and the list closes up: two entries
    // remain, and silver moves to index 1.
    auto& o = world().addRoot(
        &buildTree(readLayout("Row price=gold,gone,silver\n"
                              "  gold\n"
                              "  silver Logic\n"
                              "graph\n"
                              "  object Self\n"
                              "  Start: Point at=gold logic=silver; Point at=Self logic=Self; Point at=gone\n",
                              "shop"),
                   "o"));
    EXPECT_EQ(takeLog(), "shop:1: price: no object gone\n");
    auto& row = *o.get<Row>();
    ASSERT_EQ(row.price.size(), 2u);
    EXPECT_EQ(row.price[1].gameObject().name(), "silver");
    // Set before the first frame, since Start runs in it. Self holds a component here, yet at=
    // takes its object and logic= the component, so both print silver.
    o.get<StateMachine>()->set("Self", o.child("silver")->get<Logic>());
    frames(1);
    EXPECT_EQ(took(), "gold/silver silver/silver -/- ");
}

TEST_F(Layouts, TextsMayBeKeptElsewhere) {
    layoutText = [](auto& name) { return name == "sign" ? "Label words=OPEN\n" : ""; };
    std::string open = "Open";
    // The old function is kept and put back at the end, because this one refers to the local open
    // and must not outlive the test.
    auto none = std::exchange(wordsOf, [&](auto& key) -> const std::string& { return key == "OPEN" ? open : key; });
    // The four ways to a text: a key of its own, the key from sign, another key in place of that
    // one, and a plain text in place of the key. OTHER is unknown to wordsOf above, which gives
    // the key back as the text.
    auto& root = world().addRoot(&buildTree(readLayout("-\n"
                                                       "  plain words=OPEN fontSize=20\n"
                                                       "  same like=sign\n"
                                                       "  other like=sign words=OTHER\n"
                                                       "  own like=sign \"Mine\"\n",
                                                       "signs"),
                                            "signs"));
    auto all = [&](GameObject& top) {
        std::string texts;
        for (auto label : top.allBelow<Label>()) texts += label->text() + " ";
        return texts;
    };
    EXPECT_EQ(all(root), "Open Open OTHER Mine ");
    open = "Closed"; // whoever shows it shows what it says now
    EXPECT_EQ(all(root), "Closed Closed OTHER Mine ");
    // A copy keeps the key and not the words shown at the time; the written layout below does the
    // same.
    EXPECT_EQ(all(copy(root, nullptr)), "Closed Closed OTHER Mine ");
    auto& again = world().addRoot(&buildTree(readLayout(writeLayout(root), "again"), "again"));
    EXPECT_EQ(all(again), "Closed Closed OTHER Mine ");
    EXPECT_EQ(writeLayout(again), writeLayout(root));
    // Setting a text drops the key, even when the text is empty: the label shows nothing instead
    // of Closed.
    root.child("plain")->get<Label>()->text("");
    EXPECT_EQ(all(root), " Closed OTHER Mine ");
    wordsOf = none;
}

// ---- what a state waits for before it has finished
struct Worker2 : Component {
    Task Slow() {
        // The state Work that calls this stays until the task is over, not just until the call
        // returns.
        co_await seconds(0.15);
        say("slow");
    }
    COMPONENT(Worker2)
};
FIELDS(Worker2)
CALLABLE(Worker2, Slow)

struct GoNext : Action {
    // Never left empty, since enter() calls it without asking and an empty std::function throws.
    std::function<void()> inEnter = [] {};
    void enter() override {
        inEnter();
        finish();
    }
    COMPONENT(GoNext)
};
FIELDS(GoNext)

TEST_F(Layouts, AStateFinishesWithItsTasksAndClips) {
    auto& o =
        world().addRoot(&buildTree(readLayout("Worker2\n"
                                              "  lamp\n"
                                              "clips\n"
                                              "  flash 0.3\n"
                                              "  glow 0.1 Loop\n"
                                              "graph\n"
                                              "  text which = flash, int gender = 2\n"
                                              "  Work: Slow; FINISHED > Show\n"
                                              "  Show: hide lamp; play which; play glow lamp; FINISHED > Choose\n"
                                              "  Choose: when gender 1 HIM; when gender 2 HER; HIM > Work; HER > End\n"
                                              "  End: sound sy1\n",
                                              "logic.txt"),
                                   "o"));
    // Set after the tree is built but before the first frame, so it is in place when End plays
    // sy1.
    StateMachine::playSound = [](auto& name) { say(name); };
    auto& machine = *o.get<StateMachine>();
    std::string states;
    // Notes the first letter of the state after each frame. Work lasts as long as its task, Show
    // as long as the clip flash; the looping glow doesn't hold it, as lamp has no clip player.
    // Choose doesn't show up, because gender is 2 and HER leads on to End within the same frame.
    for (int32_t i = 0; i < 8; ++i) {
        frames(1);
        states += machine.state()[0];
    }
    EXPECT_EQ(states, "WWSSSEEE");
    EXPECT_EQ(took(), "slow sy1 ");
    EXPECT_EQ(takeLog(), "logic.txt:9: play: missing: clip player\n");
    EXPECT_FALSE(o.child("lamp")->isActive());
}

TEST_F(Layouts, AnimatorsGoByTriggersAndTellTheirStates) {
    auto& o = world().addRoot(&buildTree(readLayout("Animator\n"
                                                    "clips\n"
                                                    "  idle 0.1 Loop\n"
                                                    "  wave 0.2\n"
                                                    "graph\n"
                                                    "  any: Wave > Wave\n"
                                                    "  Idle: play idle\n"
                                                    "  Wave: play wave; GoNext; FINISHED > Idle\n",
                                                    "actor.txt"),
                                         "actor"));
    auto& animator = *o.get<Animator>();
    // Stops the test if the action is missing, as the next line takes the first entry.
    ASSERT_EQ(animator.actions<GoNext>().size(), 1u);
    animator.actions<GoNext>()[0]->inEnter = [] { say("next"); };
    frames(1);
    animator.trigger("Wave");
    EXPECT_EQ(animator.state() + " " + took(), "Wave next ");
    // At speed 0 the clip wave doesn't move on, so even nine frames don't finish the state.
    animator.speed(0);
    frames(9);
    animator.trigger("Wave");
    // The trigger is not acted on while the animator stands still: next is not said again.
    EXPECT_EQ(animator.state() + took(), "Wave");
    animator.speed(2);
    frames(1);
    // The trigger was kept, and with time running again it enters Wave anew.
    EXPECT_EQ(took(), "next ");
    frames(3);
    // At double speed the 0.2 seconds of wave pass in half the time, and FINISHED leads back to
    // Idle.
    EXPECT_EQ(animator.state(), "Idle");
}
