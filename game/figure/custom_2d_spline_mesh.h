#pragma once
// A path of curves drawn as a flat ribbon: the roads of the map. Only its first part is drawn, as far as PathRate says,
// so a road can grow.
//
// A path of n curves has 3n + 1 points: joints, and two handles between each two of them. In a layout it is one text,
// path="0,0,0 30,0,20 60,0,20 90,0,0"; without one it is a short straight line. Places along it are given by a number
// from 0 to 1, of which each curve takes the share of its weight: weights="1 2", or the same for all.
#include "engine/view/renderer.h"

namespace game {
using namespace engine;

struct Bezier {
    static Vec3 GetPoint(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t);
    static Vec3 GetFirstDerivative(Vec3 p0, Vec3 p1, Vec3 p2, Vec3 p3, float t);
    static Vec3 GetPoint(Vec3 p0, Vec3 p1, Vec3 p2, float t); // with one handle
    static Vec3 GetFirstDerivative(Vec3 p0, Vec3 p1, Vec3 p2, float t);
};

// How the two handles of a joint hang together: not at all, in line, or in line with the same length.
enum class BezierControlPointMode : int32_t { Free, Aligned, Mirrored };

class Custom2dSplineMesh : public Component {
public:
    using Mode = BezierControlPointMode;
    enum class FlattenAxis : int32_t { X, Y, Z };
    static constexpr float JUMP_THRESH_HOLD = 0.0001f;

    std::string path, weights;
    std::vector<Vec3> points; // in the object's space
    std::vector<Mode> modes;  // one for each joint
    std::vector<float> curveWeight;
    Vec3 PointOffset{};                       // for the questions about places, not for the ribbon
    float PathRate = 1;                       // the part that is drawn
    FlattenAxis flattenAxis = FlattenAxis::X; // the ribbon lies across it
    bool FlipMesh = false;
    bool DrawPath = false;      // by itself, from the start
    bool ResetOnUpdate = false; // again in each frame, or when a point has moved if createVertsEveryStep is set
    float UVrate = 0.5f, UVslice = 0;
    float complexity = 20;         // steps for each point
    float directionChange = 0.99f; // a bend below this cosine gets corners
    bool createVertsEveryStep = false;
    float DrawWidth = 3; // to each side
    Colour colour{1};
    bool flattenAxisAsWidthVariable = false;
    float AxisWidthOffset = 0;
    bool DrawCap = false;
    bool CutOnFreePoint = false; // into one piece for each curve; only with caps
    bool StrictUVmode = false;   // the texture lies on the ground instead of running along
    int32_t CapComplexity = 0;   // with StrictUVmode: square, pointed, bevelled, or round with so many corners

    // ---- editing
    int32_t CurveCount() const { return (ControlPointCount() - 1) / 3; }
    int32_t ControlPointCount() const { return int32_t(points.size()); }
    Vec3 GetControlPoint(int32_t i) const { return points.at(size_t(i)); }
    void SetControlPoint(int32_t i, Vec3 p); // a joint takes its handles along
    Mode GetControlPointMode(int32_t i) const { return modes.at(jointOf(i)); }
    void SetControlPointMode(int32_t i, Mode mode);
    void EnforceMode(int32_t i);
    void Reset();
    int32_t AddCurve(int32_t i); // splits the curve of that point; appends one for the last joint, or below 0
    void DeletePoint(int32_t i);
    float GetTotalWeight();
    float GetCurveWeight(int32_t i);
    void ChangeWeight(int32_t i, float value);

    // ---- places along the path
    Vec3 GetPoint(float t);
    Vec3 GetPointAsWorld(float t);
    Vec3 GetPointAsWorldFlatten(float t);
    Vec3 GetFlatten(Vec3 v) const;
    Vec3 GetVelocity(float t);
    Vec3 GetDirection(float t);

    // ---- the ribbon
    void SetPathRate(float rate); // draws it in any case
    float GetPathRate() const { return PathRate; }
    void CreateMesh();
    void DrawOnUI() { CreateMesh(); }
    void RemoveMesh();
    void GenMesh();

    GameObject& build() override;
    void copied(const Component& original) override;
    void start() override { CreateMesh(); }
    void update() override;
    void destroyed() override;
    COMPONENT(Custom2dSplineMesh)

private:
    struct Place {
        int32_t point; // the first one of its curve
        float t;       // within the curve
    };
    struct Cut {
        bool isCut;
        float at;
    };
    class Ribbon;
    static size_t jointOf(int32_t i) { return size_t((i + 1) / 3); }
    void readPath();
    void checkWeightNull();
    Place GetWeightedPointIdxAndT(float t);
    Cut isJumpcut(float t, float step);

    Ptr<MeshFilter> meshFilter;
    Ptr<Mesh> drawMesh;
    std::vector<Vec3> splinePos; // the points that were drawn
};
}
