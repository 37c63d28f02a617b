/*
 * Leads the scene through its states. Init() goes from INIT to the menu; open() and BackMenu()
 * then go through change(), which covers the screen, lets a lambda rearrange it and uncovers it
 * again. `state` says which panel is shown and `menuState` how deep the player is, so the back
 * button can tell a list from a panel and a panel from the menu. isChanging and the state together
 * turn away input that comes at the wrong time. Quit() puts it all back to INIT, without which
 * Init() would do nothing on the next visit.
 */
#include "game/combine/combine_root_component.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/stand_figure_back.h"
#include "game/combine/combine_guide_voice.h"
#include "game/combine/combine_help_menu.h"
#include "game/combine/combine_menu_control.h"
#include "game/combine/combine_selection.h"
#include "game/combine/combine_tutorial.h"
#include "game/combine/menu_list_control.h"
#include "game/common/format_text.h"
#include "game/common/tutorial_flag.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/servant/servant_script.h"
#include "game/masterdata/tables/system/guide.h"
#include "game/net/network_manager.h"
#include "game/net/requests/tutorial_set_request.h"
#include "game/present/gift_button_ctrl.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/list/list_view_sort.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/event_banner.h"
#include "game/userdata/user_servant.h"

namespace game {
using Title = TitleInfoControl::TitleKind;
using Flag = TutorialFlag::Id;
FIELDS(CombineRootComponent, titleInfo, backgroundTexture, standFigureBack, servantBase, menuCtr, bannerCtr, helpMenu,
       maskPanelObj, gift)
CALLABLE(CombineRootComponent, Init, checkTransitionInfo, leaveForHub, OnClickHelp, SetMaskPanelActive)

// ---- life
void CombineRootComponent::wake() {
    selection = get<CombineSelection>();
    guideVoice = get<CombineGuideVoice>();
    tutorial = get<CombineTutorial>();
}
void CombineRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    constexpr int32_t BarDepth = 46;
    setMainMenuBar(int32_t(MainMenuBar::Kind::COMBINE), BarDepth);
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    MeridelSceneManager::endInitialize(this);
}
void CombineRootComponent::beginStartUp(const Ref<Record>& data) {
    transitionData = dynamic_cast<SceneJumpInfo*>(data.get());
    beginStartUp();
}
void CombineRootComponent::beginStartUp() {
    SoundManager::playBgm(BgmManager::GetMainBgmName());
    MainMenuBar::setMenuActive(true);
    auto& events = table<EventMaster>();
    auto running = orEmpty(events.GetEventValUpEventIdList(false)), over = List<int32_t>::empty();
    // What is in this list but not among the running ones has ended. With {3, 5} running and {3,
    // 5, 8} here, only 8 goes to `over`.
    for (auto id : orEmpty(events.GetEventValUpEventIdList(true)))
        if (std::ranges::find(running, id) == running.end()) over.add(id);
    // By end time, the earliest first; the id settles a tie, so that the order is the same each
    // time.
    std::ranges::sort(over.own(), {}, [&](auto id) { return std::pair(events.getEntityFromId(id)->finishedAt, id); });
    setupInfo = make<EventUpValSetupInfo>(running, false);
    finishSetupInfo = make<EventUpValSetupInfo>(over, false);
    auto guide = table<GuideMaster>().getGuideData(int32_t(GuideEntity::GuideType::COMBINE));
    auto figure = guide ? guide->guideImageId : DEFAULT_FIGURE_ID;
    auto stage = guide ? guide->guideLimitCount : DEFAULT_FIGURE_LIMIT_CNT;
    auto face = Face::Type(guide ? guide->guideFaceId : 0);
    standFigureBack->Set(figure, stage, ServantScriptEntity::OffsetKind::MYROOM, face, {});
    guideVoice->LoadVoice({figure, stage, face}, !transitionData);
    auto loaded = whileAlive([this] { SceneRootComponent::beginStartUp(); }); // the screen stays dark until then
    // The guide's own background is tried first, then the default one; the first that
    // SetAssetImage() accepts is left to call `loaded`. Without a guide both ids are 10600.
    for (auto id : {guide ? guide->bgImageId : DEFAULT_BG_ID, DEFAULT_BG_ID})
        if (backgroundTexture->SetAssetImage(formatText(BG_ROOT, id), loaded)) return;
    // Neither image was accepted: the start must go on all the same, or the screen would stay
    // dark.
    loaded();
}
void CombineRootComponent::beginFinish() { Quit(); }
// Closes all panels, not just the shown one, and sets INIT last. From then on change() refuses and
// Init() works again.
void CombineRootComponent::Quit() {
    tutorial->UnBlockTutorial();
    guideVoice->ReleaseVoiceAsset();
    standFigureBack->Quit();
    backgroundTexture->ClearImage();
    selection->Quit();
    for (auto shown : gameObject().allBelow<CombineMenuControl>()) shown->Close();
    helpMenu->Init();
    menuCtr->resetScrollView();
    titleInfo->setBackBtnColliderEnable(true);
    MainMenuBar::SetMenuBtnColliderEnable(true, false);
    maskPanelObj->isActive(false);
    isChanging = false;
    SetState(State::INIT);
}

