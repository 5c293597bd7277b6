// Makes objects from the world's named templates: rows, labels, markers, pop-ups. Copies of pooled templates are kept
// for the next one who needs one:
//   SceneObject* row = TemplateDatabase::instance->Spawn("SquadRow", &list);
//   TemplateDatabase::Despawn(row);
// A copy bears its template's name and must keep it.
#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "core/update/scenesingleton.h"

namespace corvantis {

// How many copies of a template are kept.
struct TemplateSetItem {
  std::string name;
  int initialPool = 0;  // made in advance
  int maxPool = 0;
  bool canExpand = false;  // beyond maxPool
};

class TemplateDatabase final : public SceneSingleton<TemplateDatabase> {
 public:
  // Below the parent, or at the top of the scene. The name is found whatever its case; null, and an error in the log,
  // for one that no template has.
  engine::SceneObject* Spawn(std::string_view name, engine::SceneObject* parent = nullptr);
  // Into its pool, or destroyed.
  static void Despawn(engine::SceneObject* copy);
  static void DespawnAllChildren(engine::SceneObject& object);

  // Unlike Spawn, these two mind the case of the name.
  static bool Exists(std::string_view name);
  int GetObjectCount(const std::string& name);  // of the copies that wait
  // How copies are kept. An unknown name is logged, here and below.
  std::optional<TemplateSetItem> GetItem(std::string_view name);
  // What is copied, and the component that the type names; null where there is none.
  static engine::SceneObject* GetPrefabTemplate(std::string_view name);
  template <class T>
  static T* GetPrefabTemplate(std::string_view name) {
    const engine::SceneObject* found = GetPrefabTemplate(name);
    T* component = found ? found->Get<T>() : nullptr;
    if (found && !component) LogMissingComponent(*found, name, typeid(T));
    return component;
  }

  // These templates are pooled, others are not. The first that is said of a template counts.
  void AddToDatabase(const std::vector<TemplateSetItem>& templates);
  // So many copies wait from now on.
  void PreparePool(std::string_view name, int amount);
  // Pools that have expanded shrink to their maximum.
  void CleanupPool();

 private:
  struct Pool {
    TemplateSetItem item;
    std::vector<engine::Ref<engine::SceneObject>> copies;
  };
  void InitializeSingleton() override;
  static void LogMissingComponent(const engine::SceneObject& original, std::string_view name,
                                  const std::type_info& type);
  Pool* FindPool(const std::string& name);
  bool Keep(engine::SceneObject& copy);
  void Put(Pool& pool, engine::SceneObject& copy);
  static engine::SceneObject* Take(Pool& pool);
  void SetAmount(Pool& pool, const engine::SceneObject& original, int amount);

  std::unordered_map<std::string, Pool> pools_;  // by the template's name
};

}  // namespace corvantis
