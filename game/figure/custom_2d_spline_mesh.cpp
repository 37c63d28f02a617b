/*
 * Keeps an editable path of cubic curves and builds a flat mesh along it. The first use reads the
 * texts into points, modes and curveWeight, and editing must keep the three in step: n curves have
 * n + 1 modes and n weights. A place from 0 to 1 is turned by the weights into a curve and a place
 * within it, which Bezier then evaluates. GenMesh walks these places up to PathRate and lets
 * Ribbon append corners, triangles and caps. CreateMesh also remembers the drawn points, so that
 * update can tell whether something has moved.
 */
#include "game/figure/custom_2d_spline_mesh.h"
#include <numeric>
#include <sstream>

namespace game {
FIELDS(Custom2dSplineMesh, path, weights, PointOffset, PathRate, flattenAxis, FlipMesh, DrawPath, ResetOnUpdate, UVrate,
       UVslice, complexity, directionChange, createVertsEveryStep, DrawWidth, flattenAxisAsWidthVariable,
       AxisWidthOffset, DrawCap, CutOnFreePoint, StrictUVmode, CapComplexity, colour)
CALLABLE(Custom2dSplineMesh, CreateMesh, RemoveMesh, SetPathRate)

static Vec3 unit(Vec3 v) {
    // A vector too short to have a direction gives zero instead of a division by zero. A handle
    // that lies on its joint leads to this at the curve's end, and the ribbon then has no width
    // there.
    float length = glm::length(v);
    return length > 1e-5f ? v / length : Vec3(0);
}

// ---- curves
Vec3 Bezier::GetPoint(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    float u = 1 - t;
    // The four shares add up to 1: at t = 0.5 they are 1/8, 3/8, 3/8 and 1/8.
    return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
}
Vec3 Bezier::GetFirstDerivative(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    float u = 1 - t;
    // The length is not evened out: at t = 0 the result is 3 * (p1 - p0), so callers that want a
    // direction use unit().
    return 3 * u * u * (p1 - p0) + 6 * u * t * (p2 - p1) + 3 * t * t * (p3 - p2);
}
Vec3 Bezier::GetPoint(Vec3 p0, Vec3 p1, Vec3 p2, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    return glm::mix(glm::mix(p0, p1, t), glm::mix(p1, p2, t), t);
}
Vec3 Bezier::GetFirstDerivative(Vec3 p0, Vec3 p1, Vec3 p2, float t) {
    return 2 * (1 - t) * (p1 - p0) + 2 * t * (p2 - p1);
}

// ---- the path
void Custom2dSplineMesh::readPath() {
    // Points that exist win over the text, so a path changed later has no effect until points is
    // empty again.
    if (!points.empty()) return;
    std::istringstream all(path);
    Vec3 point;
    // Reading stops at the first group that is not three numbers with a sign between them; the
    // groups before it are kept.
    for (char comma; all >> point.x >> comma >> point.y >> comma >> point.z;) points.push_back(point);
    if (points.size() < 4) return Reset();
    // Drops points at the end that make no whole curve: 6 points become 4, and 9 become 7.
    points.resize((points.size() - 1) / 3 * 3 + 1);
    modes.assign(size_t(CurveCount()) + 1, Mode::Free);
    std::istringstream shares(weights);
    // The number of weights is not compared here; checkWeightNull brings it to the number of
    // curves.
    for (float share; shares >> share;) curveWeight.push_back(share);
}
void Custom2dSplineMesh::Reset() {
    points = {{1, 0, 0}, {2, 0, 0}, {3, 0, 0}, {4, 0, 0}};
    modes = {Mode::Free, Mode::Free};
    curveWeight = {1};
}
void Custom2dSplineMesh::SetControlPoint(int32_t i, Vec3 p) {
    auto at = size_t(i);
    if (i % 3 == 0) {
        // The shift needs the old place, so it is taken before the point is overwritten below.
        auto shift = p - points.at(at);
        if (i > 0) points[at - 1] += shift;
        if (at + 1 < points.size()) points[at + 1] += shift;
    }
    points.at(at) = p;
    EnforceMode(i);
}
void Custom2dSplineMesh::SetControlPointMode(int32_t i, Mode mode) {
    // A handle stands for its joint: points 2, 3 and 4 all set the mode of joint 1. An index
    // beyond the path throws.
    modes.at(jointOf(i)) = mode;
    EnforceMode(i);
}
// The handle that i names stays and the one across the joint moves; for the joint itself the
// handle before it stays. With the joint at 0, the fixed handle at -2 and the other 5 away,
// Mirrored puts the other at 2 and Aligned at 5. The two ends of the path have one handle and are
// left alone.
void Custom2dSplineMesh::EnforceMode(int32_t i) { // the other handle follows
    auto joint = jointOf(i);
    if (joint == 0 || joint + 1 >= modes.size() || modes[joint] == Mode::Free) return;
    size_t middle = joint * 3, fixed = middle - 1, other = middle + 1;
    if (size_t(i) > middle) std::swap(fixed, other);
    auto tangent = points[middle] - points[fixed];
    if (modes[joint] == Mode::Aligned) tangent = unit(tangent) * glm::distance(points[middle], points[other]);
    points[other] = points[middle] + tangent;
}
int32_t Custom2dSplineMesh::AddCurve(int32_t i) {
    readPath();
    checkWeightNull();
    // Counts by the nearest joint, and the split falls on the curve that starts there. Of 7
    // points, 0 and 1 split the first curve, 2 to 4 the second, while 5 and 6 append.
    auto curve = jointOf(std::max(i, 0));
    int32_t added;
    if (i < 0 || curve + 1 >= modes.size()) { // the last curve once more, at its end
        auto n = points.size();
        // The points at x = 1, 2, 3, 4 give a shift of 3, so 5, 6 and 7 are added and the result
        // is 6, the index of the new last joint.
        auto shift = points[n - 1] - points[n - 4];
        added = int32_t(n) + 2;
        for (size_t k = n - 3; k < n; ++k) points.push_back(points[k] + shift);
        modes.push_back(Mode::Free);
        curveWeight.push_back(1);
    } else {
        auto q = points.begin() + int64_t(curve) * 3;
        auto middle = Bezier::GetPoint(q[0], q[1], q[2], q[3], 0.5f);
        // The new handles point along the curve at its middle, as long as the two old handles on
        // average. The old ones keep their full length, so the shape can change a little.
        auto reach = unit(Bezier::GetFirstDerivative(q[0], q[1], q[2], q[3], 0.5f)) *
                     (glm::distance(q[0], q[1]) + glm::distance(q[2], q[3])) * 0.5f;
        // Goes between the two old handles, which makes seven points of four. The insertion
        // invalidates q, so middle and reach are worked out before.
        points.insert(q + 2, {middle - reach, middle, middle + reach});
        modes.insert(modes.begin() + int64_t(curve) + 1, Mode::Free);
        // The new weight raises the total, so places from 0 to 1 fall elsewhere on the path than
        // before.
        curveWeight.insert(curveWeight.begin() + int64_t(curve) + 1, 1);
        added = int32_t(curve) * 3 + 3;
    }
    // After appending, this is the joint where the new curve begins; its new handle lines up with
    // the one before it if the mode asks for that.
    EnforceMode(ControlPointCount() - 4);
    return added;
}
void Custom2dSplineMesh::DeletePoint(int32_t i) {
    checkWeightNull();
    if (CurveCount() < 2) return; // a path has at least one curve
    auto joint = jointOf(i);
    bool isLast = joint + 1 >= modes.size();
    // Three points go at a time, to keep whole curves. Of 7 points, the first joint takes 0 to 2,
    // the middle one 2 to 4 and the last one 4 to 6.
    auto first = joint == 0 ? 0 : isLast ? points.size() - 3 : joint * 3 - 1;
    points.erase(points.begin() + int64_t(first), points.begin() + int64_t(first) + 3);
    // No curve starts at the last joint, so the weight of the last curve goes with it.
    curveWeight.erase(curveWeight.begin() + int64_t(std::min(joint, curveWeight.size() - 1)));
    modes.erase(modes.begin() + int64_t(joint));
}

// ---- weights
void Custom2dSplineMesh::checkWeightNull() {
    // The path must be read first, as the number of curves comes from it. Missing weights become 1
    // and surplus ones are cut: "2" on three curves gives 2, 1, 1.
    readPath();
    curveWeight.resize(size_t(CurveCount()), 1);
}
float Custom2dSplineMesh::GetTotalWeight() {
    checkWeightNull();
    return std::accumulate(curveWeight.begin(), curveWeight.end(), 0.0f);
}
float Custom2dSplineMesh::GetCurveWeight(int32_t i) {
    checkWeightNull();
    // The weight is that of the curve starting at the point's joint, so i must not belong to the
    // last joint, for which at() throws.
    return curveWeight.at(jointOf(i));
}
void Custom2dSplineMesh::ChangeWeight(int32_t i, float value) {
    checkWeightNull();
    curveWeight.at(jointOf(i)) = value;
    EnforceMode(i);
}

// ---- places
Custom2dSplineMesh::Place Custom2dSplineMesh::GetWeightedPointIdxAndT(float t) {
    // Adds up the shares until one ends beyond t. With weights 1 and 2, the first curve ends at
    // 1/3, so t = 0.5 lies in the second at (0.5 - 1/3) / (2/3) = 0.25, and the result is point 3.
    // A t on a joint belongs to the curve after it. If the weights add up to 0, the first curve
    // takes the whole range.
    float total = GetTotalWeight(), before = 0, sum = 0, after = 0;
    if (t >= 1) return {ControlPointCount() - 4, 1};
    int32_t curve = -1;
    do {
        before = after;
        sum += curveWeight[size_t(++curve)];
        after = total > 0 ? sum / total : 1;
    } while (after <= t && curve + 1 < CurveCount());
    return {curve * 3, after == before ? 0 : (t - before) / (after - before)};
}
Vec3 Custom2dSplineMesh::GetPoint(float t) {
    auto place = GetWeightedPointIdxAndT(t);
    auto p = &points[size_t(place.point)];
    return Bezier::GetPoint(p[0], p[1], p[2], p[3], place.t);
}
Vec3 Custom2dSplineMesh::GetVelocity(float t) {
    auto place = GetWeightedPointIdxAndT(t);
    auto p = &points[size_t(place.point)];
    auto local = Bezier::GetFirstDerivative(p[0], p[1], p[2], p[3], place.t);
    // Taking away the position leaves the turn and scale of the object without its place, so this
    // is a vector in world space, while GetPoint stays in the object's space.
    return gameObject().toWorld(local) - gameObject().position();
}
Vec3 Custom2dSplineMesh::GetDirection(float t) { return unit(GetVelocity(t)); }
Vec3 Custom2dSplineMesh::GetPointAsWorld(float t) { return gameObject().toWorld(GetPoint(t) + PointOffset); }
Vec3 Custom2dSplineMesh::GetPointAsWorldFlatten(float t) {
    // Flattened before the change to world space, so the point lies in the object's own plane even
    // if the object is turned.
    return gameObject().toWorld(GetFlatten(GetPoint(t) + PointOffset));
}
Vec3 Custom2dSplineMesh::GetFlatten(Vec3 v) const {
    v[int32_t(flattenAxis)] = 0;
    return v;
}

// ---- the ribbon
class Custom2dSplineMesh::Ribbon {
public:
    explicit Ribbon(Custom2dSplineMesh& path) : path_(path), axis_(int32_t(path.flattenAxis)) {
        up_[axis_] = path.FlipMesh ? -1 : 1;
        // With caps the texture is shared: for a slice of 0.1 the strip uses 0.6 to 0.9 across,
        // and the square caps use 0.1 to 0.4.
        float slice = path.UVslice;
        lineBottom_ = path.DrawCap ? slice + 0.5f : slice;
        lineTop_ = 1 - slice;
    }
    Mesh& mesh() { return *path_.drawMesh; }
    float width(float t) {
        float wide = path_.DrawWidth;
        // The ribbon is flattened along this axis, so the curve's coordinate there is free to
        // carry a width: DrawWidth 3 and a coordinate of 2 give 5 to each side.
        return path_.flattenAxisAsWidthVariable ? wide + path_.AxisWidthOffset + path_.GetPoint(t)[axis_] : wide;
    }
    Vec3 offset(float t) { // from the middle to one edge
        auto o = -unit(glm::cross(up_, path_.GetDirection(t))) * width(t);
        // The cross product has no part along up_, so this merely turns a -0 into 0.
        o[axis_] = std::abs(o[axis_]);
        return o;
    }
    // Corners at both edges; joined to the last ones unless a new strip begins.
    void line(Vec3 centre, Vec3 offset, float u, bool isJoined) {
        pair(centre, offset, u, lineBottom_, lineTop_);
        if (isJoined) quad();
    }
    // A head cap reaches back from p and a tail cap forward. Shapes other than the square need
    // StrictUVmode, because their corners bring no texture place of their own.
    void cap(Vec3 p, Vec3 direction, Vec3 offset, float width, bool isHead) {
        auto first = int32_t(mesh().vertices.size());
        int32_t corners = path_.StrictUVmode ? path_.CapComplexity : 0;
        auto tip = p + direction * (isHead ? -width : width);
        if (corners <= 0) {
            float bottom = path_.UVslice, top = 0.5f - path_.UVslice, u = isHead ? 0 : 0.75f;
            pair(isHead ? tip : p, offset, u, bottom, top);
            // Both caps lay their pairs in the direction of the path, so quad() turns them the
            // same way as the strip.
            pair(isHead ? p : tip, offset, u + 0.25f, bottom, top);
            quad();
        } else if (corners == 1) {
            for (auto v : {p + offset, p - offset, tip}) add(v);
            // The tip lies on opposite sides for head and tail, so the order changes to keep the
            // triangles facing the same way.
            isHead ? triangle(first, first + 1, first + 2) : triangle(first, first + 2, first + 1);
        } else if (corners == 2) {
            if (isHead) {
                for (auto v : {turned(offset, 60), turned(offset, 120), offset, -offset}) add(p + v);
            } else {
                for (auto v : {offset, -offset, turned(-offset, 120), turned(-offset, 60)}) add(p + v);
            }
            quad();
        } else {
            // A fan around p: 3 corners give rim points at 0, 45, 90, 135 and 180 degrees and four
            // triangles. The first rim point has no neighbour yet, so it makes none.
            add(p);
            for (int32_t i = 0; i <= corners + 1; ++i) {
                add(p + turned(isHead ? offset : -offset, float(i) * 180 / float(corners + 1)));
                if (i) triangle(first, first + i + 1, first + i);
            }
        }
    }

private:
    void add(Vec3 v, std::optional<Vec2> uv = {}) {
        // Flattening comes first, since onGround works from the final place. Vertices, colours and
        // uv grow together here and must stay equally long.
        v = path_.GetFlatten(v);
        mesh().vertices.push_back(v);
        mesh().colours.push_back(path_.colour);
        mesh().uv.push_back(uv && !path_.StrictUVmode ? *uv : onGround(v));
    }
    Vec2 onGround(Vec3 v) const {
        // Leaves out the flattened axis: for Y, a vertex at (4, 0, 6) with a UVrate of 0.5 and no
        // slice gets (2, 3).
        Vec2 at = axis_ == 0 ? Vec2(v.y, v.z) : axis_ == 1 ? Vec2(v.x, v.z) : Vec2(v.x, v.y);
        return (at + Vec2(0, path_.UVslice)) * path_.UVrate;
    }
    void pair(Vec3 centre, Vec3 offset, float u, float bottom, float top) {
        add(centre + offset, Vec2(u, bottom));
        add(centre - offset, Vec2(u, top));
    }
    void triangle(int32_t a, int32_t b, int32_t c) {
        for (auto corner : {a, b, c}) mesh().triangles().push_back(corner);
    }
    void quad() { // of the last two pairs
        // The last four vertices must be two pairs of the same strip, so nothing may be added
        // between two joined lines.
        auto first = int32_t(mesh().vertices.size()) - 4;
        triangle(first, first + 2, first + 1);
        triangle(first + 2, first + 3, first + 1);
    }
    Vec3 turned(Vec3 v, float degrees) const {
        Vec3 axis(0);
        axis[axis_] = 1;
        // FlipMesh also reverses the offset, so the turn is reversed with it and the cap still
        // bulges outwards.
        return glm::angleAxis(glm::radians(path_.FlipMesh ? degrees : -degrees), axis) * v;
    }
    Custom2dSplineMesh& path_;
    int32_t axis_;
    Vec3 up_{};
    float lineBottom_, lineTop_;
};

Custom2dSplineMesh::Cut Custom2dSplineMesh::isJumpcut(float t, float step) {
    if (!CutOnFreePoint || !DrawCap) return {false, 0};
    float total = GetTotalWeight(), sum = 0, end = 0;
    for (auto weight : curveWeight) {
        sum += weight;
        end = total > 0 ? sum / total : 1;
        // Must be strictly beyond t: after a cut t stands on the joint, which would otherwise be
        // found again.
        if (end > t) break;
    }
    // With two equal curves and a step of 0.03, t = 0.48 would pass the joint at 0.5 and is cut
    // there. A joint at PathRate itself is not cut, as the ribbon ends there with its own cap.
    return {t + step < 1 && end < std::min(t + step, PathRate), end};
}

void Custom2dSplineMesh::GenMesh() {
    checkWeightNull();
    if (!drawMesh) drawMesh = Mesh::create("SPLINE MESH");
    drawMesh->clear();
    if (!meshFilter) meshFilter = get<MeshFilter>();
    if (meshFilter) meshFilter->sharedMesh(drawMesh);

    Ribbon ribbon(*this);
    float step = 1 / (complexity * float(ControlPointCount()));
    // The lower limit keeps the number of steps bounded for a huge complexity; a negative one
    // gives a step of 1.
    step = step > 0 ? std::max(step, 1e-5f) : 1;
    if (DrawCap) ribbon.cap(GetPoint(0), GetDirection(0), ribbon.offset(0), ribbon.width(0), true);
    auto lastDirection = GetDirection(0);
    float u = 0;
    bool isStarted = false;
    for (float t = 0; t < PathRate;) {
        auto here = GetPoint(t), direction = GetDirection(t);
        auto cut = isJumpcut(t, step);
        // Compared with the direction at the last corners, not at the last step, so a slow bend
        // adds up until it gets some. The default of 0.99 is about 8 degrees.
        bool isBent = glm::dot(direction, lastDirection) < directionChange;
        if (cut.isCut || !isStarted || createVertsEveryStep || isBent) {
            ribbon.line(here, ribbon.offset(t), u, isStarted);
            lastDirection = direction;
            isStarted = true;
        }
        bool isLast = t + step * 1.01f >= PathRate; // also when the steps' sum is a little short
        float next = cut.isCut ? cut.at : isLast ? PathRate : t + step;
        // Length is measured in widths, so the texture keeps its proportions: 30 units at a width
        // of 3 and a UVrate of 0.5 add 5. It grows in steps without corners too.
        u += glm::distance(GetPoint(next), here) / ribbon.width(t) * UVrate;
        t = next;
        if (!cut.isCut) continue;
        // One strip ends at the joint, the next begins there.
        float before = t - JUMP_THRESH_HOLD, after = t + JUMP_THRESH_HOLD, width = ribbon.width(t);
        // The joint itself already counts as the next curve, so directions are taken slightly
        // before and after it, while both strips share this one point.
        auto joint = GetPoint(t);
        ribbon.line(joint, ribbon.offset(before), u, true);
        ribbon.cap(joint, GetDirection(before), ribbon.offset(before), width, false);
        // Starting from the new curve's direction keeps the angle at the joint from counting as a
        // bend.
        lastDirection = GetDirection(after);
        ribbon.cap(joint, lastDirection, ribbon.offset(after), width, true);
        u = 0;
        // Has to come after both caps, because the next joined line needs this pair as the last
        // vertices.
        ribbon.line(joint, ribbon.offset(after), u, false);
    }
    auto end = GetPoint(PathRate);
    // The loop has laid a first pair whenever PathRate is above 0; at 0 there would be nothing to
    // join.
    if (PathRate > 0) ribbon.line(end, ribbon.offset(PathRate), u, true);
    if (DrawCap) ribbon.cap(end, GetDirection(PathRate), ribbon.offset(PathRate), ribbon.width(PathRate), false);
}
void Custom2dSplineMesh::SetPathRate(float rate) {
    PathRate = rate;
    // Builds the whole ribbon anew, not just the part that was added, so the cost grows with the
    // length drawn.
    GenMesh();
}
void Custom2dSplineMesh::CreateMesh() {
    if (!DrawPath) return;
    GenMesh();
    // Taken after GenMesh, which may have read the points from the text just then.
    splinePos = points;
}
void Custom2dSplineMesh::RemoveMesh() {
    // The mesh is kept and just taken off the filter; the next GenMesh fills it again and puts it
    // back.
    if (meshFilter) meshFilter->sharedMesh(nullptr);
}

GameObject& Custom2dSplineMesh::build() {
    gameObject().ensure<MeshFilter>();
    gameObject().ensure<MeshRenderer>();
    return gameObject();
}
void Custom2dSplineMesh::copied(const Component& original) {
    auto& other = static_cast<const Custom2dSplineMesh&>(original);
    // These three are not among the FIELDS, so edited points would be lost in a copy. The mesh is
    // not taken over here; GenMesh creates one if there is none.
    points = other.points;
    modes = other.modes;
    curveWeight = other.curveWeight;
}
void Custom2dSplineMesh::update() {
    // Only the points are compared, so with createVertsEveryStep a new width or colour does not
    // show until a point moves or the mesh is built directly.
    if (!DrawPath || !ResetOnUpdate || (createVertsEveryStep && splinePos == points)) return;
    CreateMesh();
}
void Custom2dSplineMesh::destroyed() {
    // Taken off the filter before it is destroyed, so that the filter does not hold a dead mesh.
    RemoveMesh();
    destroy(drawMesh);
}
}
