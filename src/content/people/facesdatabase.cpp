#include "content/people/facesdatabase.h"

#include <algorithm>

#include "core/collections/random.h"
#include "engine/base/log.h"
#include "engine/text/utf8.h"

namespace corvantis {
namespace {

using Set = FacesDatabase::Set;

// Most people whom the player sees for long are adults: the staff. tools/pictures/faces.py draws as many.
constexpr int ADULT_FACES = 128, OTHER_FACES = 12;

const Set ONLY_DEFAULT = {FacesDatabase::DEFAULT_FACE_ID};

std::string Word(auto enumerator) { return engine::ToLower(engine::NameOf(enumerator)); }

// "dog_1", "dog_2" …
Set Numbered(const std::string& stem, int count) {
  Set names;
  for (int number = 1; number <= count; ++number) names.push_back(stem + "_" + std::to_string(number));
  return names;
}

std::string NameIn(const Set& set, const std::string& name, const char* otherwise = "") {
  return std::ranges::find(set, name) != set.end() ? name : otherwise;
}

}  // namespace

FacesDatabase::FacesDatabase()
    : idFaces{{"dog", Numbered("dog", 6)}, {"robot", Numbered("robot", 2)}},
      civilHats(Numbered("hat_civil", 9)),
      costumes{"hat_armor",   "hat_ghost",  "hat_headscarf", "hat_helmet", "hat_pajamas",   "hat_parka",
               "hat_plastic", "hat_rabbit", "hat_suit",      "hat_towel",  "hat_tracksuit", "hat_veil"},
      teamMemberMasks(Numbered("mask_team", 2)),
      civilMasks(Numbered("mask_civil", 6)),
      childMasks(Numbered("mask_child", 3)) {
  for (const Race race : {Race::AFAM, Race::ASIAN, Race::WHITE})
    for (const Sex sex : {Sex::FEMALE, Sex::MALE})
      for (const Age age : {Age::ADULT, Age::CHILD, Age::OLD, Age::TEEN})
        appearanceFaces[{race, sex, age}] =
            Numbered(Word(race) + "_" + Word(sex) + "_" + Word(age), age == Age::ADULT ? ADULT_FACES : OTHER_FACES);
  for (const engine::Enumerator& hat : EnumeratorsOf(HatType{}))
    if (const auto type = static_cast<HatType>(hat.value); IsTeamMemberHat(type))
      defaultHats[type] = "hat_" + Word(type);
}

void FacesDatabase::AddFace(const std::string& id, const std::string& name, std::string picture) {
  Set& faces = idFaces[id];
  if (NameIn(faces, name).empty()) facePictures_[{id, name}] = std::move(picture);
  faces.push_back(name);
}

const Set& FacesDatabase::FacesOf(const AppearanceType& appearance) const {
  auto found = appearanceFaces.find(appearance);
  if (found == appearanceFaces.end()) found = appearanceFaces.find(appearance.NonCriminalVersion());
  if (found != appearanceFaces.end() && !found->second.empty()) return found->second;
  engine::LogWarning("Missing faces set for: " + appearance.ToString() + ". Using default");
  return ONLY_DEFAULT;
}

const Set& FacesDatabase::FacesOf(const std::string& id) const {
  const auto found = idFaces.find(id);
  if (found != idFaces.end() && !found->second.empty()) return found->second;
  engine::LogWarning("Missing faces with id: " + id + ". Using default");
  return ONLY_DEFAULT;
}

std::string FacesDatabase::RandomizeFace(const AppearanceType& appearance) const {
  return RandomElement(FacesOf(appearance));
}

std::string FacesDatabase::GetFaceFromSets(const AppearanceType& appearance, const std::string& name) const {
  return name == DEFAULT_FACE_ID ? name : NameIn(FacesOf(appearance), name, DEFAULT_FACE_ID);
}

std::string FacesDatabase::RandomizeFaceById(const std::string& id) const { return RandomElement(FacesOf(id)); }

std::string FacesDatabase::GetFaceById(const std::string& id, const std::string& name) const {
  if (const auto added = facePictures_.find({id, name}); added != facePictures_.end()) return added->second;
  return NameIn(FacesOf(id), name, DEFAULT_FACE_ID);
}

std::string FacesDatabase::RandomizeCivilHat() const { return RandomElementOrDefault(civilHats); }

std::string FacesDatabase::GetCivilHat(const std::string& name) const {
  return NameIn(civilHats, name) + NameIn(costumes, name);
}

std::string FacesDatabase::GetTeamMemberHat(HatType type) const {
  if (type == HatType::CIVIL) engine::LogError("Tried to get hat of type: CIVIL from team members hats and failed");
  const auto own = countryHats.find(country_);
  const Hats& hats = own == countryHats.end() ? defaultHats : own->second;
  const auto hat = hats.find(type);
  return hat == hats.end() ? "" : hat->second;
}

std::string FacesDatabase::MaskFor(Age age, HatType hat, uint32_t number) const {
  const Set& masks = age == Age::CHILD ? childMasks : IsTeamMemberHat(hat) ? teamMemberMasks : civilMasks;
  return masks.empty() || number % peoplePerMask != 0 ? "" : masks[number / peoplePerMask % masks.size()];
}

std::string FacesDatabase::GetMaskFromName(const std::string& name) const {
  for (const Set* masks : {&teamMemberMasks, &civilMasks, &childMasks})
    if (!NameIn(*masks, name).empty()) return name;
  return {};
}

}  // namespace corvantis
