// Notes at what time each line of the scenes' reports was last written; the scenes keep only the texts.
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
    std::string time, text;  // the overview has no time
  };

  // It forgets a duty when the management begins.
  void Follow(GameManager& game);
  // Every line, by its time.
  std::vector<Line> ReportOf(const IncidentScene& scene) const;

 private:
  struct Notes {
    std::shared_ptr<IncidentScene> scene;
    std::vector<std::pair<engine::DateTime, std::string>> lines;
  };
  void Watch(const std::shared_ptr<IncidentScene>& scene);
  void Note(const IncidentScene& scene, const std::string& line);

  std::map<const IncidentScene*, Notes> notes_;
  // Set once the duty ends. Squads deliver their last passengers after that, when the clock shows the next duty
  // already.
  std::optional<engine::DateTime> dutyEnd_;
};

}  // namespace corvantis
