// Layout files: what the screens look like.
//
//   <Column name="unitPanel" style="panel" right="16" top="80" width="376" add="UnitPanel">
//     <Text name="title" style="panelTitle" text="text.descriptions.Units"/>
//     <Row name="rowTemplate" template="true"> … </Row>
//     <include layout="UnitFilters" name="filters"/>
//   </Column>
//
// Each element is an object with a Rectangle and the component it is named after; `add` names more. Attributes
// set described members: of these components, of LayoutElement or CanvasGroup (added when used), or, written
// "Box.color", of the component named, which is added when it is missing. An element's styles come first.
//
// left, right, top, bottom are distances from the parent's edges ("16", "25%", "50%-8"), width and height sizes.
// Two edges stretch, one edge or none with a size places, one edge alone fits the content, nothing at all fills
// the parent. In a layout group only width and height count, and without them the content decides.
//
// An attribute with "portrait." or "narrow." in front holds in that form of the screen (responsive.h).
//
// Components find their parts: a described member Ref<T> is filled with the element of the same name below its
// object, or with the one that an attribute names. Templates are inactive, to be copied, and keep their parts
// to themselves.
#pragma once
#include <filesystem>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/layout/styles.h"

namespace engine {

class SceneObject;
class World;
class XmlFile;

class Layouts {
 public:
  // Holds styles.xml and one file for each layout.
  explicit Layouts(std::filesystem::path folder);
  ~Layouts();
  static Layouts& Current();  // the ones made last

  const Styles& GetStyles() const { return styles_; }
  std::vector<std::string> Names() const;

  // Builds the layout's element below the parent; null when the file can't be read. Problems are logged as
  // "file:line: …" and counted. A layout that lacks a part of a component throws, unless that member is not saved.
  SceneObject* Build(std::string_view name, SceneObject* parent = nullptr);
  int Problems() const { return problems_; }
  // Throws std::runtime_error, which names the file, where these, the styles or what any layout includes can't be read.
  void Require(std::span<const char* const> names);
  // Every layout becomes a template of the world, by its name.
  void DefineTemplates(World& world);

  // Described references below the object that found no element, as "object: Component.member". Members that
  // are described as not saved may stay empty.
  static std::vector<std::string> EmptyParts(const SceneObject& object);

 private:
  friend class LayoutBuilder;
  const XmlFile* Find(std::string_view name);  // null for one that can't be read
  void Report(const std::string& problem);
  void ReportUnreadable(const std::exception& failure);

  std::filesystem::path folder_;
  Styles styles_;
  std::map<std::string, std::unique_ptr<XmlFile>, std::less<>> files_;
  int problems_ = 0;
  std::string unreadable_;  // what was wrong with the first such file
  Layouts* previous_ = nullptr;
};

}  // namespace engine
