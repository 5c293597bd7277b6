// A duty in which nothing happens but the event under test:
//   EventGame game;
//   game.StartEvent("event_tornado", {{"size", "size_large"}});
//   const auto call = game.TalkThrough({"where", "size"});
//   game.Solve(*call->callIncident);
//   game.EndDuty();
#pragma once
#include <algorithm>

#include "city/citytilemap.h"
#include "config/incidentsconfig.h"
#include "config/playerconfig.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/locations/gridlocationprovider.h"
#include "scenarios/events/eventfactory.h"
#include "scenarios/events/eventplaces.h"
#include "scenarios/events/scenarioevent.h"
#include "support/callgame.h"
#include "support/sidestories.h"

class EventGame : public CallGame {
 public:
  using Params = std::vector<corvantis::EventParam>;

  // For a game without calls set Level().answerCalls before the event starts.
  explicit EventGame(std::string_view city = "oswego", corvantis::Screens screens = corvantis::Screens::NONE,
                     uint64_t seed = 1)
      : CallGame(city, screens, seed) {
    corvantis::Config::instance().devConfig.incidents->generateIncidents = false;
    corvantis::Config::instance().playerConfig.quickQuotes = true;
    RemoveSideStories(Level());
    for (auto* end : {&Game().DutyTimeElapsed, &Game().DutyEnded}) end->Add(&listener_, [this] { StopEvents(); });
    Game().IncidentAdded.Add(&listener_, [this](corvantis::Incident& added) { appeared.push_back(TypeOf(added)); });
  }

  std::vector<std::string> appeared;  // the types of all incidents of this duty, in their order

  // As a story module does, which also stops it with the duty. It starts a duty where none runs. Null where the event
  // refuses.
  std::shared_ptr<corvantis::ScenarioEvent> StartEvent(const std::string& id, Params answers = {}, Params data = {}) {
    if (!IsOnDuty()) StartDutyWithoutRandomCalls();
    corvantis::DutyObjectSpecification entry;
    entry.id = id;
    entry.parameters = corvantis::EventParams{std::move(data), std::move(answers)};
    const auto event = corvantis::StartScenarioEvent(entry);
    if (event) events_.push_back(event);
    return event;
  }
  // The parameter that names the cell of a point of this map, and one that lies on no shipped map.
  static corvantis::EventParam CellAt(engine::Vector3 point, std::string name = "cell", std::string value = {}) {
    const auto& corner = Game().cityTileMap->grid.topLeft;
    const auto cell = [](auto tile, float offset) {
      return static_cast<float>(tile * corvantis::GridLocationProvider::FIRE_CELLS_PER_TILE) +
             std::floor(offset / corvantis::EventPlaces::CellSize());
    };
    return {std::move(name), std::move(value), cell(corner.tx, point.x), cell(corner.ty, -point.z)};
  }
  static corvantis::EventParam CellOffTheMap(std::string name = "cell") { return {std::move(name), {}, 5, 5}; }

  // Waits for the next call and talks it to its end. Of the answers offered it gives the first that `wanted` lists,
  // else the first that isn't "end".
  std::shared_ptr<corvantis::Conversation> TalkThrough(const std::vector<std::string>& wanted = {}) {
    const auto call = AwaitCall();
    if (Line().IsRinging()) Line().StartConversation();
    RunUntil([&] {
      if (Line().currentConv == call && Line().dialogue->WaitingForAnswer())
        Line().dialogue->ChooseDialogueOption(*call->GetElementByID(Preferred(wanted)));
      return Line().currentConv != call;
    });
    return call;
  }
  std::shared_ptr<corvantis::Conversation> AwaitCall() {
    PlayUntil([] { return Line().currentConv || !IsOnDuty(); });
    if (!Line().currentConv) throw std::runtime_error("no call rang");
    return Line().currentConv;
  }
  static bool WasSaid(corvantis::Conversation& call, const std::string& lineId) {
    const auto line = call.GetElementByID(lineId);
    return line && (line->cameHereFrom || line.get() == call.start);
  }

  // On the map, with a scene. The first gives null where there is none, the second throws when the duty is over.
  static corvantis::Incident* FindIncident(std::string_view typeId) {
    for (corvantis::Incident* incident : Game().incidentList)
      if (TypeOf(*incident) == typeId && incident->HasScenes()) return incident;
    return nullptr;
  }
  corvantis::Incident& AwaitIncident(std::string_view typeId) {
    PlayUntil([&] { return FindIncident(typeId) || !IsOnDuty(); });
    if (!FindIncident(typeId)) throw std::runtime_error(std::string(typeId) + " didn't appear");
    return *FindIncident(typeId);
  }

  // Both go on until it has left the map.
  void Solve(corvantis::Incident& incident) {
    const engine::Ref<corvantis::Incident> ending = &incident;
    incident.AutoSolve(corvantis::ForceFinishType::SOLVE_ALL);
    PlayUntil([&] { return !ending; });
  }
  void Fail(corvantis::Incident& incident) {
    const engine::Ref<corvantis::Incident> ending = &incident;
    incident.AutoTimeout();
    PlayUntil([&] { return !ending; });
  }

  // At once, whatever is going on, and on into the next management.
  void EndDuty() {
    if (IsOnDuty()) Game().EndDuty(false);
    Frames(5);
    Game().StartInManagementDeployment(false);
    Frames(5);
  }

 private:
  static std::string TypeOf(const corvantis::Incident& incident) { return incident.incidentInstance->type->id; }
  static std::string Preferred(const std::vector<std::string>& wanted) {
    const std::vector<std::string> offered = Offered();
    if (const auto found = std::ranges::find_first_of(wanted, offered); found != wanted.end()) return *found;
    return offered.front() == "end" ? offered.back() : offered.front();
  }
  void StartDutyWithoutRandomCalls() {
    appeared.clear();
    Level().anyCallLimit = 0;
    StartDuty();
    Line().schedule.SetUpNextDuty(10);  // or a call that waits for its turn would be due at the very end
  }
  void StopEvents() {
    for (const auto& event : std::exchange(events_, {})) event->StopScenarioEvent();
  }

  std::vector<std::shared_ptr<corvantis::ScenarioEvent>> events_;
  engine::Subscriber listener_;
};
