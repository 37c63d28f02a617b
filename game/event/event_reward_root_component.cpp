/*
 * Runs an event's reward screen: it loads the pictures, picks the tab to begin with, opens the
 * panel that fits the tab, and lets a guide speak beside it. The state hangs on rows, guides and
 * current, where one index stands for a tab, its guide and its slider page. Long steps are named
 * tasks: "load" brings the atlases, "way" carries begin or change, "choice" a tap or the way out,
 * "welcome" a greeting; stopping a name drops what was under way. isBusy bars input meanwhile, and
 * isTurning marks the part of it in which the slider may still be pushed.
 */
#include "game/event/event_reward_root_component.h"
#include "engine/core/answer.h"
#include "engine/scene/tween.h"
#include "engine/view/pointer.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/helpers/held_flag.h"
#include "game/common/signed_in.h"
#include "game/event/event_reward_panel.h"
#include "game/event/event_reward_tabs.h"
#include "game/event/event_svt_control.h"
#include "game/event/shop_action_manager.h"
#include "game/figure/stand_figure_r.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/event/event_voice_play.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/mission/automated_action.h"
#include "game/net/reply.h"
#include "game/net/requests/top_home_request.h"
#include "game/present/gift_button_ctrl.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/common/uncovered.h"
#include "game/ui/parts/asset_textures.h"
#include "game/ui/parts/carousel.h"
#include "game/userdata/event_reward_save_data.h"

