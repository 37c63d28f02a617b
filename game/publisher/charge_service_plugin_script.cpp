#include "game/publisher/charge_service_plugin_script.h"
#include "game/masterdata/script.h"

namespace game {
using Plugin = ChargeServicePluginScript;
using engine::Value;
engine::NativeClass* Plugin::classPlugin = nullptr;

static Value ask(std::string_view method, const engine::NativeClass::Arguments& arguments = {}) {
    return Plugin::classPlugin ? Plugin::classPlugin->call(method, arguments) : Value();
}
static bool isTrue(const Value& answer) { return answer && answer.asBool(); }
static int32_t number(const Value& answer) { return answer ? int32_t(answer.asInt()) : 0; }
static std::optional<std::string> text(const Value& answer) {
    return answer ? std::optional(answer.asText()) : std::nullopt;
}

bool Plugin::InitializeProduct(Text key, const std::vector<std::string>& productList) {
    std::string products;
    for (auto& id : productList) products += (products.empty() ? "" : ",") + id;
    return isTrue(ask("InitializeProduct", {key, products}));
}
bool Plugin::IsBusyInitializeProduct() { return isTrue(ask("IsBusyInitializeProduct")); }
int32_t Plugin::GetInitializeResult() { return number(ask("GetInitializeResult")); }
std::optional<std::vector<std::string>> Plugin::GetProductList() {
    auto products = text(ask("GetProductList"));
    if (!products || products->empty()) return {};
    return script::split(*products, ',');
}
bool Plugin::PaymentCheck(Text productId, Text payload, Text resultMessage, Text errorMessage) {
    return isTrue(ask("PaymentCheck", {productId, payload, resultMessage, errorMessage}));
}
bool Plugin::PaymentProduct(Text productId, Text payload, Text friendCode) {
    return isTrue(ask("PaymentProduct", {productId, payload, friendCode}));
}
void Plugin::PaymentConsume(Text productId, Text resultMessage, Text errorMessage) {
    ask("PaymentConsume", {productId, resultMessage, errorMessage});
}
int32_t Plugin::GetReceiptResponse() { return number(ask("GetReceiptResponse")); }
std::optional<std::string> Plugin::GetReceiptData() { return text(ask("GetReceiptData")); }
std::optional<std::string> Plugin::GetSignatureData() { return text(ask("GetSignatureData")); }
}
