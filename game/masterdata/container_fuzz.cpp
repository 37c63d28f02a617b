// The master data's file: whatever it holds, it is refused or the tables are whole.
#include "game/masterdata/data_manager.h"

using namespace game;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    std::string_view bytes(reinterpret_cast<const char*>(data), size);
    // Most inputs would end at the container; so the rows of one table are tried by themselves too.
    auto tables = DataManager::tables();
    auto table = tables[size ? data[0] % tables.size() : 0];
    for (bool isContainer : {true, false}) {
        try {
            if (isContainer)
                DataManager::load(bytes);
            else if (table->isFromMasterData() && size)
                table->load(bytes.substr(1));
        } catch (const std::exception&) {
        }
        for (auto each : tables) {
            for (auto& row : each->getEntityList()) {
                if (each->find(row->getPrimarykey()) != row.get()) abort();
                JsonManager::toJson(*row);
            }
        }
    }
    DataManager::Initialize();
    return 0;
}
