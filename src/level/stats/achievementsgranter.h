// The rules by which achievements are earned. It hears of duties from the Playthrough; of all else it is told. Without
// an AchievementsManager nothing is granted.
#pragma once
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "core/update/scenesingleton.h"

namespace corvantis {

class Squad;
struct IncidentOutcome;
enum class OnsiteItemType;

class AchievementsGranter final : public SceneSingleton<AchievementsGranter> {
 public:
  // What the rules read of the objects of a duty.
  struct Suspect {
    std::string weapon;  // an equipment type, if any
    bool wasPacifiedAttempt = false, wasFighting = false, isInjured = false;
  };
  struct Onsite {
    bool notifiedUnderFire = false;
    std::vector<OnsiteItemType> items;
    std::vector<const Squad*> squads;  // of the units at the scene
  };
  struct SolvedScene {
    int teamMembersInjuredInFight = 0;
    int suspectsEscaped = 0, suspectsTransportedToJail = 0, suspectsInjuredInFight = 0;
  };
  struct CallReport {
    std::string incidentId, sceneId;
    bool isCallerScene = false;
    std::string title, description;
  };

  static void GrantAchivIntern();      // a campaign begins in a second country
  static void GrantAchivField();       // the tutorial's duty is over
  static void GrantAchivHonor();       // the campaign is won
  static void GrantAchivLifesaving();  // a caller got the right advice
  static void GrantAchivSmile();       // by a call's script
  // For the gold medal.
  static void GrantScenarioAchievement(std::string_view scenarioId);

  // A fire at a scene is out, or a technical work done.
  static void IncreaseFireCounter();
  // A cell of the city fire is out; it counts once that fire is resolved.
  static void IncreaseBigFireExtinguishCounter();

  // Told how many a member has killed at this scene, each time that grows.
  static void CheckHeroism(int killCountStats);
  // Told when the squad's unit is removed from the map.
  static void CheckMemorial(const Squad& squad);
  static void NotifyIncidentResolved(const IncidentOutcome& incident);
  static void NotifySuspectResolved(const Suspect& suspect);
  static void NotifySquadEnterIncident(const Squad& squad, const Onsite& scene);
  static void NotifySceneResolved(const SolvedScene& scene);
  static void NotifyCallReportSaved(const CallReport& report);

  // Whether every member is armed.
  static bool IsArmed(const Squad& squad);

 private:
  void InitializeSingleton() override;
  void OnManagementStarted(int dutyNumber);
  void OnDutyStarted();
  void OnDutyEnded();

  // Of this duty.
  int unreportedCells_ = 0;
  std::set<std::string> callReportsCounted_;  // ids of incidents
};

}  // namespace corvantis
