// A city in a list.
#pragma once
#include <functional>

#include "engine/scene/component.h"

namespace corvantis {

struct FoundCity;

class CitySuggestionTag final : public engine::Component {
 public:
  static constexpr const char* typeName = "CitySuggestionTag";
  static void Describe(engine::Members<CitySuggestionTag>& members);

  // It can be deleted where it is told how.
  void Init(const FoundCity& city, std::function<void()> choose, std::function<void()> remove = {});
};

// What stands beside a city's name: "Germany, Bavaria". Other languages than English get the region alone where there
// is one.
std::string RegionText(const std::string& isoCode, const std::string& country, const std::string& region);

}  // namespace corvantis
