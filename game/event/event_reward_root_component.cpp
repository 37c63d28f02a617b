#include "game/event/event_reward_root_component.h"
#include "engine/core/answer.h"
#include "engine/scene/tween.h"
#include "engine/view/pointer.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/stand_figure_back.h"
#include "game/common/kinds/image_limit_count.h"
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
#include "game/mission/mission_notify_manager.h"
#include "game/net/network_manager.h"
#include "game/net/requests/top_home_request.h"
#include "game/present/gift_button_ctrl.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/ui/parts/asset_textures.h"
#include "game/userdata/event_reward_save_data.h"

namespace game {
FIELDS(EventRewardRootComponent, titleInfo, tabs, backgroundTextures, standFigureBack, svtVoiceCtr, shopActions,
       eventLogoSprite, eventLogoBgSprite, tabTypeImage, helpObj, giftButtonControl, arrowInfo, guideTouch)
CALLABLE(EventRewardRootComponent, OnClickBack, OnClickHelp, onClickRightArrow, onClickLeftArrow, init, ReturnCallScene)

// ---- the scene's life
void EventRewardRootComponent::beginInitialize() {
    SceneRootComponent::beginInitialize();
    titleInfo->SetBackBtnAct(whileAlive([this] { OnClickBack(); }));
    tabs->onChosen = [this](size_t tab) {
        if (isInput()) run(change(tab), "way");
    };
    auto& touch = PointerListener::on(*guideTouch);
    touch.onClick = [this] { OnClickSvt(); };
    touch.onDrag = [this](Vec2 way) { dragged += way.x; };
    touch.onDragEnd = [this] { push(); };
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
        titleInfo->UpdateEventItemInfo();
        if (panel) panel->Refresh();
        return true;
    };
}
void EventRewardRootComponent::beginStartUp(const Ref<Record>& data) {
    jumpInfo = dynamic_cast<SceneJumpInfo*>(data.get());
    event = jumpInfo ? table<EventMaster>().getEntityFromId(jumpInfo->Id) : nullptr;
    rows.clear();
    setMainMenuBar(int32_t(MainMenuBar::Kind::NONE), 30);
    run(load(), "load");
}
Task EventRewardRootComponent::load() {
    auto detail = event ? table<EventDetailMaster>().getEntityFromId(event->id) : nullptr;
    if (detail && EventDetailEntity::EventGaugeType::EVENT_RACE == detail->eventGaugeType)
        co_await answer<std::string>(
            [](auto tell) { NetworkManager::getRequest<TopHomeRequest>(tell)->beginRequest(); });
    co_await answer<Told>([](auto tell) { AtlasManager::LoadOutGameAtlas([tell] { tell(); }); });
    co_await answer<Told>([](auto tell) { AtlasManager::LoadEventRewardAtlas([tell] { tell(); }); });
    SceneRootComponent::beginStartUp();
}
void EventRewardRootComponent::beginFinish() {
    for (auto task : {"load", "way"}) stop(task);
    isBusy = true;
    hush();
    holdVoice({});
    AtlasManager::ReleaseEventRewardAtlas();
    if (auto open = std::exchange(panel, nullptr)) {
        open->Quit();
        open->gameObject().isActive(false);
    }
    svtVoiceCtr->setFigure(nullptr);
    EventRewardSaveData::NowEventVoicePlayEntity = nullptr;
    standFigureBack->Quit();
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
    if (rows.empty() || std::exchange(checkedAt, serverTime()) == serverTime() || !isOver(*event)) return;
    if (!isInput() || ui->IsActive_NotifiDialog() || ui->IsActive_TutorialBigDialog() ||
        ui->IsActive_UserPresentBoxWindow())
        return; // after that
    isBusy = true;
    hush();
    finish();
}
void EventRewardRootComponent::finish() {
    auto message = event && isOver(*event) ? LocalizationManager::Format("EVENT_REWARD_END_MESSAGE", event->name)
                                           : text("EVENT_REWARD_NOT_OPEN");
    CommonUI::Instance()->OpenNotificationDialog({}, message,
                                                 whileAlive([this](auto&&...) { sendMessage("GOTO_CALL"); }));
}
void EventRewardRootComponent::ReturnCallScene() {
    TerminalPramsManager::IsAutoResume = true;
    if (jumpInfo && jumpInfo->IsEnableReturnScene() ? jumpInfo->ReturnScene()
                                                    : MeridelSceneManager::transitionScene(SceneList::Type::Terminal))
        return;
    sendMessage("MENU_CANCEL");
}

