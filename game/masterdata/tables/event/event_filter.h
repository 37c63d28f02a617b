/*
 * Describes an event's bonus filter: the quests that open and close it, its button, and the lists
 * that hide it. The predicates read `flag` through HasStatus and are independent of IsOpen, so a
 * caller needs both answers.
 */
#pragma once
// From when to when an event's bonuses can be filtered by, and on which lists not.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct EventFilterEntity : DataEntityBase {
    enum class FlagKind : int32_t {
        SUPPORT_NO_DISPLAY = 1,
        SELECT_SVT_NO_DISPLAY,
        SELECT_EQUIP_NO_DISPLAY,
        SUPPORT_SELECT_SVT_NO_DISPLAY,
        SUPPORT_SELECT_EQUIP_NO_DISPLAY
    };
    // Each mask is 1 shifted by its FlagKind: kind 1 gives 2, kind 5 gives 32. Bit 0 stands for
    // none of them.
    enum class FlagMask : int32_t {
        SUPPORT_NO_DISPLAY = 2,
        SELECT_SVT_NO_DISPLAY = 4,
        SELECT_EQUIP_NO_DISPLAY = 8,
        SUPPORT_SELECT_SVT_NO_DISPLAY = 16,
        SUPPORT_SELECT_EQUIP_NO_DISPLAY = 32
    };
    int32_t eventId = 0, openQuestId = 0, closeQuestId = 0; // below 1: no condition
    std::string buttonText;
    int32_t flag = 0;

    Key getPrimarykey() const override { return key(eventId); }
    bool IsOpen() const;
    bool HasStatus(FlagMask mask) const { return hasFlag(flag, mask); }
    bool IsSupportFilterNoDisp() const { return HasStatus(FlagMask::SUPPORT_NO_DISPLAY); }
    bool IsServantFilterNoDisp() const { return HasStatus(FlagMask::SELECT_SVT_NO_DISPLAY); }
    bool IsServantEquipFilterNoDisp() const { return HasStatus(FlagMask::SELECT_EQUIP_NO_DISPLAY); }
    // The general support flag hides this filter too: 2 or 16 is enough. 16 alone leaves the equip
    // filter below visible.
    bool IsSupportServantFilterNoDisp() const {
        return IsSupportFilterNoDisp() || HasStatus(FlagMask::SUPPORT_SELECT_SVT_NO_DISPLAY);
    }
    bool IsSupportServantEquipFilterNoDisp() const {
        return IsSupportFilterNoDisp() || HasStatus(FlagMask::SUPPORT_SELECT_EQUIP_NO_DISPLAY);
    }
    REFLECTED(EventFilterEntity)
};

class EventFilterMaster : public MasterTable<EventFilterEntity> {};
}
