/*
 * Presents a servant, a piece of equipment or a command code step by step. Setup stores whom to
 * show and starts loading the card, Play stores the callback and makes the request, and whichever
 * is ready last starts the coroutine through beginWhenReady. That plays the clips, waits for a
 * tap, lets a new servant speak, opens the status and calls end; disable calls end too. Setup has
 * to come before Play, and each Play needs a Setup of its own. playAll goes through a list of
 * rewards, with a separate object for each one it presents.
 */
#include "game/reward/servant_reward_action.h"
#include "engine/core/answer.h"
#include "engine/core/log.h"
#include "engine/scene/clip_player.h"
#include "engine/view/label.h"
#include "game/assets/chara_graph_manager.h"
#include "game/assets/summon_asset_manager.h"
#include "game/common/helpers/together.h"
#include "game/common/kinds/gift.h"
#include "game/common/kinds/svt_type.h"
#include "game/common/ui/fetch_pictures.h"
#include "game/common/ui/screen_touch_information_component.h"
#include "game/common/ui/touch.h"
#include "game/effect/common_effect_component.h"
#include "game/figure/chara_graph_texture.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/event/event_tutorial.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/quest/battle_outcome.h"
#include "game/quest/quest_check.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(ServantRewardAction, mCardParent, particlePrefab, servantGetObj, numDisplayObj, numText, numPlayStartSec)

static constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
// Without a CommonUI nothing fades and the follow-up runs at once, so whoever waits for it still
// goes on.
static void fadeOut(std::function<void()> then) {
    if (auto ui = CommonUI::Instance())
        ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, std::move(then));
    else
        then();
}

void ServantRewardAction::wake() {
    CTouch::init();
    if (auto particles = createObject(particlePrefab, &gameObject())) {
        if (auto widget = particles->getBelow<Widget>()) widget->depth(0);
    }
}

// ---- whom it shows
int32_t ServantRewardAction::SetupPlayFlag(bool isSvtNew, bool isDoEffect, int32_t playFlag) {
    // Flags are only added, never taken away: 6 for a new servant with the effect becomes 6 | 1 |
    // 16 = 23.
    return playFlag | (isSvtNew ? SVT_NEW : NONE) | (isDoEffect ? NEW_EFFECT : NONE);
}
void ServantRewardAction::Setup(int32_t servant_id, int64_t user_svt_id, int32_t limit_count, int32_t svt_num,
                                bool is_svt_new, bool isDoEffect, int32_t play_flag) {
    // An id of 0 gives no entity, and the overload below then prepares nothing.
    Setup(servant_id, user_svt_id ? table<UserServantMaster>().getEntityFromId(user_svt_id) : nullptr, limit_count,
          svt_num, SetupPlayFlag(is_svt_new, isDoEffect, play_flag));
}
void ServantRewardAction::Setup(int32_t servant_id, const Ref<UserServantEntity>& usrSvtEntity, int32_t limit_count,
                                int32_t svt_num, int32_t play_flag) {
    auto row = table<ServantMaster>().getEntityFromId(servant_id);
    if (usrSvtEntity && row) prepare({servant_id, limit_count, svt_num, play_flag, row->type, usrSvtEntity, nullptr});
}
void ServantRewardAction::Setup(const Ref<QuestRewardInfo>& qri, int32_t play_flag) {
    Setup(qri->objectId, qri->userSvtId, qri->limitCount, qri->num, qri->isNew, qri->isDoGetEff(), play_flag);
}
void ServantRewardAction::SetupCommandCode(int64_t user_command_code_id, bool is_svt_new, bool isDoEffect,
                                           int32_t play_flag, int32_t num) {
    // The type NORMAL doesn't make a code a servant, because clipName and Show ask for the code
    // first.
    if (auto code = table<UserCommandCodeMaster>().getEntityFromId(user_command_code_id))
        prepare({.num = num,
                 .flags = SetupPlayFlag(is_svt_new, isDoEffect, play_flag),
                 .type = int32_t(SvtType::Type::NORMAL),
                 .code = code});
}
void ServantRewardAction::SetupCommandCode(const Ref<QuestRewardInfo>& qri, int32_t play_flag) {
    // The code's id travels in userSvtId. The newness of the reward isn't passed on, so SVT_NEW,
    // and with it the tutorial check, can come from play_flag alone.
    SetupCommandCode(qri->userSvtId, false, qri->isDoGetEff(), play_flag, qri->num);
}

