// The place of one of the duty screen's four side panels, around the panel's own layout. It keeps them from covering
// each other. A closed one is inactive, so what is in it hears events but has no frames.
#pragma once
#include "engine/base/enumerators.h"
#include "engine/scene/component.h"

namespace engine {
class CanvasGroup;
}

namespace corvantis {

enum class EPanel { incidentsList, unitsList, incidentInfo, selectUnitPanel };
ENUMERATORS(EPanel, incidentsList, unitsList, incidentInfo, selectUnitPanel)

class SidePanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "SidePanel";
  static void Describe(engine::Members<SidePanel>& members);

  static SidePanel& Around(const engine::Component& part);

  bool IsOpen() const { return isOpen_; }
  // The other panel of its side gives way, in portrait all others.
  void Open();
  void Close();                              // as the player wishes
  void GiveWay();                            // to another panel, or to what needs the map
  bool GaveWay() const { return gaveWay_; }  // and was not closed since
  void AwaitRoom() { gaveWay_ = true; }      // opens once there is some
  void Toggle() {
    if (isOpen_)
      Close();
    else
      Open();
  }
  bool HasOpenRival() const;  // one that opening this would close

  // Whether there is anything to show. Without that it is closed, and its button is off.
  bool IsAvailable() const { return isAvailable_; }
  void SetAvailable(bool available);
  // In landscape, where the screen has the room; 0 for the column's own.
  void SetWidth(float width);
  bool IsWide() const { return isWide_; }
  bool ReachesOtherSide() const { return reachesOtherSide_; }  // so that no map is left between

  engine::Event<> Changed;  // it opened or closed, or became available or not

 private:
  friend class InGameUI;
  bool SharesRoomWith(const SidePanel& other) const;
  void SetOpen(bool open);
  void ShowAtOnce();
  void FitScreen();

  bool isOpen_ = false, isAvailable_ = true, gaveWay_ = false, isWide_ = false, reachesOtherSide_ = false;
  float width_ = 0;
  engine::Ref<SidePanel> returnsTo_;  // a list that comes back when this one has nothing more to show
  // Of a panel that can be wide: the buttons beside it, for which it may leave no room, and the notices, whose usual
  // place it then covers.
  engine::Ref<engine::CanvasGroup> rail_;
  engine::Ref<engine::SceneObject> notices_, noticesSlot_, wideNoticesSlot_;
};

}  // namespace corvantis
