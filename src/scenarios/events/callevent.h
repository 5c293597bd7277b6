// An event around one call: it plans what the caller will say, chooses the place, and makes the call's scene fit both.
// Where the player answers no calls, that scene appears like any other incident.
#pragma once
#include "scenarios/events/scenarioevent.h"

namespace corvantis {

class Conversation;
class IncidentScene;
class Location;
class Scene;

class CallEvent : public ScenarioEvent {
 public:
  void FindPositions() override { location = FindLocation(); }
  bool CheckPrerequisites() override;
  // The first of these fire cells that lies on the map is the place.
  void InitParams(const std::vector<EventParam>& cells) override;
  void StartEvent() override;
  int GetCallCount() const override { return 1; }

 protected:
  struct Call {
    std::string id;
    bool useScheduling = false;
    float delay = 0;  // game seconds
    std::string firstElementId = "1";
    bool waitForEnd = false;  // the queue goes on only after it
  };
  CallEvent(std::string eventId, Call call, std::vector<EventParam> answers = {});

  // Plans the story module's answer to the question, or else one of these.
  const std::string& Plan(const std::string& question, std::vector<std::string> outcomes);
  const std::string& Planned(const std::string& question) const { return planedAnswered.at(question); }

  // Null where the city has no such place. By default any road.
  virtual std::shared_ptr<Location> FindLocation();
  // For a call with several scenes, of which one is to be the caller's.
  virtual std::string CallerSceneId() const { return {}; }
  // Its turn has come: what depends on the hour is planned now.
  virtual void CallStarts() {}
  // Before the call rings, so that what is said in it can still change the scene.
  virtual void PrepareScene(IncidentScene&) {}
  // Also where the caller is located only after the event was stopped. Start routines on the scene: they end with it.
  virtual void SceneAppeared(Scene&) {}
  // Where the player answers no calls.
  virtual void EnqueueIncidentWithoutCall();

  Call call;
  const std::vector<EventParam> answers;  // the story module's
  std::shared_ptr<Location> location;
  IncidentSlot callIncident;  // fills when the scene appears

 private:
  void EnqueueCall();
  void PrepareCall(Conversation& conversation);
  void CallerLocated(const Conversation& conversation);
};

}  // namespace corvantis
