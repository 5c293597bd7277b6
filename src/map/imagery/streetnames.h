// Writes the names of streets along them, equally large at every height of the camera.
#pragma once
#include <memory>
#include <vector>

#include "engine/text/textlayout.h"
#include "engine/view/view.h"
#include "map/imagery/streetlabels.h"

namespace corvantis {

class StreetNames final : public engine::View {
 public:
  // Measures and places them, over several frames. The streets are given in the object's space.
  engine::Routine Set(std::vector<Street> streets, float unitsPerMeter);
  bool AreShown(const engine::Camera& camera) const;  // any, at its height

 private:
  struct Name {
    engine::TextLayout layout;
    mutable std::shared_ptr<const engine::DrawList> drawing;  // made when it is first seen
    mutable float density = 0;                                // that it was made for

    const std::shared_ptr<const engine::DrawList>& DrawingFor(float wantedDensity) const;
  };

  void Show(engine::RenderQueue& queue, const engine::Camera& camera) const override;

  std::vector<Name> names_;  // one for each street
  std::vector<StreetLabel> labels_;
};

}  // namespace corvantis
