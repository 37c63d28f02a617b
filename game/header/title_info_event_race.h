#pragma once
// A race between groups of players: who leads, and which round it is.
#include "engine/view/sprite.h"
#include "game/header/title_info_event_info.h"

namespace game {
class AssetData;

class TitleInfoEventRaceRankComponent : public TitleInfoEventInfoComponent {
public:
    static constexpr Vec3 RAIDBOSS_ANIM_ROOT_POS{0, 80, 0}; // from where it comes
    static constexpr float ANIM_DURATION_FRAME_IN = 0.3f;
    static constexpr int64_t DISP_RACE_SEC_TIME = 600;                    // seconds after the start until places show
    WiredList<Sprite> rankSpr{3}, carIcon{3}, carBackSpr{3}, goalIcon{3}; // one for each place
    Ptr<GameObject> notYet, tooLate;                                      // say why no places are shown
    Vec3 startPos{}, goalPos{};

    void Setup(int32_t eventId, int32_t termId);
    void FrameIn(std::function<void()> callback);
    void FrameOut();
    bool IsDispPossible() override { return true; }
    void UpdateDisp() override {}
    bool IsEventRaidBoss() override { return false; }
    COMPONENT(TitleInfoEventRaceRankComponent)

private:
    Vec3 originPos{};
};

class TitleInfoEventRaceRoundComponent : public TitleInfoEventInfoComponent {
public:
    Ptr<Sprite> baseWindow, mapNameSpr, roundNumSpr;
    Ptr<GameObject> effectAttachRoot;

    void Setup(int32_t eventId, int32_t warId, int32_t mapId, int32_t termId, Ref<AssetData> effects);
    void setHeaderImg(int32_t headerId);
    void setupNameChangeEffect(int32_t eventId, std::function<void()> callback); // shows the map's present name
    bool IsDispPossible() override { return true; }
    void UpdateDisp() override {}
    bool IsEventRaidBoss() override { return false; }
    COMPONENT(TitleInfoEventRaceRoundComponent)

private:
    int32_t nowHeaderId = -1;
    Ref<AssetData> effectAssetData;
};
}
