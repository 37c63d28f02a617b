#pragma once
// Downloads whose bytes are checked while they come in and go to their file. Memory stays constant, whatever their
// size.
//
// The handler is fed by the request's own thread; ask it once the request is done.
#include "engine/device/files.h"
#include "engine/device/web_request.h"
#include "game/net/wire/rijndael.h"

namespace game {
// Nothing stands under the path before commit(), so a cut download leaves what was there.
class DownloadHandlerFileWithCrcCheck {
public:
    // With `isDecrypt` it also tries whether the bytes decipher. An empty key means the built-in one.
    DownloadHandlerFileWithCrcCheck(std::string path, bool isDecrypt, std::string key)
        : path(std::move(path)),
          key(std::move(key)),
          isDecrypt(isDecrypt) {}
    bool ReceiveData(std::string_view data); // false ends the request
    void CompleteContent();
    void CloseStream();
    bool commit();                                      // the file is good; false when the disk is full or gone
    uint32_t Crc() const { return crc; }                // of what came
    const std::string& error() const { return error_; } // empty when all went well
    size_t largest = SIZE_MAX;                          // more bytes are a failure

private:
    void fail(const std::string& what);
    std::string path, key, error_, deciphered;
    bool isDecrypt;
    std::unique_ptr<engine::files::Writer> fileStream;
    std::unique_ptr<wire::DecipherStream> stream;
    uint32_t crc = 0;
    size_t received = 0;
};

struct WebRequestFileWithCrcCheck {
    std::shared_ptr<DownloadHandlerFileWithCrcCheck> handler;
    engine::WebRequest request;

    // Fails after `silence` seconds without a byte; a slow download that moves on is a good one. One that goes on far
    // beyond its announced size isn't.
    static std::unique_ptr<WebRequestFileWithCrcCheck> CreateRequest(const std::string& uri, const std::string& path,
                                                                     bool isDecrypt, const std::string& key,
                                                                     double silence, size_t size);
};
}
