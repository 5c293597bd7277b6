#pragma once
#include <set>
#include <string>

#include "devtools/ondemand.h"
#include "engine/base/enumerators.h"

namespace corvantis {

// Finds what piles up in a scene: the active objects that have come since it was told to remember.
class NewObjectFinder final : public OnDemand<NewObjectFinder> {
 public:
  enum class Step { remberAllSceneObject, clearAllSceneObject, ShowsceneObjectNew, ShowsceneObjectNewWithOutOption1 };

  // Says what it did or found. The last step leaves out what waits in the pool of templates.
  std::string Take(Step step);

 private:
  std::string Report(bool pooledToo) const;

  std::set<std::shared_ptr<bool>> remembered_;  // their lives: a new object may get an old one's address
};
ENUMERATORS(NewObjectFinder::Step, remberAllSceneObject, clearAllSceneObject, ShowsceneObjectNew,
            ShowsceneObjectNewWithOutOption1)

}  // namespace corvantis
