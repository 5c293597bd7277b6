#pragma once
#include <map>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "level/incidenttagtype.h"

namespace corvantis {

class DutyConditions;
struct IncidentPopularities;

// How daytime and weather change a type's popularity: rain{0.5}, night_rain{-1}, snow{0}.
class ParsedIncidentTags {
 public:
  ParsedIncidentTags() = default;
  // Those of scripted events are left to these. One that can't be read is logged with `where`.
  ParsedIncidentTags(const std::vector<std::string>& tags, std::string_view where);

  using Conditions = std::map<IncidentTagType, float>;
  void RecalculatePopularity(const Conditions& conditions, IncidentPopularities& popularities) const;
  // A call has no popularity: if it has tags, one of them must bring it.
  bool AllowCall(const Conditions& conditions) const;
  // Whether one of them says 0: then it can't be, whatever asks for it.
  bool Forbid(const Conditions& conditions) const { return !Change(conditions); }
  // In what is left of a duty from a slot on: what is drawn now may come hours later.
  bool ForbidInRest(const DutyConditions& duty, int slot) const;

  // Throws std::invalid_argument where there is no number in braces.
  static float GetValueOutOfTag(std::string_view tag);
  static std::string_view GetTagWithoutValue(std::string_view tag);
  // That of the first tag that contains the name, which may be a longer one.
  static std::optional<float> ValueOf(std::string_view name, const std::vector<std::string>& tags);

 private:
  struct TagModifier {
    std::set<IncidentTagType> flags;  // all must hold
    float addValue = 0;
    bool setZero = false;
  };
  void Parse(std::string_view tag);
  std::optional<float> Change(const Conditions& conditions) const;

  std::vector<TagModifier> concatModifiers_, singleModifiers_;
};

}  // namespace corvantis
