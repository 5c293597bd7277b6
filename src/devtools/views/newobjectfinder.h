#pragma once
#include <set>
#include <string>

#include "devtools/ondemand.h"
#include "engine/base/enumerators.h"

namespace corvantis {

// Finds what piles up in a scene: the active objects that have come since it was told to remember.
class NewObjectFinder final : public OnDemand<NewObjectFinder> {
 public:
  enum class Step {
    remberAllSceneObject,
    clearAllSceneObject,
    ShowsceneObjectNew,
    ShowsceneObjectNewWithOutOption1,  // without what waits in the pool of templates
    ShowsceneObjectNewOption2          // nor what comes and goes in every duty
  };

  // Says what it did or found.
  std::string Take(Step step);

 private:
  std::string Report(Step step) const;

  std::set<std::shared_ptr<bool>> remembered_;  // their lives: a new object may get an old one's address
};
ENUMERATORS(NewObjectFinder::Step, remberAllSceneObject, clearAllSceneObject, ShowsceneObjectNew,
            ShowsceneObjectNewWithOutOption1, ShowsceneObjectNewOption2)

}  // namespace corvantis
