#include "onsite/stage/stagecatalogue.h"

#include <algorithm>

#include "catalogue/vehicletype.h"
#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"

namespace corvantis {

void VehicleStandIn::Describe(engine::Members<VehicleStandIn>& m) {
  using S = VehicleStandIn;
  m.XmlElement("standIn")("model", &S::model)("service", &S::service)("flies", &S::flies)("seats", &S::seats);
}

void StageCatalogue::Describe(engine::Members<StageCatalogue>& m) {
  m.XmlElement("stages")("backgrounds", &StageCatalogue::backgrounds)("vehicles", &StageCatalogue::vehicles);
  m("standIns", &StageCatalogue::standIns);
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
  if (type && !model) model = ModelOfStandIn(*type);
  return model ? *model : vehicles.at(0);
}

const VehicleModel* StageCatalogue::ModelOfStandIn(const VehicleType& type) const {
  const int seats = type.teammembersSeats + type.transportSeats;
  const auto found = std::ranges::find_if(standIns, [&](const VehicleStandIn& one) {
    return one.service == type.type && one.flies == type.Flies() && seats <= one.seats;
  });
  return found == standIns.end() ? nullptr : FindModel(found->model);
}

const VehicleModel* StageCatalogue::FindModel(std::string_view id) const {
  const auto found = std::ranges::find(vehicles, id, &VehicleModel::id);
  return found == vehicles.end() ? nullptr : &*found;
}

}  // namespace corvantis
