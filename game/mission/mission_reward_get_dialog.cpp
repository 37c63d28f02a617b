/*
 * Fills the reward window with icons and text and fits both to their number. Either way of opening
 * hands ask() a function that adds the icons first and then calls write(), since the grid can be
 * arranged only once they exist. Init() clears icons and text.
 */
#include "game/mission/mission_reward_get_dialog.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/masterdata/tables/event/event_reward.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/ui/parts/item_icon.h"

namespace game {
FIELDS(MissionRewardGetDialog, itemIcon, itemGetDetailLabel, itemIconGrid)

ItemIconComponent& MissionRewardGetDialog::addIcon() {
    auto object = createObject(&itemIcon.seed(*this), &itemIconGrid->gameObject());
    object->localScale(Vec3(ICON_SCALE_SIZE));
    return object->ensure<ItemIconComponent>();
}
void MissionRewardGetDialog::write(const std::string& detail, size_t icons) {
    constexpr size_t FullRow = 5; // more icons are smaller, and leave their room to the lines
    // The whole grid shrinks so that the icons keep the width of a full row: eight are scaled by
    // 5/8, or 0.625.
    bool isCrowded = icons > FullRow;
    auto& grid = itemIconGrid->gameObject();
    grid.localScale(Vec3(isCrowded ? float(FullRow) / float(icons) : 1));
    SetLocalPositionY(grid, isCrowded ? 112 : 84);
    itemGetDetailLabel->size({itemGetDetailLabel->size().x, isCrowded ? 178 : 128});
    itemIconGrid->reposition();
    itemGetDetailLabel->text(detail);
    // Breaks, not lines, are counted: six lines have five breaks and get the small font.
    auto breaks = std::ranges::count(detail, '\n');
    itemGetDetailLabel->fontSize(breaks > 4 ? SMALL_FONT_SIZE : NORMAL_FONT_SIZE);
    // These values hold for no icon, or for four and more; one to three icons have heights of
    // their own, partly by the number of breaks.
    float y = isCrowded ? -33 : -52;
    if (icons == 1) y = -40;
    if (icons == 2) y = breaks > 3 ? -39 : -42;
    if (icons == 3) y = breaks > 4 ? -39 : -43;
    SetLocalPositionY(*itemGetDetailLabel, y);
    SetMaskTouchCloseEnabled(true); // there is nothing to decide
}
void MissionRewardGetDialog::Open(const List<Ref<GiftEntity>>& gifts, const std::string& detail,
                                  CallbackFunc callback) {
    ask(std::move(callback), [&] {
        for (auto& gift : gifts) {
            auto& icon = addIcon();
            icon.SetGift(Gift::Type(gift->type), gift->objectId, gift->num > 1 ? gift->num : -1);
            icon.setTypeSpritePositionY(TYPE_SPRITE_POS_Y);
        }
        write(detail, gifts.size());
    });
}
void MissionRewardGetDialog::Open(const Ref<EventRewardSetEntity>& set, const std::string& detail,
                                  CallbackFunc callback) {
    ask(std::move(callback), [&] {
        if (set) addIcon().SetItemImage(ImageItem::Id(set->iconId));
        write(detail, set ? 1 : 0);
    });
}
void MissionRewardGetDialog::Init() {
    // The children are copied first, so that the loop doesn't walk a list that destroy() may
    // change.
    for (auto icon : std::vector(itemIconGrid->gameObject().children())) destroy(icon);
    itemGetDetailLabel->text({});
    QuestionDialog::Init();
}
}
