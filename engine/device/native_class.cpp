/*
 * Keeps a process-wide map from name to object; find() lends a pointer that the map owns, good
 * until provide() puts another under that name.
 */
#include "engine/device/native_class.h"
#include <map>

namespace engine {
static auto& classes() {
    static std::map<std::string, std::unique_ptr<NativeClass>, std::less<>> all;
    return all;
}
NativeClass* NativeClass::find(std::string_view name) {
    auto found = classes().find(name);
    return found == classes().end() ? nullptr : found->second.get();
}
void NativeClass::provide(std::string name, std::unique_ptr<NativeClass> body) {
    classes()[std::move(name)] = std::move(body);
}
}
