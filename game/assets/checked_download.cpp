#include "game/assets/checked_download.h"
#include "game/common/manager_config.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/did_avi_zerev_evoz.h"

namespace game {
using engine::WebRequest;

void DownloadHandlerDecryptFileWithCrc::fail(const std::string& what) {
    CloseStream();
    error_ = what;
}
void DownloadHandlerDecryptFileWithCrc::decipher(std::string_view data) {
    if (!stream) stream = std::make_unique<wire::DecipherStream>(DidAviZerevEvoz::MouseGame4Stream(decryptData, key));
    stream->write(data);
}
void DownloadHandlerDecryptFileWithCrc::finishDeciphering() {
    if (!stream) return;
    stream->finish();
    stream.reset();
    if (key.empty()) DidAviZerevEvoz::Descramble(decryptData);
}
bool DownloadHandlerDecryptFileWithCrc::ReceiveData(std::string_view data) {
    crc = Crc32::Compute(data, crc);
    try {
        decipher(data);
        return true;
    } catch (const std::exception& failure) {
        fail(failure.what());
        return false;
    }
}
void DownloadHandlerDecryptFileWithCrc::CompleteContent() {
    try {
        finishDeciphering();
    } catch (const std::exception& failure) {
        fail(failure.what());
    }
}

bool DownloadHandlerFileWithCrcCheck::ReceiveData(std::string_view data) {
    if (!fileStream) fileStream = std::make_unique<engine::files::Writer>(path);
    if (!fileStream->write(data)) {
        fail("cannot write " + path);
        return false;
    }
    if (isDecrypt) return DownloadHandlerDecryptFileWithCrc::ReceiveData(data);
    crc = Crc32::Compute(data, crc);
    return true;
}
void DownloadHandlerFileWithCrcCheck::CompleteContent() {
    if (!fileStream) fileStream = std::make_unique<engine::files::Writer>(path); // an empty file
    if (isDecrypt) DownloadHandlerDecryptFileWithCrc::CompleteContent();
}
void DownloadHandlerFileWithCrcCheck::CloseStream() {
    DownloadHandlerDecryptFileWithCrc::CloseStream();
    fileStream.reset();
}
bool DownloadHandlerFileWithCrcCheck::commit() {
    bool isWritten = fileStream && fileStream->commit();
    fileStream.reset();
    return isWritten;
}

template<class Handler> static auto send(std::shared_ptr<Handler> handler, const std::string& uri, double silence) {
    WebRequest::Order order{.url = uri, .silence = silence};
    order.sink = [handler](std::string_view piece) { return handler->ReceiveData(piece); };
    return std::unique_ptr<CheckedRequest<Handler>>(new CheckedRequest<Handler>{handler, WebRequest(std::move(order))});
}
std::unique_ptr<CheckedRequest<DownloadHandlerFileWithCrcCheck>>
WebRequestFileWithCrcCheck::CreateRequest(const std::string& uri, const std::string& path, bool isDecrypt,
                                          const std::string& key, double silence) {
    return send(std::make_shared<DownloadHandlerFileWithCrcCheck>(path, isDecrypt, key), uri, silence);
}
std::unique_ptr<CheckedRequest<DownloadHandlerDecryptFileWithCrc>>
WebRequestDecryptFileWithCrc::CreateRequest(const std::string& uri, const std::string& key) {
    return send(std::make_shared<DownloadHandlerDecryptFileWithCrc>(key), uri, ManagerConfig::TIMEOUT);
}
}