namespace game {
FIELDS(EventRewardRootComponent, titleInfo, tabs, backgroundTextures, sliderInfo, svtVoiceCtr, shopActions,
       eventLogoSprite, eventLogoBgSprite, tabTypeImage, titleTxtSprite, maskPanel, helpObj, playBntObj,
       voicePlayEffect, infoPanel, indexPanel, ground, giftButtonControl)
CALLABLE(EventRewardRootComponent, OnClickBack, OnClickHelp, OnClickSvt, init, ReturnCallScene)

// ---- the scene's life
void EventRewardRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    // The tab lights up at once, while choose may have to wait. Stopping "choice" first drops an
    // earlier tap still waiting, and also a leave begun by the back button.
    tabs->onChosen = [this](size_t tab) {
        tabs->ChangeTabInfo(tab);
        stop("choice");
        run(choose(tab), "choice");
    };
    // A tab that opens while the screen is up rebuilds everything through init. The rows must be
    // cleared first because init appends to them, and Num counts from one: tab 2 becomes 3, which
    // firstTab turns back into 2.
    tabs->onOpened = [this](size_t tab) {
        if (!isInput()) return;
        hush();
        closePanel();
        rows.clear();
        jumpInfo->Num = int32_t(tab) + 1;
        init();
    };
    hearOfSlider();
    for (auto each : gameObject().allBelow<EventRewardPanel>(true)) {
        each->screen = this;
        each->gameObject().isActive(false);
    }
    hearOfGifts();
    MeridelSceneManager::endInitialize(this);
}
void EventRewardRootComponent::hearOfGifts() {
    giftButtonControl->isTouchable = [this] { return isInput(); };
    giftButtonControl->OnGiftOpen = [this] { hush(); };
    giftButtonControl->OnGiftClose = [this](bool) {
        refreshHeader();
        if (panel) panel->Refresh();
        return true;
    };
}
void EventRewardRootComponent::beginStartUp(const Ref<Record>& data) {
    jumpInfo = dynamic_cast<SceneJumpInfo*>(data.get());
    // A record of another kind, or none, leaves event null; init then finds no rows and ends in
    // finish.
    event = jumpInfo ? table<EventMaster>().getEntityFromId(jumpInfo->Id) : nullptr;
    rows.clear();
    setMainMenuBar(int32_t(MainMenuBar::Kind::NONE), 30);
    run(load(), "load");
}
Task EventRewardRootComponent::load() {
    auto detail = event ? table<EventDetailMaster>().getEntityFromId(event->id) : nullptr;
    if (detail && EventDetailEntity::EventGaugeType::EVENT_RACE == detail->eventGaugeType)
        co_await replyTo<TopHomeRequest>();
    co_await answer<Told>([](auto tell) { AtlasManager::LoadOutGameAtlas(tell); });
    co_await answer<Told>([](auto tell) { AtlasManager::LoadEventRewardAtlas(tell); });
    // Set before the wait, so that beginFinish gives the atlas back even if "load" is stopped
    // halfway.
    hasNotifications = true; // the missions' boards are among them
    co_await answer<Told>([](auto tell) { AtlasManager::LoadNotification(tell); });
    SceneRootComponent::beginStartUp();
}
void EventRewardRootComponent::beginFinish() {
    // The tasks end before isBusy is set, because a stopped begin or change lets go of its
    // HeldFlag, which would clear it again.
    for (auto task : {"load", "way", "choice"}) stop(task);
    isBusy = true;
    Callback silence = whileAlive([this] {
        hush();
        holdVoice({});
    });
    auto actions = AutomatedAction::getInstance();
    // With an AutomatedAction the silencing is handed to it as a callback; without one it happens
    // here and now. holdVoice with an empty name gives the sheet back and loads none.
    actions ? actions->SetCallbackforMissionVoice(silence) : silence();
    AtlasManager::ReleaseEventRewardAtlas();
    if (std::exchange(hasNotifications, false)) AtlasManager::ReleaseNotification();
    closePanel();
    svtVoiceCtr->setFigure(nullptr);
    EventRewardSaveData::NowEventVoicePlayEntity = nullptr;
    sliderInfo->show(0, 0, {});
    for (size_t i = 0; i < backgroundTextures.size(); ++i) backgroundTextures[i].ClearImage();
    backgroundId = 0;
}
void EventRewardRootComponent::beginResume() {
    auto data = jumpInfo;
    beginFinish();
    beginStartUp(data);
}
static bool isOver(const EventEntity& event) { return event.finishedAt > 0 && serverTime() >= event.finishedAt; }
void EventRewardRootComponent::update() {
    auto ui = CommonUI::Instance();
    sliderInfo->isTouchable(mayTurn());
    maskPanel->isActive((isBusy && !isTurning) || (panel && panel->IsMask()));
    // checkedAt lets the test run once per tick of server time. If a dialog or a running step puts
    // the ending off, the next tick tries again. Once isBusy is set below, isInput fails, so the
    // message isn't opened twice.
    if (rows.empty() || std::exchange(checkedAt, serverTime()) == serverTime() || !isOver(*event)) return;
    if (!isInput() || ui->IsActive_NotifiDialog() || ui->IsActive_TutorialBigDialog() ||
        ui->IsActive_UserPresentBoxWindow())
        return; // after that
    isBusy = true;
    hush();
    finish();
}
void EventRewardRootComponent::finish() {
    auto message = event && isOver(*event)
                       ? LocalizationManager::Format("EVENT_REWARD_END_MESSAGE", event->getEventName())
                       : text("EVENT_REWARD_NOT_OPEN");
    CommonUI::Instance()->OpenNotificationDialog({}, message,
                                                 Callback(whileAlive([this] { sendMessage("GOTO_CALL"); })));
}
void EventRewardRootComponent::ReturnCallScene() {
    TerminalPramsManager::IsAutoResume = true;
    // A jump with a return scene goes back there, any other to the terminal. If the change of
    // scene is refused, input is freed again and MENU_CANCEL is sent.
    if (jumpInfo && jumpInfo->IsEnableReturnScene() ? jumpInfo->ReturnScene()
                                                    : MeridelSceneManager::transitionScene(SceneList::Type::Terminal))
        return;
    isBusy = false;
    sendMessage("MENU_CANCEL");
}

