// What the facilities' shop offers: a camera or a drone, or else a station.
#pragma once
#include <span>
#include <string>

#include "city/facilityinstance.h"
#include "city/poi/poitype.h"

namespace corvantis {

struct FacilityEconomy;

struct FacilityLabelTemplate {
  // In the shop's order.
  static std::span<const FacilityLabelTemplate> All();
  // They throw std::out_of_range for what isn't offered.
  static const FacilityLabelTemplate& Of(FacilitiesObjectType type);
  static const FacilityLabelTemplate& Of(PoiType type);

  const char *lxManagerKey, *icon, *color;
  int FacilityEconomy::*price;
  PoiType poiType = PoiType::NONE;
  FacilitiesObjectType facilitiesObjectType = {};  // unless it is a station
  float range = 0;                                 // world units

  bool IsStation() const { return poiType != PoiType::NONE; }
  int Price() const;
  int SalePrice() const { return Price() / 2; }
  std::string Name() const;
  std::string Description() const;
};

}  // namespace corvantis
