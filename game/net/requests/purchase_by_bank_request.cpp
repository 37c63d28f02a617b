/*
 * Takes a receipt's outcome from a success as well as from a refusal, and keeps the numbers of the
 * last success in static fields.
 */
#include "game/net/requests/purchase_by_bank_request.h"
#include "game/masterdata/script.h"
#include "game/net/sealed_file.h"

namespace game {
std::string PurchaseByBankRequest::succeeded(const ResponseData& record) {
    purchasedBankShopId = int32_t(record.number("purchasedBankShopId"));
    freeStoneNum = int32_t(record.number("freeStoneNum"));
    chargeStoneNum = int32_t(record.number("chargeStoneNum"));
    return record.text("result", Failed);
}

// An error record counts as an answer only if its fail data hold a "result". Otherwise the base
// class handles the replies.
void PurchaseByBankRequest::requestCompleted(const ResponseList& responses) {
    for (auto record : responses) {
        if (!record->isOf(action().kind) || !record->isError() || !record->fail) continue;
        if (auto result = script::text(record->fail->all, "result")) {
            sealed::remove(getParameterFileName()); // that is an answer, too
            return completed(*result);
        }
    }
    JsonRequest::requestCompleted(responses);
}
}