// ---- which tab first
size_t EventRewardRootComponent::firstTab() const {
    // rows must not be empty here. Num counts from one, so 3 asks for index 2, and 0 means no
    // wish: then it is the last tab, or the remembered one when he comes from the terminal. What
    // falls outside rows becomes 0, and besideNewTab has the last word.
    auto wanted = rows.size() - 1;
    if (jumpInfo->Num > 0)
        wanted = size_t(jumpInfo->Num - 1);
    else if (jumpInfo->ReturnSceneName == SceneList::getSceneName(SceneList::Type::Terminal))
        wanted = size_t(std::max(EventRewardSaveData::PriorityIndex, 0)); // where he was last
    return tabs->besideNewTab(wanted < rows.size() ? wanted : 0);
}
void EventRewardRootComponent::init() {
    std::vector<Row> all;
    if (event) {
        for (auto& row : orEmpty(table<EventRewardSceneMaster>().getEntityFromId(event->id)))
            if (!row->IsDamagePoint()) all.push_back(row); // which has nothing to show
    }
    // A stable sort keeps rows of equal slot in the table's order. rows gets those that are open,
    // while the tab bar is given all, closed ones too.
    std::ranges::stable_sort(all, {}, &EventRewardSceneEntity::slot);
    std::ranges::copy_if(all, std::back_inserter(rows), [](auto& row) { return EventRewardTabs::isOpen(*row); });
    tabs->TabInitialize(all);
    if (rows.empty() || isOver(*event)) return finish();
    EventRewardSaveData::LoadEventData(event->id);
    run(begin(), "way");
}
void EventRewardRootComponent::AdjustmentShiftInfo() { // under a large logo both buttons stand side by side
    constexpr float Left = -484, Upper = 146, Lower = 98;
    auto detail = table<EventDetailMaster>().getEntityFromId(event->id);
    // Shifted, the help button goes to (-436, 98) at scale 0.8, beside the play button at (-484,
    // 98) with 0.75; otherwise it stands at (-484, 146), above it, and both keep full size.
    bool isShifted = detail && detail->IsShiftHelpInfo();
    helpObj->localPosition(isShifted ? Vec3(Left + 48, Lower, 0) : Vec3(Left, Upper, 0));
    helpObj->localScale(Vec3(isShifted ? 0.8f : 1));
    playBntObj->localPosition({Left, Lower, 0});
    playBntObj->localScale(Vec3(isShifted ? 0.75f : 1));
}
void EventRewardRootComponent::SetEventLogo() {
    AtlasManager::SetBanner(eventLogoBgSprite, "img_titlebg_" + std::to_string(event->id));
    AtlasManager::SetBanner(eventLogoSprite, "event_logo_" + std::to_string(event->id));
    eventLogoBgSprite->makePixelPerfect();
    eventLogoSprite->makePixelPerfect();
}
void EventRewardRootComponent::takeRoomOfTabs() { // and gives it back: the next event may have several
    constexpr float Height = 50;
    bool isAlone = !tabs->isNeeded();
    // Acts just when the state flips, since each move is a relative step: growing by 50 twice
    // would leave the panels 50 too high. The ground grows by 50 and moves up 25, so its lower
    // edge stays.
    if (std::exchange(hasRoomOfTabs, isAlone) == isAlone) return;
    float more = isAlone ? Height : -Height;
    for (auto each : gameObject().allBelow<EventRewardPanel>(true)) each->takeRoomOfTabs(more);
    AddLocalPositionY(*ground, more / 2);
    ground->size.y += more;
}
// The order matters: the logo's size goes into the header, current and guides must be set before
// showTab and showGuides read them, and the busy flag is held over all the waits. It is let go
// before Explained and SET_END, so whoever reacts to them finds isBusy cleared.
Task EventRewardRootComponent::begin() {
    auto busy = std::make_unique<HeldFlag>(isBusy);
    SetEventLogo();
    AdjustmentShiftInfo();
    current = firstTab();
    guides.clear();
    for (auto& row : rows) guides.push_back(EventGuide::choose(*row));
    takeRoomOfTabs();
    showTab();
    openPanel();
    showGuides();
    BusySign loading(ConnectMark::Mode::LOAD); // the first time its pictures are on their way
    co_await answer<Told>(
        [&](auto tell) { titleInfo->SetEventRewardInfo(event->id, eventLogoSprite->size().x + SHIFT_LOGO, tell); });
    loading = {};
    titleInfo->SetupEventTowerEventRewardScene(event->id);
    titleInfo->SetupEventFactoryEventRewardScene(event->id);
    refreshHeader();
    // With a new tab to present, the voice is loaded but no greeting follows.
    greet(!tabs->hasNewTab());
    if (tabs->hasNewTab()) co_await tabs->ShowNewTab();
    co_await explain();
    busy.reset();
    if (panel) panel->Explained();
    sendMessage("SET_END");
}

