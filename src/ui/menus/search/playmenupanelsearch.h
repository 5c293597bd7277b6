// Where the city of a free game is found: by name, by the player's place, or by chance.
#pragma once
#include <memory>

#include "ui/menus/play/playmenupanel.h"

namespace engine {
class TextField;
class Toggle;
}  // namespace engine

namespace corvantis {

class CitySearch;
struct FoundCity;

class PlayMenuPanelSearch final : public PlayMenuPanel {
 public:
  static constexpr const char* typeName = "PlayMenuPanelSearch";
  static void Describe(engine::Members<PlayMenuPanelSearch>& members);

  // Opens the panel, and from there the city's districts.
  void ChooseCity(const FoundCity& city);

 private:
  void Created() override;
  void Enabled() override;
  void Back() override;
  void WireSearches();
  void SearchByName();
  // In the place of the one that is running.
  void RunQuery(engine::Routine query);
  void ShowState();
  void FillTag(engine::SceneObject& row, const FoundCity& city);

  std::shared_ptr<CitySearch> search_;
  engine::Ref<engine::TextField> searchInput_;
  engine::Ref<engine::Toggle> smallCity_;
  engine::Ref<engine::SceneObject> suggestionTag_;  // the template
};

}  // namespace corvantis
