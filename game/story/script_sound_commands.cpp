// Music, sound effects, voices and movies of a story. While it runs fast, nothing new is heard but music.
#include "game/sound/sound_manager.h"
#include "game/story/script_back_log.h"
#include "game/story/script_commands.h"
#include "game/story/script_log_message.h"
#include "game/story/script_replace_string.h"

namespace game {
namespace {
// ---- music
void bgm(ScriptCommandCall& c) {
    // One to three values: the name, then a second one, then the volume. playBgm takes the volume
    // before the second value, so the two change places here. There is no test of the play speed,
    // unlike in jingle.
    if (!c.require(c.has(1) || c.has(2) || c.has(3))) return;
    SoundManager::playBgm(c.text(1), c.has(3) ? c.fraction(3) : SoundManager::DEFAULT_VOLUME, c.fraction(2));
    // The wait below carries only its kind, so the music's name is left in the player for it.
    c.player.waitName = c.text(1);
    c.waitFor("loadingbgm");
}
void bgmStop(ScriptCommandCall& c) {
    if (!c.require(c.count() <= 2)) return;
    // A name makes the stop conditional: if other music is playing by now, it is left alone.
    // Without a name, whatever plays is stopped.
    if (!c.pd.empty() && !SoundManager::isPlayBgm(c.text(1))) return;
    if (c.has(2))
        SoundManager::fadeoutBgm(c.fraction(2));
    else
        SoundManager::stopBgm();
}
void jingle(ScriptCommandCall& c) {
    // The values are checked before the speed, so a wrong command is noticed even while the story
    // runs fast.
    if (c.require(c.hasAtLeast(1)) && c.player.IsNormalPlaySpeed())
        SoundManager::playJingle(c.text(1), c.hasAtLeast(2) ? c.fraction(2) : SoundManager::DEFAULT_VOLUME);
}
void jingleStop(ScriptCommandCall& c) {
    if (c.require(c.count() <= 1) && (c.pd.empty() || SoundManager::isPlayJingle(c.text(1))))
        SoundManager::stopJingle();
}
void soundStopAll(ScriptCommandCall& c) { c.player.SoundStopAll(); }
void soundStopAllFade(ScriptCommandCall& c) {
    if (c.require(c.has(1))) c.player.SoundStopAllFade(c.fraction(1));
}

// ---- effects: name; name volume; name fade volume. Those of a cue sheet have one value more in front.
template<size_t First, bool isLoop> void se(ScriptCommandCall& c) {
    // How many values there are from the name on. For a cue sheet (First = 2) with 4 values that
    // is 3: the name at 2, the fade at 3, the volume at 4. With fewer values than First the
    // unsigned result may wrap round, so the next line tests count() first.
    auto more = c.count() + 1 - First;
    if (!c.require(c.count() >= First && more <= 3)) return;
    // Only an effect that plays once is dropped here; a loop starts at any speed.
    if (!isLoop && !c.player.IsNormalPlaySpeed()) return;
    // The volume is the last value whether or not a fade stands before it: at First + 1 of two
    // values, at First + 2 of three.
    auto volume = more == 1 ? SoundManager::DEFAULT_VOLUME : c.fraction(First + more - 1);
    auto fade = more == 3 ? c.fraction(First + 1) : 0;
    // Loops are collected, as several may sound at once, while sePlayer holds just the latest
    // effect.
    if (isLoop)
        c.player.loopSePlayers.push_back(SoundManager::playSeLoop(c.text(First), volume, fade));
    else
        c.player.sePlayer = SoundManager::playSe(c.text(First), volume, fade);
}
void seStop(ScriptCommandCall& c) {
    if (c.pd.empty())
        SoundManager::stopSe(0);
    else
        SoundManager::stopSe(c.text(1), c.has(2) ? c.fraction(2) : 0);
}
void seVolume(ScriptCommandCall& c) {
    if (c.require(c.has(3))) SoundManager::changeVolumeSe(c.text(1), c.fraction(3), c.fraction(2));
}

// ---- voices
template<size_t First> void voice(ScriptCommandCall& c) {
    // For a cue sheet the name is the second value and the volume the third.
    if (!c.require(c.hasAtLeast(First)) || !c.player.IsNormalPlaySpeed()) return;
    auto volume = c.hasAtLeast(First + 1) ? c.fraction(First + 1) : SoundManager::DEFAULT_VOLUME;
    c.player.voicePlayer = SoundManager::playCharaVoice(c.text(First), volume);
}
void voiceStop(ScriptCommandCall& c) {
    if (c.pd.empty())
        SoundManager::stopVoiceAll(0);
    else
        SoundManager::stopVoice(c.text(1), c.has(2) ? c.fraction(2) : 0);
}
void voiceVolume(ScriptCommandCall& c) {
    if (c.require(c.has(3))) SoundManager::changeVolumeVoice(c.text(1), c.fraction(3), c.fraction(2));
}
void talkVoice(ScriptCommandCall& c, size_t first,
               size_t volumeAt) { // belongs to the text and can be heard again in the back log
    auto& m = c.player;
    auto asset = c.text(first), object = c.text(first + 1);
    auto volume = c.hasAtLeast(volumeAt) ? c.fraction(volumeAt) : SoundManager::DEFAULT_VOLUME;
    if (m.IsNormalPlaySpeed()) {
        // A voice replayed from the open back log would sound over the new one, so it is stopped
        // first. The flag is cleared only if the log is open, because exchange isn't reached
        // otherwise.
        if (m.backLogDialog->IsOpen() && std::exchange(m.backLogDialog->IsReplayingVoice, false))
            SoundManager::stopVoiceAll(0);
        m.voicePlayer = SoundManager::playVoice(asset, object, volume, nullptr);
        m.isTVoice = m.isPlayTVoice = true;
        m.tVoiceWaitCount = 0;
    }
    // This stands outside the test of the speed: a voice that was passed over in a hurry still
    // gets into the log.
    if (m.scriptLoop.ShouldAddLogMessage(m.executeIndex)) m.logMessage->AddPlayVoice(asset, object, volume);
}
void tVoice(ScriptCommandCall& c) {
    if (c.require(c.hasAtLeast(2))) talkVoice(c, 1, 3);
}
void tVoiceUser(ScriptCommandCall& c) {
    // Index 1 takes values 1 and 2, any other index takes 3 and 4; the volume is the fifth for
    // both. All four must be there, whichever pair is used.
    if (c.require(c.hasAtLeast(4))) talkVoice(c, ScriptReplaceString::GetPlayerGenderIndex() == 1 ? 1 : 3, 5);
}

// ---- movies
void movie(ScriptCommandCall& c) {
    auto& m = c.player;
    // At fast speed the command is left before its values are checked.
    if (m.playSpeed == ScriptManager::PlaySpeed::FAST || !c.require(c.hasAtLeast(1) && c.count() <= 5) ||
        m.IsJumpLine())
        return;
    // Looks through all the values, so the options may stand in any order after the name.
    auto isSet = [&](bool (*means)(const std::string&)) { return std::ranges::any_of(c.pd, means); };
    bool goesOn = isSet([](auto& word) { return ScriptManager::ConvertCRIMovieScriptStop(word); });
    m.PlayCRIMovie(ScriptManager::ConvertCRIMovieName(c.text(1)), isSet(ScriptManager::ConvertCRIMovieBgmStop), !goesOn,
                   isSet(ScriptManager::ConvertCRIMovieSeStop), isSet(ScriptManager::ConvertCRIMovieVoiceStop));
    c.waitFor("movie");
}

// One handler may serve several names, and the template arguments tell apart those that differ
// only in where their values begin. tVoiceUser is marked ByPlayer since its handler chooses by the
// player's gender.
constexpr ScriptCommand commands[] = {
    {"bgm", bgm, Needs::Sound},
    {"bgmStop", bgmStop},
    {"jingle", jingle},
    {"jingleStop", jingleStop},
    {"soundStopAll", soundStopAll, Needs::Silence},
    {"soundStopAllFade", soundStopAllFade},
    {"se", se<1, false>, Needs::Se},
    {"cueSe", se<2, false>, Needs::Sound},
    {"seLoop", se<1, true>, Needs::Se},
    {"seStop", seStop},
    {"cueSeStop", seStop},
    {"seVolume", seVolume},
    {"cueSeVolume", seVolume},
    {"voice", voice<1>, Needs::Voice},
    {"cueVoice", voice<2>, Needs::Sound},
    {"voiceStop", voiceStop},
    {"cueVoiceStop", voiceStop},
    {"voiceVolume", voiceVolume},
    {"cueVoiceVolume", voiceVolume},
    {"tVoice", tVoice, Needs::Sound},
    {"tVoiceUser", tVoiceUser, Needs::SoundByGender, Branches::ByPlayer},
    {"movie", movie, Needs::Movie},
    {"criMovie", movie, Needs::Movie},
};
// The handlers are local to this namespace and are reached through this table, which the family
// takes over when it is constructed.
const ScriptCommandFamily family(commands);
}
}
