/*
 * The functions that scripts can call, as an object bound to one incident. They are private
 * because scripts reach them through the table that Describe fills, not by C++ calls. The object
 * has no state of its own: what a function changes lies in the incident or in the game around it.
 */
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "city/poi/poitype.h"
#include "content/incidents/scenetype.h"
#include "engine/base/math.h"
#include "engine/base/members.h"

namespace corvantis {

class CallWindow;
class IncidentInstance;
class Location;
class NavConnection;

// What the scripts of an incident may do. Scripts can only call what has a result, so most give 0.
// Those of a call throw where it has not rung.
class IncidentFuncLibrary {
 public:
  static constexpr const char* typeName = "IncidentFuncLibrary";
  static void Describe(engine::Members<IncidentFuncLibrary>& members);

  // Keeps only a reference, so the incident must outlive this object and its copies.
  explicit IncidentFuncLibrary(IncidentInstance& incident) : incident_(incident) {}

  // Whether "Action(name)" does something.
  static bool HasAction(std::string_view name) { return FindAction(name); }

 private:
  using Text = const std::string&;

  int SpawnScene(Text sceneId);
  int SpawnSceneAtPosition(Text sceneId, std::shared_ptr<Location> location);
  int SolveScene(Text sceneId);
  int SolveSceneSearchNotActivateSearchSceneId(Text sceneId);
  int FailScene(Text sceneId);
  int ResolveRemainingSearches();
  int ChangeSearchWorkAmount(Text sceneId, float value);
  int StopSceneMovement(Text sceneId);
  int IncreaseSceneMovement(Text sceneId, float value);
  int AddAAR(Text aar, Text sceneId);
  int OpinionEffect(Text statement, Text sceneId);
  bool SetBackgroundElement(Text sceneId, Text element, float value);
  bool SendMailFrom(Text mailId, Text senderId);
  std::shared_ptr<Location> AtPOI(Text poiType);
  // May give null, unlike AtPOI, which puts a placeholder in its place.
  std::shared_ptr<Location> GetPOI(PoiType type);
  std::shared_ptr<NavConnection> GetRoadAtPosition(engine::Vector3 position);
  SceneType GetIncidentType();

  // Of calls; defined in callfunctions.cpp.
  struct NamedAction;
  // Its size and element type are unknown here, so other code has to search it through FindAction.
  static const NamedAction ACTIONS[];
  // Null for an unknown name, which HasAction turns into false.
  static const NamedAction* FindAction(std::string_view name);
  int Action(Text action);
  int DeactivateTimer(Text id);
  int FailDuty(Text reasonKey);
  bool IncreaseCorrectAnswer();
  int PlayBackgroundSound(Text sound);
  int SetBackgroundSound(Text lineId, Text sound);
  CallWindow& Window() const;
  bool IsOnTheLine() const;
  void SetLocation();
  void HangUpWithSetLocation();
  void HangUp();

  IncidentInstance& incident_;
};

}  // namespace corvantis
