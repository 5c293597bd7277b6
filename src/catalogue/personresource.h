#pragma once
#include <memory>
#include <string>

#include "catalogue/objecttype.h"
#include "catalogue/resource.h"
#include "catalogue/sortorders.h"
#include "content/people/persondetails.h"
#include "engine/base/members.h"

namespace corvantis {

// Somebody whom the player hires: a team member or a dispatcher.
class PersonResource : public Resource {
 public:
  static constexpr const char* typeName = "PersonResource";
  static void Describe(engine::Members<PersonResource>& members);

  virtual ~PersonResource() = default;

  std::shared_ptr<PersonDetails> appearance;
  float experience = 0;
  ObjectType type = ObjectType::NONE;
  int price = 0;  // of hiring

  // Makes a new person, as opposed to one from a save: identity and price.
  virtual void InitNew(PersonDetails::Builder builder);
  std::string FullName() const { return appearance ? appearance->fullName : "unnamed"; }
  void UpdatePrice() { price = GetPersonPrice(); }

  virtual bool HasSkills() const = 0;
  virtual std::string OccupationName() const { return {}; }

  virtual int GetPersonPrice() const = 0;
  virtual int GetPriceWithoutGear() const = 0;
  virtual int GetSalary() const = 0;  // a duty

  virtual float GetDrivingSkill() const = 0;
  virtual float GetAccuracySkill() const = 0;
  virtual float GetSuspectSkill() const = 0;
  virtual float GetInjuredSkill() const = 0;
  virtual float GetDyingSkill() const = 0;
  virtual float GetFireSkill() const = 0;
  virtual float GetTechSkill() const = 0;
  virtual float GetSearchSkill() const = 0;
  virtual float GetBombSkill() const = 0;

  static int Compare(const PersonResource* x, const PersonResource* y, MemberSortOrder order);
};

}  // namespace corvantis
