/*
 * Answers each volume from the previewed set while there is one, and from the player's stored
 * options otherwise.
 */
#include "core/audio/audiomixer.h"

#include <optional>

#include "config/config.h"
#include "config/playerconfig.h"

namespace corvantis {
namespace {

std::optional<AudioOptions> previewed;

const AudioOptions& Volumes() { return previewed ? *previewed : Config::instance().playerConfig.options.audio; }

}  // namespace

float AudioMixer::Main() { return Volumes().main; }
float AudioMixer::Ambient() { return Volumes().ambient; }
float AudioMixer::Background() { return Volumes().background; }
float AudioMixer::Dialogs() { return Volumes().dialogs; }

void AudioMixer::Preview(const AudioOptions& volumes) {
  previewed = volumes;
  // Raised after the switch, so that a listener asking for volumes in its handler gets the new
  // ones.
  VolumeChanged();
}

void AudioMixer::LoadFromConfig() {
  previewed.reset();
  VolumeChanged();
}

}  // namespace corvantis
