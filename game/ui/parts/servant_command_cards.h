#pragma once
// A servant's command cards in a row: each with its type, the code that is attached to it and its rank.
#include "game/assets/atlas_manager.h"
#include "game/common/kinds/event_kinds.h"

namespace game {
struct UserServantEntity;

class ServantCommandCardListComponent : public BaseMonoBehaviour {
public:
    using Status = CollectionStatus::Kind;
    using Size = AtlasManager::CARD_ICON_TYPE;
    static inline const Colour COMMAND_CARD_GRAY_OUT{0.4f, 0.4f, 0.4f, 1}, COMMAND_CARD_NORMAL{1};
    WiredList<Sprite> cardSpriteList{5}, grantSpriteList{5}, cardRankSpriteList{5};
    bool isChkLock = false; // cards whose place for a code is still closed are grey

    void Set(const List<int32_t>& cardIds, const List<int32_t>& cardParams, const List<int32_t>& codeIds,
             Status collectionStatus, Size cardIconType, int32_t svtId);
    void Set(int32_t svtId, const List<int32_t>& cardParams, const List<int32_t>& codeIds, Status collectionStatus,
             Size cardIconType);
    void Set(int32_t svtId, const List<int32_t>& codeIds, Status collectionStatus, Size cardIconType); // own ranks
    void Set(const Ref<UserServantEntity>& userSvtEntity, Size cardIconType);
    void Set(int64_t userSvtId, bool isChkLock, Size cardIconType);
    void SetHide() { Clear(); }
    void Clear();
    GameObject& build() override;
    COMPONENT(ServantCommandCardListComponent)
};
}
