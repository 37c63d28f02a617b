/*
 * Shows one servant's growth over the whole screen. Each setter packs its arguments into a Show
 * and hands it to begin, which replaces whatever was running and starts Play. Play goes through
 * the phases Loading, Moving and Reading; EndDisp moves on to Ended, and clickNext decides by the
 * phase what a tap does, until end takes the callback out and tells it. The order matters:
 * whoHeIsNow fills in the grown servant before findVoice looks for his voice, and the phase must
 * be Reading before showWords runs, or EndDisp would do nothing.
 */
#include "game/reward/combine_result_effect_component.h"
#include "engine/core/answer.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "game/combine/check_combine_res_status.h"
#include "game/common/ui/android_back_key_manager.h"
#include "game/common/ui/fetch_pictures.h"
#include "game/figure/chara_graph_texture.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/reward/command_card_exceed_result_window_component.h"
#include "game/reward/friendship_exceed_info_component.h"
#include "game/reward/limit_up_result_check_component.h"
#include "game/reward/skill_up_result_window_component.h"
#include "game/reward/svt_combine_result_window_component.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/reward_voice.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/busy_sign.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"
#include <algorithm>

namespace game {
FIELDS(CombineResultEffectComponent, svtResultInfoWindow, skillResultInfoWindow, limitUpResultCheck,
       friendshipExceedResultWindow, commandCardExceedResultWindow, unSummon, unSummonLabel, unSummonDetail, touchInfo,
       effectParent, voice)
CALLABLE(CombineResultEffectComponent, clickNext, NameRevealCrossFade)

static constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
static constexpr double LongestWait = 5; // for pictures, in seconds
// Seconds after a tap has cut the counting short in which the next tap is ignored, so that a
// double tap doesn't close the figures unread.
static constexpr double DoubleTap = 0.3;

// ---- whom it shows
void CombineResultEffectComponent::SetSvtCombineInfo(Kind kind, int32_t infoIdx, Servant base, int32_t baseCollectionLv,
                                                     ClickDelegate callback) {
    begin({.kind = kind, .before = base, .successInfo = infoIdx, .collectionLv = baseCollectionLv}, callback);
}
// Here the caller supplies the result, so whoHeIsNow returns it untouched and looks nothing up.
// The old level is read from base, which therefore must not be null.
void CombineResultEffectComponent::SetSvtCombineInfo(Kind kind, int32_t infoIdx, Servant base, Servant res,
                                                     int32_t svtId, const std::string& voiceId, bool statusDisp,
                                                     int32_t friendship, ClickDelegate callback) {
    begin({.kind = kind,
           .before = base,
           .after = res,
           .successInfo = infoIdx,
           .collectionLv = base->lv,
           .voiceSvtId = svtId,
           .friendship = friendship,
           .voiceId = voiceId,
           .isStatusShown = statusDisp},
          callback);
}
void CombineResultEffectComponent::SetSvtEqCombineInfo(Kind kind, int32_t infoIdx, int32_t normalExp, int32_t addExp,
                                                       Servant base, int32_t baseCollectionLv, ClickDelegate callback) {
    begin({.kind = kind,
           .before = base,
           .successInfo = infoIdx,
           .normalExp = normalExp,
           .addExp = addExp,
           .collectionLv = baseCollectionLv},
          callback);
}
// servantChange may be null. It travels as nameAfter, and findVoice then takes the voice of its
// svtVoiceId instead of the servant's own. With autoFadeout false, end tells the callback at once
// and the screen stays light.
void CombineResultEffectComponent::SetLimitUpCombineInfo(Kind kind, Servant base, int32_t baseCollectionLimitCnt,
                                                         ClickDelegate callback, Change servantChange, bool autoFadeout,
                                                         int32_t displayType) {
    begin({.kind = kind,
           .before = base,
           .collectionLimitCnt = baseCollectionLimitCnt,
           .autoFadeout = autoFadeout,
           .nameAfter = servantChange,
           .displayType = displayType},
          callback);
}
void CombineResultEffectComponent::SetSkillCombineInfo(Kind kind, Servant base, int32_t targetId, int32_t targetLv,
                                                       ClickDelegate callback, int32_t targetIdOld,
                                                       int32_t targetLvOld) {
    begin({.kind = kind,
           .before = base,
           .targetId = targetId,
           .targetLv = targetLv,
           .targetIdOld = targetIdOld,
           .targetLvOld = targetLvOld},
          callback);
}
// A device uses the same four target fields as a skill; only the kind tells showWords which of the
// two windows' openings to call.
void CombineResultEffectComponent::SetNobleCombineInfo(Kind kind, Servant base, int32_t targetId, int32_t targetLv,
                                                       ClickDelegate callback, int32_t targetIdOld,
                                                       int32_t targetLvOld) {
    SetSkillCombineInfo(kind, base, targetId, targetLv, callback, targetIdOld, targetLvOld);
}
void CombineResultEffectComponent::SetFriendshipUpInfo(Servant base, int32_t oldFriendShipRank,
                                                       ClickDelegate callback) {
    begin({.kind = Kind::FRIENDSHIP_UP, .before = base, .oldFriendShipRank = oldFriendShipRank}, callback);
}
void CombineResultEffectComponent::SetPowerUpInfo(Servant base, ClickDelegate callback) {
    begin({.kind = Kind::POWER_UP, .before = base}, callback);
}
void CombineResultEffectComponent::SetCostumeCombineInfo(Servant base, int32_t costumeId,
                                                         const std::string& costumeName, ClickDelegate callback) {
    begin({.kind = Kind::COSTUME_COMBINE, .before = base, .costumeId = costumeId, .costumeName = costumeName},
          callback);
}
void CombineResultEffectComponent::SetLvExceedCombineInfo(Servant base, ClickDelegate callback) {
    begin({.kind = Kind::LV_EXCEED, .before = base}, callback);
}
void CombineResultEffectComponent::SetFriendshipCombineInfo(Servant base, ClickDelegate callback) {
    begin({.kind = Kind::FRIENDSHIP_EXCEED, .before = base}, callback);
}
void CombineResultEffectComponent::SetCommandCardExceedInfo(Servant base, int32_t cardIndex, int32_t paramBefore,
                                                            ClickDelegate callback) {
    begin({.kind = Kind::COMMAND_CARD_EXCEED, .before = base, .cardIndex = cardIndex, .paramBefore = paramBefore},
          callback);
}
// There is no servant in this show: before and after stay null, so Play skips whoHeIsNow and
// findVoice finds nothing to say.
void CombineResultEffectComponent::SetNameRevealInfo(Change before, Change after, ClickDelegate callback) {
    begin({.kind = Kind::NAME_REVEAL, .nameBefore = before, .nameAfter = after}, callback);
}

// ---- hidden devices. True: the servant's is due to be revealed, and the show knows what changes.
static bool findSecretDevice(int32_t svtId, int32_t& flagId, int32_t& before, int32_t& after) {
    // The three results are written only on success, so a caller may try one servant after another
    // with the same variables. args must hold at least two ids: the device before the reveal, then
    // the one after it.
    Ref<ServantFlagEntity> flag;
    if (!table<ServantFlagReleaseMaster>().isSecretTreasureDevice(svtId, flag) || !flag ||
        !table<UserServantMaster>().IsServantHaving(svtId, false) || !flag->args || flag->args.size() < 2)
        return false;
    flagId = flag->flagId;
    before = flag->args[0];
    after = flag->args[1];
    return true;
}
void CombineResultEffectComponent::SetSecretTreasureDeviceInfoForQuestClear(int32_t questId, int32_t phase,
                                                                            MessageDelegate msgCallBack,
                                                                            ClickDelegate callback) {
    std::vector<Ref<ServantTreasureDvcEntity>> devices;
    for (auto& device : table<ServantTreasureDvcMaster>().getEntitys()) {
        // A condQuestPhase below 1 fits any phase of the quest. With 3 in the row, only a call
        // with phase 3 takes the device.
        if (device->condQuestId > 0 && device->condQuestId == questId &&
            (device->condQuestPhase < 1 || device->condQuestPhase == phase) &&
            device->HasFlag(ServantTreasureDvcEntity::Flag::SECRET_TREASURE_DEVICE))
            devices.push_back(device);
    }
    if (devices.empty()) {
        if (callback) callback(true);
        return;
    }
    // The lowest priority value comes first, and devices of equal priority keep the order of the
    // table.
    std::ranges::stable_sort(devices, {}, [](auto& device) { return device->priority; });
    // The first device's servant is the fallback. If the loop finds nobody to reveal, secretFlagId
    // stays 0, and endSecretDevice gives the message about this servant instead of opening a
    // second screen.
    Show next{.kind = Kind::SECRET_TREASURE_DEVICE_QUEST_CLEAR,
              .secretSvtId = devices[0]->svtId,
              .message = std::move(msgCallBack)};
    for (auto& device : devices) {
        if (BalanceConfig::CloseSecretTreasureDeviceQuestClear ||
            !findSecretDevice(device->svtId, next.secretFlagId, next.targetIdOld, next.targetId))
            continue;
        next.secretSvtId = device->svtId;
        break;
    }
    begin(std::move(next), std::move(callback));
}
void CombineResultEffectComponent::SetSecretTreasureDeviceInfoForSvtGet(int32_t svtId, ClickDelegate callback) {
    Show next{.kind = Kind::SECRET_TREASURE_DEVICE_SVT_GET, .secretSvtId = svtId};
    // Without a device to reveal no show begins, so whatever is on the screen now is left alone
    // and only the callback hears of it.
    if (!BalanceConfig::CloseSecretTreasureDeviceSvtGet &&
        findSecretDevice(svtId, next.secretFlagId, next.targetIdOld, next.targetId))
        return begin(std::move(next), std::move(callback));
    if (callback) callback(true);
}

// ---- the show
bool CombineResultEffectComponent::isAscension() const {
    return show.kind == Kind::LIMITUP || show.kind == Kind::MATERIAL_LIMIT_UP || show.kind == Kind::SPECIAL_ASCENSION;
}
// Takes the Show by value, because the caller's references may point into the very show that is
// overwritten here. The new callback is stored before Close, which doesn't touch callbackFunc. The
// old one is told last, when the new show already stands, so that it may itself open another.
void CombineResultEffectComponent::begin(Show next, ClickDelegate callback) {
    auto before = std::exchange(callbackFunc, std::move(callback));
    Close();
    // Callbacks of earlier shows carry the old number and do nothing once it differs. A callback
    // made in show 3 is ignored as soon as this is 4.
    ++shows;
    show = std::move(next);
    gameObject().isActive(true);
    run(Play());
    if (before) before(true); // another growth has taken the screen from it
}
// Runs one show from loading to reading. The waits stand between the attempts, not inside them,
// since attempt takes a plain function that cannot wait. A failed step is reported and the show
// goes on with what it has.
Task CombineResultEffectComponent::Play() {
    phase = Phase::Loading;
    touchInfo->isActive(false);
    effectParent->isActive(false);
    BusySign busy(ConnectMark::Mode::LOAD);
    std::string sheet, bundle;
    attempt("prepare", [&] {
        // Comes first in this step: findVoice reads show.after and gives up when it is null.
        if (show.before) show.after = whoHeIsNow();
        if (look().bundle) bundle = look().bundle;
        sheet = findVoice();
    });
    if (!bundle.empty()) co_await answer<Told>([&](auto tell) { effects.loadOrTell({bundle}, tell); });
    co_await answer<Told>([&](auto tell) { voice->Load(sheet, tell); });
    attempt("arrange", [&] {
        makeEffect();
        arrange();
    });
    // Real time, not frames: when pictures are still missing after five seconds, the show goes on
    // without them.
    auto latest = world().clock.realTime + LongestWait;
    co_await until([this, latest] { return waiting <= 0 || world().clock.realTime > latest; });
    co_await fetchPictures({effect});
    busy = BusySign();

    phase = Phase::Moving;
    // Taps during Loading do nothing, and a skip left from an earlier show must not cut this one
    // short.
    isSkipped = false;
    effectParent->isActive(true);
    // Made transparent in the same frame in which it is switched on, so that it doesn't flash up
    // before the tween brings it in.
    alphaOf(*effectParent, 0);
    AlphaTween::begin(*effectParent, FadeTime, 1);
    AndroidBackKeyManager::AddBackBtn(gameObject(), "touch/screen");
    if (auto ui = CommonUI::Instance()) ui->maskFadein(FadeTime);
    // The names begin to cross after 4.11 seconds and take 1.89, so the change is complete 6
    // seconds into the effect.
    if (show.kind == Kind::NAME_REVEAL) callLater("NameRevealCrossFade", NAME_REVEAL_INVOKE_TIME);
    // Without an effect, a player or the wanted clip there is nothing to wait for, and reading
    // begins at once.
    if (auto player = effect ? effect->get<ClipPlayer>() : nullptr; player && player->play(clip)) {
        while (player->isPlaying()) {
            // A skip moves the clip to its end instead of stopping it, so the effect is left in
            // its final pose.
            if (isSkipped) player->current()->part(1);
            co_await nextFrame();
        }
    }
    phase = Phase::Reading;
    // If the words fail, nobody else would end the display, and the player could never close the
    // screen.
    if (!attempt("showWords", [&] { showWords(); })) EndDisp();
}
// What a row lacks may cost the show a part, never its end.
bool CombineResultEffectComponent::attempt(const char* name, const std::function<void()>& step) {
    try {
        step();
        return true;
    } catch (...) {
        world().report(this, name, std::current_exception());
        return false;
    }
}
// A tap means something different in each phase. While figures are counting it completes them;
// otherwise, in Reading, it finishes the voice. In Loading and None it is ignored.
void CombineResultEffectComponent::clickNext() {
    switch (phase) {
    case Phase::Moving: isSkipped = true; return;
    case Phase::Reading:
        if (!svtResultInfoWindow->isCounting()) return voice->Finish();
        figuresShownAt = world().clock.realTime;
        return svtResultInfoWindow->ClickSkip();
    case Phase::Ended:
        // If the count was cut short at 10.0, a tap at 10.2 is dropped and one at 10.4 goes on.
        // Pages still waiting are opened one by one before the show can end.
        if (world().clock.realTime < figuresShownAt + DoubleTap) return; // they have hardly been seen
        return pages.empty() ? end() : showNextPage();
    default: return;
    }
}
void CombineResultEffectComponent::NameRevealCrossFade() {
    if (nameRevealCard) nameRevealCard->ExecuteNameCrossFade(NAME_REVEAL_FADE_TIME);
}
// May be called more than once, or late: outside Reading it does nothing, so it can neither end a
// show twice nor one that is closed.
void CombineResultEffectComponent::EndDisp() {
    if (phase != Phase::Reading) return;
    phase = Phase::Ended;
    touchInfo->isActive(true);
}
// Leaving Ended first makes further taps during the fade harmless. The windows and the effect stay
// as they are; taking them away is left to Close.
void CombineResultEffectComponent::end() {
    phase = Phase::None;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    voice->Stop();
    auto ui = CommonUI::Instance();
    // The callback is moved out, so it is told once, and a show that it opens can store its own.
    // The lambda holds no reference to this component, which may be gone when the fade is over.
    auto tell = [callback = std::exchange(callbackFunc, nullptr)] {
        if (callback) callback(true);
    };
    show.autoFadeout&& ui ? void(ui->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell)) : tell();
}
void CombineResultEffectComponent::Close() {
    phase = Phase::None;
    cancelCalls();
    pages.clear();
    voice->Stop();
    svtResultInfoWindow->Close();
    skillResultInfoWindow->Close();
    limitUpResultCheck->Close();
    friendshipExceedResultWindow->Init();
    commandCardExceedResultWindow->Init();
    if (effect) destroy(effect);
    effect = nullptr;
    // Only after the effect has been given up are the assets held for it released.
    effects.release();
    gameObject().isActive(false);
}

