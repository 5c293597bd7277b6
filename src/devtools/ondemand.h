#pragma once
#include <string>

#include "core/update/scenesingleton.h"
#include "engine/scene/world.h"

namespace corvantis {

// A tool that is made when a command first asks for it, and ends with the scene.
template <class T>
class OnDemand : public SceneSingleton<T> {
 public:
  static T& Get() {
    if (!T::instance) engine::World::Current().Create(engine::ReadableName(typeid(T))).Add<T>();
    return *T::instance;
  }
};

}  // namespace corvantis
