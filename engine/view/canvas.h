#pragma once
// The way from the scenes to the picture: walks every shown object, puts what is seen in order, and fills the vertices.
//
// Every frame does this anew, so a changed depth, place, alpha or text shows in the same frame and nothing can be
// stale. Only the list of shown objects is kept, until one comes, goes or changes places.
#include "engine/view/affine.h"
#include "engine/view/graphics.h"

namespace engine {
class Camera;
class Collider;
class Panel;
class Renderer;
class Widget;

// Where something lies: larger ones lie in front, and are touched first.
struct DrawOrder {
    uint64_t panel = 0;    // sorting order and depth of its panel
    uint64_t widget = 0;   // the panel's place in the tree, then the widget's depth
    uint32_t nearness = 0; // of shapes: to the camera
    uint32_t place = 0;    // in the tree
    auto operator<=>(const DrawOrder&) const = default;
};

class Canvas {
public:
    static Canvas& shared();

    void draw();               // a frame: everything that the cameras see
    void drawNow(Camera& one); // a single camera, into its target
    void fill();               // as much of draw() as needs no window
    void order();              // as much of fill() as tells each widget its place in the picture

    struct Hit {
        Collider* collider;
        DrawOrder order;
        float distance;
    };
    // What lies under a point of the screen, in pixels from the lower left corner: the first is the one in front.
    // Good until the next call.
    const std::vector<Hit>& hits(const Camera& camera, Vec2 pixels);

    size_t widgetCount() const { return items_.size(); }
    const Picture& picture() const { return picture_; }

private:
    enum class What : uint8_t { Widget, Renderer, Collider };
    struct Item {
        DrawOrder order;
        Component* part;
        Affine world;
        float alpha;
        int32_t clip, layer;
        What what;
        bool isOnWidget; // a shape that lies right in front of the widget on its object
    };
    struct Seen { // by the present camera
        DrawOrder order;
        uint32_t item;
    };
    struct Clip { // a panel's region, cut by those of the panels around it
        const Panel* panel;
        Affine toPanel;
        Vec2 center, half, soft;
        bool isMask;
        int32_t outer;
        Vec2 worldMin, worldMax; // around it, when seen from the front
    };
    struct Around { // what the objects above have to say
        float alpha = 1;
        int32_t clip = -1;
        uint64_t panel, widget;
        int32_t depth = INT32_MAX; // of the nearest widget in the same panel
    };
    // A shown object on which, or below which, something is seen or touched. The list is good until the tree changes:
    // hidden objects, and what only calculates, cost a frame nothing.
    struct Node {
        GameObject* object;
        Widget* main;                  // its first widget; others lie with it
        uint32_t end;                  // behind all below it
        uint32_t firstPart, partCount; // texts come last: they lie in front of pictures
        uint8_t kinds;                 // of its parts
    };
    struct Part {
        Component* component;
        uint8_t kind;
    };
    void list(GameObject& o);
    std::span<const Part> partsOf(const Node& node) const { return {parts_.data() + node.firstPart, node.partCount}; }
    void walk(const Node& node, const Affine& parent, Around around);
    void gather(bool forTouch);
    void openPanel(Panel& panel, const Affine& world, Around& around);
    Item& addItem(What what, Component& part, const GameObject& o, const Affine& world, const Around& around,
                  int32_t depth);
    bool addWidgets(const Node& node, const Affine& world, Around& around);
    void addRenderers(const Node& node, const Affine& world, const Around& around);
    void addColliders(const Node& node, const Affine& world, const Around& around, size_t first);
    bool isOutside(const Widget& widget, const Affine& world, int32_t clip) const;
    void addPass(Camera& camera);
    CameraPass beginPass(Camera& camera, const Matrix& toCamera);
    void sortSeen(const Camera& camera, const Matrix& toCamera); // from the back to the front
    void placeAsked();
    void addOverlay();
    void addGeometry(const Affine& world, int32_t clip, Texture* texture, Material* material);
    void addWidget(Item& item, const CameraPass& pass, float pixelsPerUnit);
    void addRenderer(Item& item, Camera& camera);
    void startCall(Texture* texture, Material* material, int32_t object = -1, uint32_t mask = 0);
    void addQuad(const Vertex* corners, int32_t clip);
    void cut(const Vertex* polygon, size_t count, int32_t clip);
    void addPolygon(const Vertex* polygon, size_t count);

    std::vector<Node> nodes_;
    std::vector<Part> parts_;
    uint32_t listedVersion_ = 0; // of the tree
    std::vector<Item> items_;
    std::vector<Hit> hits_;
    std::vector<Camera*> cameras_;
    std::vector<Seen> sorted_;
    std::vector<std::pair<int32_t, uint32_t>> asking_; // render queue and item
    std::vector<Clip> clips_;
    Picture picture_;
    Geometry geometry_;
    uint32_t panels_ = 0;
    bool isForTouch_ = false;
    std::vector<Ptr<Material>> maskMaterials_;
};
}
