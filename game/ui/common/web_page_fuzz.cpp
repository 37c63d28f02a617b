// Pages come from web servers.
#include "game/ui/common/web_page.h"

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    game::readablePage({reinterpret_cast<const char*>(data), size}, "https://example.test/news/1?a=b");
    return 0;
}
