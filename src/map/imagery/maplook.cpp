#include "map/imagery/maplook.h"

#include "engine/base/enumtable.h"

namespace corvantis::MapLook {

const Feature& Of(MapFeature feature) {
  static constexpr engine::EnumTable<MapFeature::MOTORWAY, Feature> FEATURES = {{
      {Color::Hex(0x161F25)},              // built up
      {Color::Hex(0x131B1F)},              // field
      {Color::Hex(0x14221F)},              // green
      {Color::Hex(0x13261F)},              // forest
      {Color::Hex(0x172A26)},              // pitch
      {Color::Hex(0x0A2A38)},              // water
      {Color::Hex(0x212C34)},              // building
      {Color::Hex(0x2A3740), 0, 0.8f},     // its edge
      {Color::Hex(0x14465A), 0, 1},        // shore
      {Color::Hex(0x0F3848), 2.5f, 0.7f},  // stream
      {Color::Hex(0x3B4650), 0, 2},        // rail
      {Color::Hex(0x253038), 2, 0.5f},     // path
      {Color::Hex(0x2A353D), 4.5f, 0.6f},  // service
      {Color::Hex(0x33404A), 8, 1.1f},     // residential
      {Color::Hex(0x3F4C56), 12, 1.9f},    // tertiary
      {Color::Hex(0x4A5863), 15, 2.3f},    // secondary
      {Color::Hex(0x586773), 18, 2.8f},    // primary
      {Color::Hex(0x6E7D8A), 24, 3},       // motorway
  }};
  return FEATURES[feature];
}

}  // namespace corvantis::MapLook
