// Scripts that run some game seconds after a scene appeared or a call began, unless they were switched off meanwhile.
#pragma once
#include "incidents/live/elements/incidentelementbase.h"

namespace corvantis {

class IncidentInstance;
class Scene;

class IncidentTimer final : public IncidentElementBase {
 public:
  static constexpr const char* typeName = "IncidentTimer";
  static void Describe(engine::Members<IncidentTimer>& members);

  float time = 0;

  // It ends with the scene.
  void Spawn(Scene& owner);
  float TimeLeft() const;

 private:
  float spawnedAt_ = 0;
};

class DialogTimer final : public IncidentElementBase {
 public:
  static constexpr const char* typeName = "DialogTimer";
  static void Describe(engine::Members<DialogTimer>& members);

  float time = 0;

  // It outlasts the talk, and ends with the duty.
  void Spawn(IncidentInstance& owner, int number);
};

}  // namespace corvantis
