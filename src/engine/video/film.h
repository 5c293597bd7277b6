// A film in Ogg Theora, without its sound.
#pragma once
#include <memory>
#include <string_view>

#include "engine/base/math.h"

namespace engine {

struct Picture;

class Film {
 public:
  // May run on a worker. Throws std::runtime_error where the bytes are no film that can be played.
  explicit Film(std::string_view bytes);
  ~Film();

  Vector2Int Size() const;
  int Frames() const;
  float FramesASecond() const;
  float Length() const { return static_cast<float>(Frames()) / FramesASecond(); }

  // Into a picture of the film's size. Quickest for the frame after the last one asked for.
  void Decode(int frame, Picture& picture);

 private:
  struct State;
  std::unique_ptr<State> state_;
};

}  // namespace engine