// ---- pictures of the event's own
bool EventRewardRootComponent::setRewardInfoImg(Sprite* sprite, const std::string& imgName) {
    // On failure the sprite is left as it was, and the caller has to hide it. On success it takes
    // its natural size and shrinks to fit its parent: 300 by 100 in a room of 150 by 100 gives a
    // factor of 0.5, so 150 by 50. The 1.0 keeps small pictures from being enlarged.
    if (!AtlasManager::SetEventRewardSprite(sprite, imgName)) return false;
    sprite->makePixelPerfect();
    if (auto ground = sprite->gameObject().parent()->get<Widget>()) {
        auto size = sprite->size(), room = ground->size();
        sprite->size(size * std::min({1.0f, room.x / size.x, room.y / size.y}));
    }
    return true;
}
void EventRewardRootComponent::letter(Sprite& sprite, const std::string& imgName, GameObject& word) {
    bool hasOwn = setRewardInfoImg(&sprite, imgName);
    sprite.gameObject().isActive(hasOwn);
    word.isActive(!hasOwn);
}
bool EventRewardRootComponent::SetRewardRaritySprite(Sprite* sprite, Gift::Type giftType, int32_t objectId,
                                                     int32_t rarityId) {
    // A rarity below 1 is worked out from the gift: a servant's comes from its limit table, an
    // item's from its background, a costume release counts as 3 and the rest as 1.
    if (rarityId < 1) {
        auto item = giftType == Gift::Type::ITEM ? table<ItemMaster>().getEntityFromId(objectId) : nullptr;
        rarityId = Gift::IsServant(giftType)          ? table<ServantLimitMaster>().GetRewardRarityType(objectId, 0)
                   : item                             ? item->bgImageId
                   : Gift::IsCostumeRelease(giftType) ? 3
                                                      : 1;
    }
    return AtlasManager::SetEventRewardSprite(sprite, formatText("event_rewardframe_{0}", rarityId));
}

