/*
 * Keeps the list of chosen districts and answers clicks on it. The first given_ entries are free
 * and fixed, the rest are paid for with career points, so whatever edits the list must keep the
 * given ones in front. Click asks WouldAnswer first and changes the list only on CHANGED;
 * SetTerms, Give and Click raise Changed afterwards. Judge then weighs the cost against the
 * points, the minimum to spend and what the machine can hold.
 */
#include "city/choice/districtchoice.h"

#include <algorithm>
#include <climits>

#include "config/careerconfig.h"
#include "config/config.h"
#include "config/gameconfig.h"
#include "config/technicalconfig.h"
#include "engine/base/log.h"
#include "engine/text/format.h"
#include "map/data/mapgrid.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"

namespace corvantis {
namespace {

// What a machine with so much memory can hold.
constexpr int64_t REFERENCE_MB = 2002, REFERENCE_TILES = 500, REFERENCE_ROADS = 70'000;

bool ValidatesDistricts() { return Config::instance().devConfig.validation->validateDistricts; }

bool HasRoadsToStart(const std::shared_ptr<DistrictBounds>& district) {
  return district->roads >= Config::instance().devConfig.game->careerPointsConfig->startingDistrictsMinRoads;
}

// The reference amount scales with memory: 1001 MB allow 250 tiles, so 125 tiles are 50 percent.
// The budget is at least 1, which avoids a division by zero on very small memory.
float PercentOfBudget(int64_t amount, int64_t reference, int memoryMB) {
  return static_cast<float>(amount) * 100 /
         static_cast<float>(std::max<int64_t>(1, memoryMB * reference / REFERENCE_MB));
}

}  // namespace

DistrictChoice::DistrictChoice(std::shared_ptr<DistrictsData> city, Terms terms)
    : city_(std::move(city)), terms_(terms) {
  city_->Check();
  MapGrid::Covering(city_->areas);  // throws for outlines that make no map
  neighbours_ = FindNeighbours(city_->areas);
}

const DistrictBounds& DistrictChoice::District(size_t district) const { return *city_->areas.at(district); }

void DistrictChoice::SetTerms(Terms terms) {
  terms_ = terms;
  // Given districts stand in front, so cutting the list to their number drops just the player's
  // picks.
  chosen_.resize(given_);
  Changed();
}

void DistrictChoice::Give(const std::vector<int64_t>& ids) {
  for (const int64_t id : ids) {
    // An unknown id yields the number of areas, which the check against Count() then rejects. Ids
    // that are already chosen are skipped too, so the list has no duplicates.
    const size_t district = std::ranges::find(city_->areas, id, &DistrictBounds::id) - city_->areas.begin();
    if (district < Count() && !IsChosen(district)) chosen_.push_back(district);
  }
  // Everything chosen by now becomes given, the player's own picks included. Call Clear first
  // where those should not stay.
  given_ = chosen_.size();
  Changed();
}

void DistrictChoice::GiveStage(int index) {
  if (index >= 0 && index < std::ssize(city_->stagesDistricts))
    Give(city_->stagesDistricts[index].list);
  else
    engine::LogError(engine::Format("{0} has no districts for stage {1}", city_->name, index + 1));
}

void DistrictChoice::Clear() {
  // Must come before SetTerms, which keeps as many districts as given_ says.
  given_ = 0;
  SetTerms(terms_);
}

DistrictChoice::Answer DistrictChoice::Click(size_t district) {
  const Answer answer = WouldAnswer(district);
  if (answer != Answer::CHANGED) return answer;
  if (IsChosen(district))
    Unmark(district);
  else
    chosen_.push_back(district);
  Changed();
  return answer;
}

DistrictChoice::Answer DistrictChoice::WouldAnswer(size_t district) const {
  // The order decides the answer: a chosen district can be let go whatever the points, and one
  // that is both too dear and unconnected answers TOO_EXPENSIVE. Without validation, only the
  // price can refuse a new district.
  if (IsGiven(district) || (terms_.isGiven && ValidatesDistricts())) return Answer::IGNORED;
  if (IsChosen(district)) return Answer::CHANGED;
  if (District(district).CareerPoints() > AvailableCareerPoints()) return Answer::TOO_EXPENSIVE;
  if (!ValidatesDistricts() || StateOf(district) == DistrictTagState::Enabled) return Answer::CHANGED;
  return chosen_.empty() ? Answer::TOO_SMALL : Answer::NOT_CONNECTED;
}

void DistrictChoice::Unmark(size_t district) {
  // The rest hangs on the first district, so letting go of it empties the choice. Given districts
  // never get here, as WouldAnswer ignores them.
  if (district == chosen_.front()) return chosen_.clear();
  std::erase(chosen_, district);
  // Walks the neighbours from the given districts or, without any, from the first one. With A, B
  // and C in a row and chosen in that order, letting go of B reaches only A, so C goes as well.
  std::vector<size_t> joined(chosen_.begin(), chosen_.begin() + std::max<ptrdiff_t>(1, given_));
  for (size_t i = 0; i < joined.size(); ++i)
    for (const size_t next : neighbours_[joined[i]])
      if (IsChosen(next) && !std::ranges::count(joined, next)) joined.push_back(next);
  // Erasing in place keeps the order of choosing, and with it the given ones in front.
  std::erase_if(chosen_, [&](size_t chosen) { return !std::ranges::count(joined, chosen); });
}

bool DistrictChoice::IsChosen(size_t district) const { return std::ranges::count(chosen_, district); }

bool DistrictChoice::IsGiven(size_t district) const {
  return std::count(chosen_.begin(), chosen_.begin() + static_cast<ptrdiff_t>(given_), district);
}

bool DistrictChoice::TouchesChoice(size_t district) const {
  return std::ranges::any_of(neighbours_[district], [this](size_t next) { return IsChosen(next); });
}

// In a town of small districts any will do.
bool DistrictChoice::CanBeFirst(size_t district) const {
  return HasRoadsToStart(city_->areas[district]) || std::ranges::none_of(city_->areas, HasRoadsToStart);
}

DistrictTagState DistrictChoice::StateOf(size_t district) const {
  if (IsChosen(district)) return DistrictTagState::Chosen;
  // The first district must suit a start, each later one must touch the choice. Under given terms
  // nothing more is open.
  const bool isOpen = !terms_.isGiven && (chosen_.empty() ? CanBeFirst(district) : TouchesChoice(district));
  return isOpen ? DistrictTagState::Enabled : DistrictTagState::Disabled;
}

int DistrictChoice::CostInCareerPoints() const { return CostOfFirst(chosen_.size()); }

int DistrictChoice::CostOfFirst(size_t count) const {
  int cost = 0;
  // Starts behind the given districts, which cost nothing.
  for (size_t i = given_; i < count; ++i) cost += District(chosen_[i]).CareerPoints();
  return cost;
}

float DistrictChoice::MemoryPercentOfFirst(size_t count) const {
  if (count == 0 || terms_.memoryMB <= 0) return 0;
  MapGrid::Districts districts;
  int64_t roads = 0;
  for (size_t i = 0; i < count; ++i) roads += districts.emplace_back(city_->areas[chosen_[i]])->roads;
  // Tiles and roads add up: 60 percent for one and 50 for the other make 110, which is too much.
  // Unknown memory counts as 0 percent and so sets no limit.
  return PercentOfBudget(MapGrid::Covering(districts).Count(), REFERENCE_TILES, terms_.memoryMB) +
         PercentOfBudget(roads, REFERENCE_ROADS, terms_.memoryMB);
}

bool DistrictChoice::IsTooMuchForMemory() const {
  return !terms_.isGiven && MemoryPercentOfFirst(chosen_.size()) >= 100;
}

int DistrictChoice::MinToSpend() const {
  // Takes districts off the end until the rest fits; it stops at zero at the latest, which is 0
  // percent. If the terms ask for 10 points but only the first two paid districts of 3 points each
  // fit, 6 are enough.
  size_t fitting = chosen_.size();
  while (MemoryPercentOfFirst(fitting) >= 100) --fitting;
  return fitting == chosen_.size() ? terms_.minToSpend : std::min(terms_.minToSpend, CostOfFirst(fitting));
}

DistrictChoice::Verdict DistrictChoice::Judge() const {
  if (chosen_.empty()) return Verdict::NOTHING_CHOSEN;
  if (terms_.isGiven || !ValidatesDistricts()) return Verdict::OK;
  if (AvailableCareerPoints() < 0) return Verdict::TOO_EXPENSIVE;
  // Who can't spend more isn't asked to: all is chosen, or the rest is too dear.
  const bool canSpendMore = NeighbourCosts().first <= AvailableCareerPoints();
  // With 10 points, 4 spent and 6 asked for, a neighbour for 5 gives SPEND_MORE; if the cheapest
  // costs 7, the verdict is OK.
  return CostInCareerPoints() < MinToSpend() && canSpendMore ? Verdict::SPEND_MORE : Verdict::OK;
}

std::shared_ptr<DistrictsData> DistrictChoice::StartingData() const {
  MapGrid::Districts districts;
  for (const size_t district : chosen_) districts.push_back(city_->areas[district]);
  return city_->WithAreas(std::move(districts));
}

std::pair<int, int> DistrictChoice::NeighbourCosts() const {
  std::pair costs{INT_MAX, INT_MIN};
  for (size_t district = 0; district < Count(); ++district) {
    if (IsChosen(district) || !TouchesChoice(district)) continue;
    const int cost = District(district).CareerPoints();
    costs = {std::min(costs.first, cost), std::max(costs.second, cost)};
  }
  return costs;
}

}  // namespace corvantis
