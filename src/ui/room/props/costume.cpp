#include "ui/room/props/costume.h"

#include "engine/scene/sceneobject.h"
#include "engine/space/solid.h"
#include "ui/toolkit/lists/repeat.h"

namespace corvantis {

void Costume::Describe(engine::Members<Costume>& m) {
  m.Base<Component>()("shirt", &Costume::shirt_)("trousers", &Costume::trousers_)("skin", &Costume::skin_);
  m("hair", &Costume::hair_)("clothes", &Costume::clothes_)("looks", &Costume::looks_);
}
REGISTER_TYPE(Costume);

void Costume::Started() {
  for (const auto* parts : {&clothes_, &looks_})
    for (const std::string& part : *parts) Part(Object(), part).SetActive(true);
  const std::pair<const char*, engine::Color> colors[] = {
      {"shirt", shirt_}, {"trousers", trousers_}, {"skin", skin_}, {"hair", hair_}};
  for (engine::Solid* solid : Object().GetAllInChildren<engine::Solid>())
    for (const auto& [tag, color] : colors)
      if (solid->Object().tag == tag) solid->color = color;
}

}  // namespace corvantis