// ---- a tab
void EventRewardRootComponent::showTab() {
    auto& row = *rows[current];
    using Title = TitleInfoControl::TitleKind;
    using Type = EventRewardSceneEntity::eventType;
    static const std::map<Type, Title> titles{{Type::EVENT_ITEM, Title::EVENT_SHOP},
                                              {Type::BOX_GACHA, Title::EVENT_BOX_GACHA},
                                              {Type::EVENT_POINT, Title::EVENT_REWARD},
                                              {Type::EVENT_MISSION, Title::EVENT_MISSION},
                                              {Type::RACE_RANKING, Title::EVENT_RANKING},
                                              {Type::EVENT_TOWER, Title::EVENT_TOWER},
                                              {Type::FATIGUE_RECOVERY, Title::RECOVERY_FATIGUE}};
    auto title = titles.find(Type(row.type));
    auto detail = table<EventDetailMaster>().getEntityFromId(event->id);
    bool isRaid = detail && detail->IsRaidWithoutPoints();
    // A raid without points overrides the tab's type; a type that isn't in the map gets NONE.
    titleInfo->setTitleInfo(myFSM, true, "",
                            isRaid                  ? Title::EVENT_RAID
                            : title != titles.end() ? title->second
                                                    : Title::NONE);
    tabs->ChangeTabInfo(current);
    showBackground(row);
    bool hasType = row.imageId > 0 &&
                   setRewardInfoImg(tabTypeImage, formatText("event_type_txt_{0}_{1}", row.eventId, row.imageId));
    tabTypeImage->gameObject().parent()->isActive(hasType); // with its plate
    titleTxtSprite->gameObject().isActive(
        setRewardInfoImg(titleTxtSprite, formatText("event_title_txt_{0}_{1}", row.eventId, row.slot)));
    helpObj->isActive(!EventTutorialMaster::GetEventTutorialEntity(event->id, helpKind(), "").empty());
}
void EventRewardRootComponent::closePanel() {
    // A second call finds panel empty and does nothing, so beginFinish may call this whether or
    // not a tab was opened.
    auto before = std::exchange(panel, nullptr);
    if (!before) return;
    before->gameObject().isActive(true); // it may be aside while the guides turn
    before->Quit();
    before->gameObject().isActive(false);
    placeInfo(DEFAULT_INFOPANEL_HEIGHT);
}
void EventRewardRootComponent::openPanel() {
    using Type = EventRewardSceneEntity::eventType;
    auto& row = *rows[current];
    // closePanel must have run before: the loop sets panel just on a match, so a tab without a
    // panel of its kind would keep the former one instead of reaching the dialog.
    for (auto each : gameObject().allBelow<EventRewardPanel>(true)) {
        if (each->kind() == Type(row.type)) panel = each;
    }
    if (!panel) return CommonUI::Instance()->OpenNotBuiltDialog(text("EVENT_REWARD_TAB_" + std::to_string(row.type)));
    panel->gameObject().isActive(true);
    panel->Open(row);
}
void EventRewardRootComponent::showBackground(const EventRewardSceneEntity& row) {
    auto id = table<EventRewardBgMaster>().GetEventRewardBgId(row.eventId, row.slot);
    if (id < 1) id = row.bgId;
    if (id < 1) id = DEFAULT_BG_ID;
    if (id != std::exchange(backgroundId, id)) {
        auto &now = backgroundTextures[0], &before = backgroundTextures[1];
        // The old picture moves to the second texture, and the new one starts invisible and fades
        // in through the callback, so the change leaves no gap. If the wanted asset can't be set,
        // the default takes its place.
        before.SetImage(now.texture());
        auto pictureOf = [](int32_t number) { return formatText("Back/back{0}", number); };
        now.alpha(0);
        auto fadeIn = now.whileAlive([&now] { AlphaTween::begin(now.gameObject(), CHANGE_TIME, 1); });
        if (!now.SetAssetImage(pictureOf(id), fadeIn)) now.SetAssetImage(pictureOf(DEFAULT_BG_ID), fadeIn);
    }
    auto music = table<BgmMaster>().getEntityFromId(row.GetBgmId());
    auto name = music && !music->fileName.empty() ? music->fileName : BgmManager::DEFAULT_MAIN_BGM_NAME;
    // The exchange stores the name even when the music simply goes on. The callback below reads
    // bgmName after the fade, not name, so if the tab changes again meanwhile, the latest tune is
    // the one that plays.
    if (name == std::exchange(bgmName, name) && SoundManager::isPlayBgm(name)) return;
    SoundManager::fadeoutBgm(
        CHANGE_TIME, whileAlive([this] { SoundManager::playBgm(bgmName, SoundManager::DEFAULT_VOLUME, CHANGE_TIME); }));
}

