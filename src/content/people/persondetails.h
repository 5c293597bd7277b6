// Who somebody is:  PersonDetails::Builder{.age = Age::ADULT, .isCriminal = true}.Build()
#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "content/people/appearancetype.h"
#include "content/people/hattype.h"
#include "engine/base/members.h"

namespace corvantis {

class DistrictsData;

class PersonDetails {
 public:
  static constexpr const char* typeName = "PersonDetails";
  static void Describe(engine::Members<PersonDetails>& members);

  static constexpr const char *NO_MASK = "none", *ANY_MASK = "any";

  // What the caller knows of a new person; the rest is drawn as it would be in the current city.
  struct Builder {
    static constexpr const char* typeName = "PersonBuilder";
    static void Describe(engine::Members<Builder>& members);

    std::string name, surname;
    Race race = Race::NONE;
    Age age = Age::NONE;
    Sex sex = Sex::NONE;
    CustomPersonDetails customPersonDetails = CustomPersonDetails::NONE;  // asks for this one instead of a new person
    int rank = 0;
    bool isCriminal = false;
    bool randomizeSurname = true;
    std::string photoName;
    std::string photoId;  // of a special set of faces, "dog"
    HatType hatType = HatType::CIVIL;
    std::string hatName;
    std::string maskName = ANY_MASK;

    // Unless a uniform's hat is set already.
    void SetHatIfNull(HatType type);
    std::shared_ptr<PersonDetails> Build() const;

    // People built from now on are named and look like those of the city; null is logged and gives the default.
    static void InitializeNames(const DistrictsData* city);
    static void InitializeNames(std::string_view countryCode);
  };

  std::string name, surname, fullName;
  AppearanceType appearance;
  int rank = 0;
  std::string photoName;
  std::string photoId;  // empty: the face belongs to the appearance
  HatType hatType = HatType::NONE;
  HatType previousHatType = HatType::NONE;  // worn again after a gear's hat
  std::string hatName;                      // of a civil hat
  std::string maskName;

  // The names of the portrait's pictures; empty where no hat or mask is worn.
  std::string Photo() const;
  std::string Hat() const;
  std::string Mask() const;

  // The person's own hat, which stays off while that of a gear is on.
  void SetHat(HatType type);
  void SetGearHat(HatType type);
  void TryToSetPreviousHat();

 private:
  std::string ChosenMask() const;

  bool isGearHatEquipped_ = false;
};

}  // namespace corvantis
