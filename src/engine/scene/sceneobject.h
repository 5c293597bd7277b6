// An object of a scene: a name, a place in the tree and in space, and components that make it do something.
#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/math.h"
#include "engine/base/type.h"
#include "engine/scene/component.h"

namespace engine {

class SceneObject final : public Subscriber {
 public:
  // Made by World::Create; a scene's own root is the only one without a parent.
  explicit SceneObject(std::string name) : name(std::move(name)) {}
  ~SceneObject() override;
  SceneObject(const SceneObject&) = delete;
  SceneObject& operator=(const SceneObject&) = delete;

  std::string name;
  std::string tag;
  int layer = 0;

  // The tree. Objects at the top of a scene have no parent.
  enum class Keep { WORLD_PLACE, LOCAL_PLACE };
  SceneObject* Parent() const;
  void SetParent(SceneObject* parent, Keep keep = Keep::WORLD_PLACE);
  const std::vector<std::unique_ptr<SceneObject>>& Children() const { return children_; }
  size_t SiblingIndex() const;
  void SetSiblingIndex(size_t index);
  bool IsPartOf(const SceneObject& ancestor) const;  // itself included
  SceneObject* Find(std::string_view name) const;    // below this one, nearest to the top first, inactive ones too

  bool IsActiveSelf() const { return activeSelf_; }
  bool IsActive() const { return active_; }
  void SetActive(bool active);
  // Takes effect at the end of the frame.
  void Destroy();
  bool IsDestroyed() const { return destroyed_; }  // asked for; still whole until the frame ends

  // The place in space.
  Vector3 LocalPosition() const { return position_; }
  Quaternion LocalRotation() const { return rotation_; }
  Vector3 LocalScale() const { return scale_; }
  void SetLocalPosition(Vector3 position);
  void SetLocalRotation(const Quaternion& rotation);
  void SetLocalScale(Vector3 scale);
  const Matrix4& ToWorld() const;
  Vector3 Position() const;
  Quaternion Rotation() const;
  void SetPosition(Vector3 position);
  void SetRotation(const Quaternion& rotation);

  // Components, by class or by interface.
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(std::make_shared<T>()));
  }
  Component& Add(std::shared_ptr<Component> component);
  const std::vector<std::shared_ptr<Component>>& Components() const { return components_; }
  template <class T>
  T* Get() const {
    for (const auto& component : components_)
      if (T* found = dynamic_cast<T*>(component.get())) return found;
    return nullptr;
  }
  // The object itself comes first; inactive objects only when asked for.
  template <class T>
  T* GetInChildren(bool inactiveToo = false) const {
    if (T* found = Get<T>()) return found;
    for (const auto& child : children_)
      if (inactiveToo || child->IsActiveSelf())
        if (T* found = child->GetInChildren<T>(inactiveToo)) return found;
    return nullptr;
  }
  template <class T>
  T* GetInParents() const {
    for (const SceneObject* at = this; at; at = at->parent_)
      if (T* found = at->Get<T>()) return found;
    return nullptr;
  }
  template <class T>
  std::vector<T*> GetAll() const {
    std::vector<T*> found;
    for (const auto& component : components_)
      if (T* one = dynamic_cast<T*>(component.get())) found.push_back(one);
    return found;
  }
  template <class T>
  std::vector<T*> GetAllInChildren(bool inactiveToo = false) const {
    std::vector<T*> found = GetAll<T>();
    for (const auto& child : children_)
      if (inactiveToo || child->IsActiveSelf())
        for (T* one : child->GetAllInChildren<T>(inactiveToo)) found.push_back(one);
    return found;
  }

  // Calls a hook of each component, e.g. &Component::RectChanged.
  void Tell(void (Component::*hook)());
  void TellAllBelow(void (Component::*hook)());  // itself first

 private:
  friend class Component;
  friend class World;
  std::unique_ptr<SceneObject> Detach();
  void UpdateActive();
  void MarkActive();
  void CreateComponents();
  void UpdateRunning();
  void MarkMoved();
  void End();  // Disabled and Destroyed of everything below and here

  SceneObject* parent_ = nullptr;
  std::vector<std::unique_ptr<SceneObject>> children_;
  std::vector<std::shared_ptr<Component>> components_;
  bool activeSelf_ = true, active_ = false, destroyed_ = false, isRoot_ = false;

  Vector3 position_;
  Quaternion rotation_;
  Vector3 scale_{1, 1, 1};
  mutable Matrix4 toWorld_;
  mutable bool moved_ = true;
};

}  // namespace engine
