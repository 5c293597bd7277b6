/*
 * Hands out copies of templates and takes them back for reuse. Spawn looks up the template, takes
 * a waiting copy from its pool or else makes one; Despawn finds the pool by the copy's name and
 * parks it, inactive, below the database's own object. That parent is also the mark of a waiting
 * copy. Pools are keyed by the template's own name, not by the spelling a caller used, and exist
 * only once a template was added or prepared.
 */
#include "core/pool/templatedatabase.h"

#include <algorithm>
#include <utility>

#include "engine/scene/world.h"

namespace corvantis {

using engine::SceneObject;
using engine::World;

// What waits here neither shows nor runs.
void TemplateDatabase::InitializeSingleton() { Object().SetActive(false); }

SceneObject* TemplateDatabase::GetPrefabTemplate(std::string_view name) {
  SceneObject* found = World::Current().FindTemplate(name);
  if (!found) engine::LogError("There is no template named \"" + std::string(name) + "\"");
  return found;
}

void TemplateDatabase::LogMissingComponent(const SceneObject& original, std::string_view name,
                                           const std::type_info& type) {
  engine::LogError("The template " + original.name + " (\"" + std::string(name) + "\") has no " +
                   engine::ReadableName(type));
}

bool TemplateDatabase::Exists(std::string_view name) {
  const SceneObject* found = World::Current().FindTemplate(name);
  // The lookup ignores case, so the spelling is compared here. Nothing is logged for a missing
  // name.
  return found && found->name == name;
}

std::optional<TemplateSetItem> TemplateDatabase::GetItem(std::string_view name) {
  const SceneObject* original = GetPrefabTemplate(name);
  if (!original) return std::nullopt;
  const Pool* pool = FindPool(original->name);
  // A template without a pool yields its name with zero limits, not nullopt.
  return pool ? pool->item : TemplateSetItem{original->name};
}

int TemplateDatabase::GetObjectCount(const std::string& name) {
  const Pool* pool = FindPool(name);
  // May include copies that were destroyed while waiting, as only Take drops those.
  return pool ? static_cast<int>(pool->copies.size()) : 0;
}

TemplateDatabase::Pool* TemplateDatabase::FindPool(const std::string& name) {
  const auto found = pools_.find(name);
  return found == pools_.end() ? nullptr : &found->second;
}

SceneObject* TemplateDatabase::Spawn(std::string_view name, SceneObject* parent) {
  const SceneObject* original = GetPrefabTemplate(name);
  if (!original) return nullptr;
  Pool* pool = FindPool(original->name);
  // Null without a pool or when no usable copy waits; both cases end in a fresh copy.
  SceneObject* copy = pool ? Take(*pool) : nullptr;
  if (copy)
    copy->SetParent(parent, SceneObject::Keep::LOCAL_PLACE);
  else
    copy = &World::Current().Copy(*original, parent);
  // Comes after the new parent is set, so the copy wakes up in its place and not in the pool.
  // Nothing else is reset here: a reused copy may still show what its last user changed.
  copy->SetActive(true);
  return copy;
}

void TemplateDatabase::Despawn(SceneObject* copy) {
  if (!copy) return engine::LogError("Can't despawn object which is null");
  // Without a database, or if Keep refuses, the copy is destroyed.
  if (!instance || !instance->Keep(*copy)) copy->Destroy();
}

void TemplateDatabase::DespawnAllChildren(SceneObject& object) {
  std::vector<SceneObject*> children;  // pooled ones leave the object's own list
  for (const auto& child : object.Children()) children.push_back(child.get());
  for (SceneObject* child : children) Despawn(child);
}

// True means that the copy needs no more care, false that the caller has to destroy it.
bool TemplateDatabase::Keep(SceneObject& copy) {
  if (copy.Parent() == &Object()) {
    engine::LogError("Object already in pool: " + copy.name);
    // Also true for a copy despawned twice; otherwise it would be destroyed while its pool still
    // lists it.
    return true;
  }
  Pool* pool = GetPrefabTemplate(copy.name) ? FindPool(copy.name) : nullptr;
  // With a maxPool of 5 and no expansion, a sixth copy is refused while five wait.
  if (!pool || copy.IsDestroyed() ||
      (!pool->item.canExpand && static_cast<int>(pool->copies.size()) >= pool->item.maxPool))
    return false;
  Put(*pool, copy);
  return true;
}

// Checks no limit; that is up to the callers.
void TemplateDatabase::Put(Pool& pool, SceneObject& copy) {
  copy.SetActive(false);
  copy.SetParent(&Object(), SceneObject::Keep::LOCAL_PLACE);
  pool.copies.push_back(&copy);
}

SceneObject* TemplateDatabase::Take(Pool& pool) {
  while (!pool.copies.empty()) {
    const engine::Ref<SceneObject> last = pool.copies.back();
    pool.copies.pop_back();
    // A copy can be destroyed elsewhere while it waits. Such entries are dropped on the way to the
    // last usable one.
    if (last && !last->IsDestroyed()) return last;
  }
  return nullptr;
}

void TemplateDatabase::AddToDatabase(const std::vector<TemplateSetItem>& templates) {
  for (const TemplateSetItem& item : templates) {
    const SceneObject* original = GetPrefabTemplate(item.name);
    if (!original) continue;
    // try_emplace leaves an existing pool untouched, so a repeated template changes neither limits
    // nor copies.
    const auto [entry, added] = pools_.try_emplace(original->name, Pool{item});
    if (added)
      SetAmount(entry->second, *original, item.initialPool);
    else
      engine::LogError("This template is pooled already: " + original->name);
  }
}

void TemplateDatabase::PreparePool(std::string_view name, int amount) {
  if (const SceneObject* original = GetPrefabTemplate(name)) SetAmount(pools_[original->name], *original, amount);
}

void TemplateDatabase::CleanupPool() {
  for (auto& [name, pool] : pools_)
    if (static_cast<int>(pool.copies.size()) > pool.item.maxPool) PreparePool(name, pool.item.maxPool);
}

// Tops up or cuts down the waiting copies; those in use don't count, and maxPool isn't consulted.
void TemplateDatabase::SetAmount(Pool& pool, const SceneObject& original, int amount) {
  while (static_cast<int>(pool.copies.size()) < amount) Put(pool, World::Current().Copy(original, &Object()));
  // A negative amount counts as 0. Otherwise an empty pool would still be too large, and the loop
  // would never end.
  while (static_cast<int>(pool.copies.size()) > std::max(amount, 0))
    if (SceneObject* copy = Take(pool)) copy->Destroy();
}

}  // namespace corvantis
