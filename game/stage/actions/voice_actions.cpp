// Steps that let actors speak: one line by weight, or nobody says anything. Whoever names an event hears when it is
// over.
#include "game/common/kinds/voice.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/script.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/sound/se_player.h"
#include "game/stage/actions/actor_actions.h"
#include "game/stage/actors/actor_motions.h"
#include "game/stage/actors/actor_voice.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/director/battle_voices.h"

namespace game {
using Lines = decltype(BattleVoices::Request::voices);

// The common frame of the steps that choose among lines: act builds one request, and the kinds
// below supply just the lines and whether they belong to a treasure device. BattleVoices does the
// choosing and calls back when it is over.
struct VoiceAction : ActorAction {
    BattleVoices::ActorGroup actorGroup = BattleVoices::ActorGroup::Actor;
    Bound<int32_t> callRate; // in percent
    Bound<float> volume;
    Bound<std::string> FinishedEvent;
    void act(BattleActorControl& actor) override {
        // The director is the actor's own, so these steps need no field for it. Without one
        // nothing is played and FinishedEvent isn't sent.
        if (auto director = actor.performance())
            director->get<BattleVoices>()->PlayActorsVoice(&actor,
                                                           {.rate = float(callRate.get()),
                                                            .actorGroup = actorGroup,
                                                            .voices = lines(actor),
                                                            .volume = loudness(),
                                                            .isNp = isOfDevice()},
                                                           told());
    }
    COMPONENT(VoiceAction)

protected:
    virtual Lines lines(BattleActorControl&) { return {}; }
    virtual bool isOfDevice() const { return false; }
    // Unset means full loudness, while a volume that is set to 0 stays 0.
    float loudness() const { return volume.isSet() ? volume.get() : 1; }
    std::function<void()> told() {
        // The callback can come long after act has returned. The event's name is copied now, so a
        // later change of the variable doesn't matter. The machine is tested before `this` is
        // used, since the step must not be touched once its machine is gone.
        return [this, machine = Ptr<StateMachine>(&machine()), event = FinishedEvent.get()] {
            if (machine) answer(event);
        };
    }
};
FIELDS(VoiceAction, actorGroup, callRate, volume, FinishedEvent)

// ---- up to five lines
struct VDRActorVoice : VoiceAction {
    Voice::BATTLE voice1{}, voice2{}, voice3{}, voice4{}, voice5{};
    int32_t weight1 = 0, weight2 = 0, weight3 = 0, weight4 = 0, weight5 = 0;
    Lines lines(BattleActorControl&) override {
        Lines all{{voice1, weight1}, {voice2, weight2}, {voice3, weight3}, {voice4, weight4}, {voice5, weight5}};
        // The list ends at the first NONE. With voice1, voice2 and voice4 set but voice3 empty,
        // only the first two remain, so the lines must be filled in without gaps.
        all.erase(std::ranges::find(all, Voice::BATTLE::NONE, [](auto& line) { return line.first; }), all.end());
        return all;
    }
    COMPONENT(VDRActorVoice)
};
FIELDS(VDRActorVoice, voice1, voice2, voice3, voice4, voice5, weight1, weight2, weight3, weight4, weight5)

struct VDRActorVoiceCheckPlayCond : VDRActorVoice { // those that the player's progress allows
    Lines lines(BattleActorControl& actor) override {
        auto all = VDRActorVoice::lines(actor);
        std::erase_if(all, [&](auto& line) {
            // A line without a file name is dropped before the table is asked, because the table
            // is searched by that name. If no line passes, the request goes out with an empty
            // list.
            auto name = Voice::getFileName(line.first);
            return !name || !table<VoicePlayCondMaster>().isVoicePlay(actor.getActorSvtId(), name);
        });
        return all;
    }
    COMPONENT(VDRActorVoiceCheckPlayCond)
};
FIELDS(VDRActorVoiceCheckPlayCond)

struct VDRActorVoiceNp : VDRActorVoice { // of its treasure device
    Bound<bool> isVoiceFinishWait;       // the state is left by the event alone
    void enter() override {
        bool isWaiting = isVoiceFinishWait.get() && actorObject.get();
        // act is called directly because the ordinary enter counts the step as done before it
        // acts. Left unfinished, it holds the state until FinishedEvent arrives. Without an actor
        // there would be nobody to send that event, so then the ordinary way is taken.
        isWaiting ? VDRActorVoice::act(*actorObject.get()) : VDRActorVoice::enter();
    }
    bool isOfDevice() const override { return true; }
    COMPONENT(VDRActorVoiceNp)
};
FIELDS(VDRActorVoiceNp, isVoiceFinishWait)

// ---- any number
static Voice::BATTLE lineNamed(const std::string& name) {
    // Goes through setField, so that the text is read by the names of the enum. The line starts as
    // NONE and stays so if nothing is written to it.
    auto line = Voice::BATTLE::NONE;
    setField(&line, {.name = {}, .at = 0, .kind = Kind::Enum, .type = nullptr, .names = KindOf<Voice::BATTLE>::names},
             name);
    return line;
}
struct VDRActorVoiceEx : VoiceAction {
    std::string dataArray; // "SKILL1:50,SKILL2:50": lines with their weights
    Lines lines(BattleActorControl&) override {
        Lines all;
        split(dataArray, ',', [&](std::string_view entry) {
            auto words = script::split(std::string(entry), ':');
            // "SKILL1:50,SKILL2" gives SKILL1 the weight 50 and SKILL2 the weight 0; a weight that
            // can't be read is 0 too. Unlike in VDRActorVoice, a NONE doesn't end the list.
            all.emplace_back(lineNamed(words[0]), words.size() > 1 ? script::readNumber(words[1]).value_or(0) : 0);
        });
        return all;
    }
    COMPONENT(VDRActorVoiceEx)
};
FIELDS(VDRActorVoiceEx, dataArray)

struct VDRActorVoiceDesignate : VDRActorVoiceEx { // some skills have a line of their own
    enum class CheckType : int32_t { None, Skill };
    CheckType checkType = CheckType::None;
    std::string designateDataArray; // "1003001:SKILL3": by the skill's number
    Lines lines(BattleActorControl& actor) override {
        auto record = actor.get<ActorMotions>()->ActionData();
        Lines own;
        // A line of its own is looked for only if the step asks for it and the record stems from a
        // skill.
        if (checkType == CheckType::Skill && record && record->skillInfo) {
            split(designateDataArray, ',', [&](std::string_view entry) {
                auto words = script::split(std::string(entry), ':');
                // The first fitting entry wins. A number that can't be read equals no skill's, so
                // such an entry is passed over, as is one without a colon. For skill 1003001 the
                // entry "1003001:SKILL3" gives SKILL3 as the only line.
                if (own.empty() && words.size() > 1 && script::readNumber(words[0]) == record->skillInfo->skillId())
                    own.emplace_back(lineNamed(words[1]), BattleVoices::VOICE_RATE);
            });
        }
        // Skills without an entry fall back to the weighted lines of dataArray.
        return own.empty() ? VDRActorVoiceEx::lines(actor) : own;
    }
    COMPONENT(VDRActorVoiceDesignate)
};
FIELDS(VDRActorVoiceDesignate, checkType, designateDataArray)

struct VDRActorsVoiceGroup : VoiceAction { // any line of a kind
    Bound<BattlePerformance*> performanceObject;
    Bound<int32_t> voiceType; // a SvtVoiceType::Type
    // Replaces the base's act altogether: callRate and lines() aren't used, and the director comes
    // from the field instead of the actor. Loudness and the closing event work as in the base.
    void act(BattleActorControl& actor) override {
        if (auto director = performanceObject.get())
            director->get<BattleVoices>()->PlayActorsVoiceGroup(&actor, actorGroup, SvtVoiceType::Type(voiceType.get()),
                                                                told(), loudness());
    }
    COMPONENT(VDRActorsVoiceGroup)
};
FIELDS(VDRActorsVoiceGroup, performanceObject, voiceType)

// ---- a sound by its name
struct VDRActorVoiceName : ActorAction {
    Bound<float> volume;
    Bound<std::string> fileName;
    void act(BattleActorControl& actor) override { play(actor); }
    // Returns the player so that a derived step can still change the sound after it has been
    // started.
    ServantAssetLoadManager::Player play(BattleActorControl& actor) {
        return actor.get<ActorVoice>()->playVoiceSe(fileName.get(), volume.isSet() ? volume.get() : 1);
    }
    COMPONENT(VDRActorVoiceName)
};
FIELDS(VDRActorVoiceName, volume, fileName)

struct VDRActorVoiceNamePitch : VDRActorVoiceName {
    Bound<float> pitch; // hundredths of a semitone
    void act(BattleActorControl& actor) override {
        // The player may be empty, in which case there is nothing to tune. A pitch of 100 is one
        // semitone up.
        if (auto player = play(actor)) player->Pitch(pitch.get());
    }
    COMPONENT(VDRActorVoiceNamePitch)
};
FIELDS(VDRActorVoiceNamePitch, pitch)
}
