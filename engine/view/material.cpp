/*
 * Keeps the values that shaders read, under numbers that stand for their names. The typed setters
 * all go through set and the typed getters through find; a number or vector that nobody set comes
 * from the shader's standard inputs, other kinds from an empty default. A change of shader, value,
 * keyword or queue raises version_, while giving what is already there leaves it alone, so callers
 * can compare versions to notice changes.
 */
#include "engine/view/material.h"
#include <algorithm>

namespace engine {
ASSET_TYPE(Material, Asset)

static const bool loadable = [] { // a layout names the shader of a new one
    // An unknown shader name gives no material at all, not one without a shader.
    Asset::loadWith(Material::type_, [](std::string_view shader) -> Asset* {
        auto found = Shader::find(shader);
        return found ? Material::create(found).get() : nullptr;
    });
    return true;
}();

// ---- properties
static auto& propertyIds() {
    // Made on first use, because constants like MainTexture are built before main, in an order
    // between source files that the language leaves open.
    static std::unordered_map<std::string, int32_t> ids;
    return ids;
}
static auto& propertyNames() {
    // A deque, since name() hands out references and adding at the back keeps them good; a vector
    // would move its strings.
    static std::deque<std::string> names;
    return names;
}
Property::Property(std::string_view name) {
    // A new name gets the count of names so far, which is also its place in propertyNames: the
    // first is 0, the second 1. Both tables must grow together.
    auto [at, isNew] = propertyIds().try_emplace(std::string(name), int32_t(propertyNames().size()));
    if (isNew) propertyNames().emplace_back(name);
    id_ = at->second;
}
const std::string& Property::name() const {
    static const std::string none;
    // A number given straight to the constructor may belong to no name and then reads as an empty
    // one.
    return id_ >= 0 && size_t(id_) < propertyNames().size() ? propertyNames()[size_t(id_)] : none;
}
const Property Material::MainTexture("_MainTex"), Material::MainColour("_Color");

// ---- materials
Ptr<Material> Material::create(Ptr<Shader> shader) {
    auto material = new Material;
    material->shader_ = shader;
    if (shader) material->name(shader->name());
    return material;
}
// The copy counts its versions from 1 again, so the versions of two materials can't be compared
// with each other.
Ptr<Material> Material::copy(const Material& original) {
    auto material = new Material;
    material->name(original.name());
    material->shader_ = original.shader_;
    material->values_ = original.values_;
    material->keywords_ = original.keywords_;
    material->renderQueue_ = original.renderQueue_;
    return material;
}
Material& Material::globals() {
    static Ptr<Material> shared = create({});
    return *shared;
}
void Material::shader(Ptr<Shader> shader) {
    if (shader.get() == shader_.get()) return;
    shader_ = shader;
    ++version_;
}

// Null when nobody set it. The pointer leads into values_ and is good only until another value is
// added.
const Material::Value* Material::find(Property p) const {
    for (auto& [id, value] : values_) {
        if (id == p.id()) return &value;
    }
    return nullptr;
}
void Material::set(Property p, Value value) {
    for (auto& [id, old] : values_) {
        if (id != p.id()) continue;
        // Values of different types are never equal, so setting a vector over a float replaces the
        // float and its type.
        if (old == value) return;
        old = std::move(value);
        ++version_;
        return;
    }
    values_.emplace_back(p.id(), std::move(value));
    ++version_;
}

static glm::vec4 standardOf(const Shader* shader, Property p) {
    if (shader) {
        for (auto& input : shader->inputs()) {
            if (input.property == p) return input.standard;
        }
    }
    return glm::vec4(0);
}
float Material::number(Property p) const {
    auto value = find(p);
    if (auto n = std::get_if<float>(value)) return *n;
    // A value set as another type reads as 0 here; the shader's standard is only for values that
    // are missing.
    return value ? 0 : standardOf(shader_, p).x;
}
void Material::number(Property p, float value) { set(p, value); }
glm::vec4 Material::vector(Property p) const {
    auto value = find(p);
    if (auto v = std::get_if<glm::vec4>(value)) return *v;
    return value ? glm::vec4(0) : standardOf(shader_, p);
}
void Material::vector(Property p, glm::vec4 value) { set(p, value); }
Matrix Material::matrix(Property p) const {
    auto m = std::get_if<Matrix>(find(p));
    return m ? *m : Matrix(1);
}
void Material::matrix(Property p, const Matrix& value) { set(p, value); }
std::vector<float> Material::numbers(Property p) const {
    auto list = std::get_if<std::vector<float>>(find(p));
    return list ? *list : std::vector<float>();
}
void Material::numbers(Property p, std::vector<float> values) { set(p, std::move(values)); }
Material::Picture Material::picture(Property p) const {
    auto picture = std::get_if<Picture>(find(p));
    return picture ? *picture : Picture();
}
Texture* Material::texture(Property p) const { return picture(p).texture; }
void Material::texture(Property p, Ptr<Texture> texture) {
    // Texture, scale and offset are one value, so the other two are read first and written back
    // with the new one.
    auto now = picture(p);
    now.texture = texture;
    set(p, now);
}
Vec2 Material::textureOffset(Property p) const { return picture(p).offset; }
void Material::textureOffset(Property p, Vec2 offset) {
    auto now = picture(p);
    now.offset = offset;
    set(p, now);
}
Vec2 Material::textureScale(Property p) const { return picture(p).scale; }
void Material::textureScale(Property p, Vec2 scale) {
    auto now = picture(p);
    now.scale = scale;
    set(p, now);
}

bool Material::hasKeyword(std::string_view keyword) const {
    return std::ranges::find(keywords_, keyword) != keywords_.end();
}
void Material::keyword(std::string_view keyword, bool isOn) {
    if (hasKeyword(keyword) == isOn) return;
    if (isOn) {
        keywords_.emplace_back(keyword);
        // Sorted, so that the same keywords make the same list in whatever order they were
        // switched on.
        std::ranges::sort(keywords_);
    } else {
        std::erase(keywords_, keyword);
    }
    ++version_;
}
void Material::renderQueue(int32_t n) {
    if (renderQueue_ == n) return;
    renderQueue_ = n;
    ++version_;
}
}