// ---- the guides
void EventRewardRootComponent::hearOfSlider() {
    sliderInfo->onDragged = [this] {
        SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
        hush();
        // Aside, until it is clear where he goes. What is under way there would end with it, and never be over.
        if (panel && panel->IsInput()) panel->gameObject().isActive(false);
    };
    sliderInfo->onTurned = [this](size_t tab) {
        // While something other than a turn is under way, the slider has no say. A turn that isn't
        // allowed goes back to current; an allowed one replaces a change still waiting for the
        // slider.
        if (isBusy && !isTurning) return;
        if (!mayTurn()) return tab == current ? void() : sliderInfo->turnTo(current); // he turned too late
        if (tab != current) {
            stop("way");
            return void(run(change(tab), "way"));
        }
        if (isTurning) return;
        if (panel) panel->gameObject().isActive(true);
        greet(); // he fell silent when he was pushed
    };
}
void EventRewardRootComponent::showPage(GameObject& page, size_t tab) {
    PointerListener::on(page.getBelow<DragScrollView>()->gameObject()).onClick = whileAlive([this] { OnClickSvt(); });
    page.ensure<MultiSvtInfoComponent>().setCurrentRewardInfo(guides[tab], *rows[tab]);
}
void EventRewardRootComponent::showGuides() {
    constexpr float Outside = -700;
    sliderInfo->show(rows.size(), current, [this](GameObject& page, size_t tab) { showPage(page, tab); });
    for (auto arrow : {&sliderInfo->leftArrowBtn, &sliderInfo->rightArrowBtn}) (*arrow)->isActive(hasArrows());
    auto& slider = sliderInfo->gameObject();
    slider.localPosition({Outside, 0, 0});
    PositionTween::begin(slider, OPEN_TIME, Vec3(0)).ease = Ease::InOutQuad;
}
bool EventRewardRootComponent::hasArrows() const {
    auto detail = table<EventDetailMaster>().getEntityFromId(event->id);
    return rows.size() > 1 && !(detail && detail->IsNoDispArrow());
}
UIStandFigureR* EventRewardRootComponent::figure() const {
    auto page = sliderInfo->shownPage();
    return page ? page->ensure<MultiSvtInfoComponent>().getSvtFigureR() : nullptr;
}
void EventRewardRootComponent::greet(bool isHeard) {
    hush();
    playBntObj->isActive(currentGuide().svtId > 0);
    if (!currentGuide().svtId) return;
    EventRewardSaveData::NowEventVoicePlayEntity = currentGuide().giveVoice(*svtVoiceCtr, *rows[current]);
    svtVoiceCtr->setFigure(figure());
    holdVoice(svtVoiceCtr->sheet(), isHeard);
}
void EventRewardRootComponent::holdVoice(const std::string& sheet, bool isGreeting) {
    // The new sheet is asked for before the former is given back. Loading may end after another
    // guide has come, so the greeting is said just if voiceSheet is still this one. An empty name
    // loads nothing and releases what was held.
    auto before = std::exchange(voiceSheet, sheet);
    if (!sheet.empty())
        SoundManager::loadAudioAssetStorage(sheet, whileAlive([=, this] {
                                                if (isGreeting && sheet == voiceSheet) run(welcome(), "welcome");
                                            }),
                                            SoundManager::CueType::ALL);
    if (!before.empty()) SoundManager::releaseAudioAssetStorage(before);
}
Task EventRewardRootComponent::welcome() { // nobody speaks before he is seen
    co_await uncovered();
    co_await until([this] { return !figure() || !figure()->IsLoad(); });
    speak(true);
}
void EventRewardRootComponent::speak(bool isWelcome) {
    auto calm = whileAlive([this] { calmDown(); });
    // A welcome on a tab for fatigue recovery has words of its own; all else goes through
    // playVoice. An empty label means that nothing is said, so the effect stays off.
    auto label = isWelcome && rows[current]->IsFatigueRecovery()
                     ? svtVoiceCtr->welcomeVoicePlay(event->id, currentGuide().svtId, calm)
                     : svtVoiceCtr->playVoice(calm);
    voicePlayEffect->isActive(!label.empty());
    auto& said = EventRewardSaveData::NowEventVoicePlayEntity;
    if (said) // also a greeting that found no words: some wait for a later visit
        EventRewardSaveData::SaveEventVoicePlayCount(said->eventId, said->slot, said->idx, said->guideImageId);
}
void EventRewardRootComponent::hush() {
    // A greeting still waiting for its figure is stopped too, or it would break into the silence.
    // calmDown is called here directly, so the face is put back without relying on the voice's own
    // callback.
    stop("welcome");
    shopActions->Quit();
    svtVoiceCtr->stopVoice();
    calmDown();
}
void EventRewardRootComponent::calmDown() {
    voicePlayEffect->isActive(false);
    // hush may come here before the guides are chosen, and currentGuide has nothing to point at
    // then.
    if (auto shown = guides.empty() ? nullptr : figure()) shown->SetFace(Face::Type(currentGuide().face));
}
void EventRewardRootComponent::OnClickSvt() {
    if (!isInput() || !currentGuide().svtId) return;
    if (!svtVoiceCtr->isPlaying()) return speak();
    hush();
}

