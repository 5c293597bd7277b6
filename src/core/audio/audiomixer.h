// The player's four volumes, 0 to 1. Every sound multiplies Main and one of the others into its own.
#pragma once
#include "engine/base/event.h"

namespace corvantis {

struct AudioOptions;

class AudioMixer {
 public:
  static float Main();
  static float Ambient();
  static float Background();
  static float Dialogs();
  static float Effects() { return Main() * Background(); }  // all that is no voice of a call and no ambience

  static inline engine::Event<> VolumeChanged;

  // Heard in place of the stored ones until LoadFromConfig, while the player moves the sliders.
  static void Preview(const AudioOptions& volumes);
  static void LoadFromConfig();
};

}  // namespace corvantis
