#include "devtools/views/newobjectfinder.h"

#include <map>

#include "core/pool/templatedatabase.h"
#include "engine/text/format.h"

namespace corvantis {

std::string NewObjectFinder::Take(Step step) {
  if (step >= Step::ShowsceneObjectNew) return Report(step == Step::ShowsceneObjectNew);
  if (step == Step::clearAllSceneObject)
    remembered_.clear();
  else
    for (const engine::SceneObject* object : engine::World::Current().AllObjects())
      if (object->IsActive()) remembered_.insert(object->Life());
  return engine::Format("{0} objects are remembered", remembered_.size());
}

std::string NewObjectFinder::Report(bool pooledToo) const {
  std::map<std::string, int> counts;
  int total = 0;
  for (const engine::SceneObject* object : engine::World::Current().AllObjects())
    if (object->IsActive() && !remembered_.contains(object->Life()) &&
        (pooledToo || !object->GetInParents<TemplateDatabase>()))
      ++counts[object->name], ++total;
  std::string report;
  for (const auto& [name, count] : counts) report += engine::Format("{0} × {1}\n", count, name);
  return report + engine::Format("newObjectdetected count={0}", total);
}

}  // namespace corvantis
