#pragma once
// One of the player's cards as a row of a list: a servant, a piece of equipment or a command code.
//
// Every list of own cards derives its rows from this one and says only what is special about it: which rows come first,
// which can't be chosen, and why. What all share is here: marks, sort keys, filters and the two labels of the icon.
//
// A mark (lock, choice) is shown as stored, turned over while the player's change waits to be sent.
#include "game/ui/list/list_view_item.h"
#include "game/ui/list/list_view_sort.h"
#include "game/ui/parts/icon_label_info.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"

namespace game {
struct CardUse;
struct CommandCodeEntity;
struct ServantEntity;
class QuestRestrictionInfo;

// What a cell says about its card, across the face.
struct CardNotice {
    enum class Kind : int32_t {
        NONE,
        REFUSED, // darkened: it can't be chosen
        WARNING, // it can, but the player should know
        TOLD,    // only said
        RESTING  // darkened in blue, with the time that is left
    };
    Kind kind = Kind::NONE;
    std::string text;
    int64_t until = 0; // server time, of one that rests
    bool isRecovering = false;
    const char* timeKey = "SELECT_NO_SORTIE_FATIGURE"; // with "_RECOVER" behind it for one that recovers
};

class CardListViewItem : public ListViewItem {
public:
    CardListViewItem(int32_t index, const Ref<UserServantEntity>& card); // lists that don't tell where a card is used
    CardListViewItem(int32_t index, const Ref<UserServantEntity>& card, const CardUse& use);
    CardListViewItem(int32_t index, const Ref<UserCommandCodeEntity>& code, const CardUse& use);

    // ---- the card: one of the two, and its row of the master data
    const Ref<UserServantEntity>& UserServant() const { return userServantEntity; }
    const Ref<ServantEntity>& Servant() const { return servantEntity; }
    const Ref<UserCommandCodeEntity>& UserCommandCode() const { return userCommandCodeEntity; }
    const Ref<CommandCodeEntity>& CommandCode() const { return commandCodeEntity; }
    bool IsCommandCode() const { return bool(userCommandCodeEntity); }
    bool IsServantEquip() const;
    int64_t OwnedId() const { return IsCommandCode() ? userCommandCodeEntity->id : userServantEntity->id; }
    int32_t SvtId() const { return IsCommandCode() ? 0 : userServantEntity->svtId; }
    int32_t CommandCodeId() const { return IsCommandCode() ? userCommandCodeEntity->commandCodeId : 0; }
    int32_t KindId() const { return IsCommandCode() ? CommandCodeId() : SvtId(); } // copies share it
    int32_t ClassId() const;
    int32_t Rarity() const { return rarity; }
    int32_t Level() const { return IsCommandCode() ? 0 : userServantEntity->lv; }
    int32_t Cost() const;

    // ---- where it is used
    int32_t PartyIndex() const { return partyIndex; } // -1: in no party
    bool IsParty() const { return partyIndex >= 0; }
    bool IsUse() const { return isUse; } // equipment that somebody in a party wears, or a code on somebody's card
    bool IsUseSupport() const { return isUseSupport; }
    virtual bool IsMarkedAsUsed() const { return isUse; } // in a list that asks before it goes, also of a support
    bool IsFavorite() const { return isFavorite; }

    // ---- marks
    enum class Mark : int32_t { LOCK, CHOICE };
    bool IsLock() const { return isStored(Mark::LOCK); }
    bool IsChoice() const { return isStored(Mark::CHOICE); }
    bool IsSwapLock() const { return isSwapped[int32_t(Mark::LOCK)]; } // a change waits
    bool IsSwapChoice() const { return isSwapped[int32_t(Mark::CHOICE)]; }
    bool IsDispLock() const { return IsLock() != IsSwapLock(); } // what the player sees
    bool IsDispChoice() const { return IsChoice() != IsSwapChoice(); }
    bool Swap(Mark mark) { return isSwapped[int32_t(mark)] = !isSwapped[int32_t(mark)]; }
    virtual bool IsCanNotLock() const { return false; } // its marks stay as they are

