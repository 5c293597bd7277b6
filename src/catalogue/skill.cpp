/*
 * Builds a skill line, either a bare name or a name with a capped value.
 */
#include "catalogue/skill.h"

#include <algorithm>
#include <utility>

#include "core/text/richtextbuilder.h"

namespace corvantis {

Skill::Skill(std::string name, bool useBoldName)
    : name(useBoldName ? RichTextBuilder(std::move(name)).ChangeToBold().GetResult() : std::move(name)) {}

Skill::Skill(std::string name, float value, float maxValue, bool useBoldName, std::string format)
    : Skill(std::move(name), useBoldName) {
  // The delegated constructor made a line without a value; these assignments turn it into one with
  // a value.
  this->value = value;
  this->maxValue = maxValue;
  this->format = std::move(format);
  displayOnlyName = false;
  // Needs both numbers set: 7 of 5 becomes 5.
  CorrectValue();
}

void Skill::CorrectValue() { value = std::min(value, maxValue); }

}  // namespace corvantis
