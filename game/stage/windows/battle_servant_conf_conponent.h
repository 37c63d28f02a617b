/*
 * Declares the window that shows one combatant in detail, and the parts around it: a list of what
 * lasts on him, a window for a single entry of it and a chooser for the speed of his treasure
 * device. setConfData() receives the combatant, and isTargetSvt() compares with the one held in
 * bsvtData. Opening, closing and the back key come from BattleWindowComponent. Members held by Ptr
 * are those that a layout may lack, so test them before use.
 */
#pragma once
// A combatant's details: attack, treasure device, and on two tabs his equipment and cards, or all that lasts on him.
// The tab that was open last opens again, also in the next battle.
//
// An enemy's window has fewer parts; what a layout leaves out isn't filled.
#include "game/battle/battle_servant_data.h"
#include "game/stage/windows/battle_window_component.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
}
namespace game {
class BattleCommandComponent;
class BattleServantBuffIconComponent;
class CommandCodeSkillInfo;
class ServantClassIconComponent;
class SkillIconComponent;
class UICommonButton;

class BattleBuffListObjectComponent : public BaseMonoBehaviour { // one thing that lasts
public:
    Wired<BattleServantBuffIconComponent> buffIcon;
    Wired<Label> nameLabel, confLabel, atTurnLabel, atCountLabel;
    void setData(In<BattleBuffData::ShowBuffData> buffData);
    COMPONENT(BattleBuffListObjectComponent)
};

class BattleViewBufflistComponent : public BaseMonoBehaviour {
public:
    Wired<GameObject> listRoot;
    Template<BattleBuffListObjectComponent> buffObject;
    Ptr<Label> nothingLabel, nameLabel;
    Ptr<ServantClassIconComponent> servantClassIconComponent;
    float height = 74;
    void setBuffList(const BattleBuffData::Icons& buffList);
    void setClassIcon(BattleServantData& data);
    void setHide();
    void setShow();
    COMPONENT(BattleViewBufflistComponent)

private:
    std::vector<Ptr<GameObject>> objList;
};

class BattleBuffConfWindowComponent : public BattleWindowComponent { // one of them, in words
public:
    Wired<BattleServantBuffIconComponent> buffIcon;
    Wired<Label> nameLabel, detailLabel;
    void setData(int32_t buffId);
    // Compares the id alone, not whether the window is showing. Before an id is set buffId_ is -1,
    // so asking about -1 gives true.
    bool checkBuffId(int32_t buffId) const { return buffId_ == buffId; }
    // The base's setClose() doesn't go through Close(), nor the other way round, so whatever has
    // to happen on both ways needs both overrides.
    void Close(EndCall call = {}) override;
    void setClose() override;
    COMPONENT(BattleBuffConfWindowComponent)

private:
    int32_t buffId_ = -1; // none
};

class BattleServantNPSpeedChangeComponent : public BaseMonoBehaviour { // how fast his treasure device is shown
public:
    WiredList<UICommonButton> npSpeedButtonArray{3}; // as the battle, as it is, twice
    WiredList<Sprite> npSpeedButtonSpriteArray{3};
    WiredList<Label> npSpeedLabelArray{3};
    Wired<Label> explanationLabel, supportServantLabel;
    void SetData(In<BattleServantData> servant);
    static int32_t GetSelectedButtonIndex(int32_t commonFlag);
    // The number is the place in the three arrays above, whose entries must therefore keep the
    // same order: 0 as the battle, 1 as it is, 2 twice.
    void OnClickFree() { OnClickButton(0); }
    void OnClickActual() { OnClickButton(1); }
    void OnClickTwice() { OnClickButton(2); }
    COMPONENT(BattleServantNPSpeedChangeComponent)

private:
    void OnClickButton(int32_t index);
    void SetButton();
    Ref<BattleServantData> battleServantData;
    bool isSupport = false;
};

class BattleServantConfConponent : public BattleWindowComponent {
public:
    enum class TAB : int32_t { ABILLITY, STATE };
    using CloseButtonCallBack = std::function<void()>;
    // The last tab is remembered under this key from battle to battle. With another string, what
    // was remembered under this one would no longer be found.
    static constexpr const char* SAVEKEY_BATTLE_SERVANT_DETAIL_TAB = "BattleServantDetailTab";
    Wired<Label> atklabel, shortNameLabel, npdetail, nplevel, maxNp;
    Ptr<BattleCommandComponent> commandCard;
    Ptr<TextureWidget> facetex; // in its place, of whoever has no treasure device
    Ptr<SkillIconComponent> equipSkillSprite;
    Ptr<Label> equipSkillNameLabel, equipSkillConfLabel, havenotTdLabel, lockedTdLabel, NoCommandCodeLabel,
        NoEquipLabel;
    Wired<BattleViewBufflistComponent> buffListView;
    Ptr<GameObject> npRoot, BattleServantAbilityObj, BattleServantStateObj, CommandCodeListParent;
    Ptr<Sprite> AbillityBtn, StateBtn;
    WiredList<BattleCommandComponent> CommandCardList{0};
    Template<CommandCodeSkillInfo> CommandCodeInfoPrefab;
    Ptr<BattleServantNPSpeedChangeComponent> npSpeedChange;

    void Initialize();
    // Holds one callback, so a second call replaces the first. It is separate from the EndCall of
    // Open(), which waits for the animation.
    void setCallBackPushClose(CloseButtonCallBack callback) { callback_close = std::move(callback); }
    void setConfData(In<BattleServantData> inbsvtData, bool isShowBuffIcon);
    // Compares ids, not objects, and is false while no combatant is held; the test of bsvtData has
    // to come first.
    bool isTargetSvt(int32_t uniqueId) const { return bsvtData && bsvtData->uniqueId == uniqueId; }
    void Open(EndCall call = {}) override;
    void OnClickClose();
    void OnClickServantAbility();
    void OnClickServantState();
    // BattleWindowComponent::enable() looks for a child of this name when no button was set, and
    // registers it for the back key. The layout's name and this string must match.
    std::string closeBtnPath() const override { return "close"; }
    COMPONENT(BattleServantConfConponent)

private:
    void setTreasureDevice(bool isShowBuffIcon);
    void setEquipList();
    void SetCommandCard();
    void SetCommandCodeSkillList();
    void choose(TAB tab);
    static TAB lastTab();
    Ref<BattleServantData> bsvtData;
    CloseButtonCallBack callback_close;
    std::vector<Ptr<CommandCodeSkillInfo>> codeRows;
};
}
