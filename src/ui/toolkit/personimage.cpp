#include "ui/toolkit/personimage.h"

#include "catalogue/assets/assettablelibrary.h"
#include "content/people/persondetails.h"
#include "engine/scene/sceneobject.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/image.h"

namespace corvantis {

void PersonImage::Describe(engine::Members<PersonImage>& m) {
  m.Base<Component>()("radius", &PersonImage::radius_)("headImage", &PersonImage::headImage_);
  m("hatImage", &PersonImage::hatImage_)("maskImage", &PersonImage::maskImage_);
}
REGISTER_TYPE(PersonImage);

void PersonImage::Init(PersonDetails& person) { Init(person.Photo(), person.Hat(), person.Mask()); }

void PersonImage::Init(std::string_view head, std::string_view hat, std::string_view mask) {
  Object().Get<engine::Box>()->SetRadius(radius_);
  Show(*headImage_, head);
  Show(*hatImage_, hat);
  Show(*maskImage_, mask);
}

void PersonImage::ReadAhead(PersonDetails& person) {
  for (const std::string& picture : {person.Photo(), person.Hat(), person.Mask()})
    AssetTableLibrary::instance->stringToSprite.ReadAhead(picture);
}

void PersonImage::SetPlate(const engine::Color& color) { Object().Get<engine::Box>()->SetColor(color); }

void PersonImage::Show(engine::Image& layer, std::string_view picture) const {
  layer.Object().SetActive(!picture.empty());
  layer.SetRadius(radius_);
  if (!picture.empty()) layer.SetSprite(picture);
}

}  // namespace corvantis
