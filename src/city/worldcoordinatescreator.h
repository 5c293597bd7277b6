// Gives shapes their world coordinates and their length.
#pragma once

namespace corvantis {

class CityData;
class DistrictBounds;
class DistrictsData;
class IPosMapper;
class OsmPolygon;
class OsmShape;
class SpawnedPois;

namespace WorldCoordinatesCreator {

// Buildings lie at the height of their roofs, which `metersScaler` stretches as the projection does the ground.
void createWorldCoordinates(CityData& cityData, const IPosMapper& posMapper, float metersScaler);
void createWorldCoordinates(DistrictsData& bounds, const IPosMapper& posMapper);
void createWorldCoordinates(DistrictBounds& boundsData, const IPosMapper& posMapper);
void createWorldCoordinates(SpawnedPois& pois, const IPosMapper& posMapper);
// At a height in metres; a polygon with its holes. Throws std::invalid_argument where x and y don't pair up.
void createWorldCoordinates(OsmPolygon& poly, float alt, const IPosMapper& posMapper);
void createWorldCoordinates(OsmShape& shape, float alt, const IPosMapper& posMapper);

}  // namespace WorldCoordinatesCreator
}  // namespace corvantis
