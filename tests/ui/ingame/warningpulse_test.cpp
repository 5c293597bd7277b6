#include "ui/ingame/scenes/warningpulse.h"

#include <gtest/gtest.h>

#include "catalogue/assets/assettablelibrary.h"
#include "support/headlessgame.h"

namespace corvantis {
namespace {

int PulsesInTenSeconds(float warningShare) {
  WarningPulse pulse;
  int pulses = 0;
  bool wasFaint = false;
  for (int frame = 0; frame < 600; ++frame) {
    const bool isFaint = pulse.Advance(1 / 60.f, warningShare) < 0.7f;
    pulses += isFaint && !wasFaint;
    wasFaint = isFaint;
  }
  return pulses;
}

TEST(WarningPulses, ComeFasterAsTheTimeRunsOut) {
  HeadlessGame game;
  game.application.world.Create("AssetTableLibrary").Add<AssetTableLibrary>();
  EXPECT_EQ(PulsesInTenSeconds(1), 0);
  EXPECT_GT(PulsesInTenSeconds(0.9f), 0);
  EXPECT_GT(PulsesInTenSeconds(0.1f), 2 * PulsesInTenSeconds(0.9f));
}

}  // namespace
}  // namespace corvantis
