/*
 * Loads, plays and clears away the cut-in that a skill shows before it takes effect. interrupt
 * sends the field's machine an event, and its steps then call load, play and release in that
 * order, with what was loaded kept in the members between them. Loading makes the effect inactive,
 * fetches the voice sheets and then hangs figures and pictures into it. Playing calls back at once
 * when skillCutInObj is empty, so a show with nothing loaded still moves on.
 */
#include "game/stage/director/battle_skill_cut_ins.h"
#include "engine/core/answer.h"
#include "engine/scene/text_form.h"
#include "game/assets/master_figure_managers.h"
#include "game/assets/servant_asset_load_manager.h"
#include "game/assets/stand_figure_manager.h"
#include "game/common/kinds/gender.h"
#include "game/common/ui/fetch_pictures.h"
#include "game/effect/common_effect_variants.h"
#include "game/figure/flat_figure.h"
#include "game/figure/stand_figure_m.h"
#include "game/figure/ui_alpha_mask_texture.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/servant/voice_conditions.h"
#include "game/sound/sound_manager.h"
#include "game/stage/director/battle_cut_ins.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/panels/battle_information_component.h"

namespace game {
FIELDS(BattleSkillCutIns)

static std::vector<std::string> parts(const std::string& text, char separator) {
    std::vector<std::string> found;
    split(text, separator, [&](std::string_view part) { found.emplace_back(part); });
    return found;
}

bool BattleSkillCutIns::interrupt(const BattleActionData& record) {
    // The side is set before the event goes out, so a transition that the event sets off can
    // already read it.
    perf().fmManager->SetVariables("Is_Skill_Cutin_Player_Side", record.getSkillCutInCamPlayerAll());
    return perf().fmManager->SendEvent("MOTION_SKILL_CUTIN");
}

// ---- getting ready
void BattleSkillCutIns::LoadFieldSkillCutInFromFsm(Callback callback) {
    auto record = perf().currentAction();
    // Without a record there is nothing to load. A result of 0 from run is answered here too, so
    // the machine is not left waiting in this step.
    if (!record || run(load(record, callback)) == 0) Call(callback);
}
Task BattleSkillCutIns::load(Ref<BattleActionData> record, Callback callback) {
    auto name = std::to_string(record->getSkillCutInId());
    entry_.load("Effect/CutIn/Skill/" + name);
    co_await until([this] { return !entry_.isBusy(); });
    auto root = perf().cutinRootTr;
    auto made = root ? entry_.show(name, root) : nullptr;
    skillCutInObj = made ? made->get<CommonEffectComponent>() : nullptr;
    if (made) made->isActive(false); // its time begins with the next step
    // Only this kind of effect takes voices and figures; any other is shown as it stands. The
    // sheets are awaited one after another, then the figures, so the callback comes after the
    // whole cast has answered.
    if (auto effect = Ptr(dynamic_cast<CutInEffectComponent*>(skillCutInObj.get()))) {
        effect->SetVoiceStrs(voicesOf(*record));
        for (auto& sheet : skillCutInVoiceLoadingList) {
            co_await answer<Told>(
                [&](auto tell) { SoundManager::loadAudioAssetStorage(sheet, tell, SoundManager::CueType::ALL); });
        }
        co_await loadFigures(record, effect);
        co_await fetchPictures({skillCutInObj ? &skillCutInObj->gameObject() : nullptr});
    }
    if (skillCutInObj) room<BattleCutIns>().link(skillCutInObj->gameObject());
    Call(callback);
}
std::string BattleSkillCutIns::ConnectPrefixSkillCutInVoiceStr(int32_t svtId, int32_t limitCount,
                                                               const std::string& voiceStr, std::string& plain) {
    // A voice is written as sheet:line, with an optional third piece. With prefix 2, "S:B01:x"
    // becomes "S:2_B01:x" and plain "B01"; "S:0_B01" already has a prefix and comes back
    // unchanged, with the same plain. Without a colon or a positive svtId, plain stays untouched.
    auto pieces = parts(voiceStr, ':');
    if (svtId <= 0 || pieces.size() < 2) return voiceStr;
    if (auto label = parts(pieces[1], '_'); label.size() == 2) {
        plain = label[1];
        return voiceStr;
    }
    plain = pieces[1];
    auto voice =
        pieces[0] + ":" + std::to_string(ServantAssetLoadManager::getVoicePrefix(svtId, limitCount)) + "_" + plain;
    return pieces.size() == 3 ? voice + ":" + pieces[2] : voice;
}
std::vector<std::string> BattleSkillCutIns::voicesOf(const BattleActionData& record) {
    std::vector<std::string> voices;
    auto actor = data().getServantData(record.actorId);
    for (std::string voice : orEmpty(record.getSkillCutInVoices())) {
        // A voice without a colon is as long as its sheet, so it skips the prefix and the flag,
        // but its sheet is still loaded.
        auto sheet = voice.substr(0, voice.find(':'));
        if (actor && voice.size() > sheet.size()) {
            std::string plain;
            int32_t svtId = actor->getSvtId();
            voice = ConnectPrefixSkillCutInVoiceStr(svtId, actor->getDispLimitCount(), voice, plain);
            int32_t flag = table<VoiceMaster>().getFlagRequestNumber(svtId, "_" + plain, false);
            // The line counts as played while it is being loaded, not when it is heard.
            if (flag > 0 && actor->followerType == Follower::Type::NONE) data().AddServantVoicePlayed(svtId, flag);
        }
        // Each sheet goes in once, since every entry of this list is loaded once and released
        // once.
        if (std::ranges::find(skillCutInVoiceLoadingList, sheet) == skillCutInVoiceLoadingList.end())
            skillCutInVoiceLoadingList.push_back(sheet);
        voices.push_back(voice);
    }
    return voices;
}

// ---- who is in it
static std::optional<Vec3> vectorOf(const List<glm::vec3>& vectors, size_t slot) {
    // x and y are the values and z names the slot they are for: (10, -20, 1) belongs to slot 1.
    // The first match wins, and a slot without one is left as it was made.
    for (auto& vector : orEmpty(vectors)) {
        if (size_t(vector.z) == slot) return vector;
    }
    return {};
}
Task BattleSkillCutIns::loadFigures(Ref<BattleActionData> record, Ptr<CutInEffectComponent> effect) {
    skillCutInStandFigureList.clear();
    auto infos = orEmpty(record->getSkillCutInPrefabInfo());
    for (size_t slot = 0; slot < infos.size() && effect; ++slot) {
        auto root = effect->GetPrefabRoot(int32_t(slot));
        auto info = parts(infos[slot], ':');
        // A slot that is skipped still counts, so the offsets and sizes of later slots keep
        // matching.
        if (!root || info.empty()) continue;
        // A piece that is missing or is no number reads as 0.
        auto number = [&](size_t i) { return i < info.size() ? std::atoi(info[i].c_str()) : 0; };
        auto place = vectorOf(record->getSkillCutInPrefabOffsets(), slot),
             size = vectorOf(record->getSkillCutInPrefabSizes(), slot);
        Ptr<UIMasterFigureTextureOld> master;
        Ptr<UIStandFigureM> servant;
        Ptr<UIAlphaMaskTexture> picture;
        co_await answer<Told>([&](auto tell) { // at once when nothing comes
            auto there = tell;
            if (info[0] == "p") {
                auto gender = number(1) ? number(1) : data().battleGenderType; // 0: as the player is
                master = MasterFigureManagerOld::CreatePrefab(root, UIMasterFigureRenderOld::FULL, Gender::Type(gender),
                                                              number(2), 1, there);
            } else if (info[0] == "e") {
                master = MasterFigureManagerOld::CreateEnemyPrefab(root, number(1), number(2), 1, there);
            } else if (info[0] == "s") {
                servant =
                    StandFigureManager::CreateMeshPrefab(root, number(1), number(2), Face::Type(number(3)), 0, there);
            } else if (info[0] == "i" && info.size() > 1) {
                picture = &root->addChild("picture").add<UIAlphaMaskTexture>();
                picture->SetAlphaMaskTexture(info[1], there);
            }
        });
        if (master && place) master->SetOffsetDirect(place->x, place->y, 0);
        if (master && size) master->SetSizeDirect(int32_t(size->x), int32_t(size->y));
        if (picture && place) picture->SetOffsetDirect({place->x, place->y, 0});
        if (picture && size) picture->SetSizeDirect(int32_t(size->x), int32_t(size->y));
        if (servant && place) servant->SetOffsetDirect(place->x, place->y, 0);
        if (servant && size) servant->SetSclDirect(size->x, size->y, 1);
        // Only these have to be started by hand when the show begins, so the other kinds are not
        // kept.
        if (servant) skillCutInStandFigureList.push_back(servant);
    }
}

// ---- the show
void BattleSkillCutIns::PlayFieldSkillCutInFromFsm(Callback callback) {
    auto record = perf().currentAction();
    // The name is shown even when no effect could be loaded.
    if (record) ShowSkillCutInMessage(*record);
    if (!skillCutInObj) return Call(callback);
    perf().cutinRootTr->isActive(true);
    skillCutInObj->gameObject().isActive(true);
    skillCutInObj->Init(); // it is drawn before it starts by itself
    for (auto& figure : skillCutInStandFigureList) {
        if (figure) figure->StartChaseParentAlpha();
    }
    skillCutInObj->Stop(false, std::move(callback));
}
void BattleSkillCutIns::ShowSkillCutInMessage(const BattleActionData& record) {
    enum Mode { NONE, OURS, THEIRS, MOTION, OURS_WITH_LEVEL };
    auto& message = record.skillCutInMessage;
    auto& info = *perf().infoComp;
    // Mode 1 passes level 0 and mode 4 the skill's level, or 0 when the record has no skillInfo.
    // Unlisted modes, 0 among them, show nothing.
    switch (record.getSkillCutInMessageMode()) {
    case OURS: info.showSkillName(true, message, 0); break;
    case THEIRS: info.showSkillName(false, message, 0); break;
    case MOTION: info.showMotionMessage(message, record.actorId); break;
    case OURS_WITH_LEVEL: info.showSkillName(true, message, record.skillInfo ? record.skillInfo->skilllv : 0); break;
    default: break;
    }
}
void BattleSkillCutIns::ReleaseFieldSkillCutInFromFsm() {
    // Members are emptied as they are given back, so a second call finds no object and no sheets.
    if (auto shown = std::exchange(skillCutInObj, nullptr)) destroy(&shown->gameObject());
    entry_.release();
    for (auto& sheet : std::exchange(skillCutInVoiceLoadingList, {})) SoundManager::releaseAudioAssetStorage(sheet);
}
}
