#pragma once
#include <memory>
#include <string>
#include <vector>

namespace corvantis {

class DutyConditions;
struct DutyObjectSpecification;

// What a story module has started in a duty.
class RunningEvent {
 public:
  explicit RunningEvent(std::string eventId) : eventId(std::move(eventId)) {}
  virtual ~RunningEvent() = default;

  // With all that its actions are still doing.
  virtual void StopScenarioEvent() = 0;
  // The calls that it brings into the duty.
  virtual int GetCallCount() const = 0;

  const std::string eventId;
};

// Makes happen what the stories ask for, and tells them how it went.
class StoryDirector {
 public:
  using Entries = std::vector<DutyObjectSpecification>;
  virtual ~StoryDirector() = default;

  // Whether the city has what the entry needs.
  virtual bool CanSpawnIncident(const DutyObjectSpecification& entry) const = 0;
  virtual bool CanSpawnCall(const DutyObjectSpecification& entry) const = 0;
  virtual bool CanStartEvent(const DutyObjectSpecification& entry) const = 0;
  // Whether the incident's own tags allow it at any hour of the duty.
  virtual bool Suits(const DutyObjectSpecification& incident, const DutyConditions& duty) const = 0;

  // Null where the city can't have it.
  virtual std::shared_ptr<RunningEvent> StartEvent(const DutyObjectSpecification& entry) = 0;
  virtual std::shared_ptr<RunningEvent> StartCalls(const Entries& calls) = 0;
  virtual std::shared_ptr<RunningEvent> StartIncidents(const Entries& incidents) = 0;

  // Of a call in this duty; 0 where it didn't come.
  virtual int CorrectAnswersIn(const std::string& callId) const = 0;
  virtual bool IsPresidentDead() const = 0;
  virtual bool AreRunAwaysSolved() const = 0;

  virtual void HideManagement() = 0;
  virtual void SkipManagement() = 0;
  virtual void OpenCampaign() = 0;  // with a film over its first duty
  virtual void ShowCredits() = 0;   // the game is left
};

}  // namespace corvantis
