#include "content/people/persondetails.h"

#include "content/people/facesdatabase.h"
#include "core/text/crc32.h"
#include "engine/base/type.h"

namespace corvantis {

void PersonDetails::Describe(engine::Members<PersonDetails>& m) {
  using P = PersonDetails;
  m("name", &P::name)("surname", &P::surname)("fullName", &P::fullName)("appearance", &P::appearance)("Rank", &P::rank);
  m.NotSaved("FullName", &P::fullName);
  m("photoName", &P::photoName)("photoId", &P::photoId)("maskName", &P::maskName);
  m("hatType", &P::hatType)("previousHatType", &P::previousHatType)("hatName", &P::hatName);
  m("isGearHatEquipped", &P::isGearHatEquipped_);
}

void PersonDetails::Builder::Describe(engine::Members<Builder>& m) {
  using B = Builder;
  m("name", &B::name)("surname", &B::surname)("randomizeSurname", &B::randomizeSurname);
  m("race", &B::race)("age", &B::age)("sex", &B::sex)("isCriminal", &B::isCriminal)("rank", &B::rank);
  m("customPersonDetails", &B::customPersonDetails)("photoName", &B::photoName)("photoId", &B::photoId);
  m("hatType", &B::hatType)("hatName", &B::hatName)("maskName", &B::maskName);
}

std::string PersonDetails::Photo() const {
  const FacesDatabase& faces = FacesDatabase::instance();
  return photoId.empty() ? faces.GetFaceFromSets(appearance, photoName) : faces.GetFaceById(photoId, photoName);
}

std::string PersonDetails::Hat() const {
  const FacesDatabase& faces = FacesDatabase::instance();
  return IsTeamMemberHat(hatType) ? faces.GetTeamMemberHat(hatType) : faces.GetCivilHat(hatName);
}

std::string PersonDetails::Mask() const {
  const bool isOpen = maskName.empty() || maskName == ANY_MASK;
  return FacesDatabase::instance().GetMaskFromName(isOpen ? ChosenMask() : maskName);
}

void PersonDetails::SetHat(HatType type) {
  previousHatType = type;
  if (!isGearHatEquipped_) hatType = type;
}

void PersonDetails::SetGearHat(HatType type) {
  if (!isGearHatEquipped_) previousHatType = hatType;
  hatType = type;
  isGearHatEquipped_ = true;
  maskName = ChosenMask();
}

void PersonDetails::TryToSetPreviousHat() {
  if (previousHatType == HatType::NONE) return;
  hatType = previousHatType;
  isGearHatEquipped_ = false;
  maskName = ChosenMask();
}

std::string PersonDetails::ChosenMask() const {
  if (maskName == NO_MASK || (maskName.empty() && hatType == HatType::NONE)) return NO_MASK;
  const uint32_t number = Crc32::Of(fullName + photoName);
  const std::string mask = FacesDatabase::instance().MaskFor(appearance.age, hatType, number);
  return mask.empty() ? NO_MASK : mask;
}

}  // namespace corvantis
