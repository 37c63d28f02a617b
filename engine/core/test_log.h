#pragma once
// For tests: the warnings and errors logged since the last call, a line each. Errors that a test leaves untaken fail
// it.
#include <string>

std::string takeLog();
