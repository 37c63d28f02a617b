#pragma once
// What the reward of a mission brought: its pictures and a few lines.
#include "engine/view/grid.h"
#include "game/ui/common/question_dialog.h"

namespace game {
class ItemIconComponent;
struct EventRewardSetEntity;
struct GiftEntity;

class MissionRewardGetDialog : public QuestionDialog {
public:
    static constexpr float ICON_SCALE_SIZE = 0.85f, TYPE_SPRITE_POS_Y = -63;
    static constexpr int32_t NORMAL_FONT_SIZE = 30, SMALL_FONT_SIZE = 24; // with more than four line breaks

    Template<ItemIconComponent> itemIcon;
    Wired<Label> itemGetDetailLabel;
    Wired<Grid> itemIconGrid;

    void Open(const List<Ref<GiftEntity>>& gifts, const std::string& detail, CallbackFunc callback);
    void Open(const Ref<EventRewardSetEntity>& set, const std::string& detail, CallbackFunc callback);
    void Init() override;
    COMPONENT(MissionRewardGetDialog)

private:
    void write(const std::string& detail, size_t icons);
    ItemIconComponent& addIcon();
};
}
