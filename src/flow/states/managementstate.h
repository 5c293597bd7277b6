#pragma once
#include <exception>
#include <memory>

#include "engine/base/routine.h"
#include "flow/states/gamestate.h"

namespace corvantis {

class CityTileMap;
class StartGameStrategy;

// Loads a game and its city, up to its first management.
class ManagementState final : public GameState {
 public:
  explicit ManagementState(std::shared_ptr<StartGameStrategy> strategy) : startGameStrategy_(std::move(strategy)) {}
  void OnStateEnter() override;

 private:
  void InitScene();
  void MapLoaded(CityTileMap& map);
  engine::Routine FinishLoading(CityTileMap& map);
  void Fail(const std::exception& failure) const;

  std::shared_ptr<StartGameStrategy> startGameStrategy_;
};

}  // namespace corvantis
