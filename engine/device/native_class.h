#pragma once
// Classes of the platform that the game calls by name: plug-ins that the makers ship, kits of a publisher. A platform
// provides what it has; find() gives nothing for the rest, and the caller's own default holds.
#include "engine/core/value.h"
#include <memory>

namespace engine {
class NativeClass {
public:
    using Arguments = std::vector<Value>;
    virtual ~NativeClass() = default;
    virtual Value call(std::string_view method, const Arguments& arguments) = 0; // nothing from one without a result

    static NativeClass* find(std::string_view name);
    static void provide(std::string name, std::unique_ptr<NativeClass> body); // instead of the one before
};
}
