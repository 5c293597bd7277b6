// The faces and hats of the player's mods. Their pictures are named by their paths, so that none hides another.
#pragma once

namespace corvantis {

class FacesDatabase;
class StringToSprite;

namespace CustomFaces {

// They join the set that their folder names.
void LoadFaces(FacesDatabase& database, StringToSprite& pictures);
// A folder is the default set or that of a country. Where it has no picture, the built-in hat is worn.
void LoadHats(FacesDatabase& database, StringToSprite& pictures);

}  // namespace CustomFaces
}  // namespace corvantis