void ServantRewardAction::prepare(Whom next) {
    // A running show still reads whom and its card, so neither may be replaced before it has
    // ended.
    if (isShowing) return;
    if (mUICharaGraph) destroy(&mUICharaGraph->gameObject());
    whom = std::move(next);
    isSet = true;
    // Cleared before the new card is asked for, so that only this card's callback can set it
    // again.
    isLoaded = false;
    gameObject().isActive(false);
    if (auto effect = gameObject().getBelow<CommonEffectComponent>()) effect->SetEndlessEnable(true);
    // The touch sign is made once and kept for everybody this object shows later.
    if (!mScreenTouchInfo) {
        auto ui = CommonUI::Instance();
        auto sign = ui ? ui->CreateScreeenTouchInfo(&gameObject()) : nullptr;
        mScreenTouchInfo = sign ? sign->getBelow<ScreenTouchInformationComponent>() : nullptr;
    }
    if (mScreenTouchInfo) mScreenTouchInfo->gameObject().isActive(false);
    if (numDisplayObj) numDisplayObj->gameObject().isActive(false);
    if (numText && whom.num > 1) numText->text(LocalizationManager::Format("GACHA_EFFECT_SVT_NUM", whom.num));
    auto loaded = whileAlive([this] {
        isLoaded = true;
        gameObject().isActive(true);
        gameObject().localScale(Vec3(0)); // until it appears
        beginWhenReady();
    });
    // The entity is drawn only if its stage is the one asked for. Owned at stage 4 but to be shown
    // at 0, he is drawn from his id and stage 0 instead.
    bool isAsOwned = whom.servant && whom.servant->limitCount == whom.limitCount; // he may come strong
    mUICharaGraph = whom.code   ? CharaGraphManager::CreateTexturePrefab(mCardParent, whom.code, 0, loaded)
                    : isAsOwned ? CharaGraphManager::CreateTexturePrefab(mCardParent, whom.servant, 0, loaded)
                                : CharaGraphManager::CreateTexturePrefab(mCardParent, whom.servantId, whom.limitCount,
                                                                         0, true, 0, loaded);
}

