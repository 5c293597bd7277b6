#pragma once

namespace corvantis {

struct GraphicsOptions;

struct SystemPower {
  static SystemPower Read();

  // 0: unknown
  int graphicsMemoryMB = 0, memoryMB = 0;
  int processors = 0, processorMHz = 0;
};

// From 0, a weak computer, to 2. What isn't known speaks neither for it nor against it.
int GetSystemScore(const SystemPower& power = SystemPower::Read());

// For the first start.
void SetDefaultGraphicOptions(GraphicsOptions& options);

}  // namespace corvantis
