// Puts a text into tags, each call around what is there already:
//   RichTextBuilder(name).ChangeToBold().ChangeColor("207EBB").GetResult()
#pragma once
#include <string>
#include <string_view>

#include "engine/text/format.h"

namespace corvantis {

class RichTextBuilder {
 public:
  explicit RichTextBuilder(std::string text) : text_(std::move(text)) {}
  const std::string& GetResult() const { return text_; }

  RichTextBuilder& ChangeToBold() { return Wrap("<b>{0}</b>"); }
  RichTextBuilder& ChangeSize(int percent) { return Wrap("<size={1}%>{0}</size>", percent); }
  RichTextBuilder& ChangeLineAlignment(std::string_view align) { return Wrap("<align={1}>{0}</align>", align); }
  RichTextBuilder& ChangeColor(std::string_view hexDigits) { return Wrap("<color=#{1}>{0}</color>", hexDigits); }
  RichTextBuilder& ChangePosition(int percent) { return Wrap("<pos={1}%>{0}</pos>", percent); }
  RichTextBuilder& AddSpace(int em) { return Wrap("<space={1}em>{0}", em); }
  RichTextBuilder& AddVerticalOffSet(float em) { return Wrap("<voffset={1}em>{0}</voffset>", em); }
  RichTextBuilder& SupText() { return Wrap("<sup>{0}</sup>"); }
  RichTextBuilder& SubText() { return Wrap("<sub>{0}</sub>"); }

 private:
  RichTextBuilder& Wrap(std::string_view tags, const auto&... value) {
    text_ = engine::Format(tags, text_, value...);
    return *this;
  }

  std::string text_;
};

}  // namespace corvantis
