#pragma once
// Numbers that stand for something. In the columns listed in kinds.cpp a row may write the name that the code has for
// it, "type": "UP_ATK" in mstBuff, so that nobody counts through an enumeration; and a number that whoever reads the
// column doesn't know is a mistake.
#include "content/samples/builder/json_source.h"

namespace samples {
// Names become numbers. Throws std::invalid_argument with what is wrong.
void numberKinds(std::string_view table, Json& row);
}
