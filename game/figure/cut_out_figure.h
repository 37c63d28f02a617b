#pragma once
// A figure cut from one picture, whose parts hang on bones: the people and beasts of the battlefield.
//
//     chr like=Battle/Figure                        the bones and what they can do
//       body_level_1_2 CutOutFigure picture=parts cut=cut show=body
//
// `cut` is a text: first "unit" and how many pixels of the picture one unit is, then a line for each part:
//
//     body 12,0 210x300 -0.4,1.5 0.02 Head                     what shows it, place and size on the picture, its lower
//     body 0,320 90x400 -0.1,0 -0.01 Thigh Shin shade=0.8      left corner on the figure, how near, its bones; it may
//                                                              be darker, or enlarged with size=1.5
//
// A part with several bones bends where one ends and the next begins. Bones are meant in the pose in which the template
// stands. Copies share the mesh, and the figures of one object share a material, which is theirs alone.
#include "engine/view/renderer.h"
#include "game/assets/data_asset.h"

namespace game {
using namespace engine;

class CutOutFigure : public SkinnedMeshRenderer {
public:
    Ptr<Texture> picture;
    Ptr<DataAsset> cut;
    std::string show;

    void copied(const Component& original) override;
    void wake() override;
    // As wide as the material's "_xscale" says; one that knows "_PrevPosition" trails fading copies back to there.
    void shape(Triangles& out, const Camera& camera) override;
    COMPONENT(CutOutFigure)

private:
    void cutOut(); // makes the mesh, once for all copies
    void dress();  // finds the bones and the material
    std::vector<std::string> boneNames_;
};
}
