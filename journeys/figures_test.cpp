// The pictures of people in the sample world: all kinds of figures and cards, loaded from the data server and shown.
#include "engine/scene/layout.h"
#include "engine/view/panel.h"
#include "game/assets/atlas_manager.h"
#include "game/figure/chara_graph_texture.h"
#include "game/figure/flat_figure.h"
#include "game/figure/stand_figure_m.h"
#include "journeys/journey.h"

namespace journeys {
using namespace game;

// Six parts of one page load their pictures in their own time and report to one shared counter;
// the page is shown once all have answered.
TEST_F(Journey, FiguresAndCards) {
    enterHub();
    auto& page = buildTree(readLayout(R"(page UIRoot
  front Panel depth=400
    back Sprite 2000x1200 spriteName=white00 colour=#39406a
    figure UIStandFigureM -300,288
    card UICharaGraphTexture -80,60 230x394
    equip like=CharaGraph/Equip 130,60 scale=0.45
    code like=CharaGraph/Command 370,60 scale=0.45
    masterFace UIMasterFaceTexture -90,-210
    narrow UINarrowFigureTexture 60,-210 scale=0.4
)",
                                      "page"),
                           "page");
    world().addRoot(&page);
    int32_t shown = 0;
    // Holds the local counter by reference, so every callback has to come before the test returns;
    // the wait for six sees to that.
    auto count = [&] { ++shown; };
    // T can't be deduced from the defaulted pointer, so callers spell out operator(). The name
    // must stand in the layout and carry a T, as both lookups are dereferenced unchecked.
    auto part = [&]<class T>(const char* name, T*&& = nullptr) -> T& { return *page.find(name)->get<T>(); };
    bool hasAtlas = false;
    AtlasManager::LoadCharaGraphOptionAtlas([&] { hasAtlas = true; });
    runUntil([&] { return hasAtlas; }, "the cards' frames");
    part.operator()<UIStandFigureM>("figure").SetCharacter(100100, 0, Face::Type::CRY, count);
    part.operator()<UICharaGraphTexture>("card").SetCharacter(100100, 1, 0, true, count);
    part.operator()<UICharaGraphTexture>("equip").SetCharacter(9400010, 0, 0, true, count);
    part.operator()<UICharaGraphTexture>("code").SetCommand(8400010, count);
    part.operator()<UIMasterFaceTexture>("masterFace").SetCharacter(UIMasterFaceRender::STATUS, 1, 1, count);
    part.operator()<UINarrowFigureTexture>("narrow").SetCharacter(100100, 1, count);
    // One for each call above that was handed count: a seventh picture needs a 7 here, or the wait
    // may end before the last has loaded.
    runUntil([&] { return shown == 6; }, "six pictures");
    // The three card textures are switched on only after their pictures have come.
    page.find("card")->get<UICharaGraphTexture>()->SetActive(true);
    page.find("equip")->get<UICharaGraphTexture>()->SetActive(true);
    page.find("code")->get<UICharaGraphTexture>()->SetActive(true);
    show("figures");
}
}
