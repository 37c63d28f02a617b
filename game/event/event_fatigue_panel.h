#pragma once
// The resting house of an event that tires servants: who is sent to one of its places recovers sooner.
#include "game/event/event_reward_panel.h"
#include "game/event/event_servant_fatigue_menu.h"
#include "game/ui/common/busy_sign.h"

namespace game {
class ExUITexture;
class EventServantRecoveryFatigueItem : public BaseMonoBehaviour { // one place
public:
    Wired<UICommonButton> baseButton;
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<GameObject> emptySprite, emptyRing;
    Wired<Sprite> emptyImage; // the event's own, instead of the ring
    Wired<Label> nameLabel, fatigueRecoveryTimeLabel;
    void SetServantInfo(const RestingPlace& place);
    void update() override;
    COMPONENT(EventServantRecoveryFatigueItem)

private:
    void UpdateDisp();
    int64_t fatigueTime = -1, updateTime = -1;
};

// The house with its places. An event may bring its own: "RecoveryFatigue" in its bundle.
class EventServantRecoveryFatigueManager : public BaseMonoBehaviour {
public:
    Wired<ExUITexture> bgTexture;
    WiredList<EventServantRecoveryFatigueItem> servantItemList{5};
    Wired<UICommonButton> fatigueNoticeBtn;
    Wired<GameObject> fatigueNotice; // a picture or a word, which says whether it is on
    void setNoticeValue();
    void OnNoticeChangeBtn(); // whether the device tells when all have recovered
    COMPONENT(EventServantRecoveryFatigueManager)
};

class EventFatiguePanel : public EventRewardPanel {
public:
    Wired<GameObject> recoveryFatigueParentObj; // where the house stands
    Wired<EventServantFatigueMenu> servantFatigueMenu;

    Type kind() const override { return Type::FATIGUE_RECOVERY; }
    void Open(const EventRewardSceneEntity& row) override;
    void Quit() override;
    void destroyed() override;
    bool IsInput() const override { return !isBusy; }
    bool IsMask() const override { return isOpening; }
    void takeRoomOfTabs(float height) override; // the house lies in the middle of what it gets
    COMPONENT(EventFatiguePanel)

private:
    void SetServantRecoveryFatigue();
    void SetRecoveryBg(bool isBefore);
    Task showNewPlaces(std::vector<int32_t> places);
    void CheckRecoveryFatigueEmpty(int32_t index);
    RestingPlace placeOf(int32_t index) const;
    Ptr<EventServantRecoveryFatigueManager> house;
    BusySign busy; // until the house stands
    int32_t eventId = 0;
    bool isBusy = false, isOpening = false, isHeld = false; // the last: what its bundle brings
};
}
