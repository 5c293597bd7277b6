#pragma once
#include <memory>
#include <string>
#include <vector>

#include "content/incidents/scenetype.h"
#include "engine/base/event.h"
#include "engine/text/format.h"
#include "incidents/live/backgroundactivation.h"
#include "incidents/live/elements/incidentonsiteitem.h"
#include "incidents/solvetype.h"
#include "level/reputationinfo.h"

namespace corvantis {

class IncidentInjured;
class IncidentInstance;
class IncidentTimer;
class IncidentType;
class Location;
class PersonDetails;
class SceneHints;
class Squad;
struct IncidentSceneTemplate;
namespace Mails::Incidents {
struct Source;
}

// One place of a live incident: what is there, how it ended and what is reported of it. It outlives its mark on the
// map.
class IncidentScene final : public IncidentElementBase, public std::enable_shared_from_this<IncidentScene> {
 public:
  static constexpr const char* typeName = "IncidentScene";
  static void Describe(engine::Members<IncidentScene>& members);

  static constexpr int INJURED_DEATH_OPINION_PENALTY = -5;
  static constexpr const char* BIG_FIRE_ID = "bigfire";

  IncidentScene(std::shared_ptr<const IncidentType> definedBy, size_t index);
  // Runs the scripts of the scene and its elements. False where it found no place.
  bool Init(IncidentInstance& owner);

  const std::shared_ptr<const IncidentType> type;  // the incident's, unless this is one of the shared scenes
  const IncidentSceneTemplate& sceneTemplate;
  std::weak_ptr<IncidentInstance> incident;

  // Where and when it appears.
  std::shared_ptr<Location> location;
  std::string locationClusterName;  // scenes of one name share a location
  bool needRestartLocationOnSpawn = false;
  bool isCallerScene = false;      // appears when the caller is located
  bool delayedSpawn = false;       // appears when a script says so
  bool spawnedByCall = false;      // is shown like the caller's
  bool solveIfNotSpawned = false;  // counts as solved if it isn't on the map when the call ends

  // How it behaves on the map.
  float timeToReact = 600;
  bool scripted = false;  // never times out
  bool ignorable = true, isSolvable = true, solvableBySpeedCamera = false;
  float roadBlock = 0;
  bool onMove = false;  // flees
  std::string vehicle;
  float avoidPolice = 0, canStop = 0, maxSpeed = 0;
  float searchArea = 0, searchWork = 0;
  std::string searchSceneId;  // what the search reveals

  // How it is shown.
  std::string name;              // empty for a caller's, which the player names
  std::string callerSceneTitle;  // of a caller's: its name until the player gives one
  std::string presetDescription;
  std::string iconMap;
  SceneType presetSceneType = SceneType::UNKNOWN;
  SceneType finalSceneType = SceneType::UNKNOWN;  // every type it was shown as, combined
  std::shared_ptr<SceneHints> sceneHints;

  // What is there.
  std::vector<std::shared_ptr<IncidentOnsiteItem>> onsiteItems;
  std::vector<std::shared_ptr<IncidentWaypoint>> waypoints;
  std::vector<std::shared_ptr<IncidentTimer>> timers;
  std::string onsiteBackgroundId;
  BackgroundActivation background;
  int dangerousSuspects = 0;  // at the start

  // What became of it.
  SolveType solveType = SolveType::IN_PROGRESS;
  int suspectsInjuredInFight = 0, teamMembersInjuredInFight = 0;
  int injuredHealed = 0, injuredTransportedToHospital = 0, injuredDeathsDuringTransport = 0, injuredDeathsAtOnsite = 0;
  int suspectsBilled = 0, suspectsTransportedToJail = 0, suspectsEscaped = 0;
  std::vector<std::shared_ptr<Squad>> allSquadsWhichVisitedOnSite;
  float burnedMeters = 0;

