/*
 * Works out what a servant's growth has opened and lists it in a window over the result.
 * checkResultLimitUp compares the servant before and after, gathers released quests through
 * openedQuests and a changed skill through learntSkill, and hands both to the window as one list.
 * The window waits as a page of the combine result when it lies below one, and opens at once
 * otherwise. Its rows are copies of one hidden template, made anew at each opening.
 */
#include "game/reward/limit_up_result_check_component.h"
#include "engine/view/grid.h"
#include "engine/view/label.h"
#include "game/common/wrap_control_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/quest/quest_check.h"
#include "game/reward/combine_result_effect_component.h"
#include "game/sound/sound_manager.h"
#include "game/userdata/user_servant.h"

namespace game {
FIELDS(OpenInfoWindowComponent, resultInfoGrid, infoTemplate)
FIELDS(LimitUpResultCheckComponent, openInfowindowComp)

ResultInfos openedQuests(const std::vector<int32_t>& ids) {
    ResultInfos infos;
    auto add = [&](const QuestEntity& quest, const char* title) {
        infos.push_back({text(title), LocalizationManager::Format("OPEN_EVENT_QUEST_NAME", quest.getQuestName())});
    };
    // Ids of 0 or below, ids without a row and quests of other types than these three add nothing,
    // so the result can be shorter than the ids, or empty.
    for (auto id : ids) {
        auto quest = id > 0 ? table<QuestMaster>().getEntityFromId(id) : nullptr;
        if (!quest) continue;
        if (quest->type == int32_t(QuestEntity::enType::HEROBALLAD)) add(*quest, "OPEN_HERO_QUEST_TITLE");
        if (quest->type == int32_t(QuestEntity::enType::FRIENDSHIP)) add(*quest, "OPEN_STORY_QUEST_TITLE");
        if (quest->type == int32_t(QuestEntity::enType::EVENT)) add(*quest, "OPEN_EVENT_QUEST_TITLE");
    }
    return infos;
}
ResultInfos learntSkill(const UserServantEntity& before, const UserServantEntity& after, const List<int32_t>& oldSkills,
                        const List<int32_t>& newSkills) {
    auto info = [](const char* title, int32_t id, int32_t lv) {
        std::string name, detail;
        if (auto skill = table<SkillMaster>().getEntityFromId(id)) skill->getSkillMessageInfo(name, detail, lv);
        return ResultInfo{text(title), LocalizationManager::Format("GET_SKILL_NAME", name), detail};
    };
    // Only slots that both lists have are compared, and the first change returns: {10, 20} against
    // {10, 25} tells of 25 in slot 1 and looks no further.
    for (size_t i = 0; i < std::min(oldSkills.size(), newSkills.size()); ++i) {
        if (oldSkills[i] == newSkills[i] || newSkills[i] <= 0) continue;
        // A slot that was empty may have no level yet, so the text is asked for level 1 at least.
        auto lv = std::max(after.getSkillLevel(int32_t(i)), 1);
        // An empty slot that got filled is told as one gain for everybody; only a heroine whose
        // old skill was replaced reaches the pair below.
        if (oldSkills[i] < 1 || !after.IsHeroine()) return {info("GET_SKILL_TITLE", newSkills[i], lv)};
        auto was = info("BEFORE_CHANGE_SKILL_SUB_TITLE", oldSkills[i], std::max(before.getSkillLevel(int32_t(i)), 1));
        was.title = text("CHANGE_SKILL_TITLE") + "　" + was.title;
        return {was, info("AFTER_CHANGE_SKILL_SUB_TITLE", newSkills[i], lv)};
    }
    return {};
}

// ---- the window
void OpenInfoWindowComponent::list(const ResultInfos& infos) {
    infoTemplate->isActive(false);
    // Walks a copy of the children, so that destroying them can't disturb the loop.
    for (auto old : std::vector(resultInfoGrid->children())) destroy(old);
    constexpr float Room = 484, Below = 200; // on the screen, down to the words that lead on
    // Long lists shrink to fit, short ones are never enlarged: five rows of 121 make 605 and a
    // scale of 0.8, two rows keep 1. Taking the maximum with Room also keeps an empty list from
    // dividing by zero.
    float height = 0, row = infoTemplate->size.y, all = row * float(infos.size()), scale = Room / std::max(all, Room);
    resultInfoGrid->localScale(Vec3(scale));
    // Raises the grid only when its lower half would reach below -200: a full height of 484 moves
    // it up by 42, one of 400 or less leaves it at 0.
    resultInfoGrid->localPosition({0, std::max(all * scale / 2 - Below, 0.0f), 0});
    for (auto& info : infos) {
        Ptr<GameObject> one = createObject(infoTemplate, resultInfoGrid);
        // Centres the rows around the grid's origin: three rows of 100 lie at 100, 0 and -100.
        one->localPosition({0, row * (float(infos.size()) - 1) / 2 - height, 0});
        one->isActive(true);
        height += row;
        auto write = [&](const char* name, const std::string& text) {
            auto place = one->find(name);
            if (auto label = place ? place->get<Label>() : nullptr)
                WrapControlText::textBBCodeAdjust(label, text, label->fontSize());
        };
        write("title", info.title);
        write("name", info.name);
        write("detail", info.detail);
    }
}
void OpenInfoWindowComponent::OpenResultInfo(const ResultInfos& infos, Callback callback) {
    SoundManager::playSystemSe(SystemSeKind::STATUS_OPEN);
    list(infos);
    Open(std::move(callback));
}
void OpenInfoWindowComponent::OpenAfterResult(const ResultInfos& infos) {
    if (infos.empty()) return;
    // Keeps its own copy of the list, as the page may come up after the caller's list is gone.
    auto open = whileAlive([this, infos] { OpenResultInfo(infos, {}); });
    auto result = gameObject().getAbove<CombineResultEffectComponent>();
    result ? result->addPage(open) : open();
}
void OpenInfoWindowComponent::Close() { Init(); }

// ---- ascensions
void LimitUpResultCheckComponent::checkResultLimitUp(AnyKind kind, const Ref<UserServantEntity>& base,
                                                     const Ref<UserServantEntity>& res,
                                                     int32_t baseCollectionLimitCnt) {
    using Kind = CombineResultEffectComponent::Kind;
    auto servant = table<ServantMaster>().getEntityFromId(res->svtId);
    if (!servant || !servant->IsServant()) return;
    auto highest = base->getLimitCntMax();
    auto& quests = clsQuestCheck::Instance();
    ResultInfos news;
    // A special ascension asks for quests of all types between the stage before and the next,
    // capped at the highest; other kinds pass only the stage before.
    if (baseCollectionLimitCnt >= 0)
        news = openedQuests(kind == Kind::SPECIAL_ASCENSION
                                ? quests.GetReleaseQuestIdByServantLimit(res->svtId, baseCollectionLimitCnt,
                                                                         std::min(baseCollectionLimitCnt + 1, highest),
                                                                         QuestEntity::TypeFlag::ALL)
                                : quests.GetReleaseQuestIdByServantLimit(res->svtId, baseCollectionLimitCnt));
    bool isStep = kind == Kind::SPECIAL_ASCENSION || kind == Kind::MATERIAL_LIMIT_UP;
    // The stage whose skills count as new: from 2 of 4 it is 3, from 4 of 4 it stays 4. Other
    // kinds pass -1 instead of a stage.
    int32_t stage = isStep ? std::min(base->limitCount + 1, highest) : -1;
    for (auto& info :
         learntSkill(*base, *res, base->getSkillIdList(-1, base->limitCount), res->getSkillIdList(-1, stage)))
        news.push_back(info);
    openInfowindowComp->OpenAfterResult(news);
}
}
