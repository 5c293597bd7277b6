// What the mouse and the finger do on the map: they point at, click and hold what is Clickable, and where there is
// nothing they send the selected units.
#pragma once
#include <limits>
#include <optional>
#include <vector>

#include "core/update/scenesingleton.h"
#include "engine/input/pointer.h"

namespace corvantis {

class Clickable;
class IMapClickHandler;

class MapPointer final : public SceneSingleton<MapPointer> {
 public:
  static constexpr const char* typeName = "MapPointer";
  static void Describe(engine::Members<MapPointer>& members);

  static constexpr double DOUBLE_CLICK_TIME = 0.2;  // real seconds
  static constexpr float MOST_CLICK_MOVEMENT = 8;   // canvas pixels; more is a drag
  static constexpr double TIME_TO_NOTICE = 0.25;    // real seconds until a player sees that something is gone

  std::vector<engine::Ref<IMapClickHandler>> clickHandlers;  // the first is asked first

 private:
  // Pairs presses: the one after a double click is a first one again.
  struct ClickPair {
    double first = std::numeric_limits<double>::lowest();
    bool IsSecond();
  };
  // A left press that may still become a click.
  struct Press {
    engine::Ref<Clickable> target;
    bool onMap;  // it had no target
    engine::Vector2 screen;
    engine::Vector3 ground;
    double time;
    bool released = false;
  };

  void Update() override;
  void PointAt(Clickable* clickable);
  Clickable* Under(engine::Vector2 screen, bool rests) const;
  void NoticeWhatIsGone(bool onMap, bool rests);
  bool IsMeantForWhatIsGone() const;
  bool OfferToHandlers(engine::PointerButton button);
  void PressLeft();
  void FollowPress();
  void Hold();
  void ClickLeft(const Press& press);
  void ClickRight();
  void SendUnits(engine::Vector3 ground, bool queued);

  engine::Ref<Clickable> objectOnCursor_, pressed_, held_;
  engine::Vector2 lastScreen_, goneFrom_;
  bool wasOnMap_ = true;  // over nothing else, in the last frame
  double goneAt_ = std::numeric_limits<double>::lowest();
  bool stopsCamera_ = false;
  std::optional<Press> press_;
  double lastLeftPress_ = std::numeric_limits<double>::lowest();
  ClickPair handlerClicks_, orders_;
};

}  // namespace corvantis
