#pragma once
// What one scene hands to the next: what to open there, and where to go afterwards.
#include "engine/core/list.h"
#include "game/common/kinds/event_kinds.h"
#include "game/common/kinds/scene_list.h"

namespace game {
class QuestRestrictionInfo;
struct EventUpValSetupInfo;
struct FollowerInfo;
struct OtherUserGameEntity;
using engine::Record;
using engine::Ref;

// Written in place: who handed it over sees the changes when it goes on.
struct SceneJumpInfo : Record {
    std::string Name;
    int32_t Id = 0, Num = 0;
    int64_t UserId = 0, UserId2 = 0;
    std::string ReturnSceneName;

    explicit SceneJumpInfo(std::string name) : Name(std::move(name)) {}
    SceneJumpInfo(std::string name, int32_t id, int32_t num = 0) : Name(std::move(name)), Id(id), Num(num) {}
    SceneJumpInfo(std::string name, int64_t userId, int32_t num = 0, int64_t userId2 = 0)
        : Name(std::move(name)),
          Num(num),
          UserId(userId),
          UserId2(userId2) {}
    void SetReturnScene(SceneList::Type type);
    void SetReturnNowScene();
    bool IsEnableReturnScene() const { return !ReturnSceneName.empty(); }
    bool ReturnScene() const; // false, and nothing happens, without one
};

// For the screen of support servants: whose to show, and which class was chosen there.
class SupportInfoJump : public Record {
public:
    SupportInfoJump(Ref<OtherUserGameEntity> player, FriendStatus::Kind kind, bool isSelect);
    explicit SupportInfoJump(Ref<FollowerInfo> follower); // before a quest
    ~SupportInfoJump() override;

    void SetSetupInfo(Ref<EventUpValSetupInfo> eventSetupInfo, Ref<QuestRestrictionInfo> questRestrictionInfo);
    void SetSelectClassId(int32_t classId) { selectClassId = classId; }
    const Ref<OtherUserGameEntity>& GetFriendInfo() const { return otherUserGameEntity; }
    const Ref<FollowerInfo>& GetFollowerInfo() const { return followerInfo; }
    FriendStatus::Kind Kind() const { return kind; }
    bool IsSelect() const { return isSelect; } // a class may be chosen
    const Ref<EventUpValSetupInfo>& EventSetupInfo() const { return eventSetupInfo; }
    const Ref<QuestRestrictionInfo>& QuestRestriction() const { return questRestrictionInfo; }
    int32_t SelectClassId() const { return selectClassId; } // -1: none was

private:
    Ref<OtherUserGameEntity> otherUserGameEntity;
    Ref<FollowerInfo> followerInfo;
    FriendStatus::Kind kind;
    bool isSelect;
    int32_t selectClassId = -1;
    Ref<EventUpValSetupInfo> eventSetupInfo;
    Ref<QuestRestrictionInfo> questRestrictionInfo;
};
}
