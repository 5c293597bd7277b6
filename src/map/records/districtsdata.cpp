/*
 * Names the fields of a city's record for the engine, checks a record that was read, and makes a
 * reduced copy for a game. Check throws at the first thing it finds wrong and changes nothing, so
 * a caller runs it before relying on areas.
 */
#include "map/records/districtsdata.h"

#include <algorithm>
#include <stdexcept>

#include "core/text/lxmanager.h"
#include "map/data/mapgrid.h"
#include "map/data/osmpolygon.h"
#include "map/records/districtbounds.h"

namespace corvantis {

void DistrictsData::DistrictsDataStage::Describe(engine::Members<DistrictsDataStage>& m) {
  m("list", &DistrictsDataStage::list);
}

void DistrictsData::Describe(engine::Members<DistrictsData>& m) {
  using D = DistrictsData;
  m("name", &D::name)("otherNames", &D::otherNames)("bigCity", &D::bigCity)("bbox", &D::bbox)("initialBounds",
                                                                                              &D::initialBounds);
  m("initialId", &D::initialId)("climate", &D::climate)("lat", &D::lat)("lon", &D::lon)("areas", &D::areas);
  m("countryIncidents", &D::countryIncidents)("fake", &D::fake)("stagesDistricts", &D::stagesDistricts);
  m("status", &D::status)("error", &D::error);
}

void DistrictsData::Check() const {
  const auto hasGaps = [](const auto& list) { return !std::ranges::all_of(list, [](auto& entry) { return !!entry; }); };
  // Needs a test of its own: all_of holds for an empty list, so hasGaps finds nothing wrong with
  // one. An empty initialBounds therefore passes.
  if (areas.empty()) throw std::invalid_argument("The city has no districts");
  if (hasGaps(areas)) throw std::invalid_argument("Have in levelData.districtsData.areas Null in Save not load Save");
  if (hasGaps(initialBounds)) throw std::invalid_argument("An outline of the city is null");
  // Comes last, so that it is handed neither an empty list nor a null district.
  MapGrid::Covering(areas);  // throws where no map could be made
}

// Fields not named here fall back to their defaults: the copy has no bbox, initialBounds or
// stagesDistricts, and its status is OK whatever this one's is. A new field must be added here if
// a game needs it.
std::shared_ptr<DistrictsData> DistrictsData::WithAreas(std::vector<std::shared_ptr<DistrictBounds>> chosen) const {
  return std::make_shared<DistrictsData>(DistrictsData{.name = name,
                                                       .climate = climate,
                                                       .lat = lat,
                                                       .lon = lon,
                                                       .areas = std::move(chosen),
                                                       .countryIncidents = countryIncidents,
                                                       .fake = fake});
}

std::string DistrictsData::LocalizedName() const {
  std::string text;
  // A city named Paris is looked up as
  // "text.descriptions.Text_ParisBtn_Cities_CampaignMenuPanel_Canvas"; if text stays empty, the
  // plain name serves.
  LXManager::TryGet("text.descriptions.Text_" + name + "Btn_Cities_CampaignMenuPanel_Canvas", text);
  return text.empty() ? name : text;
}

}  // namespace corvantis
