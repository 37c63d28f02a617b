// What makes pictures of people and cards on demand, with those of the sample world.
#include "engine/view/panel.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/chara_graph_manager.h"
#include "game/assets/design_card_manager.h"
#include "game/assets/master_figure_managers.h"
#include "game/assets/stand_figure_back.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/kinds/gender.h"
#include "game/figure/chara_graph_texture.h"
#include "game/figure/flat_figure.h"
#include "game/figure/stand_figure_m.h"
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/tables/battle/buff.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_script.h"
#include "game/masterdata/tables/shop/item.h"
#include "journeys/whole_client.h"

using namespace game;
namespace journeys {
using Offset = ServantScriptEntity::OffsetKind;

// Ten pictures go onto one board through the managers for cards, figures, masters and design
// cards, and a sliding figure joins them. All requests are started first and waited for together,
// so the makers also run side by side. Only then is the order of giving back and leaving checked.
TEST_F(WholeClient, PicturesAreMadeOnDemand) {
    enterHub();
    auto& board = world().addRoot(new GameObject("Board"));
    board.add<Panel>().depth(900);
    auto& ground = board.addChild("ground").add<TextureWidget>();
    ground.size({1024, 576});
    ground.mainTexture(Texture::load("System/tips_back01"));
    int32_t shown = 0;
    // Shared by the ten requests below. The wait compares with exactly 10, so a callback that
    // never comes, or one that comes twice before the wait is over, keeps the test from passing.
    auto count = [&] { ++shown; };
    // Gives each picture a parent of its own, so that place and scale are set there and not on
    // what the manager makes. The name needn't be unique: "flat" is used for two separate
    // children.
    auto place = [&](const std::string& name, float x, float y, float scale) -> GameObject* {
        auto& spot = board.addChild(name);
        spot.localPosition({x, y, 0});
        spot.localScale({scale, scale, 1});
        return &spot;
    };
    // The name is checked at once, before the picture has to be loaded. It joins the id and the
    // number after it: 100100 and 1 give 1001001.
    auto card = CharaGraphManager::CreateTexturePrefab(place("card", -420, 130, 0.28f), 100100, 1, 0, true, 1, count);
    EXPECT_EQ(card->gameObject().name(), "UICharaGraphTexture(1001001)");
    auto equip =
        CharaGraphManager::CreateTexturePrefab(place("equip", -260, 130, 0.28f), 9400010, 0, 0, true, 1, count);
    // No kind is passed in, so the render has to find out from the id 9400010 that this is an
    // equip.
    EXPECT_EQ(equip->GetBaseKind(), UICharaGraphRender::Kind::SERVANT_EQUIP);
    CharaGraphManager::CreateCommandTexturePrefab(place("code", -100, 130, 0.28f), 8400010, 1, count);
    MasterFullFigureManager::CreatePrefab(place("full", 60, 280, 0.28f), UIMasterFullFigureRender::USER_SELECT,
                                          Gender::Type::FEMALE, 0, 1, count);
    MasterFigureManagerOld::CreatePrefab(place("master", 220, 280, 0.28f), UIMasterFigureRenderOld::FULL,
                                         Gender::Type::MALE, 1, 1, count);
    MasterFaceManager::CreatePrefab(place("face", 400, 150, 1), UIMasterFaceRender::STATUS, Gender::Type::FEMALE, 1, 1,
                                    count);
    StandFigureManager::CreateMeshPrefab(place("mesh", -400, -10, 0.35f), 101100, 1, Face::Type::PLEASURE, 0, count);
    StandFigureManager::CreateRenderPrefab(place("flat", -180, -10, 0.35f), 100500, 2, Offset::NORMAL,
                                           Face::Type::NORMAL, 1, count);
    StandFigureManager::CreateRenderPrefab(place("flat", 20, -10, 0.35f), 100300, 0, Offset::NORMAL, Face::Type::CRY, 1,
                                           count);
    auto& design = place("design", 200, -150, 1)->add<TextureWidget>();
    design.size({120, 205});
    DesignCardManager::Instance()->SetupDesignCard(2, 5, &design, count);

    // Comes in from the right, tells it once, and goes again.
    auto& back = place("back", 0, 0, 1)->add<StandFigureBack>();
    // Both transforms have to be there before Set, which moves the window to the closed place at
    // once: x goes from 400 to 900. The 400 it had before is where Fadein must bring it back to.
    back.baseWindow = &back.gameObject().addChild("window");
    back.baseWindow->localPosition({400, -10, 0});
    back.baseWindow->localScale({0.35f, 0.35f, 1});
    back.closeTransform = &back.gameObject().addChild("outside");
    back.closeTransform->localPosition({900, -10, 0});
    int32_t came = 0;
    // The 100 makes this callback stand out. If it ran before the waits are over, came would be
    // 101 or more and neither the wait for 1 nor the one for 2 could end.
    back.Set(800100, 0, Offset::NORMAL, Face::Type::NORMAL, [&] { came += 100; });
    EXPECT_EQ(back.baseWindow->localPosition().x, 900);
    back.Fadein([&] { ++came; });
    runUntil([&] { return shown == 10 && came == 1; }, "all pictures");
    EXPECT_EQ(back.baseWindow->localPosition().x, 400);
    show("pictures");
    // The sheet is looked up before the release so that its count can still be read afterwards.
    // One SetupDesignCard is matched by one ReleaseDesignCard with the same pair, 2 and 5, and
    // that has to bring the count down to 0.
    auto sheet = AssetManager::getAssetStorage(DesignCardManager::GetDesignCardPath(2, 5));
    DesignCardManager::Instance()->ReleaseDesignCard(2, 5);
    EXPECT_EQ(sheet->EntryCount(), 0);
    back.Fadeout([&] { ++came; });
    runUntil([&] { return came == 2; }, "the figure's way out");
    EXPECT_EQ(back.baseWindow->localPosition().x, 900);
    // No frame runs between Quit and the check, so the figure must stop being busy within the call
    // itself.
    back.Quit();
    EXPECT_FALSE(back.IsBusy());
}

// Goes through the tables row by row and asks for each row's icon, so a row added to the sample
// world without its picture fails here. The title scene is enough, as no hub is needed for tables
// and atlases.
TEST_F(WholeClient, EverythingInTheSampleWorldHasItsPicture) {
    open();
    waitFor("TitleScene");
    int32_t loads = 0;
    // Both atlases have to be in before the checks, which take the answer of each Set call at once
    // and don't wait for anything.
    AtlasManager::LoadOutGameAtlas([&] { ++loads; });
    AtlasManager::Instance()->LoadBuffIconAtlas([&] { ++loads; });
    runUntil([&] { return loads == 2; }, "the icons");
    // One sprite serves for every row, since only the returned bool counts and not what is shown
    // in the end.
    auto& sprite = world().addRoot(new GameObject("icon")).add<Sprite>();
    // EXPECT_TRUE lets the loop go on after a failure, so one run names all rows without a
    // picture, each with its table and id.
    auto check = [&]<class Table>(Table& table, auto set) {
        for (auto& row : table.rows()) EXPECT_TRUE(set(row)) << table.getCacheName() << " " << row.id;
    };
    check(game::table<ServantMaster>(), [&](auto& row) {
        bool isEquip = SvtType::IsKeepServantEquip(SvtType::Type(row.type));
        auto stage = isEquip ? 0 : SvtType::IsEnemy(row.type) ? 1 : 4; // enemies count theirs from 1
        // The && stops at the first thing missing. Equips need a second face besides the common
        // one, and for the large picture it is enough that the entry exists; it isn't loaded.
        return AtlasManager::SetFace(&sprite, row.id, stage) &&
               (!isEquip || AtlasManager::SetEquipFace(&sprite, row.id)) &&
               AssetManager::isExistAssetStorage("CharaGraph/" + std::to_string(row.id));
    });
    // Items and classes name their picture in a field of its own, imageId and iconImageId. The
    // skills, buffs and command codes are looked up by the row's id.
    check(game::table<ItemMaster>(), [&](auto& row) { return AtlasManager::SetItem(&sprite, row.imageId); });
    check(game::table<SkillMaster>(), [&](auto& row) { return AtlasManager::SetSkillIcon(&sprite, row.id); });
    check(game::table<BuffMaster>(), [&](auto& row) { return AtlasManager::SetSBuffIcon(&sprite, row.id); });
    check(game::table<ServantClassMaster>(),
          [&](auto& row) { return AtlasManager::SetClassIcon(&sprite, row.iconImageId, AtlasManager::GOLD); });
    check(game::table<CommandCodeMaster>(), [&](auto& row) {
        return AtlasManager::SetCommandCodeImage(&sprite, row.id) &&
               AtlasManager::SetCommandCodeMiniImage(&sprite, row.id);
    });
}
}
