/*
 * Looks a field up by its whole name, not its short key; a derived class's field wins.
 */
#include "engine/core/reflect.h"

namespace engine::reflect {
const Field* Type::find(std::string_view wanted) const {
    for (auto type = this; type; type = type->parent()) {
        for (size_t i = 0; i < type->count; ++i) {
            if (type->fields[i].name == wanted) return &type->fields[i];
        }
    }
    return nullptr;
}
}
