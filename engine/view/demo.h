#pragma once
// A screen that shows what the view can do: a list of a thousand companions with few cells, a question over it. It is
// there to be looked at and to be measured; its layout is DemoScene.
#include "engine/view/label.h"
#include "engine/view/panel.h"
#include "engine/view/scroll_view.h"
#include "engine/view/sprite.h"

namespace engine {
struct DemoCompanion {
    std::string name;
    int32_t portrait, kind, stars, level, life, attack;
};

// A companion's picture in its frame.
class DemoFace : public Component {
public:
    Wired<Sprite> tile, portrait, frame;
    void show(const DemoCompanion& companion);
    COMPONENT(DemoFace)
};

class DemoCell : public Component {
public:
    Wired<DemoFace> face;
    Wired<Sprite> kindIcon;
    WiredList<Sprite> star{5};
    Wired<Label> nameLabel, levelLabel, lifeLabel, attackLabel;
    int32_t row = -1;
    void show(int32_t row, const DemoCompanion& companion);
    void OnClickTrain();
    COMPONENT(DemoCell)
};

// Shows any number of rows with a few cells: one that leaves at an end is filled anew at the other. The first and the
// last row always have theirs, so that the scroll view knows how long the list is.
class DemoList : public Component {
public:
    Ptr<ScrollView> scrollView;
    Template<DemoCell> cell;
    float pitch = 86;
    int32_t rows = 1000, filled = 0; // filled: how often a cell got another row
    std::vector<DemoCompanion> companions;

    void start() override;
    void lateUpdate() override;
    COMPONENT(DemoList)

private:
    DemoCell& cellFor(int32_t row);
    std::vector<Ptr<DemoCell>> cells_;
    Vec3 shownAt_{NAN};
    bool isNew_ = true;
};

class DemoRoot : public Component {
public:
    static constexpr bool onePerScene = true;
    Wired<DemoList> list;
    Wired<GameObject> question;
    Wired<DemoFace> askedFace;
    Wired<Label> questionLabel;
    bool asksAtStart = true;

    void ask(int32_t row);
    void OnClickCancel();
    void OnClickDecide();
    void start() override;
    void update() override;
    COMPONENT(DemoRoot)

private:
    float opened_ = 0;
};

// Turns and breathes without end.
class DemoTwinkle : public Component {
public:
    static constexpr bool plainPart = true;
    float speed = 1, from = 0.3f, to = 1;
    void update() override;
    COMPONENT(DemoTwinkle)
};
}
