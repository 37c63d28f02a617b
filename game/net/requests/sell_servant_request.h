/*
 * Builds two arrays of ids, each with the count 1, and sends them in one request. A list that
 * tests false becomes an empty array, so both fields go out in either case. The ids 5 and 7 give
 * two entries, not one entry with the count 2.
 */
#pragma once
// Sells servants and command codes.
#include "game/net/request_base.h"

namespace game {
class SellServantRequest : public JsonRequest<wire::action::SellServant> {
public:
    void beginRequest(const engine::List<int64_t>& servantUserIds, const engine::List<int64_t>& commandCodeUserIds) {
        addField("sellData", oneOfEach(servantUserIds));
        addField("sellCommandCode", oneOfEach(commandCodeUserIds));
        send();
    }

private:
    static engine::Value oneOfEach(const engine::List<int64_t>& ids) {
        auto all = engine::Value::array();
        if (ids) {
            for (auto id : ids) all.add(engine::Value::dictionary({{"id", id}, {"num", 1}}));
        }
        return all;
    }
};
}
