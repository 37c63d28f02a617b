#pragma once
// Moves that are started with a table of named arguments:
//
//     Motion::moveTo(window, {{"position", place}, {"isLocal", true}, {"time", 0.2}, {"oncomplete", "CompOpen"}});
//
// Any number may run on one object, but a new move, scaling or turn ends the one of its kind that runs there.
// Values run side by side. They end with their object and stand still while it is hidden. Whoever is stopped hears no
// end.
//
//     "time" (1) or "speed" (units a second), "delay", "easetype" (an Ease or its name, OutExpo),
//     "looptype" ("none", "loop", "pingPong"), "ignoretimescale" (false), "name" (for stop)
//     "islocal": in the parent's space, not the world's
//     "onstart", "onupdate", "oncomplete": operations, called on the object or on the one given as "onstarttarget" …,
//     with what "onstartparams" … says, if anything. "onupdate" gets each new value of value(), "oncomplete" comes at
//     the end of each round.
//
// Upper and lower case in a key are alike.
#include "engine/core/object.h"
#include <map>

namespace engine {
struct AnyCase {
    using is_transparent = void;
    bool operator()(std::string_view a, std::string_view b) const;
};
using MotionTable = std::map<std::string, Arg, AnyCase>;

class Motion : public Component {
public:
    static constexpr bool plainPart = true, animated = true;
    enum class Kind : int32_t { Move, Scale, Rotate, Value };
    enum class Loop : int32_t { none, loop, pingPong };
    enum class Space : int32_t { World, Self };

    // A place is a "position", the object that stands there, or some of "x", "y", "z". "path" is a list of places on
    // the way to the last; "orienttopath" turns the object to where it goes.
    static Motion& moveTo(GameObject& object, MotionTable table);
    static Motion& moveFrom(GameObject& object, MotionTable table); // to where it is now
    static Motion& moveBy(GameObject& object, MotionTable table);   // "amount", "space" (Self), "axis" (only "x" …)
    static Motion& scaleTo(GameObject& object, MotionTable table);  // "scale"
    static Motion& scaleFrom(GameObject& object, MotionTable table);
    static Motion& rotateBy(GameObject& object, MotionTable table); // "amount" in degrees, also more than a turn
    // Numbers, places or colours from "from" to "to"; whole numbers when both ends are whole.
    static Motion& value(GameObject& object, MotionTable table);
    // One frame of following a place that may itself move; "time" says how long it trails behind.
    static void follow(GameObject& object, const MotionTable& table);

    static void stop(GameObject& object); // all of them
    static void stop(GameObject& object, Kind kind);
    static void stop(GameObject& object, std::string_view name);
    static bool isRunning(const GameObject& object);
    static bool isRunning(const GameObject& object, Kind kind);

    void enable() override;
    void animate() override;
    COMPONENT(Motion)

private:
    using Four = glm::dvec4;
    enum class Way : uint8_t { To, By, From };
    static Motion& begin(GameObject& object, Kind kind, Way way, MotionTable table);
    template<class F> static void stopWhere(GameObject& object, F which);
    const Arg& argument(std::string_view name) const;
    double number(std::string_view name, double otherwise) const;
    bool isOn(std::string_view name) const;
    Four present() const;
    Four target(Four from) const;
    void show(Four value, double part);
    void launch();
    void aim();
    Vec3 alongPath(double part) const;
    Arg result(double part) const;
    std::function<void()> callFor(const std::string& event, Arg value = {}) const;

    MotionTable table_;
    Kind kind_ = Kind::Move;
    Way way_ = Way::To;
    Ease ease_ = Ease::OutExpo;
    Loop loop_ = Loop::none;
    Four from_{}, to_{};
    std::vector<Vec3> path_;
    double duration_ = 1, passed_ = 0, delay_ = 0;
    uint64_t since_ = 0; // the frame in which it began: time counts from the next one
    uint32_t launches_ = 0;
    bool isRunning_ = false, isLaunched_ = false, isBackwards_ = false;
};
}
