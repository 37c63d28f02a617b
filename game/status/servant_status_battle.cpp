// The battle tab: the figure as it fights, at the stage that the player chooses.
#include "engine/scene/clip_player.h"
#include "engine/view/camera.h"
#include "engine/view/renderer.h"
#include "engine/view/ui_root.h"
#include "game/assets/asset_manager.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/sound/sound_manager.h"
#include "game/stage/actors/battle_fbx_component.h"
#include "game/status/battle_stage_list.h"
#include "game/status/servant_status_battle_confirm_dialog.h"
#include "game/status/servant_status_dialog.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/random_limit_count_manager.h"

namespace game {

// The shown picture has two measures. The folder is found from the image number as it is, while
// the actor, its offsets and its motions take the limit count that is converted from it here.
int32_t ServantStatusDialog::figureStage() const {
    return ImageLimitCount::GetLimitCountByImageLimitCostumeIn(mainInfo->ConvertOverwriteDispImageLimitCount());
}
std::string ServantStatusDialog::figureFolder() const {
    return ServantAssetLoadManager::getActorFolderNameFromDisp(mainInfo->SvtId(),
                                                               mainInfo->ConvertOverwriteDispImageLimitCount());
}
// True means that a load was begun and the tab already switched. False means that the folder is
// the current one, loaded or still on its way, and the tab is left as it is.
bool ServantStatusDialog::StartBattleLoad() {
    auto folder = figureFolder();
    if (folder == battleLoadAsset) {
        // With random pictures the figure may have to be built again though the folder is the
        // same. During a load this is left out, since its end calls showFigure anyway.
        bool mayDiffer = RandomLimitCountManager::EnableRandomLimitCount() && !mainInfo->IsConvertOverwriteImage();
        if (!isBattleResourceLoading && mayDiffer) showFigure();
        return false;
    }
    releaseAsset(battleLoadAsset);
    battleLoadAsset = folder;
    isBattleResourceLoading = true;
    SetTabKind(TabKind::BATTLE); // shown while the figure is on its way
    loadFigure(folder, [this] { showFigure(); });
    return true;
}
void ServantStatusDialog::loadFigure(const std::string& folder, Callback loaded) {
    busy = BusySign(AssetManager::isNeedDownload(folder) ? ConnectMark::Mode::LOAD : ConnectMark::Mode::MASK);
    battleLoadAsset = folder;
    isBattleResourceLoading = true;
    // The folder is copied, because battleLoadAsset may have changed by the time this runs. The
    // flag and the busy sign are reset in either case, but only the folder still wanted goes on to
    // loaded.
    auto end = whileAlive([this, folder, loaded](auto&) {
        isBattleResourceLoading = false;
        busy = {};
        if (battleLoadAsset == folder) loaded(); // else the dialog was closed
    });
    if (AssetManager::loadAssetStorage(folder, end)) return;
    isBattleResourceLoading = false;
    busy = {};
    battleLoadAsset.clear(); // the next visit tries again
    // No figure of an earlier stage stays on view after a failure. The pointer is cleared because
    // showFigure will pass it to destroy again.
    destroy(battleChr);
    battleChr = nullptr;
}
void ServantStatusDialog::showFigure() {
    if (!battleChrCamera) return;
    auto& camera = battleChrCamera->gameObject();
    if (auto root = camera.getAbove<UIRoot>()) { // the figure has its own measure
        // Cancels the scale of the UI root: at 0.01 the camera gets 100, and the product is 1. A
        // scale of 0 is left out, as it can't be divided by.
        float scale = root->gameObject().localScale().x;
        if (scale > 0) camera.localScale(Vec3(1 / scale));
    }
    destroy(battleChr);
    int32_t svtId = mainInfo->SvtId(), stage = figureStage();
    battleChr = ServantAssetLoadManager::loadBattleActor(&camera, svtId, stage);
    if (!battleChr) return;
    auto look = table<ServantLimitAddMaster>().getEntityFromId(svtId, stage);
    // The table holds hundredths, so an offset of 50 moves the figure by 0.5. Without a row it
    // stands at the base position.
    auto offset = look ? Vec3(look->battleCharaOffsetX, look->battleCharaOffsetY, look->battleCharaOffsetZ) : Vec3();
    battleChr->localPosition(CHARA_BASE_POSITION + offset * 0.01f);
    battleChr->localEulerAngles({0, 270, 0});
    int32_t size = mainInfo->Servant()->battleSize;
    battleChr->localScale(Vec3(size == 5 || size == 8 || size == 9 ? 0.75f : 1)); // the largest ones
    battleChr->layerOfAll(layerOf("Battle2D"));
    auto& motions = battleChr->add<BattleFBXComponent>();
    motions.RootTransform(battleChr);
    motions.SetEvolutionLevel(svtId, stage);
    if (motions.IsYTransparenceShader()) motions.SetTempShaderFloatProperty(5000, "_y0"); // all of it is seen
    if (auto events = ServantAssetLoadManager::loadAnimEvents(svtId, stage))
        motions.loadAnimationEvents(*events, svtId, stage);
    // Set before the motion starts, so that the figure goes on waiting instead of stopping after
    // one round.
    motions.SetWrapMode("wait", int32_t(WrapMode::Loop));
    motions.playAnimation("wait");
    for (auto renderer : battleChr->allBelow<Renderer>()) { // the dim light outside doesn't reach it
        if (auto material = renderer->material()) material->colour("_Ambient", Colour(1));
    }
}

// ---- another stage
void ServantStatusDialog::OnSelectBattle(int32_t index) {
    if (isExit) return;
    // Armed before the choice is looked at, so that tapping the stage already shown leaves the
    // list usable.
    armBattle();
    if (mainInfo->DispSelectList()[size_t(index)] == mainInfo->DispLimitCount()) return;
    SoundManager::playSystemSe(SystemSeKind::DECIDE);
    ChangeBattleResource(index);
}
// Either side may be null. Two nulls don't differ, and Equals is called on whichever side exists.
static bool differ(const Ref<SkillInfo>& a, const Ref<SkillInfo>& b) { return a ? !a->Equals(b) : b && !b->Equals(a); }

void ServantStatusDialog::ChangeBattleResource(int32_t index) {
    // Remembered because the answer comes later and says only yes or no; SetChangeBattleResource
    // reads it from here.
    confirmDispLv = index;
    // Without a user servant there is no question to ask, so this goes on as if the player had
    // agreed.
    if (!mainInfo->UserServant()) return EndBattleConfirm(true);
    int32_t now = mainInfo->ConvertOverwriteDispImageLimitCount();
    int32_t next = mainInfo->DispSelectList()[size_t(index)];
    Ref<TreasureDvcInfo> nowDevice, nextDevice;
    mainInfo->GetNpInfo(nowDevice, now);
    mainInfo->GetNpInfo(nextDevice, next);
    Item::Skills nowSkills, nextSkills;
    mainInfo->GetSkillInfo(nowSkills, now);
    mainInfo->GetSkillInfo(nextSkills, next);
    bool isDeviceNew = !nowDevice->Equals(nextDevice), isSkillNew = false;
    for (size_t i = 0; i < std::min(nowSkills.size(), nextSkills.size()); ++i)
        isSkillNew = isSkillNew || differ(nowSkills[i], nextSkills[i]);
    // If neither the device nor a compared skill changes, there is no question, and the status tab
    // keeps its rows.
    if (!isDeviceNew && !isSkillNew) return SetChangeBattleResource(false);
    auto stageOf = ImageLimitCount::GetLimitCountByImageLimitCostumeIn;
    servantStatusBattleConfirmDialog->Open(
        nowDevice, nextDevice, isDeviceNew, nowSkills, nextSkills, isSkillNew,
        [this](bool isDecide) { EndBattleConfirm(isDecide); }, mainInfo->SvtId(), stageOf(now), stageOf(next));
}
void ServantStatusDialog::EndBattleConfirm(bool isDecide) {
    // Also reached without the confirm dialog having been opened, hence the test before closing
    // it.
    if (servantStatusBattleConfirmDialog->IsBusy()) servantStatusBattleConfirmDialog->Close();
    if (!isDecide) return;
    tabInitList[size_t(TabKind::STATUS)] = false; // made anew for the new stage when it is next shown
    statusTabListViewManager->DestroyList();
    SetChangeBattleResource(true);
}
void ServantStatusDialog::SetChangeBattleResource(bool isModifyInfo) {
    battleTabListViewManager->ChangeSelectIndex(confirmDispLv);
    // Must come before figureFolder, which derives the folder from the item's current stage.
    mainInfo->DispLimitCount(mainInfo->DispSelectList()[size_t(confirmDispLv)]);
    if (isModifyInfo) mainInfo->ModifyInfo();
    auto folder = figureFolder();
    // Two stages can share a folder. Then nothing is loaded and only the figure is built again.
    if (folder == battleLoadAsset) return showFigure();
    // The old figure goes before the asset it came from is released, and the pointer is cleared so
    // that showFigure doesn't destroy it a second time.
    destroy(battleChr);
    battleChr = nullptr;
    releaseAsset(battleLoadAsset);
    loadFigure(folder, [this] { showFigure(); });
}
}
