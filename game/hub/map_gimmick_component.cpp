/*
 * Shows a decoration as a sprite or, when no atlas holds its picture, as an effect, and lets it
 * appear, leave and move. Setup has to hand over the node before the condition can be checked.
 * From then on update asks for DISP_ANIM or HIDE_ANIM through SetState, which compares the wish
 * with the node's display type and either animates through SetDispAnim or ends at once. The two
 * end methods run the stored end action and choose the state that follows.
 */
#include "game/hub/map_gimmick_component.h"
#include "engine/core/log.h"
#include "engine/scene/text_form.h"
#include "engine/view/button.h"
#include "engine/view/collider.h"
#include "game/assets/asset_data.h"
#include "game/common/format_text.h"
#include "game/common/helpers/game_object_extensions.h"
#include "game/common/scene_jump_info.h"
#include "game/common/signed_in.h"
#include "game/common/ui/easing_object.h"
#include "game/event/event_reward_tabs.h"
#include "game/hub/map_camera.h"
#include "game/hub/map_effect_component.h"
#include "game/hub/quest_after_action.h"
#include "game/hub/scr_terminal_map.h"
#include "game/hub/terminal_scene_component.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/event/event_detail.h"
#include "game/masterdata/tables/event/event_mission.h"
#include "game/masterdata/tables/event/event_reward_scene.h"
#include "game/quest/quest_tree.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/event_reward_save_data.h"

