// A text with markup, in its own colour and style. Layout files give a key or plain text.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/text/textlayout.h"
#include "engine/text/textstyle.h"
#include "engine/ui/graphic.h"
#include "engine/ui/layout/layoutsizes.h"

namespace engine {

class Text final : public Graphic, public Measured {
 public:
  static constexpr const char* typeName = "Text";
  static void Describe(Members<Text>& members);

  Text();

  // Turns the keys of layout files into texts and leaves everything else as it is; set by the game.
  using Lookup = std::function<std::string(std::string_view keyOrText)>;
  static void SetLookup(Lookup lookup);
  // The language has changed: every text that has a key asks again.
  static void LookUpAgain();

  const std::string& GetText() const;
  void SetText(std::string text);  // as it is
  void SetKey(std::string keyOrText);
  const std::string& Key() const { return key_; }

  // Its colour is the graphic's.
  const TextStyle& Style() const { return style_; }
  void SetStyle(const TextStyle& style);
  void SetSize(float size);
  void SetColor(const Color& color) override;

  float PreferredWidth() const;
  float PreferredHeight(float width) const;
  // As it is placed now, counting from the rectangle's lower left corner: links, carets, what is cut.
  const TextLayout& Layout() const;

  void Draw(DrawList& list, const DrawPlace& place) const override;
  LayoutSizes Measure(Axis axis, float width) const override;

 private:
  void MembersChanged() override;
  TextLayout& Made() const;
  void Remake();

  std::string key_;  // empty once a text was set
  mutable std::string text_;
  mutable int language_ = 0;  // in which the key was looked up
  TextStyle style_;
  mutable TextLayout layout_;
  mutable bool made_ = false;
};

}  // namespace engine
