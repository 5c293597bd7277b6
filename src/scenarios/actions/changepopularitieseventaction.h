#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "scenarios/actions/ieventaction.h"

namespace corvantis {

class District;
struct IncidentPopularities;

// Makes the incidents with certain tags more frequent, each by its tag's value times the amount.
class ChangePopularitiesEventAction final : public IEventAction {
 public:
  ChangePopularitiesEventAction(std::vector<std::string> tags, std::vector<std::shared_ptr<District>> districts);
  engine::Routine Execute() override;
  // Takes the change back, if it stands.
  void EndEventAction();

  // From the popularity and what is to change it. To be taken back it must be undone by the opposite amount.
  std::function<float(float, float)> ModifierFunction = std::plus();
  float modifierAmount = 1;
  std::optional<float> durationTime;  // game seconds; none: until the next duty

 private:
  void Change(float amount) const;
  bool SharesATag(const IncidentPopularities& entry) const;
  void ChangePopularity(IncidentPopularities& entry, std::string_view tag, float amount) const;

  std::vector<std::string> tags_;
  std::vector<std::shared_ptr<District>> districts_;
  bool changed_ = false;
};

}  // namespace corvantis
