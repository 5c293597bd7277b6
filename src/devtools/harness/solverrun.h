#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/ref.h"
#include "engine/base/routine.h"

namespace corvantis {

class Incident;
class Scene;
class Squad;

// Squads that are made for one incident or scene, to see how long they take.
class SolverRun {
 public:
  static constexpr float TIME_LIMIT = 600;  // game seconds

  // The ids of so many police cars, ambulances and fire engines.
  static std::vector<std::string> OfEachService(int count);

  SolverRun();
  // A new squad for each vehicle type stands at the scene and begins. Unknown types are skipped with a warning.
  void Send(Scene& scene, const std::vector<std::string>& vehicleIds);
  // Until the work is over, or the time. What is stuck then is failed.
  engine::Routine Await(std::function<bool()> isOver, engine::Ref<Incident> incident, bool reportsStuck);
  // Their crews and vehicles stay in the reserve.
  void RemoveAllSquads();

  float Elapsed() const { return elapsed_; }
  std::string SquadNames() const;
  // The cells of a table's row: four vehicle types, then six cells for each of their first four members.
  const std::string& Cells() const { return cells_; }

 private:
  std::vector<std::shared_ptr<Squad>> squads_;
  std::string cells_;  // of the squads as they set out
  float startTime_, elapsed_ = 0;
};

}  // namespace corvantis
