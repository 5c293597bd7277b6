// A portrait of face, hat and mask, on a plate:
//   <include layout="PersonImage" name="portrait" width="40" height="40" PersonImage.radius="20"/>
//   portrait_->Init(*member.appearance);
#pragma once
#include <string_view>

#include "engine/base/math.h"
#include "engine/scene/component.h"

namespace engine {
class Image;
}

namespace corvantis {

class PersonDetails;

class PersonImage final : public engine::Component {
 public:
  static constexpr const char* typeName = "PersonImage";
  static void Describe(engine::Members<PersonImage>& members);

  void Init(PersonDetails& person);
  // The names of pictures; an empty one leaves its layer out.
  void Init(std::string_view head, std::string_view hat, std::string_view mask);
  // Begins to read the pictures of somebody who will be shown, so that no frame waits for them.
  static void ReadAhead(PersonDetails& person);
  void SetPlate(const engine::Color& color);

 private:
  void Show(engine::Image& layer, std::string_view picture) const;

  float radius_ = 8;
  engine::Ref<engine::Image> headImage_, hatImage_, maskImage_;
};

}  // namespace corvantis
