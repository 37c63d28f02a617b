// How companions grew, told again (material_replay.h).
#include "engine/view/camera.h"
#include "game/assets/asset_manager.h"
#include "game/assets/stand_figure_back.h"
#include "game/assets/summon_asset_manager.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_growth.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/reward/servant_reward_action.h"
#include "game/room/material_replay.h"
#include "game/room/my_room_control.h"
#include "game/room/my_room_favourite.h"
#include "game/sound/bgm_manager.h"
#include "game/sound/sound_manager.h"
#include "game/story/script_manager.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
using Result = CombineResultEffectComponent::Kind;

// As he was then: nobody owns this one.
static Ref<UserServantEntity> servantAt(int32_t svtId, int32_t limitCount) {
    // The player's collection must hold an entry for this servant. Health and attack are the
    // highest values recorded there, not those of limitCount; PlayLevelUp replaces them with
    // computed ones.
    auto entry = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId);
    auto servant = make<UserServantEntity>();
    servant->svtId = svtId;
    servant->limitCount = limitCount;
    servant->hp = entry->maxHp;
    servant->atk = entry->maxAtk;
    servant->skillLv1 = servant->skillLv2 = servant->skillLv3 = 1;
    return servant;
}
std::function<void(bool)> MaterialReplay::endsResult() {
    return orUncovered([this](bool) {
        // The result window is closed before the way back begins, whatever the flag says.
        CommonUI::Instance()->CloseCombineResult();
        ReturnFromTalk();
    });
}
void MaterialReplay::showResult(Callback open) {
    ReadyTalk(
        [open] {
            // Replaces the room's music; ReturnFromTalk notices the difference and starts the
            // room's own again.
            SoundManager::playBgm(BgmManager::GetMainBgmName());
            open();
        },
        false);
}
void MaterialReplay::PlayLimitUp(int32_t svtId, int32_t stage, Ref<ServantChangeEntity> name) {
    constexpr int32_t VoicesOfArchive = 1;
    showResult([=, this] {
        // The window gets the servant as he was before the step up: for stage 3 he is built with
        // limitCount 2.
        CommonUI::Instance()->OpenLimitUpCombineResult(Result::MATERIAL_LIMIT_UP, servantAt(svtId, stage - 1),
                                                       endsResult(), name, true, VoicesOfArchive);
    });
}
void MaterialReplay::PlayCostume(int32_t svtId, int32_t costumeId, const std::string& name) {
    showResult([=, this] {
        auto stage = table<UserServantCollectionMaster>().getEntityFromId(userId(), svtId)->maxLimitCount;
        auto servant = servantAt(svtId, stage);
        // The stage comes from the highest one in the collection, while the picture alone is
        // switched to the costume.
        servant->imageLimitCount = costumeId;
        CommonUI::Instance()->OpenCostumeCombineResult(servant, costumeId, name, endsResult());
    });
}
void MaterialReplay::PlayNameReveal(Ref<ServantChangeEntity> before, Ref<ServantChangeEntity> after) {
    showResult([=, this] { CommonUI::Instance()->OpenNameRevealResult(before, after, endsResult()); });
}
// One level more than the stage before the picture that he shows allowed, or in a costume than the last one does. The
// room's music goes on.
void MaterialReplay::PlayLevelUp(const Info& voice, int32_t friendship) {
    auto shown = gameObject().getAbove<MyRoomControl>()->get<MyRoomFavourite>()->picture();
    bool isCostume = shown >= StandFigureBack::COSTUME_IMAGE_CNT_START;
    // Turns the picture into a stage and the picture to show in the result. Pictures 0, 1, 2 and 3
    // give stages 0, 1, 3 and 3 with looks 0, 2, 3 and 3. A costume counts as stage 4 and keeps
    // its own number as look.
    int32_t stage = isCostume ? 4 : shown == 2 ? 3 : shown, look = shown == 1 || shown == 2 ? shown + 1 : shown;
    // The limits are those of the stage before, except at stage 4, which uses its own: stage 3
    // reads row 2, and stage 0 stays at row 0.
    auto limit = table<ServantLimitMaster>().getEntityFromId(voice.svt_id, stage == 4 ? stage : std::max(0, stage - 1));
    auto kind = table<ServantMaster>().getEntityFromId(voice.svt_id);
    // Leaves before ReadyTalk, so without master data the room is never held.
    if (!limit || !kind) return;
    // Builds the servant at a given level; called for the level before and the level after, with
    // the same limits.
    auto at = [&](int32_t level) {
        auto servant = servantAt(voice.svt_id, stage);
        auto before = table<ServantExpMaster>().getEntityFromId(kind->expType, level - 1);
        auto growth = table<ServantExpMaster>().getEntityFromId(kind->expType, level);
        if (!growth) growth = before; // nobody can go beyond that
        // The curve counts in thousandths of the way from base to maximum. With base 1000, maximum
        // 9000 and curve 500, health is 1000 + 500 * 8000 / 1000 = 5000. Level 1 has curve 0 and
        // so the plain base values.
        auto curve = level > 1 && growth ? growth->curve : 0;
        servant->id = -1;
        servant->imageLimitCount = look;
        servant->lv = level;
        servant->exp = before ? before->exp : 0;
        servant->hp = limit->hpBase + curve * (limit->hpMax - limit->hpBase) / 1000;
        servant->atk = limit->atkBase + curve * (limit->atkMax - limit->atkBase) / 1000;
        return servant;
    };
    // Stage 0 shows the step from level 1 to 2. The others start at the limit: with lvMax 50, the
    // step goes from 50 to 51.
    int32_t level = stage == 0 ? 1 : limit->lvMax;
    // Prefix and voice are joined by an underscore: 2 and "A1" become "2_A1".
    auto label = std::to_string(voice.voicePrefix) + "_" + voice.voiceId;
    ReadyTalk(
        [=, this, owner = voice.svtVoiceId, before = at(level), after = at(level + 1)] {
            CommonUI::Instance()->OpenServantCombineResult(Result::SVT_COMBINE, 1, before, after, owner, label, false,
                                                           friendship, endsResult());
        },
        false);
}
void MaterialReplay::PlaySummon(int32_t svtId, int32_t svtVoiceId) {
    ReadyTalk([=, this] {
        // This local hides the member function ends(). The summoning ends behind a black sheet of
        // its own, so that the background can be taken down unseen before ReturnFromTalk fades in.
        auto ends = orUncovered([this] {
            CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, 0.2f, orUncovered([this] {
                                                  MaterialGachaBgRoot->isActive(false);
                                                  // Loops over a copy of the children, since
                                                  // destroying them may change the list itself. The
                                                  // child named "dark" belongs to the root and stays
                                                  // for the next time.
                                                  for (auto scene : std::vector(MaterialGachaBgRoot->children()))
                                                      if (scene->name() != "dark") destroy(scene);
                                                  AssetManager::releaseAssetStorage(GachaBgPath);
                                                  ReturnFromTalk();
                                              }));
        });
        auto begins = orUncovered([=, this](const Ref<AssetData>& loaded) {
            // Without the asset, or without an object "bg" in it, the summoning still plays, only
            // with no scene added behind it.
            auto scene = loaded ? dynamic_cast<GameObject*>(loaded->GetObject("bg")) : nullptr;
            MaterialGachaBgRoot->isActive(true);
            if (scene) createObject(scene, MaterialGachaBgRoot.get());
            CommonUI::Instance()->maskFadein(0.2f);
            ScriptManager::PlayGacha(svtId, 0, true, "", ends, svtVoiceId);
        });
        // If loading cannot start, the callback is called by hand; otherwise the room would stay
        // held behind the black sheet.
        if (!AssetManager::loadAssetStorage(GachaBgPath, begins)) begins(nullptr);
    });
}
void MaterialReplay::PlayEventJoin(int32_t svtId) {
    ReadyTalk([=, this] {
        SummonAssetManager::Instance()->LoadSummonAssets(orUncovered([=, this] {
            using Action = ServantRewardAction;
            // Captures a bare this, which is enough because it is called only from callbacks that
            // orUncovered has already checked.
            auto returns = [this] {
                SummonAssetManager::Instance()->UnloadSummonAssets();
                ReturnFromTalk();
            };
            auto show = SummonAssetManager::Instance()->InstantiateSvtGetPrefab(MaterialGachaBgRoot.get());
            // Without the prefab there is nothing to play, but the assets are unloaded and the
            // room is given back all the same.
            if (!show) return returns();
            MaterialGachaBgRoot->isActive(true);
            // The guest is built at stage 0 and marked as having joined through an event.
            auto guest = servantAt(svtId, 0);
            guest->status = int32_t(UserServantEntity::StatusFlag::EVENT_JOIN);
            show->Setup(svtId, guest, 0, 1,
                        Action::SetupPlayFlag(true, true,
                                              Action::FADE_IN | Action::FADE_OUT | Action::EVENT_SVT_GET |
                                                  Action::DETAIL_SKIP | Action::EVENT_JOIN_SKIP));
            // The display is held by a Ptr and tested, as it may be gone before its end is
            // reported. It is destroyed before returns() unloads the assets it was made from.
            show->Play(orUncovered([this, returns, show = Ptr<Action>(show)] {
                           if (show) destroy(&show->gameObject());
                           MaterialGachaBgRoot->isActive(false);
                           returns();
                       }),
                       0.2f);
        }));
    });
}
}
