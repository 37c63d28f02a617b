#pragma once
// A place on the map of a war: its picture, its name and how many quests wait there. A tap chooses it.
//
// It shows what its node in the quest tree says, anew whenever one of the setters was called. The steps after a battle
// change its look first and the node at their end.
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/common/ui/notice_number_component.h"
#include "game/hub/map_parts.h"
#include "game/quest/map_control.h"
#include <functional>

namespace engine {
class Camera;
}
namespace game {
class SrcSpotBasePrefab : public BaseMonoBehaviour {
public:
    using Node = MapControl::SpotInfo;
    using TouchType = Node::TouchType;
    // The last four show a change of its look and then go back to MAP_MAIN.
    enum class STATE : int32_t { NONE, MAP_MAIN, QAA_HIDE, QAA_GRAY, QAA_DISP, QAA_CHANGE, SIZEOF };
    static constexpr float WHITE = 1, GRAY = 0.5f; // contrasts
    static constexpr float DEFAULT_INNER_CONTENTS_OFS_Y = -32, DEFAULT_NEXT_POS_Y = 100;
    static constexpr int32_t SPOT_NAME_BG_W_OFS = 50, SPOT_NAME_BG_W_MIN = 40;
    static constexpr float SPOT_LOOP_ICON_X_OFFSET = -26, SPOT_LOOP_ICON_Y_OFFSET = -15;
    static constexpr double CLICK_DISABLE_INTERVAL_TIME = 0.3; // seconds between two taps, on any places
    static constexpr const char *SPOT_PLAYER_NAME = "Spot_Player", *SPOT_EFFECT_NAME = "MapSpotEffect_{0}";

    static std::string GetGobjName(int32_t id); // "Spot_05"
    // How a place looks; also drawn large over the map.
    static void SetSpotUI(const MapAtlases& atlases, Sprite* sprite, const Ref<SpotEntity>& spotEnt);
    static void SetSpotUIWithOffsetY(const MapAtlases& atlases, Sprite* sprite, const Ref<SpotEntity>& spotEnt,
                                     float innerOfsY);
    static void SetSpotNameUI(const MapAtlases& atlases, Sprite* plate, Label* label, const std::string& name);

    // ---- what the map tells it
    void mfSetCommopn(GameObject* rootObject); // hears of taps: smfSpotBtn_Click(place)
    void mfSetSpotID(int32_t id);
    int32_t mfGetSpotID() const { return miSpotID ? miSpotID : mMapCtrl_SpotInfo ? mMapCtrl_SpotInfo->spotId : 0; }
    void mfSetQuestCount(int32_t count);
    void SetFreeQuestCount(int32_t count);
    void mfSetAtlas(const MapAtlases& list);
    const MapAtlases& GetAtlases() const { return atlases; }
    void mfSetSpotName(const std::string& name, int32_t ofsX, int32_t ofsY);
    const std::string& mfGetSpotName() const { return mSpotNameStr; }
    void mfSetPositions(int32_t qOfsX, int32_t qOfsY, int32_t nOfsX, int32_t nOfsY); // of the number and the marker
    void SetMapCtrl_SpotInfo(Ref<Node> node) { mMapCtrl_SpotInfo = std::move(node); }
    const Ref<Node>& GetMapCtrl_SpotInfo() const { return mMapCtrl_SpotInfo; }
    void SetContrast(float value);
    float GetContrast() const { return mcSpotSprite->colour().r; }
    void SetTouchType(TouchType type);
    void SetTouchType(); // as the node says
    void SetBtnColliderEnable(bool enable);
    bool IsBtnColliderEnable() const;
    void SetUISacleSameCamera(Camera* camera); // its name stays equally large on the screen
    void SetSpotUIwithImgId(int32_t imgId);    // another picture, until it is drawn anew
    int32_t SpriteHeight() const { return mcSpotSprite->isEnabled() ? mcSpotSprite->height() : 0; }
    void UpdateDisp(bool isForce);

    // ---- taps
    void cbfBtn_Click() { SelectSpot(true); }
    void SelectSpot(bool isPlaySe);

    // ---- changes of its look
    int32_t spotChangeImgId = 0; // what QAA_CHANGE turns its picture into
    void SetState(STATE state, Callback endAct);
    STATE GetState() const { return mState; }
    void StateQaaEnd();
    void SetQaaScaleAnim(bool isDisp, float time = QAA_TIME);
    void SetQaaScaleAnimQuick(bool isDisp) { SetQaaScaleAnim(isDisp, 0); }
    void AtScaleAnimEnd();
    void SetQaaColorAnim(bool isActive, float time = QAA_TIME);
    void SetQaaColorAnimQuick(bool isActive) { SetQaaColorAnim(isActive, 0); }
    void DestroyEffect();

    GameObject& build() override;
    void wake() override { SetState(STATE::MAP_MAIN, {}); }
    void update() override;
    void disable() override { DestroyEffect(); }

    Wired<Sprite> mcSpotSprite, mcSpotNextSp;
    Wired<Label> mSpotNameLabel; // on its plate, which has a holder
    Template<NoticeNumberComponent> mNoticeNumberPrefab;
    Ptr<GameObject> loopIcon, mQaaDispEffObj;
    Ptr<Label> loopLastTime;
    COMPONENT(SrcSpotBasePrefab)

private:
    static constexpr float QAA_TIME = 0.5f;
    static void drawSpot(const MapAtlases& atlases, Sprite* sprite, const Ref<SpotEntity>& spotEnt, int32_t imageId,
                         float innerOfsY);
    void takeTouchesWhereSeen();
    Ref<SpotEntity> row() const { return mMapCtrl_SpotInfo ? mMapCtrl_SpotInfo->GetMine() : nullptr; }
    NoticeNumberComponent& badge();
    void updateName(const Ref<SpotEntity>& spotEnt);
    void beginChange(STATE state);
    void scaleThen(bool isDisp, Callback next);

    MapAtlases atlases;
    Ref<Node> mMapCtrl_SpotInfo;
    Ptr<GameObject> mcRootGobjP, mParticleSystemObj;
    Ptr<NoticeNumberComponent> mNoticeNumber;
    std::string mSpotNameStr;
    int32_t miSpotID = 0, miQuestCount = 0, freeQuestCount = 0;
    float mSpotNameOfsX = 0, mSpotNameOfsY = DEFAULT_INNER_CONTENTS_OFS_Y;
    STATE mState = STATE::NONE;
    Callback mStateEndAct, mAfterScaleAnim;
    bool mtIsUpdate = false, mRequestDontUpdateDisp = false, mIsColliderOn = true;
    static inline double clickTime = 0;
};
}
