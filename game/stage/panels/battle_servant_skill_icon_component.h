#pragma once
// A skill as an icon to tap: its picture, the turns until it is ready, why its owner can't use it, and how it rose.
//
// Who has lost both his skills and his senses sees the two marks take turns. A tap goes to the panel that the icon lies
// on.
#include "game/battle/battle_skill_info_data.h"
#include "game/common/base_mono_behaviour.h"

namespace engine {
class Label;
class Sprite;
}
namespace game {
class CommonEffectComponent;

class BattleServantSkillIConComponent : public BaseMonoBehaviour {
public:
    enum class SHOW_TYPE : int32_t { NONE, NOMAL, NOTOUCH }; // the last one is only looked at
    SHOW_TYPE showType = SHOW_TYPE::NOMAL;
    Wired<Sprite> skillIcon;
    Wired<Label> turnNoLabel;
    Ptr<GameObject> root, turnNoLabelBase, flashIcon, rankupRoot;
    Ptr<Sprite> noActSprite; // sealed, or stunned
    float changeTimeSealSprite = 3;

    // Turns are half turns, as buffs count them; below 0: without an end.
    void SetSkillInfo(In<BattleSkillInfoData> skill, bool isActSkill, int32_t sealSkillTurn, int32_t noActTurn);
    void setNoSkill(int32_t val); // 0: hidden, -1: no taps
    void setflashFlg(bool flg);   // it may say that it is ready
    void setCollider(bool flg);
    void showChageEffect(); // its charge has just completed
    void procFlash();
    bool UpdateSkillRankUpEffect(); // true: it began or ended
    bool showsRankUp() const { return bool(rankupEffect); }
    void RemoveEffectClearRankUpBuff();

    void OnClickIcon();
    void OnLongTapIcon();
    void wake() override;
    COMPONENT(BattleServantSkillIConComponent)

private:
    Ref<BattleSkillInfoData> skillInfo;
    void updateFlashSkill();
    void changeTurnCount(int32_t turn);
    void setTurnLabel(int32_t turn);
    void showMark(bool isStun);
    Task takeTurns();
    BattleRankUpSkillInfoData::RankUpState GetRankUpState() const;
    void click(bool isLong);
    bool flashFlg = false, isStunShown_ = false;
    uint32_t takingTurns_ = 0; // the task
    int32_t tweenNoActTurn = 0, tweenNoSkillTurn = 0;
    Ptr<CommonEffectComponent> rankupEffect;
};
}
