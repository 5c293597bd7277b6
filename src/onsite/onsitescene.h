#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "core/update/gameevent.h"
#include "core/update/updatable.h"
#include "engine/base/math.h"
#include "onsite/stage/bullets.h"
#include "onsite/stage/onsiteradio.h"
#include "onsite/stage/parking.h"

namespace corvantis {

class IncidentOnsiteItem;
class IncidentPerson;
class IncidentScene;
class OnsiteItemObject;
class Scene;
class Squad;
class SquadObject;
class TeamMemberObject;
class Unit;
struct OnsiteBackground;
enum class ObjectType;
enum class SceneType;

// The stage of a scene: a small flat place, where its items lie, squads park and their members work. It ends the scene
// when nothing is left to do. Every stage has its middle at the origin; x runs to the right and z to the back.
//
// Items, members and vehicles stay children of the stage's object until the stage ends, even when they are over or
// gone. So they may hold plain pointers to each other.
class OnsiteScene final : public Updatable {
 public:
  static constexpr float ONSITE_W = 16, ONSITE_H = 13;

  static OnsiteScene& NewScene(std::shared_ptr<IncidentScene> scene, Scene& sceneMarker);
  OnsiteScene(std::shared_ptr<IncidentScene> scene, Scene& sceneMarker);
  // Called once the scene is on the map. Lets suspects go against whom there is nothing.
  void CheckCitizens();
  void DestroyOnsite();
  // Nobody has come in time: a fire may spread to the city, and the injured who are getting worse die.
  void Abandon();
  // The badly injured die, then it is destroyed.
  void Burn();
  bool HasEnded() const { return ended_; }

  const std::shared_ptr<IncidentScene> incidentScene;
  const engine::Ref<Scene> sceneMarker;
  const int number;  // no other stage has it
  const OnsiteBackground& background;

  // Items.
  std::vector<OnsiteItemObject*> onsiteItems;  // what is to be dealt with, or may be later
  std::vector<OnsiteItemObject*> itemsMade;    // those that are over too
  std::vector<OnsiteItemObject*> waypoints;    // they only mark a place
  std::shared_ptr<IncidentPerson> lastDeadMan;
  // Puts an item on the stage; without a position, where its data says.
  OnsiteItemObject& Make(std::shared_ptr<IncidentOnsiteItem> item, std::optional<engine::Vector3> position = {});
  // Call it after changing an item. At the end of the frame the stage drops what is over, finds what is blocked, and
  // ends the scene if nothing is left.
  void ItemsChanged() { itemsChanged_ = true; }
  // Reports an item as done. Its end script runs at the end of the frame, too, before the stage looks what is left.
  void ItemDone(std::shared_ptr<IncidentOnsiteItem> item);
  void ActivateOnSiteItemFirstTime(const std::string& id);
  void UpdateHint();
  engine::Event<> OnOnsiteStatusUpdated;  // items, their workers or the parked squads have changed

  bool RequiresSearch() const;
  bool RequiresPolice() const;
  bool RequiresMedical() const;
  bool RequiresMedicalView() const;  // as far as the player knows
  bool RequiresFire() const;
  // The services that the scene needs and of which no squad is here.
  SceneType PoliceFireMedicNeed() const;
  bool IsSearchScene() const;  // a search is all that it needs
  bool IsScenario() const;
  bool IsSecured() const;  // nothing is left to do, and a squad stays
  // Whether it could be of use here. An event's scene counts whoever stands there.
  bool HasWorkFor(const Squad& squad) const;

  // Squads.
  using LeaveAction = std::function<void()>;
  std::vector<engine::Ref<Unit>> units;        // from their arrival until they have driven off
  std::vector<SquadObject*> squads;            // from when they have parked
  std::vector<TeamMemberObject*> teamMembers;  // who are out of their vehicles
  std::vector<TeamMemberObject*> membersMade;  // who have ever been
  Parking parking;
  // Null if the unit is here already, or if the stage has ended.
  SquadObject* SquadEnter(std::shared_ptr<Squad> squad, Unit& unit);
  // Null unless it is parked here.
  SquadObject* FindSquad(const Squad& squad) const;
  bool HasSquadOf(ObjectType service) const;
  // Calls its members back and drives off; then the action runs. A newer order replaces one that waits. The position
  // is where on the map it will go, for the line that shows it.
  void SquadLeave(const Squad& squad, LeaveAction leaveAction, std::optional<engine::Vector3> leavePosition = {});
  // Drops the order for which it was about to leave. False if it drives off already.
  bool SquadStay(const Squad& squad);
  // Whether it may be ordered away.
  bool CanInterruptScene(const Squad& squad) const;
  // The last squad stays with the injured.
  bool MustStayWithInjured(const Squad& squad) const;
  // Whether it could drive off this moment.
  bool CanLeaveScene(const Squad& squad);
  // It has lost its last able member.
  void SquadKilled(Squad& squad);
  // Takes it off the stage at once, with those of its members who are out.
  void RemoveSquad(const Squad& squad);
  void ReFindWorkTasks();
  engine::Event<> VehicleEnterOnSite;                          // has parked
  engine::Event<OnsiteScene&, ObjectType> UnitAtOnSiteChange;  // one of that service came or went
  std::vector<SquadObject*> squadsMade;                        // all that ever came, also those still driving in

  // Fights.
  bool onsiteFight = false;
  bool useHeavyWeapons = false;
  bool notifiedUnderFire = false;
  Bullets bullets;
  // Sets and returns onsiteFight.
  bool OnSceneFightCheck();

  OnsiteRadio radio{*this};
  void TellOnRadioSceneTypeChange(SceneType oldType, SceneType newType);

  void ExplodeBomb(float bombDamageMax, float radiusBomb, const std::string& idBomb);
  engine::Event<engine::Vector3, float> BombExploded;                        // where, and how far it reaches
  static inline GameEvent<OnsiteScene&> AnyBombExploded{"AnyBombExploded"};  // for the sound
  // A speed camera fines all who have a bill to pay.
  void GiveTickets();

  // For developers.
  void DealDamageToAllMembersOnSite(int amount);
  void DealDamageToAllSuspectOnSite(int amount);
  void KillAllSuspectOnSite();

 private:
  friend class SquadObject;
  void CustomUpdate() override;
  void LateUpdate() override;
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::ONSITE_SCENE; }

  void MakeItems();
  OnsiteItemObject& Place(std::shared_ptr<IncidentOnsiteItem> item, std::optional<engine::Vector3> position = {});
  void Settle();
  void RunEndScripts();
  void DropFinishedItems();
  void UpdateBlockers();
  void EndScene();
  void ShowItemsInHints();
  SquadObject* FindSquadMade(const Squad& squad) const;
  void NotifyAchievements(const Squad& entering) const;

  std::vector<std::shared_ptr<IncidentOnsiteItem>> itemsDone_;  // whose scripts are yet to run
  bool itemsChanged_ = false, ended_ = false;
};

}  // namespace corvantis
