/*
 * Turns the XML of a layout into a tree of scene objects. BuildNode gathers an element's
 * attributes and those of its styles, reads them into components that have no object yet, lets
 * Create put these on an object, and goes on to the children. References between elements are only
 * noted on the way; Build connects them once the whole tree stands, since they may name elements
 * that come later. Mistakes in a file are reported with their place and building goes on, but a
 * reference that finds nothing makes Build throw at the end.
 */
#include "engine/ui/layout/layoutbuilder.h"

#include <algorithm>
#include <iterator>
#include <stdexcept>

#include "engine/base/value.h"
#include "engine/data/xml.h"
#include "engine/scene/world.h"
#include "engine/space/place.h"
#include "engine/text/words.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvasgroup.h"
#include "engine/ui/graphics/box.h"
#include "engine/ui/layout/layoutelement.h"
#include "engine/ui/layout/layoutplace.h"
#include "engine/ui/layout/layouts.h"
#include "engine/ui/layout/layoutvalue.h"
#include "engine/ui/layout/responsive.h"
#include "engine/ui/rectangle.h"

namespace engine {
namespace {

constexpr int MAX_DEPTH = 64;  // of elements within elements; layouts that include themselves end there

bool IsReference(const Type& type) {
  return type.kind == Kind::REFERENCE || (type.kind == Kind::LIST && type.element().kind == Kind::REFERENCE);
}

// Points to the object without owning it: the shared_ptr shares an empty owner, so it never
// deletes the part and doesn't keep it alive either.
std::shared_ptr<void> Borrowed(void* object) { return {std::shared_ptr<void>(), object}; }

// What a reference of this type can hold of the object; null: nothing.
void* PartOf(SceneObject& object, const Type& wanted) {
  // A scene object isn't one of its own components, so the loop below wouldn't find it.
  if (&wanted == &TypeOf<SceneObject>()) return &object;
  for (const auto& component : object.Components()) {
    // The type found is that of the most derived class, so Cast needs the address where that whole
    // object begins. The Component inside may lie elsewhere when a class has several bases.
    const Type* type = Type::Find(typeid(*component));
    if (void* part = type ? type->Cast(dynamic_cast<void*>(component.get()), wanted) : nullptr) return part;
  }
  return nullptr;
}

bool StandsInSpace(std::string_view element, const SceneObject* parent) {
  // Children of an object with a Place get a Place too, except for a Canvas, which starts a tree
  // of rectangles there.
  return element == Place::typeName || (parent && parent->Get<Place>() && element != Canvas::typeName);
}

bool ReadLength(std::string_view text, std::optional<LayoutLength>& length) {
  length.reset();
  // "none" fits and leaves no length at all, which differs from a length of zero.
  return text == "none" || LayoutLength::Read(text, length.emplace());
}

// Takes out the attributes that begin so, and gives them without that beginning.
std::vector<LayoutAttribute> TakePrefixed(std::vector<LayoutAttribute>& attributes, std::string_view prefix) {
  const auto isPrefixed = [&](const LayoutAttribute& attribute) { return attribute.name.starts_with(prefix); };
  std::vector<LayoutAttribute> taken;
  // With the prefix "narrow.", an attribute "narrow.active" is taken as "active".
  for (const LayoutAttribute& attribute : attributes)
    if (isPrefixed(attribute))
      taken.push_back({attribute.name.substr(prefix.size()), attribute.value, attribute.source});
  std::erase_if(attributes, isPrefixed);
  return taken;
}

}  // namespace

// What is known of an element before its object exists. Reading fills it, Create moves its parts
// and references on, and ReadVariant uses a second one to find out what a form of the screen
// changes.
struct LayoutBuilder::Element {
  std::string name, tag, source;
  std::vector<Part> parts;  // the Rectangle or the Place first
  std::vector<Reference> references;
  LayoutPlace place;
  bool isTemplate = false, isActive = true;
  std::vector<FormVariants::Setting> written;  // the members that attributes have set, without their values
  std::shared_ptr<FormVariants> variants;
};

void LayoutBuilder::Report(const std::string& source, const std::string& problem) {
  layouts_.Report(source + ": " + problem);
}

SceneObject* LayoutBuilder::Build(std::string_view layout, SceneObject* parent) {
  SceneObject* built = BuildLayout(layout, parent, {});
  // The order of these steps matters: references first, then the check for missing parts, then the
  // values for the current screen, and the top is switched on last, so that hooks find everything
  // set.
  for (const Reference& reference : references_) Connect(reference);
  // Only references that Create has noted can set this, so there is an object to destroy.
  if (lacksParts_) {
    built->Destroy();  // before any hook relies on them
    throw std::runtime_error("The layout " + std::string(layout) + " lacks parts");
  }
  for (Responsive* element : responsive_) element->FitScreen();
  if (built) built->SetActive(topActive_);
  return built;
}

SceneObject* LayoutBuilder::BuildLayout(std::string_view layout, SceneObject* parent,
                                        const std::vector<LayoutAttribute>& further) {
  const XmlFile* file = layouts_.Find(layout);
  return file ? BuildNode(*file, file->Root(), parent, further) : nullptr;
}

SceneObject* LayoutBuilder::BuildNode(const XmlFile& file, const pugi::xml_node& node, SceneObject* parent,
                                      const std::vector<LayoutAttribute>& further) {
  if (node.type() != pugi::node_element) {
    if (!IsBlank(node.value())) Report(file.Where(node.parent()), "found text, expected an element");
    return nullptr;
  }
  const std::string source = file.Where(node);
  // An include takes up a level as well, since its own node passes through here before the root of
  // its layout does. That is what stops a layout that includes itself.
  if (depth_ == MAX_DEPTH) {
    Report(source, "elements are nested too deeply");
    return nullptr;
  }
  ++depth_;
  std::vector<LayoutAttribute> attributes = AttributesOf(file, node);
  // Attributes are read in order and the last one wins, so those of an include override those on
  // the root of the included layout.
  attributes.insert(attributes.end(), further.begin(), further.end());
  SceneObject* built = nullptr;
  if (std::string_view(node.name()) == "include") {
    built = BuildInclude(source, std::move(attributes), parent);
  } else {
    Element element{.name = node.name(), .source = source};
    // The first part must be the Rectangle or the Place, as Read and the sorting below rely on it.
    // If the element itself has that name, the next AddPart finds this one and adds no second. An
    // unknown element name is reported, and the object is still made with this part alone.
    AddPart(element, StandsInSpace(element.name, parent) ? Place::typeName : Rectangle::typeName, source);
    AddPart(element, element.name, source);
    ReadForAllForms(element, WithStyles(attributes));
    // Surfaces lie behind what else the element shows.
    std::ranges::stable_partition(element.parts.begin() + 1, element.parts.end(),
                                  [](const Part& part) { return part.type == &TypeOf<Box>(); });
    // Must come before the children: they are created under this object, and whether they stand in
    // space depends on its Place.
    built = &Create(element, parent);
    for (const pugi::xml_node& child : node.children()) BuildNode(file, child, built, {});
    // The top follows when all is in place: no hook runs before.
    const bool isActive = element.isActive && !element.isTemplate;
    if (built == top_)
      topActive_ = isActive;
    else
      built->SetActive(isActive);
  }
  --depth_;
  return built;
}

SceneObject* LayoutBuilder::BuildInclude(const std::string& source, std::vector<LayoutAttribute> attributes,
                                         SceneObject* parent) {
  const auto layout = std::find_if(attributes.begin(), attributes.end(), [](auto& a) { return a.name == "layout"; });
  if (layout == attributes.end()) {
    Report(source, "an include needs the name of its layout");
    return nullptr;
  }
  // Copied before the erase, which makes the iterator invalid. The attributes that are left go to
  // the root of the included layout.
  const std::string name = layout->value;
  attributes.erase(layout);
  return BuildLayout(name, parent, attributes);
}

SceneObject& LayoutBuilder::Create(Element& element, SceneObject* parent) {
  // Only the first element takes the given object, and the parent isn't used for that one. As top_
  // is set at the end of this method, later elements get objects of their own.
  SceneObject& object = given_ && !top_ ? *given_ : World::Current().Create(element.name, parent);
  // Stays inactive while components are added and children built; BuildNode or Build sets the
  // final state.
  object.SetActive(false);
  object.tag = element.tag;
  // A part's pointer leads to its own class. The Cast to Component comes first, because the static
  // cast from void is valid only for a pointer to exactly that type.
  for (const Part& part : element.parts)
    object.Add(std::static_pointer_cast<Component>(part.type->Cast(part.component, TypeOf<Component>())));
  const std::string problem = object.Get<Place>() ? "" : element.place.Apply(object);
  if (!problem.empty()) Report(element.source, problem);
  // Single references that no attribute mentions are noted with empty names, so that Connect looks
  // for an element called like the member. One set to "none" counts as given and isn't added
  // again.
  for (const Part& part : element.parts)
    for (const Member& member : part.type->members) {
      auto given = [&](const Reference& r) { return r.component == part.component.get() && r.member == &member; };
      if (member.type().kind == Kind::REFERENCE && std::ranges::none_of(element.references, given))
        element.references.push_back({part.component.get(), &member, {}, element.source});
    }
  for (Reference& reference : element.references) {
    reference.object = &object;
    references_.push_back(std::move(reference));
  }
  // Build calls FitScreen on these after it has connected the references.
  if (element.variants) responsive_.emplace_back(&object.Add<Responsive>())->variants = element.variants;
  if (element.isTemplate) templates_.insert(&object);
  if (!top_) top_ = &object;
  return object;
}

std::vector<LayoutAttribute> LayoutBuilder::WithStyles(const std::vector<LayoutAttribute>& attributes) {
  std::vector<LayoutAttribute> all;
  // Styles come first, in the order in which they are named, and the element's own attributes
  // after them. As later ones win, style="a b" lets b override a, and the element override both.
  for (const LayoutAttribute& attribute : attributes) {
    if (attribute.name != "style") continue;
    for (const std::string_view name : SplitWords(attribute.value)) {
      const std::vector<LayoutAttribute>* style = layouts_.GetStyles().Find(name);
      if (style)
        all.insert(all.end(), style->begin(), style->end());
      else
        Report(attribute.source, "no style is named \"" + std::string(name) + "\"");
    }
  }
  std::ranges::copy_if(attributes, std::back_inserter(all), [](auto& a) { return a.name != "style"; });
  return all;
}

void LayoutBuilder::ReadForAllForms(Element& element, std::vector<LayoutAttribute> attributes) {
  // The styles are already resolved here, so a style can bring prefixed attributes too. The plain
  // ones are read first, because ReadVariant starts from the place and the active state that they
  // leave, and KeepSettings takes its base values from the element.
  const auto narrow = TakePrefixed(attributes, "narrow."), portrait = TakePrefixed(attributes, "portrait.");
  Read(element, attributes);
  if (!narrow.empty()) ReadVariant(element, ScreenForm::NARROW, WithStyles(narrow));
  if (!portrait.empty()) ReadVariant(element, ScreenForm::PORTRAIT, WithStyles(portrait));
}

// The attributes are read into a stand-in for the element, and what they have set there is kept.
void LayoutBuilder::ReadVariant(Element& element, ScreenForm form, const std::vector<LayoutAttribute>& attributes) {
  Element variant{.name = element.name, .source = element.source, .place = element.place, .isActive = element.isActive};
  // Fresh components of the same types, with their default values. That does no harm, as
  // KeepSettings copies only the members that this form's attributes have written.
  for (const Part& part : element.parts) variant.parts.push_back({part.type, part.type->create()});
  Read(variant, attributes);
  if (!variant.references.empty()) Report(element.source, "parts are the same in all forms of the screen");

  if (!element.variants) element.variants = std::make_shared<FormVariants>();
  FormVariants& variants = *element.variants;
  const auto index = static_cast<size_t>(form);
  if (std::ranges::any_of(attributes, [&](auto& a) { return variant.place.Find(a.name) != nullptr; })) {
    // Every form starts with the element's own place, and only this form's entry is replaced. The
    // variant began as a copy of that place, so lengths it doesn't mention stay as they were.
    if (!variants.places) variants.places.emplace().fill(element.place);
    (*variants.places)[index] = variant.place;
  }
  if (variant.isActive != element.isActive) {
    if (!variants.active) variants.active.emplace().fill(element.isActive);
    (*variants.active)[index] = variant.isActive;
  }
  KeepSettings(element, variant, index);
}

void LayoutBuilder::KeepSettings(Element& element, Element& variant, size_t form) {
  auto& settings = element.variants->settings;
  for (const FormVariants::Setting& written : variant.written) {
    // Reads the member by its offset, which is the same in every component of that type. AddPart
    // matters if only the variant has the component: the element then gets one with default
    // values, so there is a base value to return to.
    const auto valueIn = [&](Element& one) {
      const Part* part = AddPart(one, written.component->name, one.source);
      return written.type->Copy(static_cast<char*>(part->component.get()) + written.offset);
    };
    // Two forms that set the same member share one setting, each with its own entry in the values.
    auto setting = std::ranges::find_if(
        settings, [&](auto& known) { return known.component == written.component && known.offset == written.offset; });
    if (setting == settings.end()) {
      setting = settings.insert(setting, written);
      // Forms that don't set the member keep the base value: with 20 on the element and 14 for
      // narrow, all entries become 20 and then the narrow one 14.
      setting->values.fill(valueIn(element));
    }
    setting->values[form] = valueIn(variant);
  }
}

void LayoutBuilder::Read(Element& element, const std::vector<LayoutAttribute>& attributes) {
  // Components are added in a first pass, so that an attribute can set their members even if it
  // stands before "add".
  for (const LayoutAttribute& attribute : attributes)
    if (attribute.name == "add")
      for (const std::string_view type : SplitWords(attribute.value)) AddPart(element, type, attribute.source);
  for (const LayoutAttribute& attribute : attributes)
    if (attribute.name != "add") Read(element, attribute);
}

void LayoutBuilder::Read(Element& element, const LayoutAttribute& attribute) {
  const std::string& name = attribute.name;
  bool fits = true;
  // Not part of the chain below, since the value itself is still to be read as a length of the
  // place.
  if (name == "pivot") element.place.hasPivot = true;
  if (name == "name")
    element.name = attribute.value;
  else if (name == "tag")
    element.tag = attribute.value;
  else if (name == "template")
    fits = Value(attribute.value).Write(TypeOf<bool>(), &element.isTemplate);
  else if (name == "active")
    fits = Value(attribute.value).Write(TypeOf<bool>(), &element.isActive);
  else if (auto* length = element.place.Find(name))
    fits = ReadLength(attribute.value, *length);
  else if (const size_t dot = name.find('.'); dot != name.npos) {
    // The part before the dot names a component, which is added if the element lacks it. If there
    // is no such component, AddPart has reported it already.
    Part* part = AddPart(element, std::string_view(name).substr(0, dot), attribute.source);
    if (!part || ReadMember(element, *part, std::string_view(name).substr(dot + 1), attribute)) return;
    Report(attribute.source, "there is no " + name);
  } else {
    // The element's own component before the place, which has a colour or size of its own in few.
    std::rotate(element.parts.begin(), element.parts.begin() + 1, element.parts.end());
    const bool known =
        std::ranges::any_of(element.parts, [&](Part& part) { return ReadMember(element, part, name, attribute); });
    // Puts the place back in front. Rectangle, Text, Box was searched as Text, Box, Rectangle.
    std::rotate(element.parts.begin(), element.parts.end() - 1, element.parts.end());
    if (known) return;
    // Members of these two can be written without "add"; the component is made only when an
    // attribute needs it.
    for (const Type* type : {&TypeOf<LayoutElement>(), &TypeOf<CanvasGroup>()})
      if (type->FindMember(name)) {
        ReadMember(element, *AddPart(element, type->name, attribute.source), name, attribute);
        return;
      }
    Report(attribute.source, "found " + name + ", which no component of " + element.name + " has");
  }
  if (!fits) Report(attribute.source, "\"" + attribute.value + "\" doesn't fit " + name);
}

// True when the part has such a member, whether or not the value fits.
bool LayoutBuilder::ReadMember(Element& element, Part& part, std::string_view name, const LayoutAttribute& attribute) {
  const Type* type = part.type;
  void* object = part.component.get();
  const Member* member = type->FindMember(name);
  // Members of a described part, such as a text's style, count as the component's own.
  for (size_t i = 0; !member && i < type->members.size(); ++i) {
    const Type& inner = type->members[i].type();
    if (inner.kind != Kind::CLASS || inner.name.empty()) continue;
    member = inner.FindMember(name);
    // From here on the object is the inner one, as the member's address counts from there.
    if (member) object = type->members[i].In(object);
  }
  if (!member) return false;
  // Only noted, as the elements that it names may not exist yet. It doesn't enter the written
  // members, so a form of the screen can't change it.
  if (IsReference(member->type())) {
    element.references.push_back({object, member, attribute.value, attribute.source});
    return true;
  }
  // Counted from the start of the component even for a member of an inner part, so that
  // KeepSettings can find it in another component of the same type.
  const size_t offset = static_cast<char*>(member->In(object)) - static_cast<char*>(part.component.get());
  element.written.push_back({part.type, &member->type(), offset});
  if (!ReadLayoutValue(layouts_.GetStyles(), member->type(), member->In(object), attribute.value))
    Report(attribute.source, "\"" + attribute.value + "\" doesn't fit " + attribute.name);
  return true;
}

// The one that is there already, if any.
LayoutBuilder::Part* LayoutBuilder::AddPart(Element& element, std::string_view typeName, const std::string& source) {
  // The result points into a vector and holds only until another part is added.
  for (Part& part : element.parts)
    if (part.type->name == typeName) return &part;
  const Type* type = Type::Find(typeName);
  if (!type || !type->create || !type->Is(TypeOf<Component>())) {
    Report(source, "no component is named " + std::string(typeName));
    return nullptr;
  }
  return &element.parts.emplace_back(Part{type, type->create()});
}

void LayoutBuilder::Connect(const Reference& reference) {
  const Type& type = reference.member->type();
  void* place = reference.member->In(reference.component);
  // A reference without names is sought by the member's own name, on its object and below it but
  // not further up. Finding nothing is a failure only for members that are saved.
  if (reference.names.empty()) {
    if (void* part = FindPart(*reference.object, reference.member->name, type.element()))
      type.set(place, Borrowed(part));
    else if (reference.member->saved)
      Miss(reference, reference.member->name, type.element());
    return;
  }
  if (reference.names == "none") return;
  const bool isList = type.kind == Kind::LIST;
  // A list's element is a reference, and the element of that is the type to look for.
  const Type& wanted = isList ? type.element().element() : type.element();
  const auto names = isList ? SplitWords(reference.names) : std::vector<std::string_view>{reference.names};
  for (const std::string_view name : names) {
    void* part = nullptr;
    // Searches the object and all below it, then does the same from each parent up to the top of
    // the layout. The closest surroundings win, and nothing outside the layout is found.
    for (SceneObject* from = reference.object; from && !part; from = from == top_ ? nullptr : from->Parent())
      part = FindPart(*from, name, wanted);
    if (!part)
      Miss(reference, name, wanted);
    else
      (isList ? type.element() : type).set(isList ? type.append(place) : place, Borrowed(part));
  }
}

void LayoutBuilder::Miss(const Reference& reference, std::string_view name, const Type& wanted) {
  Report(reference.source, "found no \"" + std::string(name) + "\" with a " + std::string(wanted.name) + " for " +
                               std::string(reference.member->name));
  // Build throws later rather than here, so that one run reports all the parts that are missing.
  lacksParts_ = true;
}

// The nearest to the top; templates keep their parts to themselves.
void* LayoutBuilder::FindPart(SceneObject& below, std::string_view name, const Type& wanted) const {
  std::vector<SceneObject*> row{&below}, next;
  // Goes down row by row: the exchange hands over the children gathered so far and leaves next
  // empty for the following row.
  for (; !row.empty(); row = std::exchange(next, {}))
    for (SceneObject* object : row) {
      if (object->name == name)
        if (void* part = PartOf(*object, wanted)) return part;
      // A template itself can be found, but not what lies in it, unless the search starts at the
      // template. Its own references thus still reach its parts.
      if (object != &below && templates_.contains(object)) continue;
      for (const auto& child : object->Children()) next.push_back(child.get());
    }
  return nullptr;
}

}  // namespace engine
