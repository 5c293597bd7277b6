#include "ui/summary/reportjournal.h"

#include <algorithm>

#include "calendar/dutydateutil.h"
#include "calls/conversation.h"
#include "duty/gamemanager.h"
#include "engine/text/words.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/elements/incidentwork.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/incident.h"
#include "incidents/map/scene.h"
#include "incidents/solvetype.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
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

// From the caller, so that nobody has to find it out.
bool WasHeard(const IncidentScene& scene, const std::string& line) {
  const auto incident = scene.incident.lock();
  const auto isLine = [&](const auto& report) {
    const std::string key = engine::Format("incident.{0}.aar.{1}", incident->type->id, report.id);
    return line.find(incident->TextOf(key)) != line.npos;
  };
  return incident && std::ranges::any_of(incident->type->aar.items, isLine);
}

template <class... Items>
bool Holds(const IncidentScene& scene) {
  const auto isThere = [](const auto& item) { return item->isActive || item->done; };
  return (std::ranges::any_of(scene.ItemsOf<Items>(), isThere) || ...);
}

// What a call's line tells of is mostly about the patients, or else the fire.
bool WasSeenByExperts(const IncidentScene& scene) {
  const auto& squads = scene.allSquadsWhichVisitedOnSite;
  if (Holds<IncidentInjured>(scene)) return std::ranges::count(squads, ObjectType::MEDICAL, &Squad::Type);
  if (Holds<IncidentFireWork, IncidentTechWork>(scene))
    return std::ranges::count(squads, ObjectType::FIRE, &Squad::Type);
  return !squads.empty();
}

}  // namespace

void ReportJournal::Follow(GameManager& game) {
  game.DutyEnding.Add(this, [this] { dutyEnd_ = ShiftTime::Now(); });
  game.ManagementStarted.Add(this, [this](int) { notes_.clear(), dutyEnd_.reset(); });
  game.SceneAdded.Add(this, [this](Scene& scene) {
    Watch(scene.incidentScene);
    if (scene.onsite) scene.onsite->VehicleEnterOnSite.Add(this, [this, &data = *scene.incidentScene] { Note(data); });
  });
  game.IncidentAdded.Add(this, [this](Incident& incident) {
    for (const auto& scene : incident.incidentInstance->scenes) Watch(scene);
  });
}

void ReportJournal::Watch(const std::shared_ptr<IncidentScene>& scene) {
  if (!notes_.try_emplace(scene.get(), Notes{scene, {}}).second) return;
  scene->OnAar.Add(this, [this, &watched = *scene](const std::string&) { Note(watched); });
  scene->OnAarRepeated.Add(this, [this, &watched = *scene](const std::string& line) { NoteAgain(watched, line); });
  scene->onSceneEnd.Add(this, [this, &watched = *scene](SolveType, bool) { Note(watched); });
  Note(*scene);
}

void ReportJournal::Note(const IncidentScene& scene) {
  const auto notes = notes_.find(&scene);
  if (notes == notes_.end()) return;
  auto& lines = notes->second.lines;
  Reveal(scene, lines);
  const bool isSeen = scene.HasEnded() || !scene.isSolvable || !scene.allSquadsWhichVisitedOnSite.empty();
  for (const std::string& line : scene.aarMessages)
    if (!std::ranges::count(lines, line, &NotedLine::text))
      lines.push_back({line, Now(), LinesSaid(scene), !isSeen && IsFinding(line) && !WasHeard(scene, line)});
}

// A squad comes twice, or two fires of one name are put out.
void ReportJournal::NoteAgain(const IncidentScene& scene, const std::string& line) {
  Note(scene);
  if (const auto notes = notes_.find(&scene); notes != notes_.end() && !IsFinding(line))
    notes->second.lines.push_back({line, Now(), LinesSaid(scene), false});
}

// A call's script may write down how it ends while the caller is still talking.
void ReportJournal::Reveal(const IncidentScene& scene, std::vector<NotedLine>& lines) const {
  const bool isSeen = WasSeenByExperts(scene);
  if (!isSeen && !scene.HasEnded() && scene.isSolvable) return;
  // Where nobody ever came, no more is known than what explained the call as it ended.
  const auto isKnown = [&](const NotedLine& line) {
    return isSeen || scene.solveType == SolveType::SOLVED || (line.said > 0 && line.said == LinesSaid(scene));
  };
  const auto isOld = [&](const NotedLine& line) { return !line.isUnseen || !isKnown(line); };
  for (NotedLine& line : std::ranges::stable_partition(lines, isOld)) line.time = Now(), line.isUnseen = false;
}

engine::DateTime ReportJournal::Now() const { return dutyEnd_.value_or(ShiftTime::Now()); }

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
