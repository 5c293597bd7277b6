// Overrides how much room an element asks for.
#pragma once
#include "engine/scene/component.h"
#include "engine/ui/layout/layoutsizes.h"

namespace engine {

class LayoutElement final : public Component {
 public:
  static constexpr const char* typeName = "LayoutElement";
  static void Describe(Members<LayoutElement>& members);

  static constexpr float UNSET = -1;  // as the content needs

  float Preferred(Axis axis) const { return axis == Axis::HORIZONTAL ? preferredWidth_ : preferredHeight_; }
  float Maximum(Axis axis) const { return axis == Axis::HORIZONTAL ? maxWidth_ : maxHeight_; }
  bool IgnoresLayout() const { return ignoresLayout_; }
  void SetMinimum(Axis axis, float size);
  void SetPreferred(Axis axis, float size);
  void SetIgnoresLayout(bool ignores);  // stays where its anchors put it

  void Apply(Axis axis, LayoutSizes& sizes) const;

 private:
  void MembersChanged() override;
  void Set(float& member, float value);

  float minWidth_ = UNSET, minHeight_ = UNSET, preferredWidth_ = UNSET, preferredHeight_ = UNSET;
  // The greatest limits what the content prefers.
  float maxWidth_ = UNSET, maxHeight_ = UNSET, flexibleWidth_ = UNSET, flexibleHeight_ = UNSET;
  bool ignoresLayout_ = false;
};

}  // namespace engine
