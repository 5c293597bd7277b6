// The faces, hats and masks that people can have, by the names of their pictures. Saves hold these names: sets may
// grow, but a name must stay. Mods add theirs at the start.
#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "content/people/appearancetype.h"
#include "content/people/hattype.h"
#include "core/update/singleton.h"

namespace corvantis {

class FacesDatabase : public Singleton<FacesDatabase> {
 public:
  using Set = std::vector<std::string>;
  using Hats = std::map<HatType, std::string>;

  static constexpr const char* DEFAULT_FACE_ID = "default";

  // With the game's own sets.
  FacesDatabase();

  std::map<AppearanceType, Set> appearanceFaces;
  std::map<std::string, Set> idFaces;  // "dog", "robot"
  Set civilHats;
  Set costumes;      // worn like a civil hat, but only by those of whom a text tells it
  Hats defaultHats;  // of uniforms
  std::map<std::string, Hats, std::less<>> countryHats;  // by country code, in capitals
  Set teamMemberMasks, civilMasks, childMasks;
  uint32_t peoplePerMask = 25;  // of those who might wear one; the others show their faces

  // One whose picture has another name than the face. Of two with one name in a set, the first is shown.
  void AddFace(const std::string& id, const std::string& name, std::string picture);
  // Uniforms get the hats of this country, if it has its own.
  void InitializeHatProvider(std::string_view countryCode) { country_ = countryCode; }

  // The default face stands in for a missing set, with a warning, and for a name that the set no longer has.
  std::string RandomizeFace(const AppearanceType& appearance) const;
  std::string GetFaceFromSets(const AppearanceType& appearance, const std::string& name) const;
  std::string RandomizeFaceById(const std::string& id) const;
  std::string GetFaceById(const std::string& id, const std::string& name) const;

  // These are empty where there is none.
  std::string RandomizeCivilHat() const;
  std::string GetCivilHat(const std::string& name) const;
  std::string GetTeamMemberHat(HatType type) const;
  // By a number that is the person's own, not by chance: a view may be the first to ask.
  std::string MaskFor(Age age, HatType hat, uint32_t number) const;
  std::string GetMaskFromName(const std::string& name) const;

 private:
  const Set& FacesOf(const AppearanceType& appearance) const;
  const Set& FacesOf(const std::string& id) const;

  std::string country_;
  std::map<std::pair<std::string, std::string>, std::string> facePictures_;  // by id and name
};

}  // namespace corvantis
