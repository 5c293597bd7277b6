/*
 * Chooses the symbol for a piece of work: a picture named by the work comes first, then the bar of
 * its onsite kind, then a fixed icon for its type.
 */
#include "catalogue/assets/workicons.h"

#include "content/stage/onsitekind.h"
#include "core/graphics/stringtosprite.h"

namespace corvantis {

Symbol GetWorkIcon(WorkType type) {
  // A kind with a bar wins, so the cases below count only for types that have none. Other types
  // get an empty symbol.
  if (const OnsiteKind* kind = OnsiteKind::WithBar(type)) return {kind->bar->icon, kind->bar->color};
  switch (type) {
    case WorkType::HANDCUFF:
      return {"lock", "police"};
    case WorkType::TICKET:
      return {"receipt", "police"};
    case WorkType::DYING:
      return {"heart-pulse", "medical"};
    case WorkType::REPRIMAND:
      return {"comment-alert", "police"};
    default:
      return {};
  }
}

Symbol GetWorkTooltipSprite(WorkType type, const std::string& iconId, const StringToSprite& pictures) {
  const std::string picture = WORK_PICTURES_FOLDER + iconId;
  return pictures.SpriteContains(picture) ? Symbol{picture} : GetWorkIcon(type);
}

}  // namespace corvantis
