#include "game/net/wire/response_command_kind.h"

namespace game {
// A kind is named like its enumerator, in small letters. The compiler spells the enumerators, so that they are listed
// only once: "… [K = game::ResponseCommandKind::LOGIN]".
template<ResponseCommandKind::Kind K> static std::string spelling() {
    std::string name = __PRETTY_FUNCTION__;
    name = name.substr(name.rfind(':') + 1);
    name.pop_back();
    for (char& c : name) c = char(std::tolower(c));
    return name;
}

const std::string& ResponseCommandKind::getName(Kind kind) {
    static const auto names = [] {
        auto all = []<size_t... I>(std::index_sequence<I...>) {
            return std::array{spelling<Kind(I)>()...};
        }(std::make_index_sequence<128>());
        all[MISSION_NOTIFY] = "event_mission_notify";
        return all;
    }();
    return names.at(size_t(kind));
}
}
