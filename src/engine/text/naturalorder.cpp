/*
 * Compares names with ICU's language-neutral root collation, in which runs of digits count as
 * numbers; the collator is made at the first call and kept.
 */
#include "engine/text/naturalorder.h"

#include <unicode/coll.h>

#include <memory>

namespace engine {
namespace {

std::unique_ptr<icu::Collator> MakeCollator() {
  UErrorCode status = U_ZERO_ERROR;
  std::unique_ptr<icu::Collator> collator(icu::Collator::createInstance(icu::Locale::getRoot(), status));
  collator->setAttribute(UCOL_NUMERIC_COLLATION, UCOL_ON, status);
  return collator;
}

}  // namespace

bool IsListedBefore(std::string_view one, std::string_view other) {
  static const auto collator = MakeCollator();
  UErrorCode status = U_ZERO_ERROR;
  // Equal names give false either way round, as sorting needs.
  return collator->compareUTF8(one, other, status) == UCOL_LESS;
}

}  // namespace engine
