#pragma once
#include <span>

#include "engine/base/routine.h"

namespace corvantis {

class GenericTutorial;

// Where a tutorial plays. It ends when the player leaves that screen.
enum class TutorialScreen { DUTY, MANAGEMENT, SUMMARY, ADD_DISTRICTS };

enum class TutorialTurn {
  QUEUES,
  INTERRUPTS,  // all others are dropped
  ANSWERS,     // the same, and it is for a call: all others wait until that is over
};

struct TutorialScript {
  const char* id;
  engine::Routine (*steps)(GenericTutorial& tutorial);
  TutorialScreen screen;
  bool (*condition)(const GenericTutorial& tutorial) = nullptr;  // at the start, and in each frame of it
  TutorialTurn turn = TutorialTurn::QUEUES;
};

// The tables in the folder "scripts". No signal starts the older ones.
std::span<const TutorialScript> DutyTutorials();
std::span<const TutorialScript> ManagementTutorials();
std::span<const TutorialScript> OlderDutyTutorials();
std::span<const TutorialScript> OlderManagementTutorials();

}  // namespace corvantis
