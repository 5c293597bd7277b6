#pragma once
#include <string>

#include "ui/ingame/input/imapclickhandler.h"

namespace corvantis {

// Takes all presses on the map from Start until Stop.
class MapCursor : public IMapClickHandler {
 public:
  // Throws where the map isn't shown.
  void Start(const std::string& hint);
  void Stop();
  bool IsOn() const;

  bool OnLeftClick(engine::Vector3) override { return true; }
  bool OnLeftDoubleClick() override { return true; }
  bool OnRightDoubleClick() override { return true; }

 protected:
  explicit MapCursor(const char* stopLine) : stopLine_(stopLine) {}

 private:
  const char* stopLine_;
};

}  // namespace corvantis
