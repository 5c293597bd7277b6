/*
 * Switches elements to the attributes, place and visibility kept for the current form of the
 * screen. Each element enters a shared list when it is constructed and leaves it when destroyed,
 * and one subscriber passes a screen change on to the whole list. An element does its work only if
 * it has variants and the form differs from the one it last took.
 */
#include "engine/ui/layout/responsive.h"

#include "engine/scene/sceneobject.h"
#include "engine/ui/rectangle.h"

namespace engine {

void Responsive::Describe(Members<Responsive>& m) {
  m.Base<Component>().NotSaved("variants", &Responsive::variants).NotSaved("form", &Responsive::form_);
}
REGISTER_TYPE(Responsive);

// There are thousands, so one subscription serves them all.
class Responsive::Everywhere : public Subscriber {
 public:
  Everywhere() { Screen::Changed().Add(this, &Everywhere::FitScreen); }
  void Add(Responsive& element) {
    element.index_ = all_.size();
    all_.push_back(&element);
  }
  // Constant time: the last element moves into the gap and learns its new index. Of three,
  // removing index 0 puts the third at 0. The order of the list isn't kept.
  void Remove(const Responsive& element) {
    all_[element.index_] = all_.back();
    all_[element.index_]->index_ = element.index_;
    all_.pop_back();
  }

 private:
  void FitScreen() {
    for (size_t i = 0; i < all_.size(); ++i) all_[i]->FitScreen();  // which may add some
  }

  std::vector<Responsive*> all_;
};

Responsive::Everywhere& Responsive::All() {
  static Everywhere all;
  return all;
}

// Not in hooks: hidden elements and templates must follow too.
Responsive::Responsive() { All().Add(*this); }
Responsive::~Responsive() { All().Remove(*this); }

void Responsive::FitScreen() {
  const int form = static_cast<int>(Screen::Current().Form());
  // Without variants form_ stays as it is, so variants set later still apply. It starts at 0, so
  // an element already counts as fitted to form 0. The exchange must come before Apply, which
  // picks its values by form_.
  if (!variants || std::exchange(form_, form) == form) return;
  for (const FormVariants::Setting& setting : variants->settings) Apply(setting);
  if (variants->places) (*variants->places)[form].Apply(Object());
  if (variants->active) Object().SetActive((*variants->active)[form]);
  if (Rectangle* rectangle = Rectangle::Of(Object())) rectangle->SizesChanged();
}

void Responsive::Apply(const FormVariants::Setting& setting) const {
  for (const auto& component : Object().Components()) {
    if (Type::Find(typeid(*component)) != setting.component) continue;
    // The offset counts from the start of the most derived object, hence the cast to void.
    char* start = static_cast<char*>(dynamic_cast<void*>(component.get()));
    setting.type->assign(start + setting.offset, setting.values[form_].get());
    // The value was written straight into memory, past any setter, so the component has to be
    // told.
    component->MembersChanged();
  }
}

}  // namespace engine
