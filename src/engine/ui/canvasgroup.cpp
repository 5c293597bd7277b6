/*
 * Holds the settings of a group and passes on their changes. A new alpha or pointer setting makes
 * the canvas collect its places again, as these are stored with each graphic there. A new
 * interactable setting goes to the listeners below, while IsInteractable works the answer out
 * afresh on each call.
 */
#include "engine/ui/canvasgroup.h"

#include "engine/scene/sceneobject.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rectangle.h"

namespace engine {

void CanvasGroup::Describe(Members<CanvasGroup>& m) {
  m.Base<Component>()("alpha", &CanvasGroup::alpha_)("interactable", &CanvasGroup::interactable_)(
      "catchesPointer", &CanvasGroup::catchesPointer_)("ignoresParents", &CanvasGroup::ignoresParents_);
}
REGISTER_TYPE(CanvasGroup);

void CanvasGroup::SetAlpha(float alpha) {
  if (alpha_ == alpha) return;
  alpha_ = alpha;
  PlacesChanged();
}

void CanvasGroup::SetInteractable(bool interactable) {
  if (interactable_ == interactable) return;
  interactable_ = interactable;
  TellBelow();
}

void CanvasGroup::SetCatchesPointer(bool catches) {
  if (catchesPointer_ == catches) return;
  catchesPointer_ = catches;
  PlacesChanged();
}

bool CanvasGroup::IsInteractable(const SceneObject& object) {
  for (const SceneObject* at = &object; at; at = at->Parent())
    if (const CanvasGroup* group = at->Get<CanvasGroup>(); group && group->IsEnabled()) {
      // Its own setting counts before it shuts out the groups above, so a group that ignores its
      // parents can still forbid.
      if (!group->interactable_) return false;
      if (group->ignoresParents_) return true;
    }
  return true;
}

void CanvasGroup::Enabled() {
  // Other groups change no answer of IsInteractable by coming or going, so the listeners needn't
  // hear of them.
  if (!interactable_ || ignoresParents_) TellBelow();
}

// The same condition holds for going: what the group forbade or shut out applies no longer.
void CanvasGroup::Disabled() { Enabled(); }

void CanvasGroup::PlacesChanged() const {
  // Without a rectangle or a canvas there is no picture to bring up to date.
  if (const Rectangle* rectangle = Rectangle::Of(Object()))
    if (Canvas* canvas = rectangle->GetCanvas()) canvas->PlacesChanged();
}

void CanvasGroup::TellBelow() const {
  for (CanvasGroupListener* listener : Object().GetAllInChildren<CanvasGroupListener>())
    listener->InteractableChanged();
}

}  // namespace engine
