// What holds for an element and all below it: how visible it is, whether it reacts and catches the pointer.
#pragma once
#include "engine/scene/component.h"

namespace engine {

class CanvasGroup final : public Component {
 public:
  static constexpr const char* typeName = "CanvasGroup";
  static void Describe(Members<CanvasGroup>& members);

  float Alpha() const { return alpha_; }
  bool IsInteractable() const { return interactable_; }
  bool CatchesPointer() const { return catchesPointer_; }
  bool IgnoresParents() const { return ignoresParents_; }
  void SetAlpha(float alpha);
  void SetInteractable(bool interactable);
  void SetCatchesPointer(bool catches);

  // Whether no group around the object forbids it.
  static bool IsInteractable(const SceneObject& object);

 private:
  void Enabled() override;
  void Disabled() override;
  void MembersChanged() override {
    PlacesChanged();
    TellBelow();
  }
  void PlacesChanged() const;
  void TellBelow() const;

  float alpha_ = 1;
  bool interactable_ = true, catchesPointer_ = true, ignoresParents_ = false;
};

// Implemented by components that look or act differently while a group above them is not interactable.
class CanvasGroupListener {
 public:
  virtual ~CanvasGroupListener() = default;
  virtual void InteractableChanged() = 0;
};

}  // namespace engine
