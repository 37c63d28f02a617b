#pragma once
// Which servers the client talks to: their kind and number, https or not, the three addresses. What is chosen is taken
// once its game server has answered, and lasts until the game ends.
#include "game/debug/debug_sheet.h"

namespace game {
class ServerSettingMenu : public BaseMonoBehaviour {
public:
    struct Setting {
        std::string type, number, game, data, web; // addresses without a scheme
        bool isSecurity = true;
    };
    enum class Verdict : int32_t { GOOD, UNREGISTERED, MISSING }; // with the last it can't be decided
    static Verdict GetIsDecidable(const Setting& setting);
    static int32_t GetServerNumberLimit(const std::string& serverType); // 0: it has no numbers
    void Open(std::function<void(bool isStored)> callback) { run(show(std::move(callback))); }
    COMPONENT(ServerSettingMenu)

private:
    Task show(std::function<void(bool)> callback);
    static void SaveServerSettings(const Setting& setting);
};
}
