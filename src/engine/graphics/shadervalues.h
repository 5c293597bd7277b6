// Numbers and colours handed to shaders by name: for a material, for one object, or for everything drawn.
#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/base/math.h"

namespace engine {

// A name looked up once. Keep the ones that are set every frame in constants.
class ValueName {
 public:
  ValueName(std::string_view name);
  ValueName(const char* name) : ValueName(std::string_view(name)) {}
  const std::string& Text() const;
  bool operator==(const ValueName&) const = default;

 private:
  int id_;
};

class ShaderValues {
 public:
  void Set(ValueName name, const Vector4& value);
  void Set(ValueName name, float value) { Set(name, Vector4{value, 0, 0, 0}); }
  void Set(ValueName name, Vector3 value, float w = 0) { Set(name, Vector4{value.x, value.y, value.z, w}); }
  void Set(ValueName name, const Color& color) { Set(name, Vector4{color.r, color.g, color.b, color.a}); }
  void Remove(ValueName name);
  const Vector4* Find(ValueName name) const;
  const std::vector<std::pair<ValueName, Vector4>>& All() const { return values_; }

 private:
  std::vector<std::pair<ValueName, Vector4>> values_;
};

}  // namespace engine
