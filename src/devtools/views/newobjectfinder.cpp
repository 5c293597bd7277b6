#include "devtools/views/newobjectfinder.h"

#include <map>

#include "core/pool/templatedatabase.h"
#include "engine/text/format.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "ui/toolkit/lists/listelement.h"
#include "units/map/unit.h"

namespace corvantis {
namespace {

template <class... Types>
bool IsBelowAny(const engine::SceneObject& object) {
  return (object.GetInParents<Types>() || ...);
}

bool IsLeftOut(const engine::SceneObject& object, NewObjectFinder::Step step) {
  using enum NewObjectFinder::Step;
  if (step == ShowsceneObjectNew) return false;
  return IsBelowAny<TemplateDatabase>(object) ||
         (step == ShowsceneObjectNewOption2 && IsBelowAny<Incident, Scene, Unit, ListRow>(object));
}

}  // namespace

std::string NewObjectFinder::Take(Step step) {
  if (step >= Step::ShowsceneObjectNew) return Report(step);
  if (step == Step::clearAllSceneObject)
    remembered_.clear();
  else
    for (const engine::SceneObject* object : engine::World::Current().AllObjects())
      if (object->IsActive()) remembered_.insert(object->Life());
  return engine::Format("{0} objects are remembered", remembered_.size());
}

std::string NewObjectFinder::Report(Step step) const {
  std::map<std::string, int> counts;
  int total = 0;
  for (const engine::SceneObject* object : engine::World::Current().AllObjects())
    if (object->IsActive() && !remembered_.contains(object->Life()) && !IsLeftOut(*object, step))
      ++counts[object->name], ++total;
  std::string report;
  for (const auto& [name, count] : counts) report += engine::Format("{0} × {1}\n", count, name);
  return report + engine::Format("newObjectdetected count={0}", total);
}

}  // namespace corvantis
