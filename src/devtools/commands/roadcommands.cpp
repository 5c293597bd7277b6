#include "devtools/commands/gamecommand.h"
#include "devtools/harness/pathtests.h"
#include "devtools/harness/seekerdrone.h"
#include "devtools/views/debugmarks.h"
#include "devtools/views/roadgraphdebug.h"
#include "devtools/views/waytrafficdebug.h"
#include "engine/scene/world.h"
#include "map/paths/pathfinder.h"
#include "map/roads/navconnection.h"
#include "map/roads/navnode.h"
#include "map/roads/roadgraph.h"
#include "ui/ingame/units/unitroutes.h"

namespace corvantis {
namespace {

const NavNode& JunctionOf(int64_t id) {
  const auto nodes = RoadGraph::Current()->GetNavNodes();
  const auto node = std::ranges::find(nodes, id, &NavNode::id);
  Require(node != nodes.end(), engine::Format("there is no junction {0}", id));
  return *node;
}

void ShowRoadGraph(int graph) {
  RequireBetween(graph, 0, static_cast<double>(PathFinder::Current().graphs.size()) - 1);
  RoadGraphDebug& view = RoadGraphDebug::Get();
  view.GraphIndex = graph;
  view.Draw();
}

std::string CountRoads() {
  RoadGraph& graph = *RoadGraph::Current();
  return engine::Format("{0} connections between {1} junctions", graph.GetNavConnections().size(),
                        graph.GetNavNodes().size());
}

std::string CountCosts() {
  int free = 0, least = 0, dearer = 0;
  for (const NavConnection& road : RoadGraph::Current()->GetNavConnections()) {
    free += road.cost == 0, least += road.cost == 1;
    dearer += static_cast<float>(road.cost) > Distance(road.from->position, road.to->position);
  }
  return engine::Format("cost 0: {0}, cost 1: {1}, cost above the distance: {2}", free, least, dearer);
}

void PathFinderTest(PathTests::Target target, int count) {
  RequireBetween(count, 1, 1000);
  PathTests::Get().TimeSearches(target, count);
}

void ForceSearches(int rounds, int timesInFrame, float pause) {
  RequireBetween(rounds, 1, 100'000), RequireBetween(timesInFrame, 1, 1000);
  PathTests::Get().Flood(rounds, timesInFrame, pause);
}

std::string ShowLogsBaseDebugLog() {
  const RouteCounters& routes = PathFinder::Current().counters;
  return engine::Format(
      "{0} searches begun, {1} done in {2:0.0000} s each and {3:0.0000} s at most, through {4} junctions, {5:0.0} "
      "units "
      "as the crow flies",
      routes.started, routes.time.count, routes.time.Value(), routes.longestTime, routes.nodes, routes.distance);
}

enum class LineAction { Redraw, LogendPointsUpdate, SetEndPointsUpdate };
ENUMERATORS(LineAction, Redraw, LogendPointsUpdate, SetEndPointsUpdate)

std::string ShowTaskExecuterForLine(std::string lineName, LineAction mode) {
  const auto lines = engine::World::Current().FindAll<UnitRoutes>();
  const auto line = std::ranges::find(lines, lineName, [](const UnitRoutes* one) { return one->Object().name; });
  Require(line != lines.end() && (*line)->CountSegments() > 0, "Sory wrong name");
  if (mode != LineAction::LogendPointsUpdate) (*line)->RedrawRoute();
  return mode == LineAction::Redraw ? "" : engine::Format("{0} segments", (*line)->CountSegments());
}

}  // namespace

GameCommands RoadCommands() {
  using enum Offered;
  using enum Needs;
  return {
      {"ShowNode id", DEV, GAME, "Marks a junction.",
       [](int64_t id) { DebugMarks::Get().Mark(JunctionOf(id).position, std::to_string(id)); }},
      {"ShowRoadGraph graph", DEV, GAME, "Marks the junctions of one of the path finder's graphs; the first is 0.",
       ShowRoadGraph},
      {"ODGetNavNodesCount", DEV, GAME, "Counts the roads.", CountRoads},
      {"ODGetNavNodesCost", DEV, GAME, "Counts the roads whose cost is odd.", CountCosts},
      {"MakeAstarSearchesExplore", DEV, GAME, "Searches and draws one random route after the other.",
       [] { SeekerDrone::Get().StartSearching(); }},
      {"MakeAstarSearchesSpecific from to", DEV, GAME, "Searches and draws the route between two junctions.",
       [](int64_t from, int64_t to) { SeekerDrone::Get().StartSearchSpecificNodes(JunctionOf(from), JunctionOf(to)); }},
      {"StopAstarSearches", DEV, GAME, "Ends that, and tells how it went.", [] { return SeekerDrone::Get().Stop(); }},
      {"ODPathFinderTest target count", DEV, GAME, "Times searches from every mover: to the corner, near by, far away.",
       PathFinderTest},
      {"AStartForceToSearchPath rounds timesInFrame pause", DEV, GAME, "Floods the path finder with searches.",
       ForceSearches},
      {"ODASShowLogsBaseDebugLog", DEV, GAME, "What the path finder did since the last duty ended.",
       ShowLogsBaseDebugLog},
      {"ShowTaskExecuterForLine lineName mode", DEV, GAME,
       "Draws the route of a unit on the road anew, counts its segments, or both.", ShowTaskExecuterForLine},
      {"LogTraffic", DEV, GAME, "From now on records the jams; tells the last 30 readings of each jammed road.",
       [] { return WayTrafficDebug::Get().Report(); }},
  };
}

}  // namespace corvantis