std::string EventRewardRootComponent::guideName() const {
    if (!currentGuide().displayName.empty()) return currentGuide().displayName;
    auto servant = table<ServantMaster>().getEntityFromId(currentGuide().svtId);
    return servant ? servant->getName(-1) : "";
}
void EventRewardRootComponent::PlayPurchaseSvtVoice(int32_t purchaseShopId) {
    Callback after = whileAlive([this] { calmDown(); });
    // Without actions for the shop a general purchase line is played. With them, a line for
    // another speaker is skipped, but end is still called so that the sequence can go on; an
    // optionId of 0 suits whoever is there.
    auto actions = table<ShopActionMaster>().GetEntityList(purchaseShopId);
    if (actions.empty())
        return voicePlayEffect->isActive(!svtVoiceCtr->playPurchaseVoice(currentGuide().svtId, after).empty());
    shopActions->play = [this](auto& line, auto end) {
        auto speaker = currentGuide().svtId;
        if (line.optionId && line.optionId != speaker) return end(); // somebody else's words
        voicePlayEffect->isActive(true);
        svtVoiceCtr->shopIndividualPlayVoice(speaker, line.vals, end);
    };
    shopActions->SetShopAction(actions, after);
}
bool EventRewardRootComponent::IsShopVoiceWait() const { return shopActions->IsVoiceWait(); }
void EventRewardRootComponent::refreshHeader() {
    titleInfo->UpdateEventItemInfo();
    giftButtonControl->InvalidateGiftInfo();
    auto detail = table<EventDetailMaster>().getEntityFromId(event->id);
    if (detail && detail->IsEventActivityPoint()) titleInfo->CheckEventPointGaugeAnim(detail);
}
void EventRewardRootComponent::playBGM() {
    if (!SoundManager::isPlayBgm(bgmName)) SoundManager::playBgm(bgmName);
}
void EventRewardRootComponent::placeInfo(int32_t height) {
    SetLocalPositionY(*infoPanel, float(height));
    SetLocalPositionY(*indexPanel, float(height + DEFAULT_SLIDERPANEL_HEIGHT - DEFAULT_INFOPANEL_HEIGHT));
}
// Showing again brings back just what the tab is entitled to: a lone tab still gets no tab bar or
// arrows, and one without a guide no play button.
void EventRewardRootComponent::setDisp(bool isDisp) {
    titleInfo->gameObject().isActive(isDisp);
    tabs->gameObject().isActive(isDisp && tabs->isNeeded());
    for (auto arrow : {&sliderInfo->leftArrowBtn, &sliderInfo->rightArrowBtn})
        (*arrow)->isActive(isDisp && hasArrows());
    sliderInfo->sliderGrid->isActive(isDisp && rows.size() > 1);
    playBntObj->isActive(isDisp && currentGuide().svtId > 0);
    giftButtonControl->gameObject().parent()->isActive(isDisp); // with the help
    eventLogoSprite->gameObject().parent()->isActive(isDisp);   // with the strip behind it
}

