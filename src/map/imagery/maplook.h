// The colours of the map, and how wide and from what scale on its features are drawn. A scale is pixels of the
// interface for a metre on the ground.
#pragma once
#include <array>
#include <optional>

#include "engine/base/math.h"
#include "map/data/tiledrawing.h"

namespace corvantis::MapLook {

using engine::Color;

inline constexpr Color LAND = Color::Hex(0x12191E);  // cameras clear to it: tiles don't paint it
inline constexpr Color NO_PICTURE = Color::Hex(0x161F26);
inline constexpr Color CASING = Color::Hex(0x0D1317);
inline constexpr Color NAME = Color::Hex(0x8FA0AD);

struct Feature {
  Color color;
  float meters = 0, pixels = 0;  // the width of a line: its real one, and the least
};
const Feature& Of(MapFeature feature);

// Features that are drawn together. A layer of all tiles is drawn before the next one.
struct Layer {
  MapFeature first, last;
  float fromScale = 0;
  std::optional<Color> color;  // in place of the features' own
  float widen = 0, dash = 0, gap = 0;

  bool IsAreas() const { return last <= MapFeature::BUILDING; }
  bool HasOneColor() const { return first == last || color; }
  // What is seen at every scale has a simpler form for the small ones.
  bool HasFarForm() const { return fromScale == 0; }
};

inline constexpr std::array LAYERS{
    Layer{MapFeature::BUILT_UP, MapFeature::PITCH},
    Layer{MapFeature::STREAM, MapFeature::STREAM, 0.12f},  // hidden where it runs through a river or a lake
    Layer{MapFeature::WATER, MapFeature::WATER},
    Layer{MapFeature::SHORE, MapFeature::SHORE},
    Layer{MapFeature::BUILDING, MapFeature::BUILDING, 0.14f},
    Layer{MapFeature::BUILDING_EDGE, MapFeature::BUILDING_EDGE, 0.3f},
    Layer{.first = MapFeature::PATH, .last = MapFeature::PATH, .fromScale = 0.22f, .dash = 3, .gap = 4},
    Layer{MapFeature::RAIL, MapFeature::RAIL},
    Layer{.first = MapFeature::RAIL, .last = MapFeature::RAIL, .color = LAND, .widen = -1, .dash = 6, .gap = 6},
    Layer{MapFeature::SERVICE, MapFeature::SERVICE, 0.09f},
    Layer{.first = MapFeature::RESIDENTIAL, .last = MapFeature::MOTORWAY, .color = CASING, .widen = 2},
    Layer{MapFeature::RESIDENTIAL, MapFeature::RESIDENTIAL},
    Layer{MapFeature::TERTIARY, MapFeature::MOTORWAY},
};

inline constexpr float LEAST_DASH_METERS = 9;  // with its gap; from close by shorter ones would look like hatching
inline constexpr int32_t FOG_ORDER = LAYERS.size();

// How much is seen of what appears at a scale: it fades in, so that nothing pops up while the camera zooms.
constexpr float Presence(float fromScale, float scale) {
  return fromScale > 0 ? engine::InverseLerp(fromScale, fromScale * 1.15f, scale) : 1;
}

}  // namespace corvantis::MapLook
