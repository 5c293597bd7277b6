// What a parked vehicle does.
#pragma once
#include "units/tasks/itask.h"

namespace corvantis {

class SquadObject;
class TeamMember;

// Every few seconds: lets out who has something to do, asks for what is missing, and once nobody is out leaves with its
// passengers.
class CheckForNewTasks final : public ITask {
 public:
  explicit CheckForNewTasks(SquadObject& squad) : squad_(squad) {}
  engine::Routine Execute() override;

 private:
  void DoCheckForNewTasks();
  bool IsStillThreatened(const TeamMember& member);
  void TryToLeaveWithSuspectsOrInjured();

  SquadObject& squad_;
};

// Drives off as soon as everyone is back and the injured aren't left alone.
class WaitToLeaveTask final : public ITask {
 public:
  explicit WaitToLeaveTask(SquadObject& squad) : squad_(squad) {}
  engine::Routine Execute() override;

 private:
  SquadObject& squad_;
};

}  // namespace corvantis
