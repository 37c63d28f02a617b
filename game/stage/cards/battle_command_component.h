#pragma once
// One command card: the art of its type, who strikes, his buffs, and the marks that say why it can't be chosen.
//
// The battle's hand, the windows that explain cards and the screens that equip them show the same view. On its object
// lie two more components: CardMarkers, for what is added to a card, and CardEffects, for what it does when it is
// chosen and played. A card without data is hidden.
#include "game/battle/battle_command_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
class TextureWidget;
class Widget;
}
namespace game {
class BattlePerformance;
class BattleServantBuffIconComponent;
class CardEffects;
class CardMarkers;

struct CardLooks {
    bool isFresh = false;  // it was dealt anew
    bool isAttack = false; // it is being played: stars and buffs stay as they are
    bool isShowBuffIcon = true;
    bool isTDTypeChangeWindow = false; // offered as one of a device's types: nothing bars it
};

class BattleCommandComponent : public BaseMonoBehaviour {
public:
    static constexpr const char *SEALED_CARDTYPE_ICON_ARTS = "icon_cardsealed_arts",
                                *SEALED_CARDTYPE_ICON_BUSTER = "icon_cardsealed_buster",
                                *SEALED_CARDTYPE_ICON_QUICK = "icon_cardsealed_quick";
    Wired<GameObject> objectRoot; // of arrows and effects
    Wired<Widget> nomalwidget;    // fades the whole card
    Wired<Sprite> bg, icon, text, friendIcon;
    Wired<TextureWidget> facetex, nobletex;
    Ptr<Sprite> sealedSprite, unusableNpSprite, donotactSprite, dontuseSprite, donotsleepSprite, donotActTypeSprite,
        donotActWithTypeSp;
    Ptr<Label> displayRemainingTurn, svtId_label;
    Ptr<GameObject> buffRoot;
    WiredList<BattleServantBuffIconComponent> buffIconList{0};

    void Initialize();
    void setTarget(GameObject* receiver) { target = receiver; } // hears "touchCommandCard" and "LongPress"
    void setPerf(BattlePerformance* director) { perf = director; }
    void SetIsInBattle(bool value) { isInBattle_ = value; }
    void setData(In<BattleCommandData> indata, In<BattleServantData> insvtData, CardLooks looks = {});
    void setData(In<BattleServantData> svtData, int32_t index);    // that servant's card, to be looked at
    void setAttackCommandData(const BattleCommandComponent& comp); // the same card, as it is played
    void updateView(CardLooks looks);
    void setBuffIconList(In<BattleBuffData> buffData);
    void transformSvtFace(BattleServantData& svtData);
    void setDepth(int32_t basedepth);
    void setShader(const std::string& shaderName);
    void SetDonotSleepSprite();
    void setTouchFlg(bool flg);

    const Ref<BattleCommandData>& getcommandData() const { return data_; }
    const Ref<BattleServantData>& owner() const { return svtData_; }
    BattlePerformance* director() const { return perf; }
    int32_t getMarkIndex() const { return data_ ? data_->markindex : -1; }
    bool checkMark(int32_t mark) const { return data_ && data_->markindex == mark; }
    bool isTreasureDvc() const { return data_ && data_->isTreasureDvc(); }
    int32_t getUniqueID() const { return data_ ? data_->uniqueId : -1; }
    bool isInBattle() const { return isInBattle_; }
    int32_t depth() const { return basedepth_; }
    bool isSelect() const { return selectflg; }
    void setSelect(bool flg) { selectflg = flg; }
    // Why it can't be chosen.
    bool isSealed() const { return isSealed_; }
    bool isDontAction() const { return isDontAction_; }
    bool isDontActionWithType() const { return isDontActionWithType_; }

    CardMarkers& markers() const;
    CardEffects& effects() const;

    void OnClickEvent();
    void OnLongPressEvent();
    void wake() override;
    COMPONENT(BattleCommandComponent)

private:
    void drawArt();
    void drawFace();
    void drawBars(const CardLooks& looks); // what keeps it from being chosen
    void tell(const char* operation);
    Ref<BattleCommandData> data_;
    Ref<BattleServantData> svtData_;
    Ptr<GameObject> target;
    Ptr<BattlePerformance> perf;
    int32_t basedepth_ = 0;
    bool isSealed_ = false, isDontAction_ = false, isDontActionWithType_ = false;
    bool isInBattle_ = false, selectflg = false;
};
}
