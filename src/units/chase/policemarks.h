#pragma once
#include <memory>
#include <vector>

namespace corvantis {

class NavNode;
class RoadGraph;
struct CityPointNode;

// While it lives, these junctions and their neighbours count as ROAD_WITH_POLICE besides what they are.
class PoliceMarks {
 public:
  PoliceMarks(std::shared_ptr<RoadGraph> graph, const std::vector<const NavNode*>& junctions);
  ~PoliceMarks();
  PoliceMarks(const PoliceMarks&) = delete;
  PoliceMarks& operator=(const PoliceMarks&) = delete;

 private:
  const std::shared_ptr<RoadGraph> graph_;  // keeps the nodes
  std::vector<CityPointNode*> marked_;
};

}  // namespace corvantis
