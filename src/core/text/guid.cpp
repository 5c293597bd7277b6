/*
 * Fills a UUID's sixteen bytes with one draw each and writes them as hex text.
 */
#include "core/text/guid.h"

#include <boost/uuid/uuid_io.hpp>

#include "engine/base/chance.h"

namespace corvantis {

std::string NewGuid() {
  boost::uuids::uuid guid;
  for (auto& byte : guid) byte = static_cast<uint8_t>(engine::Chance().Next());
  return boost::uuids::to_string(guid);
}

}  // namespace corvantis
