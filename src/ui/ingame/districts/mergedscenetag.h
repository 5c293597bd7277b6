// The badge that stands for a district's scenes and units while they are merged.
#pragma once
#include <string>

#include "engine/scene/sceneobject.h"
#include "ui/ingame/input/clickable.h"

namespace engine {
class CanvasGroup;
class Text;
}  // namespace engine

namespace corvantis {

class District;
class PersonImage;
class UnitCounters;

class MergedSceneTag final : public Clickable {
 public:
  static constexpr const char* typeName = "MergedSceneTag";
  static void Describe(engine::Members<MergedSceneTag>& members);

  void SetDistrict(District& district);
  District* GetDistrict() const { return district_; }
  engine::Vector2 Size() const;
  // A radio line of the district's dispatcher, for some seconds. Only while the badge is shown.
  void ShowMessage(std::string text);

  Order GetOrder() const override { return Order::BADGE; }
  bool Covers(engine::Vector2 screen) const override;
  void MouseOver() override { glow_->SetActive(true); }
  void MouseOut() override { glow_->SetActive(false); }
  void LeftMouseButtonClick() override;

 private:
  void Toggle(bool merged);
  void UpdateCounters();
  void UpdateDispatcher();
  engine::Routine HideMessageLater();

  engine::Ref<engine::CanvasGroup> plate_;
  engine::Ref<engine::Text> districtName_, sceneCounter_, dispatcherSay_;
  engine::Ref<UnitCounters> units_;
  engine::Ref<PersonImage> face_;
  engine::Ref<engine::SceneObject> addDispatcher_, glow_, waitingMark_, bubble_;

  engine::Ref<District> district_;
  engine::Routines::Id showingMessage_ = 0;
};

// The part of the badge with the dispatcher's face, or the place for one: it leads to the list of dispatchers.
class MergedSceneTagAddDispatcher final : public Clickable {
 public:
  static constexpr const char* typeName = "MergedSceneTagAddDispatcher";
  static void Describe(engine::Members<MergedSceneTagAddDispatcher>& members);

  Order GetOrder() const override { return Order::BUTTON; }
  void MouseOver() override;
  void LeftMouseButtonClick() override;
};

}  // namespace corvantis
