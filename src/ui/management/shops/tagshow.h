// The pane above a shop's cards: what the squad or the member has now, to compare with.
#pragma once
#include "catalogue/objecttype.h"
#include "engine/scene/component.h"
#include "ui/toolkit/tooltips/tooltipcontent.h"

namespace engine {
class Box;
class Image;
}  // namespace engine

namespace corvantis {

class PersonImage;
class SkillList;

class TagShow final : public engine::Component {
 public:
  static constexpr const char* typeName = "TagShow";
  static void Describe(engine::Members<TagShow>& members);

  // Empty content hides it.
  void UpdateView(TooltipContent content, ObjectType service);

 private:
  engine::Ref<PersonImage> personImage_;
  engine::Ref<engine::Box> plate_;
  engine::Ref<engine::Image> image_;
  engine::Ref<SkillList> skillList_;
};

}  // namespace corvantis
