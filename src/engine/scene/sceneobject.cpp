/*
 * Keeps the object tree, the places in it and the running state of components. A change of
 * activity goes through the subtree in three passes: mark, create, then enable or disable. Places
 * are worked out on demand: a setter marks the subtree as moved, and ToWorld multiplies down from
 * the topmost object and caches the result. Destroy only queues with the current World, which
 * later calls End. Hooks may change the tree or the component list, which is why Tell goes by
 * index and ForEachChild over a snapshot.
 */
#include "engine/scene/sceneobject.h"

#include "engine/base/guarded.h"
#include "engine/scene/world.h"

namespace engine {
namespace {

// Hooks may add children, change their order or take them elsewhere meanwhile.
template <class Visit>
void ForEachChild(const SceneObject& object, Visit visit) {
  std::vector<SceneObject*> children;
  children.reserve(object.Children().size());
  for (const auto& child : object.Children()) children.push_back(child.get());
  for (SceneObject* child : children) visit(*child);
}

}  // namespace

// A write by name sets only the field. Enabled or Disabled follow at the next UpdateRunning, not
// at once as with SetEnabled.
void Component::Describe(Members<Component>& members) { members("enabled", &Component::enabled_); }

void Component::SetEnabled(bool enabled) {
  if (enabled_ == enabled) return;
  enabled_ = enabled;
  if (!object_) return;
  UpdateRunning();
  object_->Tell(&Component::ComponentsChanged);
}

void Component::Destroy() {
  destroyed_ = true;
  World::Current().destroyedComponents_.push_back(this);
}

bool Component::IsDestroyed() const {
  for (const SceneObject* above = object_; above; above = above->Parent())
    if (above->IsDestroyed()) return true;
  return destroyed_;
}

Routines::Id Component::StartRoutine(Routine routine) {
  if (object_ && object_->IsActive()) return World::Current().routines.Start(this, std::move(routine));
  LogError("No routine can start on an inactive object" + (object_ ? ": " + object_->name : std::string()));
  return 0;
}

void Component::StopRoutine(Routines::Id id) { World::Current().routines.Stop(id); }
void Component::StopRoutines() { World::Current().routines.StopAll(this); }

void Component::Create() {
  if (created_) return;
  created_ = true;
  Guarded([&] { Created(); });
}

void Component::UpdateRunning() {
  const bool runs = created_ && enabled_ && object_->IsActive();
  // Routines follow the object: switching off only the component leaves them going.
  if (!object_->IsActive() && created_) StopRoutines();
  if (runs == running_) return;
  // Set before the hooks, so one that flips the switch again is compared with the new state.
  running_ = runs;
  if (runs) {
    // A component switched off and on within a frame is still listed and mustn't be entered twice.
    // One that has started and has both update flags cleared needs no entry.
    if (!listed_ && (!started_ || updates_ || updatesLate_)) {
      listed_ = true;
      for (const auto& component : object_->components_)
        if (component.get() == this) World::Current().running_.push_back(component);
    }
    Guarded([&] { Enabled(); });
  } else {
    Guarded([&] { Disabled(); });
  }
}

SceneObject::~SceneObject() = default;

SceneObject* SceneObject::Parent() const { return parent_ && !parent_->isRoot_ ? parent_ : nullptr; }

// Leaves parent_ as it was: the caller sets a new one, or drops the result and so deletes the
// object.
std::unique_ptr<SceneObject> SceneObject::Detach() {
  auto& siblings = parent_->children_;
  const auto at = siblings.begin() + static_cast<ptrdiff_t>(SiblingIndex());
  std::unique_ptr<SceneObject> self = std::move(*at);
  siblings.erase(at);
  return self;
}

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
  SceneObject* target = parent;
  // No parent given means the top of the scene it is in, found by climbing to the root.
  if (!target)
    for (target = parent_; !target->isRoot_;) target = target->parent_;
  if (target == parent_) return;
  if (target->IsPartOf(*this)) {
    LogError("An object can't be placed below itself: " + name);
    return;
  }
  // Read while the old parents still count. Asking also clears moved_, without which MarkMoved
  // below could return at once and tell nobody.
  const Vector3 position = Position();
  const Quaternion rotation = Rotation();
  SceneObject* before = parent_;
  target->children_.push_back(Detach());
  parent_ = target;
  MarkMoved();
  // Position and rotation are kept, but the local scale isn't converted: scale 1 put below a
  // parent of scale 2 appears twice as large.
  if (keep == Keep::WORLD_PLACE) {
    SetPosition(position);
    SetRotation(rotation);
  }
  Tell(&Component::Moved);
  TellAllBelow(&Component::ParentsChanged);
  UpdateActive();
  before->Tell(&Component::ChildrenChanged);
  target->Tell(&Component::ChildrenChanged);
}

size_t SceneObject::SiblingIndex() const {
  const auto& siblings = parent_->children_;
  const auto at = std::find_if(siblings.begin(), siblings.end(), [&](auto& child) { return child.get() == this; });
  return static_cast<size_t>(at - siblings.begin());
}

void SceneObject::SetSiblingIndex(size_t index) {
  auto& siblings = parent_->children_;
  const size_t from = SiblingIndex(), to = std::min(index, siblings.size() - 1);
  if (from == to) return;
  const auto begin = siblings.begin();
  // Of A B C D, moving 0 to 2 gives B C A D; moving 3 to 1 gives A D B C.
  if (from < to)
    std::rotate(begin + from, begin + from + 1, begin + to + 1);
  else
    std::rotate(begin + to, begin + from, begin + from + 1);
  parent_->Tell(&Component::ChildrenChanged);
}

