#pragma once
// Where an event's items stand in the window beside its goods, and how high that is. Up to six stand in two columns;
// more of them, or those of an event that asks for it, in a larger window with three. Places count from the middle of
// the window's lower edge, and rows fill it from below.
#include "game/common/base_mono_behaviour.h"

namespace game {
struct EventItemWindowMaker {
    static constexpr int32_t LIMIT_OVER_WINDOW_BASE_HEIGHT = 170, NORMAL_WINDOW_BASE_HEIGHT_SHOP = 114,
                             NORMAL_WINDOW_BASE_HEIGHT_EVENT = 134, MIZUGI_WINDOW_ADD_HEIGHT = 42,
                             LIMIT_OVER_WINDOW_ADD_HEIGHT = 45, LIMIT_OVER_WINDOW_REDUCE_HEIGHT = 40,
                             Y_EVENT_ITEM_PANEL_POSITION = 25;
    static constexpr int32_t NORMAL_DEFAULT_COUNT = 4, LIMIT_OVER_DEFAULT_COUNT = 9, NORMAL_MAX_COUNT = 6;
    static constexpr int32_t MAX_COLUMNS_NORMAL = 2, MAX_ROWS_NORMAL = 3, MAX_COLUMNS_LIMIT_OVER = 3,
                             MAX_ROWS_LIMIT_OVER = 4, MOST = MAX_COLUMNS_LIMIT_OVER * MAX_ROWS_LIMIT_OVER;

    static constexpr bool GetIsLimitOverWindow(int32_t count, bool isForcedAdjustment) {
        return isForcedAdjustment || count > NORMAL_MAX_COUNT;
    }
    static constexpr int32_t GetMaxColumns(bool isLimitOverWindow) {
        return isLimitOverWindow ? MAX_COLUMNS_LIMIT_OVER : MAX_COLUMNS_NORMAL;
    }
    static constexpr int32_t GetMaxRows(bool isLimitOverWindow) {
        return isLimitOverWindow ? MAX_ROWS_LIMIT_OVER : MAX_ROWS_NORMAL;
    }
    static constexpr int32_t GetRowCount(int32_t count, int32_t maxColumns) {
        return (count + maxColumns - 1) / maxColumns;
    }
    // `isEventShop`: on the event's own screen, not in the shop.
    static int32_t GetWindowBaseHeight(bool isEventShop, int32_t count, bool isForcedAdjustment);
    static int32_t GetWindowAddHeight(bool isEventShop, int32_t count, bool isForcedAdjustment); // for its last row
    static int32_t GetEventItemWindowHeight(bool isEventShop, int32_t count, bool isForcedAdjustment);
    static Vec3 GetEventItemPosition(bool isEventShop, int32_t index, int32_t count, bool isForcedAdjustment);
    static Vec3 GetPanelPosition(Vec3 position) { return {position.x, Y_EVENT_ITEM_PANEL_POSITION, position.z}; }
    static int32_t GetItemBaseWindowHeight(int32_t count, bool isForcedAdjustment); // of what lies above the window
};
}
