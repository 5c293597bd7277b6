/*
 * Names the rules by which free play picks a story, together with the player's own choice to
 * deactivate it.
 */
#include "story/freegamespecification.h"

#include "engine/base/type.h"

namespace corvantis {

void FreegameSpecification::Describe(engine::Members<FreegameSpecification>& m) {
  using C = FreegameSpecification;
  m("tier", &C::tier)("SMLevelFloor", &C::SMLevelFloor)("SMLevelCeiling", &C::SMLevelCeiling);
  m("weatherTag", &C::weatherTag)("lonelySM", &C::lonelySM)("dontReloadSM", &C::dontReloadSM);
  m("ActiveIf", &C::ActiveIf)("userCanDeactivate", &C::userCanDeactivate);
  // This name starts with a capital, unlike the member, so it can't be derived from it.
  m("DontAnswerCalls", &C::dontAnswerCalls)("userHasDeactivated", &C::userHasDeactivated);
}

}  // namespace corvantis
