#pragma once
// The equipment that helps in the events that run, a row for each card or group of cards. Switching a row off leaves
// out the supports that wear it. The rows are remembered by their place among their kind.
#include "game/common/base_mono_behaviour.h"
#include "game/masterdata/tables/event/event_marge_up_val_info.h"

namespace engine {
class Label;
}
namespace game {
class EventUpValIconComponent;
class ServantFaceIconComponent;
class SkillIconComponent;
class UICommonButton;
struct EventBonusFilterGroupInfoEntity;

class ServantBonusFilterEquipListViewItemDraw : public BaseMonoBehaviour {
public:
    using Lines = List<Ref<EventMargeItemUpValInfo>>;
    Wired<ServantFaceIconComponent> servantFaceIcon;
    Wired<EventUpValIconComponent> eventUpValIcon;
    Wired<Label> equipNameLabel, skillTextLabel, buttonLabel;
    Wired<SkillIconComponent> skillIcon;
    Wired<UICommonButton> changeDisplayButton;

    void SetItem(int32_t index, const ServantEntity& equip, int32_t skillId, const std::string& skills,
                 const Lines& lines);
    void SetItem(int32_t index, const EventBonusFilterGroupInfoEntity& group, const Lines& lines);
    bool IsSetFilter() const { return isButtonOn; } // its wearers are left out
    void ResetDisplayButton();
    void UpdateFilterSave() const;
    void OnClickChangeDisplay();
    COMPONENT(ServantBonusFilterEquipListViewItemDraw)

private:
    void show(const std::string& name, const std::string& skills, const Lines& lines);
    void load(const std::string& key, int32_t id);
    void SetButton();
    bool isButtonOn = false;
    int32_t saveId = 0;
    std::string saveKey;
};

class ServantBonusFilterEquipComponent : public BaseMonoBehaviour {
public:
    static constexpr int32_t POS_Y_INTERVAL = 120;
    static constexpr const char *SAVE_KEY_BONUS_FILTER_EQUIP_ID = "BonusFilterEquipId",
                                *SAVE_KEY_BONUS_FILTER_GROUP_ID = "BonusFilterGroupId";
    int32_t CreateList(const List<int32_t>& eventIdList); // how many rows there are
    bool IsSetIndividualFilter() const;
    void ResetIndividualFilter();
    void UpdateFilterSave() const;
    static int32_t GetMaxIndividualFilter(); // places of either kind that may be remembered
    COMPONENT(ServantBonusFilterEquipComponent)

private:
    using Row = ServantBonusFilterEquipListViewItemDraw;
    Row& addRow();
    bool addEquip(int32_t index, int32_t svtId, const Ref<EventUpValSetupInfo>& setup);
    bool addGroup(int32_t index, int32_t groupId, const Ref<EventUpValSetupInfo>& setup);
    std::vector<Ptr<Row>> equipList;
};
}