// ---- which tab first
size_t EventRewardRootComponent::firstTab() const {
    auto wanted = rows.size() - 1;
    if (jumpInfo->Num > 0)
        wanted = size_t(jumpInfo->Num - 1);
    else if (jumpInfo->ReturnSceneName == SceneList::getSceneName(SceneList::Type::Terminal))
        wanted = size_t(std::max(EventRewardSaveData::PriorityIndex, 0)); // where he was last
    return wanted < rows.size() ? wanted : 0;
}
void EventRewardRootComponent::init() {
    std::vector<Row> all;
    if (event) {
        for (auto& row : orEmpty(table<EventRewardSceneMaster>().getEntityFromId(event->id))) all.push_back(row);
    }
    std::ranges::sort(all, {}, &EventRewardSceneEntity::slot);
    std::ranges::copy_if(all, std::back_inserter(rows), [](auto& row) { return EventRewardTabs::isOpen(*row); });
    tabs->TabInitialize(all);
    arrowInfo->isActive(rows.size() > 1);
    if (rows.empty() || isOver(*event)) return finish();
    EventRewardSaveData::LoadEventData(event->id);
    run(begin(), "way");
}
void EventRewardRootComponent::SetEventLogo() {
    AtlasManager::SetBanner(eventLogoBgSprite, "img_titlebg_" + std::to_string(event->id));
    AtlasManager::SetBanner(eventLogoSprite, "event_logo_" + std::to_string(event->id));
    eventLogoBgSprite->makePixelPerfect();
    eventLogoSprite->makePixelPerfect();
}
Task EventRewardRootComponent::begin() {
    SetEventLogo();
    show(firstTab());
    showGuide();
    co_await answer<Told>([&](auto tell) {
        titleInfo->SetEventRewardInfo(event->id, eventLogoSprite->size().x + SHIFT_LOGO, [tell] { tell(); });
    });
    titleInfo->SetupEventTowerEventRewardScene(event->id);
    titleInfo->SetupEventFactoryEventRewardScene(event->id);
    if (tabs->hasNewTab()) co_await tabs->ShowNewTab();
    co_await explain();
    isBusy = false;
    if (panel) panel->Explained();
    sendMessage("SET_END");
}

