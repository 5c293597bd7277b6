#include "map/loading/dataformat.h"

#include "map/data/citydatafile.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"

namespace corvantis {
namespace {

template <class Shapes>
void DropShorterThan(size_t points, Shapes& shapes) {
  std::erase_if(shapes, [&](const auto& shape) { return shape->x.size() < points; });
}

}  // namespace

const char* ExtForFormat(DataFormat format) { return format == DataFormat::JSON ? "json" : "bytes"; }

std::shared_ptr<CityData> DecodeTile(std::string_view bytes, DataFormat format) {
  auto tile = format == DataFormat::JSON ? ReadCityDataJson(bytes) : ReadCityData(bytes);
  DropShorterThan(2, tile->highways);
  DropShorterThan(1, tile->buildings);
  DropShorterThan(1, tile->constructionAreas);
  DropShorterThan(1, tile->poi);
  return tile;
}

}  // namespace corvantis
