// What stands for an object that is shown only while the camera is near.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/sceneobject.h"

namespace corvantis {

class IGameObjectProxy {
 public:
  virtual ~IGameObjectProxy() = default;
  virtual void Activate();
  void Deactivate();
  virtual engine::Vector3 GetPosition() const = 0;
  engine::SceneObject* GetGameObject() const { return object_; }

  bool isSpawned = false;  // it was shown before

 protected:
  engine::Ref<engine::SceneObject> object_;
};
using GameObjectProxies = std::vector<std::shared_ptr<IGameObjectProxy>>;

// For one that exists already.
class SimpleGameObjectProxy final : public IGameObjectProxy {
 public:
  explicit SimpleGameObjectProxy(engine::SceneObject& object) { object_ = &object; }
  engine::Vector3 GetPosition() const override { return object_ ? object_->Position() : engine::Vector3(); }
};

// Builds its object when that is first shown. The builder is asked once, also if it gives none.
class BuildingGameObjectProxy final : public IGameObjectProxy {
 public:
  BuildingGameObjectProxy(std::function<engine::SceneObject*()> builder, engine::Vector3 position)
      : builder_(std::move(builder)), position_(position) {}
  void Activate() override;
  engine::Vector3 GetPosition() const override { return position_; }

 private:
  std::function<engine::SceneObject*()> builder_;
  engine::Vector3 position_;
};

}  // namespace corvantis
