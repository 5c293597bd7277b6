#include "ui/summary/reportjournal.h"

#include <algorithm>

#include "calendar/dutydateutil.h"
#include "calls/conversation.h"
#include "duty/gamemanager.h"
#include "engine/text/words.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "incidents/solvetype.h"
#include "ui/common/shifttime.h"

namespace corvantis {
namespace {

// The incident's own lines stand out from those of the game.
bool IsFinding(const std::string& line) { return !line.starts_with("- "); }

// The time takes the dash's place, and a line that stands out is bold in the summary's own colour.
std::string WithoutDash(const std::string& line) {
  const size_t dash = line.find("- "), end = line.rfind("</b>");
  if (dash == 0) return line.substr(2);
  return dash < end && end != line.npos ? "<b>" + line.substr(dash + 2, end - dash - 2) + "</b>" : line;
}

size_t LinesSaid(const IncidentScene& scene) {
  const auto incident = scene.incident.lock();
  return incident && incident->conversation ? incident->conversation->transcript.size() : 0;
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
  scene->onSceneEnd.Add(this, [this, &watched = *scene](SolveType, bool) { Note(watched); });
  Note(*scene);
}

void ReportJournal::Note(const IncidentScene& scene) {
  const auto notes = notes_.find(&scene);
  if (notes == notes_.end()) return;
  auto& lines = notes->second.lines;
  const engine::DateTime now = dutyEnd_.value_or(ShiftTime::Now());
  const bool isSeen = scene.HasEnded() || !scene.isSolvable || !scene.allSquadsWhichVisitedOnSite.empty();
  for (const std::string& line : scene.aarMessages)
    if (!std::ranges::count(lines, line, &NotedLine::text))
      lines.push_back({line, now, LinesSaid(scene), !isSeen && IsFinding(line)});
  if (!isSeen) return;
  // A call's script may write down how it ends while the caller is still talking.
  const auto isOld = [&](const NotedLine& line) { return !line.isUnseen || !IsKnown(scene, line); };
  for (NotedLine& line : std::ranges::stable_partition(lines, isOld)) line.time = now, line.isUnseen = false;
}

// Where nobody ever came, no more is known than what explained the call as it ended.
bool ReportJournal::IsKnown(const IncidentScene& scene, const NotedLine& line) {
  if (scene.solveType == SolveType::SOLVED || !scene.allSquadsWhichVisitedOnSite.empty()) return true;
  return line.said > 0 && line.said == LinesSaid(scene);
}

std::vector<ReportJournal::Line> ReportJournal::ReportOf(const IncidentScene& scene) const {
  std::vector<Line> report;
  if (const std::string overview = scene.GenerateAAROverview(); !overview.empty())
    report.push_back({"", std::string(engine::Trimmed(overview))});
  if (const auto notes = notes_.find(&scene); notes != notes_.end())
    for (const NotedLine& line : notes->second.lines)
      if (!line.isUnseen) report.push_back({DutyDateUtil::FormatTime(line.time), WithoutDash(line.text)});
  return report;
}

}  // namespace corvantis
