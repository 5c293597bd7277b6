// How an incident or one of its scenes went; a click opens its report and what was said on the phone.
#pragma once
#include <string>

#include "engine/scene/component.h"
#include "ui/summary/reportjournal.h"

namespace engine {
class Button;
class Icon;
class Text;
}  // namespace engine

namespace corvantis {

class IncidentInstance;
class IncidentScene;
class TabManager;
class UISceneIcon;

class ReportCard final : public engine::Component {
 public:
  static constexpr const char* typeName = "ReportCard";
  static void Describe(engine::Members<ReportCard>& members);

  // An incident with several scenes shows a card for each; all others are closed at first.
  void Show(const IncidentInstance& incident, const ReportJournal& journal);

 private:
  void Created() override;
  void ShowScene(const IncidentScene& scene, const IncidentInstance& incident, const ReportJournal& journal);
  void ShowScenes(const IncidentInstance& incident, const ReportJournal& journal);
  void ShowPoints(float points, int maximum, bool isGood);
  void ShowTexts(std::vector<ReportJournal::Line> report, std::string dialogue);
  void SetOpen(bool open);

  engine::Ref<engine::Button> head_;
  engine::Ref<UISceneIcon> sceneIcon_;
  engine::Ref<engine::Icon> resultIcon_, arrow_;
  engine::Ref<engine::Text> name_, result_, reputation_, dialogueText_;
  engine::Ref<TabManager> tabs_;
  engine::Ref<engine::SceneObject> lineTemplate_;
  engine::Ref<engine::SceneObject> details_, sceneTemplate_;  // a scene's card has no template
  bool isComplex_ = false, isOpen_ = false;
};

}  // namespace corvantis
