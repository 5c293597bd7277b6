#pragma once
#include <string>

namespace corvantis {

// One line in a list of skills: on a card, in a tooltip, in the gear editor.
struct Skill {
  static constexpr const char* DEFAULT_FORMAT = "{0:0.00}";

  Skill(std::string name, float value, float maxValue, bool useBoldName = false, std::string format = DEFAULT_FORMAT);
  // A line without a value.
  explicit Skill(std::string name, bool useBoldName = false);

  // After a change: the value is never above the maximum.
  void CorrectValue();

  std::string name;
  float value = 0, maxValue = 0;
  std::string format = DEFAULT_FORMAT;
  bool displayOnlyName = true;
};

}  // namespace corvantis
