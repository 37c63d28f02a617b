#pragma once
// The first row of the status tab: a servant's numbers, or those of equipment; and what the equipment tells.
#include "game/status/servant_status_list_view_manager.h"

namespace engine {
class TextureWidget;
}
namespace game {
class ServantFaceIconComponent;
class ServantStatusFriendshipGauge;
class ServantStatusLimitCountGauge;
class UIIconLabel;

// Level, cost, experience, HP and ATK: of a card, or of the equipment that a servant wears.
class ServantStatusNumbersDraw : public ServantStatusListViewItemDraw {
public:
    Wired<Label> levelLabel, maxLevelLabel, costLabel;
    Wired<UIIconLabel> attackIconLabel, hpIconLabel;
    Wired<GameObject> expBase, lateExpBase;
    Wired<Label> lateExpLabel;
    Wired<ProgressBar> expBar;
    Wired<ServantStatusLimitCountGauge> limitCountGauge;
    COMPONENT(ServantStatusNumbersDraw)

protected:
    void showExp(bool isKnown, int32_t lateExp, float bar);
};

class ServantStatusListViewItemDrawMain : public ServantStatusNumbersDraw {
public:
    Wired<TextureWidget> servantTexture;
    Wired<GameObject> reinforceWord;
    Wired<UIIconLabel> reinforceAttackIconLabel, reinforceHpIconLabel;
    Ptr<Sprite> tdStrengthStatusSprite, eventJoinSprite;
    WiredList<Sprite> skillStrengthStatusLabelList; // the marks of all skills in one run
    Ptr<GameObject> markWord;                       // what they mean
    Wired<ServantStatusFriendshipGauge> friendshipGauge;
    Wired<UICommonButton> expButton, friendshipButton;

    Kind GetKind() const override { return Kind::MAIN; }
    void ModifyStatus(Item& item) override;
    void ModifyPortrait(Item& item) override;
    void ModifyRandomLimitCountSetting(Item& item) override;
    void wake() override;
    COMPONENT(ServantStatusListViewItemDrawMain)

protected:
    void draw(Item& item) override;

private:
    void drawReinforcement(const Item& item);
    void drawSkillMarks(const Item& item);
    bool isStart = false; // the figure has been loaded
};

class ServantStatusListViewItemDrawEquipMain : public ServantStatusNumbersDraw {
public:
    Wired<ServantFaceIconComponent> servantFacceIcon;
    Wired<UICommonButton> expButton;
    Kind GetKind() const override { return Kind::EQUIP_MAIN; }
    void wake() override;
    COMPONENT(ServantStatusListViewItemDrawEquipMain)

protected:
    void draw(Item& item) override;
};

// As high as its text.
class ServantStatusListViewItemDrawFlavorText : public ServantStatusListViewItemDraw {
public:
    Wired<Label> messageLabel;
    Kind GetKind() const override { return Kind::FLAVOR_TEXT; }
    COMPONENT(ServantStatusListViewItemDrawFlavorText)

protected:
    void draw(Item& item) override;

private:
    bool isFirst = true;
};

class ServantStatusListViewItemDrawTerminal : public ServantStatusListViewItemDraw {
public:
    Kind GetKind() const override { return Kind::TERMINAL; }
    COMPONENT(ServantStatusListViewItemDrawTerminal)
};
}
