/*
 * Turns pairs of servant and equipment target into an array of dictionaries and sends them all in
 * one request.
 */
#pragma once
// Puts equipment on servants.
#include "game/net/request_base.h"

namespace game {
class ServantEquipSetRequest : public OkRequest<wire::action::ServantEquipSet> {
public:
    struct SvtEquipInfo {
        int64_t userSvtId, equipTargetId1;
    };
    void beginRequest(const std::vector<SvtEquipInfo>& equipInfo) {
        auto all = engine::Value::array();
        for (auto& [userSvtId, equipTargetId1] : equipInfo)
            all.add(engine::Value::dictionary({{"userSvtId", userSvtId}, {"equipTargetId1", equipTargetId1}}));
        addField("equipInfo", all);
        send();
    }
    // A single pair goes out as a list of one, so the server gets the same form.
    void beginRequest(SvtEquipInfo equipInfo) { beginRequest(std::vector{equipInfo}); }
};
}
