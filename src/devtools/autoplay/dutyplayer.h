#pragma once
#include "engine/base/chance.h"

namespace corvantis {

class GameManager;
class Scene;
class Unit;
enum class ObjectType;

// Plays a duty as an attentive player would, by the requests that the screens make.
class DutyPlayer {
 public:
  explicit DutyPlayer(GameManager& game);

  // Picks up at once and answers at random.
  void AnswerCalls();
  // Dispatchers know of a caller only what the report says.
  void ReportCalls();
  // Gives each scene the nearest free squad of each service that it lacks. One that nobody could serve is given up.
  void SendSquads();

 private:
  void Serve(Scene& scene, ObjectType service, bool withSeats);
  Unit* NearestFree(const Scene& scene, ObjectType service, bool withSeats) const;

  GameManager& game_;
  engine::SeededRandom answers_;
};

}  // namespace corvantis
