// The cameras, drones and stations of the player: they are bought, placed, moved and sold between duties.
//   if (facilities.Buy(FacilityLabelTemplate::Of(PoiType::HOSPITAL))) facilities.PlaceAt(place);
#pragma once
#include <memory>
#include <vector>

#include "core/update/scenesingleton.h"
#include "engine/base/math.h"

namespace corvantis {

class FacilityInstance;
class FacilityObject;
struct FacilityLabelTemplate;
struct Station;

class FacilitiesManager final : public SceneSingleton<FacilitiesManager> {
 public:
  FacilitiesManager();
  ~FacilitiesManager() override;

  // The oldest first.
  const std::vector<std::unique_ptr<FacilityObject>>& Objects() const { return objects_; }
  engine::Event<FacilityObject&> Added, Removed;
  engine::Event<> Moved;  // whoever moves one raises it in the end
  // Of all whose range touches the square together.
  float SearchEfficiencyOver(engine::Vector3 centre, float halfSize) const;

  // False without the money and during a duty.
  bool Buy(const FacilityLabelTemplate& offer);
  // What is paid for and waits for its place; null mostly.
  const FacilityLabelTemplate* Placing() const { return placing_; }
  engine::Event<> PlacingChanged;
  engine::Event<bool> MapNeeded;  // to place it: the panel makes room, and comes back afterwards
  // False where it can't stand: it goes on waiting.
  bool PlaceAt(engine::Vector3 place);
  // Pays the whole price back. Saving does it too, so that no save holds a price without its facility.
  void CancelPlacing();
  void Refund();  // the same, but the panel stays away

  // Drones anywhere, cameras on land, stations on land by a road of a district.
  static bool CanStand(const FacilityLabelTemplate& kind, engine::Vector3 place);
  static bool MayChange();  // between duties

  // For half the price.
  void Sell(FacilityObject& facility);
  void Sell(Station station);

 private:
  void InitializeSingleton() override;
  void Update() override;
  void SpawnFacilityObj(const std::shared_ptr<FacilityInstance>& record);
  void BuildObject(const FacilityLabelTemplate& kind, engine::Vector3 place);
  void SetPlacing(const FacilityLabelTemplate* offer);

  std::vector<std::unique_ptr<FacilityObject>> objects_;
  const FacilityLabelTemplate* placing_ = nullptr;
};

}  // namespace corvantis
