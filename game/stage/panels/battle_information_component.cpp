/*
 * Turns action records into short texts over the battle. Most go one way: a template is spawned
 * from the pool under a root, filled in, and often remembered in a slot, so that the next text of
 * that slot can give it back first. The two banners are instead made once in Initialize, kept, and
 * driven by clips for entry, flash and exit. Initialize must come before the show methods, as they
 * read the battle's data through the pointer it sets.
 */
#include "game/stage/panels/battle_information_component.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/resources.h"
#include "engine/view/label.h"
#include "game/assets/asset_manager.h"
#include "game/assets/spawner.h"
#include "game/battle/battle_logic_task.h"
#include "game/common/format_text.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/localization_manager.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/stage/cards/battle_performance_command_card.h"
#include "game/stage/cards/card_chains.h"
#include "game/stage/cards/card_effects.h"
#include "game/stage/director/battle_performance.h"
#include "game/stage/effects/battle_effect_utility.h"
#include "game/stage/panels/battle_info_message_component.h"

namespace game {
FIELDS(BattleInformationComponent, totalMessageRoot, commonMessageRoot, nobleInfoRoot, skillInfoRoot,
       totalLabelTemplate, voiceMessageTemplate, commonLabelTemplate, playerAttackInfoTemplate, nobleInfoTemplate,
       skillInfoTemplate, skillInfoEnemyTemplate)

void BattleInformationComponent::Initialize(BattlePerformance& inperf, GameObject* overGauge) {
    perf = &inperf;
    if (auto pool = Spawner::Instance()) {
        for (auto path : {&totalLabelTemplate, &voiceMessageTemplate, &commonLabelTemplate, &playerAttackInfoTemplate,
                          &nobleInfoTemplate, &skillInfoTemplate, &skillInfoEnemyTemplate})
            pool->Precache(Resources::object(*path), 2);
    }
    // A repeated call must not leave the former banners in the scene, so they go before the new
    // ones take their places with a fresh, unshown state.
    for (auto& banner : banners_) destroy(banner.object.get());
    // The order follows TYPEOVER: KILL is 0 and GAUGE is 1. Both this array and PREFIXES are
    // indexed by that value.
    banners_ = {Banner{createObject("effect/ef_overkill01", &gameObject())},
                Banner{createObject(overGauge, &gameObject())}};
    for (auto& banner : banners_) {
        if (banner.object) banner.object->isActive(false);
    }
}

// ---- texts
GameObject* BattleInformationComponent::pop(const std::string& path, GameObject* root) {
    // Null comes back when there is no pool or it yields nothing, so callers check before they use
    // the result.
    auto pool = Spawner::Instance();
    auto made = pool ? pool->Spawn(path) : nullptr;
    if (made) made->parent(root);
    return made;
}
BattleInfoMessageComponent* BattleInformationComponent::say(const std::string& path, GameObject* root,
                                                            const std::string& text) {
    // An empty text spawns nothing and gives null, which lets callers pass on a record's message
    // unchecked.
    auto made = text.empty() ? nullptr : pop(path, root);
    auto message = made ? made->get<BattleInfoMessageComponent>() : nullptr;
    if (message) message->setText(text);
    return message;
}
void BattleInformationComponent::giveBack(Ptr<GameObject>& object) {
    // The slot is emptied before anything else, so a second call does nothing. A text that has
    // already gone by itself is inactive and is only forgotten, not despawned again.
    if (auto shown = std::exchange(object, nullptr); shown && shown->isActive())
        Spawner::Instance()->Despawn(shown, true);
}
static GameObject* objectOf(BattleInfoMessageComponent* message) { return message ? &message->gameObject() : nullptr; }

// The first branch that fits wins, so their order matters: a skill record that also has a motion
// message shows only the motion message.
void BattleInformationComponent::showCommonMessage(const BattleActionData& record) {
    static constexpr std::array COUNTS{"1st Attack", "2nd Attack", "3rd Attack", "4th Attack"};
    static constexpr std::array KINDS{"", "Arts", "Buster", "Quick", "Extra Attack"};
    using Slot = BattleSkillInfoData::TYPE;
    // The last record's texts go first, even if this record turns out to have nothing to say.
    giveBack(commonMessageObject);
    giveBack(totalObject);
    // Where the enemies have a master, what the field itself does is his order.
    bool isTheirMaster =
        perf->data->enemyMasterInfo && record.taskActorType == int32_t(BattleLogicTask::ACTORTYPE::FIELD);
    // A field action under an enemy master counts as theirs even if its actor id is a player's;
    // its skill name then gets the enemy template.
    bool isOurs = perf->data->isPlayerID(record.actorId) && !isTheirMaster;
    if (isOurs && (record.isCommandAttack() || record.isCommonEnemyAttack())) {
        auto plate = pop(playerAttackInfoTemplate, commonMessageRoot);
        auto message = plate ? plate->get<BattleInfoMessageComponent>() : nullptr;
        if (message) {
            // The index is clamped, so everything from 3 up reads "4th Attack". The type is used
            // as it is and must be 0 to 4 for a command attack. Index 1 with type 2 gives "2nd
            // Attack" and "Buster".
            message->setText(COUNTS[size_t(std::clamp(record.actionIndex, 0, 3))],
                             record.isCommandAttack() ? KINDS[size_t(record.type)] : "");
            playCard(*message, record);
        }
        // Kept even when the plate has no message component, so that it can still be given back.
        commonMessageObject = plate;
    } else if (!record.motionMessage.empty()) {
        // This text has a slot of its own, which the two calls at the top don't empty: it stays
        // until the next motion message or until it goes by itself.
        showMotionMessage(record.motionMessage, record.actorId);
    } else if (record.gimmickData) {
        // Tested before the skills, so a gimmick's record stays silent even if it is a skill too.
        return;
    } else if (record.isSkill() || record.isTypeMasterCommandSpell()) {
        auto& skill = record.skillInfo;
        // Only these two kinds show a level; for others the 0 makes showSkillName leave the plain
        // name.
        bool hasLevel = skill && (skill->type == Slot::SERVANT_SELF || skill->type == Slot::MASTER_EQUIP);
        commonMessageObject = showSkillName(isOurs, record.skillMessage, hasLevel ? skill->skilllv : 0);
    } else if (record.isBoostSkill() && !record.NoOperation()) {
        auto message = say("effect/ef_boostitem01", &gameObject(), record.skillMessage);
        if (message) message->setItemSprite(record.imageId);
        commonMessageObject = objectOf(message);
    }
}
// The card leaves its place among the chosen and lies on the plate.
void BattleInformationComponent::playCard(BattleInfoMessageComponent& plate, const BattleActionData& record) {
    auto object = perf->commandPerf->chains().getBattleCommandCardObject(record.actionIndex);
    auto card = object ? object->get<BattleCommandComponent>() : nullptr;
    // Without a card or its data the plate keeps its text alone, and no card is hidden.
    if (!card || !card->getcommandData()) return;
    // The plate takes over the card's look before the card itself is hidden.
    plate.setCommandObject(*card, perf->data->getServantData(record.targetId));
    card->effects().hideOutCard();
}
GameObject* BattleInformationComponent::showSkillName(bool isPlayer, const std::string& text, int32_t skillLevel) {
    auto message = say(isPlayer ? skillInfoTemplate : skillInfoEnemyTemplate, skillInfoRoot, text);
    // The plain text is already set; this replaces it for the player's side only. An enemy's skill
    // never shows its level, whatever is passed.
    if (message && isPlayer && skillLevel > 0) message->setSkillText(text, skillLevel);
    return objectOf(message);
}
// "kind:text" tells of a combatant's state, which its panel keeps; a battle's own effects have the looks of the kinds.
void BattleInformationComponent::showMotionMessage(const std::string& motionMessage, int32_t actorId) {
    // An empty message leaves the one now shown in place, because this comes before it is given
    // back.
    if (motionMessage.empty()) return;
    giveBack(motionMessageObject);
    auto colon = motionMessage.find(':');
    if (colon == motionMessage.npos)
        return void(motionMessageObject = objectOf(say(commonLabelTemplate, commonMessageRoot, motionMessage)));
    // The panel gets the whole string, kind included; only the popup below takes it apart.
    perf->setStateString(actorId, motionMessage);
    auto entry =
        AssetManager::getAssetStorage("Battle/Effect/" + std::to_string(BattleEffectUtility::getBattleEffectId()));
    auto look = entry ? entry->GetObject<GameObject>("battle_states_popup" + motionMessage.substr(0, colon)) : nullptr;
    auto made = createObject(look, commonMessageRoot);
    // The text ends at a second colon, if there is one. In "12:Guard:5" the colons are at 2 and 8,
    // so 5 characters from 3 on give "Guard". Without a second colon the count is larger than the
    // rest, and substr stops at the end.
    if (auto label = made ? made->getBelow<Label>() : nullptr)
        label->text(motionMessage.substr(colon + 1, motionMessage.find(':', colon + 1) - colon - 1));
    motionMessageObject = made;
}
void BattleInformationComponent::showVoiceMessage(const std::string& message, int32_t questId, int32_t phase) {
    // A line meant for another quest or phase is dropped. The text isn't kept in a slot, so a
    // following line doesn't remove it.
    if (questId == perf->data->getQuestId() && phase == perf->data->getPhase())
        say(voiceMessageTemplate, commonMessageRoot, message);
}
void BattleInformationComponent::showSpecialName(const BattleActionData& record) {
    auto device = table<TreasureDvcMaster>().getEntityFromId(record.treasureDvcId);
    if (device) showSkillName(perf->data->isPlayerID(record.actorId), device->getName(), 0);
}
void BattleInformationComponent::showTotalDamage(const BattleActionData& record) {
    int32_t total = record.getTotalDamage();
    // The old sum goes even if the new one is zero or less and shows nothing.
    giveBack(totalObject);
    if (total > 0) totalObject = objectOf(say(totalLabelTemplate, totalMessageRoot, formatText("Total {0:N0}", total)));
}

// ---- the name plate of a treasure device
void BattleInformationComponent::showUltimarInfo(const Noble& noble) {
    auto device = table<TreasureDvcMaster>().getEntityFromId(noble.treasureDeviceId);
    // The table's own name decides: without it no plate appears, even if there is an override, and
    // a plate already shown stays.
    if (!device || device->getName().empty()) return;
    giveBack(nobleObject);
    auto plate = pop(nobleInfoTemplate, nobleInfoRoot);
    nobleObject = plate;
    if (!plate) return;
    // A layout may lack the named place, but where the place exists it needs a label below it.
    auto write = [&](const char* name, const std::string& text) {
        if (auto place = plate->find(name)) place->getBelow<Label>()->text(text);
    };
    write("mainLabel", noble.overrideName.value_or(device->getName()));
    write("rubyLabel", noble.overrideRuby.value_or(device->ruby));
    write("LevelLabel", std::to_string(noble.level));
    // Integer division first drops the part of a charge that isn't full: 250 becomes 200.
    write("PerLabel", formatText(game::text("NOBLEINFO_NP_PER"), noble.percent / 100 * 100));
    if (auto info = plate->find("NpLevelBase")) info->isActive(!noble.isHideInfo);
    // Picks clip 1 to 5 by full charges: 250 gives 2, 700 gives 5. Hidden info and anything under
    // 100 give 1.
    int32_t charge = noble.isHideInfo || noble.percent < 100 ? 1 : std::min(noble.percent / 100, 5);
    if (auto clips = plate->get<ClipPlayer>()) clips->play("NobleLevel" + std::to_string(charge));
}

// ---- more than there is
static constexpr std::array PREFIXES{"overkill_", "overgauge_"};
// Builds clip names such as "overkill_in" or "overgauge_flash". The type must be KILL or GAUGE,
// since it is an index.
static void play(GameObject& banner, BattleInformationComponent::TYPEOVER type, const char* what) {
    if (auto clips = banner.getBelow<ClipPlayer>()) clips->play(PREFIXES[size_t(type)] + std::string(what));
}
void BattleInformationComponent::showOver(const BattleActionData& record, TYPEOVER type) {
    constexpr double UNBROKEN = 0.2; // seconds of its entry
    auto& banner = banners_[size_t(type)];
    if (!banner.object || !perf->data->isPlayerID(record.actorId)) return;
    banner.object->isActive(true);
    double now = world().clock.time;
    // The first call plays the entry and notes its time. Later calls flash, but not within 0.2
    // seconds of the entry, which they would cut off: after an entry at 10.0 a call at 10.1 does
    // nothing and one at 10.3 flashes.
    if (!std::exchange(banner.isShown, true)) {
        play(*banner.object, type, "in");
        banner.since = now;
    } else if (now - banner.since > UNBROKEN) {
        play(*banner.object, type, "flash");
    }
    // Both at once: the first makes room.
    bool areBoth = banners_[0].isShown && banners_[1].isShown;
    // Worked out anew on each show, so the overkill banner returns to 0 the next time it is shown
    // without the other.
    if (banners_[0].object) banners_[0].object->localPosition({0, areBoth ? -51 : 0, 0});
}
void BattleInformationComponent::hideOver(TYPEOVER type) {
    auto& banner = banners_[size_t(type)];
    // Clearing the flag first keeps a second call from playing the exit again, and makes the next
    // show begin with the entry. The object itself stays active.
    if (std::exchange(banner.isShown, false) && banner.object) play(*banner.object, type, "out");
}
}
