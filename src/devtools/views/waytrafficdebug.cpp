#include "devtools/views/waytrafficdebug.h"

#include <numeric>

#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "map/roads/navconnection.h"
#include "simulation/traffic/roadblockjamcontroller.h"

namespace corvantis {

void WayTrafficDebug::InitializeSingleton() {
  GameManager::instance->roadblockJamController->CongestionChanged.Add(this, &WayTrafficDebug::UpdateData);
  UpdateData();
}

void WayTrafficDebug::UpdateData() {
  for (const NavConnection* road : GameManager::instance->roadblockJamController->JammedRoads())
    histories_[{road->id, road->isReverse}].road = road;
  for (auto& [way, history] : histories_) {
    history.sums.push_back(std::accumulate(history.road->congestion.begin(), history.road->congestion.end(), 0.f));
    if (history.sums.size() > HISTORY_LIMIT) history.sums.pop_front();
  }
}

std::string WayTrafficDebug::Report() const {
  std::string report = engine::Format("{0} roads were jammed", histories_.size());
  for (const auto& [way, history] : histories_) {
    report += engine::Format("\n{0} {1} {2}:", way.first, way.second ? "reverse" : "forward", history.road->name);
    for (const float cars : history.sums) report += engine::Format(" {0:0}", cars);
  }
  return report;
}

}  // namespace corvantis
