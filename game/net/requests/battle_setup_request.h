#pragma once
// Begins a battle. From its leaving until the answer is there the battle counts as reserved, so that a game that ends
// meanwhile can ask for it again. The rows of the battle arrive with the reply.
#include "game/net/request_base.h"

namespace game {
class BattleSetupRequest : public JsonRequest<wire::action::BattleSetup> {
public:
    void beginRequest(int32_t questId, int32_t questPhase, int64_t activeDeckId, int64_t followerId,
                      int32_t followerClassId, int32_t itemId, int32_t enemySelect, int32_t questSelect,
                      int64_t userEquipId, int32_t followerType, const engine::List<int32_t>& routeSelect,
                      int32_t followerRandomLimitCount, const std::string& choiceRandomLimitCounts);

protected:
    std::string succeeded(const ResponseData& record) override;
    std::optional<std::string> resultOfRefusal(const ResponseFailData& fail) override;
    void leaving() override;

private:
    int32_t questId_ = 0, questPhase_ = 0;
    int64_t deckId_ = 0;
};
}
