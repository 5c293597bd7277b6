// A district's card. Pointing at it lights the district on the map, and the other way round.
#pragma once
#include <memory>

#include "engine/input/pointer.h"
#include "ui/toolkit/lists/listelement.h"

namespace corvantis {

class District;

class DistrictLabel final : public ListElement<std::shared_ptr<District>>, public engine::PointerEnterListener {
 public:
  static constexpr const char* typeName = "DistrictLabel";
  static void Describe(engine::Members<DistrictLabel>& members);

  void UpdateElementData() override;
  void PointerEntered(const engine::PointerEvent&) override;
  void PointerExited(const engine::PointerEvent&) override;

 private:
  void Created() override;
  void OnSetupElementData() override;
  void ButtonAction() override;
  void ShowDispatcher();
  void ShowDistrictSquads();
  void DistrictChanged(District* district, bool wasClicked);
};

}  // namespace corvantis
