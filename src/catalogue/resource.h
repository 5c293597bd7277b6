#pragma once
#include <string>

#include "engine/base/members.h"

namespace corvantis {

// Something that the player owns. A save holds only the id of its type; the catalogue has the rest.
class Resource {
 public:
  static constexpr const char* typeName = "Resource";
  static void Describe(engine::Members<Resource>& members);

  std::string ofTypeId;  // empty for persons
};

}  // namespace corvantis