  int opinionOnIgnore = 0;
  int additionalOpinion = 0;  // unless 0, the scene gives this opinion however it ends
  int maximumOpinionEffect = 0;
  float finalOpinionEffect = 0;
  int OpinionOnSuccess() const { return opinionOnSuccess_; }
  void SetOpinionOnSuccess(int points);
  // Books what the scene earns or costs: on the player's reputation, on its card in the report, and in the incident's
  // sum, by which the statistics judge it. All points of a scene go through here.
  void BookOpinion(float points, ReputationInfo::Reason reason, std::string title);

  template <class Item>
  std::vector<std::shared_ptr<Item>> ItemsOf() const {
    std::vector<std::shared_ptr<Item>> found;
    for (const auto& item : onsiteItems)
      if (auto one = std::dynamic_pointer_cast<Item>(item)) found.push_back(std::move(one));
    return found;
  }
  // For those who come from another scene, or go to one.
  void AddItem(std::shared_ptr<IncidentOnsiteItem> item);
  void RemoveItem(const IncidentOnsiteItem& item);

  // The player's own report of a caller who isn't located yet; an empty title changes nothing.
  void SetReport(SceneType needs, const std::string& title, std::string description);

  bool IsBigFire() const { return id == BIG_FIRE_ID; }  // a part of the city fire
  bool HasLocation() const;
  bool HasEnded() const { return solveType != SolveType::IN_PROGRESS; }
  const std::string& GetIncidentId() const;
  // "incident.<type>.<scene>", with which the keys of its items begin.
  std::string GetLocKeyPart() const;
  std::string GetLocSceneName() const;
  std::string NameOf(std::string_view itemId) const;

  // The first outcome stands. An immediate end runs through within the call.
  void Solve(bool immediate = false);
  void Ignore(bool immediate = false);
  void TimeOut();
  void Escape();  // it moved, and nobody has stopped it: it times out
  void Miss();    // nobody has picked up the phone: it counts as ignored
  void Burn();
  void Merge();  // of the city fire: another one goes on for it
  engine::Event<SolveType, bool> onSceneEnd;

  void DiedOnsite(const IncidentInjured& injured);
  // For a call that nobody took or followed up.
  void ChargeForIgnoring(int points);
  // Every scene of the incident counts as ignored.
  void CallIgnore();
  bool SolveSearches();
  engine::Event<> onCallIgnore, searchesEnded;

  // Sends the mail that the scene's end may bring. `lastDeadMan` died on site last; null if nobody did.
  void MailsTrigger(const PersonDetails* lastDeadMan) const;
  Mails::Incidents::Source AsMailSource() const;
  bool SendMail(const std::string& mailId) const;
  bool SetBackgroundElement(const std::string& element, float value);

  // The after-action report. A line that is there already moves to the end.
  std::vector<std::string> aarMessages;
  std::string lastAar;
  engine::Event<const std::string&> OnAar;       // with the text of a new line
  engine::Event<const std::string&> AarWritten;  // with the line as it stands there, also each time that it comes again
  void AddAarText(const std::string& text, bool highlight = false);
  // The game's line "text.aar.<key>".
  template <class... Values>
  void AddAarFormat(std::string_view key, const Values&... values) {
    AddAarFormatWith(key, {engine::FormatArgument(values)...});
  }
  // The incident's own line "incident.<type>.aar.<id>".
  void AddAarReport(std::string_view reportId);
  std::string GenerateAAR() const;
  std::string GenerateAAROverview() const;  // a summary above its lines, if the settings ask for one

 private:
  std::string TextOf(const std::string& key) const;
  void AddAarFormatWith(std::string_view key, std::initializer_list<engine::FormatArgument> values);
  void End(SolveType outcome, bool immediate);
  void CreateElements(IncidentInstance& owner);
  void FindLocation(IncidentInstance& owner);
  void NameCallerScene();

  int opinionOnSuccess_ = 0;
};

}  // namespace corvantis
