// A small place drawn by hand, as an extract. Positions are metres to the east and to the south.
#pragma once
#include <cmath>
#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

#include "citydata/extract.h"

// Collects nodes, ways and relations as XML and has the real parser read them, so the tests cover
// parsing too. Nodes must be drawn before the ways that use their ids, and ways before their
// relations. Parsing changes nothing here, so a test may parse, draw more and parse again.
class TestExtract {
 public:
  using Tags = std::initializer_list<std::pair<std::string, std::string>>;

  int64_t Node(double x, double y, Tags tags = {}) {
    const citydata::Point at = ToPoint(x, y);
    // The degrees are written with six decimals, which puts a node within about 0.1 m of where it
    // was drawn.
    nodes_ += "<node id=\"" + std::to_string(++last_) + "\" version=\"1\" lon=\"" +
              std::to_string(citydata::Longitude(at)) + "\" lat=\"" + std::to_string(citydata::Latitude(at)) + "\">" +
              ToXml(tags) + "</node>";
    return last_;
  }
  int64_t Way(const std::vector<int64_t>& nodes, Tags tags) {
    ways_ += "<way id=\"" + std::to_string(++last_) + "\" version=\"1\">";
    for (const int64_t node : nodes) ways_ += "<nd ref=\"" + std::to_string(node) + "\"/>";
    ways_ += ToXml(tags) + "</way>";
    return last_;
  }
  int64_t Rectangle(double x, double y, double width, double height, Tags tags) {
    // Starts in the north-west corner, as y grows to the south, and repeats the first node to
    // close the ring. The id returned is that of the way.
    const int64_t first = Node(x, y);
    return Way({first, Node(x + width, y), Node(x + width, y + height), Node(x, y + height), first}, tags);
  }
  int64_t Boundary(const std::vector<int64_t>& ways) {
    return Relation(ways, {}, {{"type", "boundary"}, {"boundary", "administrative"}});
  }
  // Ways that don't exist are those that the extract lacks.
  int64_t Relation(const std::vector<int64_t>& outer, const std::vector<int64_t>& inner, Tags tags) {
    // The ids of the members are written without a check, which lets a test name a way that
    // doesn't exist.
    relations_ += "<relation id=\"" + std::to_string(++last_) + "\" version=\"1\">";
    for (const auto& [ways, role] : {std::pair(outer, "outer"), std::pair(inner, "inner")})
      for (const int64_t way : ways)
        relations_ += "<member type=\"way\" ref=\"" + std::to_string(way) + "\" role=\"" + role + "\"/>";
    relations_ += ToXml(tags) + "</relation>";
    return last_;
  }

  // A grid of streets 100 m apart, each with a name. Returns the junction in its corner.
  int64_t Streets(double left, double top, int columns, int rows) {
    // Each junction is one node that is entered in its row and in its column; the shared id is
    // what makes the streets cross. The grid has (columns - 1) * rows + columns * (rows - 1) roads
    // between junctions.
    std::vector<std::vector<int64_t>> across(rows), down(columns);
    for (int y = 0; y < rows; ++y)
      for (int x = 0; x < columns; ++x) across[y].push_back(down[x].emplace_back(Node(left + 100 * x, top + 100 * y)));
    // The name uses the last id given before the way gets its own, so it differs from street to
    // street: after the four nodes of a 2 by 2 grid the first is Street 4.
    for (const auto& lines : {across, down})
      for (const auto& nodes : lines)
        Way(nodes, {{"highway", "residential"}, {"name", "Street " + std::to_string(last_)}});
    return across.front().front();
  }

  citydata::Extract Parse(double width = 4000, double height = 4000) const {
    // The south-west corner has the smallest degrees, and south means a large y, hence the height
    // in the first point and 0 in the second.
    const citydata::Point from = ToPoint(0, height), to = ToPoint(width, 0);
    const std::string bounds = "<bounds minlon=\"" + std::to_string(citydata::Longitude(from)) + "\" minlat=\"" +
                               std::to_string(citydata::Latitude(from)) + "\" maxlon=\"" +
                               std::to_string(citydata::Longitude(to)) + "\" maxlat=\"" +
                               std::to_string(citydata::Latitude(to)) + "\"/>";
    return citydata::ParseExtract("<osm version=\"0.6\">" + bounds + nodes_ + ways_ + relations_ + "</osm>");
  }
  // Without a box, and in the wrong order.
  citydata::Extract ParseCareless() const {
    return citydata::ParseExtract("<osm version=\"0.6\">" + relations_ + ways_ + nodes_ + "</osm>");
  }

  // Metres are counted from a fixed origin at 10 degrees east and 50 degrees north. The scale at
  // that origin is used for every distance, and the result is rounded to whole map units.
  static citydata::Point ToPoint(double x, double y) {
    static const citydata::Point origin = citydata::FromDegrees(10, 50);
    static const double meters = citydata::GroundMeters(origin);
    return {origin.X + std::llround(x / meters), origin.Y + std::llround(y / meters)};
  }

 private:
  // Keys and values go in as they are, so they must not hold quotes or other characters that XML
  // reserves.
  static std::string ToXml(Tags tags) {
    std::string xml;
    for (const auto& [key, value] : tags) xml += "<tag k=\"" + key + "\" v=\"" + value + "\"/>";
    return xml;
  }

  std::string nodes_, ways_, relations_;
  // One counter serves nodes, ways and relations, so an id is unique across all three.
  int64_t last_ = 0;
};
