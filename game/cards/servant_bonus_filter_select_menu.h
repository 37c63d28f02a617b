#pragma once
// Which supports are listed while events give bonuses: by their servant, by their equipment, and where the caller
// allows it by each piece of equipment.
#include "game/cards/list_sort_menu.h"

namespace engine {
class ProgressBar;
class ScrollView;
}
namespace game {
class ServantBonusFilterEquipComponent;

class ServantBonusFilterSelectMenu : public ListSortMenu {
public:
    enum class Kind : int32_t { SUPPORT };
    static constexpr const char* SAVE_KEY_BONUS_FILTER_EVENT_ID = "BonusFilterEventId";
    Wired<Label> clearLabel, initializeLabel, filter1Label, filter2Label, maxFilterTitleLabel, maxFilterClearLabel,
        maxFilterInitializeLabel, individualFilterInitializeLabel;
    Wired<UICommonButton> clearButton, initializeButton, filter1Button, filter2Button; // of servants, of equipment
    Wired<UICommonButton> maxFilterClearButton, maxFilterInitializeButton;             // any equipment, only the best
    Wired<UICommonButton> individualFilterInitializeButton;
    Wired<GameObject> equipFilterObject, individualFilterObject; // the second: by each piece
    Wired<ScrollView> scrollView;
    Wired<ProgressBar> scrollBar;
    Wired<ServantBonusFilterEquipComponent> servantBonusFilterEquipComponent;

    void Open(bool isServantBonusFilterEnable, bool isServantEquipBonusFilterEnable, const Ref<ListViewSort>& sort,
              CallbackFunc callback); // true: he decided
    void OnClickClear() { setBoth(false); }
    void OnClickInitialize() { setBoth(true); }
    void OnClickFilter1() { flip(ListViewSort::FilterKind::BONUS_SERVANT); }
    void OnClickFilter2() { flip(ListViewSort::FilterKind::BONUS_EQUIP); }
    void OnClickAllDisplay() { showAllEquips(true); }
    void OnClickMaxOnlyDisplay() { showAllEquips(false); }
    void OnClickResetIndividual();
    void wake() override;
    COMPONENT(ServantBonusFilterSelectMenu)

    static Ref<ListViewSort> GetServantFilterInfo();

protected:
    bool isChanged() const override { return true; }
    void store() override;

private:
    void setBoth(bool isOn);
    void flip(ListViewSort::FilterKind kind);
    void showAllEquips(bool isAll);
    void SetButtonSelect();
    bool isEquipFilter = false;
    List<int32_t> eventIdList;
};
}
