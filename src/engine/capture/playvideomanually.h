// Shows numbered pictures in the Image of its object, by frames and not by time: footage on a screen stays in step with
// a recording.
#pragma once
#include <string>

#include "engine/scene/component.h"

namespace engine {

class PlayVideoManually final : public Component {
 public:
  static constexpr const char* typeName = "PlayVideoManually";
  static void Describe(Members<PlayVideoManually>& members);

  std::string filePrefixPath;  // before the four digits of a picture
  float framePerUpdate = 1;

 private:
  void Enabled() override { frameFraction_ = 0, frame_ = -1; }
  void Update() override;

  float frameFraction_ = 0;
  int frame_ = -1;
};

}  // namespace engine