// ---- the show
void ServantRewardAction::Play(Callback end_act, float fade_in_time) {
    // A second Play during a request or a show tells its own callback at once and leaves the first
    // one waiting for its end.
    if (!isSet || isShowing || isRequested) { // nobody to show
        if (end_act) end_act();
        return;
    }
    mEndAct = std::move(end_act);
    mFadeInTime = fade_in_time > 0 ? fade_in_time : FadeTime;
    isRequested = true;
    busy = BusySign(ConnectMark::Mode::LOAD);
    beginWhenReady();
}
void ServantRewardAction::beginWhenReady() {
    // Both Play and the card's callback come here, and the earlier of them returns. Clearing isSet
    // below makes a further Play without a new Setup end at once.
    if (!isRequested || !isLoaded) return;
    isRequested = isSet = false;
    isShowing = true;
    pause.emplace();
    run(Show(), "show");
}
// The code is asked before the type. A type that is neither equipment nor NORMAL plays "normal"
// even with NEW_EFFECT.
const char* ServantRewardAction::clipName() const {
    if (whom.code) return whom.has(NEW_EFFECT) ? "commandCodeNew" : "commandCode";
    if (whom.has(NEW_EFFECT) && SvtType::IsServantEquip(SvtType::Type(whom.type))) return "svtEquipNew";
    return whom.has(NEW_EFFECT) && whom.type == int32_t(SvtType::Type::NORMAL) ? "svtNew" : "normal";
}
Task ServantRewardAction::PlayClips() {
    auto isMoving = [](ClipPlayer* player) { return player && player->isPlaying(); };
    auto skip = [](ClipPlayer* player) {
        if (player && player->current()) player->current()->part(1);
    };
    if (servantGetObj) servantGetObj->play(clipName());
    bool hasNumber = whom.num > 1 && numText && numDisplayObj, isNumberShown = false, isSkipped = false;
    for (double begin = world().clock.realTime;;) {
        co_await nextFrame();
        CTouch::process();
        bool isTapped = CTouch::isTouchPush(), isOver = !isMoving(servantGetObj);
        // A tap before the number appears cuts the card's clip short and is remembered, so the
        // number's clip is cut short as well when its turn comes. Later taps go to the number
        // alone.
        if (isTapped && !isNumberShown) {
            isSkipped = true;
            skip(servantGetObj);
        }
        // The number comes at the given second or when the card's clip ends, whichever is earlier:
        // with 1.5 and a clip of 3 seconds, at 1.5. With 0 only the end of the clip counts.
        bool isDue = isOver || (numPlayStartSec > 0 && world().clock.realTime - begin >= numPlayStartSec);
        if (hasNumber && isDue && !isNumberShown) {
            isNumberShown = true;
            numDisplayObj->gameObject().isActive(true);
            numDisplayObj->play(whom.num < 10 ? "digit1" : "digit2");
            if (isSkipped) skip(numDisplayObj);
        } else if (isNumberShown && isTapped) {
            skip(numDisplayObj);
        }
        // With a number, both clips have to be at rest and the number must have been shown; a
        // still card alone isn't enough.
        if (isOver && (!hasNumber || (isNumberShown && !isMoving(numDisplayObj)))) co_return;
    }
}
Task ServantRewardAction::Show() {
    // The object has scale 0 up to here, so a card without its pictures is never seen; the busy
    // sign covers this wait.
    co_await fetchPictures({mCardParent});
    busy = {};
    if (auto ui = CommonUI::Instance(); ui && whom.has(FADE_IN)) ui->maskFadein(mFadeInTime);
    gameObject().localScale(Vec3(1));
    co_await PlayClips();
    if (mScreenTouchInfo) mScreenTouchInfo->gameObject().isActive(true);
    // Waits a frame before reading the touch again, so that a tap which cut the clips short
    // doesn't also count as the one that leads on.
    do {
        co_await nextFrame();
        CTouch::process();
    } while (!CTouch::isTouchPush());
    if (mScreenTouchInfo) mScreenTouchInfo->gameObject().isActive(false);

    using Type = SvtType::Type;
    bool isServant = !whom.code && whom.type == int32_t(Type::NORMAL);
    // Other types, such as materials, end after the card: they get neither an introduction nor a
    // status.
    if (!isServant && !whom.code && whom.type != int32_t(Type::SERVANT_EQUIP)) co_return end();
    if (isServant && whom.has(NEW_EFFECT)) {
        if (mUICharaGraph) mUICharaGraph->MoveAlpha(FadeTime, 0); // he steps out of his card to speak
        // Each step starts only when the one before has answered: his words, then the fade to
        // black, then the treasure device.
        co_await answer<Told>([this](auto tell) {
            clsQuestCheck::Instance().PlayGacha(whom.servant, whom.servantId, whom.limitCount, whom.has(EVENT_SVT_GET),
                                                whom.has(SVT_NEW), tell, whom.has(EVENT_JOIN_SKIP));
        });
        co_await answer<Told>([](auto tell) { fadeOut(tell); });
        co_await answer<bool>([this](auto tell) {
            if (auto ui = CommonUI::Instance()) ui->OpenSecretTreasureDeviceForSvtGet(whom.servantId, tell);
        });
    }
    if (!whom.has(DETAIL_SKIP)) co_await OpenStatus();
    end();
}
Task ServantRewardAction::OpenStatus() {
    auto ui = CommonUI::Instance();
    if (!ui) co_return;
    co_await answer<Told>([](auto tell) { fadeOut(tell); });
    // Tells disable that the dialog is up, so it is closed too if the object is hidden while the
    // coroutine waits.
    isStatusOpen = true;
    co_await answer<bool>([&](auto tell) {
        auto opened = [ui] { ui->maskFadein(FadeTime); };
        constexpr auto Kind = ServantStatusDialog::Kind::FIRST_SINGLE_GET;
        if (whom.code)
            ui->OpenServantStatusDialog(Kind, whom.code, tell, opened);
        else
            ui->OpenServantStatusDialog(Kind, whom.servant, tell, opened);
    });
    if (whom.has(SVT_NEW))
        co_await answer<Told>([this](auto tell) {
            EventTutorialMaster::CheckTutorial(-1, EventTutorialMaster::OpenType::SVT_GET, tell,
                                               {.qId = whom.servantId});
        });
    // The dialog is closed behind a black screen. The flag is cleared first, so disable won't
    // close it a second time.
    co_await answer<Told>([](auto tell) { fadeOut(tell); });
    isStatusOpen = false;
    ui->CloseServantStatusDialog();
}
void ServantRewardAction::end() {
    // Show and disable can both arrive here for the same show; the exchange lets only the first
    // one tell the end.
    if (!std::exchange(isShowing, false)) return;
    busy = {};
    // The fade may outlast this object, so the callback is moved out of the member and told in any
    // case, while the pause is touched only if the object still lives. The callback comes last
    // because it may destroy the object.
    auto told = [this, alive = PtrBase(this), end = std::exchange(mEndAct, nullptr)] {
        if (alive) pause.reset();
        if (end) end();
    };
    // A hidden object isn't worth a fade: its end is told directly, even with FADE_OUT.
    whom.has(FADE_OUT) && gameObject().isShown() ? fadeOut(told) : told();
}
void ServantRewardAction::disable() { // whoever hides it ends the show
    if (auto ui = CommonUI::Instance(); ui && std::exchange(isStatusOpen, false)) ui->CloseServantStatusDialog();
    end();
}

