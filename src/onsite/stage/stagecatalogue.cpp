#include "onsite/stage/stagecatalogue.h"

#include <algorithm>
#include <limits>

#include "catalogue/vehicletype.h"
#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"

namespace corvantis {
namespace {

// What a vehicle without a model looks like: the first here of its service that has seats enough.
struct StandIn {
  ObjectType service;
  bool flies;
  int seats;
  const char* model;
};
constexpr int ANY = std::numeric_limits<int>::max();
constexpr StandIn STAND_INS[] = {
    {ObjectType::POLICE, false, 1, "ve_polbike"},   {ObjectType::POLICE, false, 5, "ve_polcar"},
    {ObjectType::POLICE, false, ANY, "ve_polvan"},  {ObjectType::POLICE, true, ANY, "ve_polheli"},
    {ObjectType::MEDICAL, false, 1, "ve_medbike"},  {ObjectType::MEDICAL, false, 2, "ve_medcar"},
    {ObjectType::MEDICAL, false, ANY, "ve_medvan"}, {ObjectType::MEDICAL, true, ANY, "ve_medheli"},
    {ObjectType::FIRE, false, 2, "ve_firevan"},     {ObjectType::FIRE, false, ANY, "ve_firetruck"},
    {ObjectType::FIRE, true, ANY, "ve_fireheli"},   {ObjectType::ARMY, false, ANY, "ve_armytruck"}};

std::string_view StandInFor(const VehicleType& type) {
  const int seats = type.teammembersSeats + type.transportSeats;
  const auto found = std::ranges::find_if(STAND_INS, [&](const StandIn& one) {
    return one.service == type.type && one.flies == type.Flies() && seats <= one.seats;
  });
  return found == std::end(STAND_INS) ? "" : found->model;
}

}  // namespace

void StageCatalogue::Describe(engine::Members<StageCatalogue>& m) {
  m.XmlElement("stages")("backgrounds", &StageCatalogue::backgrounds)("vehicles", &StageCatalogue::vehicles);
}

const StageCatalogue& StageCatalogue::Get() {
  static const auto catalogue = Serializer::LoadXml<StageCatalogue>(engine::GameFolders().data / "Onsite/stages.xml");
  return *catalogue;
}

const OnsiteBackground& StageCatalogue::Background(std::string_view id) const {
  if (const auto found = std::ranges::find(backgrounds, id, &OnsiteBackground::id); found != backgrounds.end())
    return *found;
  if (!id.empty()) engine::LogWarning("No on-site background is called '" + std::string(id) + "'");
  return backgrounds.at(0);
}

const VehicleModel& StageCatalogue::ModelOf(const VehicleType* type) const {
  const VehicleModel* model = type ? FindModel(type->onsiteModel.empty() ? type->id : type->onsiteModel) : nullptr;
  if (type && !model) model = FindModel(StandInFor(*type));
  return model ? *model : vehicles.at(0);
}

const VehicleModel* StageCatalogue::FindModel(std::string_view id) const {
  const auto found = std::ranges::find(vehicles, id, &VehicleModel::id);
  return found == vehicles.end() ? nullptr : &*found;
}

}  // namespace corvantis
