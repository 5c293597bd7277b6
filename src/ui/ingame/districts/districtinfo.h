// What goes on in one district and who dispatches there: a page of the incident panel, which opens it.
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

  enum class Page { SUMMARY, DISPATCHERS };

  void Show(District& district, Page page);
  std::string Name() const;
  void AssignDispatcher(Dispatcher& dispatcher);

 private:
  void InitializeSingleton() override;
  void Enabled() override { Fill(); }
  void SelectPage(Page page);
  void Fill();
  void FillDispatcher();

  engine::Ref<engine::SceneObject> summary_, dispatcherBlock_, dispatchersPage_;
  engine::Ref<engine::Button> backButton_, setDispatcherButton_, removeDispatcher_;
  engine::Ref<DistrictPicture> picture_;
  engine::Ref<UnitCounters> districtUnits_;
  engine::Ref<PersonImage> dispatcherPhoto_;
  engine::Ref<ListView> dispatcherList_;

  engine::Ref<District> district_;
  std::unique_ptr<engine::Subscriber> following_;  // of that district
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
