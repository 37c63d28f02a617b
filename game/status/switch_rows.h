#pragma once
// Rows in which one of two or three buttons is chosen: how fast treasure devices play, and which voice is heard in
// battle.
#include "game/status/servant_status_list_view_manager.h"

namespace game {
class UIRangeLabel;

class ServantStatusListViewItemDrawButton : public ServantStatusListViewItemDraw {
public:
    static constexpr const char* TD_SPEED_LOCALIZATION_KEYS[] = {
        "SERVANT_STATUS_TD_SPEED_FREE", "SERVANT_STATUS_TD_SPEED_ACTUAL", "SERVANT_STATUS_TD_SPEED_TWICE"};
    Kind kind = Kind::TREASURE_DEVICE_SPEED; // or CHANGE_VOICE
    WiredList<UICommonButton> tdSpeedButtonList;
    WiredList<UIRangeLabel> tdSpeedRangeLabelList;

    Kind GetKind() const override { return kind; }
    static std::string GetTDSpeedLocalization(int32_t index); // empty for an unknown speed
    void wake() override;
    COMPONENT(ServantStatusListViewItemDrawButton)

protected:
    void draw(Item& item) override;

private:
    int32_t Selected(const Item& item) const;
};
}
