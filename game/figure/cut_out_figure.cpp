/*
 * Cuts the parts listed in a text out of one picture, joins them into one skinned mesh and hangs
 * it on a rig. cutOut() makes the mesh and the list of bone names from the pose of that moment;
 * dress() needs both, and finds the bones of those names in the figure's own rig, and a material.
 * A copy takes mesh and names from its original, which cuts them first if it hasn't yet, and is
 * then merely dressed. shape() changes the posed vertices it is given, not the shared mesh.
 */
#include "game/figure/cut_out_figure.h"
#include "engine/core/log.h"
#include "engine/scene/clip_player.h"
#include "engine/scene/text_form.h"
#include "engine/view/affine.h"
#include <algorithm>

namespace game {
FIELDS(CutOutFigure, picture, cut, show)

namespace {
// The skeleton lies in a plane of its own, which the model turns.
GameObject& rigOf(const Component& figure) {
    // A figure may lie beside its skeleton rather than above it, so the search for bones starts at
    // the object that plays the clips.
    auto player = figure.gameObject().getAbove<ClipPlayer>();
    return player ? player->gameObject() : figure.gameObject();
}
GameObject& planeOf(GameObject& rig) {
    auto base = rig.find("joint_all_Base");
    return base && base->parent() ? *base->parent() : rig;
}

struct Part {
    // from and size count pixels of the picture, from its upper left corner; place is in units, in
    // the plane. bones holds indices into the list that cutOut() gathers.
    Vec3 from{}, size{}, place{};
    float nearness = 0, shade = 1, enlarged = 1;
    std::vector<int32_t> bones;
};
struct Bone {
    std::string name;
    Affine rest; // in the plane
};

// How much of a place follows each bone of a limb: it changes from one to the next around their joint.
BoneWeights weightsAt(Vec3 place, const Part& part, const std::vector<Bone>& bones) {
    constexpr float Reach = 0.06f;
    BoneWeights out;
    size_t count = std::min(part.bones.size(), out.bones.size());
    // left is the share not yet given to a bone. Each joint splits it between the bone before and
    // the rest of the chain, and the last bone keeps what remains, so the weights add up to 1.
    // Bones beyond the room in BoneWeights get none.
    float left = 1;
    for (size_t i = 0; i < count; ++i) {
        out.bones[i] = part.bones[i];
        out.weights[i] = left;
        if (i + 1 == count) break;
        auto joint = bones[size_t(part.bones[i + 1])].rest.origin, before = bones[size_t(part.bones[i])].rest.origin;
        auto along = joint - before;
        // Half the bone's length is the limit, so that on a short bone the blend doesn't reach
        // back past its middle.
        float length = glm::length(along), reach = std::min(Reach, length / 2);
        float beyond = length > 0 ? glm::dot(place - joint, along) / length : 0;
        // beyond is the distance past the joint, measured along the bone before it. Right at the
        // joint, at 0, smoothstep gives 0.5 and both sides pull equally; at reach or further the
        // bone before has no share left.
        float next = left * glm::smoothstep(-reach, reach, beyond);
        out.weights[i] = left - next;
        left = next;
    }
    return out;
}

// A net of points, fine enough to bend.
void addPart(Mesh& mesh, const Part& part, const std::vector<Bone>& bones, float unit, const Texture& picture) {
    auto size = part.size / unit * part.enlarged;
    bool bends = part.bones.size() > 1;
    // A part on one bone stays a single quad. One that bends and is 0.9 wide and 4 high gets 7
    // columns, and 32 rows, because the 80 it would have are capped.
    int32_t columns = bends ? std::clamp(int32_t(size.x / 0.12f), 1, 12) : 1,
            rows = bends ? std::clamp(int32_t(size.y / 0.05f), 1, 32) : 1;
    auto first = int32_t(mesh.vertices.size());
    Vec2 pixels(picture.width(), picture.height());
    for (int32_t row = 0; row <= rows; ++row) {
        for (int32_t column = 0; column <= columns; ++column) {
            Vec2 at(float(column) / float(columns), float(row) / float(rows));
            // The place is enlarged as well as the size, so a part grows from the origin of the
            // plane: with place -0.4, width 2.1 and size=1.5 it reaches from -0.6 to 2.55.
            Vec3 place(part.place.x * part.enlarged + at.x * size.x, part.place.y * part.enlarged + at.y * size.y,
                       part.nearness);
            mesh.vertices.push_back(place);
            // Pixels count downwards but rows and texture coordinates upwards, hence both
            // reversals. For a part that starts at pixel row 4 and is 4 high, on a picture 8 high,
            // v goes from 0 at the bottom to 0.5 at the top.
            Vec2 pixel(part.from.x + at.x * part.size.x, part.from.y + (1 - at.y) * part.size.y);
            mesh.uv.emplace_back(pixel.x / pixels.x, 1 - pixel.y / pixels.y);
            mesh.colours.emplace_back(Vec3(part.shade), 1);
            mesh.weights.push_back(weightsAt(place, part, bones));
        }
    }
    for (int32_t row = 0; row < rows; ++row) {
        for (int32_t column = 0; column < columns; ++column) {
            // Vertices lie row by row, columns + 1 to a row, after those of earlier parts. With
            // one column the first quad of a mesh is 0 1 3 and 0 3 2.
            int32_t a = first + row * (columns + 1) + column, above = a + columns + 1;
            for (int32_t corner : {a, a + 1, above + 1, a, above + 1, above}) mesh.triangles().push_back(corner);
        }
    }
}
}

void CutOutFigure::cutOut() {
    auto mesh = Mesh::create(gameObject().name());
    // Given before the checks below: dress() reads the mesh, and wake() takes its presence to mean
    // that the cutting is done. Without picture or text it stays empty.
    sharedMesh(mesh);
    if (!picture || !cut || !cut->text()) return;
    auto& plane = planeOf(rigOf(*this));
    auto toPlane = Affine::of(plane).inverse();
    std::vector<Bone> bones;
    auto boneCalled = [&](const std::string& name) {
        auto known = std::ranges::find(bones, name, &Bone::name);
        if (known == bones.end()) {
            auto bone = plane.find(name);
            if (!bone) log::warn("a figure has no bone " + name);
            // A missing bone still takes a slot, so that indices, names and bind poses stay in
            // step. insert() may move the list, so the iterator has to be taken anew.
            known = bones.insert(bones.end(), {name, bone ? toPlane * Affine::of(*bone) : Affine()});
        }
        return int32_t(known - bones.begin());
    };
    float unit = 100;
    std::vector<Part> parts;
    for (auto& line : textLines(*cut->text())) {
        auto word = words(line.text);
        if (word.size() == 2 && word[0] == "unit" && number(word[1], unit)) continue;
        // Lines for other figures are passed over before they are checked, so a mistake in one is
        // reported by the figure that shows it.
        if (word[0] != show) continue;
        Part part;
        bool isRight = word.size() > 5 && numbers(word[1], ',', part.from) && numbers(word[2], 'x', part.size) &&
                       numbers(word[3], ',', part.place) && number(word[4], part.nearness);
        for (size_t i = 5; i < word.size(); ++i) {
            // Options may stand anywhere among the bones. The order of the bones themselves
            // matters, since weightsAt() follows them as a chain.
            if (word[i].starts_with("shade="))
                isRight = isRight && number(std::string_view(word[i]).substr(6), part.shade);
            else if (word[i].starts_with("size="))
                isRight = isRight && number(std::string_view(word[i]).substr(5), part.enlarged);
            else
                part.bones.push_back(boneCalled(word[i]));
        }
        if (isRight && !part.bones.empty() && unit > 0)
            parts.push_back(std::move(part));
        else
            log::warn(cut->name() + ":" + std::to_string(line.number) + ": not a part of a figure");
    }
    std::ranges::stable_sort(parts, {}, &Part::nearness); // the near ones lie upon the others
    for (auto& part : parts) addPart(*mesh, part, bones, unit, *picture);
    for (auto& bone : bones) {
        boneNames_.push_back(bone.name);
        // Takes a vertex from the plane into the space of its bone at rest.
        mesh->bindPoses.push_back(bone.rest.inverse().matrix());
    }
}

void CutOutFigure::dress() {
    auto& rig = rigOf(*this);
    auto& plane = planeOf(rig);
    bones.clear();
    // Has to keep the order of the names, because the weights in the shared mesh refer to bones by
    // index.
    for (auto& name : boneNames_) bones.emplace_back(plane.find(name));
    auto toOwn = Affine::of(gameObject()).inverse() * Affine::of(plane);
    auto flat = sharedMesh()->bounds();
    Bounds own;
    // The vertices are in the plane, the bounds in the figure's own space. The plane may be turned
    // against it, so all four corners are carried over.
    for (auto x : {flat.min.x, flat.max.x}) {
        for (auto y : {flat.min.y, flat.max.y}) {
            if (!flat.isEmpty()) own.include(toOwn.flat(x, y));
        }
    }
    localBounds(own);
    // The first figure of a rig to be dressed makes the material; later ones with the same picture
    // take it from there.
    for (auto other : rig.allBelow<CutOutFigure>()) {
        if (other == this || other->picture.get() != picture.get() || !other->sharedMaterial()) continue;
        return sharedMaterial(other->sharedMaterial());
    }
    auto material =
        Material::create(material_ ? Ptr<Shader>(material_->shader()) : Shader::find("VDR_CH/AlphaBlendSingle"));
    material->mainTexture(picture);
    sharedMaterial(material);
}

void CutOutFigure::shape(Triangles& out, const Camera& camera) {
    static const Property width("_xscale"), now("_Position"), before("_PrevPosition");
    SkinnedMeshRenderer::shape(out, camera);
    auto material = sharedMaterial();
    if (!material || out.vertices.empty()) return;
    if (float scale = material->number(width); scale > 0 && scale != 1) {
        auto own = Affine::of(planeOf(rigOf(*this)));
        auto across = glm::normalize(own.x);
        // Moves a vertex along the plane's x axis alone: at scale 1.5 one that lies 2 from the
        // origin moves by 1, to 3.
        for (auto& v : out.vertices) v.place += across * (glm::dot(v.place - own.origin, across) * (scale - 1));
    }
    if (!material->has(before)) return;
    auto way = Vec3(material->vector(before) - material->vector(now));
    constexpr int32_t Copies = 3;
    // Counted before the loop, which appends to both lists, so that ghosts aren't copied in turn.
    auto count = uint32_t(out.vertices.size()), corners = uint32_t(out.indices.size());
    for (uint32_t i = 1; i <= Copies && way != Vec3(); ++i) {
        for (uint32_t v = 0; v < count; ++v) {
            auto ghost = out.vertices[v];
            ghost.place += way * (float(i) / Copies);
            // The three ghosts stand at 1/3, 2/3 and all of the way back, faded by 0.45, 0.3 and
            // 0.15.
            ghost.colour = ghost.colour.faded(0.6f - 0.15f * float(i));
            out.vertices.push_back(ghost);
        }
        for (uint32_t c = 0; c < corners; ++c) out.indices.push_back(out.indices[c] + i * count);
    }
}

void CutOutFigure::copied(const Component& original) {
    // The original is const to its caller, but may have to store the mesh it cuts here.
    auto& seed = static_cast<CutOutFigure&>(const_cast<Component&>(original));
    if (!seed.sharedMesh()) seed.cutOut();
    sharedMesh(seed.sharedMesh());
    boneNames_ = seed.boneNames_;
    dress();
}
void CutOutFigure::wake() {
    if (sharedMesh()) return;
    cutOut();
    dress();
}
}
