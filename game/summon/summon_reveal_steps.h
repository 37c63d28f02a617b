#pragma once
// A reveal that is told by its own state machine. Whoever makes the downloaded "SummonEffect2Prefab" may give it a
// graph that declares countMax; it then calls these operations, in this order:
//
//     int countMax, int countIndex, text CardNodeName = card, text UpAnimationName …
//     Begin: InitSummonEffect; INIT_DONE > Card
//     Card:  UpdateCardTexture; SETUP_DONE > Turn           one card after the other, by countIndex
//     Turn:  SetUpAnimation; FadeIn; play UpAnimationName … until countIndex reaches countMax
//     End:   endAnimation                                   which raises END_FADE before the black screen
//
// Nothing of it can keep the player there: a graph that asks for nothing any more is over.
#include "engine/scene/graph.h"
#include "game/summon/summon_effect_component.h"

namespace game {
class SummonRevealSteps : public BaseMonoBehaviour {
public:
    static SummonRevealSteps* of(SummonEffectComponent& show); // nothing when no graph of its own leads through it
    void begin();

    void InitSummonEffect();  // publishes countMax and IsNoSkip, fetches all cards, raises INIT_DONE
    void UpdateCardParam();   // publishes the values of the card at countIndex
    void UpdateCardTexture(); // and gets it ready: its picture, its designs and Rank; raises SETUP_DONE
    void SetUpAnimation();    // from Rank to UpAnimationName
    void StopUpAnimation();   // a skip
    void FadeIn();
    void endAnimation();
    void ReleasePrevAsset();
    int32_t GetGachaId() const;
    void update() override;
    COMPONENT(SummonRevealSteps)

private:
    Task fetchCards();
    Task fetchDesigns(size_t number);
    Task end();
    GameObject* node(std::string_view variable);
    size_t number(); // of the card that is shown
    Ptr<SummonEffectComponent> show;
    Ptr<StateMachine> graph;
    std::vector<std::string> upAnimationNameList;
    double lastStep = 0; // when the graph last asked for something
    bool isOver = true;
};
}
