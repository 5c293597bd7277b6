// A manager that is a component of a scene: GameManager::instance->… The first one created is the instance;
// later ones take their objects away again. It reads as empty while there is none.
#pragma once
#include "engine/base/log.h"
#include "engine/scene/sceneobject.h"

namespace corvantis {

template <class T, class Base = engine::Component>
class SceneSingleton : public Base {
 public:
  static inline engine::Ref<T> instance;
  // For those who can't do without it: a missing one is logged.
  static T* getInstance() {
    if (!instance) engine::LogError("UNINITIALIZED ACESSS");
    return instance;
  }

  // Overridden hooks call these first.
  void Created() override {
    if (instance && instance.Get() != this) {
      this->Object().SetActive(false);  // until it goes, at the end of the frame
      return this->Object().Destroy();
    }
    instance = static_cast<T*>(this);
    InitializeSingleton();
  }
  void Destroyed() override {
    if (instance.Get() == this) instance = nullptr;
  }

 protected:
  // Once, in the one that became the instance.
  virtual void InitializeSingleton() {}
};

}  // namespace corvantis
