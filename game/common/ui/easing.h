#pragma once
// The curves along which the game's own movements run.
//
// At 0 and 1 a curve gives its ends, except for the exponential ones: they start or end a thousandth of the way short.
#include "engine/core/arg.h"

namespace game {
using engine::Colour;
using engine::Vec3;

struct Easing {
    enum class TYPE : int32_t {
        LINER,
        QUADRATIC_IN,
        QUADRATIC_OUT,
        QUADRATIC_IN_OUT,
        CUBIC_IN,
        CUBIC_OUT,
        CUBIC_IN_OUT,
        QUARTIC_IN,
        QUARTIC_OUT,
        QUARTIC_IN_OUT,
        QUINTIC_IN,
        QUINTIC_OUT,
        QUINTIC_IN_OUT,
        SINUSOIDAL_IN,
        SINUSOIDAL_OUT,
        SINUSOIDAL_IN_OUT,
        EXPONENTIAL_IN,
        EXPONENTIAL_OUT,
        EXPONENTIAL_IN_OUT,
        CIRCULAR_IN,
        CIRCULAR_OUT,
        CIRCULAR_IN_OUT
    };
    // The value at `t`, normally from 0 to 1. A type that there is not gives `from`.
    static float Func(float from, float to, float t, TYPE type = TYPE::LINER);
    static Vec3 Func(Vec3 from, Vec3 to, float t, TYPE type = TYPE::LINER);
    static Colour Func(Colour from, Colour to, float t, TYPE type = TYPE::LINER);
};

// Shapes progress from 0 to 1: Acc starts slowly, Dec ends slowly; AccDec is slow at both ends, DecAcc in the middle.
struct StepFunc {
    static double Linear(double v);
    static double AccSin(double v), DecSin(double v);
    static double AccSig(double v), DecSig(double v); // slow at both ends; slow in the middle
    static double Acc2(double v), Acc3(double v), Acc4(double v), Acc5(double v);
    static double Dec2(double v), Dec3(double v), Dec4(double v), Dec5(double v);
    static double AccDec2(double v), AccDec3(double v), AccDec4(double v), AccDec5(double v);
    static double DecAcc2(double v), DecAcc3(double v), DecAcc4(double v), DecAcc5(double v);
};
}
