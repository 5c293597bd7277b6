#pragma once
#include <optional>

#include "city/poi/station.h"
#include "core/update/updatable.h"

namespace corvantis {

class POI;

// A station that a unit sets up where it stands. It joins the city's places once it is ready.
class POIDeployed final : public Updatable {
 public:
  static constexpr float TOTAL_TIME = 20;  // game seconds

  // `store` is the city's.
  void Set(POI& store, PoiType type);
  // The station goes, ready or not, and this object too.
  void PackUp();

  PoiType Type() const { return type_; }
  bool IsReady() const { return station_.has_value(); }
  float Progress() const { return 1 - deployTime_ / TOTAL_TIME; }

 private:
  void CustomUpdate() override;
  UpdateCategory GetUpdateCategory() const override { return UpdateCategory::MAP_UNITS; }

  POI* store_ = nullptr;
  PoiType type_ = PoiType::NONE;
  float deployTime_ = TOTAL_TIME;
  std::optional<Station> station_;
};

}  // namespace corvantis
