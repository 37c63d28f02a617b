#pragma once
// A servant's bond, and how it would be with one more rank above its cap; the panel that raises the cap shows it, and
// the window that tells that it was raised.
#include "game/common/ui/colours.h"
#include "game/ui/common/base_dialog.h"

namespace game {
class ServantStatusFriendshipGauge;
struct UserServantCollectionEntity;
struct UserServantEntity;

class FriendshipExceedInfoComponent : public BaseMonoBehaviour {
public:
    static constexpr Colour DISABLE_COLOR{0.92f, 0.25f, 0.3f, 1}, EXCEEDED_COLOR = RaisedColour;
    Wired<ServantStatusFriendshipGauge> currentFriendshipGauge, resultFriendshipGauge;
    Wired<Label> disableLabel; // why the cap can't be raised

    // Without a servant nothing is shown. `isOnEffect`: the row was raised already, the gauges show the step to it.
    void SetInfo(const Ref<UserServantEntity>& servant, const Ref<UserServantCollectionEntity>& collection,
                 bool isExecutable, bool isOnEffect);
    COMPONENT(FriendshipExceedInfoComponent)
};

class FriendshipExceedResultWindowComponent : public BaseDialog {
public:
    Wired<FriendshipExceedInfoComponent> friendshipExceedInfoComponent;
    void SetFriendshipExceedInfo(const Ref<UserServantEntity>& servant);
    COMPONENT(FriendshipExceedResultWindowComponent)
};
}
