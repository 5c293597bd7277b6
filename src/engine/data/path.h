// One value inside a described object, by its path: "incidents.seed", "squads.0.name", "bonuses.SPEED". Members,
// properties, places in lists and keys of maps are steps alike. For the console, layouts and configuration tools.
//
// A component that was changed is told by the caller (Component::MembersChanged).
//
// All throw std::invalid_argument where the path leads nowhere or the value doesn't fit.
#pragma once
#include <string>
#include <string_view>

#include "engine/base/value.h"

namespace engine {

Value GetAt(const Value& object, std::string_view path);
// Lists, maps and records are given as JSON.
void SetAt(const Value& object, std::string_view path, const Value& value);
// As SetAt takes it; secrets are left out.
std::string TextAt(const Value& object, std::string_view path);

}  // namespace engine
