#include "ui/summary/reportjournal.h"

#include "calendar/dutydateutil.h"
#include "engine/text/words.h"
#include "game/gamemanager.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "ui/common/shifttime.h"

namespace corvantis {
namespace {

// The time takes the dash's place, and a line that stands out is bold in the summary's own colour.
std::string WithoutDash(const std::string& line) {
  const size_t dash = line.find("- "), end = line.rfind("</b>");
  if (dash == 0) return line.substr(2);
  return dash < end && end != line.npos ? "<b>" + line.substr(dash + 2, end - dash - 2) + "</b>" : line;
}

}  // namespace

void ReportJournal::Follow(GameManager& game) {
  game.DutyEnding.Add(this, [this] { dutyEnd_ = ShiftTime::Now(); });
  game.ManagementStarted.Add(this, [this](int) { notes_.clear(), dutyEnd_.reset(); });
  game.SceneAdded.Add(this, [this](Scene& scene) { Watch(scene.incidentScene); });
  game.IncidentAdded.Add(this, [this](Incident& incident) {
    for (const auto& scene : incident.incidentInstance->scenes) Watch(scene);
  });
}

void ReportJournal::Watch(const std::shared_ptr<IncidentScene>& scene) {
  if (!notes_.try_emplace(scene.get(), Notes{scene, {}}).second) return;
  scene->OnAar.Add(this, [this, &watched = *scene](const std::string&) { Note(watched); });
  Note(*scene);
}

void ReportJournal::Note(const IncidentScene& scene) {
  const auto notes = notes_.find(&scene);
  if (notes == notes_.end()) return;
  for (const std::string& line : scene.aarMessages)
    notes->second.written.try_emplace(line, dutyEnd_.value_or(ShiftTime::Now()));
}

std::vector<ReportJournal::Line> ReportJournal::ReportOf(const IncidentScene& scene) const {
  std::vector<Line> report;
  if (const std::string overview = scene.GenerateAAROverview(); !overview.empty())
    report.push_back({"", std::string(engine::Trimmed(overview))});
  const auto notes = notes_.find(&scene);
  if (notes == notes_.end()) return report;
  for (const std::string& line : scene.aarMessages)
    report.push_back({DutyDateUtil::FormatTime(notes->second.written.at(line)), WithoutDash(line)});
  return report;
}

}  // namespace corvantis
