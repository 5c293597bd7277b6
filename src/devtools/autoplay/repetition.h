#pragma once
#include <array>
#include <set>
#include <string>
#include <vector>

namespace corvantis {

struct IncidentOutcome;

// How many of the random incidents resemble one that came before, at random or not.
class Repetition {
 public:
  void AddDuty(std::vector<IncidentOutcome> incidents);

  // In percent of all: those whose type had come in the same duty, and those at an address of the last three duties.
  double OfTypes() const { return Share(repeatedTypes_); }
  double OfAddresses() const { return Share(repeatedAddresses_); }

 private:
  double Share(int repeated) const { return count_ > 0 ? 100.0 * repeated / count_ : 0; }

  int count_ = 0, repeatedTypes_ = 0, repeatedAddresses_ = 0;
  std::array<std::set<std::string>, 3> addresses_;  // by duty, the running one first
};

}  // namespace corvantis
