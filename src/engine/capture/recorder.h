// Base of what records footage as numbered pictures. While one records, every frame counts the same time, however long
// it takes to draw and to write.
#pragma once
#include <string>

#include "engine/graphics/picture.h"
#include "engine/scene/component.h"

namespace engine {

class Recorder : public Component {
 public:
  static constexpr const char* typeName = "Recorder";
  static void Describe(Members<Recorder>& members);

  // The seconds that a frame counts; 0 while nothing records.
  static double Step() { return recording_ ? 1.0 / recording_->framerate : 0; }

  std::string filePrefix = "capture";  // with its folder
  std::string extension = ".png";      // or ".jpg"
  int framerate = 20;
  int fileNo = 0;  // of the next picture; it goes on after a break

 protected:
  void Enabled() override;
  // At the end of each frame, where there is a renderer.
  virtual Picture Take() = 0;

 private:
  void Disabled() override;
  Routine Record();

  static inline Ref<Recorder> recording_;
};

}  // namespace engine
