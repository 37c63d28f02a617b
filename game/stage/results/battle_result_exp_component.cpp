/*
 * Runs the page of experience: two gauges, one for the player's level and one for the equip, climb
 * from the old values to the new, then windows for level-ups and records follow. setResultData()
 * pairs the reply's old rows with the tables' present ones and fills all windows ahead of time, so
 * Init() and it must come before Open(). Open() sets countsSince_, update() counts from it and
 * tells "NEXT" at the end; below 0 it means that nothing counts. After that each check either
 * opens its window or tells at once that there is none.
 */
#include "game/stage/results/battle_result_exp_component.h"
#include "engine/core/answer.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/tween.h"
#include "engine/view/bars.h"
#include "engine/view/label.h"
#include "engine/view/sprite.h"
#include "game/assets/atlas_manager.h"
#include "game/assets/master_figure_managers.h"
#include "game/battle/battle_data.h"
#include "game/common/format_text.h"
#include "game/common/kinds/gender.h"
#include "game/common/ui/colours.h"
#include "game/common/ui/fetch_pictures.h"
#include "game/figure/flat_figure.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/equip.h"
#include "game/masterdata/tables/battle/equip_exp.h"
#include "game/masterdata/tables/battle/skill.h"
#include "game/masterdata/tables/event/event.h"
#include "game/masterdata/tables/shop/gift.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/sound/sound_manager.h"
#include "game/stage/results/battle_result_component.h"
#include "game/stage/results/battle_result_master_up_status_component.h"
#include "game/stage/results/battle_result_popup_window_component.h"
#include "game/userdata/user_equip.h"
#include "game/userdata/user_game.h"

