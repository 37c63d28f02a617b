// The director's actors, larger shows and displays.
#include "game/stage/director/battle_performance.h"
#include "engine/core/log.h"
#include "engine/core/world.h"
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/asset_manager.h"
#include "game/battle/battle_logic.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest_phase.h"
#include "game/masterdata/tables/quest/stage.h"
#include "game/masterdata/tables/system/bgm.h"
#include "game/movie/cri_movie_player.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/sound/sound_manager.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/director/battle_root_component.h"
#include "game/stage/results/battle_result_component.h"
#include "game/stage/windows/battle_select_servant_window.h"
#include "game/stage/windows/battle_spell_window.h"
#include "game/ui/common/common_ui.h"

namespace game {
FIELDS(BattlePerformance, playerActor, enemyActor, playerParam, enemyParam, masterSkill, commandPerf, resultwindow,
       tacticalPanel, attackButton, selectWindow, spellWindow, popupTr, banner, skipArea, cutinRootTr, cutinFigure,
       cutinLabel, bannerLabel, infoLabel, waveLabel, turnLabel, starLabel, dropLabel, speedLabel)
CALLABLE(BattlePerformance, endSelectAbilityButton, OnClickSpeed, OnClickRetire, OnClickSpell, OnClickSkip)

void BattlePerformance::start() {
    commandPerf->close();
    setTactical(false);
    for (auto part :
         {banner.get(), skipArea.get(), cutinRootTr.get(), &infoLabel->gameObject(), &resultwindow->gameObject()}) {
        if (part) part->isActive(false);
    }
}
void BattlePerformance::update() {
    if (!data || !data->battle_ent) return;
    waveLabel->text(formatText("{0}/{1}", data->getDispWaveCount(), data->getLastWave() + 1));
    int32_t turn = std::max(data->turnCount, 1), limit = data->limitTurnCount;
    turnLabel->text(limit > 0 ? formatText("{0}/{1}", turn, limit) : std::to_string(turn));
    starLabel->text(std::to_string(data->getCriticalPoint() + data->getAddCriticalCount()));
    dropLabel->text(std::to_string(data->droplist.size()));
    speedLabel->text(data->systemflg_acceleration > 1 ? "x2" : "x1");
}

// ---- actors
BattleActorControl* BattlePerformance::getServantActor(int32_t uniqueId) {
    for (auto side : {&playerActor, &enemyActor}) {
        for (size_t slot = 0; slot < side->size(); ++slot) {
            if ((*side)[slot].getServantData() && (*side)[slot].uniqueID() == uniqueId) return &(*side)[slot];
        }
    }
    return nullptr;
}
GameObject* BattlePerformance::getServantGameObject(int32_t uniqueId) {
    auto actor = getServantActor(uniqueId);
    return actor ? &actor->gameObject() : nullptr;
}
void BattlePerformance::loadPlayerActor(int32_t slot) {
    auto combatant = data->getPlayerServantData(data->p_entryid[size_t(slot)]);
    playerActor[size_t(slot)].setServantData(combatant);
    playerParam[size_t(slot)].setData(combatant);
}
void BattlePerformance::loadEnemyActor(int32_t slot) {
    if (size_t(slot) >= enemyActor.size()) return;
    auto combatant = data->getEnemyServantData(data->e_entryid[size_t(slot)]);
    enemyActor[size_t(slot)].setServantData(combatant);
    enemyParam[size_t(slot)].setData(combatant);
}
void BattlePerformance::deletePlayerActor(int32_t slot) {
    playerActor[size_t(slot)].setServantData(nullptr);
    playerParam[size_t(slot)].setData(nullptr);
}
void BattlePerformance::deleteEnemyActor(int32_t slot) {
    if (size_t(slot) >= enemyActor.size()) return;
    enemyActor[size_t(slot)].setServantData(nullptr);
    enemyParam[size_t(slot)].setData(nullptr);
}
void BattlePerformance::unloadDeckActor(int32_t slot, In<BattleServantData> combatant) {
    if (!combatant || combatant->isDeadStand() || combatant->isDeadWait()) return;
    combatant->isEnemy ? deleteEnemyActor(slot) : deletePlayerActor(slot);
}
void BattlePerformance::playBackStepMotion(int32_t uniqueId) {
    if (auto actor = getServantActor(uniqueId)) actor->backStep();
}
void BattlePerformance::initQuest() {
    for (int32_t slot = 0; slot < int32_t(SLOTS); ++slot) loadPlayerActor(slot);
    refreshMasterSkills();
}
void BattlePerformance::loadNStage(int32_t) {
    for (int32_t slot = 0; slot < int32_t(SLOTS); ++slot) {
        if (size_t(slot) < data->e_entryid.size())
            loadEnemyActor(slot);
        else
            deleteEnemyActor(slot);
    }
    reViewTargetMarks();
}
void BattlePerformance::refreshMasterSkills() {
    auto skills = data->getMasterSkillInfos();
    for (size_t i = 0; i < masterSkill.size(); ++i)
        masterSkill[i].setSkillInfo(i < skills.size() ? skills[i] : nullptr);
}
bool BattlePerformance::isReady() const {
    if (shows_ > 0) return false;
    for (auto side : {&playerActor, &enemyActor}) {
        for (size_t slot = 0; slot < side->size(); ++slot) {
            if ((*side)[slot].isLoading()) return false;
        }
    }
    return true;
}

// ---- shows
void BattlePerformance::startMusic() {
    logic->loadBgmName();
    if (data->IsStartBgmOff() && !data->isResumeBattle()) return SoundManager::stopBgm();
    playBgm(logic->CurrentBgmName());
}
void BattlePerformance::play(Effect effect, Event event) {
    auto hub = CommonUI::Instance();
    if (hub && isOneOf(effect, {Effect::QUEST_START, Effect::BATTLE_START}))
        hub->SetLoadMode(ConnectMark::Mode::DEFAULT);
    switch (effect) {
    case Effect::QUEST_START:
        startMusic();
        run(showBanner(formatText(text("BATTLE_BANNER_WAVE"), data->getDispWaveCount(), data->getLastWave() + 1),
                       "END_PROC", BANNER_TIME, isEnableSkipStartQuest()));
        return;
    case Effect::BATTLE_START:
        if (data->isResumeBattle()) startMusic(); // it missed the quest's start
        return BattleStage::play(effect, event);
    case Effect::BATTLE_WIN: run(playWinMotion(event)); return;
    case Effect::MOVE_ACTION: showChain(); return answer(event);
    case Effect::END_SELECTCOMMAND: endSelectCommand(); return answer(event);
    case Effect::BATTLE_LOSE: run(showBanner(text("BATTLE_BANNER_LOSE"), event, BANNER_TIME)); return;
    default: BattleStage::play(effect, event);
    }
}
// Some quests end their last battle without celebration: with a movie, a pause, or at once.
Task BattlePerformance::playWinMotion(Event event) {
    auto& phase = *data->questphase_ent;
    auto movie = phase.GetBattleFinishMovie();
    bool isBroken = phase.isBreakOnBattleWin();
    float pause = float(phase.getBreakOnBattleWinWaitMSec()) / 1000;
    if (isBroken || (data->isEndBattle() && pause > 0)) {
        ++shows_;
        if (isBroken && phase.isNoResult() && movie)
            co_await playBattleMovie(*movie);
        else if (!isBroken)
            co_await seconds(pause);
        --shows_;
        answer(event);
        co_return;
    }
    auto music = DataManager::getMasterData<BgmMaster>().getEntityFromId(phase.getResultBgmId(21));
    if (music && phase.GetWinBgmOffFlg() == 1) {
        SoundManager::stopBgm();
    } else if (music) {
        TerminalPramsManager::lastPlayBgmName = music->fileName;
        playBgm(music->fileName);
    }
    co_await showBanner(text("BATTLE_BANNER_WIN"), event, BANNER_TIME);
}
// A movie that can't be played ends at once.
Task BattlePerformance::playBattleMovie(std::string name) {
    auto movie = AssetManager::getAsset(AssetData::Type::ASSET_STORAGE, "Movie/" + name);
    if (!movie) co_return;
    auto hasEnded = std::make_shared<bool>(false);
    if (!CRIMoviePlayer::Play(movie->Path(), {}, [hasEnded] { *hasEnded = true; })) co_return;
    co_await until([hasEnded] { return *hasEnded; });
}
Task BattlePerformance::showBanner(std::string text, Event event, float time, bool isSkippable) {
    ++shows_;
    isSkipped_ = false;
    bannerLabel->text(text);
    if (skipArea) skipArea->isActive(isSkippable);
    if (banner) {
        banner->isActive(true);
        banner->localScale({1.3f, 1.3f, 1});
        ScaleTween::begin(*banner, 0.25f, {1, 1, 1}).ease = Ease::OutQuad;
    }
    double end = world().clock.time + time;
    while (world().clock.time < end && !isSkipped_) co_await nextFrame();
    if (banner) banner->isActive(false);
    if (skipArea) skipArea->isActive(false);
    --shows_;
    answer(event);
}
// A tap may cut short how a wave begins: the wave's own script decides, else whether it begins in the usual way.
bool BattlePerformance::isEnableSkipStartQuest() const {
    auto stage = data->getStageEntity();
    if (!stage) return true;
    if (int32_t told = stage->getScript("startBattleSkip", -1); told == 0 || told == 1) return told == 1;
    if (data->isTutorial() || data->questphase_ent->getBattleFieldMotionId(-1) >= 0) return false;
    if (stage->getStartBattleAssetId() >= 1) return false;
    int32_t effect = stage->startEffectId;
    return effect == 1 || effect == 8 || ((effect == 2 || effect == 9) && data->IsRetryable());
}
void BattlePerformance::OnClickSkip() {
    isSkipped_ = true;
    skipDead();
}
// A star or a drop flies to its counter.
void BattlePerformance::popIcon(const BattleActorControl& from, const char* sprite, Colour colour,
                                const GameObject& counter) {
    auto object = popupTr ? createObject("Battle/PopIcon", popupTr.get()) : nullptr;
    auto icon = object ? object->get<Sprite>() : nullptr;
    if (!icon) return;
    icon->spriteName(sprite);
    icon->colour(colour);
    object->position(from.gameObject().position());
    auto& flight = PositionTween::begin(*object, 0.55f, popupTr->toLocal(counter.position()));
    flight.ease = Ease::InQuad;
    flight.onFinished.set([shown = Ptr<GameObject>(object)] { destroy(shown.get()); });
}
void BattlePerformance::showMessage(const std::string& text) {
    if (text.empty()) return;
    infoLabel->text(text);
    infoLabel->gameObject().isActive(true);
    stop("message");
    run(hideMessage(), "message");
}
Task BattlePerformance::hideMessage() {
    co_await seconds(1.4);
    infoLabel->gameObject().isActive(false);
}
void BattlePerformance::popLabel(const BattleActorControl& actor, const std::string& text, Colour colour,
                                 int32_t size) {
    if (text.empty() || !popupTr) return;
    auto object = createObject("Battle/PopLabel", popupTr.get());
    auto label = object ? object->getBelow<Label>() : nullptr;
    if (!label) return;
    label->text(text);
    label->colour(colour);
    label->fontSize(size);
    static constexpr std::array places{Vec3(0, 0, 0), Vec3(30, 16, 0), Vec3(-30, 8, 0), Vec3(12, -14, 0)};
    object->position(actor.headUpPosition());
    auto place = object->localPosition() + places[popCount_++ % places.size()];
    object->localPosition(place);
    object->localScale({1.5f, 1.5f, 1});
    ScaleTween::begin(*object, 0.12f, {1, 1, 1});
    PositionTween::begin(*object, 0.8f, place + Vec3(0, 46, 0)).ease = Ease::OutQuad;
    auto& fade = AlphaTween::begin(*object, 0.3f, 0);
    fade.delay = 0.55f;
    fade.onFinished.set([shown = Ptr<GameObject>(object)] { destroy(shown.get()); });
}
void BattlePerformance::playBgm(const std::string& name) {
    if (!name.empty() && SoundManager::getBgmName() != name) SoundManager::playBgm(name);
}
Ref<BattleServantData> BattlePerformance::devicePlayer() {
    auto& record = currentAction();
    return record && record->isTypeTA() ? data->getServantData(record->actorId) : nullptr;
}
void BattlePerformance::setResultData(const std::string& reply, Event event) {
    TerminalPramsManager::ReceiveQuestEndReply(reply, data->isResultWin()); // the hub shows it afterwards
    commandPerf->close();
    setTactical(false);
    if (data->isNoResult()) return answer(event);
    resultwindow->open(*data, whileAlive([this, event] { answer(event); }));
}
void BattlePerformance::ask(const std::string& textKey, std::function<void(bool)> answered) {
    auto hub = CommonUI::Instance();
    if (!hub) return answered(false);
    hub->OpenConfirmDialog("", LocalizationManager::Get(textKey), [answered](bool isYes) {
        if (auto ui = CommonUI::Instance()) ui->CloseConfirmDialog();
        answered(isYes);
    });
}
void BattlePerformance::leaveBattle() {
    if (auto scene = gameObject().getAbove<BattleRootComponent>()) scene->endQuest();
}
}
