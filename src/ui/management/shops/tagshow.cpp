#include "ui/management/shops/tagshow.h"

#include "engine/ui/graphics/box.h"
#include "engine/ui/graphics/image.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/lists/skilllist.h"
#include "ui/toolkit/personimage.h"
#include "ui/toolkit/servicelook.h"

namespace corvantis {

void TagShow::Describe(engine::Members<TagShow>& m) {
  m.Base<Component>()("personImage", &TagShow::personImage_)("plate", &TagShow::plate_)("image", &TagShow::image_);
  m("skillList", &TagShow::skillList_);
}
REGISTER_TYPE(TagShow);

void TagShow::UpdateView(TooltipContent content, ObjectType service) {
  Object().SetActive(!content.IsEmpty());
  if (content.IsEmpty()) return;
  SetText(Object(), "nameText", content.title);
  SetText(Object(), "status", content.person ? content.status : content.text);
  personImage_->Object().SetActive(content.person != nullptr);
  personImage_->SetPlate(ServiceTint(service));
  if (content.person) personImage_->Init(*content.person);
  plate_->Object().SetActive(!content.picture.empty());
  plate_->SetColor(ServiceTint(service));
  if (!content.picture.empty()) image_->SetSprite(content.picture);
  std::erase_if(content.skills, [](const Skill& line) { return line.displayOnlyName; });
  skillList_->Show(content.skills);
}

}  // namespace corvantis
