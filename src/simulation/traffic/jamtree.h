// One jam: the roads that feed a blocked one, and the cars that this jam has put on each. Jams that share a road fill
// it together, and each takes only its own cars away again.
#pragma once
#include <span>
#include <vector>

namespace corvantis {

class NavConnection;

struct JamNode {
  NavConnection* road = nullptr;
  int parent = -1;      // the node downstream; the blocked road has none
  float jamLength = 0;  // metres from the road's far end to the blockade
  int depth = 0;
  float cars = 0;
};

class JamTree {
 public:
  // `sizeFactor` keeps that share of its levels; there are no more for a factor above 1.
  JamTree(NavConnection& blocked, float maxLength, float sizeFactor = 1);

  // Each road gains so many cars, once the one downstream is full.
  void Grow(float cars);
  // Each loses so many, once the one downstream is rid of this jam.
  void Release(float cars);
  bool IsEmpty() const;

  // The blocked road first, then level by level.
  std::span<const JamNode> Nodes() const { return nodes_; }

 private:
  std::vector<JamNode> nodes_;
};

}  // namespace corvantis
