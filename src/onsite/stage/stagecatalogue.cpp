#include "onsite/stage/stagecatalogue.h"

#include <algorithm>

#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"
#include "model/catalogue/vehicletype.h"

namespace corvantis {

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
  const VehicleModel* found = type ? FindModel(type->onsiteModel.empty() ? type->id : type->onsiteModel) : nullptr;
  return found ? *found : vehicles.at(0);
}

const VehicleModel* StageCatalogue::FindModel(std::string_view id) const {
  const auto found = std::ranges::find(vehicles, id, &VehicleModel::id);
  return found == vehicles.end() ? nullptr : &*found;
}

}  // namespace corvantis
