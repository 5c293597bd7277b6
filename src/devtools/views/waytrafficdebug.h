#pragma once
#include <deque>
#include <map>
#include <string>

#include "devtools/ondemand.h"

namespace corvantis {

class NavConnection;

// Records how many cars stand on each road that is or was jammed.
class WayTrafficDebug final : public OnDemand<WayTrafficDebug> {
 public:
  static constexpr size_t HISTORY_LIMIT = 30;

  // A line for each road and direction, the oldest reading first.
  std::string Report() const;

 private:
  struct History {
    const NavConnection* road;  // of the graph that lives as long as the scene
    std::deque<float> sums;
  };

  void InitializeSingleton() override;
  void UpdateData();

  std::map<std::pair<int64_t, bool>, History> histories_;
};

}  // namespace corvantis
