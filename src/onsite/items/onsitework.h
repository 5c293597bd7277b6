#pragma once
#include "content/stage/onsiteitemtype.h"

namespace corvantis {

// How far the work on an item has come.
struct OnsiteWork {
  OnsiteWork(WorkType type, float startingWork);

  WorkType type;
  float startingWork;  // what counts as not begun; it rises with work that grows
  float left;

  void UpdateProgress(float currentWork);
  // From 0 to 1: the share that is done, or the size of a fire.
  float Progress() const;
};

}  // namespace corvantis
