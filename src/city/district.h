#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "city/districtshape.h"
#include "city/poi/poitype.h"
#include "core/update/gameevent.h"
#include "engine/base/event.h"
#include "map/records/countryincidents.h"

namespace corvantis {

class AreaPOI;
class Dispatcher;
class DistrictBounds;
class Location;
struct MapOccupants;
class NavConnection;
class Scene;
class Unit;

// One district of the playable city: its places, and who and what is in it.
class District : public engine::Subscriber, public std::enable_shared_from_this<District> {
 public:
  District(std::shared_ptr<DistrictBounds> bounds, DistrictShape shape, std::unique_ptr<AreaPOI> poi);
  ~District() override;

  const std::shared_ptr<DistrictBounds> bounds;
  const DistrictShape shape;
  const std::unique_ptr<AreaPOI> poi;

  int64_t Id() const;
  const std::string& DistrictName() const;
  const std::string& CountryIso() const;
  int CareerPoints() const;
  // A mod's take the place of its own.
  const std::vector<IncidentPopularityOverride>& Popularities() const;

  // Whether the city came with such places here; the store tells what there is now.
  bool HasExistingPoi(PoiType type) const;
  bool HasPoiOfTypes(std::span<const PoiType> types) const;
  // Never null, but `unknown` where the district has nothing of the kind.
  std::shared_ptr<Location> GetPoiOfType(PoiType type);
  std::shared_ptr<Location> GetPoiOfTypeWithDistanceFromPosition(PoiType type, engine::Vector3 from, float distance);
  std::shared_ptr<Location> GetPoiOfTypeAwayFromUnitsAndIncydents(PoiType type, const MapOccupants& occupants,
                                                                  float minDistance);
  std::shared_ptr<Location> GetNextStation(PoiType type);
  // `choice` is the level's: it is kept where it still names a school, and drawn otherwise.
  void AddDaughterSchoolPoi(std::optional<int>& choice);

  // All its roads, in both directions.
  const std::vector<std::shared_ptr<NavConnection>>& NavConnections() const { return navConnections_; }
  void AssignNavConnectionToPoi(std::vector<std::shared_ptr<NavConnection>> navConnections);

  const std::vector<Scene*>& Scenes() const { return scenes_; }
  int SceneCount() const { return static_cast<int>(scenes_.size()); }
  void RegisterScene(Scene& scene);
  void UnregisterScene(Scene& scene);

  const std::vector<Unit*>& Units() const { return units_; }
  // For Unit::MoveToDistrict.
  void RegisterUnit(Unit& unit);
  void UnregisterUnit(Unit& unit);

  // Who was hired to work it; null where it is the player's.
  std::shared_ptr<Dispatcher> GetDispatcher() const { return dispatcher_.lock(); }
  void AssignDispatcher(const std::shared_ptr<Dispatcher>& dispatcher);
  void RemoveDispatcher();

  engine::Event<> OnUnitsChanged, OnDistrictDataInfoNeedUpdate, SetSortingOrderChange;
  engine::Event<int> SceneCountChanged;
  engine::Event<std::shared_ptr<Dispatcher>> DispatcherChanged;
  static inline GameEvent<> DispatcherChangedStatic{"DispatcherChangedStatic"};  // any district got one

 private:
  std::vector<PoiType> existingPois_;
  std::vector<std::shared_ptr<NavConnection>> navConnections_;
  std::vector<Scene*> scenes_;
  std::vector<Unit*> units_;
  std::weak_ptr<Dispatcher> dispatcher_;
};

}  // namespace corvantis
