#pragma once
// Who speaks, which line, and whether the battle waits for it. Each callback runs once: when the line has been said, or
// at once when nobody says anything.
#include "game/common/kinds/voice.h"
#include "game/stage/director/director_room.h"

namespace game {
class BattleActorControl;

class BattleVoices : public DirectorRoom {
public:
    enum class ActorGroup : int32_t { Actor, ActorsParty, ActorsEnemy, Players, Enemies, All };
    struct Request {
        float rate = 100; // in percent
        ActorGroup actorGroup = ActorGroup::Actor;
        std::vector<std::pair<Voice::BATTLE, int32_t>> voices; // with their weights
        float volume = 1;
        bool isAlive = true;           // of a group, the fallen are silent
        bool enableChangeActor = true; // else the given actor speaks for his group
        bool isNp = false;             // lines of treasure devices
    };
    static constexpr int32_t VOICE_RATE = 100;

    void PlayActorsVoice(BattleActorControl* actor, const Request& request, Callback callback);
    // Any line of that kind for which the speaker fulfils the conditions.
    void PlayActorsVoiceGroup(BattleActorControl* actor, ActorGroup group, SvtVoiceType::Type voiceType,
                              Callback callback, float volume = 1);
    // The line that the record's own skill or command spell names.
    bool isAnySkillVoice() const;
    void PlayAnySkillVoice(Callback callback, float volume = 1); // unless the row has its own
    void PlayAnyCommandSpellContinueVoice();                     // when a fallen party rises
    bool hasFinished() const { return hasFinished_; }            // no line that the battle waits for is being said
    Callback untilSaid(); // it waits for a line that begins now, until this is called

    // ---- whom a treasure device strikes
    void setDamageVoiceFlg(bool flg); // he cries out at each hit
    void setDamageTargetVoiceFlg(bool flg);
    void callNpDamageVoice(); // one of them, at a moment that the device chooses
    COMPONENT(BattleVoices)

private:
    std::vector<BattleActorControl*> candidates(BattleActorControl* actor, ActorGroup group, bool isAlive) const;
    BattleActorControl* speaker(BattleActorControl* actor, ActorGroup group, bool isAlive, bool isAnyOfGroup) const;
    template<class Row> void playVoiceOf(const Ref<Row>& row, Callback callback, float volume = 1);
    std::vector<int32_t> damageVoiceActorIdList;
    bool hasFinished_ = true;
};
}
