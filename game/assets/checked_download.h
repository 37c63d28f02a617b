#pragma once
// Requests whose bytes are checked while they come in: what is downloaded goes to its file, what is read back from the
// cache is deciphered into memory. Memory stays constant for a download, whatever its size.
//
// The handlers are fed by the request's own thread; ask them once the request is done.
#include "engine/device/files.h"
#include "engine/device/web_request.h"
#include "game/net/wire/rijndael.h"
#include <atomic>

namespace game {
class DownloadHandlerDecryptFileWithCrc {
public:
    explicit DownloadHandlerDecryptFileWithCrc(std::string key) : key(std::move(key)) {} // empty: the built-in one
    virtual ~DownloadHandlerDecryptFileWithCrc() = default;
    virtual bool ReceiveData(std::string_view data); // false ends the request
    virtual void CompleteContent();
    virtual void CloseStream() { stream.reset(); }
    uint32_t Crc() const { return crc; }                // of what came, before it was deciphered
    const std::string& error() const { return error_; } // empty when all went well
    const std::string& GetData() const { return decryptData; }

protected:
    void decipher(std::string_view data);
    void finishDeciphering();
    void fail(const std::string& what);
    std::string key, decryptData, error_;
    std::unique_ptr<wire::DecipherStream> stream;
    uint32_t crc = 0;
};

// Nothing stands under the path before commit(), so a cut download leaves what was there.
class DownloadHandlerFileWithCrcCheck : public DownloadHandlerDecryptFileWithCrc {
public:
    DownloadHandlerFileWithCrcCheck(std::string path, bool isDecrypt, std::string key)
        : DownloadHandlerDecryptFileWithCrc(std::move(key)),
          path(std::move(path)),
          isDecrypt(isDecrypt) {}
    bool ReceiveData(std::string_view data) override;
    void CompleteContent() override;
    void CloseStream() override;
    bool commit(); // the file is good; false when the disk is full or gone

private:
    std::string path;
    bool isDecrypt;
    std::unique_ptr<engine::files::Writer> fileStream;
};

template<class Handler> struct CheckedRequest {
    std::shared_ptr<Handler> handler;
    engine::WebRequest request;
};
struct WebRequestFileWithCrcCheck {
    // Fails after `silence` seconds without a byte; a slow download that moves on is a good one.
    static std::unique_ptr<CheckedRequest<DownloadHandlerFileWithCrcCheck>>
    CreateRequest(const std::string& uri, const std::string& path, bool isDecrypt, const std::string& key,
                  double silence);
};
struct WebRequestDecryptFileWithCrc {
    static std::unique_ptr<CheckedRequest<DownloadHandlerDecryptFileWithCrc>> CreateRequest(const std::string& uri,
                                                                                            const std::string& key);
};
}
