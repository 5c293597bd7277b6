// The program without a window, showing a layout that the test writes, with the game's styles and layouts at hand.
#pragma once
#include <memory>

#include "engine/files/file.h"
#include "engine/ui/layout/layouts.h"
#include "support/playedgame.h"

class WrittenLayout : public PlayedGame {
 public:
  // The elements of a canvas.
  explicit WrittenLayout(const std::string& elements) : PlayedGame(1, {1920, 1080}) {
    const std::filesystem::path layouts = folder.Path() / "layouts";
    std::filesystem::copy(DataFolder() / "layouts", layouts);
    engine::WriteFile(layouts / "Written.xml", "<Canvas>" + elements + "</Canvas>");
    layouts_ = std::make_unique<engine::Layouts>(layouts);
    canvas_ = layouts_->Build("Written");
    if (layouts_->Problems() > 0) throw std::runtime_error("the layout has faults");
    Frames(1);
  }

  template <class T>
  T& Get(const std::string& name) const {
    return *canvas_->Find(name)->Get<T>();
  }

 private:
  std::unique_ptr<engine::Layouts> layouts_;
  engine::SceneObject* canvas_;
};
