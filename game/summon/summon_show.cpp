// What follows a successful draw: the cards are turned over, newcomers introduce themselves, and all are listed.
#include "engine/core/answer.h"
#include "engine/core/random.h"
#include "engine/scene/graph.h"
#include "game/common/helpers/at_last.h"
#include "game/common/kinds/svt_class_attri.h"
#include "game/common/kinds/svt_type.h"
#include "game/common/weight_rate.h"
#include "game/header/title_info_control.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/tables/battle/command_code.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_group.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/quest/quest_check.h"
#include "game/scenes/meridel_scene_manager.h"
#include "game/sound/sound_manager.h"
#include "game/status/servant_status_dialog.h"
#include "game/summon/mask_with_opening.h"
#include "game/summon/summon_control.h"
#include "game/summon/summon_effect_component.h"
#include "game/summon/summon_info_control.h"
#include "game/summon/summon_purse.h"
#include "game/summon/summon_result_component.h"
#include "game/ui/common/common_ui.h"
#include "game/ui/common/main_menu_bar.h"
#include "game/userdata/user_command_code.h"
#include "game/userdata/user_servant.h"

namespace game {
static constexpr float FadeTime = MeridelSceneManager::DEFAULT_FADE_TIME;
using Effect = SummonEffectComponent;

// ---- how the cards appear
Effect::SummonInfo summonInfoOf(const GachaInfos& item, float chance, const std::function<int32_t(int32_t)>& draw) {
    // All chance comes in through the parameters, so equal arguments give an equal result. Rarity,
    // card type, notice and rank-up keep their defaults unless a step below sets them.
    Effect::SummonInfo info{.ServantId = item.objectId,
                            .LimitCount = item.limitCount,
                            .IsNewCard = item.isNew,
                            .userServantId = item.userSvtId};
    // Codes are looked up in a table of their own and leave here, so they get neither a notice nor
    // a rank-up.
    if (item.isCommandCode()) {
        info.CardType = Effect::CardType::COMMAND_CODE;
        if (auto code = table<CommandCodeMaster>().getEntityFromId(item.objectId))
            info.Rarity = Rarity::TYPE(code->rarity);
        return info;
    }
    auto servant = table<ServantMaster>().getEntityFromId(item.objectId);
    if (!servant) return info;
    if (auto stage = table<ServantLimitMaster>().getEntityFromId(item.objectId, item.limitCount))
        info.Rarity = Rarity::TYPE(stage->rarity);
    using Type = SvtType::Type;
    auto type = Type(servant->type);
    // Materials aren't announced as new, even if the draw says so. SVT_EQUIP_MATERIAL is in this
    // list and in the last one: it loses the mark but gets the same card type as equipment.
    if (isOneOf(type, {Type::COMBINE_MATERIAL, Type::STATUS_UP, Type::SVT_EQUIP_MATERIAL})) info.IsNewCard = false;
    if (isOneOf(type, {Type::COMBINE_MATERIAL, Type::STATUS_UP})) info.CardType = Effect::CardType::OTHER;
    if (isOneOf(type, {Type::SERVANT_EQUIP, Type::SVT_EQUIP_MATERIAL})) info.CardType = Effect::CardType::CANCER;
    if (info.CardType != Effect::CardType::SERVANT) return info;

    // The best may be announced, or seem to be less at first; never both.
    using Notice = Effect::NoticeEffect;
    bool isBest = info.Rarity == Rarity::TYPE::SSRARE, isGood = info.Rarity == Rarity::TYPE::SRARE;
    if (!isBest && !isGood) return info;
    WeightRate<Notice> notices;
    // The weights add up to 100 in both cases: 60, 20 and 20 for SSRARE, 60 and 40 for SRARE,
    // which can't be given the SSR notice.
    notices.setWeight(60, Notice::NONE);
    notices.setWeight(isBest ? 20 : 40, Notice::SR);
    if (isBest) notices.setWeight(20, Notice::SSR);
    info.NoticeRarity = notices.getData(draw(notices.getTotalWeight()));
    using Class = SvtClassAttri::TYPE;
    bool isOfOwnMetal = isOneOf(Class(servant->classId),
                                {Class::RULER, Class::ALTEREGO, Class::AVENGER, Class::MOONCANCER, Class::FOREIGNER});
    // The notice has to be drawn before this, since a rank-up requires NONE. With an evenly spread
    // chance, an eligible SSRARE ranks up in about 12 of 100 cases (0.6 times 0.2) and an SRARE in
    // about 24 (0.6 times 0.4).
    info.IsRankUp =
        servant->IsServant() && !isOfOwnMetal && chance < (isBest ? 0.2f : 0.4f) && info.NoticeRarity == Notice::NONE;
    return info;
}
static std::vector<Effect::SummonInfo> summonInfosOf(const List<Ref<GachaInfos>>& drawn) {
    auto unskippable = table<ConstantStrMaster>().GetValueArray("SUMMON_SKIP_STOP_SERVANT_IDS");
    // Because it is shared, the cards of a draw agree: at 0.3 an eligible SRARE without a notice
    // ranks up but no SSRARE does, while at 0.1 both can.
    auto chance = randomRange(0.f, 1.f); // one for all of them
    std::vector<Effect::SummonInfo> infos;
    for (auto& item : drawn) {
        auto& info = infos.emplace_back(summonInfoOf(*item, chance, [](int32_t sum) { return randomRange(0, sum); }));
        // Codes are left out because their numbers could equal a servant's id. A missing constant
        // counts as an empty list.
        info.IsSkipStop = !item->isCommandCode() && std::ranges::count(orEmpty(unskippable), item->objectId) > 0;
    }
    return infos;
}

// ---- from the cards to the list
static Answer<Told> uncover() {
    return answer<Told>([](auto tell) { CommonUI::Instance()->maskFadein(FadeTime, tell); });
}
static Answer<Told> cover() {
    return answer<Told>([](auto tell) { CommonUI::Instance()->maskFadeout(MaskFade::Kind::BLACK, FadeTime, tell); });
}
void SummonControl::takeDownloadedReveal() {
    auto& loaded = effects.entry();
    auto seed = loaded ? loaded->GetObject<GameObject>("SummonEffect2Prefab") : nullptr;
    // Checked before anything is replaced: if the download lacks the prefab or the prefab lacks
    // the component, the built-in reveal stays in use.
    if (!seed || !seed->getBelow<SummonEffectComponent>()) return;
    auto& builtIn = summonInstance->gameObject();
    auto made = createObject(seed, builtIn.parent());
    // The copy takes over parent and name, so a search by the old name still finds the reveal. The
    // old object is destroyed last, as both are read from it and summonInstance must point
    // elsewhere by then.
    made->name(builtIn.name());
    summonInstance = made->getBelow<SummonEffectComponent>();
    if (auto graph = made->get<StateMachine>()) graph->set("SummonRoot", &gameObject().root());
    destroy(&builtIn);
}
// Of several the player sees first who has come; then the newcomers say a word each.
Task SummonControl::showAllDrawn() {
    // Has to come before awaitNext, because it switches to the buttons and would undo the switch
    // to the single tap.
    summonResultInfo->initGachaResultList(gachaResInfoList);
    auto next = answer<Told>([this](auto tell) { summonResultInfo->awaitNext(tell); });
    touchBlocker->gameObject().isActive(false); // until the end, where a new player is led on
    co_await uncover();
    co_await next;
    co_await cover();
    summonResultInfo->gameObject().isActive(false);
}
Task SummonControl::showDrawn() {
    auto drawn = gachaResInfoList;
    MainMenuBar::setMenuActive(false);
    co_await cover();
    setDispSummonInfo(false);
    titleInfo->setBackBtnEnable(false); // until the end
    showPurse();
    SoundManager::playBgm("BGM_SUMMON_1");
    // Loaded at the first draw and kept; later draws find the entry and don't wait.
    if (!effects.entry()) co_await answer<Told>([&](auto tell) { effects.loadOrTell({"Effect/Summon"}, tell); });
    // A single draw that yields two cards. The flag goes to the reveal and also skips the list of
    // all cards before the introductions.
    bool hasBonus = gachaParamData.gachaTime == 1 && drawn.size() == 2; // which is to be noticed
    {
        // Bound to the inner braces: the background parts come back as soon as the reveal is over,
        // before anything else is shown. whileAlive keeps the call from reaching a control that no
        // longer exists.
        auto again = atLast(whileAlive([this] { SetDispBgParts(true); }));
        SetDispBgParts(false);
        co_await answer<Told>([&](auto tell) {
            summonInstance->Play(summonInfosOf(drawn), currentGachaInfo->summon->id, hasBonus, tell);
        });
    }
    std::set<std::pair<bool, int32_t>> introduced;
    std::vector<Ref<GachaInfos>> newcomers;
    for (auto& item : drawn) {
        // A kind is introduced once even if the draw holds it twice. Sold cards are passed over
        // without an entry in introduced, so a later copy that was kept still counts.
        if (item->isNew && !item->isSold() && introduced.emplace(item->isCommandCode(), item->objectId).second)
            newcomers.push_back(item);
    }
    // showAllDrawn covers the screen again before it returns, so maskBgObject is switched on
    // behind black whenever the list was shown.
    if (drawn.size() > 1 && !hasBonus && !newcomers.empty()) co_await showAllDrawn();
    maskBgObject->isActive(true);
    co_await uncover();
    for (auto& item : newcomers) co_await introduce(item);
    // The first drawn servant that has a secret treasure device to release. It is shown here only
    // if nobody was introduced, since introduce does this for its own servant.
    auto secret = std::ranges::find_if(drawn, [](auto& item) {
        return !item->isCommandCode() && table<ServantFlagReleaseMaster>().isSecretTreasureDevice(item->objectId);
    });
    if (introduced.empty() && secret != drawn.end()) {
        co_await cover();
        co_await revealSecret((*secret)->objectId);
    }
    // The task ends on a black screen; uncovering what follows is left to whoever awaits it.
    co_await cover();
}
void SummonControl::SetDispBgParts(bool isShown) {
    // Parts that can't be found are skipped, so a background without some of these names works
    // too.
    for (auto name : {"ring_gard1_1", "ring_gard1_2", "ring_gard1_3", "ring_gard2_1", "ring_gard2_2", "ring_gard2_3",
                      "center_glow"})
        if (auto part = gameObject().find(name)) part->isActive(isShown);
}
void SummonControl::showPurse() { // what is left of it stands below all that follows
    summonInfoCtr->purse->show(currentGachaInfo->summon->type == GachaRqParamData::FRIEND_POINT);
}
void SummonControl::showResult() {
    auto& summon = *currentGachaInfo->summon;
    setDispSummonInfo(false);
    summonResultInfo->initGachaResultList(gachaResInfoList);
    // Worked out from the draw just made; if no further one is possible the result is empty and
    // the repeat button turns grey.
    summonResultInfo->setAgain(wayToDrawAgain(summon, gachaParamData));
    showPurse();
    bool hasNewEquip = std::ranges::any_of(gachaResInfoList, [](auto& item) {
        // Codes aren't looked up, because their number could match the row of an unrelated
        // servant.
        auto row = item->isCommandCode() ? nullptr : table<ServantMaster>().getEntityFromId(item->objectId);
        return item->isNew && row && row->IsServantEquip();
    });
    using Flag = TutorialFlag::Id;
    // The picture is opened only after the scene's own tutorial has been seen and while the one
    // for equipment hasn't. The second flag is handed to the dialog.
    if (hasNewEquip && TutorialFlag::Get(Flag::TUTORIAL_LABEL_GACHA_SCENE) &&
        !TutorialFlag::Get(Flag::TUTORIAL_LABEL_GACHA_SVT_EQUIP))
        CommonUI::Instance()->OpenTutorialImageDialog(TutorialFlag::ImageId::FIRST_EQUIP,
                                                      Flag::TUTORIAL_LABEL_GACHA_SVT_EQUIP, nullptr);
}
// Starts and ends with the screen uncovered, on the early return as well, so the loop in showDrawn
// can run one newcomer after the other.
Task SummonControl::introduce(Ref<GachaInfos> newcomer) {
    auto ui = CommonUI::Instance();
    auto code =
        newcomer->isCommandCode() ? table<UserCommandCodeMaster>().getEntityFromId(newcomer->userSvtId) : nullptr;
    auto owned = newcomer->isCommandCode() ? nullptr : table<UserServantMaster>().getEntityFromId(newcomer->userSvtId);
    auto servant = owned ? table<ServantMaster>().getEntityFromId(owned->svtId) : nullptr;
    // Neither an owned code nor a servant with master data was found, so there is nothing to open.
    // Past this point exactly one of the two is set, and the choice between the dialogs relies on
    // it.
    if (!code && !servant) co_return;
    // Equipment and codes have no line to say; they skip both the voice scene and the secret
    // treasure device.
    bool speaks = servant && servant->IsServant();
    if (speaks)
        co_await answer<Told>([&](auto tell) {
            clsQuestCheck::Instance().mfInit();
            clsQuestCheck::Instance().PlayGacha(owned->id, owned->svtId, newcomer->limitCount, tell);
        });
    co_await cover();
    // The dialog opens behind black and lifts the mask itself through opened; the task goes on
    // when the dialog answers.
    co_await answer<bool>([&](auto tell) {
        constexpr auto Kind = ServantStatusDialog::Kind::FIRST_SINGLE_GET;
        auto opened = [ui] { ui->maskFadein(FadeTime); };
        code ? ui->OpenServantStatusDialog(Kind, code, tell, opened)
             : ui->OpenServantStatusDialog(Kind, owned, tell, opened);
    });
    co_await cover();
    ui->CloseServantStatusDialog();
    // Stands between cover and uncover because revealSecret expects a black screen.
    if (speaks) co_await revealSecret(owned->svtId);
    co_await uncover();
}
Task SummonControl::revealSecret(int32_t servantId) { // on a black screen; those without one are passed over
    co_await answer<bool>([&](auto tell) { CommonUI::Instance()->OpenSecretTreasureDeviceForSvtGet(servantId, tell); });
}
}
