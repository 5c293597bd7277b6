// Spreads the making of a map over frames:
//   for (TimeSlice slice; const auto& item : items) {
//     Make(item);
//     if (slice.IsOver()) co_await slice.Next();
//   }
#pragma once
#include "engine/base/routine.h"

namespace corvantis {

class TimeSlice {
 public:
  TimeSlice();
  bool IsOver() const;
  engine::Routine Next();

 private:
  double start_;
};

}  // namespace corvantis
