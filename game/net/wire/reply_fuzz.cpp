// Whatever a server sends: a body, the JSON inside it, its cache and its records.
#include "game/net/response_data.h"
#include "game/net/wire/crypt_data.h"
#include "game/net/wire/digest.h"
#include "game/net/wire/reply.h"

static void read(std::string_view body) {
    using namespace game;
    auto reply = wire::unpackReply(body);
    if (!reply) return;
    try {
        for (auto& record : reply->response.items()) {
            auto data = ResponseData::read(record);
            data->checkError();
            data->number("a");
            data->text("b");
        }
        wire::openCache(reply->cache);
    } catch (const std::runtime_error&) { // refused, as it should be
    }
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view bytes(reinterpret_cast<const char*>(data), size);
    read(bytes);
    read(game::wire::toBase64(bytes)); // most bytes are no Base64 and would get no further
    return 0;
}
