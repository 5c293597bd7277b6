#pragma once
#include <map>
#include <string>

namespace corvantis {

struct OnsiteBackground;

// Which named pictures of a scene's background are shown or hidden. Scripts switch them long before anybody looks:
// a view applies what is recorded.
class BackgroundActivation {
 public:
  // False for one that was never switched.
  bool Get(const std::string& name) const { return switches_.contains(name) && switches_.at(name); }
  void Set(const std::string& name, bool shown);
  const std::map<std::string, bool>& Switches() const { return switches_; }

  // Once the scene has its stage. Each switch of a picture that this lacks is logged.
  void SetupBackground(const OnsiteBackground& background);

 private:
  void CheckChild(const std::string& name) const;

  std::map<std::string, bool> switches_;
  const OnsiteBackground* background_ = nullptr;
};

}  // namespace corvantis
