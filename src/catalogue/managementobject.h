#pragma once
#include <string>

#include "catalogue/objecttype.h"
#include "engine/base/members.h"

namespace corvantis {

// A kind of thing that the player can buy. One object is shared by all who own such a thing.
class ManagementObject {
 public:
  static constexpr const char* typeName = "ManagementObject";
  static void Describe(engine::Members<ManagementObject>& members);

  std::string id;  // unique among its kind
  std::string name, description;
  ObjectType type = ObjectType::NONE;
  int price = 0;
  std::string iconName;  // of its picture, without the folder

  std::string GetToolTip() const;
};

}  // namespace corvantis