// ---- pictures of the event's own
bool EventRewardRootComponent::setRewardInfoImg(Sprite* sprite, const std::string& imgName) {
    if (!AtlasManager::SetEventRewardSprite(sprite, imgName)) return false;
    sprite->makePixelPerfect();
    return true;
}
bool EventRewardRootComponent::SetRewardRaritySprite(Sprite* sprite, Gift::Type giftType, int32_t objectId,
                                                     int32_t rarityId) {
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
void EventRewardRootComponent::show(size_t tab) {
    current = tab;
    auto& row = *rows[tab];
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
    titleInfo->setTitleInfo(myFSM, true, "", title != titles.end() ? title->second : Title::NONE);
    tabs->ChangeTabInfo(tab);
    showBackground(row);
    bool hasType = row.imageId > 0 &&
                   setRewardInfoImg(tabTypeImage, formatText("event_type_txt_{0}_{1}", row.eventId, row.imageId));
    tabTypeImage->gameObject().isActive(hasType);
    helpObj->isActive(table<EventTutorialMaster>().IsTutorialDataExists(event->id, helpKind()));

    if (auto before = std::exchange(panel, nullptr)) {
        before->Quit();
        before->gameObject().isActive(false);
    }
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
        before.SetImage(now.texture());
        auto pictureOf = [](int32_t number) { return formatText("Back/back{0}", number); };
        if (!now.SetAssetImage(pictureOf(id))) now.SetAssetImage(pictureOf(DEFAULT_BG_ID));
        now.alpha(0);
        AlphaTween::begin(now.gameObject(), CHANGE_TIME, 1);
    }
    auto music = table<BgmMaster>().getEntityFromId(row.GetBgmId());
    auto name = music && !music->fileName.empty() ? music->fileName : BgmManager::GetMainBgmName();
    if (name == std::exchange(bgmName, name) && SoundManager::isPlayBgm(name)) return;
    SoundManager::fadeoutBgm(
        CHANGE_TIME, whileAlive([this] { SoundManager::playBgm(bgmName, SoundManager::DEFAULT_VOLUME, CHANGE_TIME); }));
}
void EventRewardRootComponent::showGuide() {
    auto& row = *rows[current];
    guide = EventGuide::choose(row);
    hush();
    if (!guide.svtId) return;
    EventRewardSaveData::NowEventVoicePlayEntity = guide.giveVoice(*svtVoiceCtr, row);
    using Offset = UIStandFigureR::OffsetKind;
    bool isOwnLook = row.IsNpc() || row.HasFlag(int32_t(EventRewardSceneEntity::Flag::IS_CHANGE_SVT_BY_CHANGED_TAB));
    auto look = isOwnLook ? guide.limitCount : ImageLimitCount::GetRewardImageLimitCount(guide.svtId, guide.limitCount);
    standFigureBack->Set(
        guide.svtId, look, row.IsEventShop() ? Offset::EVENT_SHOP : Offset::EVENT_REWORD, Face::Type(guide.face),
        whileAlive([this] {
            svtVoiceCtr->setFigure(standFigureBack->GetSvtStandFigure());
            holdVoice(EventVoicePlayMaster::GetVoiceAssetName(ServantVoiceMaster::getSvtVoiceId(guide.svtId)));
        }));
}
void EventRewardRootComponent::holdVoice(const std::string& sheet) { // and greets with it
    auto before = std::exchange(voiceSheet, sheet);
    if (!sheet.empty())
        SoundManager::loadAudioAssetStorage(sheet, whileAlive([=, this] {
                                                if (sheet == voiceSheet) speak(true);
                                            }),
                                            SoundManager::CueType::ALL);
    if (!before.empty()) SoundManager::releaseAudioAssetStorage(before);
}
void EventRewardRootComponent::speak(bool isWelcome) {
    auto calm = whileAlive([this] { calmDown(); });
    auto label = isWelcome && rows[current]->IsFatigueRecovery()
                     ? svtVoiceCtr->welcomeVoicePlay(event->id, guide.svtId, calm)
                     : svtVoiceCtr->playVoice(calm);
    auto& said = EventRewardSaveData::NowEventVoicePlayEntity;
    if (!label.empty() && said)
        EventRewardSaveData::SaveEventVoicePlayCount(said->eventId, said->slot, said->idx, said->guideImageId);
}
void EventRewardRootComponent::hush() {
    shopActions->Quit();
    svtVoiceCtr->stopVoice();
}
void EventRewardRootComponent::calmDown() { standFigureBack->Set(Face::Type(guide.face)); }
void EventRewardRootComponent::OnClickSvt() {
    if (!isInput() || !guide.svtId) return;
    if (!svtVoiceCtr->isPlaying()) return speak();
    hush();
    calmDown();
}