bool SceneObject::IsPartOf(const SceneObject& ancestor) const {
  for (const SceneObject* at = this; at; at = at->parent_)
    if (at == &ancestor) return true;
  return false;
}

// Own children are compared first, then each child's whole subtree in turn, so a deep match under
// the first child comes before a shallower one under the second.
SceneObject* SceneObject::Find(std::string_view wanted) const {
  for (const auto& child : children_)
    if (child->name == wanted) return child.get();
  for (const auto& child : children_)
    if (SceneObject* found = child->Find(wanted)) return found;
  return nullptr;
}

void SceneObject::SetActive(bool active) {
  if (active == activeSelf_) return;
  activeSelf_ = active;
  UpdateActive();
}

// Everything that becomes active is created before the first of it is enabled.
void SceneObject::UpdateActive() {
  // Below an inactive parent only activeSelf_ changes; the rest waits until the parent becomes
  // active.
  if (active_ == (activeSelf_ && parent_->active_)) return;
  MarkActive();
  CreateComponents();
  UpdateRunning();
}

void SceneObject::MarkActive() {
  active_ = activeSelf_ && parent_->active_;
  for (const auto& child : children_) child->MarkActive();
}

void SceneObject::CreateComponents() {
  // Created may add components or switch the object off, so size and active_ are read anew each
  // round.
  for (size_t i = 0; active_ && i < components_.size(); ++i) components_[i]->Create();
  if (active_) ForEachChild(*this, [](SceneObject& child) { child.CreateComponents(); });
}

void SceneObject::UpdateRunning() {
  for (size_t i = 0; i < components_.size(); ++i) components_[i]->UpdateRunning();
  ForEachChild(*this, [](SceneObject& child) { child.UpdateRunning(); });
}

void SceneObject::Destroy() {
  if (destroyed_) return;
  destroyed_ = true;
  World::Current().destroyedObjects_.push_back(this);
}

void SceneObject::End() {
  // Cleared first, so the test in UpdateActive ends before it reads parent_, which a scene's root
  // doesn't have.
  activeSelf_ = false;
  UpdateActive();
  struct Ending {
    static void Run(SceneObject& object) {
      for (size_t i = 0; i < object.components_.size(); ++i) {
        Component& component = *object.components_[i];
        if (component.created_) Guarded([&] { component.Destroyed(); });
        component.StopRoutines();
      }
      ForEachChild(object, [&](SceneObject& child) {
        // A hook may have moved the child to another parent; then it lives on there.
        if (child.parent_ == &object) Run(child);
      });
      for (const auto& component : object.components_) component->EndLife();
      object.EndLife();
    }
  };
  Ending::Run(*this);
}

void SceneObject::SetLocalPosition(Vector3 position) {
  position_ = position;
  MarkMoved();
  Tell(&Component::Moved);
}

void SceneObject::SetLocalRotation(const Quaternion& rotation) {
  rotation_ = rotation;
  MarkMoved();
  Tell(&Component::Moved);
}

void SceneObject::SetLocalScale(Vector3 scale) {
  scale_ = scale;
  MarkMoved();
  Tell(&Component::Moved);
}

void SceneObject::MarkMoved() {
  // A marked object has its subtree marked already, as ToWorld of a child clears the parents
  // first. So ten moves in a row walk the tree once if nobody asks for a place in between.
  if (moved_) return;
  moved_ = true;
  for (const auto& component : components_) component->PlaceChanged();
  for (const auto& child : children_) child->MarkMoved();
}

const Matrix4& SceneObject::ToWorld() const {
  if (moved_) {
    toWorld_ = Matrix4::Transform(position_, rotation_, scale_);
    if (parent_ && !parent_->isRoot_) toWorld_ = parent_->ToWorld() * toWorld_;
    moved_ = false;
  }
  return toWorld_;
}

Vector3 SceneObject::Position() const { return ToWorld().TransformPoint({}); }

Quaternion SceneObject::Rotation() const {
  return parent_ && !parent_->isRoot_ ? parent_->Rotation() * rotation_ : rotation_;
}

void SceneObject::SetPosition(Vector3 position) {
  const SceneObject* parent = Parent();
  SetLocalPosition(parent ? parent->ToWorld().Inverse().TransformPoint(position) : position);
}

void SceneObject::SetRotation(const Quaternion& rotation) {
  const SceneObject* parent = Parent();
  SetLocalRotation(parent ? parent->Rotation().Inverse() * rotation : rotation);
}

Component& SceneObject::Add(std::shared_ptr<Component> component) {
  Component& added = *component;
  added.object_ = this;
  components_.push_back(std::move(component));
  if (active_) added.Create();
  added.UpdateRunning();
  Tell(&Component::ComponentsChanged);
  return added;
}

void SceneObject::Tell(void (Component::*hook)()) {
  for (size_t i = 0; i < components_.size(); ++i) Guarded([&] { (components_[i].get()->*hook)(); });
}

void SceneObject::TellAllBelow(void (Component::*hook)()) {
  Tell(hook);
  ForEachChild(*this, [&](SceneObject& child) { child.TellAllBelow(hook); });
}

}  // namespace engine
