// The small events that bring a duty its scripted calls and incidents.
#pragma once
#include "scenarios/events/scenarioevent.h"

namespace corvantis {

class District;

// A story module's calls of the day, one after the other. One without a time waits for its turn in the schedule.
class ConstructedDutyEventCalls final : public ScenarioEvent {
 public:
  explicit ConstructedDutyEventCalls(const std::vector<DutyObjectSpecification>& calls);
};

// Its incidents of the day, each some time after the one before. Those without a time are spread over the duty.
class ConstructedDutyEventIncidents final : public ScenarioEvent {
 public:
  explicit ConstructedDutyEventIncidents(const std::vector<DutyObjectSpecification>& incidents);
};

// Fills the duty up with random calls, to the level's limit.
class AnyCallGenerator final : public ScenarioEvent {
 public:
  AnyCallGenerator() : ScenarioEvent("event_any_calls_generator") {}
  void StartEvent() override;
};

class TutorialCallEvent final : public ScenarioEvent {
 public:
  TutorialCallEvent() : ScenarioEvent("event_tutorial_call") {}
  void StartEvent() override;
};

// For the whole duty and city; its parameters' values are the tags.
class ChangePopularityEvent final : public ScenarioEvent {
 public:
  ChangePopularityEvent() : ScenarioEvent("event_popularity_change") {}
  void InitParams(const std::vector<EventParam>& tags) override;
  int GetCallCount() const override { return 1; }  // such a duty has one call less
};

class EarthquakeEvent final : public ScenarioEvent {
 public:
  EarthquakeEvent() : ScenarioEvent("event_earthquake") {}
  bool CheckPrerequisites() override;
  void StartEvent() override;
};

// Its first parameter's value names the event whose incidents come; one comes for every x career points of the city.
// Further ones named "least" and "most" limit them to their x, for a story that is played on cities of all sizes.
class SpawnIncidentsOnEventStart : public ScenarioEvent {
 public:
  explicit SpawnIncidentsOnEventStart(std::string id = "event_spawn_incident_on_start")
      : ScenarioEvent(std::move(id)) {}
  void InitParams(const std::vector<EventParam>& parameters) override;
  void StartEvent() override;

 protected:
  std::shared_ptr<District> district_;  // none: anywhere in the city
};

// The same in a district that the grid has switched off, another one each duty. It has said so before, so nobody calls.
class PowerCutEvent final : public SpawnIncidentsOnEventStart {
 public:
  PowerCutEvent() : SpawnIncidentsOnEventStart("event_powercut") {}
  void InitParams(const std::vector<EventParam>& parameters) override;
  void StartEvent() override { InitParams({{.name = {}, .value = "event_blackout_2", .x = 3}}); }

 private:
  void OnStopScenario() override;
};

// The campaign's first chapter: two calls, between those that "call_pre" and "call_post" name.
class Story1Event final : public ScenarioEvent {
 public:
  Story1Event() : ScenarioEvent("campaign_story1") {}
  void InitParams(const std::vector<EventParam>& parameters) override;
  int GetCallCount() const override { return 2; }

 private:
  void EnqueueCalls(const std::vector<EventParam>& parameters, std::string_view name, float step);
};

}  // namespace corvantis
