// A picture: whole, or stretched between corners that keep their size.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/graphics/sprite.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout/layoutsizes.h"

namespace engine {

class Image final : public Graphic, public Measured {
 public:
  static constexpr const char* typeName = "Image";
  static void Describe(Members<Image>& members);

  // Finds pictures by name; set by the application.
  using Finder = std::function<Sprite(std::string_view name)>;
  static void SetFinder(Finder finder);

  // Without a sprite nothing is shown.
  const Sprite& GetSprite() const;
  void SetSprite(const Sprite& sprite);
  void SetSprite(std::string_view name);
  const std::string& SpriteName() const { return spriteName_; }  // empty for one that was set without a name

  void SetRadius(float radius);  // rounds the corners

  void Draw(DrawList& list, const DrawPlace& place) const override;
  LayoutSizes Measure(Axis axis, float width) const override;

 private:
  void MembersChanged() override;
  void DrawSliced(DrawList& list, const Rect& rect, const Color& color) const;

  std::string spriteName_;
  mutable Sprite sprite_;  // looked up when it is first needed
  bool keepsAspect_ = true;
  float radius_ = 0;
  Vector4 slices_;  // borders that are not stretched, in pixels of the picture: left, bottom, right, top
};

}  // namespace engine
