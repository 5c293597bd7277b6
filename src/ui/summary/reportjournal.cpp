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
  scene->AarWritten.Add(this, [this, &watched = *scene](const std::string& line) { Note(watched, line); });
  for (const std::string& line : scene->aarMessages) Note(*scene, line);
}

void ReportJournal::Note(const IncidentScene& scene, const std::string& line) {
  const auto notes = notes_.find(&scene);
  if (notes == notes_.end()) return;
  auto& lines = notes->second.lines;
  std::erase_if(lines, [&](const auto& earlier) { return earlier.second == line; });
  lines.emplace_back(dutyEnd_.value_or(ShiftTime::Now()), line);
}

std::vector<ReportJournal::Line> ReportJournal::ReportOf(const IncidentScene& scene) const {
  std::vector<Line> report;
  if (const std::string overview = scene.GenerateAAROverview(); !overview.empty())
    report.push_back({"", std::string(engine::Trimmed(overview))});
  const auto notes = notes_.find(&scene);
  if (notes == notes_.end()) return report;
  for (const auto& [time, line] : notes->second.lines)
    report.push_back({DutyDateUtil::FormatTime(time), WithoutDash(line)});
  return report;
}

}  // namespace corvantis
