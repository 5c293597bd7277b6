#pragma once
#include <array>
#include <set>
#include <string>
#include <vector>

#include "engine/base/ref.h"

namespace corvantis {

class Incident;
struct IncidentOutcome;

// How many of the random incidents resemble one that came before, at random or not. The log names the types.
class Repetition {
 public:
  void Look(const std::vector<engine::Ref<Incident>>& open);
  void AddDuty(std::vector<IncidentOutcome> incidents);

  // In percent of all: those whose type had come in the same duty, and those at an address of the last three duties.
  double OfTypes() const { return Share(repeatedTypes_); }
  double OfAddresses() const { return Share(repeatedAddresses_); }
  // How many incidents, random or not, came while another of their type was open.
  int Twins() const { return twins_; }

 private:
  double Share(int repeated) const { return count_ > 0 ? 100.0 * repeated / count_ : 0; }

  int count_ = 0, repeatedTypes_ = 0, repeatedAddresses_ = 0, twins_ = 0;
  std::vector<engine::Ref<Incident>> seen_;         // of those that are open
  std::array<std::set<std::string>, 3> addresses_;  // by duty, the running one first
};

}  // namespace corvantis
