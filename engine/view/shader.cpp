/*
 * Turns a shader name into one of a few fragment programs plus a set of switches, and builds the
 * text to compile. A lookup peels known endings off the name, matches the rest against a fixed
 * table, reads the program from the content and lists the uniforms that are live under the
 * switches found. The finished shader is kept under its full name for later lookups. Its text is
 * put together on request from a header, the switches, the caller's keywords and the stored
 * source.
 */
#include "engine/core/content.h"
#include "engine/core/log.h"
#include "engine/view/material.h"

namespace engine {
ASSET_TYPE(Shader, Asset)

namespace {
// Each name, or all that begin with it ("…*"), stands for a program below content/shaders/ with some of its switches.
struct Entry {
    // Switches are words parted by single spaces. Each becomes a #define, so it has to be spelled
    // as in the program's #ifdef.
    std::string_view name, file, switches;
    Blend blend = Blend::Normal;
    bool usesDepth = false;
    int32_t passes = 1;
};
// A whole name wins wherever it stands; among families the first that fits does, so a narrower
// family has to stand above a wider one.
constexpr Entry entries[] = {
    {"Unlit/Transparent Colored", "picture", ""},
    {"Unlit/Transparent Masked", "picture", "MASK"},
    {"Unlit/Texture", "picture", "", Blend::Opaque},
    {"Unlit/Color", "picture", "PLAIN"},
    {"Sprites/Default", "picture", ""},
    {"Custom/SpriteWithMask", "picture", "MASK"},
    {"Custom/Sprite-MasterFigure", "picture", "SUB_ALPHA FILTER"},
    {"Custom/Sprite-ScriptActionFigureNormal", "picture", "FILTER"},
    {"Custom/Sprite-ScriptActionFigureNormal2", "picture", "FILTER SUB_ALPHA"},
    {"Custom/Sprite-ScriptActionFigureSilhouette", "picture", "SILHOUETTE"},
    {"Custom/Sprite-ScriptActionFigureSilhouette2", "picture", "SILHOUETTE SUB_ALPHA"},
    {"Custom/Sprite-ScriptActionFigureCrossFade", "picture", "FILTER FACE CROSS_FADE"},
    {"Custom/Sprite-ScriptActionFigureCut", "picture", "FACE WIPE"},
    {"Custom/Sprite-ScriptActionFigureCut2", "picture", "FACE WIPE SUB_ALPHA"},
    {"Custom/Sprite-ScriptActionFigureWipe", "picture", "FACE WIPE FILTER_EDGE"},
    {"Custom/Sprite-ScriptActionFigureWipe2", "picture", "FACE WIPE FILTER_EDGE SUB_ALPHA"},
    {"Custom/Sprite-ScriptActionFigureErasure", "picture", "FACE ERASURE FILTER_EDGE"},
    {"Custom/Sprite-ScriptActionFigureErasure2", "picture", "FACE ERASURE FILTER_EDGE SUB_ALPHA"},
    {"Custom/Sprite-ScriptActionFigureErasureReverse", "picture", "FACE ERASURE REVERSE FILTER_EDGE"},
    {"Custom/Sprite-ScriptActionFigureErasureReverse2", "picture", "FACE ERASURE REVERSE FILTER_EDGE SUB_ALPHA"},
    {"Custom/Sprite-ScriptActionFigureFlash", "picture", "FACE FLASH"},
    {"Custom/Sprite-ScriptActionFigureFlash2", "picture", "FACE FLASH SUB_ALPHA"},
    {"Custom/Sprite-ScriptActionEquipNormal", "picture", "FILTER"},
    {"Custom/Sprite-ScriptActionEquipNormal2", "picture", "FILTER SUB_ALPHA"},
    {"Custom/Sprite-ScriptActionEquipSilhouette", "picture", "SILHOUETTE"},
    {"Custom/Sprite-ScriptActionEquipSilhouette2", "picture", "SILHOUETTE SUB_ALPHA"},
    {"Custom/Sprite-ScriptActionRenderDistortion", "picture", "FILTER DISTORTION"},
    {"Custom/Sprite-ScriptActionRenderGaussianBlur", "picture", "FILTER GAUSSIAN_BLUR BLUR"},
    {"Custom/Sprite-ScriptActionRenderMotionBlur", "picture", "FILTER MOTION_BLUR BLUR"},
    {"Custom/Sprite-ScriptActionRender*", "picture", "FILTER"},
    {"Custom/CutoutDisplayProgress", "picture", "CUTOUT"},
    {"Custom/BackFlashSheder", "picture", "BACK_FLASH REVERSE", Blend::Add},
    {"Custom/ScriptActionWipe", "picture", "BACK_FLASH"},
    {"Custom/SoftEdgeUnlitCutZ", "picture", "ACTOR LIT", Blend::Normal, true},
    {"Custom/SoftEdgeUnlit*", "picture", "ACTOR LIT", Blend::Normal, true},
    {"VDR_CH/*", "picture", "ACTOR LIT", Blend::Normal, true},
    {"VDR_Noble/GrabPassBlur", "picture", "ACTOR LIT SMEAR", Blend::Normal, true},
    {"VDR_Battle/Particle/Base", "picture", "ACTOR PARTICLE", Blend::Add, true},
    {"VDR_Battle/Particle/Clinging", "picture", "CLINGING PARTICLE", Blend::Add},
    {"VDR_Battle/Reel", "picture", "REEL"},
    {"VDR_BG_Flow/Watertemp", "picture", "WATER LIT", Blend::Normal, true},
    {"VDR_BG*", "picture", "LIT", Blend::Normal, true},
    {"Adv/Map/*", "picture", "LIT", Blend::Normal, true},
    {"Hidden/Particle/MultiplyAdd*", "picture", "ACTOR PARTICLE", Blend::Add},
    {"Particles/Additive*", "picture", "PARTICLE", Blend::Add},
    {"Particles/Alpha Blended*", "picture", "PARTICLE"},
    {"Particles/Multiply*", "picture", "PARTICLE", Blend::Multiply},
    {"Mobile/Particles/Additive", "picture", "PARTICLE", Blend::Add},
    {"Mobile/Particles/Alpha Blended", "picture", "PARTICLE"},
    {"Unlit/Globe", "globe", ""},
    {"Unlit/Cylinder", "globe", "CYLINDER"},
    {"Hidden/Copy", "image", "", Blend::Opaque},
    {"Hidden/Grayscale Effect", "image", "GRAYSCALE", Blend::Opaque},
    {"Hidden/Saturation", "image", "SATURATION", Blend::Opaque},
    {"Hidden/Blur", "image", "BLUR", Blend::Opaque, false, 2},
    {"Hidden/Bloom", "image", "BLOOM", Blend::Opaque, false, 4},
    {"Hidden/DepthOfField", "image", "DEPTH_OF_FIELD", Blend::Opaque},
    {"Hidden/Fade", "image", "FADE", Blend::Opaque},
};
// An ending that a name may carry beyond its name in the table, and the switch it adds.
struct Variant {
    std::string_view ending, switches;
};
constexpr Variant variants[] = {
    {" (SoftClip)", "SOFT_CLIP"}, {" (TextureClip)", "TEXTURE_CLIP"}, {"(Custom)", "CUSTOM"}, {"_Choco", "CHOCO"}};

// "VDR_BG_Flow/Watertemp" also begins with "VDR_BG", but its own entry is returned at once and
// brings WATER; "VDR_BG/Sky" has none and falls to the family. Null when nothing fits.
const Entry* entryOf(std::string_view name) {
    const Entry* best = nullptr;
    for (auto& entry : entries) {
        bool isFamily = entry.name.ends_with('*');
        // The bool counts as 1 for a family and so cuts off its star.
        auto known = entry.name.substr(0, entry.name.size() - isFamily);
        if (name == known) return &entry;
        if (isFamily && name.starts_with(known) && !best) best = &entry;
    }
    return best;
}

// A uniform's standard value stands behind it: uniform vec4 _Color; // = 1 1 1 1
std::vector<Shader::Input> inputsOf(const std::string& source, const std::string& switches) {
    std::vector<Shader::Input> inputs;
    std::vector<bool> isUsed{true}; // the #ifdefs around the line
    for (size_t at = 0; at < source.size();) {
        size_t end = std::min(source.find('\n', at), source.size());
        auto line = std::string_view(source).substr(at, end - at);
        at = end + 1;
        // The added spaces make only whole words match: BLUR is not found in "GAUSSIAN_BLUR"
        // alone.
        auto has = [&](std::string_view word) {
            return (" " + switches + " ").find(" " + std::string(word) + " ") != std::string::npos;
        };
        // #ifdef has to be tested before #if, which it also begins with. A block is live only if
        // the one around it is. Other conditions are not worked out: their lines count whenever
        // the surrounding block does. The first entry is never popped, so back() stays valid after
        // a stray #endif.
        if (line.starts_with("#ifdef "))
            isUsed.push_back(isUsed.back() && has(line.substr(7)));
        else if (line.starts_with("#if"))
            isUsed.push_back(isUsed.back());
        else if (line.starts_with("#endif") && isUsed.size() > 1)
            isUsed.pop_back();
        if (!isUsed.back() || !line.starts_with("uniform ")) continue;
        // For "uniform highp vec4 _Color;" this leaves "highp vec4 _Color"; the last word is the
        // name and the one before it the type, so a precision in front does no harm.
        auto words = line.substr(8, line.find(';') - 8);
        auto name = words.substr(words.rfind(' ') + 1);
        words.remove_suffix(name.size() + 1);
        auto type = words.substr(words.rfind(' ') + 1);
        if (!name.starts_with('_') || name.ends_with("_ST")) continue;
        glm::vec4 standard(0);
        // Numbers that are not given stay 0: "// = 0.5" yields 0.5 0 0 0.
        if (auto equals = line.find("// = "); equals != line.npos)
            std::sscanf(std::string(line.substr(equals + 5)).c_str(), "%f %f %f %f", &standard.x, &standard.y,
                        &standard.z, &standard.w);
        inputs.push_back({Property(name), std::string(type), standard});
    }
    return inputs;
}
}

// An unknown name gives an empty pointer without a message, a missing program file is logged as
// well. Neither is remembered, so the next call tries again.
Ptr<Shader> Shader::find(std::string_view name) {
    static std::unordered_map<std::string, Ptr<Shader>> known;
    auto found = known.find(std::string(name));
    if (found != known.end() && found->second) return found->second;
    std::string switches;
    auto base = name;
    // Goes round until no ending is left, so they may be stacked in any order: "Unlit/Transparent
    // Masked (TextureClip)" becomes "Unlit/Transparent Masked" with "TEXTURE_CLIP ", to which the
    // entry adds MASK.
    for (bool again = true; again;) {
        again = false;
        for (auto& variant : variants) {
            if (!base.ends_with(variant.ending)) continue;
            base.remove_suffix(variant.ending.size());
            switches += std::string(variant.switches) + " ";
            again = true;
        }
    }
    auto entry = entryOf(base);
    if (!entry) return {};
    auto source = readContent("shaders/" + std::string(entry->file) + ".frag");
    if (source.empty()) {
        log::error("the shader " + std::string(entry->file) + " is missing from the built-in content");
        return {};
    }
    auto shader = new Shader;
    shader->name(std::string(name));
    shader->switches_ = switches + std::string(entry->switches);
    // Needs the complete switches from the line above, and the source before it is moved away
    // below.
    shader->inputs_ = inputsOf(source, shader->switches_);
    shader->source_ = std::move(source);
    shader->blend_ = entry->blend;
    shader->usesDepth_ = entry->usesDepth;
    shader->passes_ = entry->passes;
    // The key is the name with its endings, since each combination has switches and inputs of its
    // own.
    known[std::string(name)] = shader;
    return shader;
}
// True only for uniforms that the shader's own switches bring to life; those under a caller's
// keyword are not listed.
bool Shader::has(Property p) const {
    return std::ranges::any_of(inputs_, [&](auto& input) { return input.property == p; });
}
// The #version line has to come first in GLSL, so the stored source must not bring its own. PASS
// lets one program do different work in each pass.
std::string Shader::fragmentSource(int32_t pass, const std::vector<std::string>& keywords) const {
    std::string out = "#version 300 es\nprecision highp float;\nprecision highp sampler2D;\n#define PASS " +
                      std::to_string(pass) + "\n";
    auto define = [&](std::string_view word) { out += "#define " + std::string(word) + "\n"; };
    for (size_t at = 0; at < switches_.size();) {
        size_t end = std::min(switches_.find(' ', at), switches_.size());
        // Two spaces in a row would give an empty word, and a #define without a name does not
        // compile.
        if (end > at) define(std::string_view(switches_).substr(at, end - at));
        at = end + 1;
    }
    for (auto& keyword : keywords) {
        // A keyword with a space or line break would spoil its #define, so anything but letters,
        // digits and underscores is dropped silently. The cast matters because isalnum is
        // undefined for negative values.
        bool isName = !keyword.empty() &&
                      std::ranges::all_of(keyword, [](unsigned char c) { return std::isalnum(c) || c == '_'; });
        // The prefix keeps keywords apart from switches: "MASK" defines KEYWORDMASK and does not
        // turn on MASK.
        if (isName) define("KEYWORD" + keyword);
    }
    return out + source_;
}
}
