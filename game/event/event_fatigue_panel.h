#pragma once
// The resting house of an event that tires servants: who is sent to one of its places recovers sooner.
#include "game/event/event_reward_panel.h"
#include "game/event/event_servant_fatigue_menu.h"

namespace game {
class ExUITexture;
class EventServantRecoveryFatigueItem : public BaseMonoBehaviour { // one place
public:
    Wired<UICommonButton> baseButton;
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<GameObject> emptySprite;
    Wired<Label> nameLabel, fatigueRecoveryTimeLabel;
    void SetServantInfo(const RestingPlace& place);
    void update() override;
    COMPONENT(EventServantRecoveryFatigueItem)

private:
    void UpdateDisp();
    int64_t fatigueTime = -1, updateTime = -1;
};

class EventFatiguePanel : public EventRewardPanel {
public:
    Wired<ExUITexture> bgTexture;
    WiredList<EventServantRecoveryFatigueItem> servantItemList{5};
    Wired<EventServantFatigueMenu> servantFatigueMenu;
    Wired<UICommonButton> fatigueNoticeBtn;
    Wired<Label> fatigueNotice;

    Type kind() const override { return Type::FATIGUE_RECOVERY; }
    void Open(const EventRewardSceneEntity& row) override;
    void Quit() override;
    bool IsInput() const override { return !isBusy; }
    bool IsMask() const override { return isOpening; }
    void OnNoticeChangeBtn(); // whether the device tells when all have recovered
    COMPONENT(EventFatiguePanel)

private:
    void SetServantRecoveryFatigue();
    void SetRecoveryBg(bool isBefore);
    Task showNewPlaces(std::vector<int32_t> places);
    void CheckRecoveryFatigueEmpty(int32_t index);
    void setNoticeValue();
    RestingPlace placeOf(int32_t index) const;
    int32_t eventId = 0;
    bool isBusy = false, isOpening = false;
};
}
