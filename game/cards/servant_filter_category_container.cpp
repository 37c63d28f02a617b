/*
 * Builds the titled groups of filter buttons and measures them for stacking. A group gets its
 * title by Init and its buttons by add; Layout then arranges them and works out the height from
 * which BottomPosition tells where the next group starts. The buttons hold no state of their own:
 * they ask a function whether they are on and pass taps to their owner.
 */
#include "game/cards/servant_filter_category_container.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/localization_manager.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(ServantFilterButtonControl, buttonText)
FIELDS(ServantFilterCategoryContainer, titleLabel, grid, lineSprite)

void ServantFilterButtonControl::Init(const std::string& text, std::function<bool()> selected,
                                      std::function<void()> onClickFilter) {
    isSelected = std::move(selected);
    buttonText->text(text);
    // Tied to the life of this button, so a tap can't run the function after the button is gone.
    get<UICommonButton>()->onClick.set(whileAlive(std::move(onClickFilter)));
    RefreshButtonSelectState();
}
// Nothing calls this when the state changes elsewhere, so the owner must do so after each switch.
// A button without a question to ask shows as off.
void ServantFilterButtonControl::RefreshButtonSelectState() {
    get<Sprite>()->spriteName(IsSelected() ? SPRITE_NAME_ENABLE : SPRITE_NAME_DISABLE);
}
void ServantFilterButtonControl::SetButtonEnable(bool isEnable) { get<UICommonButton>()->isEnabled(isEnable); }

// The ending of a text key, which isn't always the name of the kind: SERVANT_TYPE gives
// SERVANT_KIND, both costume kinds share one title, and a kind not listed is titled OTHER.
static const char* titleOf(ListViewSort::FilterCategoryKind kind) {
    using Kind = ListViewSort::FilterCategoryKind;
    switch (kind) {
    case Kind::CLASS: return "CLASS";
    case Kind::NP_TYPE: return "NP_TYPE";
    case Kind::NP_EFFECT: return "NP_EFFECT";
    case Kind::SERVANT_TYPE: return "SERVANT_KIND";
    case Kind::RARITY: return "RARITY";
    case Kind::COSTUME:
    case Kind::COMBINE_COSTUME: return "COSTUME";
    case Kind::SERVANT_COMBINE_BASE: return "SERVANT_COMBINE_BASE";
    default: return "OTHER";
    }
}
void ServantFilterCategoryContainer::Init(ListViewSort::FilterCategoryKind kind) {
    Init(text(std::string("SERVANT_SORT_FILTER_CATEGORY_TITLE_") + titleOf(kind)));
}
void ServantFilterCategoryContainer::Init(const std::string& title) { titleLabel->text(title); }
// Made under the grid, because Layout counts the grid's children to find the number of rows.
ServantFilterButtonControl& ServantFilterCategoryContainer::add() {
    return *createObject("CommonUI/Sort/Button", &grid->gameObject())->get<ServantFilterButtonControl>();
}
ServantFilterButtonControl&
ServantFilterCategoryContainer::add(const Ref<ListViewSort>& sort, ListViewSort::FilterKind kind,
                                    std::function<void(ListViewSort::FilterKind)> onClickFilter) {
    auto& button = add();
    // The button holds the sort by Ref and reads it at every repaint. Its tap only reports the
    // kind; the owner has to switch the filter.
    button.Init(
        ListViewSort::GetFilterKindText(kind), [sort, kind] { return sort->GetFilter(kind); },
        [kind, onClickFilter = std::move(onClickFilter)] { onClickFilter(kind); });
    return button;
}
void ServantFilterCategoryContainer::Layout(bool isLast) {
    grid->reposition();
    // At least one per line, which keeps the division below from dividing by zero.
    int32_t shown = int32_t(grid->childList().size()), perLine = std::max(grid->maxPerLine, 1);
    // Rounds up: 7 buttons at 3 per line give (7 + 2) / 3 = 3 rows. An empty group still takes the
    // room of one row.
    int32_t rows = std::max((shown + perLine - 1) / perLine, 1);
    // Distance from the group's top to the line. With cells 60 high, the grid at y = -50 and 3
    // rows it is 1.5 + 30 + 50 + 120 = 201.5.
    float line = LINE_SPRITE_DIFF_Y + grid->cellHeight / 2 + std::abs(grid->gameObject().localPosition().y) +
                 float(rows - 1) * grid->cellHeight;
    lineSprite->gameObject().isActive(!isLast);
    lineSprite->gameObject().localPosition({0, -line, 0});
    height = int32_t(std::ceil(line + (isLast ? 0 : lineSprite->height() / 2) + WIDGET_HEIGHT_DIFF));
}
// Valid only after Layout, since until then the height is 0 and the next group would land on this
// one. A group at y = -100 with height 209 ends at -309.
Vec3 ServantFilterCategoryContainer::BottomPosition() const {
    return gameObject().localPosition() - Vec3(0, float(height), 0);
}
}