// ---- the menu
void CombineRootComponent::Init() {
    if (state != State::INIT) return;
    titleInfo->setTitleInfo(myFSM, true, "", Title::COMBINE);
    titleInfo->SetHelpBtn(false);
    auto events = List<Ref<EventEntity>>::empty();
    for (auto& campaign : CombineCampaigns::running())
        if (std::ranges::find(events, campaign->eventEntity) == events.end()) events.add(campaign->eventEntity);
    bannerCtr->SetBanner(events);
    AtlasManager::LoadEventUI(whileAlive([this] { menuCtr->SetMenuEventNotice(); }));
    // The state comes first: SetTitleInfo() chooses the title by it, and OnClickHelp() below does
    // nothing outside INIT_TOP.
    SetState(State::INIT_TOP);
    DispMain(true);
    SetTitleInfo();
    maskPanelObj->isActive(false);
    gift->isTouchable = [this] { return state == State::INIT_TOP && !isChanging; };
    gift->OnGiftOpen = [this] {
        guideVoice->StopVoice();
        MainMenuBar::setMenuActive(false); // it would lie over the box's buttons
    };
    gift->OnGiftClose = [this](bool) {
        MainMenuBar::setMenuActive(true);
        CheckCombineEnable();
        return true;
    };
    ListViewSort::SaveDefaultSmartSort();
    // The tutorial goes before the help: until its end is recorded, the help isn't opened from
    // here.
    if (!TutorialFlag::Get(Flag::TUTORIAL_LABEL_END)) return tutorial->ShowTutorial();
    if (!TutorialFlag::Get(Flag::TUTORIAL_LABEL_COMBINE)) OnClickHelp();
}
void CombineRootComponent::checkTransitionInfo() {
    if (state == State::HELP || !transitionData) return; // who comes for the first time reads the help before
    // Taken out as it is read, so one jump opens a panel once, however often this runs. A name
    // other than these two opens nothing and is dropped.
    auto wanted = std::exchange(transitionData, nullptr)->Name;
    if (wanted == "ServantCombine") open(State::SVT_COMBINE);
    if (wanted == "ServantEQCombine") open(State::SVTEQ_COMBINE);
}
void CombineRootComponent::CheckCombineEnable() { menuCtr->CheckCombineEnable(); }
void CombineRootComponent::DispMain(bool isShow) {
    MainMenuBar::setMenuActive(isShow);
    servantBase->isActive(isShow);
    if (!isShow) return standFigureBack->Fadeout();
    standFigureBack->Fadein();
    CheckCombineEnable();
}
void CombineRootComponent::SetMaskPanelActive(bool isActive) { maskPanelObj->isActive(isActive); }

