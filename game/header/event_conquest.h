#pragma once
// What conquered quests of an event bring: counters in the header, a notice, and how much more they will bring.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/header/event_info_ui_base.h"
#include "game/ui/common/base_dialog.h"
#include "game/ui/parts/item_icon.h"

namespace game {
class EventConquestGetDialog;

// One item: how many the player has, and how many come each time.
class EventInfoConquestItemCounterComponent : public BaseMonoBehaviour {
public:
    Ptr<Sprite> baseSprite;
    Wired<Label> itemNumTitleLabel, productNumTitleLabel, itemNumLabel, productNumLabel;
    int32_t titleLabelMaxWidth = 34, numLabelMaxWidth = 72;
    int32_t itemId = 0;

    void SetItem(int32_t id, const std::string& spriteName);
    void SetNum(int32_t id, int32_t num, int32_t product, int32_t addProduct); // for its own item
    void PlayAnim(); // counts up to what was added, within a second
    bool IsAnimFinished() const { return addProductNum == 0; }
    void start() override;
    COMPONENT(EventInfoConquestItemCounterComponent)

private:
    Task countUp();
    void draw(int32_t missing);
    int32_t itemNum = 0, addProductNum = 0, productNum = 0;
};

class EventInfoConquestItemCounterControl : public EventInfoUIBase {
public:
    Ptr<Sprite> crestSprite;
    Ptr<Label> armamentLabel;
    WiredList<EventInfoConquestItemCounterComponent> conquestItems{3};
    std::string itemSprites; // "94001:armaments_iron,94002:armaments_oil"

    void Setup(const Values& values) override;
    void SetEventId(int32_t id) override { eventId = id; }
    void SetConquestInfos(const ConquestInfos& infos) override;
    void PlayAnim(PlayType type, Callback callback) override;
    void start() override;
    COMPONENT(EventInfoConquestItemCounterControl)

private:
    Task countUp(Callback callback);
    int32_t eventId = 0;
};

// Tells what a conquered quest brought.
class EventInfoConquestGetComponent : public BaseMonoBehaviour {
public:
    static constexpr const char *EVENT_CONQUEST_GET_BG = "military_production_bg", *EVENT_CONQUEST_GET_SE = "qev79";
    Ptr<Sprite> backSprite;
    Ptr<EventConquestGetDialog> dialog;
    void Open(Callback callback); // the callback runs once it has closed, or at once with nothing to tell
    COMPONENT(EventInfoConquestGetComponent)
};

// How much more of each item will come.
class EventInfoProductivityGrowthDialog : public BaseDialog {
public:
    Wired<Label> titleLabel, closeLabel;
    WiredList<GameObject> dispObjList{4}; // for one to four items
    WiredList<Label> messageList{4};
    WiredList<ItemIconComponent> countIconList01{1}, countIconList02{2}, countIconList03{3}, countIconList04{4};
    WiredList<Label> countLabelList01{1}, countLabelList02{2}, countLabelList03{3}, countLabelList04{4};

    void Init();
    void Open(Callback callback);
    void OnClickCloseButton();
    std::string closeBtnPath() const override { return "Window/CloseButton"; }
    COMPONENT(EventInfoProductivityGrowthDialog)

private:
    Callback closeAction;
};
}