    // ---- picking, in lists of which many are taken
    virtual bool IsCanNotSelect() const { return false; }   // never, whatever else is picked
    int32_t DragSelectNum() const { return dragSelectNum; } // -1; 0: the finger slides over it, above: and picks it
    void DragSelectNum(int32_t number) { dragSelectNum = number; }

    // The player's row as it is now; no change waits any more. A card that is gone keeps its old row.
    virtual void Modify();

    // ---- what its cell shows
    const IconLabelInfo& IconInfo1() const { return iconLabelInfo1; } // what the list is sorted by
    const IconLabelInfo& IconInfo2() const { return iconLabelInfo2; } // the level, unless that is the first
    virtual IconLabelInfo IconInfo3() const { return {}; }            // below the face, where a list needs more
    virtual bool IsBase() const { return false; } // what the list is about: framed, and never filtered out
    virtual CardNotice Notice() const { return {}; }
    virtual const List<int64_t>& GetEquipList() const;                 // what is worn, for lists that show it
    virtual const Ref<QuestRestrictionInfo>& QuestRestriction() const; // of its quest, which may prescribe looks

    // ---- order and filters
    bool SetSortValue(ListViewSort& sort) override;
    bool IsMatchFilter(ListViewSort& sort) override;

protected:
    // What keeps a card from being given away, in the order in which a list asks for it. Gives the key of the text that
    // says so, or nothing.
    enum class Keep : int32_t {
        EVENT_JOIN, // is here for an event only
        HEROINE,
        CHOICE,
        LOCK,
        FAVORITE,
        PARTY,
        SUPPORT,
        ATTACHED // a command code on somebody's card
    };
    // A text's key; lists of what is used up for another card have words of their own.
    const char* keptBy(std::initializer_list<Keep> reasons, bool isMaterial = false) const;
    virtual bool isOfWantedClass(const ListViewSort& sort) const;
    virtual bool isWantedMark(const ListViewSort& sort) const;
    virtual bool hasWantedBonus(const ListViewSort& sort);
    // Listed whatever the filters say: what the list is about, and what is picked.
    virtual bool isAlwaysListed() const { return IsSelect() || IsBase(); }
    // Who stands before all others, in `sortValue0` and then `sortValue0B`. Here: marked ones, when the player asks.
    virtual void setGroup(const ListViewSort& sort);
    static constexpr int64_t ChosenBeforeMarked = 20, ChosenBehindMarked = 3; // for the present choice
    // The value that the list is sorted by, and the label that shows it. A label of the level stands alone.
    struct Key {
        int64_t value = -1;
        IconLabelInfo label;
    };
    virtual Key keyOf(ListViewSort& sort);
    virtual Ref<UserServantEntity> worn() const { return nullptr; } // whose HP and ATK count too
    IconLabelInfo levelLabel() const;
    int64_t collectionKey() const; // by rarity, then number, then level

    Ref<UserServantEntity> userServantEntity;
    Ref<ServantEntity> servantEntity;
    Ref<UserCommandCodeEntity> userCommandCodeEntity;
    Ref<CommandCodeEntity> commandCodeEntity;
    int32_t rarity = 0, priority = 0; // the class's place among others
    int32_t partyIndex = -1, dragSelectNum = -1;
    bool isUse = false, isUseSupport = false, isFavorite = false;

private:
    bool isStored(Mark mark) const;

    bool isSwapped[2]{};
    IconLabelInfo iconLabelInfo1, iconLabelInfo2;
    ListViewSort::BonusFilterKind bonusKind = ListViewSort::BonusFilterKind::ALL; // for which hasBonus holds
    int32_t bonusKindId = 0;
    bool hasBonus = false, knowsCategories = false;
    List<int32_t> equipCategoryIdList; // of the equipment's effects, once a filter asked
};
}
