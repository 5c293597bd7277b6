#include "engine/app/frametimer.h"

#include <cmath>
#include <ctime>

#include "engine/base/log.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

double BusyMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return 1e3 * static_cast<double>(time.tv_sec) + 1e-6 * static_cast<double>(time.tv_nsec);
}

}  // namespace

void FrameTimer::Begin() { begin_ = BusyMilliseconds(); }

void FrameTimer::End(const std::string& lastCommand) const {
  if (limit <= 0) return;
  // Where nobody watches, this part of the drawing would be left out.
  for (Canvas* canvas : Canvas::All()) canvas->Draw();
  const double busy = BusyMilliseconds() - begin_;
  if (busy > limit) Log(Format("A frame took {0} ms after: {1}", std::lround(busy), lastCommand));
}

}  // namespace engine
