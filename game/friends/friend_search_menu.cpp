/*
 * Turns typed text into a bare friend code and shows the player it belongs to. The first menu
 * strips the input, opens its button once enough digits are there and passes the code to onSearch.
 * The second shows the player it is given and passes an offer or a follow to onOperation. Neither
 * sends a request itself; that is left to whoever set the callbacks.
 */
#include "game/friends/friend_search_menu.h"
#include "engine/view/text_input.h"
#include "game/friends/friend_operation.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/publisher/plugin_scripts.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/parts/friend_icon.h"
#include "game/ui/parts/ui_common_button.h"
#include "game/userdata/friends.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(FriendSearchMenu, myAddressLabel, searchDataInput, decideButton)
CALLABLE(FriendSearchMenu, OnChangeServerInput, OnClickDecide, OnClickCopy)
FIELDS(FriendSearchResultMenu, titleLabel, decideWord, decideButton, followButton, friendIcon)
CALLABLE(FriendSearchResultMenu, OnClickDecide, OnClickFollow, OnClickCancel)

// ---- the code
void FriendSearchMenu::wake() {
    BaseMenu::wake();
    searchDataInput->onChange.add(this, "OnChangeServerInput");
}
void FriendSearchMenu::Open() {
    auto player = UserGameMaster::getSelfUserGame();
    myAddressLabel->text(player ? LocalizationManager::GetNumberFormat(player->friendCode) : "");
    searchDataInput->defaultText(text("FRIEND_SEARCH_EXPLANATION"));
    searchDataInput->value("");
    // The old code is forgotten first, since the handler compares with it. The direct call sets
    // the button for the empty input.
    searched.clear();
    OnChangeServerInput();
    if (!IsOpen()) BaseMenu::Open(nullptr);
}
void FriendSearchMenu::OnChangeServerInput() { // a copied code comes in groups
    auto typed = searchDataInput->value(), code = typed;
    std::erase_if(code, [](char c) { return c < '0' || c > '9'; });
    // Digits typed behind the code searched last begin a new one: after 123456789012, a further 5
    // gives 1234567890125, of which only 5 stays.
    if (code != searched && code.starts_with(searched)) code.erase(0, searched.size());
    // Once the input differs, the old code no longer counts, so later digits aren't cut again.
    if (code != searched) searched.clear();
    // Written back only when something was stripped, so a repeated call with the clean code
    // changes nothing.
    if (code != typed) searchDataInput->value(code, true);
    decideButton->SetEnable(code.size() >= CODE_LENGTH);
}
void FriendSearchMenu::OnClickDecide() {
    if (!isInput || !decideButton->isEnabled() || !onSearch) return;
    searched = searchDataInput->value();
    onSearch(searched);
}
void FriendSearchMenu::OnClickCopy() {
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    auto& code = myAddressLabel->text();
    if (code.empty()) return;
    // This is the text as shown, with its grouping; the search input strips that again.
    CommonServicePluginScript::SetClipBoardText(code);
    CommonUI::Instance()->OpenNotificationDialog({}, text("COPY_MY_ID"), nullptr, {.canMaskTouchClose = true});
}

// ---- who it is
void FriendSearchResultMenu::Open(const Ref<OtherUserGameEntity>& player, int32_t classPos) {
    Settle();
    otherUserGameEntity = player;
    titleLabel->text(text("FRIEND_SEARCH_RESULT_TITLE"));
    bool isFriend = table<TblFriendMaser>().isFriend(player->userId);
    bool isSent = FriendOperation::offer.isSent(player->userId);
    // Being a friend counts before a sent offer. Following stays possible while an offer waits.
    decideWord->text(text(isFriend ? "FRIEND_IS_FRIEND" : isSent ? "FRIEND_OFFER_SENT" : "FRIEND_OFFER_BUTTON"));
    decideButton->SetEnable(!isFriend && !isSent);
    followButton->SetEnable(!isFriend);
    BaseMenu::Open(nullptr);
    // changeClass ignores a closed menu, so the icon can be set only after opening.
    changeClass(classPos);
}
void FriendSearchResultMenu::changeClass(int32_t classPos) {
    if (IsOpen())
        friendIcon->Set(otherUserGameEntity, true, classPos, FriendIconComponent::SupportType::MainQuest,
                        Follower::Type::NONE);
}
void FriendSearchResultMenu::OnClickDecide() {
    if (isInput && decideButton->isEnabled()) onOperation(FriendOperation::offer, otherUserGameEntity);
}
void FriendSearchResultMenu::OnClickFollow() {
    if (isInput && followButton->isEnabled()) onOperation(FriendOperation::follow, otherUserGameEntity);
}
void FriendSearchResultMenu::OnClickCancel() {
    if (!isInput) return;
    SoundManager::playSystemSe(SystemSeKind::CANCEL);
    Close(nullptr);
}
}