std::string EventRewardRootComponent::guideName() const {
    if (!guide.displayName.empty()) return guide.displayName;
    auto servant = table<ServantMaster>().getEntityFromId(guide.svtId);
    return servant ? servant->getName(-1) : "";
}
void EventRewardRootComponent::PlayPurchaseSvtVoice(int32_t purchaseShopId) {
    Callback after = whileAlive([this] { calmDown(); });
    auto actions = table<ShopActionMaster>().GetEntityList(purchaseShopId);
    if (actions.empty()) return void(svtVoiceCtr->playPurchaseVoice(guide.svtId, after));
    shopActions->play = [this](auto& line, auto end) {
        if (line.optionId && line.optionId != guide.svtId) return end(); // somebody else's words
        svtVoiceCtr->shopIndividualPlayVoice(guide.svtId, line.vals, end);
    };
    shopActions->SetShopAction(actions, after);
}
bool EventRewardRootComponent::IsShopVoiceWait() const { return shopActions->IsVoiceWait(); }
void EventRewardRootComponent::playBGM() {
    if (!SoundManager::isPlayBgm(bgmName)) SoundManager::playBgm(bgmName);
}
void EventRewardRootComponent::setDisp(bool isDisp) {
    titleInfo->gameObject().isActive(isDisp);
    tabs->gameObject().isActive(isDisp && tabs->isNeeded());
    arrowInfo->isActive(isDisp && rows.size() > 1);
    giftButtonControl->gameObject().parent()->isActive(isDisp); // with the help
    eventLogoSprite->gameObject().parent()->isActive(isDisp);   // with the strip behind it
}

// ---- from tab to tab
bool EventRewardRootComponent::isInput() const { return !isBusy && (!panel || panel->IsInput()); }
Task EventRewardRootComponent::change(size_t tab) {
    isBusy = true;
    hush();
    svtVoiceCtr->setFigure(nullptr);
    co_await answer<Told>([&](auto tell) { standFigureBack->Fadeout([tell] { tell(); }); });
    show(tab);
    showGuide();
    EventRewardSaveData::PriorityIndex = int32_t(tab);
    EventRewardSaveData::SaveCurrentEventData(event->id);
    co_await explain();
    isBusy = false;
    if (panel) panel->Explained();
}
void EventRewardRootComponent::turn(int32_t step) {
    if (!isInput() || rows.size() < 2) return;
    SoundManager::playSystemSe(SystemSeKind::WINDOW_SLIDE);
    auto count = int32_t(rows.size());
    run(change(size_t((int32_t(current) + step + count) % count)), "way");
}
void EventRewardRootComponent::push() {
    constexpr float Enough = 60; // units
    auto way = std::exchange(dragged, 0);
    if (std::abs(way) > Enough) turn(way < 0 ? 1 : -1);
}

// ---- explanations
Task EventRewardRootComponent::explain() {
    using Open = EventTutorialMaster::OpenType;
    static constexpr Open ofTabs[] = {Open::EVENT_TAB1, Open::EVENT_TAB2, Open::EVENT_TAB3, Open::EVENT_TAB4};
    auto& row = *rows[current];
    MissionNotifyPause pause;
    std::vector<Open> moments{Open::ON_EVENT_SCENE};
    if (row.IsEventShop()) moments.push_back(Open::ON_EVENT_SHOP);
    if (row.slot >= 0 && row.slot < 4) moments.push_back(ofTabs[row.slot]);
    for (auto moment : moments)
        co_await answer<Told>(
            [&](auto tell) { table<EventTutorialMaster>().CheckTutorial(event->id, moment, [tell] { tell(); }, {}); });
}
EventTutorialMaster::OpenType EventRewardRootComponent::helpKind() const {
    using Open = EventTutorialMaster::OpenType;
    static constexpr Open ofTabs[] = {Open::EVENT_TAB1_HELP, Open::EVENT_TAB2_HELP, Open::EVENT_TAB3_HELP,
                                      Open::EVENT_TAB4_HELP};
    auto& row = *rows[current];
    if (row.slot >= 0 && row.slot < 4 && EventTutorialMaster::IsTutorialDataExists(event->id, ofTabs[row.slot]))
        return ofTabs[row.slot];
    return row.IsEventPoint()  ? Open::ON_EVENT_POINT
           : row.IsEventShop() ? Open::ON_EVENT_SHOP_HELP
                               : Open::ON_EVENT_SCENE_HELP;
}
void EventRewardRootComponent::OnClickHelp() {
    if (!isInput()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto pause = std::make_shared<MissionNotifyPause>(); // until he has read it
    EventTutorialMaster::ShowTutorialWithoutCheck(event->id, helpKind(), [pause] {});
}

void EventRewardRootComponent::OnClickBack() {
    if (!isInput()) return;
    hush();
    titleInfo->sendEvent("GOTO_CALL");
}
}
