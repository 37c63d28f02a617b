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
void squeezeBoardMessage(Label& label, int32_t room); // into so wide a place, once it is written

class QuestBoardListViewMultiLimitedFormation : public AlphaTween {
public:
    // By priority, the lowest first. `room`: how wide a text may be.
    void Init(Label& label, Sprite& sprite, int32_t room, const List<Ref<BoardInfo>>& list);
    void SetNext();
    void animate() override;
    COMPONENT(QuestBoardListViewMultiLimitedFormation)

private:
    Ptr<Label> label_;
    Ptr<engine::Sprite> sprite_;
    int32_t room_ = 0;
    std::vector<Ref<BoardInfo>> InfoList;
    size_t CurrentIndex = 0;
    bool Forward = false, OldForward = false;
    static inline double InitTime = 0;
};
}
