#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <vector>

#include "map/paths/pathgraph.h"
#include "map/paths/pathrules.h"

namespace corvantis {

// The cheapest route between two nodes (A*), in steps, so that a large city can't hold up a frame.
class PathSearch {
 public:
  static constexpr double COST_OF_SMALL_ROAD = 3000;  // a world unit

  // Both nodes as indices into the graph's nodes. Ends the search that was going on.
  // With a haste above 1 it looks at far fewer junctions, and the route costs at most so many times the least.
  void Begin(std::shared_ptr<PathGraph> graph, int start, int target, const PathRules& rules, double haste = 1);
  // Likewise to the nearest node by road that suits. With a spacing, also to places between two nodes. With a price, a
  // place counts as that much farther away.
  void Begin(std::shared_ptr<PathGraph> graph, int start, std::function<bool(const CityPointNode&)> suits,
             const PathRules& rules, float spacing = 0, std::function<float(const CityPointNode&)> price = {});
  // True when the search is over. Takes from `steps` what it used.
  bool Run(int& steps);
  // After a search in vain: the junction nearest to the target that it got to becomes the target. False without any.
  bool SettleForNearest(engine::Vector3 target);
  // After a search: the nodes from start to target; none where no way leads there.
  std::vector<CityPointNode*> Route() const;
  // Where the route ends, if that is on the way to its last node; this one may be closed.
  std::optional<engine::Vector3> PlaceBetween() const { return between_.place; }
  double Cost() const { return visits_[goal_].cost; }

 private:
  // How a junction was reached; behind the last one stands a target that is a bend.
  struct Visit {
    double cost;
    int from;  // junction; -1: straight from the start
    PathGraph::Bends bends;
    uint32_t search = 0;  // the entry holds for this search only
    bool settled;
  };
  struct Open {
    double estimate;
    int junction;
    bool operator<(const Open& other) const { return estimate > other.estimate; }
  };
  struct Between {
    std::optional<engine::Vector3> place;
    int ahead;  // the node behind it
  };
  void BeginAt(int start);
  bool Suits(int node) const { return suits_ && suits_(graph_->Nodes()[node]); }
  bool IsCheaper(int junction, double cost) const;
  void Reach(int junction, double cost, int from, PathGraph::Bends bends);
  void Leave(double cost, int from, const PathGraph::Exit& exit);
  void ReachPlacesOn(const PathGraph::Exit& exit, double cost, int from);
  void ReachPlacesBetween(int node, int ahead, double cost, int from, PathGraph::Bends bends);
  double PriceOf(const CityPointNode& place) const;
  double LeastCostToTarget(int junction) const;
  bool IsAllowed(const CityPointNode& node) const { return rules_.traversableTags >> node.tag & 1; }
  double Toll(int node) const;
  double Toll(PathGraph::Bends bends) const;

  std::shared_ptr<PathGraph> graph_;
  PathRules rules_;
  std::function<bool(const CityPointNode&)> suits_;  // null: there is one target
  std::function<float(const CityPointNode&)> price_;
  float spacing_ = 0;
  double haste_ = 1;
  int start_ = 0, target_ = 0, goal_ = 0;
  PathGraph::LandmarkCosts targetCosts_;
  std::vector<Visit> visits_;
  std::vector<Open> open_;  // a heap
  Between between_ = {};    // where the goal is no node
  uint32_t search_ = 0;
};

}  // namespace corvantis
