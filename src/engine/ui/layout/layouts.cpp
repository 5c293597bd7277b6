#include "engine/ui/layout/layouts.h"

#include <algorithm>

#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/data/xml.h"
#include "engine/files/file.h"
#include "engine/files/names.h"
#include "engine/scene/world.h"
#include "engine/ui/layout/layoutbuilder.h"

namespace engine {
namespace {

Layouts* current = nullptr;

constexpr const char* STYLES = "styles";

}  // namespace

Layouts::Layouts(std::filesystem::path folder) : folder_(std::move(folder)), previous_(current) {
  current = this;
  try {
    styles_.Load(folder_ / (std::string(STYLES) + ".xml"), [this](const std::string& problem) { Report(problem); });
  } catch (const std::exception& failure) {
    Report(failure.what());
  }
}

Layouts::~Layouts() {
  if (current == this) current = previous_;
}

Layouts& Layouts::Current() { return *current; }

void Layouts::Report(const std::string& problem) {
  ++problems_;
  LogError(problem);
}

std::vector<std::string> Layouts::Names() const {
  std::vector<std::string> names;
  std::error_code failure;
  for (const auto& entry : std::filesystem::directory_iterator(folder_, failure))
    if (entry.path().extension() == ".xml" && entry.path().stem() != STYLES) names.push_back(entry.path().stem());
  std::sort(names.begin(), names.end());
  return names;
}

const XmlFile* Layouts::Find(std::string_view name) {
  const auto known = files_.find(name);
  if (known != files_.end()) return known->second.get();
  std::unique_ptr<XmlFile> file;
  try {
    if (!IsPlainName(name)) throw std::runtime_error("no layout can be named " + std::string(name));
    const std::string fileName = std::string(name) + ".xml";
    file = std::make_unique<XmlFile>(ReadFile(folder_ / fileName), fileName);
  } catch (const std::exception& failure) {
    Report(failure.what());
  }
  return files_.emplace(name, std::move(file)).first->second.get();
}

SceneObject* Layouts::Build(std::string_view name, SceneObject* parent) {
  return LayoutBuilder(*this).Build(name, parent);
}

void Layouts::DefineTemplates(World& world) {
  for (const std::string& name : Names())
    world.DefineTemplate(name,
                         [this, name](SceneObject& top) { LayoutBuilder(*this, &top).Build(name, top.Parent()); });
}

std::vector<std::string> Layouts::EmptyParts(const SceneObject& object) {
  std::vector<std::string> empty;
  for (const auto& component : object.Components()) {
    const Type* type = Type::Find(typeid(*component));
    if (!type) continue;
    for (const Member& member : type->members)
      if (member.saved && member.type().kind == Kind::REFERENCE &&
          !member.type().get(member.In(dynamic_cast<void*>(component.get()))))
        empty.push_back(object.name + ": " + std::string(type->name) + "." + std::string(member.name));
  }
  for (const auto& child : object.Children())
    for (std::string& below : EmptyParts(*child)) empty.push_back(std::move(below));
  return empty;
}

}  // namespace engine
