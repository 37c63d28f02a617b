#pragma once
// Event bonuses of a party added up into the lines that a screen lists: for the whole party, for one member, or for one
// servant alone. Bonuses of other events are passed over.
#include "game/masterdata/tables/event/event_up_val_info.h"

namespace game {
struct ServantEntity;

// One line.
struct EventMargeItemUpValInfo : Record {
    int32_t eventId = 0;
    int32_t member = 0; // the place of the member that it belongs to; -1: of the whole party, or of one servant
    std::string servantName;
    bool isFollower = false; // the member is the support
    bool isOtherUp = false;  // an effect of another member
    Ref<FunctionGroupEntity> funcGroupEntity, baseFuncGroupEntity;
    int32_t baseFuncId = 0;
    FuncList::TYPE baseFuncType = FuncList::TYPE::NONE;
    Target::TYPE targetType = Target::TYPE::SELF;
    int32_t priority1 = 0, priority2 = 0; // of the function's group and of the item
    Ref<ItemEntity> itemEntity;
    bool isEquipUp = false;
    int32_t addCount = 0, rateCount = 0;
    bool isFriendPointBonus = false;
    int32_t friendPointBonus = 0; // thousandths

    explicit EventMargeItemUpValInfo(const EventDropItemUpValInfo& dropItemInfo);
    EventMargeItemUpValInfo(int32_t member, const std::string& servantName, bool isFollower, bool isOtherUp,
                            const EventDropItemUpValInfo& dropItemInfo);
    EventMargeItemUpValInfo(int32_t eventId, int32_t friendPointBonus)
        : eventId(eventId),
          isFriendPointBonus(true),
          friendPointBonus(friendPointBonus) {}

    bool IsFriendPointUpBonus() const { return isFriendPointBonus; }
    bool IsServantSelfValInfo() const { return member != -1; }
    std::string GetColorString() const;
    std::string GetServantName() const;
    std::string GetItemName() const;
    std::string GetNameTitleString() const { return baseFuncGroupEntity ? baseFuncGroupEntity->name : ""; }
    std::string GetNameTotalString() const { return baseFuncGroupEntity ? baseFuncGroupEntity->nameTotal : ""; }
    std::string GetTargetString() const;
    std::string GetEventUpString() const;

    // Orders; below 0: this line first.
    int32_t CompPersonalPriority(const EventMargeItemUpValInfo& other) const;
    int32_t CompMemberPriority(const EventMargeItemUpValInfo& other) const;
    int32_t CompPartyPriority(const EventMargeItemUpValInfo& other) const;
};

// What the three kinds of lists have in common.
class EventMargeUpValInfo {
public:
    using Line = Ref<EventMargeItemUpValInfo>;
    virtual ~EventMargeUpValInfo() = default;
    bool IsEmpry() const { return margeList.empty(); }
    bool IsEmpty() const { return margeList.empty(); }
    int32_t GetCount() const { return int32_t(margeList.size()); }
    Line GetMargeItem(int32_t index) const;
    void Add(const List<Ref<EventDropItemUpValInfo>>& dropItemInfoList);
    void Add(const Ref<EventDropItemUpValInfo>& dropItemInfo);
    std::vector<Line> GetList(); // in the order of the screen

    int32_t eventId = 0;
    std::vector<Line> margeList;

protected:
    using Drop = EventDropItemUpValInfo;
    explicit EventMargeUpValInfo(int32_t eventId, bool tellsEquip = false) : eventId(eventId), tellsEquip(tellsEquip) {}
    const bool tellsEquip; // lines tell whether equipment helps
    virtual void merge(const Drop& drop) = 0;
    virtual int32_t compare(const EventMargeItemUpValInfo& a, const EventMargeItemUpValInfo& b) const = 0;
    // Adds to the line that fits, or to a new one. Of two chances to meet an enemy the lower counts.
    template<class Fits, class Make> void addTo(const Drop& drop, Fits fits, Make make);
};

class EventPartyMargeUpValInfo : public EventMargeUpValInfo {
public:
    // By place in the party; an empty place has no servant.
    EventPartyMargeUpValInfo(int32_t eventId, List<Ref<ServantEntity>> svtEntityList, List<std::string> servantNameList,
                             List<bool> isFollowerList)
        : EventMargeUpValInfo(eventId, true),
          svtEntityList(svtEntityList),
          servantNameList(servantNameList),
          isFollowerList(isFollowerList) {}
    List<Ref<ServantEntity>> svtEntityList;
    List<std::string> servantNameList;
    List<bool> isFollowerList;

private:
    void merge(const Drop& drop) override;
    bool reaches(const Drop& drop, int32_t place) const;
    int32_t compare(const EventMargeItemUpValInfo& a, const EventMargeItemUpValInfo& b) const override {
        return a.CompPartyPriority(b);
    }
};

class EventPersonalMargeUpValInfo : public EventMargeUpValInfo {
public:
    EventPersonalMargeUpValInfo(int32_t eventId, Ref<ServantEntity> servantEntity)
        : EventMargeUpValInfo(eventId),
          servantEntity(servantEntity) {}
    Ref<ServantEntity> servantEntity;

private:
    void merge(const Drop& drop) override;
    int32_t compare(const EventMargeItemUpValInfo& a, const EventMargeItemUpValInfo& b) const override {
        return a.CompPersonalPriority(b);
    }
};

class EventMemberMargeUpValInfo : public EventMargeUpValInfo {
public:
    EventMemberMargeUpValInfo(int32_t eventId, int32_t member, Ref<ServantEntity> servantEntity,
                              std::string servantName, bool isFollower)
        : EventMargeUpValInfo(eventId),
          member(member),
          servantEntity(servantEntity),
          servantName(servantName),
          isFollower(isFollower) {}
    int32_t member;
    Ref<ServantEntity> servantEntity;
    std::string servantName;
    bool isFollower;

private:
    void merge(const Drop& drop) override;
    int32_t compare(const EventMargeItemUpValInfo& a, const EventMargeItemUpValInfo& b) const override {
        return a.CompMemberPriority(b);
    }
};
}
