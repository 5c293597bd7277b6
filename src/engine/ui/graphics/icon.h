// One of the interface's icons, by name, in the middle of its rectangle.
#pragma once
#include <string>

#include "engine/text/textlayout.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout/layoutsizes.h"

namespace engine {

// Measured by its size alone, so a layout can place it before its text layout exists.
class Icon final : public Graphic, public Measured {
 public:
  static constexpr const char* typeName = "Icon";
  static void Describe(Members<Icon>& members);

  Icon() : Graphic(false) {}

  const std::string& Name() const { return icon_; }
  void SetName(std::string name);
  float Size() const { return size_; }
  void SetSize(float size);
  void SetColor(const Color& color) override;

  void Draw(DrawList& list, const DrawPlace& place) const override;
  LayoutSizes Measure(Axis axis, float width) const override;

 private:
  void MembersChanged() override;
  std::string icon_;
  float size_ = 20;
  // Built by Draw, which is const, from the name, size and colour.
  mutable TextLayout layout_;
  // Whether layout_ still fits the members; whatever changes one of those three must clear it.
  mutable bool made_ = false;
};

}  // namespace engine
