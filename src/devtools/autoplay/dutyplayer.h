#pragma once

namespace corvantis {

class GameManager;
class Scene;
class Unit;
enum class ObjectType;

// Plays a duty as an attentive player would, by the requests that the screens make.
class DutyPlayer {
 public:
  static constexpr float SECONDS_BETWEEN_LOOKS = 20;  // of the game: four real ones at the usual speed

  // One who never pauses has time for a single order whenever he looks.
  explicit DutyPlayer(GameManager& game, bool callsReinforcements = true, bool pauses = true)
      : game_(game), callsReinforcements_(callsReinforcements), pauses_(pauses) {}

  // Dispatchers know of a caller only what the report says.
  void ReportCalls();
  // Gives each scene the nearest free squad of each service that it lacks, then those that are left to the large ones.
  // One that nobody could serve is given up. Where the game can't be paused there is time for one order only.
  void SendSquads();

 private:
  struct Need {
    Scene& scene;
    ObjectType service;
    bool withSeats = false;
  };
  void ServeWhatLacks(Scene& scene, ObjectType service);
  void Serve(const Need& need);
  bool SendNearest(const Need& need, bool turnsAround);
  bool CallReinforcement(const Need& need);

  GameManager& game_;
  const bool callsReinforcements_, pauses_;
  int ordersLeft_ = 0;
};

}  // namespace corvantis
