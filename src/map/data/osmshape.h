#pragma once
#include <cstdint>
#include <optional>
#include <vector>

#include "engine/base/type.h"
#include "map/iobjectonmap.h"

namespace corvantis {

// What all shapes of the map data have in common. Shapes are shared by all who need them, never copied.
class OsmShape : public IObjectOnMap {
 public:
  static constexpr const char* typeName = "OsmShape";
  static void Describe(engine::Members<OsmShape>& members);

  int64_t id = 0;
  std::vector<float> x, y;   // Web-Mercator metres
  std::vector<int32_t> tri;  // triangles: three points each, counted through the outline and then the holes
  float lengthM = 0;
  std::vector<engine::Vector3> worldCoordinates;  // made when a map is loaded; not saved

  // The middle of the world coordinates, at their lowest height. It is kept until ResetCenter.
  engine::Vector3 GetPoint() const override;
  void ResetCenter() { center_.reset(); }
  std::string GetAddress() const override { return {}; }
  std::string GetName() const override;

  // Tiles that carry the same shape agree in this.
  virtual bool Equals(const OsmShape& other) const { return id == other.id; }
  virtual size_t Hash() const { return std::hash<int64_t>()(id); }

 private:
  mutable std::optional<engine::Vector3> center_;
};

}  // namespace corvantis
