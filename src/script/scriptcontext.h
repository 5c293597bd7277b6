#pragma once
#include <memory>

#include "engine/base/members.h"

namespace corvantis {

// An object that scripts run against and that a save can hold: only in a scope of these can a script use Delay.
// A derived class needs an engine::Registration.
class ScriptContext : public std::enable_shared_from_this<ScriptContext> {
 public:
  static constexpr const char* typeName = "ScriptContext";
  static void Describe(engine::Members<ScriptContext>&) {}

  virtual ~ScriptContext() = default;

 protected:
  template <class T>
  static std::shared_ptr<T> Shared(T* self) {
    return std::static_pointer_cast<T>(self->shared_from_this());
  }
};

}  // namespace corvantis
