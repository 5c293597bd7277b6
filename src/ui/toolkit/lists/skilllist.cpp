/*
 * Shows one line per skill through Repeat, which uses the lines of earlier calls again, so the
 * fill sets every part anew.
 */
#include "ui/toolkit/lists/skilllist.h"

#include "catalogue/skill.h"
#include "core/text/localformat.h"
#include "engine/ui/graphics/bar.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {

void SkillList::Describe(engine::Members<SkillList>& m) {
  m.Base<Component>()("skillTemplate", &SkillList::skillTemplate_);
}
REGISTER_TYPE(SkillList);

void SkillList::Show(const std::vector<Skill>& skills) {
  Object().SetActive(!skills.empty());
  Repeat(*skillTemplate_, skills, [](engine::SceneObject& line, const Skill& skill) {
    SetText(line, "name", skill.name);
    // An empty text hides the element, so a skill with displayOnlyName shows neither value nor
    // bar.
    SetText(line, "value", skill.displayOnlyName ? "" : LocalFormat(skill.format, skill.value));
    auto& bar = Part<engine::Bar>(line, "bar");
    bar.Object().SetActive(!skill.displayOnlyName);
    // A maximum of 0 or less mustn't be divided by.
    bar.SetFilled(skill.maxValue > 0 ? skill.value / skill.maxValue : 0);
  });
}

}  // namespace corvantis
