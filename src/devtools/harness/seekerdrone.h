#pragma once
#include <string>

#include "devtools/ondemand.h"

namespace corvantis {

class NavNode;

// Puts the path finder to the test, and draws what it finds.
class SeekerDrone final : public OnDemand<SeekerDrone> {
 public:
  // Each takes the place of the searches before it.
  void StartSearching();
  void StartSearchSpecificNodes(const NavNode& from, const NavNode& to);
  // Tells how many searches were done, and how many found no way.
  std::string Stop();

 private:
  engine::Routine Explore();
  engine::Routine Search(const NavNode* from, const NavNode* to);

  int64_t searchesDone_ = 0, searchesFailed_ = 0;
};

}  // namespace corvantis
