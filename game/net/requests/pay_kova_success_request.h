#pragma once
// Tells the server that the publisher's payment went through. The callback gets its "result"; only "ok" is a success.
#include "game/net/request_base.h"

namespace game {
class PayKovaSuccessRequest : public JsonRequest<wire::action::PayKovaSuccess> {
public:
    void beginRequest(const std::string& order_no, const std::string& cp_order_no) {
        addField("order_no", order_no);
        addField("cp_order_no", cp_order_no);
        send();
    }

protected:
    std::string succeeded(const ResponseData& record) override { return record.text("result"); }
};

// The same, as the other platform's payment names the two numbers.
class PayIOSSuccessRequest : public PayKovaSuccessRequest {
public:
    void beginRequest(const std::string& out_order_no, const std::string& zq_order_no) {
        PayKovaSuccessRequest::beginRequest(zq_order_no, out_order_no);
    }
};
}
