#pragma once
// How single servants show in the collection, and the folders of their stories.
#include "game/common/kinds/kind.h"
#include "game/masterdata/master_table.h"

namespace game {
struct UserServantCollectionEntity;

struct ServantCollectionEntity : DataEntityBase {
    enum class CollectionEffectType : int32_t { INVALID = -1, NONE, DATA_LOST, HIDE };
    int32_t collectionNo = 0, priority = 0, type = 0, commonReleaseId = 0;
    Key getPrimarykey() const override { return key(collectionNo, priority); }
    bool IsOpenCondition() const;
    CollectionEffectType GetCollectionEffectType() const { return CollectionEffectType(type); }
    REFLECTED(ServantCollectionEntity)
};
class ServantCollectionMaster : public MasterTable<ServantCollectionEntity> {
public:
    using EffectType = ServantCollectionEntity::CollectionEffectType;
    std::vector<Ref<ServantCollectionEntity>> GetSortedEntities(int32_t collectionNo) const; // the highest first
    EffectType GetOverrideDisplayType(int32_t collectionNo) const;                           // INVALID: as always
    EffectType GetOverrideDisplayType(const Ref<UserServantCollectionEntity>& collected) const;
    bool IsNeedOverrideDisplayType(int32_t collectionNo) const;
    bool IsNeedOverrideDisplayType(const Ref<UserServantCollectionEntity>& collected) const;
};

struct ServantMaterialFolderEntity : DataEntityBase { // a folder has a row for each servant that it belongs to
    int32_t id = 0, priority = 0;
    std::string name;
    int32_t svtId = 0, condQuestId = 0, commonReleaseId = 0;
    Key getPrimarykey() const override { return key(id, svtId); }
    REFLECTED(ServantMaterialFolderEntity)
};
class ServantMaterialFolderMaster : public MasterTable<ServantMaterialFolderEntity> {
public:
    std::vector<Ref<ServantMaterialFolderEntity>> GetEntityList(int32_t id) const; // the highest priority first
};
}
