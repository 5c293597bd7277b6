// The districts that a player chooses for career points, for a new game or on top of those of a running one. The choice
// always hangs together. Districts are named by their index in the city.
#pragma once
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "city/choice/districtneighbours.h"
#include "engine/base/event.h"

namespace corvantis {

class DistrictsData;

enum class DistrictTagState { Enabled, Chosen, Disabled };

class DistrictChoice {
 public:
  struct Terms {
    int points = 0;
    int minToSpend = 0;
    bool restExpires = false;  // what isn't spent now can't be spent later
    bool isGiven = false;      // by a campaign or a scenario: the player only looks at it
    int memoryMB = 0;          // of the machine; 0: unknown
  };
  enum class Answer { CHANGED, IGNORED, NOT_CONNECTED, TOO_SMALL, TOO_EXPENSIVE };
  enum class Verdict { OK, NOTHING_CHOSEN, SPEND_MORE, TOO_EXPENSIVE };

  // Throws for a city without districts.
  DistrictChoice(std::shared_ptr<DistrictsData> city, Terms terms);

  engine::Event<> Changed;

  const DistrictsData& City() const { return *city_; }
  const DistrictBounds& District(size_t district) const;
  size_t Count() const { return neighbours_.size(); }
  const Terms& GetTerms() const { return terms_; }
  // Drops what the player has chosen.
  void SetTerms(Terms terms);
  void WaiveMinToSpend() { terms_.minToSpend = 0; }

  // These are chosen for nothing, and for good. Ids that the city lacks are skipped.
  void Give(const std::vector<int64_t>& ids);
  void GiveStage(int index);  // of the city's stagesDistricts
  void Clear();

  // Chooses it, or lets go of it and of all that hung on it.
  Answer Click(size_t district);
  Answer WouldAnswer(size_t district) const;

  const std::vector<size_t>& Chosen() const { return chosen_; }  // in the order of choosing
  bool IsGiven(size_t district) const;
  DistrictTagState StateOf(size_t district) const;
  int CostInCareerPoints() const;
  int AvailableCareerPoints() const { return terms_.points - CostInCareerPoints(); }
  int MinToSpend() const;  // less than the terms ask where the machine couldn't hold that much
  bool IsTooMuchForMemory() const;
  Verdict Judge() const;

  // What a game is played on.
  std::shared_ptr<DistrictsData> StartingData() const;
  // Of the cheapest and the dearest district next to the choice; the largest and the smallest int where there is none.
  std::pair<int, int> NeighbourCosts() const;

 private:
  bool IsChosen(size_t district) const;
  bool TouchesChoice(size_t district) const;
  bool CanBeFirst(size_t district) const;
  void Unmark(size_t district);
  int CostOfFirst(size_t count) const;
  float MemoryPercentOfFirst(size_t count) const;

  std::shared_ptr<DistrictsData> city_;
  DistrictNeighbours neighbours_;
  Terms terms_;
  std::vector<size_t> chosen_;
  size_t given_ = 0;  // so many of them, from the first
};

}  // namespace corvantis
