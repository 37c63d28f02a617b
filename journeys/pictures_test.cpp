// What the player sees of people and cards, with the sample world's own pictures.
#include "engine/view/panel.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/chara_graph_manager.h"
#include "game/assets/design_card_manager.h"
#include "game/assets/master_figure_managers.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/kinds/gender.h"
#include "game/figure/chara_graph_texture.h"
#include "game/figure/flat_figure.h"
#include "game/figure/stand_figure_m.h"
#include "game/userdata/user_servant.h"
#include "journeys/journey.h"

using namespace game;
namespace journeys {

// Puts pictures from different managers on one board laid over the hub, waits until all have
// arrived and shows them together. Each is asked for at its own spot and reports through a
// callback, since loading may go on while the test waits in runUntil. The rendered figure takes
// two steps: its sheet must be there before Render can draw from it, and only the finished texture
// goes on the board.
TEST_F(Journey, CardsAndFiguresAreShown) {
    enterHub();
    auto& board = world().addRoot(new GameObject("Board"));
    board.add<Panel>().depth(900);
    // The backdrop has depth 1000 and the pictures 1001, which keeps them in front of it.
    auto& back = board.addChild("back").add<Sprite>();
    back.spriteName("black00");
    back.gameObject().layerOfAll(0);
    back.width(1024), back.height(576), back.depth(1000);
    int32_t shown = 0;
    // The callbacks hold shown by reference and may come late, so it must live until the last wait
    // is over.
    auto count = [&] { ++shown; };
    auto place = [&](const std::string& name, float x, float y, float scale) -> GameObject* {
        auto& spot = board.addChild(name);
        spot.localPosition({x, y, 0});
        spot.localScale({scale, scale, 1});
        return &spot;
    };
    CharaGraphManager::CreateTexturePrefab(place("card", -400, 120, 0.28f), 100100, 0, 0, true, 1001, count);
    CharaGraphManager::CreateTexturePrefab(place("equipment", -240, 120, 0.28f), 9400010, 0, 0, true, 1001, count);
    CharaGraphManager::CreateCommandTexturePrefab(place("code", -80, 120, 0.28f), 8400010, 1001, count);
    MasterFullFigureManager::CreatePrefab(place("full", 80, 280, 0.28f), UIMasterFullFigureRender::USER_SELECT,
                                          Gender::Type::FEMALE, 0, 1001, count);
    MasterFigureManagerOld::CreatePrefab(place("master", 240, 280, 0.28f), UIMasterFigureRenderOld::FULL,
                                         Gender::Type::MALE, 1, 1001, count);
    MasterFaceManager::CreatePrefab(place("face", 420, 120, 1), UIMasterFaceRender::STATUS, Gender::Type::FEMALE, 1,
                                    1001, count);
    StandFigureManager::CreateMeshPrefab(place("figure", -300, -160, 0.35f), 101100, 1, Face::Type::PLEASURE, 0, count);
    auto& design = place("design", 0, -150, 1)->add<TextureWidget>();
    design.width(120), design.height(205), design.depth(1001);
    DesignCardManager::Instance()->SetupDesignCard(2, 5, &design, count);
    RenderTexture* picture = nullptr;
    std::vector<Ptr<Texture>> sheet;
    StandFigureManager::LoadAsset(100500, 2, [&](auto& entry) { sheet = {entry->template GetObject<Texture>()}; });
    runUntil([&] { return !sheet.empty(); }, "the figure's sheet");
    StandFigureManager::Render(100500, 2, Face::Type::NORMAL, sheet, [&](auto texture) { picture = texture; });
    // Eight calls above were given count: card, equipment, code, full, master, face, figure and
    // design. The drawn figure isn't among them and is awaited through picture. The comparison is
    // exact, so one more loader with count needs a nine here.
    runUntil([&] { return shown == 8 && picture; }, "all pictures");
    auto& drawn = place("drawn", 250, -150, 1)->add<TextureWidget>();
    drawn.width(250), drawn.height(250), drawn.depth(1001);
    drawn.mainTexture(picture);
    show("pictures");
}
}
