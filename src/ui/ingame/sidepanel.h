// The place of one of the duty screen's four side panels, around the panel's own layout. It keeps them from covering
// each other. A closed one is inactive, so what is in it hears events but has no frames.
#pragma once
#include "engine/base/enumerators.h"
#include "engine/scene/component.h"

namespace engine {
class CanvasGroup;
}

namespace corvantis {

// By weight: of those that an upright screen has no room for, the last stays.
enum class EPanel { unitsList, incidentsList, selectUnitPanel, incidentInfo };
ENUMERATORS(EPanel, unitsList, incidentsList, selectUnitPanel, incidentInfo)

class SidePanel final : public engine::Component {
 public:
  static constexpr const char* typeName = "SidePanel";
  static void Describe(engine::Members<SidePanel>& members);

  static SidePanel& Around(const engine::Component& part);

  bool IsOpen() const { return isOpen_; }
  void Open();  // in front of the others
  void Close();
  bool IsWanted() const { return isWanted_; }  // nobody has closed it, though another may have its place
  void Toggle() {
    if (isOpen_)
      Close();
    else
      Open();
  }

  // Whether there is anything to show. Without that it closes, once nobody writes there, and its button is off.
  bool IsAvailable() const { return isAvailable_; }
  void SetAvailable(bool available);
  bool IsWritten() const;  // the player is writing in it
  // In landscape, where the screen has the room; 0 for the column's own.
  void SetWidth(float width);
  bool IsWide() const { return width_ > 0; }

  engine::Event<> Changed;  // it opened or closed, or became available or not

 private:
  friend class InGameUI;
  bool SharesRoomWith(const SidePanel& other) const;
  bool SetOpen(bool open);  // whether it wasn't so
  void ShowAtOnce();
  void FitScreen();

  bool isOpen_ = false, isAvailable_ = true, isWanted_ = true;
  bool reachesOtherSide_ = false;  // so that no map is left between
  float width_ = 0;
  int rank_ = 0;  // higher than that of all that were opened before
  static inline int lastRank_ = 0;
  // Of a panel that can be wide: the buttons beside it, for which it may leave no room, and the notices, whose usual
  // place it then covers.
  engine::Ref<engine::CanvasGroup> rail_;
  engine::Ref<engine::SceneObject> notices_, noticesSlot_, wideNoticesSlot_;
};

}  // namespace corvantis