namespace game {
FIELDS(ResultExpBlock, lvLabel, getexpLabel, atexpLabel, nextSprite, slider)
FIELDS(BattleResultExpComponent, time_exptotal, figureRoot, master, equip, mst_Title, equip_Title, equip_nameLabel,
       masterupwindow, equipupwindow, damageRecordWindow, masterLevelwindowSprite, eqLevelwindowSprite, upParamList,
       lvUpRewardSpArray, lvUpRewardLabelArray, equip_oldlevelLabel, equip_newlevelLabel, equip_confLabel,
       damage_recordLabel, damage_battleLabel, damage_recordRenewalSp, knockdownRecordWindow)
CALLABLE(BattleResultExpComponent, checkMasterLevelUp, activeTouch, closeMasterUp, checkEquipLevelUp, closeEquipUp,
         checkDamageRecord, closeDamageRecord, checkOpenKnockdownRecord, closeKnockdownRecord, Close)

// ---- a gauge
void ResultExpBlock::show(const std::string& level, int64_t gained, int64_t exp, int64_t begin,
                          std::optional<int64_t> end) {
    lvLabel->text(level);
    getexpLabel->text(formatText("+ {0:N0}", gained));
    // No end means the highest level: the sprite goes, the text for full experience stands in, and
    // the gauge is full.
    nextSprite->isActive(end.has_value());
    atexpLabel->text(end ? formatText("{0:N0}", *end - exp) : text("RESULT_EQUIP_MAXEXP"));
    // From 100 to 300 with 150 held, the gauge stands at 0.25 and 150 are missing. A level whose
    // end isn't above its begin counts as full, which also keeps the division from zero.
    slider->value(end && *end > begin ? float(double(exp - begin) / double(*end - begin)) : 1);
}

void BattleResultExpComponent::Init() {
    begin();
    for (auto shown : {masterupwindow.get(), equipupwindow.get(), damageRecordWindow.get()})
        shown->setInitData(BattleWindowComponent::ACTIONTYPE::ALPHA, 0.15f, false);
    // This window is optional, so it is tested before it is set up, filled or opened.
    if (knockdownRecordWindow) knockdownRecordWindow->InitPopup();
    mst_Title->text(text("BATTLE_RESULTEXP_MASTERTITLE"));
    equip_Title->text(text("BATTLE_RESULTEXP_EQUIPTITLE"));
}

// ---- what has come
void BattleResultExpComponent::setResultData(const resultData& result, const BattleData& battle,
                                             const QuestKnockdownResult& knockdowns) {
    // Both lists need at least one row, which the caller has to make sure of. The new equip is
    // looked up by the old one's id, so the two rows are the same piece before and after.
    oldGame = result.oldUserGame[0];
    oldEquip = result.oldUserEquip[0];
    newGame = table<UserGameMaster>().getEntityFromId(oldGame->userId);
    newEquip = table<UserEquipMaster>().getEntityFromId(oldEquip->id);
    // If a table has no row, the old one stands for the new: the gain is 0 and no level-up window
    // opens.
    if (!newGame) newGame = oldGame;
    if (!newEquip) newEquip = oldEquip;
    genderType_ = battle.battleGenderType;
    bestTurnDamage = battle.maxTurnDamageInBattle;
    // This only decides whether the counting has a sound; the gauges run through their time either
    // way.
    updateFlg = oldGame->exp != newGame->exp || oldEquip->exp != newEquip->exp;
    equip_nameLabel->text(EquipMaster::getEquipName(oldEquip->equipId).value_or(""));
    // Puts the gauges at the old values, so that the page doesn't open with the final ones.
    UpdateValue(0);
    layOutMasterRows(result.masterLvRewardInfos);
    listEquipSkills();

    // Only a higher value is a record, an equal one isn't. With 50000 on record and 62000 now,
    // both labels show 62000; with 40000 now, the record label keeps 50000.
    bool isRecord = battle.maxTurnDamageRecord < bestTurnDamage;
    damage_recordLabel->text(formatText("{0:N0}", isRecord ? bestTurnDamage : battle.maxTurnDamageRecord));
    damage_recordLabel->colour(isRecord ? RaisedColour : Colour(1));
    damage_battleLabel->text(formatText("{0:N0}", bestTurnDamage));
    damage_battleLabel->colour(isRecord ? Colour(1) : Colour(0.55f, 0.75f, 1, 1));
    damage_recordRenewalSp->isActive(isRecord);
    if (knockdownRecordWindow) knockdownRecordWindow->setData(knockdowns);
}
static int64_t between(int64_t from, int64_t to, double part) {
    // At the end the target is returned as it is, free of rounding. Before that the step is
    // rounded down: from 100 to 351 at 0.5 gives 225.
    return part >= 1 ? to : from + int64_t(std::floor(double(to - from) * part));
}
static std::string levelText(const char* key, int32_t level) {
    auto form = text(key);
    // A text equal to its key counts as not there, and the bare number is shown instead.
    return formatText(form == key ? "{0}" : form, level);
}
void BattleResultExpComponent::UpdateValue(double part) {
    auto& players = table<UserExpMaster>();
    int64_t exp = between(oldGame->exp, newGame->exp, part);
    // The level is found anew from the experience of the moment, so the gauge starts over whenever
    // the count passes a level.
    int32_t level = players.getLevel(exp, oldGame->lv);
    auto row = players.getEntityFromLevel(level), before = players.getEntityFromLevel(level - 1);
    // A row's experience is the total at which its level ends, so the level before gives the
    // begin, or 0 if there is none. If level 1 ends at 100 and level 2 at 300, then 250 fills the
    // gauge to 0.75. The gain is the whole one from the start and doesn't count up.
    master->show(levelText("BATTLE_RESULTEXP_MASTERLV", level), newGame->exp - oldGame->exp, exp,
                 before ? before->exp : 0,
                 row && level < players.getLevelMax() ? std::optional(row->exp) : std::nullopt);

    // The same for the equip, whose levels are looked up under its own id as well, since each
    // equip may end at another level.
    auto& outfits = table<EquipExpMaster>();
    int32_t id = newEquip->equipId, worn = int32_t(between(oldEquip->exp, newEquip->exp, part));
    int32_t stage = outfits.getLevel(id, worn, oldEquip->lv);
    auto step = outfits.getEntityFromId(id, stage), last = outfits.getEntityFromId(id, stage - 1);
    equip->show(levelText("BATTLE_RESULTEXP_EQUIPLV", stage), newEquip->exp - oldEquip->exp, worn, last ? last->exp : 0,
                step && stage < outfits.getLevelMax(id) ? std::optional<int64_t>(step->exp) : std::nullopt);
}
// Only what has risen has a row; the points are full again in any case.
void BattleResultExpComponent::layOutMasterRows(const List<Ref<MasterLvRewardInfo>>& rewards) {
    constexpr float TOP = 84, STEP = 35;
    // Stat rows and gifts share this height. A hidden row doesn't lower it, so no gaps appear: if
    // only the cost has risen, the rows stand at 84, 49 and 14.
    float y = TOP;
    auto row = [&](ParamList kind, const char* title, int32_t before, int32_t now, bool isAlways = false) {
        auto& shown = upParamList[size_t(kind)];
        shown.gameObject().isActive(isAlways || before < now);
        if (!isAlways && before >= now) return;
        shown.setTitle(title);
        shown.setData(before, now);
        shown.gameObject().localPosition({0, y, 0});
        y -= STEP;
    };
    row(MASTER_LEVEL, "BATTLE_RESULTEXP_MASTERLEVEL", oldGame->lv, newGame->lv, true);
    row(AP, "BATTLE_RESULTEXP_APMAX", oldGame->actMax, newGame->actMax);
    row(COST, "BATTLE_RESULTEXP_COSTMAX", oldGame->costMax, newGame->costMax);
    row(FRIENDKEEP, "BATTLE_RESULTEXP_FRIENDMAX", oldGame->friendKeep, newGame->friendKeep);
    row(FULL_AP, table<EventMaster>().IsBPEnable() ? "BATTLE_RESULTEXP_FULLAP_FULLBP" : "BATTLE_RESULTEXP_FULLAP", 0, 0,
        true);
    auto given = orEmpty(rewards);
    // If there are more gifts than icons, none are shown rather than a part of them.
    bool hasRoom = given.size() <= lvUpRewardSpArray.size();
    for (size_t i = 0; i < lvUpRewardSpArray.size(); ++i) {
        auto gift = hasRoom && i < given.size() ? given[i]->getGiftEntity() : nullptr;
        auto& icon = lvUpRewardSpArray[i];
        // The icon's parent is what gets hidden and moved, so the whole row goes along. An entry
        // without a gift takes no height.
        icon.gameObject().parent()->isActive(bool(gift));
        if (!gift) continue;
        std::string name, count;
        gift->GetInfo(name, count);
        AtlasManager::SetItem(&icon, gift->getIconImageId());
        // The labels are read with the icon's index, so there must be at least as many labels as
        // icons.
        lvUpRewardLabelArray[i].text(formatText(text("BATTLE_RESULTEXP_REWARD"), name, given[i]->num));
        icon.gameObject().parent()->localPosition({0, y, 0});
        parentComp().CreateRewardEffect(icon, "bit_reward_shine01");
        y -= STEP;
    }
    // The window grows with its rows: after three of them y is -21, which makes 105 + 104 = 209.
    masterLevelwindowSprite->height(int32_t(TOP - y) + 104);
}
void BattleResultExpComponent::listEquipSkills() {
    equip_oldlevelLabel->text(std::to_string(oldEquip->lv));
    equip_newlevelLabel->text(std::to_string(newEquip->lv));
    auto oldIds = oldEquip->getSkillIdList(), newIds = newEquip->getSkillIdList();
    auto oldLevels = oldEquip->getSkillLvList(), newLevels = newEquip->getSkillLvList();
    std::string lines;
    int32_t count = 0;
    // Skills are compared place by place: another id is a new skill, the same id with another
    // level a raised one. Unchanged places and skills without a row are left out. The lists of
    // levels must be as long as those of ids.
    for (size_t i = 0; i < std::min(oldIds.size(), newIds.size()); ++i) {
        auto skill = table<SkillMaster>().getEntityFromId(newIds[i]);
        bool isNew = oldIds[i] != newIds[i];
        if (!skill || (!isNew && oldLevels[i] == newLevels[i])) continue;
        lines += (isNew ? formatText(text("RESULT_EQEXP_GETSKILL"), skill->getName())
                        : formatText(text("RESULT_EQEXP_UPSKILLLV"), skill->getName(), newLevels[i])) +
                 "\n";
        ++count;
    }
    equip_confLabel->text(lines);
    // Two lines make a height of 210.
    eqLevelwindowSprite->height(30 * count + 150);
}

// ---- the gauges
static constexpr float SLIDE = 0.8f;
Task BattleResultExpComponent::bringMaster() { // once there is somebody to be seen
    auto place = figureRoot->localPosition();
    // The figure's place is moved 200 to the left before anything is made in it, so that it can
    // slide in from there.
    figureRoot->localPosition(place - Vec3(200, 0, 0));
    // Waits until CreatePrefab() calls back, as there is nothing to fetch pictures for before
    // that.
    co_await answer<Told>([this](auto tell) {
        MasterFigureManagerOld::CreatePrefab(figureRoot, UIMasterFigureRenderOld::FULL, Gender::Type(genderType_),
                                             oldEquip->equipId, 60, tell);
    });
    // Were the slide to start sooner, it could be over before the pictures arrive.
    co_await fetchPictures({figureRoot});
    PositionTween::begin(*figureRoot, SLIDE, place).ease = Ease::OutQuad;
}
void BattleResultExpComponent::Open() {
    gameObject().isActive(true);
    run(bringMaster());
    window->Open();
    // The count begins one slide's length from now and doesn't wait for bringMaster(), so a slow
    // picture can't hold up the page.
    countsSince_ = world().clock.time + SLIDE;
}
void BattleResultExpComponent::update() {
    if (countsSince_ < 0 || world().clock.time < countsSince_) return;
    // The player is kept, so the sound starts once and not again in each frame.
    if (updateFlg && !MeterSePlayer) MeterSePlayer = SoundManager::playSe("Battle", "ba24");
    // With a time_exptotal of 2, half a second of counting gives 0.25.
    double part = (world().clock.time - countsSince_) / time_exptotal;
    UpdateValue(std::min(part, 1.0));
    if (part < 1) return;
    // Cleared before telling, so that the next frame doesn't count again and "NEXT" is told once.
    countsSince_ = -1;
    if (auto sound = std::exchange(MeterSePlayer, nullptr)) sound->StopSe(0);
    tell("NEXT");
}

// ---- windows, one after the other
void BattleResultExpComponent::openWindow(BattleWindowComponent& shown, std::function<void()> opened) {
    if (auto clips = shown.gameObject().getBelow<ClipPlayer>()) {
        // Stopped first, so that the clip plays from its beginning if the window opens again.
        clips->stop();
        clips->play("bit_result_levelup01");
    }
    // The callback is bound to this component's life, since the window may finish opening after
    // the component is gone.
    shown.Open(whileAlive([opened] { Call(opened); }));
    SoundManager::playSystemSe(SeManager::SystemSeKind::STATUS_OPEN);
}
void BattleResultExpComponent::closeWindow(BattleWindowComponent& shown) {
    // Touches go off at once, so none is sent while the window closes; "END_PROC" follows only
    // when it is closed.
    parentComp().setTouch(false);
    shown.Close(whileAlive([this] { tell("END_PROC"); }));
}
void BattleResultExpComponent::activeTouch() { parentComp().setTouch(true); }
void BattleResultExpComponent::checkMasterLevelUp() {
    // The count may still be running if it was skipped. It is ended here with the final values and
    // without its sound, so update() can't tell a late "NEXT".
    countsSince_ = -1;
    UpdateValue(1);
    if (auto sound = std::exchange(MeterSePlayer, nullptr)) sound->StopSe(0);
    if (oldGame->lv >= newGame->lv) return tell("NEXT");
    // This window only tells that it is open and leaves the touch alone, while those for the equip
    // and the damage turn it on themselves.
    openWindow(*masterupwindow, [this] { tell("WAIT_OPEN"); });
}
void BattleResultExpComponent::checkEquipLevelUp() {
    oldEquip->lv < newEquip->lv ? openWindow(*equipupwindow, [this] { activeTouch(); }) : tell("CLOSE");
}
void BattleResultExpComponent::checkDamageRecord() {
    // A battle without any damage in a turn has nothing to compare, so its window is passed over.
    bestTurnDamage > 0 ? openWindow(*damageRecordWindow, [this] { activeTouch(); }) : tell("CLOSE");
}
void BattleResultExpComponent::checkOpenKnockdownRecord() {
    knockdownRecordWindow && knockdownRecordWindow->IsOpenPossible() ? knockdownRecordWindow->Open() : tell("CLOSE");
}
// Needs the window to be there, which checkOpenKnockdownRecord() tests before opening it.
void BattleResultExpComponent::closeKnockdownRecord() { knockdownRecordWindow->Close(); }
void BattleResultExpComponent::Close() { leave({}); }
}
