// Makes the objects that a layout file describes.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <unordered_set>
#include <utility>
#include <vector>

#include "engine/base/type.h"
#include "engine/ui/layout/layoutattribute.h"

namespace engine {

class Component;
class Layouts;
class Responsive;
class SceneObject;
class XmlFile;
enum class ScreenForm;

class LayoutBuilder {
 public:
  // With an object, the layout's top element is made of that one.
  explicit LayoutBuilder(Layouts& layouts, SceneObject* top = nullptr) : layouts_(layouts), given_(top) {}

  // Gives null if the layout isn't found or its root makes no object, and throws
  // std::runtime_error if a reference that is needed finds nothing. The state below isn't reset,
  // so a builder serves for one call.
  SceneObject* Build(std::string_view layout, SceneObject* parent);

 private:
  struct Part {  // a component that isn't on its object yet
    const Type* type;
    // Points to the start of an object of the type above; shared, so that the scene object can
    // take it over.
    std::shared_ptr<void> component;
  };
  // A member that holds other elements of the layout.
  struct Reference {
    // The component, or the described part within it that has the member.
    void* component;
    const Member* member;
    std::string names;  // empty: the member's own
    std::string source;
    // Set by Create; the search for the names starts here.
    SceneObject* object = nullptr;
  };
  struct Element;

  SceneObject* BuildLayout(std::string_view layout, SceneObject* parent, const std::vector<LayoutAttribute>& further);
  SceneObject* BuildNode(const XmlFile& file, const pugi::xml_node& node, SceneObject* parent,
                         const std::vector<LayoutAttribute>& further);
  // Takes a copy of the attributes, since it removes the layout's name before passing the others
  // on.
  SceneObject* BuildInclude(const std::string& source, std::vector<LayoutAttribute> attributes, SceneObject* parent);
  SceneObject& Create(Element& element, SceneObject* parent);

  std::vector<LayoutAttribute> WithStyles(const std::vector<LayoutAttribute>& attributes);
  void ReadForAllForms(Element& element, std::vector<LayoutAttribute> attributes);
  void ReadVariant(Element& element, ScreenForm form, const std::vector<LayoutAttribute>& attributes);
  void KeepSettings(Element& element, Element& variant, size_t form);
  void Read(Element& element, const std::vector<LayoutAttribute>& attributes);
  void Read(Element& element, const LayoutAttribute& attribute);
  bool ReadMember(Element& element, Part& part, std::string_view member, const LayoutAttribute& attribute);
  Part* AddPart(Element& element, std::string_view typeName, const std::string& source);

  void Connect(const Reference& reference);
  void Miss(const Reference& reference, std::string_view name, const Type& wanted);
  void* FindPart(SceneObject& below, std::string_view name, const Type& wanted) const;
  void Report(const std::string& source, const std::string& problem);

  Layouts& layouts_;
  // Gathered while elements are created, connected when all of them exist.
  std::vector<Reference> references_;
  std::vector<Responsive*> responsive_;
  // FindPart doesn't look inside these from outside.
  std::unordered_set<const SceneObject*> templates_;
  // The object to use for the first element, if there is one, and the first that was made.
  SceneObject *given_, *top_ = nullptr;
  // Kept until the end, as Build switches the top on last.
  bool topActive_ = true;
  bool lacksParts_ = false;
  int depth_ = 0;
};

}  // namespace engine
