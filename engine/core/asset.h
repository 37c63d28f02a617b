#pragma once
// What scenes share and no scene owns: pictures, atlases, materials, meshes, clips.
//
// An asset lives until destroy() or until releaseUnusedAssets() finds it without a Ptr. So whoever needs one keeps a
// Ptr to it; a plain pointer is good for the present frame.
#include "engine/core/type.h"

namespace engine {
class Asset : public Object {
public:
    Asset();
    ~Asset() override;
    const std::string& name() const { return name_; }
    void name(std::string n) { name_ = std::move(n); }

    static Type type_;
    static const Type& staticType() { return type_; }
    static const std::vector<Asset*>& all();

    // How a field that means such an asset is set from text, by its path or name; nothing when there is none.
    using Loader = std::function<Asset*(std::string_view name)>;
    static void loadWith(const Type& type, Loader loader);
    static Asset* load(const Type& type, std::string_view name);

private:
    friend class World;
    std::string name_;
    bool doomed_ = false;
};
size_t releaseUnusedAssets(); // says how many; also those that only unused ones held
}

// Stands last in the class, and ASSET_TYPE once in its .cpp.
#define ASSET(T)                                                                                                       \
public:                                                                                                                \
    static ::engine::Type type_;                                                                                       \
    static const ::engine::Type& staticType() { return type_; }                                                        \
    const ::engine::Type& classType() const override { return type_; }
#define ASSET_TYPE(T, base) constinit ::engine::Type T::type_{#T, &base::type_, nullptr, 0, nullptr, 0, true, false};
