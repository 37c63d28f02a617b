#pragma once
// Lay out the children of their object: a grid in cells of one size, a table in rows as high as what is in them.
//
// They do it when they first run, when they are told to, and once at the end of the frame after repositionNow.
#include "engine/core/event_list.h"
#include "engine/view/bounds.h"
#include "engine/view/widget.h"

namespace engine {
enum class Sorting : int32_t { None, Alphabetic, Horizontal, Vertical, Custom };

class ArrangesChildren : public Component {
public:
    static constexpr bool plainPart = true;
    Sorting sorting = Sorting::None;
    bool hideInactive = true; // hidden children leave no gap
    bool keepWithinPanel = false;
    bool repositionNow = false; // at the end of this frame
    EventList onReposition;
    std::function<bool(const GameObject&, const GameObject&)> onCustomSort; // whether the first comes first

    void reposition();
    std::vector<GameObject*> childList() const; // in the order in which they are laid out
    void start() override { reposition(); }
    void lateUpdate() override;
    COMPONENT(ArrangesChildren)

protected:
    virtual void arrange(const std::vector<GameObject*>&) {}
    void move(GameObject& child, Vec3 to) const { child.localPosition({to.x, to.y, child.localPosition().z}); }
};

class Grid : public ArrangesChildren {
public:
    enum class Arrangement : int32_t { Horizontal, Vertical }; // fills rows, or columns
    Arrangement arrangement = Arrangement::Horizontal;
    int32_t maxPerLine = 0; // 0: all in one
    float cellWidth = 200, cellHeight = 200;
    Pivot pivot = Pivot::TopLeft; // which part of the whole lies on the object
    bool animateSmoothly = false;
    COMPONENT(Grid)

protected:
    void arrange(const std::vector<GameObject*>& children) override;
};

class Table : public ArrangesChildren {
public:
    enum class Direction : int32_t { Down, Up };
    int32_t columns = 0; // 0: all in one row
    Direction direction = Direction::Down;
    Pivot pivot = Pivot::TopLeft, cellAlignment = Pivot::TopLeft;
    Vec2 padding{};
    COMPONENT(Table)

protected:
    void arrange(const std::vector<GameObject*>& children) override;
};
}
