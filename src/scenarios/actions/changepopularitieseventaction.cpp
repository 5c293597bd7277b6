#include "scenarios/actions/changepopularitieseventaction.h"

#include <algorithm>

#include "content/incidents/incidenttype.h"
#include "core/update/waitbygameplaytime.h"
#include "game/gamemanager.h"
#include "incidents/generation/perdistrictincidentgenerator.h"

namespace corvantis {

ChangePopularitiesEventAction::ChangePopularitiesEventAction(std::vector<std::string> tags,
                                                             std::vector<std::shared_ptr<District>> districts)
    : tags_(std::move(tags)), districts_(std::move(districts)) {
  for (std::string& tag : tags_) tag.resize(ParsedIncidentTags::GetTagWithoutValue(tag).size());
}

engine::Routine ChangePopularitiesEventAction::Execute() {
  Change(modifierAmount);
  changed_ = true;
  if (!durationTime) co_return;
  co_await WaitByGameplayTime(*durationTime);
  EndEventAction();
}

void ChangePopularitiesEventAction::EndEventAction() {
  if (std::exchange(changed_, false)) Change(-modifierAmount);
}

bool ChangePopularitiesEventAction::SharesATag(const IncidentPopularities& entry) const {
  return std::ranges::any_of(entry.incidentType->tag, [this](const std::string& own) {
    return std::ranges::count(tags_, ParsedIncidentTags::GetTagWithoutValue(own)) > 0;
  });
}

void ChangePopularitiesEventAction::ChangePopularity(IncidentPopularities& entry, std::string_view tag,
                                                     float amount) const {
  if (const auto value = ParsedIncidentTags::ValueOf(tag, entry.incidentType->tag))
    entry.SetBasePopularity(ModifierFunction(entry.basePopularity, *value * amount));
}

void ChangePopularitiesEventAction::Change(float amount) const {
  for (DistrictProbabilities& record : GameManager::instance->incidentsGenerator->districtIncidentData) {
    if (!std::ranges::count(districts_, record.district)) continue;
    for (IncidentPopularities& entry : record.probabilities)
      if (SharesATag(entry))
        for (const std::string& tag : tags_) ChangePopularity(entry, tag, amount);
  }
}

}  // namespace corvantis
