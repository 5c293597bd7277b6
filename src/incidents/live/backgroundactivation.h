#pragma once
#include <map>
#include <string>

#include "engine/base/event.h"

namespace corvantis {

// Which named pictures of a scene's background are shown or hidden. Scripts switch them long before anybody looks:
// a view applies what is recorded, then listens.
class BackgroundActivation {
 public:
  // False for one that was never switched.
  bool Get(const std::string& name) const { return switches_.contains(name) && switches_.at(name); }
  void Set(const std::string& name, bool shown) {
    switches_[name] = shown;
    Switched(name, shown);
  }
  const std::map<std::string, bool>& Switches() const { return switches_; }

  engine::Event<const std::string&, bool> Switched;

 private:
  std::map<std::string, bool> switches_;
};

}  // namespace corvantis
