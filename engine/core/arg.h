/*
 * Carries a value of any supported type from a caller to a parameter whose type is known only at
 * the other end. Constructors turn C++ values into an Arg and note its kind; the As templates turn
 * it back. Ask fits() first and call get() only when it said yes, since neither get() nor the
 * getters of Arg report a wrong kind. Whole numbers, truth values and fractions share a union,
 * while the other kinds have members of their own.
 */
#pragma once
// Values that travel by name: arguments of calls, variables of state machines, fields of a layout.
//
// An Arg converts only where nothing is lost or guessed: whole numbers widen to fractions, never back.
#include "engine/core/list.h"
#include "engine/core/ptr.h"
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <string_view>

namespace engine {
using Vec3 = glm::vec3;
using Colour = glm::vec4; // red, green, blue, alpha from 0 to 1

class Arg {
public:
    enum Kind : uint8_t { None, Bool, Whole, Fraction, Text, Place, Tint, Thing, Row, Items };
    Arg() = default;
    Arg(bool b) : kind_(Bool), whole_(b) {}
    // A bool goes to the constructor above, because a plain function wins over an equally good
    // template.
    template<class N>
        requires std::is_integral_v<N> || std::is_enum_v<N>
    Arg(N n) : kind_(Whole),
               whole_(int64_t(n)) {}
    Arg(double d) : kind_(Fraction), fraction_(d) {}
    Arg(std::string text) : kind_(Text), text_(std::move(text)) {}
    Arg(std::string_view text) : Arg(std::string(text)) {}
    // Without this one a literal would become a Bool: pointer to bool is a built-in conversion and
    // beats the one to std::string.
    Arg(const char* text) : kind_(Text), text_(text) {}
    Arg(Vec3 place) : kind_(Place), four_(place, 0) {}
    Arg(glm::vec2 place) : kind_(Place), four_(place, 0, 0) {}
    Arg(Colour colour) : kind_(Tint), four_(colour) {}
    Arg(Object* o) : kind_(Thing), thing_(o) {}
    template<class T> Arg(const Ptr<T>& p) : kind_(Thing), thing_(p) {}
    template<class T> Arg(const Ref<T>& r) : kind_(Row), row_(r) {}
    Arg(List<Arg> items) : kind_(Items), items_(std::move(items)) {}

    Kind kind() const { return kind_; }
    bool isTrue() const { return whole_; }
    int64_t whole() const { return whole_; }
    // Looks at the kind because the union holds only one of the two: a Whole 3 has to be converted
    // to 3.0, not read as the bits of a double.
    double fraction() const { return kind_ == Whole ? double(whole_) : fraction_; }
    const std::string& text() const { return text_; }
    Vec3 place() const { return Vec3(four_); }
    Colour colour() const { return four_; }
    Object* thing() const { return thing_.object(); }
    const Ref<Record>& row() const { return row_; }
    const List<Arg>& items() const { return items_; }

private:
    Kind kind_ = None;
    union {
        int64_t whole_ = 0;
        double fraction_;
    };
    Colour four_{};
    std::string text_;
    PtrBase thing_;
    Ref<Record> row_;
    List<Arg> items_;
};

// As<P>: whether an Arg fits a parameter of type P, and the value it then gets.
template<class P> struct As;
template<> struct As<bool> {
    static bool fits(const Arg& a) { return a.kind() == Arg::Bool; }
    static bool get(const Arg& a) { return a.isTrue(); }
};
template<class P>
    requires std::is_integral_v<P> || std::is_enum_v<P>
struct As<P> {
    // The round trip refuses numbers that P can't hold: 300 as uint8_t becomes 44, which isn't
    // 300, so it doesn't fit.
    static bool fits(const Arg& a) { return a.kind() == Arg::Whole && int64_t(P(a.whole())) == a.whole(); }
    static P get(const Arg& a) { return P(a.whole()); }
};
template<class P>
    requires std::is_floating_point_v<P>
struct As<P> {
    static bool fits(const Arg& a) { return a.kind() == Arg::Whole || a.kind() == Arg::Fraction; }
    static P get(const Arg& a) { return P(a.fraction()); }
};
template<> struct As<std::string> {
    static bool fits(const Arg& a) { return a.kind() == Arg::Text; }
    static const std::string& get(const Arg& a) { return a.text(); }
};
// The view points into the Arg's own text and is good only as long as that text is there and
// unchanged.
template<> struct As<std::string_view> : As<std::string> {};
template<> struct As<Vec3> {
    static bool fits(const Arg& a) { return a.kind() == Arg::Place; }
    static Vec3 get(const Arg& a) { return a.place(); }
};
// Takes a Place of either origin; the z of one made from a Vec3 is dropped.
template<> struct As<glm::vec2> {
    static bool fits(const Arg& a) { return a.kind() == Arg::Place; }
    static glm::vec2 get(const Arg& a) { return glm::vec2(a.place()); }
};
template<> struct As<Colour> {
    static bool fits(const Arg& a) { return a.kind() == Arg::Tint; }
    static Colour get(const Arg& a) { return a.colour(); }
};
template<> struct As<Arg> {
    static bool fits(const Arg&) { return true; }
    static const Arg& get(const Arg& a) { return a; }
};
// None counts as an empty list. One item that doesn't fit refuses the whole list, so get() can
// convert the items without asking again.
template<class T> struct As<List<T>> {
    static bool fits(const Arg& a) {
        if (a.kind() == Arg::None) return true;
        if (a.kind() != Arg::Items) return false;
        for (auto& item : a.items()) {
            if (!As<T>::fits(item)) return false;
        }
        return true;
    }
    static List<T> get(const Arg& a) {
        if (a.kind() == Arg::None) return {};
        std::vector<T> items;
        for (auto& item : a.items()) items.push_back(As<T>::get(item));
        return List<T>(std::move(items));
    }
};
// Objects and records fit when they are of the asked class; "nothing" fits too. T must be complete where a call is
// listed.
template<class T> struct As<T*> {
    // A null pointer passes as nothing. The dynamic_cast here is what makes the static_cast in
    // get() valid.
    static bool fits(const Arg& a) {
        return a.kind() == Arg::None || (a.kind() == Arg::Thing && (!a.thing() || dynamic_cast<T*>(a.thing())));
    }
    static T* get(const Arg& a) { return a.kind() == Arg::Thing ? static_cast<T*>(a.thing()) : nullptr; }
};
template<class T> struct As<Ptr<T>> : As<T*> {};
template<class T> struct As<Ref<T>> {
    static bool fits(const Arg& a) {
        return a.kind() == Arg::None || (a.kind() == Arg::Row && (!a.row() || dynamic_cast<T*>(a.row().get())));
    }
    static Ref<T> get(const Arg& a) { return static_cast<T*>(a.row().get()); }
};
}
