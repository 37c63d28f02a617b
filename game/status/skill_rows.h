#pragma once
// Rows with lines of skills: those of a servant, of its class, of equipment and of command codes; and its treasure
// device.
#include "game/status/main_rows.h"

namespace game {
class SkillIconComponent;
class UIRangeLabel;
struct SkillInfo;

// A layout has as many lines as there can be; the row ends after the last one in use.
struct ServantStatusSkillLine {
    int32_t id = 0, lv = 0, charge = -1; // lv below 0: not acquired yet; charge below 0: tells none
    std::string title, explanation;
    int32_t strengthStatus = 0, skillRecord = 0;
};
class ServantStatusSkillLines : public Component {
public:
    static constexpr bool plainPart = false;
    WiredList<GameObject> skillBaseList;
    WiredList<SkillIconComponent> skillIconList;
    WiredList<Label> skillNameLabelList, skillExplanationLabelList, chargeLabelList;
    using Lines = std::vector<ServantStatusSkillLine>;
    int32_t pitch() const; // from line to line
    void show(const Lines& lines, bool hidesEmpty);
    static Lines linesOf(const List<Ref<SkillInfo>>& skills); // up to the last one that there is
    static Lines linesOf(const ServantStatusListViewItem::Ids& ids, const ServantStatusListViewItem::Texts& titles,
                         const ServantStatusListViewItem::Texts& explanations); // at least one
    COMPONENT(ServantStatusSkillLines)

private:
    std::vector<Ptr<GameObject>> marks; // of strengthening
};

class ServantStatusSkillRowDraw : public ServantStatusListViewItemDraw {
public:
    Wired<ServantStatusSkillLines> lines;
    COMPONENT(ServantStatusSkillRowDraw)

protected:
    void showLines(const ServantStatusSkillLines::Lines& all);
};
class ServantStatusListViewItemDrawSkill : public ServantStatusSkillRowDraw {
public:
    Kind GetKind() const override { return Kind::SKILL; }
    COMPONENT(ServantStatusListViewItemDrawSkill)

protected:
    void draw(Item& item) override;
};
class ServantStatusListViewItemDrawClassSkill : public ServantStatusSkillRowDraw {
public:
    Kind GetKind() const override { return Kind::CLASS_SKILL; }
    COMPONENT(ServantStatusListViewItemDrawClassSkill)

protected:
    void draw(Item& item) override;
};
class ServantStatusListViewItemDrawEquipSkill : public ServantStatusSkillRowDraw {
public:
    Kind GetKind() const override { return Kind::EQUIP_SKILL; }
    COMPONENT(ServantStatusListViewItemDrawEquipSkill)

protected:
    void draw(Item& item) override;
};
class ServantStatusListViewItemDrawCommandCodeSkill : public ServantStatusSkillRowDraw {
public:
    Kind GetKind() const override { return Kind::COMMAND_CODE_SKILL; }
    COMPONENT(ServantStatusListViewItemDrawCommandCodeSkill)

protected:
    void draw(Item& item) override;
};

// What a servant wears.
class ServantStatusListViewItemDrawEquip : public ServantStatusNumbersDraw {
public:
    Wired<UICommonButton> equipButton, expButton;
    Wired<ServantFaceIconComponent> equipIcon;
    Wired<UIRangeLabel> nameRangeLabel;
    Ptr<Sprite> lineSprite;
    Wired<ServantStatusSkillLines> lines;
    Kind GetKind() const override { return Kind::EQUIP; }
    void wake() override;
    COMPONENT(ServantStatusListViewItemDrawEquip)

protected:
    void draw(Item& item) override;
};

class ServantStatusListViewItemDrawNp : public ServantStatusListViewItemDraw {
public:
    Wired<TextureWidget> commandCardTexture;
    Wired<Sprite> commandCardSprite;
    Wired<Label> rubyLabel, nameLabel, npRankLabel, npTypeLabel, npLevelLabel, maxGuageLabel, deviceLabel;
    WiredList<Sprite> guageSpriteList{5};
    Kind GetKind() const override { return Kind::NP; }
    void ModifyCommandCard(Item& item) override;
    COMPONENT(ServantStatusListViewItemDrawNp)

protected:
    void draw(Item& item) override;

private:
    bool isStart = false; // the card's picture has been loaded
};
}
