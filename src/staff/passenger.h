#pragma once
#include <memory>

namespace corvantis {

class IncidentOnsiteItem;
class IncidentScene;

// Someone who was taken from a scene. Its stage may be gone before they arrive.
struct Passenger {
  std::shared_ptr<IncidentScene> scene;
  std::shared_ptr<IncidentOnsiteItem> person;
  bool isSuspect = false;  // or else injured
};

}  // namespace corvantis
