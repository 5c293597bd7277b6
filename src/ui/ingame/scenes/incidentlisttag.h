// The rows of the incidents list.
#pragma once
#include <string>
#include <vector>

#include "ui/toolkit/lists/listelement.h"

namespace engine {
class Icon;
class Text;
class Toggle;
}  // namespace engine

namespace corvantis {

class Incident;
class Scene;
class ShineOverlay;
class UISceneIcon;
class UnitCounters;

// The line that both kinds of row show.
class IncidentLine final : public engine::Component {
 public:
  static constexpr const char* typeName = "IncidentLine";
  static void Describe(engine::Members<IncidentLine>& members);

  engine::Toggle& Toggle() const;  // on for the scene that the side panel shows
  void ShowUnitsOf(const std::vector<engine::Ref<Scene>>& scenes);
  engine::Ref<UISceneIcon> icon;
  engine::Ref<engine::Text> title, detail;
  engine::Ref<UnitCounters> units;
  engine::Ref<engine::Icon> chevron;
  engine::Ref<ShineOverlay> shine;  // plays for a new one
};

// An incident. One with several scenes has a row for each below it, which a click folds away.
class IncidentListTag final : public ListElement<engine::Ref<Incident>> {
 public:
  static constexpr const char* typeName = "IncidentListTag";
  static void Describe(engine::Members<IncidentListTag>& members);

  void UpdateElementData() override;

 private:
  void OnSetupElementData() override;
  void OnDespawnElementData() override;
  void Watch(Scene& scene);
  void UpdateIcon();
  void OnLineClicked();
  bool IsComplex() const;
  bool IsLocating() const;
  std::string Title() const;
  std::string Detail() const;

  engine::Ref<IncidentLine> line_;
  engine::Ref<ListView> sceneList_;
  bool isFolded_ = false;
};

class SceneListTag final : public ListElement<engine::Ref<Scene>> {
 public:
  static constexpr const char* typeName = "SceneListTag";
  static void Describe(engine::Members<SceneListTag>& members);

  void UpdateElementData() override;

 private:
  void ButtonAction() override;
};

}  // namespace corvantis
