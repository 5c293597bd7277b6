// A layout that the test writes, with the game's styles and layouts at hand.
#pragma once
#include <memory>

#include "engine/files/file.h"
#include "engine/ui/layout/layouts.h"
#include "support/playedgame.h"

// Beside the screens of a game that runs already.
class WrittenCanvas {
 public:
  // Its elements. They are built once the other layouts lie in this folder, too.
  WrittenCanvas(const std::filesystem::path& folder, const std::string& elements) {
    const std::filesystem::path layouts = folder / "layouts";
    std::filesystem::copy(DataFolder() / "layouts", layouts);
    engine::WriteFile(layouts / "Written.xml", "<Canvas>" + elements + "</Canvas>");
    layouts_ = std::make_unique<engine::Layouts>(layouts);
    canvas_ = layouts_->Build("Written");
    if (layouts_->Problems() > 0) throw std::runtime_error("the layout has faults");
  }

  template <class T>
  T& Get(const std::string& name) const {
    return *canvas_->Find(name)->Get<T>();
  }

 private:
  std::unique_ptr<engine::Layouts> layouts_;
  engine::SceneObject* canvas_;
};

// The program without a window, and nothing else in it.
class WrittenLayout : public PlayedGame {
 public:
  explicit WrittenLayout(const std::string& elements) : PlayedGame(1, {1920, 1080}), canvas_(folder.Path(), elements) {
    Frames(1);
  }

  template <class T>
  T& Get(const std::string& name) const {
    return canvas_.Get<T>(name);
  }

 private:
  WrittenCanvas canvas_;
};
