#include "level/stats/achievementsgranter.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/equipmenttype.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "config/playerconfig.h"
#include "core/geo/coordinates.h"
#include "core/text/lxmanager.h"
#include "engine/text/words.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/playthrough.h"
#include "level/stats/statistics.h"
#include "map/records/districtsdata.h"
#include "services/achievements/achievementsmanager.h"
#include "staff/squad.h"
#include "staff/teammember.h"

namespace corvantis {
namespace {

using AchievementsConfig::Named;
using std::ranges::all_of;
using std::ranges::any_of;
using std::ranges::count;
using std::ranges::count_if;

// The least that earns the achievement.
constexpr size_t LEAD_DISPATCHERS = 5, EMMERIT_SQUADS = 30, TACTICAL_ITEMS = 4;
constexpr int MERITORIUS_DUTIES = 30, VALOR_DUTIES = 3, VALOR_OPINION = -2, TACTICAL_SQUADS = 3, HEROISM_KILLS = 3;
// The most.
constexpr double LOCAL_KILOMETRES = 50;
constexpr float HEART_HIT_POINTS = 50;

void Unlock(const AchievementID& achievement) {
  if (AchievementsManager::instance) AchievementsManager::instance->Platform().Unlock(achievement);
}

void IncrementBy(const AchievementID& achievement, int value) {
  if (AchievementsManager::instance) AchievementsManager::instance->Platform().IncrementBy(achievement, value);
}

std::shared_ptr<EquipmentType> WeaponType(const std::string& id) {
  return id.empty() ? nullptr : GameContent::instance().GetEquipmentTypeById(id);
}

bool IsArmedMember(const std::shared_ptr<TeamMember>& member) {
  const auto weapon = WeaponType(member->weapon);
  return weapon && (weapon->range > EquipmentType::MELEE_RANGE || weapon->isDangers);
}

bool IsArmedPolice(const Squad* squad) {
  return squad->Type() == ObjectType::POLICE && AchievementsGranter::IsArmed(*squad);
}

bool HasMaxRank(const std::shared_ptr<TeamMember>& member) {
  return member->Rank() == Config::instance().devConfig.game->maxRank;
}

bool IsBadlyHurt(const std::shared_ptr<TeamMember>& member) { return member->hp > 0 && member->hp <= HEART_HIT_POINTS; }

bool IsValorGrantable(const std::shared_ptr<Statistics>& duty) {
  return duty->civiliansDeathCount == 0 &&
         all_of(duty->incidentsStats, [](const IncidentStats& entry) { return entry.opinion >= VALOR_OPINION; });
}

bool IsFilledIn(const AchievementsGranter::CallReport& report) {
  const bool hasTitle =
      !engine::IsBlank(report.title) && !LXManager::Get("text.descriptions.UnnamedCall").starts_with(report.title);
  return hasTitle || !engine::IsBlank(report.description);
}

}  // namespace

void AchievementsGranter::InitializeSingleton() {
  Playthrough& game = *Playthrough::current;
  game.DutyStarted.Add(this, &AchievementsGranter::OnDutyStarted);
  game.ManagementStarted.Add(this, &AchievementsGranter::OnManagementStarted);
  game.DutyEnded.Add(this, &AchievementsGranter::OnDutyEnded);
}

void AchievementsGranter::OnManagementStarted(int dutyNumber) {
  const DistrictsData* city = LevelDataHelper::Level().districtsData.get();
  const PlayerConfig& player = Config::instance().playerConfig;
  if (dutyNumber == 0 && city && DistanceTo({city->lat, city->lon}, {player.lat, player.lon}) <= LOCAL_KILOMETRES)
    Unlock(Named("achiv_local"));
}

void AchievementsGranter::OnDutyStarted() {
  const LevelData& level = LevelDataHelper::Level();
  if (level.dispatchers.size() >= LEAD_DISPATCHERS) Unlock(Named("achiv_lead"));
  if (level.squads.size() >= EMMERIT_SQUADS) Unlock(Named("achiv_emmerit"));
  unreportedCells_ = 0;
  callReportsCounted_.clear();
}

// The duty is counted and its statistics are archived; nobody is healed yet.
void AchievementsGranter::OnDutyEnded() {
  const LevelData& level = LevelDataHelper::Level();
  const Statistics& duty = *level.activeStatistics;
  if (level.dutyNumber >= MERITORIUS_DUTIES) Unlock(Named("achiv_meritorius"));
  if (any_of(level.members, HasMaxRank)) Unlock(Named("achiv_advanced"));
  if (duty.OverallEfficiency() >= 1) Unlock(Named("achiv_community"));
  if (const int patients = duty.GetStatisticInfo().hospitalized.value; patients >= 0)
    IncrementBy(Named("achiv_meds"), patients);
  if (count_if(level.dutiesStatistics, IsValorGrantable) >= VALOR_DUTIES) Unlock(Named("achiv_valor"));
  if (any_of(level.injuredMembers, IsBadlyHurt)) Unlock(Named("achiv_heart"));
}

void AchievementsGranter::GrantAchivIntern() { Unlock(Named("achiv_intern")); }
void AchievementsGranter::GrantAchivField() { Unlock(Named("achiv_field")); }
void AchievementsGranter::GrantAchivHonor() { Unlock(Named("achiv_honor")); }
void AchievementsGranter::GrantAchivLifesaving() { Unlock(Named("achiv_lifesaving")); }
void AchievementsGranter::GrantAchivSmile() { Unlock(Named("achiv_smile")); }

void AchievementsGranter::GrantScenarioAchievement(std::string_view scenarioId) {
  const std::string id(scenarioId);
  if (const AchievementID* achievement = AchievementsConfig::GetById("achiv_" + id))
    Unlock(*achievement);
  else
    engine::Log("no achievement for scenario: " + id);
}

void AchievementsGranter::IncreaseFireCounter() { IncrementBy(Named("achiv_fires"), 1); }

void AchievementsGranter::IncreaseBigFireExtinguishCounter() {
  if (instance) ++instance->unreportedCells_;
}

void AchievementsGranter::CheckHeroism(int killCountStats) {
  if (killCountStats >= HEROISM_KILLS) Unlock(Named("achiv_heroism"));
}

void AchievementsGranter::CheckMemorial(const Squad& squad) {
  const std::vector<DeadMember>& dead = squad.deadMembers;
  if (!squad.injuredMembers.empty() || dead.empty()) return;
  if (count(dead, dead.front().onsiteScene, &DeadMember::onsiteScene) == std::ssize(dead))
    Unlock(Named("achiv_memorial"));
}

void AchievementsGranter::NotifyIncidentResolved(const IncidentOutcome& incident) {
  if (count(incident.categories, "road") > 0) IncrementBy(Named("achiv_driving"), 1);
  if (incident.typeId == "rep_bigfire" && instance && instance->unreportedCells_ > 0)
    IncrementBy(Named("achiv_envmerit"), std::exchange(instance->unreportedCells_, 0));
}

void AchievementsGranter::NotifySuspectResolved(const Suspect& suspect) {
  const auto weapon = WeaponType(suspect.weapon);
  if (!weapon || !weapon->IsGun()) return;
  if (suspect.wasPacifiedAttempt && !suspect.isInjured) Unlock(Named("achiv_bravery"));
  if (suspect.wasFighting) IncrementBy(Named("achiv_virtuti"), 1);
}

void AchievementsGranter::NotifySquadEnterIncident(const Squad& squad, const Onsite& scene) {
  if (!scene.notifiedUnderFire) {
    if (scene.items.size() >= TACTICAL_ITEMS && count_if(scene.squads, IsArmedPolice) >= TACTICAL_SQUADS)
      Unlock(Named("achiv_tactical"));
  } else if (squad.Type() == ObjectType::POLICE && count(scene.items, OnsiteItemType::SUSPECT_FIGHTING) > 0) {
    Unlock(Named("achiv_fast"));
  }
}

void AchievementsGranter::NotifySceneResolved(const SolvedScene& scene) {
  const bool stoppedSomebody = scene.suspectsTransportedToJail > 0 || scene.suspectsInjuredInFight > 0;
  if (scene.teamMembersInjuredInFight > 0 && scene.suspectsEscaped == 0 && stoppedSomebody)
    Unlock(Named("achiv_sacrefice"));
}

void AchievementsGranter::NotifyCallReportSaved(const CallReport& report) {
  if (!instance || instance->callReportsCounted_.contains(report.incidentId)) return;
  if (!report.isCallerScene)
    return engine::LogWarning("Scene " + report.incidentId + "-" + report.sceneId + " was edited and is not caller");
  if (!IsFilledIn(report)) return;
  instance->callReportsCounted_.insert(report.incidentId);
  IncrementBy(Named("achiv_form"), 1);
}

bool AchievementsGranter::IsArmed(const Squad& squad) { return all_of(squad.members, IsArmedMember); }

}  // namespace corvantis
