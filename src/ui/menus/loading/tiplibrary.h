// The tips of the loading screen, in their order: data/Films/tips.xml.
#pragma once
#include <string>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

struct TipDefinition {
  static constexpr const char* typeName = "TipDefinition";
  static void Describe(engine::Members<TipDefinition>& members);

  std::string id;
  std::string video;  // a loop in data/Films/Tips

  std::string TitleKey() const { return "text.names.tips_" + id; }
  std::string DescriptionKey() const { return "text.descriptions.tips_" + id; }
};

struct TipLibrary {
  static constexpr const char* typeName = "tips";
  static void Describe(engine::Members<TipLibrary>& members);
  static TipLibrary Shipped();

  std::vector<TipDefinition> tips;
};

}  // namespace corvantis
