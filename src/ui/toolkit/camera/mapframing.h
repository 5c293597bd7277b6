// Where a camera that looks down on the city may be: home, its greatest height and its limits follow from what there is
// to see and from the parts of the screen that show it.
#pragma once
#include "engine/base/math.h"

namespace corvantis {

// On the ground, in x and z.
struct MapGround {
  engine::Rect land;    // beyond it lies nothing to see
  engine::Rect city;    // all of its districts
  engine::Rect centre;  // what home shows of them
};

// Of the screen, in pixels.
struct MapParts {
  engine::Rect home;  // the centre stands here at first
  engine::Rect free;  // no panel hides a mark here now
  engine::Rect seen;  // shows the map now, also between marks and notices

  // Where panels leave next to nothing, as in a very narrow window, the whole screen has to do.
  MapParts WithRoom(const engine::Rect& screen) const;
};

struct MapFraming {
  MapGround ground;
  MapParts parts;
  engine::Rect grid;  // of the map, with its border
  engine::Rect screen;
  float scale = 1;            // pixels of a world unit that is seen from a height of 1
  float markRadius = 0;       // pixels
  bool besidePanels = false;  // as in the management, which shows the map on one side
  bool abovePanels = false;   // as in an upright window, where they open over the lower part

  engine::Vector3 Home() const { return OverCentre(HomeHeight()); }
  engine::Vector3 Highest() const { return OverCentre(GreatestHeight()); }
  float GreatestHeight() const;

  // The nearest place to which a player may pan or zoom. The free part shows no emptiness that it needn't, and the city
  // in three quarters of it, or all of the city. A panel that closes leaves the map as it was, and so does a flight.
  engine::Vector2 Limit(engine::Vector2 place, float height, engine::Vector3 before) const;
  // To show this point, with as much of the centre as fits, and as little of the emptiness.
  engine::Vector2 PlaceToShow(engine::Vector2 point, float height) const;

  // The ground that a part of the screen shows.
  engine::Rect Under(const engine::Rect& part, engine::Vector3 camera) const;

 private:
  float HomeHeight() const;
  engine::Vector3 OverCentre(float height) const;
  engine::Vector2 KeepToCity(engine::Vector2 place, float height) const;
  engine::Rect WithMarks(const engine::Rect& area, float height) const;
  // The nearest place from which this area fills the part, but for this share of it, or lies within the part.
  engine::Vector2 Fill(const engine::Rect& part, const engine::Rect& area, engine::Vector2 place, float height,
                       float spare = 0) const;
};

}  // namespace corvantis
