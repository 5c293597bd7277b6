// All scenes and their objects, and what happens to them in a frame.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/event.h"
#include "engine/base/ignorecase.h"
#include "engine/base/routine.h"
#include "engine/scene/sceneobject.h"

namespace engine {

enum class LoadMode { SINGLE, ADDITIVE };

// A scene that is being loaded in the background. It stops at 0.9 until its activation is allowed.
struct SceneLoading {
  std::string scene;
  LoadMode mode = LoadMode::SINGLE;
  float progress = 0;
  bool allowActivation = true;
  bool done = false;
  std::function<void()> then;  // once this very scene stands
};

class World {
 public:
  using Builder = std::function<void(SceneObject& root)>;

  World();
  ~World();
  static World& Current();  // the one made last

  // What a scene of this name is made of.
  void DefineScene(std::string name, Builder builder);
  bool HasScene(std::string_view name) const;
  // At the end of the frame; false for an unknown name. SINGLE ends all other scenes first.
  bool LoadScene(const std::string& name, LoadMode mode = LoadMode::SINGLE, std::function<void()> then = {});
  std::shared_ptr<SceneLoading> LoadSceneInBackground(const std::string& name, LoadMode mode = LoadMode::SINGLE);
  void UnloadScene(std::string_view name);  // at the end of the frame
  std::vector<std::string> LoadedScenes() const;
  Event<const std::string&, LoadMode> SceneLoaded;  // after Created and Enabled, before Started
  void OnNextSceneLoaded(std::function<void(const std::string&)> handler);

  // Below the parent, or in the scene that is being built, or in the main one: added scenes may go sooner.
  SceneObject& Create(std::string name, SceneObject* parent = nullptr);
  // A copy with its components and everything below; references inside the copied tree lead into the copy.
  SceneObject& Copy(const SceneObject& original, SceneObject* parent = nullptr);
  // It and all below it outlive scene changes.
  void KeepAcrossScenes(SceneObject& object);

  // Named templates, to be copied. A builder makes the original when it is first asked for; it stays inactive. Names
  // are found whatever their case, and the first of a name counts.
  void DefineTemplate(std::string name, Builder builder);
  SceneObject* FindTemplate(std::string_view name);

  template <class T>
  T* Find() const {
    for (const auto& scene : scenes_)
      for (const auto& object : scene->root.Children())
        if (object->IsActiveSelf())
          if (T* found = object->GetInChildren<T>()) return found;
    return nullptr;
  }
  SceneObject* FindObject(std::string_view name) const;  // active ones
  // Of all scenes, each before those below it; inactive ones too.
  std::vector<SceneObject*> AllObjects() const;
  template <class T>
  std::vector<T*> FindAll() const {
    std::vector<T*> found;
    for (const SceneObject* object : AllObjects())
      for (T* component : object->GetAll<T>()) found.push_back(component);
    return found;
  }

  // One frame: Started, Update, routines, LateUpdate. What draws comes between this and EndFrame,
  // which runs the routines that wait for it, destroys and changes scenes.
  void Update();
  void EndFrame();

  Routines routines;

 private:
  friend class Component;
  friend class SceneObject;
  struct Scene {
    std::string name;
    SceneObject root;
    explicit Scene(std::string name) : name(name), root(std::move(name)) { root.isRoot_ = true, root.active_ = true; }
  };
  void Activate(const std::string& name, LoadMode mode);
  void ContinueLoading();
  void DestroyPending();
  void DestroyNow(Component& component);
  void DestroyNow(SceneObject& object);
  void StartFrom(size_t first);
  template <class Call>
  void ForEachRunning(Call call);
  Scene& Target();

  struct Template {
    Builder builder;
    SceneObject* original = nullptr;
  };
  std::map<std::string, Builder, std::less<>> builders_;
  std::map<std::string, Template, LessIgnoringCase> templates_;
  std::vector<std::unique_ptr<Scene>> scenes_;  // the first holds what outlives scene changes
  std::unique_ptr<Scene> templateScene_;
  std::vector<std::shared_ptr<SceneLoading>> loading_;
  std::vector<std::function<void(const std::string&)>> onNextLoaded_;
  std::vector<std::shared_ptr<Component>> running_;  // in the order in which they were enabled
  std::vector<Ref<SceneObject>> destroyedObjects_;
  std::vector<Ref<Component>> destroyedComponents_;
  World* previous_ = nullptr;
};

}  // namespace engine
