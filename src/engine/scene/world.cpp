/*
 * Drives a set of scenes frame by frame. Update starts what has newly come to run, then calls
 * Update, routines and LateUpdate; EndFrame carries out the destruction and loading that were only
 * queued until then, and last trims running_. scenes_[0] is the kept scene, which no load
 * replaces, and loaded scenes follow from index 1; templates are built below an inactive root
 * outside that list. New objects come from Create, also when Copy duplicates a tree and then
 * redirects the references inside it.
 */
#include "engine/scene/world.h"

#include <unordered_map>

#include "engine/base/guarded.h"
#include "engine/base/value.h"

namespace engine {
namespace {

World* current = nullptr;

// Copies what is described, then leads references to the original's parts to their copies.
class Copier {
 public:
  using Components = std::vector<std::shared_ptr<Component>>;
  // Gives an object all its components at once: they would hear of each other one by one.
  using Join = void (*)(SceneObject&, Components);
  explicit Copier(Join join) : join_(join) {}

  void Copy(const SceneObject& from, SceneObject& to) {
    to.tag = from.tag, to.layer = from.layer;
    to.SetLocalPosition(from.LocalPosition());
    to.SetLocalRotation(from.LocalRotation());
    to.SetLocalScale(from.LocalScale());
    copies_[&from] = &to;
    Components components;
    for (const auto& component : from.Components())
      if (auto copied = CopyOf(*component)) components.push_back(std::move(copied));
    join_(to, std::move(components));
    for (const auto& child : from.Children()) {
      if (child->IsDestroyed()) continue;
      SceneObject& copy = World::Current().Create(child->name, &to);
      copy.SetActive(child->IsActiveSelf());
      Copy(*child, copy);
    }
  }

  // Runs after the whole tree is copied, as a reference may lead to an object or component that is
  // copied later than its holder.
  void Relink() {
    for (const auto& [component, type] : components_) Relink(*type, component);
  }

 private:
  std::shared_ptr<Component> CopyOf(Component& from) {
    const Type* type = Type::Find(typeid(from));
    if (!type || !type->create || !type->Is(TypeOf<Component>())) {
      LogError("A component that isn't described can't be copied: " + ReadableName(typeid(from)));
      return nullptr;
    }
    const std::shared_ptr<void> made = type->create();
    // The start of the whole object, whichever base the reference names; members are found from
    // it, and copies_ has it as key.
    void* source = dynamic_cast<void*>(&from);
    for (const Member& member : type->members)
      if (member.type().assign) member.type().assign(member.In(made.get()), member.In(source));
    copies_[source] = made.get();
    components_.emplace_back(made.get(), type);
    return std::static_pointer_cast<Component>(type->Cast(made, TypeOf<Component>()));
  }

  void Relink(const Type& type, void* place) {
    if (type.kind == Kind::CLASS) {
      for (const Member& member : type.members) Relink(member.type(), member.In(place));
    } else if (type.kind == Kind::LIST && !HasTextForm(type.element())) {
      for (size_t i = 0; i < type.count(place); ++i) Relink(type.element(), type.at(place, i));
    } else if (type.kind == Kind::REFERENCE) {
      const std::shared_ptr<void> target = type.get(place);
      if (!target) return;
      const Type& element = type.element();
      // The reference may point at a base part, but copies_ knows only the starts of whole
      // objects.
      const auto [exact, start] = element.exact(target.get());
      const auto copy = copies_.find(start);
      // What lies outside the copied tree isn't in the map and stays shared: a copied door gets
      // its own hinge but still watches the same player.
      if (copy == copies_.end()) return;
      void* part = exact ? exact->Cast(copy->second, element) : copy->second;
      type.set(place, std::shared_ptr<void>(std::shared_ptr<void>(), part));
    }
  }

