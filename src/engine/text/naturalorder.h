#pragma once
#include <string_view>

namespace engine {

// As people list names: "Squad 2" before "Squad 10", "Äsche" before "Barsch".
bool IsListedBefore(std::string_view one, std::string_view other);

}  // namespace engine
