#pragma once
// An effect that was made as a layout: it plays up to three clips, "…_start", "…_loop" and "…_end", named like the
// effect, and goes. Any of them may be missing; without a clip player the particles alone are shown for `endtime`
// seconds.
//
// When the end begins its particles aren't born any more; `losttime` seconds later the effect is destroyed. A layout
// that holds one starts it by itself.
#include "engine/scene/clip_player.h"
#include "engine/view/particles.h"
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"
#include <functional>

namespace game {
// What the effect at a quest's start shows.
struct CommonEffectParam : Record {
    std::string title, message, messageRuby;
    int32_t type = 0;                     // of the quest
    int32_t questMessageLabelMaxLine = 0; // 0 or less: the label's own
};

// What an event's story was started with, such as the result of a race.
struct RaceResultEffectParam : Record {
    int32_t questId = 0;
    std::vector<int64_t> parameterList;
};

class CommonEffectComponent : public BaseMonoBehaviour {
public:
    enum class Status : int32_t { INIT, PAUSE, DESTORY, START, LOOP, END };

    float endtime = 5, losttime = 5;
    bool loop = false; // until it is stopped

    // These begin it, once.
    void Init(bool isSkip = false, bool isPause = false);
    void Init(const std::string& effectName, bool isSkip = false, bool isPause = false);
    void Init(const Ref<AssetData>& data, bool isSkip = false, bool isPause = false); // releases it in the end
    void Resume(bool isSkip);
    virtual void SetParam(const Ref<Record>&) {}
    void ForceStart() { ForceStart(false, {}); }
    virtual void ForceStart(bool isOverWrite, Callback callback); // anew, and until it is stopped
    void ForceLoop() { ForceLoop(false); }
    virtual void ForceLoop(bool isOverWrite);
    virtual void Stop(bool isDestroy = true, Callback callback = {}); // once the clip that plays is over
    void SetEndlessEnable(bool isEnable) { isEndless = isEnable; }    // it stays when it has ended
    void SetUseAnimNum(int32_t num) { useAnimNum = num; }             // before it begins

    const std::string& EffectName() const { return effectName; }
    bool IsStart() const { return isStart; }
    bool IsEndStatus() const { return status == Status::END; }

    // Sounds, as "name" or "bundle:cue"; a third part is an effect's pitch or a voice's volume.
    void PlaySe(const std::string& name);
    void PlayVoice(const std::string& name) { PlayVoice(name, {}); }
    void PlayVoice(const std::string& name, Callback callback);
    // For the clip's mark PlaySettedVoice; at once when none has it.
    void SetVoice(const std::string& name, Callback callback = {});
    void PlaySettedVoice();
    void SetSePitch(const std::string& str); // "name:pitch"
    void ResetPrewarmParticleList();

    void wake() override;
    void start() override { Init(false, false); }
    void update() override;
    void destroyed() override;
    COMPONENT(CommonEffectComponent)

protected:
    virtual void NextPlayAnimation(Status next);
    virtual std::string GetAnimationName(Status stage) const; // the clip of START, LOOP or END
    ClipPlayer* player() const;                               // the simple one, if there is one
    Status status = Status::INIT;

private:
    bool hasClip(const std::string& name) const { return player() && player()->state(name); }
    std::string startClip() const;
    void pose(const std::string& clip, float part);
    void setLoopMode(WrapMode mode);
    void beginAnew();
    void request(std::string clip, Status next);
    bool isOver(); // and it went
    void playRequest();

    std::vector<Ptr<ParticleSystem>> particlelist; // all of the effect
    std::optional<std::string> requestAnimation;   // empty: the next stage has no clip
    std::string playAnimation, effectName, baseName, settedVoiceStr;
    Ref<AssetData> asset;
    float totaltime = 0; // seconds since it began, also while the game's time stands still
    bool isDestroy = true, isEndless = false, isSkip = false, isPause = false, isStart = false;
    Callback callAfterStart, callAfterStop, voiceCallback;
    int32_t useAnimNum = 0;
};

// Lets a clip call its caller.
class CommonEffectActionComponent : public BaseMonoBehaviour {
public:
    void SetStartAction(std::function<void()> action) { startAction = std::move(action); }
    void SetEndAction(std::function<void()> action) { endAction = std::move(action); }
    void CallStartAction();
    void CallEndAction();
    COMPONENT(CommonEffectActionComponent)

private:
    std::function<void()> startAction, endAction;
};

// Particles that are shown as long as one of them lives.
class CommonParticleControlComponent : public BaseMonoBehaviour {
public:
    void init(int32_t layer);
    void setupLayer(int32_t layer);
    void particleStart(bool withChildren);
    void particleAllStop(bool withChildren);
    void particleStop(int32_t idx, bool withChildren);
    bool isAlive(int32_t idx, bool withChildren) const;
    void update() override;
    COMPONENT(CommonParticleControlComponent)

private:
    ParticleSystem* at(int32_t idx) const;
    const std::vector<Ptr<ParticleSystem>>& particles() const;
    mutable std::vector<Ptr<ParticleSystem>> particleParent; // those on the object and its children
};
}
