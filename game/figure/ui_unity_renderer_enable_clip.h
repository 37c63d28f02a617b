#pragma once
// Lets a mesh or particles on the same object lie among the widgets of their panel, and be cut by it like them. It is a
// widget without a look of its own, whose place in the picture the renderer takes.
//
// The renderer gets copies of its materials; those that it shares with others stay as they are.
#include "engine/view/panel.h"
#include "engine/view/renderer.h"

namespace game {
using namespace engine;

class UIUnityRendererEnableClip : public Widget {
public:
    int32_t renderQueue = -1; // the one taken over last
    Renderer* cachedRenderer() const;
    Material* material() const override;   // the first copy; nothing without a renderer that has materials
    void material(Ptr<Material> material); // these two always fail: the renderer has them
    Shader* shader() const;
    void shader(Ptr<Shader> shader);
    void fill(Geometry& g) override;
    void start() override;
    void destroyed() override;
    COMPONENT(UIUnityRendererEnableClip)

private:
    void makeCopies() const;
    void beforeDraw();
    void followClipping(const Panel* panel);
    mutable Ptr<Renderer> mRenderer;
    mutable std::vector<Ptr<Material>> mMats;
    Panel::Clipping currentClipping = Panel::Clipping::None;
};
}
