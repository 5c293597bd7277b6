#pragma once
#include <iosfwd>
#include <optional>
#include <string>

#include "devtools/autoplay/autoplayoptions.h"
#include "devtools/autoplay/repetition.h"
#include "duty/dutyresult.h"
#include "engine/base/log.h"

namespace engine {
class Application;
}

namespace corvantis {

// A player for tests: plays a whole game, from its start in a program that stands without screens.
class Autoplay : public engine::Subscriber {
 public:
  // A line for each duty and one for the end go to `out`.
  Autoplay(engine::Application& application, AutoplayOptions options, std::ostream& out);

  struct Tally {
    int duties = 0, resolved = 0, failed = 0, calls = 0;
    DutySummaryState end = DutySummaryState::REGULAR;
    std::string reason;
  };
  // Throws std::runtime_error for an error in the log, a unit that is stuck and a duty that doesn't end.
  Tally Play();

 private:
  void Frame();
  void EnterGame();
  void EnterManagement();
  void PrepareDuty();
  void PlayDuty();
  bool GivesOrders() const;
  void KeepSpeed() const;
  void Report(int calls, double seconds);
  void ReportEnd();

  engine::Application& application_;
  const AutoplayOptions options_;
  std::ostream& out_;
  Tally tally_;
  Repetition repetition_;
  std::optional<std::string> firstError_;
  engine::LogListener errors_;
};

}  // namespace corvantis
