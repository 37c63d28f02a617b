/*
 * Builds the lists of friends, followed players and offers, and draws their rows. The manager
 * fills its items from the friend table, sorts them and hands taps and button presses on through
 * onTap and onOperation, which the screen sets. Each cell draws its item in show and finds the
 * operations for its buttons by the item's kind. Switching a message changes the item only;
 * nothing here sends it. Whoever changes items from outside must call refresh so that the cells
 * follow.
 */
#include "game/friends/friend_operation_item_list_view_manager.h"
#include "engine/scene/tween.h"
#include "game/common/option_manager.h"
#include "game/common/scene_jump_info.h"
#include "game/friends/friend_operation.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/parts/friend_icon.h"
#include "game/ui/parts/ui_common_button.h"

namespace game {
FIELDS(FriendOperationItemListViewObject, endSpace, friendIcon, kindSprite, lockMark, messageLabel, messageDispLabel,
       firstLabel, secondLabel, messageDispButton, firstButton, secondButton)
CALLABLE(FriendOperationItemListViewObject, OnClickFirst, OnClickSecond, onClickMessageDisp)
FIELDS(FriendOperationItemListViewManager, sortExplanationSprite)
CALLABLE(FriendOperationItemListViewManager, OnClickListView, OnClickSortKind, OnClickSortAscendingOrder)

using Kind = FriendStatus::Kind;

// ---- a row
void FriendOperationItemListViewObject::wake() {
    ListViewObject::wake();
    // A tap on the icon's servant counts as a tap on the row itself.
    friendIcon->onServant = [this] { OnClick(); };
    friendIcon->onSupportInfo = [this] {
        if (!row()) return;
        SoundManager::playSystemSe(SystemSeKind::DECIDE);
        MeridelSceneManager::pushScene(SceneList::Type::SupportSelect, MeridelSceneManager::FadeType::BLACK,
                                       make<SupportInfoJump>(row()->GameUser(), row()->kind(), false));
    };
}
void FriendOperationItemListViewObject::show() {
    // A cell may have no item at the moment, and then there is nothing to draw.
    if (!row()) return;
    auto kind = row()->kind();
    bool isFriend = kind == Kind::FRIEND, isFollowed = kind == Kind::FOLLOW;
    friendIcon->value1 = row()->IconInfo1();
    friendIcon->value2 = row()->IconInfo2();
    friendIcon->isNewMarked = isFriend || isFollowed;
    friendIcon->Set(row()->GameUser(), true, row()->ClassPos(),
                    OtherUserGameEntity::ReturnSupportServantType::MainQuest,
                    isFriend     ? Follower::Type::FRIEND
                    : isFollowed ? Follower::Type::FOLLOW
                                 : Follower::Type::NOT_FRIEND);
    // Only friends and followed players have a sign; for offers it is hidden, so the sprite name
    // set next doesn't matter there.
    kindSprite->gameObject().isActive(isFriend || isFollowed);
    kindSprite->spriteName(isFollowed ? "icon_follow" : "icon_friend");
    // A kind without an operation hides the button, as with the first one of a friend, and the
    // pointer is tested before its key is read.
    auto fit = [](UICommonButton& button, Label& word, const FriendOperation* operation) {
        button.gameObject().isActive(operation);
        word.text(operation ? text(operation->buttonKey()) : "");
    };
    auto first = FriendOperation::first(kind);
    fit(*firstButton, *firstLabel, first);
    fit(*secondButton, *secondLabel, FriendOperation::second(kind));
    // Must follow fit, which has just written the usual word: an offer still unanswered disables
    // the button and puts its own text over that word.
    bool isSent = first && first->isSent(row()->GameUser()->userId);
    firstButton->SetEnable(!isSent);
    if (isSent) firstLabel->text(text("FRIEND_OFFER_SENT"));
    endSpace->isActive(row()->IsTerminationSpace());
    showChanges();
}
// The part of show that a switch can change, kept apart so that a tap on the message button
// needn't set up the icon again. The cell must have an item here.
void FriendOperationItemListViewObject::showChanges() {
    auto& item = *row();
    lockMark->gameObject().isActive(item.isLocked);
    // A locked player can't be removed, as the second button carries the operation that parts the
    // two.
    secondButton->SetState(item.isLocked ? Button::State::Disabled : Button::State::Normal, true);
    auto& message = item.GameUser()->message;
    // The message needs a friend, some text and the player's own option to show messages; if one
    // is lacking, its button is hidden too.
    bool isTold = item.kind() == Kind::FRIEND && !message.empty() && OptionManager::GetMessageDisp();
    messageLabel->gameObject().isActive(isTold);
    messageDispButton->gameObject().isActive(isTold);
    constexpr float Grey = 188 / 255.0f;
    messageLabel->text(item.isMessageShown ? message : text("FRIEND_HIDE_MESSAGE"));
    messageLabel->colour(item.isMessageShown ? Colour(1) : Colour(Grey, Grey, Grey, 1));
    // The button names what a tap will do, so it offers OFF while the message is shown.
    messageDispLabel->text(text(item.isMessageShown ? "FRIEND_MESSAGE_OFF" : "FRIEND_MESSAGE_ON"));
}
void FriendOperationItemListViewObject::tell(const FriendOperation* operation) {
    // The cast relies on these cells being used in this manager's list only.
    auto list = static_cast<FriendOperationItemListViewManager*>(Manager());
    if (operation && list->onOperation) list->onOperation(*operation, row()->GameUser());
}
void FriendOperationItemListViewObject::OnClickFirst() {
    if (row()) tell(FriendOperation::first(row()->kind()));
}
void FriendOperationItemListViewObject::OnClickSecond() {
    if (row()) tell(FriendOperation::second(row()->kind()));
}
void FriendOperationItemListViewObject::onClickMessageDisp() {
    if (!row()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    // Changes the item alone; the screen later finds the difference through isMessageChanged and
    // sends it.
    row()->isMessageShown = !row()->isMessageShown;
    showChanges();
}

// ---- the list
void FriendOperationItemListViewManager::wake() {
    ListViewManager::wake();
    restingPlace = gameObject().localPosition();
}
// Builds the list anew from the table, also when the kind stays the same, for instance after an
// operation.
void FriendOperationItemListViewManager::CreateList(Kind newKind, int32_t classPos) {
    Vec3 place{};
    Vec2 offset{};
    // Has to run before kind is overwritten and the old list is replaced, as it compares with the
    // one and reads the scroll position of the other.
    bool isSame = itemList && newKind == kind && GetScrollView(place, offset);
    kind = newKind;
    constexpr int32_t FirstKey = 1; // their order was kept under numbers from 1 on
    // Each kind keeps its own order, by level at first; a kind with the value 2 is kept under
    // FriendOperation3.
    sort = ListViewSort::kept("FriendOperation" + std::to_string(int32_t(kind) + FirstKey),
                              ListViewSort::SortKind::LEVEL, false);
    ListViewManager::CreateList(0);
    auto add = [&](Kind of) {
        for (auto& player : table<TblFriendMaser>().GetList(int32_t(of))) {
            player->ChangeLimitCountBySpoilerProtection();
            // The size before adding serves as the index, so the numbers run on from the followed
            // players to the friends: after two of the former, the first friend gets 2.
            itemList.add(make<Item>(int32_t(itemList.size()), of, player, classPos));
        }
    };
    if (kind == Kind::FRIEND) add(Kind::FOLLOW);
    add(kind);
    emptyMessageLabel->text(
        text(kind == Kind::FRIEND ? "FRIEND_EMPTY_FRIEND_MESSAGE" : "FRIEND_EMPTY_OFFERED_MESSAGE"));
    arrange();
    if (isSame) {
        SetScrollView(place, offset);
        return;
    }
    constexpr Vec3 Right{1100, 0, 0};
    // Starts 1100 to the right and slides back. The target is the place noted in wake, not the
    // current one, so a list opened during a slide still ends where it belongs.
    gameObject().localPosition(restingPlace + Right);
    PositionTween::begin(gameObject(), ListViewObject::BASE_MOVE_TIME, restingPlace).ease = Ease::OutQuad;
}
std::vector<FriendOperationItemListViewItem*> FriendOperationItemListViewManager::rows() const {
    std::vector<Item*> all;
    // Without a list this gives an empty vector, so callers may ask at any time, even on the
    // search tab.
    for (auto& item : orEmpty(itemList)) all.push_back(static_cast<Item*>(item.get()));
    return all;
}
void FriendOperationItemListViewManager::refresh() {
    for (auto cell : ObjectList()) static_cast<FriendOperationItemListViewObject*>(cell)->show();
}
void FriendOperationItemListViewManager::SetClassId(int32_t classPos) {
    // Every row gets the new place first, because sorting reads the servant there.
    for (auto row : rows()) row->SetClassId(classPos);
    Vec3 place{};
    Vec2 offset{};
    // The login time doesn't depend on the place, so the player may stay where he has scrolled to.
    // The other orders use the servant's values and can change entirely.
    bool isSameOrder = itemList && sort->Kind() == ListViewSort::SortKind::LOGIN_ACCESS && GetScrollView(place, offset);
    if (itemList) arrange();
    if (isSameOrder) SetScrollView(place, offset);
}
void FriendOperationItemListViewManager::SetObjectItem(ListViewObject& obj, ListViewItem& item) {
    ListViewManager::SetObjectItem(obj, item);
    // The cell must take touches and be drawn after the base has given it its item, since show
    // reads that item.
    obj.SetInput(true);
    static_cast<FriendOperationItemListViewObject&>(obj).show();
}
void FriendOperationItemListViewManager::OnClickListView(ListViewObject* cell) {
    auto row = cell ? cell->GetItem<Item>() : nullptr;
    if (row && onTap) onTap(*row);
}

// ---- order
void FriendOperationItemListViewManager::arrange() {
    constexpr int32_t Many = 3; // so many that the menu bar's button covers the last one
    SortItem(-1, false, Many);
}
void FriendOperationItemListViewManager::OnClickSortKind() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    using SortKind = ListViewSort::SortKind;
    auto kind = sort->Kind();
    // Goes round from level to HP, ATK, login and back to level; any other kind also leads to
    // level.
    sort->SetKind(kind == SortKind::LEVEL ? SortKind::HP
                  : kind == SortKind::HP  ? SortKind::ATK
                  : kind == SortKind::ATK ? SortKind::LOGIN_ACCESS
                                          : SortKind::LEVEL);
    arrange();
}
void FriendOperationItemListViewManager::OnClickSortAscendingOrder() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    sort->SetAscendingOrder(!sort->IsAscendingOrder());
    arrange();
}
void FriendOperationItemListViewManager::SetSortButtonImage() {
    sortKindLabel->text(sort->GetSortKindButtonText());
    sort->showOrder(sortExplanationSprite, sortOrderSprite);
}
}
