#include "onsite/stage/vehiclemodel.h"

#include "engine/base/type.h"

namespace corvantis {
namespace {

float SideOf(int seat) { return seat % 2 ? -1.f : 1.f; }

}  // namespace

void VehicleModel::Describe(engine::Members<VehicleModel>& m) {
  m.XmlElement("vehicle")("id", &VehicleModel::id)("length", &VehicleModel::length)("depth", &VehicleModel::depth);
  m("symbol", &VehicleModel::symbol);
}

engine::Vector3 VehicleModel::Seat(int seat) const {
  const int row = seat / 2;
  return {length * (0.2f - 0.22f * row), 0, SideOf(seat) * depth / 4};
}

engine::Vector3 VehicleModel::Exit(int seat) const {
  return Seat(seat) + engine::Vector3(seat < 2 ? length / 4 : -length / 4, 0, SideOf(seat) * depth / 2);
}

}  // namespace corvantis
