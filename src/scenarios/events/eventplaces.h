// Where an event happens. A module may name cells of the fire grid, as world cells and for several cities at once:
//   <param name="cell" x="140712" y="84530"/>
// Where it names none the place is drawn from the city, so that every event works everywhere.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "city/poi/poitype.h"
#include "engine/base/math.h"
#include "story/dutyspecifications.h"

namespace corvantis {

class Location;

namespace EventPlaces {

// For the events' testing switches. Elsewhere the place is drawn from the city.
inline const EventParam CELL_IN_WARSAW = {.name = "cell", .x = 146346, .y = 86340};

// The cells that lie on the running game's map, as map cells and in the module's order.
std::vector<engine::Vector2Int> CellsOnMap(const std::vector<EventParam>& parameters);
bool AreAllOffTheMap(const std::vector<EventParam>& parameters);  // false where none is named
float CellSize();
std::shared_ptr<Location> AtCell(engine::Vector2Int mapCell);
// Null where none is on the map.
std::shared_ptr<Location> AtFirstCell(const std::vector<EventParam>& parameters);

// A random place of that kind; a road in a city without one.
std::shared_ptr<Location> InCity(PoiType kind = PoiType::ROAD);
// The first cell that is on the map, else a place in the city.
std::shared_ptr<Location> Choose(const std::vector<EventParam>& parameters, PoiType kind = PoiType::ROAD);

// For the scenes with this `locationClusterName`, from their next loading on.
void PlaceCall(const std::string& callId, std::shared_ptr<Location> location);

}  // namespace EventPlaces
}  // namespace corvantis
