/*
 * Tells the client the current versions of master data and assets along with fixed settings, and
 * whether its own master data differs.
 */
#include "server/world.h"

namespace server {
ANSWERS(path::TopGameData) {
    auto& master = call.master.version();
    auto success = Value::dictionary({{"version", master},
                                      {"assetStorageVersion", call.world.assetVersion()},
                                      {"isCloseSvtGetEffect", "0000"},
                                      {"closeAttackHaveMoreBUff", ""},
                                      {"bandAidVer", 0},
                                      {"serverControlFlag", "0"},
                                      {"voiceLabelSet", 1},
                                      {"npVoiceLabelSet", 1}});
    // Any difference counts, not only an older version; a client that matches gets no such key at
    // all.
    if (call.text("version") != master) success.set("master", true); // there is something to download
    return success;
}
}