// ---- who he is now, and what he says
Ref<UserServantEntity> CombineResultEffectComponent::whoHeIsNow() const {
    if (show.after) return show.after;
    auto& before = *show.before;
    auto now = before.id > 0 ? ownedServant(before.id) : nullptr;
    if (!now) now = make<UserServantEntity>(before);
    // With a maximum of 4, a special ascension from 2 is shown as the step to 3. From 3 the
    // condition fails, and the row is shown as it stands.
    bool isStep = show.kind == Kind::SPECIAL_ASCENSION ? before.limitCount < before.getLimitCntMax() - 1
                                                       : show.kind == Kind::MATERIAL_LIMIT_UP && before.id < 1;
    if (!isStep) return now;
    // A copy, so that the step never changes the player's own row.
    auto step = make<UserServantEntity>(*now); // one of several, or one from long ago
    step->limitCount = before.limitCount + 1;
    if (show.kind == Kind::SPECIAL_ASCENSION)
        CheckCombineResStatus::getCombineResStatus(step->hp, step->atk, *step, step->getLevelMax());
    return step;
}
// Keeps the found row in svtVoiceEntity, where showWords and the voice choosers read it later. It
// is cleared first, so a kind without a voice doesn't speak with the previous show's.
std::string CombineResultEffectComponent::findVoice() {
    svtVoiceEntity = nullptr;
    bool isCostume = show.kind == Kind::COSTUME_COMBINE;
    if (!show.after || !(isAscension() || isCostume || show.kind == Kind::SVT_COMBINE)) return {};
    // Anything not above zero means nobody special, and the servant's own voice id is looked up
    // below.
    int32_t owner = show.kind == Kind::SVT_COMBINE ? show.voiceSvtId : show.nameAfter ? show.nameAfter->svtVoiceId : -1;
    int32_t stage = isCostume ? show.costumeId : -1;
    if (show.kind == Kind::SVT_COMBINE && show.after->getCardImageLimitCount() >= 11)
        stage = show.after->getCardImageLimitCount();
    // The costume or the high card image goes before the ascension stage. A costume with id 12 on
    // a servant at limitCount 4 asks for stage 12; an ordinary ascension to 3 asks for 3.
    svtVoiceEntity = table<ServantVoiceMaster>().getEntity(
        SvtVoiceType::Type::GROETH, owner > 0 ? owner : ServantVoiceMaster::getSvtVoiceId(show.after->svtId),
        stage > 0 ? stage : show.after->limitCount);
    return svtVoiceEntity ? svtVoiceEntity->getVoiceAssetName() : "";
}
}
