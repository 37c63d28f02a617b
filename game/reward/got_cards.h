#pragma once
// The cards that a reply gave, as replies list them, and what they were given as.
#include "engine/core/reflect.h"

namespace game {
using namespace engine;
struct GiftEntity;
struct QuestRewardInfo;

struct GetSvts : Record {
    int64_t userSvtId = 0;
    bool isNew = false, isGetEffect = false;
    REFLECTED(GetSvts)
};
struct GetCommandCodes : Record {
    int64_t userCommandCodeId = 0;
    bool isNew = false, isGetEffect = false;
    REFLECTED(GetCommandCodes)
};
struct GotCards : Record {
    List<Ref<GetSvts>> getSvts;
    List<Ref<GetCommandCodes>> getCommandCodes;

    // The card that came of a gift, for its presentation; nothing when there is none. Of several servants alike the one
    // that fits the gift: a guest for a guest.
    Ref<QuestRewardInfo> cardOf(const GiftEntity& gift) const;
    List<Ref<QuestRewardInfo>> all() const;
    REFLECTED(GotCards)
};
}
