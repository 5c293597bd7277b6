#include "content/people/peoplechances.h"

#include "config/config.h"
#include "config/gameconfig.h"
#include "core/collections/random.h"
#include "map/records/districtbounds.h"

namespace corvantis {

PeopleChances::PeopleChances() {
  const PeopleConfig& config = Config::instance().devConfig.game->peoples;
  female = config.femaleChance;
  child = config.childChance;
  teen = config.teenChance;
  old = config.oldChance;
  hat = config.hatChance;
}

PeopleChances::PeopleChances(const std::vector<std::shared_ptr<DistrictBounds>>& districts) : PeopleChances() {
  if (districts.empty()) return;
  const auto mean = [&](float CountryRaces::*percent) {
    float sum = 0;
    for (const auto& district : districts) sum += district->races.*percent;
    return sum / districts.size() / 100;
  };
  white = mean(&CountryRaces::white);
  afam = white + mean(&CountryRaces::afam);
}

Age PeopleChances::DrawAge() const {
  const float draw = RandomFraction();
  if (draw < child) return Age::CHILD;
  if (draw < teen) return Age::TEEN;
  return draw < old ? Age::OLD : Age::ADULT;
}

Sex PeopleChances::DrawSex() const { return RandomFraction() < female ? Sex::FEMALE : Sex::MALE; }

Race PeopleChances::DrawRace() const {
  const float draw = RandomFraction();
  if (draw < white) return Race::WHITE;
  return draw < afam ? Race::AFAM : Race::ASIAN;
}

}  // namespace corvantis
