#include "game/publisher/charge_service_plugin_script.h"
#include "game/masterdata/script.h"

namespace game {
using engine::Value;
engine::NativeClass* ChargeServicePluginScript::classPlugin = nullptr;

static Value ask(std::string_view method, const engine::NativeClass::Arguments& arguments = {}) {
    return ChargeServicePluginScript::classPlugin ? ChargeServicePluginScript::classPlugin->call(method, arguments)
                                                  : Value();
}
static bool isTrue(const Value& answer) { return answer && answer.asBool(); }
static int32_t number(const Value& answer) { return answer ? int32_t(answer.asInt()) : 0; }
static std::optional<std::string> text(const Value& answer) {
    return answer ? std::optional(answer.asText()) : std::nullopt;
}

bool ChargeServicePluginScript::InitializeProduct(Text key, const std::vector<std::string>& productList) {
    std::string products;
    for (auto& id : productList) products += (products.empty() ? "" : ",") + id;
    return isTrue(ask("InitializeProduct", {key, products}));
}
bool ChargeServicePluginScript::IsBusyInitializeProduct() { return isTrue(ask("IsBusyInitializeProduct")); }
int32_t ChargeServicePluginScript::GetInitializeResult() { return number(ask("GetInitializeResult")); }
std::optional<std::vector<std::string>> ChargeServicePluginScript::GetProductList() {
    auto products = text(ask("GetProductList"));
    if (!products || products->empty()) return {};
    return script::split(*products, ',');
}
bool ChargeServicePluginScript::PaymentCheck(Text productId, Text payload, Text resultMessage, Text errorMessage) {
    return isTrue(ask("PaymentCheck", {productId, payload, resultMessage, errorMessage}));
}
bool ChargeServicePluginScript::PaymentProduct(Text productId, Text payload, Text friendCode) {
    return isTrue(ask("PaymentProduct", {productId, payload, friendCode}));
}
void ChargeServicePluginScript::PaymentConsume(Text productId, Text resultMessage, Text errorMessage) {
    ask("PaymentConsume", {productId, resultMessage, errorMessage});
}
int32_t ChargeServicePluginScript::GetReceiptResponse() { return number(ask("GetReceiptResponse")); }
std::optional<std::string> ChargeServicePluginScript::GetReceiptData() { return text(ask("GetReceiptData")); }
std::optional<std::string> ChargeServicePluginScript::GetSignatureData() { return text(ask("GetSignatureData")); }
}
