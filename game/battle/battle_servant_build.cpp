// Builds a combatant from the battle's setup: at the start, on resume, and whenever it takes another form.
#include "game/battle/battle_data.h"
#include "game/battle/battle_servant_data.h"
#include "game/battle/data/battle_entity.h"
#include "game/common/kinds/image_limit_count.h"
#include "game/common/option_manager.h"
#include "game/common/signed_in.h"
#include "game/masterdata/data_manager.h"
#include "game/masterdata/json_manager.h"
#include "game/masterdata/tables/battle/command_code_skill.h"
#include "game/masterdata/tables/battle/treasure_dvc.h"
#include "game/masterdata/tables/battle/treasure_dvc_lv.h"
#include "game/masterdata/tables/servant/servant.h"
#include "game/masterdata/tables/servant/servant_change.h"
#include "game/masterdata/tables/servant/servant_class.h"
#include "game/masterdata/tables/servant/servant_limit.h"
#include "game/masterdata/tables/servant/servant_limit_add.h"
#include "game/masterdata/tables/servant/servant_treasure_dvc.h"
#include "game/masterdata/tables/system/constant.h"
#include "game/userdata/user_servant_collection.h"

namespace game {
using SkillType = BattleSkillInfoData::TYPE;
// The bound is inclusive: 10 is still an ordinary picture, 11 the first number that is handled as
// a costume.
static constexpr int32_t LastPicture = 10; // costumes have higher numbers

// What was absent stays so; read as it stands, a null would become an empty record, a condition of a buff for one.
static Value withoutNulls(const Value& value) {
    // Nulls are dropped from dictionaries only. In a list they keep their place, since lists of a
    // save are read by position: [null, 3] still has two entries.
    if (value.isArray()) {
        auto items = Value::array();
        for (auto& item : value.items()) items.add(withoutNulls(item));
        return items;
    }
    if (!value.isDictionary()) return value;
    auto members = Value::dictionary();
    for (auto& [name, member] : value.members()) {
        if (member) members.set(name, withoutNulls(member));
    }
    return members;
}
// Both overloads that take text come through here, so the nulls are gone before the record is
// filled.
static Ref<BattleServantData::SaveData> readSave(const std::string& text) {
    return JsonManager::Deserialize<BattleServantData::SaveData>(withoutNulls(json::parse(text)));
}

// Without a text the save is null, and the combatant starts fresh.
void BattleServantData::setServantData(In<BattleDeckServantData> deck, In<BattleEntity> battle,
                                       Follower::Type followerType, const std::optional<std::string>& savedText) {
    setServantData(deck, battle, followerType, savedText ? readSave(*savedText) : nullptr);
}
// Builds in layers: the record of the form, empty buffs, the values of a fresh start, and the save
// on top. The order counts, because each later step overwrites or reads what the earlier ones set;
// a save put in sooner would lose its hp and buffs again.
void BattleServantData::setServantData(In<BattleDeckServantData> deck, In<BattleEntity> battle,
                                       Follower::Type followerType, In<SaveData> saved) {
    // Taken from the combatant's own entry, not from the form chosen below, whose record may name
    // other lists.
    shiftDeckList = deck->getShiftList();
    changeSvtList = deck->getChangeList();
    int32_t position = deck->GetDefShiftPosition(-1); // counts only for a form that there is
    if (position >= 0 && position < int32_t(shiftDeckList.size())) {
        // Forms are counted from 1 here, so position 1 in a list of three makes both numbers 2. On
        // resume setSaveData replaces both with the saved ones.
        lowLimitShift = shiftDeckIndex = position + 1;
        shiftSubCount = 1;
    }

    auto form = deck;
    // Only a resumed combatant can begin in another form. With 0 it keeps its own entry.
    if (int32_t npcId = saved ? npcIdOfForm(saved->shiftDeckIndex, saved->changeSvtIndex != 0) : 0) {
        auto standBy = battle->battleInfo->getShiftServantData(npcId);
        if (!standBy) throwMissing("form of an enemy in the battle's setup");
        // A copy: others may take the same form.
        form = make<BattleDeckServantData>(*standBy);
        // The form brings the values, the combatant keeps its identity. setBaseServantData takes
        // index and uniqueId from this record, so without these lines it would appear under the
        // number of the stand-by entry.
        form->id = deck->id;
        form->uniqueId = deck->uniqueId;
        form->isFollowerSvt = deck->isFollowerSvt;
    }
    setBaseServantData(form, battle, followerType);
    InitializeBuff();
    setInitQuest();
    setSaveData(saved);
}

// Fills everything that depends on the form and can run again on the same object. It leaves hp
// alone and only cuts np to the new gauge, so whoever calls it decides what becomes of the hp.
void BattleServantData::setBaseServantData(In<BattleDeckServantData> deck, In<BattleEntity> battle,
                                           Follower::Type follower) {
    Ref<BattleDeckServantData> entry = deck; // the argument may be the member that changes here
    auto& info = *battle->battleInfo;
    auto user = info.getUserServantFromID(entry->userSvtId, entry->userId);
    if (!user) throwMissing("servant in the battle's setup");
    deckSvt = entry;
    // Records count from 1, the index from 0: id 6 has index 5.
    index = entry->id - 1;
    uniqueId = entry->uniqueId;
    userSvtId = entry->userSvtId;

    // ---- which pictures. A support's are those that the player may see and wants to see.
    exceedCount = user->exceedCount;
    limitcount = user->limitCount;
    dispLimitCount = user->dispLimitCount;
    commandCardLimitCount = user->commandCardLimitCount;
    portraitLimitCount = user->portraitLimitCount;
    iconLimitCount = user->getIconLimitCount();
    // isIconReset is only a note. The new icon needs svtId, which is set further down, so the
    // reset is completed there.
    bool isFinalPictures = OptionManager::GetFriendImageLimitCount(), isIconReset = false;
    if (entry->isFollowerSvt) {
        followerType = follower;
        bool isNpc = Follower::IsNpc(followerType);
        if (!isNpc && !OptionManager::GetSpoilerSetting()) {
            auto& protection = table<ServantLimitSpoilerProtectionMaster>();
            if (iconLimitCount <= LastPicture) ++iconLimitCount; // counted from 1, like the others
            for (auto count : {&iconLimitCount, &dispLimitCount, &commandCardLimitCount, &portraitLimitCount})
                *count = protection.ChangeLimitCountBySpoilerProtection(user->svtId, *count);
            // Takes back the step above: a 3 becomes 2 again, and a 0 stays 0 instead of turning
            // into -1. Costume numbers are not shifted.
            if (iconLimitCount <= LastPicture) iconLimitCount = std::max(iconLimitCount - 1, 0);
        }
        // Without the option a support's icon from 3 to 10 is put back; npcs keep theirs.
        if (!isFinalPictures && !isNpc && iconLimitCount >= 3 && iconLimitCount <= LastPicture) {
            iconLimitCount = 0;
            isIconReset = true;
        }
        if (!isNpc && !OptionManager::GetFriendCostume()) {
            // Has to be asked before the loop, which sets the costume's number to 0. An earlier
            // reset stays noted.
            isIconReset |= iconLimitCount > LastPicture;
            for (auto count : {&dispLimitCount, &commandCardLimitCount, &iconLimitCount, &portraitLimitCount}) {
                if (*count > LastPicture) *count = 0;
            }
        }
    }

    // ---- numbers and names
    frameType = user->getFrameType();
    npcSvtClassId = user->npcSvtClassId;
    level = user->lv;
    // Two ids are in use from here on: rows, cards and the device go by svtId, while the
    // overwritten names and the level cap go by user->svtId.
    svtId = user->getBattleSvtId();
    atk = user->atk;
    maxhp = user->hp;
    maxtpturn = user->chargeTurn;
    downstarrate = user->starRate;
    downtdrate = user->tdRate;
    atktdrate = user->tdAttackRate;
    deathRate = user->deathRate;
    criticalRate = user->criticalRate;
    statestring.clear();
    overkillTargetId = -1;
    svtName = entry->name;
    svtOverwriteName = getServantOverwriteName(user->svtId);
    displayType = user->displayType;
    npcSvtType = user->npcSvtType;
    droplist = entry->dropInfos;
    svtIndividuality = user->individuality;
    if (entry->isFollowerSvt) {
        // For an npc an icon of 3 to 10 becomes 2; a costume's number passes unchanged.
        if (iconLimitCount <= LastPicture && Follower::IsNpc(followerType))
            iconLimitCount = std::clamp(iconLimitCount, 0, 2);
        if (isIconReset) iconLimitCount = ImageLimitCount::GetCardImageLimitCount(svtId, limitcount, false, false);
    }
    flgEventJoin = user->IsEventJoin();
    // Needs svtId and the picture numbers from above, and has to come before setSkills, which
    // reads the class skills from svtdata.
    loadServantRows();
    auto stage = table<ServantLimitMaster>().getEntityFromId(user->svtId, user->limitCount);
    // Without a row for this stage the present level also counts as the highest.
    maxleve = stage ? user->getLevelMax() : level;

    // ---- equipment, command codes and cards stay with who took another form by a skill, also when he takes a third
    auto owner = user;
    // Both numbers must be set, otherwise the form's own record is the owner. It also remains so
    // if the member or his record can't be found. Only equipment, command codes and card values
    // follow the owner; skills, device and base values come from the form.
    if (shiftNpcId > 0 && beforeUserSvtId > 0) {
        auto member = info.getMemberData(uniqueId); // the forms are nobody's
        auto before = member ? info.getUserServantFromID(member->userSvtId, member->userId) : nullptr;
        if (before) owner = before;
    }
    equipList = List<Ref<BattleUserServantData>>::empty();
    equipatk = equiphp = 0;
    for (int64_t id : owner->getBattleEquipTargetList()) {
        auto equip = info.getEquipFromID(id, owner->userId);
        if (equip) {
            equipatk += equip->atk;
            equiphp += equip->hp;
        }
        // A piece that isn't found is added as null, so the places in the list still match the
        // ids; setSkills passes over it.
        equipList.add(equip);
    }
    // atk and maxhp were assigned anew above, so a second run doesn't add the equipment twice.
    // With 9000 and two pieces of 500 and 250 this gives 9750.
    atk += equipatk;
    maxhp += equiphp;
    userCommandCodeIds = owner->userCommandCodeIds;
    commandCodeUserId = owner->userId;
    commandCardParam = owner->commandCardParam;
    commandCodeList = List<Ref<CommandCodeInfo>>::empty();
    // If either list is absent there are no codes. The result follows the order of the battle's
    // list, not that of the servant's ids.
    if (battle->userCommandCode && userCommandCodeIds) {
        for (auto& code : battle->userCommandCode) {
            auto& ids = userCommandCodeIds.items();
            if (std::find(ids.begin(), ids.end(), code->id) != ids.end()) commandCodeList.add(code);
        }
    }
    // Comes after the equipment and the codes, because it reads both lists.
    setSkills(*user);

    // ---- treasure device and cards
    treasuredvcId = user->treasureDeviceId;
    treasuredvcLevel = user->treasureDeviceLv;
    loadTreasureDeviceRows();
    lineMaxNp = table<ConstantMaster>().GetValue("FULL_TD_POINT", lineMaxNp);
    // Matters when a form is taken in mid-battle: np gathered before may exceed the new gauge. The
    // number of lines has just been loaded, and without lines np is left as it is.
    if (nplineCount > 0) np = std::min(np, getMaxNp());
    SetServantCommandCard();

    // ---- what its scripts say
    deadtype = entry->isEscape()       ? DEADTYPE::ESCAPE
               : entry->isDeadStand()  ? DEADTYPE::STAND
               : entry->isDeadEffect() ? DEADTYPE::EFFECT
               : entry->isDeadWait()   ? DEADTYPE::WAIT
                                       : DEADTYPE::NORMAL;
    isAppear = entry->isAppear();
    isRaid = entry->isRaid();
    raidId = entry->getRaidId(); // a form may be no such boss
    // Fills what was cleared above, for a raid boss only. On resume the saved text replaces it.
    if (isRaid) statestring = info.getStartRaidState(battle->eventId, raidId);
    isAddition = entry->isAddition();
    isLeader = entry->isLeader();
    isSuperBoss = entry->isSuperBoss();
    // setInitQuest caps the hp with the remainder read here. For others the field may hold an
    // older value, which that method doesn't read.
    if (isSuperBoss) {
        superBossId = entry->getSuperBossId();
        superbossnokorihp = info.getSuperBossNokoriHp(superBossId);
    }
    hpBarType = entry->getHpBarType();
    overwriteSvtVoiceId = entry->getOverwriteSvtVoiceId(svtId);
    battleVoice = user->battleVoice;
    // The voice from the entry goes first. With 0 there and a battleVoice of 7 the result is 7;
    // with 5 there it stays 5.
    if (battleVoice != 0 && overwriteSvtVoiceId == 0) overwriteSvtVoiceId = battleVoice;
    svtOverwriteBattleName = getBattleServantOverwriteName(user->svtId);
    actorScale = entry->getScale();
    roleType = entry->roleType;
    maxActNum = user->maxActNum;
    aiId = user->aiId;
    actPriority = user->actPriority;
    // Starts the AI over with the form's aiId, so a saved state can only be put in afterwards, as
    // setSaveData does.
    aiState->Initialize(aiId);

    // ---- what the player has seen and set of this servant
    auto change = table<ServantChangeMaster>().TrueNameEntity(svtdata->id);
    // If the servant has a true-name row, the collection is looked up under that row's servant, so
    // what the player has seen is counted there.
    auto collection =
        table<UserServantCollectionMaster>().getEntityFromId(game::userId(), change ? change->svtId : user->svtId);
    servantCollectionId = collection->svtId;
    svtCommonFlag = collection->svtCommonFlag;
    // Flags saved on this side apply to the player's own servants; a support keeps those of the
    // collection row.
    if (!entry->isFollowerSvt)
        svtCommonFlag = BattleData::GetSavedServantCommonFlag(servantCollectionId, svtCommonFlag);
    tdplayed = collection->tdPlayed;
}

// The rows of `svtId` at its stage.
void BattleServantData::loadServantRows() {
    svtdata = table<ServantMaster>().getEntityFromId(svtId);
    // Everything below reads this row, so a setup with an unknown servant stops here.
    if (!svtdata) throwMissing("servant of the battle's setup");
    svtType = svtdata->type;
    auto& stages = table<ServantLimitMaster>();
    // Stands in for a missing row, so that the stage rows can be read without a check as long as
    // the table has this one.
    auto fallback = [&](Ref<ServantLimitEntity> row) { return row ? row : stages.getEntityFromId(100100, 0); };
    svtlimitent = fallback(stages.getEntityFromId(svtId, limitcount));
    int32_t shown = getDispLimitCount();
    svtlimitaddent = table<ServantLimitAddMaster>().getEntityFromId(svtdata->id, shown);
    svtlimitDispent = stages.getEntityFromId(svtId, shown);
    // Up to three tries for the stage shown: its own row, then the one that the additional row
    // points to, for instance for a costume without a row of its own, and last the common
    // fallback.
    if (!svtlimitDispent && svtlimitaddent)
        svtlimitDispent = stages.getEntityFromId(svtId, svtlimitaddent->battleCharaLimitCount);
    svtlimitDispent = fallback(svtlimitDispent);
}
void BattleServantData::loadTreasureDeviceRows() {
    // Cleared first, so that a form without a device doesn't keep the gauge of the one before. An
    // id below 1 ends here with 0 lines, and a missing level row also leaves 0.
    TDvc = nullptr;
    nplineCount = 0;
    if (treasuredvcId < 1) return;
    TDvc = table<TreasureDvcMaster>().getEntityFromId(treasuredvcId);
    _TDvcLv = table<TreasureDvcLvMaster>().getEntityFromId(treasuredvcId, treasuredvcLevel);
    _SvtTDvc = table<ServantTreasureDvcMaster>().getEntityFromSvtIdDvcId(svtId, treasuredvcId);
    checkServantTreasureDvcEntity();
    if (auto lv = TDvcLv()) nplineCount = lv->gaugeCount;
}
void BattleServantData::checkServantTreasureDvcEntity() {
    // A row for exactly this device is preferred; failing that, one found by the servant alone
    // will do.
    if (!_SvtTDvc) _SvtTDvc = table<ServantTreasureDvcMaster>().getEntityFromSvtIdOnly(svtId);
}

// Its own skills, its class's, those of its equipment and of its command codes, in this order.
void BattleServantData::setSkills(const BattleUserServantData& user) {
    // The list is built anew, so charges and seals of the former skills are gone. setSaveData puts
    // them back on resume.
    skillInfoList = Skills::empty();
    int32_t place = 0;
    for (int32_t id : user.getBattleSkillIdList()) {
        addSkillInfo(SkillType::SERVANT_SELF, place, id, user.getSkillLevel(place));
        ++place;
    }
    place = 0;
    // Class skills in the user's record replace those of the servant's row; they are not added to
    // them.
    for (int32_t id : orEmpty(user.getClassPassive() ? user.getClassPassive() : svtdata->getClassPassive()))
        addSkillInfo(SkillType::SERVANT_CLASS, place++, id, 1);
    // The place runs on: after two class skills at 0 and 1 the first additional one gets 2.
    for (int32_t id : user.getAddPassiveSkill()) addSkillInfo(SkillType::SERVANT_CLASS, place++, id, 1);
    place = 0;
    for (auto& equip : equipList) {
        if (!equip) continue;
        auto levels = equip->getSkillLevelList();
        // The level is found by the slot within this piece, while the place counts across all
        // pieces. If the first piece has one skill, the second begins at slot 0 but place 1.
        size_t slot = 0;
        for (int32_t id : equip->getBattleSkillIdList())
            addSkillInfo(SkillType::SERVANT_EQUIP, place++, id, levels[slot++]);
    }
    place = 0;
    auto& codeSkills = table<CommandCodeSkillMaster>();
    // One code can bring several skills. Each is given the code's id, by which it can be traced
    // back to its code.
    for (auto& code : commandCodeList) {
        for (auto& skill : codeSkills.getCommandCodeSkillList(code->commandCodeId))
            addSkillInfo(SkillType::COMMAND_CODE, place++, skill->skillId, 1, code->id);
    }
}
void BattleServantData::SetServantCommandCard() {
    // Without this, cards of the former form would remain when the new one has no row for a type.
    commandtable.clear();
    auto& cards = table<ServantCardMaster>();
    for (int32_t type : {1, 2, 3, 4, 10, 11}) {
        if (auto row = cards.getEntityFromId(svtId, type)) commandtable.set(row->cardId, row);
    }
}

void BattleServantData::InitializeBuff() {
    // The maximum is taken while the old buffs still count. After they are gone
    // checkUpdateUpdownHp gets it to adjust the hp to the change. A combatant without buff data,
    // as on the first build, gives 0 and skips that.
    int32_t before = buffData ? getMaxHp() : 0;
    BuffData()->Initialize();
    if (before > 0) checkUpdateUpdownHp(before, true);
}
void BattleServantData::setInitQuest() {
    hp = maxhp;
    // With 1200 left of 5000 it starts at 1200, and a negative remainder gives 0. The comparison
    // before the cast makes sure that the value fits.
    if (isSuperBoss && superbossnokorihp < hp) hp = int32_t(std::max<int64_t>(0, superbossnokorihp));
    resultHp = hp;
    np = 0;
    nexttpturn = maxtpturn;
}
// Between battles hp and np are carried over; only what belongs to the last fight is cleared.
void BattleServantData::setInitBattle() {
    reducedhp = 0;
    resultHp = hp;
    reservationspecial = isDeadAnime = false;
}
void BattleServantData::setEnemy() { isEnemy = true; }
// deckSvt must already be set, and it changes with the form, so this belongs before the first
// change. The number goes into the save, by which a called one is found again.
void BattleServantData::setSummonNpc() { summonNpcId = deckSvt->npcId; }
// Fills only the identity and two rows, with no skills, buffs or hp. The servant id must be in the
// table, since its row is read at once.
void BattleServantData::SetFakeData(const Dict<std::string, int32_t>& values) {
    index = values["index"];
    uniqueId = values["uniqueId"];
    userSvtId = values["userSvtId"];
    svtId = values["svtId"];
    limitcount = values["limitCount"];
    svtdata = table<ServantMaster>().getEntityFromId(svtId);
    svtlimitDispent = table<ServantLimitMaster>().getEntityFromId(svtdata->id, limitcount);
}
void BattleServantData::setDressId(int32_t id) { dressDispId = id; }
void BattleServantData::setDeadData() { resetParamObject(); }
// The forced flags go before the hp, and death before life. With isResurrectable somebody at 0 hp
// still counts until his death animation is done; without it he counts only if he has another form
// to take.
bool BattleServantData::isAlive(bool isResurrectable) const {
    if (isSystemDead) return false;
    if (isSystemAlive) return true;
    if (isResurrectable) return !isDeadAnime;
    return hp >= 1 || isShiftableServant();
}

// ---- save
Ref<BattleServantData::SaveData> BattleServantData::getSaveData() {
    auto saved = make<SaveData>();
    saved->index = index;
    saved->uniqueId = uniqueId;
    saved->hp = hp;
    saved->np = np;
    saved->nextNp = nexttpturn;
    saved->isEntry = isEntry;
    saved->isDeadAnime = isDeadAnime;
    saved->skillinfoid_list = saved->skillcharge_list = saved->skillseal_list = Ids::empty();
    // Three lists in step, one entry for each skill, passive ones included. They are matched by id
    // on loading, not by place.
    for (auto& skill : skillInfoList) {
        saved->skillinfoid_list.add(skill->getInfoId());
        saved->skillcharge_list.add(skill->getChargeTurn());
        saved->skillseal_list.add(skill->sealedTurn);
    }
    saved->aistateSave = aiState->getSaveData();
    saved->buffDataSave = BuffData()->getSaveData();
    saved->deckIndex = deckIndex;
    saved->transformIndex = transformIndex;
    saved->dressDispId = dressDispId;
    saved->accumulationDamage = accumulationDamage;
    saved->statestring = statestring;
    saved->summonNpcId = summonNpcId;
    saved->shiftDeckIndex = shiftDeckIndex;
    saved->changeSvtIndex = changeSvtIndex;
    saved->isSleepWaitMode = isSleepWaitMode;
    saved->shiftNpcId = shiftNpcId;
    saved->beforeUserSvtId = beforeUserSvtId;
    saved->isAlreadyDrop = IsAlreadyDrop;
    saved->lowLimitShift = lowLimitShift;
    saved->playedNPCount = playedNPCount;
    saved->isSystemAlive = isSystemAlive;
    saved->deadtype = int32_t(deadtype);
    // A copy, so that later actions don't get into a save that has already been taken.
    saved->actionHistory = actionHistory.copy();
    saved->reducedhp = reducedhp;
    saved->restAttackCount = restAttackCount;
    saved->isUseNP = isUseNP;
    saved->flgEntryFunction = flgEntryFunction;
    return saved;
}
std::string BattleServantData::getSaveDataToString() { return JsonManager::toJson(*getSaveData()); }
// Expects a combatant that has just been built, since it only fills in the skills that are already
// there. Without a save it changes nothing and returns false.
bool BattleServantData::setSaveData(In<SaveData> saved) {
    if (!saved) return false;
    hp = saved->hp;
    np = saved->np;
    deckIndex = saved->deckIndex;
    nexttpturn = saved->nextNp;
    // The save holds a number here; anything but 1 counts as no.
    isEntry = saved->isEntry == 1;
    isDeadAnime = saved->isDeadAnime == 1;
    // If a save lacks this part or the buffs, the freshly initialised state stays.
    if (saved->aistateSave) aiState->setSaveData(saved->aistateSave);
    if (saved->buffDataSave) BuffData()->setSaveData(saved->buffDataSave);
    resultHp = hp;

    auto ids = orEmpty(saved->skillinfoid_list), charges = orEmpty(saved->skillcharge_list),
         seals = orEmpty(saved->skillseal_list);
    for (auto& skill : skillInfoList) {
        // Passive skills are skipped, and the shorter of the two lists sets the limit. The search
        // doesn't stop at a match, so of several entries with the same id the last one counts.
        for (size_t i = 0; !skill->isPassive && i < std::min(ids.size(), charges.size()); ++i) {
            if (ids[i] != skill->getInfoId()) continue;
            skill->sealedTurn = i < seals.size() ? seals[i] : 0;
            // The saved charge includes the sealed turns: 5 with 2 sealed leaves 3.
            skill->chargeTurn = charges[i] - skill->sealedTurn;
        }
        skill->checkSkillCharge();
    }
    // A negative number means that no place in the deck was noted, so its own index is taken.
    if (deckIndex < 0) deckIndex = index;
    shiftNpcId = saved->shiftNpcId;
    beforeUserSvtId = saved->beforeUserSvtId;
    transformIndex = saved->transformIndex;
    dressDispId = saved->dressDispId;
    accumulationDamage = saved->accumulationDamage;
    statestring = saved->statestring.value_or("");
    shiftDeckIndex = saved->shiftDeckIndex;
    changeSvtIndex = saved->changeSvtIndex;
    lowLimitShift = saved->lowLimitShift;
    isSystemAlive = saved->isSystemAlive;
    // A number outside the known kinds is ignored, and the kind from the entry's scripts stays.
    if (saved->deadtype >= 0 && saved->deadtype <= int32_t(DEADTYPE::WAIT)) deadtype = DEADTYPE(saved->deadtype);

    // The remembered appearance is dropped before it is worked out again, and only after the
    // numbers of form and dress above are back.
    tmpAppearanceId = -1;
    if (isChangeAppearance()) changeAppearanceId();
    isSleepWaitMode = saved->isSleepWaitMode;
    IsAlreadyDrop = saved->isAlreadyDrop;
    playedNPCount = saved->playedNPCount;
    reducedhp = saved->reducedhp;
    restAttackCount = saved->restAttackCount;
    isUseNP = saved->isUseNP;
    flgEntryFunction = saved->flgEntryFunction;
    if (saved->actionHistory) actionHistory = saved->actionHistory.copy();
    return true;
}
// Takes over just the two numbers that setSaveData leaves alone; the rest of the save is not used.
void BattleServantData::setTestSaveData(In<SaveData> saved) {
    summonNpcId = saved->summonNpcId;
    uniqueId = saved->uniqueId;
}
void BattleServantData::setTestSaveData(const std::string& savedText) { setTestSaveData(readSave(savedText)); }
}
