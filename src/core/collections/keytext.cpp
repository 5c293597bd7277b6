/*
 * Swaps an empty text for a placeholder and returns others unchanged.
 */
#include "core/collections/keytext.h"

namespace corvantis {

std::string CheckKey(std::string key) { return key.empty() ? "(empty key/ID)" : key; }

}  // namespace corvantis
