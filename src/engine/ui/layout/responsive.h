// Gives an element the attributes that its layout names for the form of the screen:
//   <Column width="400" narrow.width="340" portrait.width="none" portrait.right="0" portrait.spacing="8"/>
// What a form doesn't name is as on a wide screen. Layouts add it by themselves.
#pragma once
#include <array>
#include <memory>
#include <optional>
#include <vector>

#include "engine/scene/component.h"
#include "engine/ui/layout/layoutplace.h"
#include "engine/ui/screen.h"

namespace engine {

class Type;

// What an element is like in each form of the screen.
struct FormVariants {
  template <class T>
  using ByForm = std::array<T, SCREEN_FORMS>;
  struct Setting {
    const Type *component, *type;
    size_t offset;  // of the member in the component
    ByForm<std::shared_ptr<void>> values;
  };

  std::vector<Setting> settings;
  std::optional<ByForm<LayoutPlace>> places;
  std::optional<ByForm<bool>> active;
};

class Responsive final : public Component {
 public:
  static constexpr const char* typeName = "Responsive";
  static void Describe(Members<Responsive>& members);
  Responsive();
  ~Responsive() override;

  std::shared_ptr<FormVariants> variants;
  void FitScreen();

 private:
  class Everywhere;
  static Everywhere& All();
  void Apply(const FormVariants::Setting& setting) const;

  int form_ = 0;
  size_t index_;  // among all
};

}  // namespace engine
