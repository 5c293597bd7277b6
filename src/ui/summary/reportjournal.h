// Notes when the lines of the scenes' reports were written, which the rules don't care about.
#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/clock.h"
#include "engine/base/event.h"

namespace corvantis {

class GameManager;
class IncidentScene;

class ReportJournal : public engine::Subscriber {
 public:
  struct Line {
    std::string time, text;  // no time for the overview, which is no line of the report
  };

  // It forgets a duty when the management begins.
  void Follow(GameManager& game);
  // Every line, in the scene's own order.
  std::vector<Line> ReportOf(const IncidentScene& scene) const;

 private:
  struct Notes {
    std::shared_ptr<IncidentScene> scene;
    std::map<std::string, engine::DateTime> written;  // each line
  };
  void Watch(const std::shared_ptr<IncidentScene>& scene);
  void Note(const IncidentScene& scene);

  std::map<const IncidentScene*, Notes> notes_;
  // Lines that are written later get this time: when the last squads deliver their passengers, the clock shows the next
  // duty already.
  std::optional<engine::DateTime> dutyEnd_;
};

}  // namespace corvantis
