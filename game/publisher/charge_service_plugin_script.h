#pragma once
// The device's own store, through a plug-in of the makers. This build ships without the plug-in, so every question has
// the answer of a store that isn't there.
#include "engine/device/native_class.h"
#include <optional>

namespace game {
struct ChargeServicePluginScript {
    using Text = const std::string&;
    static engine::NativeClass* classPlugin; // none in this build

    static bool InitializeProduct(Text key, const std::vector<std::string>& productList);
    static bool IsBusyInitializeProduct();
    static int32_t GetInitializeResult(); // 0: fine
    static std::optional<std::vector<std::string>> GetProductList();
    // True: it has begun, and the result arrives later at the named operation.
    static bool PaymentCheck(Text productId, Text payload, Text resultMessage, Text errorMessage);
    static bool PaymentProduct(Text productId, Text payload, Text friendCode);
    static void PaymentConsume(Text productId, Text resultMessage, Text errorMessage);
    static int32_t GetReceiptResponse();
    static std::optional<std::string> GetReceiptData();
    static std::optional<std::string> GetSignatureData();

    // What only other platforms' stores do.
    static void Quit() {}
    static void Pause() {}
    static void Resume() {}
    static void RestoreCompletedTransactions() {}
};
}
