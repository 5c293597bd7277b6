#include "units/chase/policemarks.h"

#include "map/roads/roadgraph.h"

namespace corvantis {

PoliceMarks::PoliceMarks(std::shared_ptr<RoadGraph> graph, const std::vector<const NavNode*>& junctions)
    : graph_(std::move(graph)) {
  for (const NavNode* junction : junctions) {
    marked_.push_back(junction->graphNode);
    for (const PathGraph::Exit& exit : graph_->ExitsOf(graph_->IndexOf(*junction->graphNode)))
      marked_.push_back(&graph_->Nodes()[exit.bends.first >= 0 ? exit.bends.first : exit.to]);
  }
  for (CityPointNode* node : marked_) ++node->overlays;
}

PoliceMarks::~PoliceMarks() {
  for (CityPointNode* node : marked_) --node->overlays;
}

}  // namespace corvantis
