/*
 * Computes eased values in two separate sets. Easing::Func() sends t through shape(), which finds
 * family and direction from the type's number, and uses the result as the part of the way from one
 * end to the other. The StepFunc curves work in double, most of them on power() and its mirrored
 * forms. Nothing here keeps state.
 */
#include "game/common/ui/easing.h"
#include <cmath>
#include <numbers>

namespace game {
// Every family is one curve that speeds up; turned round it slows down, and two halves make the third.
static float speedUp(int32_t family, float t) {
    // The families must stay in the order of Easing::TYPE, as shape() derives the number from it.
    switch (family) {
    case 0: return t * t;
    case 1: return t * t * t;
    case 2: return t * t * t * t;
    case 3: return t * t * t * t * t;
    case 4: return 1 - std::cos(t * std::numbers::pi_v<float> / 2);
    case 5: return std::exp2(10 * (t - 1));
    // The maximum keeps the root real when t goes past 1.
    default: return 1 - std::sqrt(std::max(0.0f, 1 - t * t));
    }
}
static float shape(Easing::TYPE type, float t) {
    if (type == Easing::TYPE::LINER) return t;
    // After LINER the types come in threes: in, out, both. CUBIC_OUT is 5, so number is 4, the
    // family 1 and the remainder 1, which is the cube turned round.
    int32_t number = int32_t(type) - 1, family = number / 3;
    if (number < 0 || type > Easing::TYPE::CIRCULAR_IN_OUT) return 0;
    switch (number % 3) {
    case 0: return speedUp(family, t);
    case 1: return 1 - speedUp(family, 1 - t);
    // Each half runs at double pace over half the height. CUBIC_IN_OUT at 0.25 gives 0.5 cubed,
    // halved: 0.0625.
    default: return t < 0.5f ? speedUp(family, t * 2) / 2 : 1 - speedUp(family, 2 - t * 2) / 2;
    }
}
// t isn't clamped: from 0 to 10, LINER at 1.5 gives 15.
float Easing::Func(float from, float to, float t, TYPE type) { return from + (to - from) * shape(type, t); }
Vec3 Easing::Func(Vec3 from, Vec3 to, float t, TYPE type) { return from + (to - from) * shape(type, t); }
Colour Easing::Func(Colour from, Colour to, float t, TYPE type) { return from + (to - from) * shape(type, t); }

// Needs n of at least 1; anything lower gives v itself.
static double power(double v, int32_t n) {
    double result = v;
    while (--n > 0) result *= v;
    return result;
}
static double dec(double v, int32_t n) { return 1 - power(1 - v, n); }
static double accDec(double v, int32_t n) { return v <= 0.5 ? 0.5 * power(2 * v, n) : 1 - 0.5 * power(2 * (1 - v), n); }
// Mirrored about the middle: for n = 3, 0.75 gives 0.5 + 0.5 * 0.125 = 0.5625.
static double decAcc(double v, int32_t n) {
    return v <= 0.5 ? 0.5 - 0.5 * power(2 * (0.5 - v), n) : 0.5 + 0.5 * power(2 * (v - 0.5), n);
}
static constexpr double Pi = std::numbers::pi;

double StepFunc::Linear(double v) { return v; }
double StepFunc::AccSin(double v) { return 1 - std::cos(v * Pi / 2); }
double StepFunc::DecSin(double v) { return std::sin(v * Pi / 2); }
double StepFunc::AccSig(double v) { return 0.5 - 0.5 * std::cos(v * Pi); }
// Both branches give 0.5 in the middle, so the curve has no jump.
double StepFunc::DecSig(double v) { return v <= 0.5 ? 0.5 * std::sin(v * Pi) : 1 - 0.5 * std::sin(v * Pi); }
double StepFunc::Acc2(double v) { return power(v, 2); }
double StepFunc::Acc3(double v) { return power(v, 3); }
double StepFunc::Acc4(double v) { return power(v, 4); }
double StepFunc::Acc5(double v) { return power(v, 5); }
double StepFunc::Dec2(double v) { return dec(v, 2); }
double StepFunc::Dec3(double v) { return dec(v, 3); }
double StepFunc::Dec4(double v) { return dec(v, 4); }
double StepFunc::Dec5(double v) { return dec(v, 5); }
double StepFunc::AccDec2(double v) { return accDec(v, 2); }
double StepFunc::AccDec3(double v) { return accDec(v, 3); }
double StepFunc::AccDec4(double v) { return accDec(v, 4); }
double StepFunc::AccDec5(double v) { return accDec(v, 5); }
double StepFunc::DecAcc2(double v) { return decAcc(v, 2); }
double StepFunc::DecAcc3(double v) { return decAcc(v, 3); }
double StepFunc::DecAcc4(double v) { return decAcc(v, 4); }
double StepFunc::DecAcc5(double v) { return decAcc(v, 5); }
}
