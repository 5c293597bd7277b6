/*
 * Logs the failures of NiceDictionary; only the null read also throws here, the rest is left to
 * the caller.
 */
#include "core/collections/nicedictionary.h"

#include "engine/base/callstack.h"
#include "engine/base/log.h"

namespace corvantis::detail {

void LogMissingKey(const std::string& key) {
  engine::LogError("nice dictionary catch1 key=" + key);
  engine::LogError("Key/ID Not Found: '" + CheckKey(key) + "'");
}

void LogDuplicateKey(const std::string& key) {
  // Add returns normally after a duplicate, so the call stack is what leads to the culprit.
  engine::LogError("Key/ID already exists error: '" + CheckKey(key) + "' \n" + engine::CallStack());
}

void LogNullKey() { engine::LogError("Argument Exception (Key/ID problem): (null)"); }

void FailReadingNullKey() {
  engine::LogError("nice dictionary catch2 key=");
  engine::LogException(std::invalid_argument("a key can't be null"));
  // Handlers for std::out_of_range don't catch this one.
  throw std::exception();
}

}  // namespace corvantis::detail
