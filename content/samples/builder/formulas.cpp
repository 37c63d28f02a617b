/*
 * Reads a formula from left to right and works it out on the way, without building a tree. Each
 * step of precedence is a method that calls the next tighter one: sum(), product(), power(),
 * single(), and a bracket leads from single() back to sum(). They share the place in the text,
 * which moves forward only.
 */
#include "content/samples/builder/formulas.h"
#include <cctype>
#include <cmath>
#include <cstdlib>
#include <stdexcept>

namespace samples {
namespace {
class Formula {
public:
    Formula(const std::string& text, const std::function<double(const std::string&)>& valueOf)
        : text_(text),
          valueOf_(valueOf) {}
    // Whatever is left behind a complete sum is a mistake, as the 3 in "2 3".
    double value() {
        auto whole = sum();
        if (at_ < text_.size()) fail();
        return whole;
    }

private:
    [[noreturn]] void fail() const { throw std::invalid_argument("the formula \"" + text_ + "\" can't be read"); }
    // Skips blanks even if the sign isn't there; single() and the check for leftovers rely on
    // that.
    bool take(char sign) {
        while (at_ < text_.size() && text_[at_] == ' ') ++at_;
        bool isThere = at_ < text_.size() && text_[at_] == sign;
        at_ += isThere;
        return isThere;
    }
    // Works from the left: "10 - 4 - 3" is 3.
    double sum() {
        for (auto left = product();;) {
            if (take('+'))
                left += product();
            else if (take('-'))
                left -= product();
            else
                return left;
        }
    }
    double product() {
        for (auto left = power();;) {
            if (take('*'))
                left *= power();
            else if (take('/'))
                left /= power();
            else if (take('%'))
                left = std::fmod(left, power());
            else
                return left;
        }
    }
    // Calls itself for the exponent, so "2 ^ 3 ^ 2" is 2 ^ 9 = 512.
    double power() {
        auto base = single();
        return take('^') ? std::pow(base, power()) : base;
    }
    double single() {
        if (take('(')) {
            auto inner = sum();
            if (!take(')')) fail();
            return inner;
        }
        auto start = at_; // behind the blanks
        auto isPartOf = [&](auto isKind) { return at_ < text_.size() && isKind(uint8_t(text_[at_])); };
        if (isPartOf([](int c) { return std::isdigit(c); })) {
            while (isPartOf([](int c) { return std::isdigit(c) || c == '.'; })) ++at_;
            return std::strtod(text_.c_str() + start, nullptr);
        }
        while (isPartOf([](int c) { return std::isalnum(c); })) ++at_;
        // Also reached by a sign without a number before it, so "-3" has to be written as "0 - 3".
        if (at_ == start) fail();
        return valueOf_(text_.substr(start, at_ - start));
    }

    const std::string& text_;
    const std::function<double(const std::string&)>& valueOf_;
    size_t at_ = 0;
};
}

double workOut(const std::string& formula, const std::function<double(const std::string& name)>& valueOf) {
    return Formula(formula, valueOf).value();
}
}
