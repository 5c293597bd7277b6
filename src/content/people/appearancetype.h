#pragma once
#include <compare>
#include <string>
#include <tuple>

#include "content/people/peopleenums.h"
#include "engine/base/members.h"

namespace corvantis {

// What a person looks and sounds like. Comparisons go by the looks alone.
struct AppearanceType {
  static constexpr const char* typeName = "AppearanceType";
  static void Describe(engine::Members<AppearanceType>& members);

  static constexpr int VOICE_SET_AMOUNT = 2;

  Race race = Race::NONE;
  Sex sex = Sex::NONE;
  Age age = Age::NONE;
  int voiceSet = 0;  // who speaks for this person on the radio
  bool isCriminal = false;

  AppearanceType NonCriminalVersion() const { return {race, sex, age, voiceSet, false}; }
  // "WHITE, MALE, ADULT, CRIMINAL"
  std::string ToString() const;

  auto Looks() const { return std::tuple(race, sex, age, isCriminal); }
  bool operator==(const AppearanceType& other) const { return Looks() == other.Looks(); }
  auto operator<=>(const AppearanceType& other) const { return Looks() <=> other.Looks(); }
};

}  // namespace corvantis
