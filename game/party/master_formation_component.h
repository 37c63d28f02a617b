#pragma once
// The player's outfits, from which he chooses one for a party: a large card for each, which he turns by stroking, and a
// small picture for each below. He himself wears the one in the middle.
#include "engine/core/task.h"
#include "game/common/base_mono_behaviour.h"
#include "game/ui/list/list_view_manager.h"

namespace game {
class CommandSpellIconComponent;
class CommandSpellWindowComponent;
class ItemIconComponent;
class SkillIconComponent;
class UIMasterFullFigureTexture;
struct UserEquipEntity;

class EquipSkillInfoComponent : public BaseMonoBehaviour { // a tap tells more
public:
    Wired<SkillIconComponent> skillIconInfo;
    Wired<Label> skillNameLb, skillLvLabel;
    Wired<GameObject> newIcon;
    void setEquipSkillInfo(int32_t skillId, int32_t skillLv, bool isNew);
    void OnClickSkill();
    COMPONENT(EquipSkillInfoComponent)

private:
    int32_t equipSkillId = 0, equipSkillLv = 0;
};

class MasterEquipListViewItem : public ListViewItem {
public:
    MasterEquipListViewItem(int32_t index, Ref<UserEquipEntity> equip, bool isWorn)
        : ListViewItem(index),
          equip(std::move(equip)),
          isWorn(isWorn) {}
    const Ref<UserEquipEntity> equip;
    const bool isWorn; // by the party
    bool isChosen = false;
};
class MasterEquipInfoComponent : public ListViewObject { // the large card
public:
    Wired<ItemIconComponent> equipIconComp;
    Wired<GameObject> equipStatusInfo;
    Wired<Label> equipNameLb, equipLevelLb, equipExpLb, equipDetailLb;
    Wired<ProgressBar> equipExpBar;
    Wired<Sprite> bg;
    WiredList<EquipSkillInfoComponent> skills{3};
    Wired<GameObject> effectObj; // shines on the one that the party wears, while no card moves
    void show(const MasterEquipListViewItem& item);
    COMPONENT(MasterEquipInfoComponent)
};
class MasterEquipIconComponent : public ListViewObject { // the small picture
public:
    Wired<ItemIconComponent> equipIconComp;
    Wired<GameObject> equipSelectedSprite;
    Wired<Label> equipLevelLabel;
    void show(const MasterEquipListViewItem& item);
    COMPONENT(MasterEquipIconComponent)
};

template<class Cell> class MasterEquipList : public ListViewManager { // of large cards, or of pictures
public:
    std::function<void(int32_t index)> onTap;
    void CreateList(const std::vector<Ref<UserEquipEntity>>& equips, int64_t worn, bool isTurning);
    void choose(int32_t index);
    void OnClickListView(ListViewObject* cell) {
        if (onTap) onTap(cell->Index());
    }

protected:
    void SetObjectItem(ListViewObject& obj, ListViewItem& item) override;
};
class MasterEquipCards : public MasterEquipList<MasterEquipInfoComponent> {
    COMPONENT(MasterEquipCards)
};
class MasterEquipIcons : public MasterEquipList<MasterEquipIconComponent> {
    COMPONENT(MasterEquipIcons)
};

class MasterFormationComponent : public BaseMonoBehaviour {
public:
    Wired<UIMasterFullFigureTexture> masterFigure;
    Wired<MasterEquipCards> cards;
    Wired<MasterEquipIcons> icons;
    Wired<CommandSpellIconComponent> cmdSpellIconComp;
    Wired<CommandSpellWindowComponent> cmdSpellWinComp;
    Wired<GameObject> cmdSpellRecTimeInfo, arrowInfo;
    Wired<Label> recoverTimeLb, touchGuideLabel;

    void setMasterFormation(int64_t userEquipId); // the party's; below 1 that of the active party
    int64_t getCurrentUsrEquipId() const;
    void closeMasterFormation(); // the party's outfit then counts as seen
    void OnClickCmdSpell();
    void onClickRightArrow() { turn(1); }
    void onClickLeftArrow() { turn(-1); }
    void update() override;
    COMPONENT(MasterFormationComponent)

private:
    static constexpr size_t NOT_SCROLL_ICON_COUNT = 8; // so many pictures stand side by side
    bool isStripLong() const { return currentList.size() > NOT_SCROLL_ICON_COUNT; }
    void choose(int32_t index);
    void turn(int32_t by);
    void showSpells();
    Task guide(); // one hint after the other
    std::vector<Ref<UserEquipEntity>> currentList;
    int64_t usrEquipId = 0;
    int32_t current = -1, centre = -1, shownSpells = -1; // of the cards: the chosen one, and the one that lies there
    double centreSince = 0;
    Vec3 cardsPlace{};      // in the last frame
    double movedAt = 0;     // they were elsewhere before
    bool isTurning = false; // the cards are on their way to the chosen one, past others
};
}
