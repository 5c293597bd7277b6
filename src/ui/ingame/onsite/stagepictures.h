#pragma once
#include <map>
#include <string>

#include "engine/graphics/sprite.h"
#include "engine/jobs/job.h"

namespace engine {
class Image;
}

namespace corvantis {

// The pictures of one stage. They are large and few are ever seen, so they are read when they are asked for.
class StagePictures {
 public:
  // What the pictures cover of a stage: a ground in its place, a prop or a vehicle around its middle.
  static constexpr engine::Rect GROUND = {-16, -10.5f, 26, 21};
  static constexpr engine::Vector2 PROP_SIZE = {8, 4};

  // Gives the image that picture of the data's folder "Stages"; none while it is still being read.
  void Show(engine::Image& image, const std::string& name);

 private:
  struct Entry {
    engine::Sprite sprite;
    engine::Job reading;
  };
  std::map<std::string, Entry> pictures_;
};

}  // namespace corvantis
