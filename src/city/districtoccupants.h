// What a district needs of the units that are registered in it. They unregister before they go.
#pragma once
#include <memory>

#include "model/catalogue/objecttype.h"

namespace corvantis {

class District;

class IDistrictUnit {
 public:
  virtual ObjectType SquadType() const = 0;
  virtual bool ControlledByDispatcher() const = 0;
  virtual bool IsInNormalState() const = 0;
  virtual void AssignToDistrict(const std::shared_ptr<District>& district) = 0;
  virtual void ReturnToDispatcher() = 0;

 protected:
  ~IDistrictUnit() = default;
};

}  // namespace corvantis
