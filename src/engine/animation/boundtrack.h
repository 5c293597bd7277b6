// A track together with the member that it moves.
#pragma once
#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/ref.h"

namespace engine {

class Component;
class SceneObject;
class Type;
struct Track;

class BoundTrack {
 public:
  // None where the object has no such member, or a key doesn't fit it. The track must outlive the result.
  static std::optional<BoundTrack> Bind(const Track& track, SceneObject* object);

  // Nothing once the member's object is gone.
  void Show(float time) const;

 private:
  struct Place;
  using Numbers = std::vector<float>;

  BoundTrack(const Track& track, SceneObject& object);
  bool FindMember();
  bool FindPlace();
  bool ReadKeys();
  char* Address() const;
  Numbers Read() const;
  void Write(const Numbers& values) const;
  Numbers At(float time) const;
  void ShowKey(float time) const;

  const Track* track_;
  Ref<SceneObject> object_;
  Ref<Component> component_;
  const Place* place_ = nullptr;  // for what the object has itself
  const Type* type_ = nullptr;
  size_t offset_ = 0;  // in the component; 0 without one
  Numbers start_;
  std::vector<Numbers> keys_;
};

// Calls a described function without parameters of one of the object's components; false where none has it.
bool CallDescribed(SceneObject& object, std::string_view function);

}  // namespace engine
