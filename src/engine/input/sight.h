// Remembers where everything lay on the screen until just now. Eye and hand need a moment, so a press is meant for what
// lay there when the player took aim, not for what has come since. Two cases differ:
// - What changes because of the player's own click or key is no surprise to him. Only right where he clicked the old
//   state still counts, since the next press may be the second of a double click.
// - A panel that goes by itself from under a resting pointer is still meant for a second, since he may not be looking.
#pragma once
#include <deque>
#include <optional>
#include <span>
#include <vector>

#include "engine/input/pointer.h"

namespace engine {

class Sight {
 public:
  static constexpr double MOMENT = 0.3;  // real seconds
  using Spots = std::vector<PointerSpot>;

  // Called once a frame, before its clicks and keys. `pointer`: the mouse, or where the finger was last.
  void Look(std::span<const PointerSurface* const> surfaces, Vector2 pointer);
  // The player presses a key or turns the wheel, or clicks at `place`.
  void Act(std::optional<Vector2> place = {});
  double ActedAt() const { return actedAt_; }  // real time
  // Call it when an object turns into something else in its place, like a row that now shows another item. Until the
  // player can have seen that, no press is for it.
  void Renew(SceneObject& object);

  // What lay on the screen when the player took aim at this place; null where he knows what is there now.
  const Spots* Before(Vector2 place) const;
  // What lies there in this frame.
  const Spots& Latest() const { return glances_.back().spots; }
  static const PointerSpot* Nearest(const Spots& spots, Vector2 place);
  // Whether the object was renewed too recently for a press at this place to mean what it is now.
  bool IsNew(const SceneObject& object, Vector2 place) const;
  // Whether the pointer can reach it, or a part of it, where it lies now.
  bool IsInReach(const SceneObject& object) const;
  bool WasClickedAt(Vector2 place) const;  // a moment ago
  // Whether a part of a canvas has lately gone by itself from under the resting pointer, so that a press there misses.
  // True for one press only, and for the second click of a pair.
  bool TakeGoneFromRest(Vector2 place);

 private:
  struct Glance {
    double time;
    Spots spots;
  };
  struct Click {
    double time, seenAt;  // seenAt: when the player saw what it was for
    Vector2 place;
  };
  struct Rest {
    Vector2 place;
    bool isCovered = false;
    double coveredAt = 0;
  };
  struct Renewal {
    double time;
    Ref<SceneObject> object;
    bool isExpected;
  };
  const Glance* GlanceBefore(Vector2 place) const;
  // Whether what changes now follows from what the player has just done.
  bool IsExpected() const;
  void LookUnder(Vector2 pointer);

  std::deque<Glance> glances_;  // the latest last
  std::vector<Renewal> renewals_;
  Rest rest_;
  bool wasForGone_ = false;  // the last press
  double actedAt_ = 0;
  std::optional<Click> click_;
};

}  // namespace engine
