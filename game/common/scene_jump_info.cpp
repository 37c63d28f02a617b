/*
 * Fills in the data that one scene passes to the next. SceneJumpInfo keeps the scene to return to
 * as a name, where an empty name means none. SupportInfoJump is made either for another player or
 * for a follower, and the other of the two stays unset.
 */
#include "game/common/scene_jump_info.h"
#include "game/masterdata/tables/event/event_up_val_info.h"
#include "game/masterdata/tables/quest/quest_restriction_info.h"
#include "game/masterdata/tables/servant/follower_info.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/userdata/friends.h"

namespace game {
void SceneJumpInfo::SetReturnScene(SceneList::Type type) {
    // A type without a name gives null, from which a std::string must not be made; it becomes
    // empty, so there is no return.
    auto name = SceneList::getSceneName(type);
    ReturnSceneName = name ? name : "";
}
void SceneJumpInfo::SetReturnNowScene() { ReturnSceneName = MeridelSceneManager::getNowSceneName(); }
bool SceneJumpInfo::ReturnScene() const {
    // The empty name is checked first, so transitionScene() isn't called without a target.
    return IsEnableReturnScene() && MeridelSceneManager::transitionScene(ReturnSceneName);
}

SupportInfoJump::SupportInfoJump(Ref<OtherUserGameEntity> player, FriendStatus::Kind kind, bool isSelect)
    : otherUserGameEntity(std::move(player)),
      kind(kind),
      isSelect(isSelect) {}
SupportInfoJump::SupportInfoJump(Ref<FollowerInfo> follower)
    : followerInfo(std::move(follower)),
      kind(FriendStatus::Kind::SEARCH),
      isSelect(true) {}
// Defined here because destroying the Refs needs the complete types, which the header only
// declares.
SupportInfoJump::~SupportInfoJump() = default;
void SupportInfoJump::SetSetupInfo(Ref<EventUpValSetupInfo> eventSetup, Ref<QuestRestrictionInfo> restriction) {
    eventSetupInfo = std::move(eventSetup);
    questRestrictionInfo = std::move(restriction);
}
}
