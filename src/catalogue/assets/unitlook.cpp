/*
 * Maps services, states and members of units to a symbol, made of an icon and mostly a colour
 * name, or to a colour alone. The functions keep no state and depend on nothing but their
 * argument. What they return are names, which are resolved elsewhere.
 */
#include "catalogue/assets/unitlook.h"

namespace corvantis {

std::string_view GetServiceColor(ObjectType service) {
  switch (service) {
    case ObjectType::POLICE:
      return "police";
    case ObjectType::MEDICAL:
      return "medical";
    case ObjectType::FIRE:
      return "fire";
    case ObjectType::ARMY:
      return "army";
    // The other results are names; this one is a colour value and needs no entry in a table.
    default:
      return "#FF00FF";
  }
}

Symbol GetIconForStatus(UnitStatusType status) {
  // There is no default case, so that a compiler can warn when a status is added without a look. A
  // value outside the enumeration reaches the empty symbol at the end.
  switch (status) {
    case UnitStatusType::IDLE:
      return {"check", "unitWorking"};
    case UnitStatusType::CHASING:
      return {"run", "unitInDanger"};
    case UnitStatusType::GOING:
      return {"navigation", "unitWorking"};
    case UnitStatusType::GOING_TO_INCIDENT:
    // Both journeys look the same on purpose of this shared case; plain GOING has an icon of its
    // own.
    case UnitStatusType::GOING_TO_BASE:
      return {"flag-variant", "unitWorking"};
    case UnitStatusType::SOLVING_INCIDENT:
      return {"account-location", "unitWorking"};
    case UnitStatusType::INACTIVE:
    case UnitStatusType::IMMOBILIZED:
      return {"close-octagon", "unitOff"};
    case UnitStatusType::FIGHTING:
      return {"target", "unitInDanger"};
    case UnitStatusType::PATROLLING:
      return {"routes", "unitWorking"};
    case UnitStatusType::DEAD:
      return {"heart-broken", "unitOff"};
    case UnitStatusType::DEPLOYED:
      return {"map-marker", "unitOff"};
  }
  return {};
}

Symbol GetSpriteForTeamMember(MemberType member) {
  switch (member) {
    case MemberType::FIREMAN:
      return {"fire", "fire"};
    case MemberType::FIRE_SERGEANT:
      return {"chevron-double-up", "fire"};
    case MemberType::MEDIC:
      return {"hospital", "medical"};
    case MemberType::DOCTOR:
      return {"stethoscope", "medical"};
    case MemberType::POLICE_SERGEANT:
      return {"chevron-double-up", "police"};
    case MemberType::DOG:
      return {"paw", "police"};
    case MemberType::ROBOT:
      // A picture's path instead of a short icon name, and without a colour.
      return {"Graphics/Icons/Equipment/e_roboarm"};
    // Members without a case of their own look like police.
    default:
      return {"shield", "police"};
  }
}

// Whatever isn't medical gets the lock, not just the police.
Symbol GetTransportIcon(ObjectType service) {
  return {service == ObjectType::MEDICAL ? "seat-flat" : "lock", "secondText"};
}

Symbol GetDisabledIcon(bool byWeather) { return {byWeather ? "weather-windy" : "close-octagon", "attention"}; }

}  // namespace corvantis
