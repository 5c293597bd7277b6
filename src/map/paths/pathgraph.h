#pragma once
#include <array>
#include <limits>
#include <span>
#include <vector>

#include "core/math/pointindex.h"
#include "map/paths/citypointnode.h"

namespace corvantis {

// Junctions joined by roads that can be driven both ways, each way at its own cost. The whole cost is paid
// on leaving a junction. Who starts at a bend drives the cheaper way for nothing, and the dearer one, as against
// a one-way road, for the difference.
class PathGraph {
 public:
  struct Road {
    int from = 0, to = 0;                // indices of junctions
    std::vector<engine::Vector3> bends;  // between the two, in this direction
    uint32_t cost = 0, reverseCost = 0;
  };
  // Bends of one road in the order of travel: indices that count up or down. Straight roads have none.
  struct Bends {
    int first = -1, last = -1;
    bool Contain(int node) const { return node >= std::min(first, last) && node <= std::max(first, last); }
  };
  // A road as it leaves a junction.
  struct Exit {
    int to;
    uint32_t cost;
    Bends bends;
  };
  // Which nodes a question for the nearest one is about.
  struct Constraint {
    uint32_t tags = ~0u;  // a bit for each tag
    bool walkable = true;
    int area = -1;  // -1: any
    bool twoWay = false;
    float maxDistance = std::numeric_limits<float>::infinity();
  };

  PathGraph(std::span<const engine::Vector3> junctions, std::span<const Road> roads);
  virtual ~PathGraph() = default;
  PathGraph(const PathGraph&) = delete;
  PathGraph& operator=(const PathGraph&) = delete;

  // First the junctions, then the bends, road by road. They never move.
  std::span<CityPointNode> Nodes() { return nodes_; }
  std::span<const CityPointNode> Nodes() const { return nodes_; }
  int JunctionCount() const { return static_cast<int>(areas_.size()); }
  int IndexOf(const CityPointNode& node) const { return static_cast<int>(&node - nodes_.data()); }
  std::span<CityPointNode> BendsOf(int road);
  // The roads of a junction, in their order.
  std::span<const Exit> ExitsOf(int junction) const;
  // Both ways to leave a bend: against its road's direction, then along it.
  std::array<Exit, 2> ExitsOfBend(int node) const;

  // Nodes with the same number are joined by roads.
  int AreaOf(int node) const;
  int LargestArea() const { return largestArea_; }
  // On a road, or at the end of one, that costs the same both ways.
  bool IsTwoWay(int node) const { return isTwoWay_[node]; }
  // As a scan of Nodes() finds it; null where none suits.
  CityPointNode* Nearest(engine::Vector3 position, const Constraint& constraint);
  std::vector<CityPointNode*> NodesWithin(const engine::Rect& ground);
  // The number of the road that has this bend.
  int RoadWithBend(int node) const;

  // What a route costs at least from and to a few junctions far apart, whatever the tags. A way from a to b costs
  // no less than `from` of b less that of a, nor than `to` of a less that of b.
  struct LandmarkCosts {
    static constexpr int COUNT = 8;
    std::array<float, COUNT> from = {}, to = {};
  };
  const LandmarkCosts& LandmarkCostsOf(int junction) const { return landmarkCosts_[junction]; }
  LandmarkCosts LandmarkCostsOfBend(int node) const;

 protected:
  // Speeds up questions for this tag alone. Nodes may lose it and get it back, but no others may get it afterwards.
  void IndexRareTag(uint8_t tag);

 private:
  struct Piece {
    int from, to;
    uint32_t cost, reverseCost;
    int firstBend, bendCount;
  };
  const Piece& RoadOf(int bend) const { return roads_[RoadWithBend(bend)]; }
  void FindAreas();
  void FindTwoWayRoads();
  std::vector<float> LeastCosts(int junction, std::span<const uint32_t> exitCosts) const;
  void MeasureLandmarks(std::span<const uint32_t> returnCosts);

  std::vector<CityPointNode> nodes_;
  std::vector<Piece> roads_;
  std::vector<int> firstExits_;  // of each junction, and the end
  std::vector<Exit> exits_;
  std::vector<int> areas_;  // of junctions
  std::vector<bool> isTwoWay_;
  int largestArea_ = -1;
  std::vector<LandmarkCosts> landmarkCosts_;
  PointIndex index_;
  uint32_t rareTags_ = 0;       // as a mask
  std::vector<int> rareNodes_;  // rising
  PointIndex rareIndex_;
};

}  // namespace corvantis