  const Join join_;
  std::unordered_map<const void*, void*> copies_;
  std::vector<std::pair<void*, const Type*>> components_;
};

}  // namespace

World::World() : previous_(current) {
  current = this;
  scenes_.push_back(std::make_unique<Scene>("kept"));
  templateScene_ = std::make_unique<Scene>("templates");
  // Objects built below it stay inactive, so a template's components aren't created.
  templateScene_->root.active_ = false;
}

World::~World() {
  routines.StopAll();
  // Each scene ends while all of them and Current still stand, since Destroyed hooks may use both.
  // The newest goes first.
  for (auto scene = scenes_.rbegin(); scene != scenes_.rend(); ++scene) (*scene)->root.End();
  scenes_.clear();
  templateScene_.reset();
  running_.clear();
  if (current == this) current = previous_;
}

World& World::Current() { return *current; }

void World::DefineScene(std::string name, Builder builder) { builders_[std::move(name)] = std::move(builder); }
bool World::HasScene(std::string_view name) const { return builders_.contains(name); }

std::shared_ptr<SceneLoading> World::LoadSceneInBackground(const std::string& name, LoadMode mode) {
  if (!HasScene(name)) {
    LogError("There is no scene named " + name);
    return nullptr;
  }
  auto loading = std::make_shared<SceneLoading>(SceneLoading{name, mode});
  loading_.push_back(loading);
  return loading;
}

bool World::LoadScene(const std::string& name, LoadMode mode, std::function<void()> then) {
  const auto loading = LoadSceneInBackground(name, mode);
  if (!loading) return false;
  // At 0.9 ContinueLoading may activate it at the next EndFrame; a lower progress costs one pass
  // to be raised first.
  loading->progress = 0.9f;
  loading->then = std::move(then);
  return true;
}

void World::UnloadScene(std::string_view name) {
  // From 1, so the kept scene can't be unloaded. The queued root takes its whole scene along in
  // DestroyNow.
  for (size_t i = 1; i < scenes_.size(); ++i)
    if (scenes_[i]->name == name) scenes_[i]->root.Destroy();
}

std::vector<std::string> World::LoadedScenes() const {
  std::vector<std::string> names;
  for (size_t i = 1; i < scenes_.size(); ++i) names.push_back(scenes_[i]->name);
  return names;
}

void World::OnNextSceneLoaded(std::function<void(const std::string&)> handler) {
  onNextLoaded_.push_back(std::move(handler));
}

World::Scene& World::Target() {
  Scene& last = *scenes_.back();
  // Activate holds active_ off while the builder runs, so objects made without a parent land in
  // the new scene. An ended root has activeSelf_ off too and doesn't count. Otherwise it is the
  // oldest loaded scene: of kept, A and B that is A.
  const bool isBeingBuilt = !last.root.active_ && last.root.activeSelf_;
  return isBeingBuilt || scenes_.size() == 1 ? last : *scenes_[1];
}

SceneObject& World::Create(std::string name, SceneObject* parent) {
  SceneObject& target = parent ? *parent : Target().root;
  SceneObject& object = *target.children_.emplace_back(std::make_unique<SceneObject>(std::move(name)));
  object.parent_ = &target;
  object.active_ = target.active_;
  target.Tell(&Component::ChildrenChanged);
  return object;
}

SceneObject& World::Copy(const SceneObject& original, SceneObject* parent) {
  SceneObject& copy = Create(original.name, parent);
  copy.SetActive(false);  // no hook runs before all is in place
  Copier copier([](SceneObject& to, Copier::Components components) {
    for (const auto& component : components) component->object_ = &to;
    to.components_ = std::move(components);
    to.Tell(&Component::ComponentsChanged);
  });
  copier.Copy(original, copy);
  copier.Relink();
  // Takes the original's own switch, not its activity, so a copy of a template can come to life
  // under an active parent.
  copy.SetActive(original.IsActiveSelf());
  return copy;
}

void World::KeepAcrossScenes(SceneObject& object) { object.SetParent(&scenes_.front()->root); }

void World::DefineTemplate(std::string name, Builder builder) {
  const auto [known, added] = templates_.try_emplace(std::move(name), Template{std::move(builder)});
  if (!added) LogError("There is a template named " + known->first + " already");
}

SceneObject* World::FindTemplate(std::string_view name) {
  const auto found = templates_.find(name);
  if (found == templates_.end()) return nullptr;
  auto& [exactName, known] = *found;
  if (!known.original) {
    SceneObject& original = Create(exactName, &templateScene_->root);
    known.builder(original);
    known.original = &original;
  }
  return known.original;
}

SceneObject* World::FindObject(std::string_view name) const {
  struct Search {
    static SceneObject* Run(const SceneObject& below, std::string_view name) {
      for (const auto& child : below.Children()) {
        if (!child->IsActiveSelf()) continue;
        if (child->name == name) return child.get();
        if (SceneObject* found = Run(*child, name)) return found;
      }
      return nullptr;
    }
  };
  for (const auto& scene : scenes_)
    if (SceneObject* found = Search::Run(scene->root, name)) return found;
  return nullptr;
}

std::vector<SceneObject*> World::AllObjects() const {
  std::vector<SceneObject*> objects;
  const auto addChildren = [&](const SceneObject& parent) {
    for (const auto& child : parent.Children()) objects.push_back(child.get());
  };
  for (const auto& scene : scenes_) addChildren(scene->root);
  // The list is its own queue and grows while it is read, so every parent comes before its
  // children, inactive ones included.
  for (size_t i = 0; i < objects.size(); ++i) addChildren(*objects[i]);
  return objects;
}

template <class Call>
void World::ForEachRunning(Call call) {
  const size_t count = running_.size();  // those enabled meanwhile wait for the next frame
  for (size_t i = 0; i < count; ++i) {
    Component& component = *running_[i];
    if (component.running_) Guarded([&] { call(component); });
  }
}

// Also those that are enabled meanwhile.
void World::StartFrom(size_t first) {
  for (size_t i = first; i < running_.size(); ++i) {
    Component& component = *running_[i];
    // Marked before the call, so Started comes once even if the component is switched off and on.
    if (component.running_ && !std::exchange(component.started_, true)) Guarded([&] { component.Started(); });
  }
}

void World::Update() {
  routines.BeginFrame();
  StartFrom(0);
  const size_t started = running_.size();
  ForEachRunning([](Component& component) {
    // A listed component that was off during StartFrom can be switched on by another's Update. It
    // isn't started yet and waits for the next frame.
    if (component.updates_ && component.started_) component.Update();
  });
  routines.Update();
  StartFrom(started);  // what came in this frame is drawn in it
  ForEachRunning([](Component& component) {
    if (component.updatesLate_ && component.started_) component.LateUpdate();
  });
}

void World::EndFrame() {
  routines.Update(true);
  DestroyPending();
  ContinueLoading();
  // A component stays while it runs and is unstarted or has an Update or LateUpdate of its own.
  // With neither, both flags fall at their first calls and it leaves; listed_ follows, so
  // UpdateRunning knows whether to enter it again.
  std::erase_if(running_, [](const std::shared_ptr<Component>& component) {
    const bool stays = component->running_ && (!component->started_ || component->updates_ || component->updatesLate_);
    component->listed_ = stays;
    return !stays;
  });
}

void World::DestroyPending() {
  // Destroyed hooks may queue more, so it goes on until both are empty. The exchange takes each
  // queue away first, so additions don't disturb the loop.
  while (!destroyedObjects_.empty() || !destroyedComponents_.empty()) {
    for (const auto& component : std::exchange(destroyedComponents_, {}))
      if (component) DestroyNow(*component);
    for (const auto& object : std::exchange(destroyedObjects_, {}))
      if (object) DestroyNow(*object);
  }
}

void World::DestroyNow(Component& component) {
  SceneObject& object = component.Object();
  component.SetEnabled(false);
  component.UpdateRunning();  // also where the switch was written by name
  if (component.created_) Guarded([&] { component.Destroyed(); });
  component.StopRoutines();
  component.EndLife();
  const auto at = std::ranges::find(object.components_, &component, &std::shared_ptr<Component>::get);
  const std::shared_ptr<Component> last = *at;  // those who are told may still point at it
  object.components_.erase(at);
  object.Tell(&Component::ComponentsChanged);
}

void World::DestroyNow(SceneObject& object) {
  object.End();
  // Read beforehand, as dropping Detach's result deletes the object.
  if (SceneObject* parent = object.parent_) {
    object.Detach();
    parent->Tell(&Component::ChildrenChanged);
  } else {
    // Without a parent it is a scene's root, and erasing the scene deletes it too, so nothing may
    // touch the object afterwards.
    std::erase_if(scenes_, [root = &object](const auto& scene) { return &scene->root == root; });
  }
}

void World::ContinueLoading() {
  // One scene a frame: the next one may belong to what this one starts.
  for (size_t i = 0; i < loading_.size(); ++i) {
    // A copy, since the erase drops the list's pointer and hooks may add to loading_.
    const auto loading = loading_[i];
    if (loading->progress < 0.9f) {
      loading->progress = 0.9f;
    } else if (loading->allowActivation) {
      loading_.erase(loading_.begin() + static_cast<ptrdiff_t>(i));
      Activate(loading->scene, loading->mode);
      loading->progress = 1;
      loading->done = true;
      if (loading->then) Guarded(loading->then);
      return;
    }
  }
}

void World::Activate(const std::string& name, LoadMode mode) {
  if (mode == LoadMode::SINGLE) {
    for (size_t i = scenes_.size(); i-- > 1;) scenes_[i]->root.End();
    scenes_.resize(1);
    // What the old components own must be gone before the new ones come.
    std::erase_if(running_, [](const std::shared_ptr<Component>& component) { return !*component->Life(); });
  }
  Scene& scene = *scenes_.emplace_back(std::make_unique<Scene>(name));
  scene.root.active_ = false;  // all is built before the first hook runs
  Guarded([&] { builders_.at(name)(scene.root); });
  // Set directly: UpdateActive would read the root's parent, and there is none.
  scene.root.active_ = true;
  std::vector<SceneObject*> objects;  // hooks may move them out of the scene
  for (const auto& object : scene.root.children_) objects.push_back(object.get());
  // One loop for each pass, so the first Enabled finds components created throughout the scene,
  // not just in its own branch.
  for (SceneObject* object : objects) object->MarkActive();
  for (SceneObject* object : objects) object->CreateComponents();
  for (SceneObject* object : objects) object->UpdateRunning();
  // Enabled has run by now; Started comes with the next Update.
  SceneLoaded(name, mode);
  // Emptied first: a handler that registers again hears of the scene after this one.
  for (const auto& handler : std::exchange(onNextLoaded_, {})) Guarded([&] { handler(name); });
}

}  // namespace engine
