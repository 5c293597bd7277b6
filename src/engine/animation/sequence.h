// What happens when, in a cut-scene or the credits. One file each in data/sequences:
//
//   <sequence length="6">
//     <track target="fade" member="CanvasGroup.alpha"><key time="0" value="1"/><key time="1" value="0"/></track>
//     <Activation target="alarmLight" start="2" length="3"/>
//     <Call target="door" start="4" function="Open"/>
//   </sequence>
//
// Tracks are those of animators. Every other element is a clip, named after its class.
#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <vector>

#include "engine/animation/animatorcontroller.h"
#include "engine/animation/sequenceclip.h"

namespace engine {

struct Sequence {
  float length = 0;  // without one in the file: up to the last key or clip
  std::vector<Track> tracks;
  std::vector<std::shared_ptr<SequenceClip>> clips;

  static bool Exists(const std::string& name);
  // Problems are logged; null where the file can't be read. Clips keep state, so each showing reads its own.
  static std::unique_ptr<Sequence> Load(const std::string& name);
  // Throws std::invalid_argument where the text is no XML.
  static std::unique_ptr<Sequence> Read(std::string_view xml, std::string fileName);
};

}  // namespace engine
