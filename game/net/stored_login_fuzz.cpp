// Whatever lies in the files of login, sign-up and friend code, damaged or changed by hand.
#include "game/common/dat_file_name.h"
#include "game/net/network_manager.h"
#include "game/net/requests/purchase_by_bank_request.h"
#include "game/net/sealed_file.h"
#include "game/net/wire/did_avi_zerev_evoz.h"
#include <cstdlib>
#include <fstream>

// The bytes go straight to each file's path, past sealed::write, so the readers meet them exactly
// as they are.
static void readAll(const std::string& content) {
    using namespace game;
    for (auto name : {DatFileName::AUTHSAVE, DatFileName::SIGNUP_SAVE, DatFileName::FRIENDCODE_SAVE,
                      DatFileName::PURCHASE_BY_BANK_REQUEST_SAVE})
        std::ofstream(sealed::path(name), std::ios::binary) << content;
    NetworkManager::ReadAuth();
    NetworkManager::ReadSignup();
    NetworkManager::ReadFriendCode();
    NetworkManager::getRequest<PurchaseByBankRequest>()->beginRetryRequest(true);
    NetworkManager::Initialize();
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    // Runs once per process, before any path is asked for, and sends the client's data to a folder
    // of its own. mkdtemp writes the final name into `folder` itself. Without that folder no input
    // is run.
    static bool hasFolder = [] {
        auto folder = (std::filesystem::temp_directory_path() / "client-fuzz-XXXXXX").string();
        return mkdtemp(folder.data()) && setenv("CLIENT_DATA", folder.c_str(), 1) == 0;
    }();
    if (!hasFolder) return 0;
    std::string bytes(reinterpret_cast<const char*>(data), size);
    // Raw bytes try the deciphering; the enciphered ones below get past it and reach the JSON
    // parser and the checks of each member.
    readAll(bytes);
    readAll(game::DidAviZerevEvoz::KbgKwhj3(bytes, true)); // the same with the right key
    return 0;
}
