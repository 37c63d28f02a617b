#pragma once
// One support deck: for each class a servant and a piece of equipment that other players may borrow.
//
// The player changes his own decks here. They remember what the server has, so that only what differs is sent. What
// another player lends takes the same form and is only looked at.
#include "game/common/any_kind.h"
#include "game/userdata/friends.h"
#include "game/userdata/user_servant_leader.h"

namespace game {
class SupportServantData : public Record {
public:
    enum class ClassPos : int32_t { NONE = -1, ALL, SABER, ARCHER, LANCER, RIDER, CASTER, ASSASSIN, BERSERKER, EXTRA };
    using Events = Ref<EventUpValSetupInfo>;

    SupportServantData(); // every place is empty
    void Init(int32_t deckId, const Events& events);
    void Init(const OtherUserGameEntity& player, FriendStatus::Kind friendKind, bool isSelectServant,
              const Events& events, OtherUserGameEntity::ReturnSupportServantType displayType);
    void Init(const FollowerInfo& player, FriendStatus::Kind friendKind, bool isSelectServant, const Events& events,
              const Ref<QuestRestrictionInfo>& questRestrictionInfo); // who offers himself for a quest

    // ---- what stands at a place; ids are those of the player's cards, 0 for nothing
    const Ref<UserServantLeaderEntity>& getUserServantLeaderEntity(int32_t classPos) const {
        return at(classPos).shown;
    }
    int64_t getServant(int32_t classPos) const { return at(classPos).servant; }
    int64_t getOldServant(int32_t classPos) const { return at(classPos).oldServant; } // as stored; so is the next one
    int64_t getEquip(int32_t classPos) const { return at(classPos).equip; }
    int64_t getOldEquip(int32_t classPos) const { return at(classPos).oldEquip; }
    int32_t findEquip(int64_t userSvtId) const; // the place that has it, -1: none
    static std::string getClassName(int32_t classPos);
    static std::string GetClassIconSpriteName(const std::string& kind,
                                              int32_t classPos); // "icon_class_on" and the like

    // ---- the player's changes
    void setServantData(int32_t classPos, const Ref<UserServantEntity>& entity);
    void Modify(int32_t classPos); // the player has changed how his servant looks
    void removeServantData(int32_t classPos);
    void setEquipData(int32_t classPos, int64_t userSvtId);
    void removeEquipData(int32_t classPos) { setEquipData(classPos, 0); }
    std::optional<std::string> updateCheck(int32_t classPos) const; // a changed place as the server wants it
    bool isUpdate() const;                                          // anything differs from what is stored

    // ---- the whole deck
    int32_t getServantSum() const;
    int32_t getEquipSum() const;
    bool IsNoServant() const { return getServantSum() == 0; }
    bool IsEmpty() const { return IsNoServant() && getEquipSum() == 0; }
    bool isUseServant(int64_t userSvtId) const;
    int32_t deckId() const { return deckId_; }                // from 1; 0 for another player's
    const std::string& deckName() const { return deckName_; } // or the other player's
    std::string getDefaultDeckName() const;
    bool IsDefaultDeckName() const { return deckName_ == getDefaultDeckName(); }
    bool IsChangeDeckName() const { return deckName_ != oldDeckName_; }
    void ResetDeckName() { deckName_ = getDefaultDeckName(); }

    // ---- how it is shown
    bool IsFriendInfo() const { return isFriendInfo_; }       // another player's
    bool IsSelectServant() const { return isSelectServant_; } // one of them may be chosen
    AnyKind Kind() const;                                     // a ServantStatusDialog::Kind
    const Events& EventSetupInfo() const { return events_; }
    const Ref<QuestRestrictionInfo>& QuestRestriction() const { return questRestrictionInfo_; }

private:
    struct Place {
        Ref<UserServantLeaderEntity> shown;
        int64_t servant = 0, oldServant = 0, equip = 0, oldEquip = 0;
        bool isChanged() const { return servant != oldServant || equip != oldEquip; }
    };
    const Place& at(int32_t classPos) const { return places_.at(size_t(classPos)); }
    Place& at(int32_t classPos) { return places_.at(size_t(classPos)); }
    void beginOther(FriendStatus::Kind friendKind, bool isSelectServant, const Events& events);
    void showOther(int32_t classPos, const Ref<ServantLeaderInfo>& servant, const Ref<EquipTargetInfo>& equip);

    std::vector<Place> places_;
    Events events_;
    Ref<QuestRestrictionInfo> questRestrictionInfo_;
    FriendStatus::Kind friendKind_{};
    bool isFriendInfo_ = false, isSelectServant_ = false;
    int32_t deckId_ = 0;
    std::string deckName_, oldDeckName_;
};
}
