/*
 * Looks up the material or mesh beside a component and writes the component's fields into it. The
 * MaterialAnimator family works in two steps: start finds the renderer and calls begin once for
 * the keywords, and update then calls write for the values. The other classes look the renderer up
 * again whenever they run. The particle part differs: its shader is swapped on waking, and its
 * values are set just before a camera draws.
 */
#include "game/effect/shader_animators.h"
#include "engine/core/world.h"
#include "engine/view/camera.h"

namespace game {
FIELDS(MaterialAnimator)
FIELDS(VDR_color0anim, customColor)
FIELDS(VDR_param1anim, one_value)
FIELDS(VDR_param2anim, two_value)
FIELDS(VDR_param3anim, three_value)
FIELDS(VDR_uv0anim, m_Offset)
FIELDS(VDR_uv1anim, m_Offset)
FIELDS(VDRUv0Anim, m_Offset, isShared)
FIELDS(VDRUv1Anim, m_Offset, isShared)
FIELDS(UVScroll, m_Offset)
FIELDS(VDRStandFigureMColor, color, renderers)
FIELDS(VDREffectSheetAnimation, uvAnimationTileX, uvAnimationTileY, framesPerSecond)
FIELDS(changeVColor, color)
FIELDS(FadeOutScript, alpha)
FIELDS(EffectRenderBehaviour)
FIELDS(EffectSystemBehaviour)

static const Property SecondTexture("_SubTex");

// ---- values for the shader
void MaterialAnimator::start() {
    _renderer = get<Renderer>();
    auto material = _renderer ? _renderer->material() : nullptr;
    if (material) begin(*material);
}
void MaterialAnimator::update() {
    if (auto material = _renderer ? _renderer->material() : nullptr) write(*material);
}
void VDR_color0anim::begin(Material& material) { material.keyword("_customColor0", true); }
void VDR_color0anim::write(Material& material) { material.colour("_customColor0", customColor); }
void VDR_param1anim::begin(Material& material) { material.keyword("_oneValue", true); }
void VDR_param1anim::write(Material& material) { material.number("_oneValue", one_value); }
void VDR_param2anim::begin(Material& material) {
    // One Vec2 becomes two plain numbers, each with a keyword of its own name, so both have to be
    // switched on.
    material.keyword("_twoValue0", true);
    material.keyword("_twoValue1", true);
}
void VDR_param2anim::write(Material& material) {
    material.number("_twoValue0", two_value.x);
    material.number("_twoValue1", two_value.y);
}
void VDR_param3anim::begin(Material& material) {
    for (auto name : {"_threeValue0", "_threeValue1", "_threeValue2"}) material.keyword(name, true);
}
void VDR_param3anim::write(Material& material) {
    material.number("_threeValue0", three_value.x);
    material.number("_threeValue1", three_value.y);
    material.number("_threeValue2", three_value.z);
}

// ---- places of textures
void VDR_uv0anim::write(Material& material) { material.textureOffset(Material::MainTexture, m_Offset); }
void VDR_uv1anim::write(Material& material) { material.textureOffset(SecondTexture, m_Offset); }
static void move(const Component& c, Property texture, Vec2 offset, bool isShared) {
    auto renderer = c.get<Renderer>();
    // The renderer is tested first because both other branches call it.
    auto material = !renderer ? nullptr : isShared ? renderer->sharedMaterial() : renderer->material();
    if (material) material->textureOffset(texture, offset);
}
void VDRUv0Anim::update() { move(*this, Material::MainTexture, m_Offset, isShared); }
void VDRUv1Anim::update() { move(*this, SecondTexture, m_Offset, isShared); }
void UVScroll::update() { move(*this, Material::MainTexture, m_Offset, false); }
void VDREffectSheetAnimation::update() {
    auto renderer = get<Renderer>();
    auto material = renderer ? renderer->material() : nullptr;
    // Counts below 1 would make the modulo and the divisions below fail.
    if (!material || uvAnimationTileX < 1 || uvAnimationTileY < 1) return;
    // Whole pictures since the clock began, wrapped at the number of tiles. With 2 by 4 tiles, 10
    // pictures a second and time 1.35, 13 % 8 gives 5: column 1, row 2.
    auto index = int32_t(world().clock.time * framesPerSecond) % (uvAnimationTileX * uvAnimationTileY);
    Vec2 size(1 / float(uvAnimationTileX), 1 / float(uvAnimationTileY));
    auto column = float(index % uvAnimationTileX), row = float(index / uvAnimationTileX);
    // Texture heights count from the bottom and the rows from the top, hence the subtraction: tile
    // 5 lies at 0.5 across and 1 - 0.25 - 0.5 = 0.25 up.
    material->textureOffset(Material::MainTexture, {column * size.x, 1 - size.y - row * size.y});
    material->textureScale(Material::MainTexture, size);
}

// ---- colours
void VDRStandFigureMColor::update() {
    auto change = color - backupColor;
    // The squared distance over all four channels is compared. backupColor holds the last colour
    // written, so slow changes add up until they pass; start sets it, so the materials keep their
    // colours until the first change.
    if (glm::dot(change, change) < 1e-10f) return;
    backupColor = color;
    for (size_t i = 0; i < renderers.size(); ++i) {
        if (auto material = renderers[i].material()) material->colour(color);
    }
}
void changeVColor::lateUpdate() {
    auto filter = get<MeshFilter>();
    auto mesh = filter ? filter->mesh() : nullptr;
    if (mesh) std::ranges::fill(mesh->colours, color);
}
void FadeOutScript::update() {
    auto renderer = get<Renderer>();
    auto material = renderer ? renderer->material() : nullptr;
    // Lowers all four channels, by default the alpha alone, until the alpha is below 0: from 0.015
    // to 0.005, then to -0.005, where it rests.
    if (material && material->colour().a >= 0) material->colour(material->colour() - alpha);
}

// ---- particles
bool EffectRenderBehaviour::_isCustomShader(const Shader* shader) {
    return shader && shader->name().find("(Custom)") != std::string::npos;
}
Ptr<Shader> EffectRenderBehaviour::_getCustomShader(const Shader* shader) {
    return shader ? Shader::find(shader->name() + "(Custom)") : nullptr;
}
void EffectRenderBehaviour::wake() {
    auto particles = get<ParticleSystem>();
    auto material = particles ? particles->sharedMaterial() : nullptr;
    if (!material) return;
    mbCustomShader = _isCustomShader(material->shader());
    // A shader already in its custom form is kept, as the search would add the suffix twice. If no
    // such form is found, the flag stays false and no callback is added.
    if (auto custom = mbCustomShader ? nullptr : _getCustomShader(material->shader())) {
        particles->material()->shader(custom);
        mbCustomShader = true;
    }
    if (!mbCustomShader) return;
    // The object and the camera may have moved since the last draw, so the values are set per
    // camera.
    particles->beforeDraw.push_back(whileAlive([this, particles](Camera& camera) {
        auto material = particles->material();
        auto& o = gameObject();
        material->vector("_Center", glm::vec4(o.position(), 0));
        material->vector("_Scaling", glm::vec4(o.lossyScale(), 0));
        material->matrix("_Camera", camera.worldToCamera());
        material->matrix("_CameraInv", glm::inverse(camera.worldToCamera()));
        material->whole("_RenderType", 0); // they face the camera
    }));
}
void EffectSystemBehaviour::wake() {
    if (get<ParticleSystem>()) gameObject().ensure<EffectRenderBehaviour>();
    for (auto particles : gameObject().allBelow<ParticleSystem>(false))
        particles->gameObject().ensure<EffectRenderBehaviour>();
}
}
