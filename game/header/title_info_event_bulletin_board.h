#pragma once
// News of an event that run through a window in the header, in an order by chance that never repeats one at once.
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/sprite.h"
#include "game/common/base_mono_behaviour.h"

namespace game {
class TitleInfoEventBulletinBoardComponent : public BaseMonoBehaviour {
public:
    enum class DispType : int32_t { TERMINAL, EVENT };
    Vec3 TerminalLocalPos{}, EventLocalPos{};
    float messageScrollSpeed = 5, spaceBetweenMessages = 85; // units a second, units
    Wired<Panel> scrollerPanel;                              // clips the lines
    Wired<Label> baseLabel;                                  // copied for each line
    Wired<Sprite> baseIcon, bulletinBg, bulletinTitle;
    std::string baseIconName, bulletinBgName, bulletinTitleName;

    void Init(DispType type);
    void SetUp(const List<std::string>& messages);
    size_t lineCount() const { return labels.size(); }
    void update() override;
    COMPONENT(TitleInfoEventBulletinBoardComponent)

private:
    void addLine(float x);
    size_t nextMessage();
    void shuffle(size_t from);
    std::vector<std::string> messages;
    std::vector<Ptr<Label>> labels; // the leftmost first
    std::vector<size_t> randomQue;  // the first is the one shown last
    float left = 0, right = 0;
};
}
