/*
 * Lists the fields of TextStyle under fixed names by chained calls on one Members object, so that
 * whatever works through Members can reach them by name.
 */
#include "engine/text/textstyle.h"

#include "engine/base/type.h"

namespace engine {

void TextStyle::Describe(Members<TextStyle>& m) {
  using S = TextStyle;
  m("weight", &S::weight)("italic", &S::italic)("size", &S::size)("lineHeight", &S::lineHeight);
  m("letterSpacing", &S::letterSpacing)("horizontal", &S::horizontal)("vertical", &S::vertical);
  m("markup", &S::markup)("tabularDigits", &S::tabularDigits)("wrap", &S::wrap)("ellipsis", &S::ellipsis);
  m("outline", &S::outline)("outlineColor", &S::outlineColor);
  m("maxLines", &S::maxLines)("minSize", &S::minSize)("maxSize", &S::maxSize);
}

}  // namespace engine
