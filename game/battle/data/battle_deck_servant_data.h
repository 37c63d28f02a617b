#pragma once
// One member of a deck in the battle's setup: of the player's party, of a wave of enemies, or waiting to be summoned,
// shifted or changed into. Enemies carry two scripts of settings; a setting that is not there has a plain default.
#include "game/userdata/deck_servant.h"

namespace game {
// One thing that an enemy drops.
struct DropInfo : Record {
    int32_t type = 0; // a Gift::Type
    int32_t objectId = 0, num = 0, limitCount = 0, lv = 0, rarity = 0;
    bool isRateUp = false;
    int32_t originalNum = 0; // before any bonus

    bool isItem() const { return type >= 2 && type <= 5; } // items, friendship, the player's experience, equipment
    bool isServant() const { return type == 1 || type == 6 || type == 7; }
    void setNum(int32_t count) { num = originalNum = count; }
    REFLECTED(DropInfo)
};

struct BattleDeckServantData : DeckServantData {
    int32_t uniqueId = 0; // of the fighter, in this battle
    std::string name;
    int32_t roleType = 0;
    List<Ref<DropInfo>> dropInfos;
    int32_t npcId = 0; // by which summons, shifts and changes find it
    Value enemyScript, infoScript;
    int32_t index = 0;

    int32_t getUniqueID() const { return uniqueId; }

    bool isScript(std::string_view key) const;
    bool checkScript(std::string_view key, int32_t value) const;
    int32_t getScript(std::string_view key, int32_t fallback) const;
    std::optional<std::string> getScriptStr(std::string_view key, std::optional<std::string> fallback) const;
    bool isInfoScript(std::string_view key) const;

    bool isEscape() const { return checkScript("kill", 1); }
    bool isDeadStand() const { return checkScript("kill", 2); }
    bool isDeadEffect() const { return checkScript("kill", 3); }
    bool isDeadWait() const { return checkScript("kill", 4); }
    bool isAppear() const { return checkScript("appear", 1); }
    bool IsNoVoice() const { return checkScript("noVoice", 1); }
    bool isLeader() const { return checkScript("leader", 1); }
    bool isMultiTargetCore() const { return checkScript("multiTargetCore", 1); }
    bool isMultiTargetUp() const { return checkScript("multiTargetUp", 1); }
    bool isMultiTargetUnder() const { return checkScript("multiTargetUnder", 1); }
    bool isMultiTargetBattleStartPos() const { return checkScript("startPos", 1); }
    int32_t getMultiTargetBattleDeadChangePos() const { return getScript("deadChangePos", -1); }
    bool getEnableNpInfo() const { return checkScript("npInfoEnable", 1); }
    int32_t getNpCharge() const { return getScript("npCharge", -1); }
    int32_t getHpBarType() const { return getScript("hpBarType", 0); }
    int32_t getScale() const { return getScript("scale", 100); } // in percent
    int32_t getChangeAttri() const { return getScript("changeAttri", 0); }
    int32_t getBillBoardGroup() const { return getScript("billBoardGroup", -1); }
    bool isRaid() const { return isScript("raid"); }
    int32_t getRaidId() const { return getScript("raid", 0); }
    bool isSuperBoss() const { return isScript("superBoss"); }
    int32_t getSuperBossId() const { return getScript("superBoss", 0); }
    bool getIsForceDropItem() const { return isScript("forceDropItem"); }
    bool isAddition() const { return isInfoScript("isAddition"); }
    std::optional<std::string> getTDName() const { return getScriptStr("treasureDeviceName", {}); }
    std::optional<std::string> getTDRuby() const { return getScriptStr("treasureDeviceRuby", {}); }
    std::optional<std::string> getEnemyTreasureDeviceVoiceId() const {
        return getScriptStr("treasureDeviceVoiceId", {});
    }
    bool checkEntryIndex(int32_t fieldSlot) const; // whether it may enter that slot, from 0
    int32_t GetDefShiftPosition(int64_t fallback) const { return getScript("shiftPosition", int32_t(fallback)); }

    // Members by their npcId; a new list each time, empty without the setting.
    List<int32_t> getShiftList() const;
    List<int32_t> getChangeList() const;
    List<int32_t> getShiftClearBuffIndiv() const;
    int32_t getSummonNpcId(int32_t index) const; // -1 for none; the member's own for index -1

    // Settings that hold from a release on: lists of priority and value under "svt_change".
    const Value* tryGetSvtChange() const;
    bool tryGetSvtChangeInt(std::string_view key, int32_t priority, int32_t& value) const;
    int32_t getOverWriteSvtVoiceIdOld() const { return getScript("svtVoiceId", 0); }
    int32_t getOverwriteSvtVoiceId(int32_t battleSvtId) const; // 0: the fighter's own voice
    bool IsLeaveEventJoin() const;                             // an event's guest that leaves after the quest
    REFLECTED(BattleDeckServantData)
};
}
