// Who called, as text for messages and reports.
#pragma once
#include <string>

namespace engine {

// A line for each call, the caller of this function first.
std::string CallStack();

}  // namespace engine
