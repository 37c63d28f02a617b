/*
 * Writes each piece of a download to a file while it runs a checksum over it and, if asked, tries
 * to decipher it. The request's sink feeds ReceiveData; CompleteContent belongs after the last
 * piece, and commit after that. A failure keeps its text for error() and drops both streams.
 */
#include "game/assets/checked_download.h"
#include "game/net/wire/crc32.h"
#include "game/net/wire/did_avi_zerev_evoz.h"

namespace game {
using engine::files::Writer;

void DownloadHandlerFileWithCrcCheck::fail(const std::string& what) {
    CloseStream();
    error_ = what;
}
bool DownloadHandlerFileWithCrcCheck::ReceiveData(std::string_view data) {
    // Counted before the write, so the piece that passes the limit doesn't reach the file.
    received += data.size();
    if (received > largest) {
        fail("more than was announced for " + path);
        return false;
    }
    if (!fileStream) fileStream = std::make_unique<Writer>(path);
    if (!fileStream->write(data)) {
        fail("cannot write " + path);
        return false;
    }
    // The running value goes back in, so the result is that of all pieces in one. It covers the
    // bytes as they came, not the deciphered ones.
    crc = Crc32::Compute(data, crc);
    if (!isDecrypt) return true;
    try {
        if (!stream)
            stream = std::make_unique<wire::DecipherStream>(DidAviZerevEvoz::MouseGame4Stream(deciphered, key));
        stream->write(data);
        // Only success matters here; dropping the output after each piece keeps the buffer from
        // growing with the file.
        deciphered.clear();
        return true;
    } catch (const std::exception& failure) {
        fail(failure.what());
        return false;
    }
}
void DownloadHandlerFileWithCrcCheck::CompleteContent() {
    if (!fileStream) fileStream = std::make_unique<Writer>(path); // an empty file
    try {
        if (stream) stream->finish();
        stream.reset();
    } catch (const std::exception& failure) {
        fail(failure.what());
    }
}
void DownloadHandlerFileWithCrcCheck::CloseStream() {
    stream.reset();
    fileStream.reset();
}
bool DownloadHandlerFileWithCrcCheck::commit() {
    bool isWritten = fileStream && fileStream->commit();
    fileStream.reset();
    return isWritten;
}

std::unique_ptr<WebRequestFileWithCrcCheck>
WebRequestFileWithCrcCheck::CreateRequest(const std::string& uri, const std::string& path, bool isDecrypt,
                                          const std::string& key, double silence, size_t size) {
    auto handler = std::make_shared<DownloadHandlerFileWithCrcCheck>(path, isDecrypt, key);
    // An announced size of 1000 allows 2000 + 1048576 = 1050576 bytes.
    handler->largest = 2 * size + (1 << 20); // the checksum tells what is right; this only ends what has no end
    engine::WebRequest::Order order{.url = uri, .silence = silence};
    // The sink owns a share of the handler, so the handler lives as long as the sink does.
    order.sink = [handler](std::string_view piece) { return handler->ReceiveData(piece); };
    return std::unique_ptr<WebRequestFileWithCrcCheck>(
        new WebRequestFileWithCrcCheck{handler, engine::WebRequest(std::move(order))});
}
}
