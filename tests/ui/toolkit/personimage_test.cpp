#include <gmock/gmock.h>

#include "content/people/facesdatabase.h"
#include "support/datafolder.h"

namespace corvantis {
namespace {

TEST(Portraits, EveryFaceHatAndMaskHasItsPicture) {
  const FacesDatabase faces;
  std::vector sets{faces.civilHats,  faces.costumes,   faces.teamMemberMasks,
                   faces.civilMasks, faces.childMasks, {faces.DEFAULT_FACE_ID}};
  for (const auto& [looks, set] : faces.appearanceFaces) sets.push_back(set);
  for (const auto& [id, set] : faces.idFaces) sets.push_back(set);
  for (const auto& [type, hat] : faces.defaultHats) sets.push_back({hat});
  for (const FacesDatabase::Set& set : sets)
    for (const std::string& name : set) EXPECT_TRUE(exists(DataFolder() / "Faces" / (name + ".png"))) << name;
}

}  // namespace
}  // namespace corvantis
