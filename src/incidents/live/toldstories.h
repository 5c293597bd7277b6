#pragma once
#include <set>
#include <string>
#include <vector>

namespace corvantis {

class IncidentInstance;
class IncidentType;

// What the player has read in this duty and the last ones. A type has up to three wordings, and each of them is a
// story.
class ToldStories {
 public:
  static constexpr int WORDINGS = 3;

  ToldStories();
  // With what story modules bring in this duty and the next ones, which chance leaves to them.
  static ToldStories AndPlannedOnes();

  bool Has(const IncidentInstance& incident) const;
  // Whether any type or call has told it or is about to.
  bool HasTaleOf(const IncidentType& type) const;
  // One in which the type wasn't told yet, else the one told longest ago. Counted from 1.
  int FreshWording(const IncidentType& type) const;

 private:
  void Add(const IncidentInstance& incident);
  void AddPlanned(const std::string& id);

  std::vector<std::string> stories_;  // the last one is the newest
  std::set<std::string> tales_;       // and the types that are planned
};

}  // namespace corvantis
