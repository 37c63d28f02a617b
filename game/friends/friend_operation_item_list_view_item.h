#pragma once
// Another player in the lists of the friends' screen, with the servant that he lends at one place of his supports.
#include "game/ui/list/list_view_item.h"
#include "game/ui/parts/icon_label_info.h"
#include "game/userdata/friends.h"

namespace game {
class FriendOperationItemListViewItem : public ListViewItem {
public:
    using Kind = FriendStatus::Kind;
    FriendOperationItemListViewItem(int32_t index, Kind kind, const Ref<OtherUserGameEntity>& player, int32_t classPos);

    Kind kind() const { return kind_; }
    const Ref<OtherUserGameEntity>& GameUser() const { return player; }
    int32_t ClassPos() const { return classPos; }
    Ref<ServantLeaderInfo> ServantLeader() const; // nothing for an empty place
    const Ref<IconLabelInfo>& IconInfo1() const { return iconLabelInfo1; }
    const Ref<IconLabelInfo>& IconInfo2() const { return iconLabelInfo2; }

    // What the player changes here counts on this screen at once; the screen sends it before he goes on.
    bool isLocked = false, isMessageShown = false;
    bool isLockChanged() const;
    bool isMessageChanged() const;
    void refresh(); // as the server has it

    void SetClassId(int32_t classPos);
    bool SetSortValue(ListViewSort& sort) override;

private:
    Kind kind_;
    Ref<OtherUserGameEntity> player;
    int32_t classPos = 0;
    Ref<IconLabelInfo> iconLabelInfo1 = make<IconLabelInfo>(), iconLabelInfo2 = make<IconLabelInfo>();
};
}
