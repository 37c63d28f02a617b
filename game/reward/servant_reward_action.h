#pragma once
// A servant, a piece of equipment or a command code whom the player just got, shown large: its card appears, a newcomer
// introduces himself, and its status opens.
//
//     auto show = SummonAssetManager::Instance()->InstantiateSvtGetPrefab(parent);
//     show->Setup(reward, ServantRewardAction::FADE_IN | ServantRewardAction::FADE_OUT);
//     show->Play([=] { destroy(&show->gameObject()); });
//
// A tap skips what moves. The end is told once, also when there is nobody to show or when the screen goes meanwhile.
// One object can show several, one after the other.
#include "game/common/base_mono_behaviour.h"
#include "game/mission/mission_notify_manager.h"
#include "game/ui/common/busy_sign.h"
#include <functional>

namespace engine {
class ClipPlayer;
class Label;
}
namespace game {
class ScreenTouchInformationComponent;
class UICharaGraphTexture;
struct QuestRewardInfo;
struct UserCommandCodeEntity;
struct UserServantEntity;

class ServantRewardAction : public BaseMonoBehaviour {
public:
    enum PLAY_FLAG : int32_t {
        NONE = 0,
        SVT_NEW = 1, // may open quests, and tutorials of events
        FADE_IN = 2,
        FADE_OUT = 4, // the screen is black when the end is told
        EVENT_SVT_GET = 8,
        NEW_EFFECT = 16, // the larger appearance, and a servant introduces himself
        DETAIL_SKIP = 32,
        EVENT_JOIN_SKIP = 64
    };

    Wired<GameObject> mCardParent;
    Ptr<GameObject> particlePrefab; // made beside the card
    Ptr<ClipPlayer> servantGetObj, numDisplayObj;
    Ptr<Label> numText;
    float numPlayStartSec = 0; // when the number appears; 0: after the card

    // Nothing changes while something is shown.
    void Setup(int32_t servant_id, int64_t user_svt_id, int32_t limit_count, int32_t svt_num, bool is_svt_new,
               bool isDoEffect, int32_t play_flag);
    void Setup(int32_t servant_id, const Ref<UserServantEntity>& usrSvtEntity, int32_t limit_count, int32_t svt_num,
               int32_t play_flag);
    void Setup(const Ref<QuestRewardInfo>& qri, int32_t play_flag);
    void SetupCommandCode(int64_t user_command_code_id, bool is_svt_new, bool isDoEffect, int32_t play_flag,
                          int32_t num = 1);
    void SetupCommandCode(const Ref<QuestRewardInfo>& qri, int32_t play_flag);
    void present(const Ref<QuestRewardInfo>& reward,
                 int32_t play_flag); // either of them; music makes way for a servant, and a guest who stays says so
    static int32_t SetupPlayFlag(bool isSvtNew, bool isDoEffect, int32_t playFlag);
    void Play(Callback end_act, float fade_in_time = 0); // 0: the usual time

    // Loads what is needed, shows all servants and codes among the rewards below the parent, and tells the end.
    static void playAll(Ptr<GameObject> parent, List<Ref<QuestRewardInfo>> rewards, int32_t play_flag, Callback end_act,
                        size_t index = 0);

    void wake() override;
    void disable() override;
    COMPONENT(ServantRewardAction)

private:
    struct Whom {
        int32_t servantId = 0, limitCount = 0, num = 1, flags = 0, type = 0;
        Ref<UserServantEntity> servant;
        Ref<UserCommandCodeEntity> code;
        bool has(PLAY_FLAG flag) const { return flags & flag; }
    };
    void prepare(Whom whom);
    void beginWhenReady();
    Task Show();
    Task PlayClips();
    Task OpenStatus();
    const char* clipName() const;
    void end();

    Whom whom;
    Ptr<ScreenTouchInformationComponent> mScreenTouchInfo;
    Ptr<UICharaGraphTexture> mUICharaGraph;
    Callback mEndAct;
    float mFadeInTime = 0;
    std::optional<MissionNotifyPause> pause; // nothing lies over a newcomer
    BusySign busy;                           // until his card is there
    bool isSet = false, isLoaded = false, isRequested = false, isShowing = false, isStatusOpen = false;
};
}