// ---- all of them
static bool isPresented(const QuestRewardInfo& reward) {
    // Only command codes and servants are presented, and of the latter none that serve as combine
    // material or status up.
    if (reward.num < 1) return false;
    if (!Gift::IsServant(reward.type)) return Gift::IsCommandCode(reward.type);
    auto servant = table<ServantMaster>().getEntityFromId(reward.objectId);
    return servant && !SvtType::IsCombineMaterial(SvtType::Type(servant->type)) &&
           !SvtType::IsStatusUp(SvtType::Type(servant->type));
}
void ServantRewardAction::playAll(Ptr<GameObject> parent, List<Ref<QuestRewardInfo>> rewards, int32_t play_flag,
                                  Callback end_act, size_t index) {
    // Arranged on the first call only. Later calls carry the arranged list along, so their index
    // keeps pointing into the same order.
    if (index == 0) rewards = List(together(rewards, &QuestRewardInfo::type));
    while (index < rewards.size() && !isPresented(*rewards[index])) ++index;
    auto summons = SummonAssetManager::Instance();
    // This is also how the whole round ends: behind the last presentable reward the callback is
    // told instead of a further load.
    if (!parent || !summons || index >= rewards.size()) {
        if (end_act) end_act();
        return;
    }
    // Each reward loads the assets and gives them back before the next one begins. Parent and
    // manager are held as Ptr and asked again, since either can go during the loading.
    summons->LoadSummonAssets([=, reward = rewards[index], summons = Ptr<SummonAssetManager>(summons)] {
        auto goOn = [=] {
            if (summons) summons->UnloadSummonAssets();
            playAll(parent, rewards, play_flag, end_act, index + 1);
        };
        Ptr<ServantRewardAction> show = parent ? summons->InstantiateSvtGetPrefab(parent) : nullptr;
        // A reward whose object can't be made is passed over, and the round goes on with the next.
        if (!show) return goOn();
        show->present(reward, play_flag);
        show->Play([=] {
            if (show) destroy(&show->gameObject());
            goOn();
        });
    });
}
void ServantRewardAction::present(const Ref<QuestRewardInfo>& reward, int32_t play_flag) {
    if (!Gift::IsServant(reward->type)) return SetupCommandCode(reward, play_flag);
    SoundManager::stopBgm();
    // What the reward itself says is added to the caller's flags for this one show, so it doesn't
    // carry over to the next.
    Setup(reward, play_flag | (reward->isSkipSvtDetail ? DETAIL_SKIP : NONE) |
                      (Gift::IsEventSvtGet(reward->type) ? EVENT_SVT_GET : NONE));
}
}
