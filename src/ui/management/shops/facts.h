// The small figures on a card, each behind its icon. The card includes the layout "Facts".
#pragma once
#include <optional>
#include <string>
#include <vector>

namespace engine {
class SceneObject;
}

namespace corvantis {

class PersonResource;
class VehicleType;

struct CardFact {
  std::string icon, text;
};

void ShowFacts(engine::SceneObject& card, const std::vector<CardFact>& facts);

// Speed and seats, then its places for passengers or else its water, and where given what it will cost each duty.
std::vector<CardFact> VehicleFacts(const VehicleType& vehicle, std::optional<int> upkeep = {});
// Driving, the skill of the service and the salary; of a dispatcher the pace and, once hired, the districts.
std::vector<CardFact> PersonFacts(const PersonResource& person, bool isForHire);

}  // namespace corvantis
