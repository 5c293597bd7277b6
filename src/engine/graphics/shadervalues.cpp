/*
 * Numbers the names of shader values and keeps values in lists searched by name. All ValueName
 * objects share one table that only grows, so the same text gives the same number throughout the
 * run. A ShaderValues list is searched from the front, which suits a few entries.
 */
#include "engine/graphics/shadervalues.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

namespace engine {
namespace {

struct Names {
  std::deque<std::string> texts;  // never move, so the map can point into them
  std::unordered_map<std::string_view, int> ids;
};

Names& AllNames() {
  static Names names;
  return names;
}

}  // namespace

ValueName::ValueName(std::string_view name) {
  Names& names = AllNames();
  const auto known = names.ids.find(name);
  if (known != names.ids.end()) {
    id_ = known->second;
    return;
  }
  // The number is the index in `texts`: the third new name gets 2, and Text reads it back from
  // there.
  id_ = static_cast<int>(names.texts.size());
  // The key must view the stored copy, as the caller's text may be gone later.
  names.ids.emplace(names.texts.emplace_back(name), id_);
}

const std::string& ValueName::Text() const { return AllNames().texts[id_]; }

// Replaces a value in place, so each name occurs once and keeps its position in the list.
void ShaderValues::Set(ValueName name, const Vector4& value) {
  const auto found = std::ranges::find(values_, name, [](const auto& entry) { return entry.first; });
  if (found != values_.end())
    found->second = value;
  else
    values_.emplace_back(name, value);
}

void ShaderValues::Remove(ValueName name) {
  std::erase_if(values_, [&](const auto& entry) { return entry.first == name; });
}

// The pointer leads into the list and holds only until the next Set or Remove.
const Vector4* ShaderValues::Find(ValueName name) const {
  const auto found = std::ranges::find(values_, name, [](const auto& entry) { return entry.first; });
  return found != values_.end() ? &found->second : nullptr;
}

}  // namespace engine
