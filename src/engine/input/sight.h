// What the player has seen: where things lay on the screen until just now. Eye and hand need a moment, so a press is
// meant for what lay there then, whether a mouse or a finger makes it. What follows from the player's own click or key
// is no surprise, except right where he clicked: there he may only have clicked twice. And who rests his hand somewhere
// may not look: what has gone from under it by itself is still meant for a while.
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

  // Once a frame, before what the player does in it. The pointer is where it is now, or was before the finger left.
  void Look(std::span<const PointerSurface* const> surfaces, Vector2 pointer);
  // He does something, there if it is a click.
  void Act(std::optional<Vector2> place = {});
  // It has become something else, as a row does that now shows another item: a press isn't for it until that is seen.
  void Renew(SceneObject& object);

  // How it was a moment ago, for a press at this place; null where the player knows how it is now.
  const Spots* Before(Vector2 place) const;
  // How it is in this frame.
  const Spots& Latest() const { return glances_.back().spots; }
  static const PointerSpot* Nearest(const Spots& spots, Vector2 place);
  // Whether the player can't have seen yet, when he presses there, what it has become.
  bool IsNew(const SceneObject& object, Vector2 place) const;
  // Whether the pointer can reach it, or a part of it, where it lies now.
  bool IsInReach(const SceneObject& object) const;
  bool WasClickedAt(Vector2 place) const;  // a moment ago
  // Whether a part of a canvas has lately gone from under the resting pointer. The next press there knows better,
  // but for the second of two clicks.
  bool TakeGoneFromRest(Vector2 place);

 private:
  struct Glance {
    double time;
    Spots spots;
  };
  struct Click {
    double time, seenAt;  // what it was for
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
