// Skills as lines with a bar each: <include layout="SkillList" name="skills"/>
#pragma once
#include <vector>

#include "engine/scene/component.h"

namespace corvantis {

struct Skill;

class SkillList final : public engine::Component {
 public:
  static constexpr const char* typeName = "SkillList";
  static void Describe(engine::Members<SkillList>& members);

  // Without any the list is hidden.
  void Show(const std::vector<Skill>& skills);

 private:
  engine::Ref<engine::SceneObject> skillTemplate_;
};

}  // namespace corvantis
