#pragma once
// What the archive can tell again of each servant that the player has had: how he came, what changed him, the quests
// that are about him, and what he says at home. Each stage, costume and name that the player has seen stands for
// itself.
#include "game/room/material_records.h"

namespace game {
struct ServantChangeEntity;
struct UserServantCollectionEntity;
struct VoiceInfo;

class MaterialServantRecords {
public:
    using Info = MaterialRecords::Info;
    using Records = MaterialRecords::Records;
    MaterialServantRecords(MyRoomStateMaterial& page, const MaterialRecords& stories) : page(page), stories(stories) {}
    Records GetMaterialOfServant(int32_t svtId) const;
    Records servants() const; // those who have records, by their numbers

private:
    using Entry = Ref<UserServantCollectionEntity>;
    using Names = std::vector<Ref<ServantChangeEntity>>; // an empty one: his own
    void AddMaterialEventJoin(Records& list, const Entry& entry) const;
    void AddMaterialSummon(Records& list, const Entry& entry, const Names& names) const;
    void AddMaterialLevelUp(Records& list, const Entry& entry) const;
    void AddMaterialLimitUp(Records& list, const Entry& entry, const Names& names) const;
    void AddMaterialReleaseCostume(Records& list, const Entry& entry) const;
    void AddMaterialNameReveal(Records& list, const Entry& entry, const Names& names) const;
    void AddMaterialQuest(Records& list, const Entry& entry, bool isRenamed) const;
    void AddMaterialSvtMaterialFolder(Records& list, const Entry& entry) const;
    void AddMaterialHomeVoice(Records& list, const Entry& entry) const;
    Ref<Info> voiceRecord(const Entry& entry, int32_t svtVoiceId, int32_t limitCount, const VoiceInfo& voice) const;
    template<class Use>
    void eachVoice(const Entry& entry, const List<int32_t>& costumes, bool isCheckPlayCond, Use use) const;
    MyRoomStateMaterial& page;
    const MaterialRecords& stories;
};
}
