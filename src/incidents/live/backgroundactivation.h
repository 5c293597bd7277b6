#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace corvantis {

// Which named pictures of a scene's background are shown or hidden. Scripts switch them long before anybody looks:
// a view applies what is recorded.
class BackgroundActivation {
 public:
  // False for one that was never switched.
  bool Get(const std::string& name) const { return switches_.contains(name) && switches_.at(name); }
  void Set(const std::string& name, bool shown);
  const std::map<std::string, bool>& Switches() const { return switches_; }

  // Once the scene has its stage, with the names of all its pictures. Each switch of another one is logged.
  void SetupBackground(std::vector<std::string> pictures);

 private:
  void CheckChild(const std::string& name) const;

  std::map<std::string, bool> switches_;
  std::optional<std::vector<std::string>> pictures_;
};

}  // namespace corvantis
