#pragma once
// Somebody in a list of the strengthening scene: whether he can be chosen there, why not, and whether he could grow
// now.
//
// What the list is about is worked out once for all its rows (CombineListPurpose); a row answers from its own fields.
#include "game/cards/card_list_view_manager.h"
#include "game/combine/check_combine_enalble_control.h"
#include "game/combine/combine_campaigns.h"

namespace game {
struct CombineListPurpose;

class CombineServantListViewItem : public CardListViewItem {
public:
    enum class Type : int32_t { // of the list
        BASE,
        MATERIAL,
        LIMITUP_BASE,
        SKILL_BASE,
        NP_BASE,
        NP_MATERIAL,
        LVEXCEED_BASE,
        COMMANDCARD_BASE,
        FRIENDSHIP_EXCEED_BASE,
        SPECIAL_ASCENSION_BASE,
        COMMAND_CARD_EXCEED_BASE
    };
    static bool isMaterial(Type type) { return type == Type::MATERIAL || type == Type::NP_MATERIAL; }

    CombineServantListViewItem(int32_t index, const Ref<UserServantEntity>& card, const CardUse& use,
                               const std::shared_ptr<CombineListPurpose>& purpose);
    bool IsBase() const override { return isBase; }
    bool IsCanNotSelect() const override { return refusal; }
    CardNotice Notice() const override;
    IconLabelInfo IconInfo3() const override;
    void Modify() override;
    bool IsCanNotLock() const override { return isHandedOver; }

    // ---- material
    bool IsOrganization() const; // can join a party; one of them always stays
    bool IsStatusUp() const;
    int32_t GetHpUpVal() const { return hpSteps; }
    int32_t GetAtkUpVal() const { return atkSteps; }

    // ---- what its cell shows, in turns
    std::vector<std::string> Statuses() const;
    std::string SkillLine() const; // levels of all skills; those that can be raised now stand out
    bool isHandedOver = false;     // it lies in the panel already: its marks stay as they are

protected:
    bool isOfWantedClass(const ListViewSort& sort) const override;
    bool isWantedMark(const ListViewSort& sort) const override;
    void setGroup(const ListViewSort& sort) override;
    Key keyOf(ListViewSort& sort) override;

private:
    const char* refusalOfBase() const;
    const char* refusalOfMaterial() const;
    const char* refusalOfBonus() const; // what would raise HP or ATK
    bool canGrow() const;
    int32_t rank() const; // by how useful it is now; 0 for most
    int32_t rankOfMaterial() const;

    std::shared_ptr<CombineListPurpose> purpose;
    const char* refusal = nullptr; // the key of the text that says why it can't be chosen
    bool isBase = false, isReady = false;
    int32_t hpSteps = 0, atkSteps = 0; // of the bonus that it gives
    ListViewSort::SortKind sortedBy{};
};

struct CombineListPurpose {
    using Type = CombineServantListViewItem::Type;
    CombineListPurpose(Type type, Ref<UserServantEntity> base);
    Type type;
    Ref<UserServantEntity> base;
    int32_t classId = 0;
    bool isLvMax = false, isHpMax = false, isAtkMax = false, isSecondHpMax = false,
         isSecondAtkMax = false; // the base's
    CheckCombineEnalbleControl enable;
    CombineCampaigns::List campaigns; // that give more experience; for the list of whom to level
    std::map<int32_t, bool> bonds;    // servants whose bond could be raised
};
}
