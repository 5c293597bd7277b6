/*
 * Reads layout files on demand, keeps them parsed and hands them to LayoutBuilder. The constructor
 * loads the styles and makes this object the current one. Reading failures are logged and counted
 * rather than thrown; Require is what turns the first of them into an exception. Names lists the
 * folder anew at each call, while Find answers from its cache once a name has been asked for.
 */
#include "engine/ui/layout/layouts.h"

#include <algorithm>
#include <stdexcept>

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

// Remembers the one that was current, so nested instances work like a stack: when the inner one
// ends, the outer one is current again. A failure to read the styles is recorded, and construction
// goes on.
Layouts::Layouts(std::filesystem::path folder) : folder_(std::move(folder)), previous_(current) {
  current = this;
  try {
    styles_.Load(folder_ / (std::string(STYLES) + ".xml"), [this](const std::string& problem) { Report(problem); });
  } catch (const std::exception& failure) {
    ReportUnreadable(failure);
  }
}

Layouts::~Layouts() {
  if (current == this) current = previous_;
}

// Needs a Layouts that is still alive, as the pointer is followed without a test.
Layouts& Layouts::Current() { return *current; }

void Layouts::Report(const std::string& problem) {
  ++problems_;
  LogError(problem);
}

void Layouts::ReportUnreadable(const std::exception& failure) {
  // Only the first failure is kept for Require; the later ones are just logged and counted.
  if (unreadable_.empty()) unreadable_ = failure.what();
  Report(failure.what());
}

// Goes through everything before it throws, so one run logs each unreadable file it meets. A
// failure of the styles, recorded by the constructor, makes it throw as well.
void Layouts::Require(std::span<const char* const> names) {
  for (const char* name : names) Find(name);
  const auto findIncluded = [this](pugi::xml_node element) {
    if (std::string_view(element.name()) == "include") Find(element.attribute("layout").value());
    // False means "not found", which keeps find_node walking through the whole tree.
    return false;
  };
  for (const std::string& name : Names())
    if (const XmlFile* file = Find(name)) file->Root().find_node(findIncluded);
  if (!unreadable_.empty()) throw std::runtime_error(unreadable_);
}

std::vector<std::string> Layouts::Names() const {
  std::vector<std::string> names;
  std::error_code failure;
  // With the error code, a folder that can't be opened gives an empty list instead of an
  // exception.
  for (const auto& entry : std::filesystem::directory_iterator(folder_, failure))
    if (entry.path().extension() == ".xml" && entry.path().stem() != STYLES) names.push_back(entry.path().stem());
  // The order of directory entries is unspecified; sorting makes it the same everywhere.
  std::sort(names.begin(), names.end());
  return names;
}

// A failed read is stored as null, so a missing layout is reported once and not tried again.
const XmlFile* Layouts::Find(std::string_view name) {
  const auto known = files_.find(name);
  if (known != files_.end()) return known->second.get();
  std::unique_ptr<XmlFile> file;
  try {
    // Checked before the name becomes part of a path.
    if (!IsPlainName(name)) throw std::runtime_error("no layout can be named " + std::string(name));
    const std::string fileName = std::string(name) + ".xml";
    file = std::make_unique<XmlFile>(ReadFile(folder_ / fileName), fileName);
  } catch (const std::exception& failure) {
    ReportUnreadable(failure);
  }
  return files_.emplace(name, std::move(file)).first->second.get();
}

SceneObject* Layouts::Build(std::string_view name, SceneObject* parent) {
  return LayoutBuilder(*this).Build(name, parent);
}

// The templates capture this object, so it must outlive their use.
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
    // The cast to void gives the start of the most derived object, which is what the member is
    // looked up in, whatever base the component pointer has.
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
