#include "content/people/appearancetype.h"

#include "engine/base/type.h"

namespace corvantis {

void AppearanceType::Describe(engine::Members<AppearanceType>& m) {
  using A = AppearanceType;
  m("race", &A::race)("sex", &A::sex)("age", &A::age)("voiceSet", &A::voiceSet)("isCriminal", &A::isCriminal);
}

std::string AppearanceType::ToString() const {
  using engine::NameOf;
  return NameOf(race) + ", " + NameOf(sex) + ", " + NameOf(age) + (isCriminal ? ", CRIMINAL" : "");
}

}  // namespace corvantis
