#pragma once
// What a battle has brought, page by page: bonds, experience, drops, an event's rewards, a friend request, and the
// offer to play once more.
//
//     window->Init();
//     window->Set(reply, …);      // from the server's reply alone
//     window->StartResult(perf);
//
// Its state machine leads through the pages: it calls their operations and hears what they tell. A touch anywhere goes
// on or skips what moves. Whatever is missing or can't be read only leaves its page out: the way always ends in
// EndResult(), which tells the battle's machine once.
#include "engine/scene/graph.h"
#include "game/assets/asset_data.h"
#include "game/common/base_mono_behaviour.h"
#include "game/common/kinds/gift.h"
#include "game/quest/map_control.h"
#include "game/stage/results/result_data.h"

namespace engine {
class StateMachine;
class Widget;
}
namespace game {
class BattleData;
class BattleEventTutorial;
class BattlePerformance;
class BattleResultBondsComponent;
class BattleResultEventDamageItemComponent;
class BattleResultEventItemComponent;
class BattleResultExpComponent;
class BattleResultFriendComponent;
class BattleResultItemComponent;
class BattleRetryConfirmComponent;
class MissionNotifyPause;
class ServantRewardAction;

class BattleResultComponent : public BaseMonoBehaviour {
public:
    Wired<StateMachine> fsm;
    Wired<GameObject> obj_basebg, obj_fronttouch, resultSprite;
    Wired<BattleResultBondsComponent> bondsResult;
    Wired<BattleResultExpComponent> expResult;
    Wired<BattleResultItemComponent> itemResult;
    Wired<BattleResultEventItemComponent> eventItemResult;
    Wired<BattleResultEventDamageItemComponent> eventDamageItemResult;
    Wired<BattleResultFriendComponent> friendResult;
    Wired<BattleRetryConfirmComponent> battleRetryConfirmComponent;

    void Init();
    void Set(const std::string& jsonstr, const Ref<BattleEventTutorial>& tutorial, const Ref<AssetData>& resultAsset,
             BattleData& battle);
    void StartResult(BattlePerformance& perf);
    const Ref<resultData>& getBattleResult() const { return battleResult; } // nothing when it couldn't be read

    // ---- for the machine
    void checkStart() { fsm->send("START_Begin"); }
    void OpenTutorial();
    void OpenBonds();
    void OpenExp();
    void OpenItems();
    void OpenEventItems();
    void OpenEventDamageItems();
    void OpenFriend();
    void checkNew(int32_t resultType); // newcomers of the drops 1, of an event 2, of its bosses 3
    void openTouchWait() { setTouch(true); }
    void OpenRetryQuest();
    void EndResult();
    void OnClickTouch() { fsm->send("TOUCH"); }

    // ---- for the pages
    void setTouch(bool isOn) { obj_fronttouch->isActive(isOn); }
    void setBg(bool isOn) { obj_basebg->isActive(isOn); }
    void showServantRewardAction(int64_t userSvtId, Gift::Type type); // "OPEN", "END_PROC"; or "NEXT" for nobody
    void CreateRewardEffect(Widget& icon, const std::string& name);
    void EndRetryConfirmDialog(bool isDecided);
    // Whatever stands in the way is told to the player; what he can't make good at once ends the result.
    void playAgain(const Ref<MapControl::QuestInfo>& quest, int64_t endTime);
    static BattleResultComponent* current(); // of the scene on the screen
    COMPONENT(BattleResultComponent)

private:
    void beginPage();
    void beginWindow(); // a page that missions' news would cover: they wait until the result is read
    void present(const Ref<QuestRewardInfo>& newcomer);
    Ref<resultData> battleResult;
    Ref<AssetData> asset_;
    Ref<BattleEventTutorial> eventTutorial;
    std::shared_ptr<MissionNotifyPause> pause_;
    Ptr<BattlePerformance> perf_;
    Ptr<ServantRewardAction> ServantRewardActionComp;
    bool hasEnded_ = false;
};
}
