/*
 * Grades the computer by its memory, graphics memory and processor, and derives the first graphics
 * options from the grade. `Read` gathers the figures, with 0 for what it can't find out.
 */
#include "core/device/systemscore.h"

#include <fstream>
#include <thread>

#include "config/playerconfig.h"
#include "core/device/devicememory.h"
#include "engine/app/application.h"
#include "engine/graphics/window.h"

namespace corvantis {
namespace {

int ProcessorMHz() {
  int kHz = 0;
  // The file tells kHz. Where it can't be read, the value stays 0, which means unknown.
  std::ifstream("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq") >> kHz;
  return kHz / 1000;
}

bool IsLittle(int value, int enough) { return value > 0 && value < enough; }

}  // namespace

SystemPower SystemPower::Read() {
  const engine::Application* application = engine::Application::Current();
  const engine::Window* window = application ? application->GetWindow() : nullptr;
  return {.graphicsMemoryMB = window ? window->GraphicsMemoryMB() : 0,
          .memoryMB = DeviceMemoryMB(),
          .processors = static_cast<int>(std::thread::hardware_concurrency()),
          .processorMHz = ProcessorMHz()};
}

int GetSystemScore(const SystemPower& power) {
  // One strong figure makes a processor fast, but both must be weak to make it slow. With 12
  // processors, 6000 MB of graphics memory and 32000 MB of memory the score is 2; with 12000 MB of
  // memory it is 1.
  const bool isFast = power.processors > 8 || power.processorMHz > 2600;
  if (power.graphicsMemoryMB > 4000 && isFast && power.memoryMB > 16000) return 2;
  const bool isSlow = IsLittle(power.processors, 5) && IsLittle(power.processorMHz, 1501);
  return IsLittle(power.graphicsMemoryMB, 2001) || isSlow || IsLittle(power.memoryMB, 8001) ? 0 : 1;
}

void SetDefaultGraphicOptions(GraphicsOptions& options) {
  options.qualityLevel = GetSystemScore();
  // At the top level the anti-aliasing already in the options stays.
  if (options.qualityLevel < 2) options.antiAliasing = 0;
}

}  // namespace corvantis