// ---- from tab to tab
bool EventRewardRootComponent::isInput() const { return !isBusy && (!panel || panel->IsInput()); }
Task EventRewardRootComponent::choose(size_t tab) { // the last tap counts, also while another tab still comes
    while (!mayTurn()) co_await nextFrame();
    // Turning the slider is all that happens here; onTurned then starts change, as it does for a
    // push by hand.
    if (tab != current) sliderInfo->turnTo(tab);
}
// The old panel goes and the new header comes while the slider still moves; the new panel opens
// once it stands. current changes before showTab, which reads it, and the former index is kept for
// the guide who was left. If another turn stops this task at the wait, opening and greeting fall
// to the next change.
Task EventRewardRootComponent::change(size_t tab) {
    auto busy = std::make_unique<HeldFlag>(isBusy);
    hush();
    svtVoiceCtr->setFigure(nullptr);
    closePanel();
    auto before = std::exchange(current, tab);
    showTab();
    {
        // While this flag is held, onTurned accepts a further turn in spite of isBusy.
        HeldFlag turning(isTurning);
        co_await until([this] { return !sliderInfo->isMoving(); });
    }
    // Done after the turn, when the page left behind is out of sight: it gets the guide for his
    // next visit.
    if (EventGuide::takesTurns(*rows[before])) {
        guides[before] = EventGuide::next(*rows[before]);
        sliderInfo->fillAgain(before, [this](GameObject& page, size_t index) { showPage(page, index); });
    }
    openPanel();
    giftButtonControl->InvalidateGiftInfo();
    greet();
    EventRewardSaveData::PriorityIndex = int32_t(tab);
    EventRewardSaveData::SaveCurrentEventData(event->id);
    co_await explain();
    busy.reset();
    if (panel) panel->Explained();
}

// ---- explanations
Task EventRewardRootComponent::explain() {
    using Open = EventTutorialMaster::OpenType;
    static constexpr Open ofTabs[] = {Open::EVENT_TAB1, Open::EVENT_TAB2, Open::EVENT_TAB3, Open::EVENT_TAB4};
    auto& row = *rows[current];
    MissionNotifyPause pause;
    // A shop in slot 2 asks for three moments: ON_EVENT_SCENE, ON_EVENT_SHOP and EVENT_TAB3. They
    // are awaited one by one, so explanations don't overlap, and the pause lasts until the last is
    // over. Slots outside 0 to 3 have no moment of their own.
    std::vector<Open> moments{Open::ON_EVENT_SCENE};
    if (row.IsEventShop()) moments.push_back(Open::ON_EVENT_SHOP);
    if (row.slot >= 0 && row.slot < 4) moments.push_back(ofTabs[row.slot]);
    for (auto moment : moments)
        co_await answer<Told>(
            [&](auto tell) { table<EventTutorialMaster>().CheckTutorial(event->id, moment, tell, {}); });
}
EventTutorialMaster::OpenType EventRewardRootComponent::helpKind() const {
    using Open = EventTutorialMaster::OpenType;
    static constexpr Open ofTabs[] = {Open::EVENT_TAB1_HELP, Open::EVENT_TAB2_HELP, Open::EVENT_TAB3_HELP,
                                      Open::EVENT_TAB4_HELP};
    auto& row = *rows[current];
    // Help written for the tab's own slot comes first, if there is data for it; otherwise the kind
    // of tab decides. A tab in slot 4 goes straight to the latter, since ofTabs ends at 3.
    if (row.slot >= 0 && row.slot < 4 && EventTutorialMaster::IsTutorialDataExists(event->id, ofTabs[row.slot]))
        return ofTabs[row.slot];
    return row.IsEventPoint()  ? Open::ON_EVENT_POINT
           : row.IsEventShop() ? Open::ON_EVENT_SHOP_HELP
                               : Open::ON_EVENT_SCENE_HELP;
}
void EventRewardRootComponent::OnClickHelp() {
    if (!isInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    helpObj->isActive(false);
    auto pause = std::make_shared<MissionNotifyPause>(); // until he has read it
    EventTutorialMaster::ShowTutorialWithoutCheck(event->id, helpKind(),
                                                  whileAlive([this, pause] { helpObj->isActive(true); }));
}

void EventRewardRootComponent::OnClickBack() {
    // leave takes the place of a waiting tab tap under the same name, so the way out wins.
    stop("choice");
    run(leave(), "choice");
}
// A step under way is let finish first, frame by frame; then the voice stops and GOTO_CALL goes
// out through the header.
Task EventRewardRootComponent::leave() {
    while (!isInput()) co_await nextFrame();
    hush();
    titleInfo->sendEvent("GOTO_CALL");
}
}
