#pragma once
// Works out a formula such as "20 * rarity * (lv + 1) ^ 2". Names are asked for; what can't be read is a
// std::invalid_argument.
#include <functional>
#include <string>

namespace samples {
double workOut(const std::string& formula, const std::function<double(const std::string& name)>& valueOf);
}
