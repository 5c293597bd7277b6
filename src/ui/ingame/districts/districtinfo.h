// What goes on in one district and who dispatches there. It takes the place of the incidents list while it is open.
#pragma once
#include <memory>

#include "core/update/scenesingleton.h"
#include "ui/toolkit/lists/listelement.h"

namespace engine {
class Button;
}

namespace corvantis {

class Dispatcher;
class District;
class DistrictPicture;
class PersonImage;
class UnitCounters;

class DistrictInfo final : public SceneSingleton<DistrictInfo> {
 public:
  static constexpr const char* typeName = "DistrictInfo";
  static void Describe(engine::Members<DistrictInfo>& members);

  enum class Page { NONE, SUMMARY, DISPATCHERS };

  void Open(District& district, Page page);
  void AssignDispatcher(Dispatcher& dispatcher);

 private:
  void InitializeSingleton() override;
  void Disabled() override { Show(Page::NONE); }
  void Show(Page page);
  void Fill();
  void FillDispatcher();

  engine::Ref<engine::SceneObject> incidentsPage_, districtPage_, summary_, dispatcherBlock_, dispatchersPage_;
  engine::Ref<engine::Button> backButton_, setDispatcherButton_, removeDispatcher_;
  engine::Ref<DistrictPicture> picture_;
  engine::Ref<UnitCounters> districtUnits_;
  engine::Ref<PersonImage> dispatcherPhoto_;
  engine::Ref<ListView> dispatcherList_;

  engine::Ref<District> district_;
  std::unique_ptr<engine::Subscriber> following_;  // of that district
  Page page_ = Page::NONE;
};

// A hired dispatcher, whom a click gives the district.
class DispatcherLabel final : public ListElement<std::shared_ptr<Dispatcher>> {
 public:
  static constexpr const char* typeName = "DispatcherLabel";
  static void Describe(engine::Members<DispatcherLabel>& members);

  void UpdateElementData() override;

 private:
  void ButtonAction() override { DistrictInfo::instance->AssignDispatcher(*Element()); }
};

}  // namespace corvantis
