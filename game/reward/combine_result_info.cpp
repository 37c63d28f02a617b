// What there is to read and to hear when the effect is over, by kind of growth.
#include "game/figure/stand_figure_r.h"
#include "game/masterdata/balance_config.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill_info.h"
#include "game/masterdata/tables/battle/treasure_dvc_info.h"
#include "game/masterdata/tables/quest/quest.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_skill.h"
#include "game/net/network_manager.h"
#include "game/net/requests/card_servant_flag_request.h"
#include "game/quest/terminal_prams_manager.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/reward/command_card_exceed_result_window_component.h"
#include "game/reward/friendship_exceed_info_component.h"
#include "game/reward/limit_up_result_check_component.h"
#include "game/reward/skill_up_result_window_component.h"
#include "game/reward/svt_combine_result_window_component.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/reward_voice.h"
#include "game/ui/common/common_ui.h"
#include "game/userdata/conditions/cond_type.h"
#include "game/userdata/user_servant.h"
#include "game/userdata/user_servant_collection.h"
#include <algorithm>

namespace game {
// Makes the callback that ends the present show's reading. Its copies share one End: the first
// call uses it up, and if the last copy is dropped uncalled, the destructor posts it instead. So a
// window that forgets its callback cannot leave the screen without an end.
Callback CombineResultEffectComponent::whenRead() {
    struct End {
        Callback tell;
        ~End() { // nobody will say it any more; in a frame of its own, where it may fail
            if (tell) world().post(std::move(tell));
        }
    };
    auto end = std::make_shared<End>(whileAlive([this, number = shows] {
        // Compared when called, not when made: if another show has begun since, its reading must
        // not be ended by this one.
        if (number == shows) EndDisp();
    }));
    // The lambda keeps End alive, so the destructor cannot run while somebody may still call it.
    return [end] { callOnce(end->tell); };
}
void CombineResultEffectComponent::showWords() {
    auto &before = show.before, &after = show.after;
    auto ended = whenRead();
    auto& skills = *skillResultInfoWindow;
    switch (show.kind) {
    case Kind::SVT_COMBINE:
    case Kind::SVTEQ_COMBINE:
        // Speaks only when the level really rose and a voice was found. The empty callback leaves
        // the end to the numbers, so a long line doesn't hold it back.
        if (before->lv != after->lv && svtVoiceEntity)
            say(svtVoiceEntity->lotteryLevelUpVoice(after, show.voiceId), {});
        // With no figures to count there is nothing to wait for; a line already begun isn't
        // stopped by this.
        if (!show.isStatusShown) return EndDisp();
        return svtResultInfoWindow->setAfterSvtResultState(after, show.collectionLv, ended,
                                                           whileAlive([this, number = shows] {
                                                               // Passed on as an ordinary tap, so the phase decides
                                                               // what it does, but only while the same show is
                                                               // running.
                                                               if (number == shows) clickNext();
                                                           }));
    case Kind::LIMITUP:
    case Kind::MATERIAL_LIMIT_UP:
    case Kind::SPECIAL_ASCENSION:
        // The window is filled before he speaks, and the end of his voice ends the reading.
        limitUpResultCheck->checkResultLimitUp(show.kind, before, after, show.collectionLimitCnt);
        return say(ascensionVoice(true), ended);
    case Kind::SKILL_LEVELUP:
    case Kind::SKILLOPEN:
        return skills.OpenSkillUpResultInfo(show.targetId, show.targetLv, ended, show.targetIdOld, show.targetLvOld,
                                            before->svtId, before->getSkillIdList(), show.kind == Kind::SKILLOPEN,
                                            true);
    case Kind::SKILL_RANKUP:
    case Kind::SKILL_RANKUP_DUMMY: return showSkillRankUp();
    case Kind::TREASUREDVC_LEVELUP:
    case Kind::TREASUREDVCOPEN:
    case Kind::TREASUREDVC_RANKUP:
    case Kind::SECRET_TREASURE_RANKUP:
        return skills.OpenNpUpResultInfo(before, show.targetId, show.targetLv, ended, show.targetIdOld,
                                         show.targetLvOld, show.kind);
    case Kind::FRIENDSHIP_UP: return skills.OpenFriendshipUpResultInfo(before, show.oldFriendShipRank, ended);
    case Kind::POWER_UP: return skills.OpenPowerUpResultInfo(before, ended);
    case Kind::FRIENDSHIP_EXCEED: friendshipExceedResultWindow->SetFriendshipExceedInfo(before); return EndDisp();
    case Kind::COMMAND_CARD_EXCEED:
        commandCardExceedResultWindow->SetCommandCardExceedInfo(before, show.cardIndex, show.paramBefore);
        return EndDisp();
    case Kind::COSTUME_COMBINE: return say(costumeVoice(), whileAlive([this] { collectCostumePages(); }));
    case Kind::SECRET_TREASURE_DEVICE_QUEST_CLEAR:
    case Kind::SECRET_TREASURE_DEVICE_SVT_GET: return endSecretDevice();
    // Left for here are NAME_REVEAL and LV_EXCEED, whose effect says everything, so a tap may
    // close them straight away.
    default: return EndDisp();
    }
}

// ---- what he says
VoiceLines CombineResultEffectComponent::ascensionVoice(bool isPlayVoice) const {
    if (!svtVoiceEntity) return {};
    auto& after = *show.after;
    // With the same card before and after, the general lines serve. With a new card, the last
    // stage has lines of its own, chosen by displayType, and an earlier one goes by its number. Of
    // several entries the first is taken, and an empty list gives silence.
    auto list = !isCardChanged()          ? svtVoiceEntity->getLimitCntUpVoiceList()
                : after.isLimitCountMax() ? svtVoiceEntity->getCntStopVoiceList(show.displayType, isPlayVoice)
                                          : svtVoiceEntity->getSpecificLimitCntUpVoiceList(after.limitCount);
    return list.empty() ? VoiceLines() : list[0];
}
VoiceLines CombineResultEffectComponent::costumeVoice() const {
    auto list = svtVoiceEntity ? svtVoiceEntity->getCostumeGetVoiceList(show.costumeId) : VoiceList();
    return list.empty() ? VoiceLines() : list[0];
}
void CombineResultEffectComponent::say(const VoiceLines& lines, Callback end) {
    // Set before Say, so that even the first line finds its face. Both figures follow it where
    // they exist, since either may be the one in view.
    voice->onLine = whileAlive([this](const ServantVoiceData& line) {
        for (auto& figure : {currentSvtFigure, limitUpSvtFigure}) {
            if (figure) figure->SetFace(Face::Type(line.face));
        }
    });
    voice->balloon = 0; // on whoever speaks, so that the figures beside him can be read
    voice->readingTime = 1;
    voice->Say(lines, std::move(end));
}

// ---- a strengthened skill. Another version may still be in use: then the new one is shown as not released.
void CombineResultEffectComponent::showSkillRankUp() {
    auto& skills = table<ServantSkillMaster>();
    auto& who = *show.before;
    List<int32_t> slots = List<int32_t>::empty();
    Ref<ServantSkillEntity> target;
    for (int32_t num = 1; num <= BalanceConfig::SvtSkillListMax; ++num) {
        auto versions = skills.getEntityListFromIdNum(who.svtId, num);
        auto found = std::ranges::find_if(versions, [&](auto& row) { return row->skillId == show.targetId; });
        auto row = found != versions.end() ? target = *found : skills.getEntityFromId(who.svtId, num, 1);
        if (row) slots.add(row->skillId);
    }
    bool isRelease = false;
    // Not reached by SKILL_RANKUP_DUMMY, or when no slot holds the target: the flag then stays
    // false.
    if (target && show.kind == Kind::SKILL_RANKUP) {
        int32_t look = who.getDispLimitCount();
        auto known =
            who.IsHeroine() ? table<UserServantCollectionMaster>().getEntityFromId(userId(), who.svtId) : nullptr;
        // Uses the highest of the displayed stage and the costumes owned. A stage of 4 with
        // costumes 11 and 12 gives 12. Without a collection row, orEmpty leaves the stage as it
        // is.
        for (auto costume : orEmpty(known ? known->getCostumeList() : List<int32_t>())) look = std::max(look, costume);
        isRelease = std::ranges::any_of(
            skills.getEntityListFromSkillId(who.svtId, target->num, show.targetIdOld),
            [&](auto& row) { return row->isEnable(false) && row->isUse(userId(), who.lv, who.limitCount, look); });
    }
    skillResultInfoWindow->OpenSkillUpResultInfo(show.targetId, show.targetLv, whenRead(), show.targetIdOld,
                                                 show.targetLvOld, who.svtId, slots, false, isRelease);
}

// ---- what a costume changes of the heroine; each page waits for a tap
void CombineResultEffectComponent::collectCostumePages() {
    auto &before = show.before, &after = show.after;
    auto servant = table<ServantMaster>().getEntityFromId(before->svtId);
    bool isHeroine = servant && servant->checkIsHeroineSvt();
    if (!isHeroine || MeridelSceneManager::checkNowScene(SceneList::Type::MyRoom)) return EndDisp();
    auto& window = *skillResultInfoWindow;
    List<Ref<SkillInfo>> oldSkills, newSkills;
    before->getSkillInfo(oldSkills);
    after->getSkillInfo(newSkills);
    // Skills are compared by their place in the list, and only as far as both lists reach.
    for (size_t i = 0; i < std::min(oldSkills.size(), newSkills.size()); ++i) {
        auto &was = *oldSkills[i], &is = *newSkills[i];
        if (was.id == is.id && was.lv == is.lv) continue;
        // The announcement goes in once, ahead of the first change. If skills 2 and 3 differ, the
        // queue is announcement, 2, 3.
        if (pages.empty()) pages.push_back([&window, before] { window.OpenSkillChangeMessage(before->svtId, {}); });
        // Each page keeps its own references to both skills, since the lists are gone by the time
        // it is tapped open.
        pages.push_back([&window, was = oldSkills[i], is = newSkills[i], name = show.costumeName] {
            window.OpenSkillChangeResultInfo(was->id, was->lv, is->id, is->lv, name, {});
        });
    }
    // First the phase must be Ended, or taps wouldn't open the remaining pages. The first page
    // then opens without a tap.
    EndDisp();
    if (!pages.empty()) showNextPage();
    Ref<TreasureDvcInfo> was, is; // a device alone waits until the costume has been seen
    before->getTreasureDeviceInfo(was);
    after->getTreasureDeviceInfo(is);
    // Added after showNextPage on purpose: behind skill pages it simply comes last, but alone it
    // would otherwise open at once and cover the costume.
    if (was && is && (was->id != is->id || was->lv != is->lv))
        pages.push_back([&window, was, is] { window.OpenNpUpResultInfo(was->id, was->lv, is->id, is->lv, {}); });
}
// The queue must not be empty; both callers check that. The page leaves the queue before it runs,
// so it may add pages or clear them without destroying itself.
void CombineResultEffectComponent::showNextPage() {
    auto page = std::move(pages.front());
    pages.pop_front();
    page();
}

// ---- a hidden device: its change follows on a screen of its own, and the server hears that it was seen
void CombineResultEffectComponent::endSecretDevice() {
    auto ui = CommonUI::Instance();
    auto known = table<UserServantCollectionMaster>().getEntityFromId(userId(), show.secretSvtId);
    // Taken out before anything else opens: begin tells a callback it finds there, and this one
    // must wait until the server has answered.
    auto tell = std::exchange(callbackFunc, nullptr);
    // A reveal needs a flag, a collection row to show and a UI to open it; if one is missing, the
    // message below takes its place.
    if (show.secretFlagId > 0 && known && ui) {
        // Holds copies, not this show, which will have been replaced when the second screen is
        // closed.
        auto seen = [svtId = show.secretSvtId, flagId = show.secretFlagId, tell](bool) {
            NetworkManager::getRequest<CardServantFlagRequest>([tell](auto&) {
                if (tell) tell(true); // also when the server refused: it is shown again next time
            })->beginRequest(svtId, flagId);
        };
        auto who = make<UserServantEntity>(*known);
        // The same level is given for old and new, so the second screen shows only the change from
        // one device to the other.
        int32_t lv = who->treasureDeviceLv1;
        auto next = [=, now = show.targetId, old = show.targetIdOld] {
            ui->OpenNobleCombineResult(Kind::SECRET_TREASURE_RANKUP, who, now, lv, seen, old, lv);
        };
        return void(ui->maskFadeout(MaskFade::Kind::BLACK, MeridelSceneManager::DEFAULT_FADE_TIME, next));
    }
    // Emptied as it is taken, so the message is given once. A show begun by getting a servant
    // carries none and goes straight to the callback.
    if (auto message = std::exchange(show.message, nullptr)) {
        auto servant = table<ServantMaster>().getEntityFromId(show.secretSvtId);
        // The Show holds no quest id, so the quest's name comes from the terminal's current one;
        // without a row it stays blank.
        auto quest = table<QuestMaster>().getEntityFromId(TerminalPramsManager::QuestId);
        auto name = servant ? servant->getName() : "";
        message(BalanceConfig::CloseSecretTreasureDeviceQuestClear
                    ? LocalizationManager::Format("QUEST_AFTER_MESSAGE_SECRET_TREASURE_DEVICE_2", name)
                    : LocalizationManager::Format("QUEST_AFTER_MESSAGE_SECRET_TREASURE_DEVICE",
                                                  quest ? quest->getQuestName() : "", name));
    }
    auto told = [tell] {
        if (tell) tell(true);
    };
    // The callback hears of it when the screen is black, or at once when there is no UI to darken
    // it.
    ui ? void(ui->maskFadeout(MaskFade::Kind::BLACK, MeridelSceneManager::DEFAULT_FADE_TIME, told)) : told();
}
}
