#include "ui/menus/districts/districttexts.h"

#include <cmath>

#include "city/choice/districtchoice.h"
#include "core/text/lxmanager.h"
#include "map/records/districtbounds.h"

namespace corvantis::DistrictTexts {
namespace {

// To two places, halves to the even one.
double AreaOf(const DistrictBounds& district) { return std::nearbyint(double{district.sqrKm} * 100) / 100; }

}  // namespace

std::string Brief(const DistrictBounds& district) {
  return LXManager::GetFormat("text.menu.districtBrief", AreaOf(district), district.DistrictType());
}

std::string Tooltip(const DistrictChoice& choice, size_t district) {
  const DistrictBounds& area = choice.District(district);
  const std::string facts = LXManager::GetFormat("text.menu.districtFacts", AreaOf(area), area.DistrictType()) +
                            (forCheatShowIDDistrict ? "\nid " + std::to_string(area.id) : "");
  if (choice.GetTerms().isGiven || choice.IsGiven(district)) return facts;
  const bool isLocked = choice.StateOf(district) == DistrictTagState::Disabled;
  return facts + "\n" + LXManager::GetFormat("text.descriptions.CareerPointsSpecial", area.CareerPoints()) +
         (isLocked ? "\n" + Prospect(choice, district) : "");
}

std::string Prospect(const DistrictChoice& choice, size_t district) {
  using enum DistrictChoice::Answer;
  const DistrictChoice::Answer answer = choice.WouldAnswer(district);
  const char* key = answer == NOT_CONNECTED   ? "text.menu.notConnectedHint"
                    : answer == TOO_SMALL     ? "text.menu.tooSmallToStart"
                    : answer == TOO_EXPENSIVE ? "text.menu.tooExpensive"
                                              : "text.menu.wouldTake";
  const DistrictBounds& area = choice.District(district);
  return LXManager::GetFormat(key, area.Name(), area.CareerPoints(), choice.AvailableCareerPoints());
}

std::string Verdict(const DistrictChoice& choice) {
  switch (choice.Judge()) {
    case DistrictChoice::Verdict::NOTHING_CHOSEN:
      return LXManager::Get("text.descriptions.Choose an area");
    case DistrictChoice::Verdict::SPEND_MORE:
      return LXManager::Get("text.descriptions.SpendMoreCareerPoints");
    case DistrictChoice::Verdict::TOO_EXPENSIVE:
      return LXManager::Get("text.descriptions.ToLowCareerPoints");
    case DistrictChoice::Verdict::OK:
      break;
  }
  const int available = choice.AvailableCareerPoints();
  const bool losesPoints = available > 0 && choice.GetTerms().restExpires;
  return LXManager::GetFormat(losesPoints ? "text.menu.restExpires" : "text.descriptions.CareerPointsAvailableSpecial",
                              available);
}

}  // namespace corvantis::DistrictTexts
