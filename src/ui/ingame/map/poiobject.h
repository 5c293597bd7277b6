// The mark of a station on the map. A click sends the selected units there.
#pragma once
#include "city/poi/station.h"
#include "engine/scene/component.h"

namespace corvantis {

class Clickable;

class POIObject final : public engine::Component {
 public:
  static constexpr const char* typeName = "POIObject";
  static void Describe(engine::Members<POIObject>& members);

  void Show(const Station& station);
  // Null where the mark is another.
  static const Station* StationOf(const Clickable* mark);

 private:
  void FollowLayer();
  void SendUnitsToPOI();

  Station station_;
};

}  // namespace corvantis
