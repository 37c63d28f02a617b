/*
 * Computes window heights and item places from fixed tables, without any state. The item count and
 * the forced flag first decide between the small and the large layout; columns, rows and table
 * entries follow from that. Callers must pass the same count and flag to every method, or places
 * and heights come from different layouts.
 */
#include "game/shop/event_item_window_maker.h"

namespace game {
using Maker = EventItemWindowMaker;

static constexpr float X_NORMAL_POSITIONS[] = {-100, 100}, Y_NORMAL_POSITIONS[] = {114, 72, 30};
static constexpr float X_NORMAL_ONE_POSITION = 0, Y_NORMAL_ONE_POSITION_EVENT = 58.8f, Y_NORMAL_ONE_POSITION_SHOP = 43;
// Heights run from the top row down, and both layouts end at 30 for the lowest row.
static constexpr float X_LIMIT_OVER_POSITIONS[] = {-133, -2, 129}, Y_LIMIT_OVER_POSITIONS[] = {156, 114, 72, 30};
static constexpr float X_LIMITOVER_ONE_POSITION = -2, X_LIMIT_OVER_TWO_POSITIONS[] = {-80, 80}, Y_LIMIT_OVER_ONE = 51;
static constexpr int32_t NORMAL_ITEM_BASE_WINDOW_HEIGHT[] = {-75, -75, -75, -33};
// Indexed by the number of rows, with 0 for no items. The steps match those of the window's
// height: 40 from two rows to three, 45 from three to four. Change them together.
static constexpr int32_t LIMIT_OVER_ITEM_BASE_WINDOW_HEIGHT[] = {-85, -85, -85, -45, 0};

int32_t Maker::GetWindowBaseHeight(bool isEventShop, int32_t count, bool isForcedAdjustment) {
    return GetIsLimitOverWindow(count, isForcedAdjustment) ? LIMIT_OVER_WINDOW_BASE_HEIGHT
           : isEventShop                                   ? NORMAL_WINDOW_BASE_HEIGHT_EVENT
                                                           : NORMAL_WINDOW_BASE_HEIGHT_SHOP;
}
int32_t Maker::GetWindowAddHeight(bool, int32_t count, bool isForcedAdjustment) {
    return GetIsLimitOverWindow(count, isForcedAdjustment) ? LIMIT_OVER_WINDOW_ADD_HEIGHT : MIZUGI_WINDOW_ADD_HEIGHT;
}
int32_t Maker::GetEventItemWindowHeight(bool isEventShop, int32_t count, bool isForcedAdjustment) {
    bool isLarge = GetIsLimitOverWindow(count, isForcedAdjustment);
    auto height = GetWindowBaseHeight(isEventShop, count, isForcedAdjustment);
    // Only a forced large window can be this empty. Five items then give 170 - 40 = 130, while ten
    // give 170 + 45 = 215.
    if (isLarge && count <= NORMAL_MAX_COUNT) height -= LIMIT_OVER_WINDOW_REDUCE_HEIGHT;
    if (count > (isLarge ? LIMIT_OVER_DEFAULT_COUNT : NORMAL_DEFAULT_COUNT))
        height += GetWindowAddHeight(isEventShop, count, isForcedAdjustment);
    return height;
}
Vec3 Maker::GetEventItemPosition(bool isEventShop, int32_t index, int32_t count, bool isForcedAdjustment) {
    bool isLarge = GetIsLimitOverWindow(count, isForcedAdjustment);
    auto columns = GetMaxColumns(isLarge);
    auto column = index % columns;
    // Four items in the small window make two rows: index 0 gets row 3 + 0 - 2 = 1 at height 72,
    // index 3 gets row 2 at 30. More than twelve items would make the row negative.
    auto row = GetMaxRows(isLarge) + index / columns - GetRowCount(count, columns); // the last one lies lowest
    if (isLarge) {
        auto x = count == 1   ? X_LIMITOVER_ONE_POSITION
                 : count == 2 ? X_LIMIT_OVER_TWO_POSITIONS[column]
                              : X_LIMIT_OVER_POSITIONS[column];
        // A single row has a height of its own instead of the lowest row's.
        return {x, count <= columns ? Y_LIMIT_OVER_ONE : Y_LIMIT_OVER_POSITIONS[row], 0};
    }
    auto alone = isEventShop ? Y_NORMAL_ONE_POSITION_EVENT : Y_NORMAL_ONE_POSITION_SHOP;
    return {count == 1 ? X_NORMAL_ONE_POSITION : X_NORMAL_POSITIONS[column],
            count <= columns ? alone : Y_NORMAL_POSITIONS[row], 0};
}
int32_t Maker::GetItemBaseWindowHeight(int32_t count, bool isForcedAdjustment) {
    bool isLarge = GetIsLimitOverWindow(count, isForcedAdjustment);
    auto rows = GetRowCount(count, GetMaxColumns(isLarge));
    return isLarge ? LIMIT_OVER_ITEM_BASE_WINDOW_HEIGHT[rows] : NORMAL_ITEM_BASE_WINDOW_HEIGHT[rows];
}
}
