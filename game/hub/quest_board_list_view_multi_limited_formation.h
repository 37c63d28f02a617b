#pragma once
// Messages that take turns on a quest's board, fading in between. All boards change theirs in step.
#include "engine/scene/tween.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/masterdata/tables/quest/quest_phase_detail.h"

namespace game {
using namespace engine;

// Shows a text or picture as the table describes it; without one the widget is hidden, and this is false.
bool showBoardMessage(Label& label, const Ref<BoardInfo::TextInfo>& text);
bool showBoardMessage(Sprite& sprite, const Ref<BoardInfo::ImageInfo>& image);

class QuestBoardListViewMultiLimitedFormation : public AlphaTween {
public:
    void Init(Label& label, Sprite& sprite, const List<Ref<BoardInfo>>& list); // by priority, the lowest first
    void SetNext();
    void animate() override;
    COMPONENT(QuestBoardListViewMultiLimitedFormation)

private:
    Ptr<Label> label_;
    Ptr<engine::Sprite> sprite_;
    std::vector<Ref<BoardInfo>> InfoList;
    size_t CurrentIndex = 0;
    bool Forward = false, OldForward = false;
    static inline double InitTime = 0;
};
}