// ---- what is shown
void CombineRootComponent::SetState(State next) {
    state = next;
    if (state == State::INIT_TOP) menuState = MenuState::NON;
    if (state > State::HELP) menuState = MenuState::MENU_TOP;
}
void CombineRootComponent::SetTitleInfo() {
    // In the order of State from SVT_COMBINE on, so a new state needs its title at the same place.
    // SKILL_COMBINE is 10 and SVT_COMBINE 3, which gives titles[7].
    static constexpr Title titles[] = {Title::SERVANT_COMBINE,
                                       Title::SVT_EQUIP_COMBINE,
                                       Title::LIMIT_COMBINE,
                                       Title::LVEXCEED_COMBINE,
                                       Title::SPECIAL_ASCENSION_COMBINE,
                                       Title::SVT_COSTUME,
                                       Title::COMMANDCARD_COMBINE,
                                       Title::SKILL_COMBINE,
                                       Title::NP_COMBINE,
                                       Title::FRIENDSHIP_EXCEED_COMBINE,
                                       Title::COMMAND_CARD_EXCEED};
    if (state == State::INIT_TOP) titleInfo->changeTitleInfo(true, Title::COMBINE);
    if (state > State::HELP) titleInfo->changeTitleInfo(true, titles[int32_t(state) - int32_t(State::SVT_COMBINE)]);
}
bool CombineRootComponent::change(std::function<void()> arrange, std::function<void()> then) {
    // In INIT nothing may be arranged either, as the scene isn't set up yet or has been left.
    if (isChanging || state == State::INIT) return false;
    // Set before the coroutine starts, so that a second tap during the fade out is already
    // refused.
    isChanging = true;
    run(changeScreen(std::move(arrange), std::move(then)), "change");
    return true;
}
Task CombineRootComponent::changeScreen(std::function<void()> arrange, std::function<void()> then) {
    constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
    auto ui = CommonUI::Instance();
    co_await answer<Told>([&](auto tell) { ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
    try {
        arrange();
    } catch (const std::exception& failure) { // the way back stays open
        log::error(std::string("strengthening: ") + failure.what());
    }
    SetTitleInfo();
    // Freed before the fade in, so that the player can act while the picture returns, and `then`
    // may itself start a change.
    isChanging = false;
    co_await answer<Told>([&](auto tell) { ui->maskFadein(FadeTime, tell); });
    if (then) then();
}

CombineMenuControl* CombineRootComponent::panel(State kind) const {
    for (auto found : gameObject().allBelow<CombineMenuControl>())
        if (found->type == kind) return found;
    return nullptr;
}
void CombineRootComponent::TapMenu(State kind) {
    if (state != State::INIT_TOP || isChanging) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    guideVoice->StopVoice();
    // Asked before the fade, so that an entry whose time has run out doesn't open its panel;
    // closing the notice counts anew. A missing panel is left to open(), which tells of it.
    if (auto wanted = panel(kind); wanted && !wanted->isStillOpen())
        return CommonUI::Instance()->OpenNotificationDialog("", text("SPECIAL_ASCENSION_TIME_OVER_TXT"),
                                                            Callback(whileAlive([this] { CheckCombineEnable(); })),
                                                            {.canMaskTouchClose = true});
    open(kind);
}
void CombineRootComponent::open(State kind, const Ref<UserServantEntity>& base) {
    auto next = panel(kind);
    if (!next) return CommonUI::Instance()->OpenNotBuiltDialog("CombineRootComponent." + std::to_string(int32_t(kind)));
    change([this, next = Ptr<CombineMenuControl>(next), kind, base] {
        // SetState() changes what panel() finds, so the old panel must be closed before it. Coming
        // from the menu there is none.
        if (auto before = panel()) before->Close();
        DispMain(false);
        SetState(kind);
        next->Open();
        // After Open(), which starts with nobody chosen and would forget him.
        if (base) next->SetBase(base);
    });
}
void CombineRootComponent::BackMenu(bool isTimeOver) {
    change(
        [this] {
            if (auto before = panel()) before->Close();
            SetState(State::INIT_TOP);
            DispMain(true);
        },
        [this, isTimeOver] {
            guideVoice->PlayRandomTalvariReturnVoice();
            if (isTimeOver)
                CommonUI::Instance()->OpenNotificationDialog("", text("SPECIAL_ASCENSION_TIME_OVER_TXT"), nullptr,
                                                             {.canMaskTouchClose = true});
        });
}
// One step back for each level: from the menu out of the scene, from a list to its panel, from a
// panel first a step within it, if its Back() takes one, and else to the menu. During a change and
// in the help the button does nothing.
void CombineRootComponent::OnClickBack() {
    if (isChanging || state == State::INIT || state == State::HELP) return;
    if (menuState == MenuState::NON) return titleInfo->sendEvent("GOTO_TERMINAL");
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    if (menuState != MenuState::MENU_TOP) return selection->Back();
    if (auto shown = panel(); !shown || !shown->Back()) BackMenu(shown && !shown->isStillOpen());
}
void CombineRootComponent::leaveForHub() {
    if (!MeridelSceneManager::transitionScene(SceneList::Type::Terminal, MeridelSceneManager::FadeType::BLACK))
        sendMessage("MENU_CANCEL");
}

// ---- help
void CombineRootComponent::OnClickHelp() {
    if (state != State::INIT_TOP || isChanging) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // HELP lasts until closeHelp() is through, which keeps the menu's entries, the gift box and
    // the back button from acting.
    SetState(State::HELP);
    helpMenu->Open(whileAlive([this] { closeHelp(); }));
}
void CombineRootComponent::closeHelp() {
    // Shared by both ways out below. A jump that waited behind the help is taken up here, and
    // INIT_TOP has to be set first, since checkTransitionInfo() returns at once in HELP.
    auto closed = whileAlive([this] {
        if (state != State::HELP) return; // the scene was left meanwhile
        SetState(State::INIT_TOP);
        checkTransitionInfo();
    });
    if (TutorialFlag::Get(Flag::TUTORIAL_LABEL_COMBINE)) return closed();
    // The reply isn't looked at, so whatever it says the help closes; until it comes the state
    // stays HELP.
    NetworkManager::getRequest<TutorialSetRequest>([closed](const std::string&) mutable {
        closed();
    })->beginRequest(int32_t(Flag::TUTORIAL_LABEL_COMBINE)); // refused, the help comes again next time
}
}
