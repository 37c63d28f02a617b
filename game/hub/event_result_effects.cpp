/*
 * Fills the displays for a race's ranking, for a contest of two groups and for a boost on the way.
 * The first two are only prepared by SetUp or Setup, and the caller starts them afterwards with
 * Play; the boost fills itself and runs at once as a task. Sprites for teams and boosts take their
 * look from the atlases that the caller hands in. The boost's task and destroyed() share the
 * callback and the name of the loaded voice sheet, so whichever comes first settles them and the
 * other finds nothing left to do.
 */
#include "game/hub/event_result_effects.h"
#include "engine/core/answer.h"
#include "engine/scene/clip_player.h"
#include "engine/view/atlas.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/common/format_text.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/quest/quest_release.h"
#include "game/masterdata/tables/quest/quest_side_tables.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/battle_outcome.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/asset_textures.h"

namespace game {
FIELDS(EventRaceResultEffect, teams, teamTimes, mBg, bgId)
FIELDS(EventPointVsFigure, figure, svtId, limitCount, face)
FIELDS(EventPointVsFigures, SvtComponents, bgId)
FIELDS(EventPointVsResultEffect, resultSvts, mBg)
FIELDS(EventRaceBoostEffect, effectSp, boostItemSp, boostCntLb)

static void show(Sprite& sprite, const MapAtlases& atlases, const std::string& name) {
    // Null atlases are passed over and the first that has the name wins. Without one the sprite
    // keeps the look it had.
    auto holder = std::ranges::find_if(atlases, [&](auto& atlas) { return atlas && atlas->has(name); });
    if (holder == atlases.end()) return;
    sprite.atlas(*holder);
    sprite.spriteName(name);
}

// ---- a race
void EventRaceResultEffect::SetUp(const std::vector<Team>& ranked, const MapAtlases& atlases) {
    // A negative constant becomes 0 here; cast to size_t as it is, it would be huge and every team
    // would seem to have reached the goal.
    auto goals = size_t(std::max(ConstantMaster::getValue("RACE_TARGET_GOAL_RANK"), 0));
    for (size_t i = 0; i < teams.size(); ++i) {
        teams[i].gameObject().isActive(i < ranked.size());
        if (i >= ranked.size()) continue;
        show(teams[i], atlases, formatText("raceresults_team_{0}", ranked[i].groupId));
        teams[i].makePixelPerfect();
        // There may be fewer labels than places; such a team still shows its sprite.
        if (i >= teamTimes.size()) continue;
        auto& label = teamTimes[i];
        auto time = ranked[i].goalTime;
        if (i >= goals) label.fontSize(REST_DISTANCE_FONT_SIZE);
        // With goals = 2 the indices 0 and 1 show a time and index 2 the way that was left. 3725
        // seconds split into 3725 / 3600 = 1, 3725 / 60 % 60 = 2 and 3725 % 60 = 5.
        label.text(i < goals ? LocalizationManager::Format("EVENT_RACE_RESULT_TIME_STR", time / 3600, time / 60 % 60,
                                                           time % 60)
                             : LocalizationManager::Format("EVENT_RACE_RESULT_PATH_LENGTH", ranked[i].restDistance));
    }
    mBg->SetAssetImage(formatText("Back/back{0}", bgId));
    prepare();
}

// ---- a contest of two groups
void EventPointVsResultEffect::Setup(int32_t winType, int32_t resultNo) {
    constexpr auto All = int32_t(EventPointVsResultAction::GROUP_WIN::BOSSPOINT_WIN);
    animationName = formatText("bit_vs_result_{0}", winType);
    for (size_t i = 0; i < resultSvts.size(); ++i) {
        auto& figures = resultSvts[i];
        // resultNo counts from 1, so 2 shows resultSvts[1]. A number outside the list hides all of
        // them and leaves mBg as it was.
        bool isThis = int32_t(i) + 1 == resultNo;
        figures.gameObject().isActive(isThis);
        if (!isThis) continue;
        for (size_t side = 0; side < figures.SvtComponents.size(); ++side) {
            // Apart from All, winType names one side, also from 1: 2 skips index 0 and dresses the
            // figures at index 1 only.
            if (winType != All && winType != int32_t(side) + 1) continue;
            auto& who = figures.SvtComponents[side];
            who.figure->SetCharacter(who.svtId, who.limitCount, UIStandFigureR::OffsetKind::NORMAL,
                                     Face::Type(who.face), {});
        }
        mBg->SetAssetImage(formatText("Back/back{0}", figures.bgId));
    }
    prepare();
}
void EventPointVsResultEffect::startClip() {
    if (!player() || !player()->play(animationName)) return; // each side has its own
    player()->current()->time = 0;
    player()->current()->speed = 1;
}

// ---- a boost on the way
void EventRaceBoostEffect::SetUpAndPlay(const EventRaceBoostInfo& boost, const Ref<QuestRacePointEntity>& row,
                                        const MapAtlases& atlases, bool playVoice, Callback callback) {
    callBack = std::move(callback);
    for (size_t i = 0; i < effectSp.size(); ++i)
        show(effectSp[i], atlases, formatText("race_boost_effect_{0}", row->GetBoostTypeColor()));
    // Without an item, without an image or when SetItem returns false, the icon is hidden rather
    // than left with an old look.
    auto item = boost.itemId > 0 ? table<ItemMaster>().getEntityFromId(boost.itemId) : nullptr;
    boostItemSp->gameObject().isActive(item && item->imageId > 0 && AtlasManager::SetItem(boostItemSp, item->imageId));
    boostCntLb->text(LocalizationManager::Format("EVENT_RACE_BOOST_COUNT", boost.addPoint));
    run(play(row, playVoice), "play");
}
Task EventRaceBoostEffect::play(Ref<QuestRacePointEntity> row, bool playVoice) {
    auto voice = playVoice ? row->GetRandVoice().value_or("") : "";
    auto clips = gameObject().getBelow<ClipPlayer>();
    // Started before the sound is awaited, so that both run together.
    if (clips) clips->play(formatText("EventRaceBoostEffect_{0}", row->GetEffectGrade()));
    if (auto sound = row->GetSe()) co_await answer<Told>([&](auto tell) { SoundManager::playSe(*sound, tell); });
    // Holds a Ptr and not the bare pointer, so that a player that goes away ends the wait.
    co_await until([clips = Ptr<ClipPlayer>(clips)] { return !clips || !clips->isPlaying(); });
    // The caller hears of the end before the voice speaks and need not wait for it; the object
    // itself stays until the voice is through.
    tellEnd();
    if (!voice.empty()) co_await speak(voice);
    destroy(&gameObject());
}
// "SERVANT_CUE_CUE": whose voice, and the cue's name with the underline in it.
Task EventRaceBoostEffect::speak(std::string voice) {
    // "12_B01_3" gives the sheet ChrVoice_12 and the cue B01_3. With fewer than two underlines
    // nothing is loaded or played.
    auto first = voice.find('_');
    if (first == std::string::npos || voice.find('_', first + 1) == std::string::npos) co_return;
    // Named before the load begins, so that destroyed() can release the sheet even if the effect
    // is taken away while it loads.
    voiceSheet = "ChrVoice_" + voice.substr(0, first);
    co_await answer<Told>(
        [&](auto tell) { SoundManager::loadAudioAssetStorage(voiceSheet, tell, SoundManager::CueType::ALL); });
    co_await answer<Told>([&](auto tell) {
        SoundManager::playVoice(voiceSheet, voice.substr(first + 1), SoundManager::DEFAULT_VOLUME, tell);
    });
    // Emptying the name as it is released keeps destroyed(), which follows soon after, from
    // releasing the sheet a second time.
    SoundManager::releaseAudioAssetStorage(std::exchange(voiceSheet, {}));
}
void EventRaceBoostEffect::tellEnd() { callOnce(callBack); }
void EventRaceBoostEffect::destroyed() {
    if (!voiceSheet.empty()) { // he was interrupted
        SoundManager::stopVoiceAll(0);
        SoundManager::releaseAudioAssetStorage(std::exchange(voiceSheet, {}));
    }
    tellEnd();
}
}
