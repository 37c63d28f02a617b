#pragma once
// How something is drawn: a shader and the values it reads.
//
// Shaders are asked for by name; an unknown name gives nothing. Many names stand for few programs (see shader.cpp). The
// endings " (SoftClip)" and " (TextureClip)" of any name are the forms that a panel cuts.
#include "engine/core/object.h"
#include "engine/view/texture.h"
#include <variant>

namespace engine {
// A shader's value, by name ("_MainTex") or by the number that stands for the name.
class Property {
public:
    Property(std::string_view name);
    Property(const char* name) : Property(std::string_view(name)) {}
    Property(const std::string& name) : Property(std::string_view(name)) {}
    explicit Property(int32_t id) : id_(id) {}
    int32_t id() const { return id_; }
    const std::string& name() const;
    bool operator==(const Property&) const = default;

private:
    int32_t id_;
};

enum class Blend : uint8_t { Normal, Add, Multiply, Opaque };

class Shader : public Asset {
public:
    static Ptr<Shader> find(std::string_view name);
    bool has(Property p) const; // reads it
    int32_t passes() const { return passes_; }
    Blend blend() const { return blend_; }
    bool usesDepth() const { return usesDepth_; }

    // For drawing: the program's sources, without and with the material's keywords.
    std::string fragmentSource(int32_t pass, const std::vector<std::string>& keywords) const;
    struct Input {
        Property property;
        std::string type;
        glm::vec4 standard; // what it is when nobody sets it
    };
    const std::vector<Input>& inputs() const { return inputs_; }

    ASSET(Shader)

private:
    Shader() = default;
    std::string source_, switches_;
    std::vector<Input> inputs_;
    int32_t passes_ = 1;
    Blend blend_ = Blend::Normal;
    bool usesDepth_ = false;
};

class Material : public Asset {
public:
    static Ptr<Material> create(Ptr<Shader> shader);
    static Ptr<Material> copy(const Material& original); // named like it

    Shader* shader() const { return shader_; }
    void shader(Ptr<Shader> shader); // the values stay
    bool has(Property p) const { return shader_ && shader_->has(p); }

    // Values that nobody set are the shader's standard ones, 0 or nothing.
    float number(Property p) const;
    void number(Property p, float value);
    int32_t whole(Property p) const { return int32_t(std::lround(number(p))); }
    void whole(Property p, int32_t value) { number(p, float(value)); }
    glm::vec4 vector(Property p) const;
    void vector(Property p, glm::vec4 value);
    Colour colour(Property p = MainColour) const { return vector(p); }
    void colour(Property p, Colour c) { vector(p, c); }
    void colour(Colour c) { vector(MainColour, c); }
    Matrix matrix(Property p) const;
    void matrix(Property p, const Matrix& value);
    std::vector<float> numbers(Property p) const;
    void numbers(Property p, std::vector<float> values);
    Texture* texture(Property p) const;
    void texture(Property p, Ptr<Texture> texture);
    Vec2 textureOffset(Property p) const;
    void textureOffset(Property p, Vec2 offset);
    Vec2 textureScale(Property p) const;
    void textureScale(Property p, Vec2 scale);
    Texture* mainTexture() const { return texture(MainTexture); }
    void mainTexture(Ptr<Texture> t) { texture(MainTexture, t); }

    bool hasKeyword(std::string_view keyword) const;
    void keyword(std::string_view keyword, bool isOn);
    const std::vector<std::string>& keywords() const { return keywords_; }

    int32_t renderQueue() const { return renderQueue_; } // -1: where its renderer stands
    void renderQueue(int32_t n);
    uint32_t version() const { return version_; } // grows with every change

    static const Property MainTexture, MainColour; // "_MainTex", "_Color"
    static Material& globals();                    // read by every shader whose own material lacks a value

    struct Picture {
        Ptr<Texture> texture;
        Vec2 scale{1}, offset{0};
        bool operator==(const Picture& o) const {
            return texture.get() == o.texture.get() && scale == o.scale && offset == o.offset;
        }
    };
    using Value = std::variant<float, glm::vec4, Matrix, Picture, std::vector<float>>;
    const Value* find(Property p) const;

    ASSET(Material)

private:
    Material() = default;
    void set(Property p, Value value);
    Picture picture(Property p) const;
    Ptr<Shader> shader_;
    std::vector<std::pair<int32_t, Value>> values_;
    std::vector<std::string> keywords_;
    int32_t renderQueue_ = -1;
    uint32_t version_ = 1;
};
}
