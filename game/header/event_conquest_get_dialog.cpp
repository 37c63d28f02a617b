/*
 * Fills a window with one icon per gift, showing how many came and how many the player now has.
 * Open makes the icons and lets taps through once the window has opened. A tap calls the caller's
 * closeCb and does not close the window by itself; the caller answers with Close, which clears the
 * window through Init before running its callback. The state keeps taps out before and after that
 * stretch.
 */
#include "game/header/event_conquest_get_dialog.h"
#include "game/common/signed_in.h"
#include "game/header/event_help.h"
#include "game/header/event_info_counters.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/shop/item.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_game.h"
#include "game/userdata/user_item.h"

namespace game {
FIELDS(EventConquestGetIconComponent, possessionCounterLabel, possessionNameLabel, possessionLabelBG,
       possesionCouterLabelMaxWidth)
FIELDS(EventConquestGetDialog, itemIcon, titleLabel, itemGetDetailLabel, itemIconGrid)
CALLABLE(EventConquestGetDialog, OnClickClose)

void EventConquestGetIconComponent::setPossessionCounterLabel(int32_t posCount, int32_t getCount, bool isMax) {
    if (!possessionCounterLabel) return;
    if (counterLabel) counterLabel->text(LocalizationManager::Format("EVENT_CONQUEST_POS_ITEM_FORMAT", getCount));
    possessionCounterLabel->text(LocalizationManager::Format("EVENT_CONQUEST_GET_ITEM_FORMAT", posCount));
    possessionCounterLabel->colour(isMax ? Colour(1, 0, 0, 1) : Colour(1));
    EventInfoCondenseLabel::condense(*possessionCounterLabel, possesionCouterLabelMaxWidth);
    if (possessionNameLabel) possessionNameLabel->text(text("EVENT_CONQUEST_GET_COUNT_LABEL"));
    // Undoes the icon's own scale, so that the background keeps its size: at 0.85 it is scaled by
    // about 1.18. Open has to set the icon's scale before this.
    if (possessionLabelBG) possessionLabelBG->gameObject().localScale(Vec3(1 / gameObject().localScale().x));
}

// Currencies are fields of the player's record, other items are rows of UserItemMaster. The rows
// are also asked when the item or the record is not there, and no row counts as 0.
int32_t EventConquestGetDialog::heldOf(int32_t itemId) {
    auto item = table<ItemMaster>().getEntityFromId(itemId);
    auto player = UserGameMaster::getSelfUserGame();
    if (item && player) {
        switch (ItemType::Type(item->type)) {
        case ItemType::Type::QP: return player->qp;
        case ItemType::Type::MANA: return player->mana;
        case ItemType::Type::RARE_PRI: return player->rarePri;
        case ItemType::Type::STONE: return player->stone;
        case ItemType::Type::FRIEND_POINT: return player->GetFriendPoint();
        default: break;
        }
    }
    auto held = table<UserItemMaster>().getEntityFromIdNull(userId(), itemId);
    return held ? held->num : 0;
}

void EventConquestGetDialog::Open(const Gifts& rewards, const std::string& title, const std::string& detail,
                                  ClickDelegate closeCb) {
    closeFunc = std::move(closeCb);
    for (auto& reward : rewards) {
        auto icon =
            createObject(&itemIcon.seed(*this), &itemIconGrid->gameObject())->get<EventConquestGetIconComponent>();
        icon->gameObject().localScale(Vec3(ICON_SCALE_SIZE));
        auto count = std::max(reward->num, -1), held = heldOf(reward->objectId);
        icon->SetGift(Gift::Type(reward->type), reward->objectId, count);
        icon->setTypeSpritePositionY(TYPE_SPRITE_POS_Y);
        icon->setPossessionCounterLabel(held, count, held >= BalanceConfig::UserItemMax);
    }
    itemIconGrid->reposition();
    titleLabel->text(title);
    itemGetDetailLabel->text(detail);
    // Breaks are counted, not lines: five breaks are six lines and take the small font. The height
    // is chosen apart from that, so two gifts with four breaks move to -39 but keep size 30. With
    // no gifts or more than three the label stays where it was.
    auto breaks = std::ranges::count(detail, '\n');
    itemGetDetailLabel->fontSize(breaks >= 5 ? SMALL_FONT_SIZE : NORMAL_FONT_SIZE);
    switch (rewards.size()) {
    case 3: placeY(itemGetDetailLabel->gameObject(), breaks >= 5 ? -39 : -43); break;
    case 2: placeY(itemGetDetailLabel->gameObject(), breaks >= 4 ? -39 : -42); break;
    case 1: placeY(itemGetDetailLabel->gameObject(), -40); break;
    default: break;
    }
    gameObject().isActive(true);
    BaseDialog::Open([this] { state = State::INPUT; }, MaskType::CLEAR);
}

void EventConquestGetDialog::OnClickClose() {
    // Close leaves INPUT at once, so a second tap during the closing does nothing.
    if (state != State::INPUT) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    Call(closeFunc);
}
void EventConquestGetDialog::Close(Callback callback) {
    state = State::CLOSE;
    BaseDialog::Close([this, callback] {
        Init();
        Call(callback);
    });
}
void EventConquestGetDialog::Init() {
    state = State::INIT;
    itemGetDetailLabel->text({});
    // Open adds icons to the grid without looking for old ones, so those of the last opening have
    // to go here.
    for (auto icon : itemIconGrid->gameObject().allBelow<EventConquestGetIconComponent>()) {
        Ptr gone = icon;
        removeObject(gone);
    }
    BaseDialog::Init();
}
}
