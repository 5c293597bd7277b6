#pragma once
#include <memory>
#include <string>
#include <vector>

#include "content/incidents/scenetype.h"
#include "core/update/updatable.h"
#include "engine/base/math.h"
#include "incidents/solvetype.h"

namespace corvantis {

class District;
class Incident;
class IncidentInstance;
class IncidentScene;
class ISceneInteraction;
class NavConnection;
class OnsiteScene;
class Search;
class Unit;
enum class ObjectType;

// What the player wants to see of a scene that was clicked: a list moves the camera, the mark on the map doesn't
// while it stays in sight.
struct SceneClick {
  bool showInfoPanel = false;
  bool centerCamera = true;
};

// A scene on the map: it counts down the time to react, and carries out the end that its data announces.
// Who spawns one makes an object below the incident's, at the scene's place, and then:
//   scene.Init(data, onsite);  incident.AddScene(scene);
class Scene final : public Updatable {
 public:
  static constexpr const char* typeName = "Scene";
  static void Describe(engine::Members<Scene>& members);

  static constexpr float HIDE_DURATION = 1.6f;  // real seconds from its end to its removal, while its points show

  // It takes the data's time to react.
  void Init(std::shared_ptr<IncidentScene> data, OnsiteScene* stage);

  std::shared_ptr<IncidentScene> incidentScene;
  std::shared_ptr<IncidentInstance> incidentInstance;
  engine::Ref<Incident> incident;
  engine::Ref<OnsiteScene> onsite;
  engine::Ref<Search> search;                           // where somebody is searched for around it
  std::shared_ptr<ISceneInteraction> sceneInteraction;  // what happens when units are sent; from SceneAdded on

  engine::Vector3 Position() const;
  const std::string& GetIncidentId() const;
  // That of its location, where it is registered; none for a scripted scene.
  std::shared_ptr<District> MyDistrict() const { return myDistrict_.lock(); }

  // The countdown, in game seconds.
  float timeToReact = 0;
  bool stopDecreasingTimeToReact = false;  // held by a script or a chase
  bool isFleeing = false;                  // escapes when the time is up
  bool playerReacted = false;              // a squad has been here
  bool neverTimesOut = false;              // and one of those could do something
  bool spoted = false;                     // units that come across it no longer report it
  bool isNew = true;                       // until the player looks at it, or a unit sets out for it
  void LookedAt();
  bool IsCountingDown() const;
  // Falls from 1 to 0 in the last stretch, in which the player is warned; above 1 before that.
  float WarningShare() const;
  void RestoreTimeToReact();
  void PlayerReacted(bool canHelp = true);
  engine::Event<Scene&> OnPlayerReacted;

  // Cameras hold the countdown while they see it.
  void AddCamera(engine::Subscriber& camera);
  void RemoveCamera(engine::Subscriber& camera);
  bool IsWatched() const;
  engine::Event<Scene&> OnInCameraRangeChange;

  // Kept by those who give the orders.
  std::vector<engine::Ref<Unit>> unitsOnWay;
  engine::Event<ObjectType> unitsOnWayChanged;

  // What it is shown as. Its data holds its name and description.
  SceneType sceneType = SceneType::UNKNOWN;
  std::string ShowedTitle() const;
  // For reports, which also name a caller's scene that the player left unnamed.
  std::string ReportTitle() const;
  // As the incidents list names one place among several: a caller's by its own name, whatever the player calls it.
  std::string PlaceTitle() const;
  // `sceneType`, but without MEDICAL as long as nobody has seen the injured.
  SceneType SceneTypeView() const { return sceneTypeView_; }
  bool IsKnownFromCallOnly() const;  // no squad has seen it yet
  // To be called when the needs of the stage have changed. UpdateSceneType updates the view too.
  void UpdateSceneType();
  void UpdateSceneTypeView();
  // The player's own report of a call; an empty title changes nothing.
  void SetReport(SceneType type, const std::string& newTitle, std::string newDescription);
  void UpdateSceneIcon();
  engine::Event<Scene&> sceneUpdateSceneIcon;  // its type, hints or title have changed

  // The player's attention. The game manager tells of clicks on any scene.
  void OnClick(SceneClick click = {});
  bool IsSelected() const { return isSelected_; }
  void SetActivitySelection(bool active);
  engine::Event<bool> SelectionChanged;
  engine::Event<> InteractionTriggered;  // units were sent or turned back, or one has passed by

  // For scripts.
  bool Bomb(float maxDamage, float radius, const std::string& bombId);
  bool ActivateOnSiteItemFirstTime(const std::string& itemId);

  // Its end. To end a scene call its data, which keeps the outcome: IncidentScene::Solve, Ignore, TimeOut, Burn.
  bool HasEnded() const { return end_ != End::NOT_YET; }
  int burnedGridsCount = 0, amountOfGridsThatCanBeBurn = 0;  // of a big fire
  float GetOpinionEffectForScene() const;
  engine::Event<SolveType> Ending;  // raised first, while the stage is still at work
  // Leaves the map at once, with no points unless it had ended already.
  void Release();
  engine::Event<float> PointsShown;
  engine::Event<SolveType> OnSceneFinished;

 private:
  friend class Incident;
  void CustomStart(Incident& owner);
  void CustomUpdate() override;
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::MAP_UNITS; }
  void Destroyed() override;

  void SetDistrict(const std::shared_ptr<District>& district);
  SceneType ComputeSceneType() const;
  void SceneEnd(SolveType outcome, bool immediate);
  void AwardPoints();
  void AnnounceEnd();
  engine::Routine HideAndFinish();
  void FinishScene();

  std::weak_ptr<District> myDistrict_;
  std::vector<engine::Ref<engine::Subscriber>> watchedBy_;
  SceneType sceneTypeView_ = SceneType::UNKNOWN;
  bool isSelected_ = false;
  enum class End { NOT_YET, BEGUN, ANNOUNCED, COMPLETE } end_ = End::NOT_YET;
};

}  // namespace corvantis
