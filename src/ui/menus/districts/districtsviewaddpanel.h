// Between two duties: the player takes on districts for career points, or sees those that a promotion brings.
#pragma once
#include <functional>
#include <memory>

#include "ui/menus/play/playmenupanel.h"

namespace corvantis {

class DistrictsData;
class DistrictsViewPanel;
class LevelData;

class DistrictsViewAddPanel final : public PlayMenuPanel {
 public:
  static constexpr const char* typeName = "DistrictsViewAddPanel";
  static void Describe(engine::Members<DistrictsViewAddPanel>& members);

  // Hears all districts that are to be played from now on, the old ones first, and what the new ones cost. It is for
  // the caller to pay and to load the larger city; the level's neighbour costs are set already.
  using Added = std::function<void(std::shared_ptr<DistrictsData> districts, int costInCareerPoints)>;
  // Over the running game, until one of the two is called. Going on without a new district counts as cancelling.
  static void Open(Added onAdded, std::function<void()> onCancel);

 private:
  void Activate(LevelData& level);
  void OfferDistricts();
  void ShowPromotion(const LevelData& level);
  void Finish();
  void Back() override;
  void Close();

  Added onAdded_;
  std::function<void()> onCancel_;
  size_t initialDistrictsCount_ = 0;
  DistrictsViewPanel* view_ = nullptr;  // on the same object
};

}  // namespace corvantis