namespace game {
FIELDS(MapGimmickComponent, mSprite, mDepthBase, mScaleBase, mAnimTime, mEasingType, mHideSeName, mDispSeName)
using DispType = MapControl::MapGimmickInfo::DispType;
using Flag = EventDetailEntity::Flag;

std::string MapGimmickComponent::GetGobjName(int32_t id) { return formatText("MapGimmick_{0:D2}", id); }
// The row's time is in thousandths: 250 gives 0.25 seconds, and 0 is valid and means at once. A
// negative one, or no row, falls back to mAnimTime.
float MapGimmickComponent::GetAnimTime() const {
    auto row = mMapCtrl_MapGimmickInfo ? mMapCtrl_MapGimmickInfo->GetMine() : nullptr;
    return row && row->actionAnimTime >= 0 ? float(row->actionAnimTime) / FIXED_VAL : mAnimTime;
}

// ---- how it looks
void MapGimmickComponent::Setup(Ref<MapControl::MapGimmickInfo> node, MapCamera* mapCamera, const MapAtlases& atlases,
                                const Ref<AssetData>& assetData) {
    mMapCtrl_MapGimmickInfo = std::move(node);
    auto row = mMapCtrl_MapGimmickInfo->GetMine();
    bool isShown = mMapCtrl_MapGimmickInfo->GetDispType() == DispType::Normal;
    auto name = formatText("gimmick_{0:D6}", row->imageId);
    auto atlas = atlasHolding(atlases, name);
    mSprite->isEnabled(atlas);
    if (atlas) {
        mSprite->atlas(atlas);
        mSprite->spriteName(name);
        mSprite->makePixelPerfect();
        mSprite->depth(mDepthBase + row->depthOffset);
        SetLocalScale(mSprite, mScaleBase * float(row->scale) / FIXED_VAL);
        Colour colour(1);
        engine::colour(row->GetColorCodeFromScript(), colour);
        // Set after the script's colour, so a hidden one starts at alpha 0 whatever that colour
        // holds.
        colour.a = isShown ? 1 : 0;
        mSprite->colour(colour);
    } else if (assetData) {
        auto seed = assetData->GetObject<GameObject>(formatText("MapGimmickEffect_{0}", row->imageId));
        commonEffectComponent = GetCommonEffectComponent(seed, mapCamera);
        if (commonEffectComponent) {
            auto war = TerminalSceneComponent::Instance()->TerminalMap()->mfGetWarEnt();
            bool isBoardGame = war && table<EventDetailMaster>().HasFlag(war->eventId, Flag::EVENT_BOARD_GAME);
            // For a board game event the condition is asked now, and its answer decides over the
            // node's display type whether the effect is active.
            if (isBoardGame) isShown = QuestTree::Instance().CheckMapGimmickCond(*mMapCtrl_MapGimmickInfo);
            commonEffectComponent->gameObject().isActive(isShown);
            if (row->GetUseAnimFromScript() > 0) commonEffectComponent->SetUseAnimNum(row->GetUseAnimFromScript());
            commonEffectComponent->ResetPrewarmParticleList();
        }
    }
    // Comes before the return below, so that a gimmick without an action effect can be touched
    // too.
    setupTouch(*row);
    if (!assetData || row->actionEffectId < 1) return;
    auto seed = assetData->GetObject<GameObject>(formatText("MapGimmickActionEffect_{0}", row->actionEffectId));
    actionEffect = GetCommonEffectComponent(seed, mapCamera);
    if (actionEffect) actionEffect->gameObject().isActive(false);
}
// Gives nothing for a template that is missing or has no effect component. The copy takes over
// this object's layer, because the map's camera sees only the map's own.
CommonEffectComponent* MapGimmickComponent::GetCommonEffectComponent(GameObject* seed, MapCamera* mapCamera) {
    if (!seed || !seed->get<CommonEffectComponent>()) return nullptr;
    auto& made = copy(*seed, &gameObject()); // where its template stands
    made.layerOfAll(gameObject().layer());
    if (auto following = made.get<MapEffectComponent>()) {
        following->OffestPositionY = MAP_GIMMICK_OFFSET_CENTER_Y;
        following->Setup(&gameObject(), mapCamera);
    }
    return made.get<CommonEffectComponent>();
}
// One that stands for an event's missions opens their list; from there a button leads to the event's rewards.
void MapGimmickComponent::setupTouch(const MapGimmickEntity& row) {
    auto size = row.GetTouchSize();
    // Without a size on both axes no collider is made here, and SetTouchEnable may then find
    // nothing to switch.
    if (size.width <= 0 || size.height <= 0) return;
    gameObject().ensure<Collider>().size({size.width, size.height, 0});
    auto& button = gameObject().ensure<Button>();
    auto war = TerminalSceneComponent::Instance()->TerminalMap()->mfGetWarEnt();
    if (!row.IsEventMissionScript() || !war) return;
    auto missions = List<Ref<EventMissionEntity>>(
        table<EventMissionMaster>().getEventMissionList(orEmpty(row.GetEventMissionIdList())));
    // Keeps the ids by value, since it runs long after this method has returned. With no missions
    // the first id is 0.
    auto goToRewards = [eventId = war->eventId, first = missions.isEmpty() ? 0 : missions[0]->id] {
        EventRewardSaveData::MissionId = first; // the one that is seen there
        EventRewardSaveData::FilterId = 0;
        EventRewardSaveData::SaveMissionData(eventId);
        EventRewardTabs::openNextAt(eventId, EventRewardSceneEntity::eventType::EVENT_MISSION);
        auto jump = make<SceneJumpInfo>("", eventId, 0);
        jump->SetReturnNowScene();
        MeridelSceneManager::transitionScene(SceneList::Type::EventReward, MeridelSceneManager::FadeType::BLACK, jump);
    };
    button.onClick.set([=, title = row.GetTitleFromScript(), subTitle = row.GetSubTitleFromScript(),
                        event = table<EventDetailMaster>().getEntityFromId(war->eventId)] {
        SoundManager::playSystemSe(SeManager::SystemSeKind::DECIDE);
        if (auto ui = CommonUI::Instance())
            ui->OpenEventMissionListDialog(title, subTitle, event, missions, goToRewards);
    });
}

// ---- coming and going
void MapGimmickComponent::update() {
    // The time is noted only when a check takes place, so one held up by the steps after a battle
    // follows as soon as they end. Checked at 1000, the gimmick is next due at 1060; the initial 0
    // lets the first check through without a wait.
    if (mState != STATE::MAP_MAIN || !mMapCtrl_MapGimmickInfo) return;
    auto actions = QuestAfterAction::getInstance();
    auto now = serverTime();
    if ((actions && actions->IsActiveCommand()) || now < mOldDispTime + CHECK_DISP_ITVL_SEC) return;
    mOldDispTime = now;
    bool isDue = QuestTree::Instance().CheckMapGimmickCond(*mMapCtrl_MapGimmickInfo);
    // The node's type is left to the end action because SetState reads it to see whether there is
    // anything to animate. Changed beforehand, it would make the wish look fulfilled and the
    // animation would be skipped.
    SetState(isDue ? STATE::DISP_ANIM : STATE::HIDE_ANIM, [node = mMapCtrl_MapGimmickInfo, isDue] {
        node->SetDispType(isDue ? DispType::Normal : DispType::None); // it comes and goes only once
    });
}
// Replaces the end action of the state before without calling it. A gimmick that is already as
// wished ends at once, end action included.
void MapGimmickComponent::SetState(STATE state, Callback endAct) {
    mStateEndAct = std::move(endAct);
    // Set before any animation starts, since that may end within this call and set the state that
    // follows.
    mState = state;
    if (state != STATE::HIDE_ANIM && state != STATE::DISP_ANIM) return;
    bool isShown = mMapCtrl_MapGimmickInfo && mMapCtrl_MapGimmickInfo->GetDispType() == DispType::Normal;
    if (state == STATE::DISP_ANIM)
        isShown ? StateDispAnimEnd() : SetDispAnim(true);
    else
        isShown ? SetDispAnim(false) : StateHideAnimEnd();
}
void MapGimmickComponent::StateDispAnimEnd() {
    // Runs before the state changes, so a state that the end action sets is replaced by the next
    // line.
    callOnce(mStateEndAct);
    SetState(STATE::MAP_MAIN, {});
}
void MapGimmickComponent::StateHideAnimEnd() {
    callOnce(mStateEndAct);
    if (commonEffectComponent) commonEffectComponent->gameObject().isActive(false);
    SetTouchEnable(false);
    // In NONE, update leaves the condition alone until something sets MAP_MAIN again.
    SetState(STATE::NONE, {});
}
void MapGimmickComponent::SetTouchEnable(bool isEnable) {
    if (auto collider = get<Collider>()) collider->isEnabled(isEnable);
}
void MapGimmickComponent::StartActionEffect() {
    if (!actionEffect) return;
    actionEffect->gameObject().isActive(true);
    actionEffect->ForceStart();
}
void MapGimmickComponent::SetDispAnim(bool isDisp, float time, bool isPlaySe) {
    StartActionEffect();
    SetTouchEnable(isDisp);
    // An effect plays its own clips, so the easing and the two sound names below serve the picture
    // only. A time of 0 or less shows or hides it without a transition.
    if (commonEffectComponent) return showEffect(isDisp, time <= 0);
    float to = isDisp ? 1 : 0;
    auto end = [this, to] {
        mSprite->alpha(to);
        StateDispAnimEnd();
    };
    if (time > 0) {
        auto& easing = gameObject().ensure<EasingObject>();
        // Starts from the present alpha: a fade interrupted at 0.3 goes on from 0.3 without a
        // jump.
        easing.Play(mSprite->alpha(), to, time, [this, &easing] { mSprite->alpha(easing.Now()); }, end, 0, mEasingType);
    } else {
        end();
    }
    auto& sound = isDisp ? mDispSeName : mHideSeName;
    if (isPlaySe && !sound.empty()) SoundManager::playSe(sound);
}
void MapGimmickComponent::showEffect(bool isDisp, bool isAtOnce) {
    auto& effect = *commonEffectComponent;
    bool wasShown = effect.gameObject().isShown();
    if (isDisp) {
        effect.gameObject().isActive(true);
        if (!isAtOnce) return effect.ForceStart(true, whileAlive([this] { StateDispAnimEnd(); }));
        // Goes straight to the loop, so the end is told here and not by the effect.
        effect.ForceLoop();
        return StateDispAnimEnd();
    }
    if (isAtOnce || !wasShown) { // a hidden one would never end
        effect.gameObject().isActive(false);
        StateHideAnimEnd();
    } else {
        effect.Stop(false, whileAlive([this] { StateHideAnimEnd(); }));
    }
    // Marked as gone when the hiding begins, so a wish to show it meanwhile is animated and not
    // taken as already met.
    mMapCtrl_MapGimmickInfo->SetDispType(DispType::None);
}
// With no time the callback runs before this method returns. The end sets `posTo` itself, so the
// last place doesn't depend on the easing's last value.
void MapGimmickComponent::SetMoveAnim(Vec3 posTo, float time, Easing::TYPE easeType, Callback callback) {
    auto end = [this, posTo, callback] {
        gameObject().localPosition(posTo);
        Call(callback);
    };
    if (time <= 0) return end();
    auto& mover = gameObject().ensure<MoveObject>();
    mover.Play(
        gameObject().localPosition(), posTo, time, [this, &mover] { gameObject().localPosition(mover.Now()); }, end, 0,
        easeType);
}
}
