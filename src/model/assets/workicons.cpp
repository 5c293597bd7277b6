/*
 * Chooses the symbol for a kind of work. GetWorkTooltipSprite prefers a picture made for the
 * icon's id, and where there is none it falls back on the fixed symbol that GetWorkIcon has for
 * the type.
 */
#include "model/assets/workicons.h"

#include "model/assets/stringtosprite.h"

namespace corvantis {

Symbol GetWorkIcon(WorkType type) {
  // There is no default case, so a compiler can warn when a new type is not handled here. A value
  // without a case gets the empty symbol at the end.
  switch (type) {
    case WorkType::FIRE:
      return {"fire", "fire"};
    case WorkType::TECH:
      return {"wrench", "fire"};
    case WorkType::POLICE:
      return {"clipboard-text", "police"};
    case WorkType::MEDICAL:
      return {"needle", "medical"};
    case WorkType::HANDCUFF:
      return {"lock", "police"};
    case WorkType::TICKET:
      return {"receipt", "police"};
    case WorkType::DEAD:
      return {"heart-broken", "medical"};
    case WorkType::SEARCH:
    case WorkType::ONSITE_SEARCH:
      return {"magnify"};
    case WorkType::DYING:
      return {"heart-pulse", "medical"};
    case WorkType::REPRIMAND:
      return {"comment-alert", "police"};
    case WorkType::BOMB:
      return {"timer", "police"};
  }
  return {};
}

Symbol GetWorkTooltipSprite(WorkType type, const std::string& iconId, const StringToSprite& pictures) {
  // The two are joined as they stand, with no slash put between them.
  const std::string picture = WORK_PICTURES_FOLDER + iconId;
  return pictures.SpriteContains(picture) ? Symbol{picture} : GetWorkIcon(type);
}

}  // namespace corvantis
