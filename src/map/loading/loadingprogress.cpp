/*
 * Keeps one stage text and percentage for all callers; the percentage only climbs, up to 100,
 * until Reset.
 */
#include "map/loading/loadingprogress.h"

#include <algorithm>
#include <utility>

namespace corvantis {

void LoadingProgress::SetProgress(std::string newStage, float newPercent) {
  // Put as a negation so that NaN is turned away too.
  if (!(newPercent > percent_)) return;
  stage_ = std::move(newStage);
  percent_ = std::min(newPercent, 100.f);
}

void LoadingProgress::Reset() {
  stage_.clear();
  percent_ = 0;
}

}  // namespace corvantis
