#pragma once
#include <memory>

#include "core/update/gameevent.h"
#include "engine/scene/component.h"

namespace engine {
class TextField;
class Toggle;
}  // namespace engine

namespace corvantis {

class CallStars;
class IncidentScene;
class Scene;

// The form in which the player writes down what a call is about. The scene's mark on the map and its row in the list
// show what was written.
class CallReport final : public engine::Component {
 public:
  static constexpr const char* typeName = "CallReport";
  static void Describe(engine::Members<CallReport>& members);

  // `onMap` is null while the caller isn't located.
  void OpenReport(std::shared_ptr<IncidentScene> data, Scene* onMap);
  void CloseReport();
  static inline GameEvent<const IncidentScene&> sceneTitleFromReportChange{"sceneTitleFromReportChange"};

 private:
  void Created() override;
  void Update() override;
  void SaveReport();

  std::shared_ptr<IncidentScene> data_;
  engine::Ref<Scene> onMap_;

  engine::Ref<engine::TextField> incidentTitle_, incidentDescription_;
  std::vector<engine::Ref<engine::Toggle>> services_;
  engine::Ref<CallStars> callStars_;
};

}  // namespace corvantis
