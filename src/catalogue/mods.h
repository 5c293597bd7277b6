// The player's mods are read once, at the start. What is wrong with a folder or a file is logged and costs only that.
#pragma once

namespace corvantis {

class StringToSprite;

// Before the language, to which they may add texts, and the catalogue, which adds their vehicles to its own.
void LoadMods();
// After the game's own pictures, whose places they may take. Faces and hats also join the FacesDatabase.
void LoadModPictures(StringToSprite& pictures);

}  // namespace corvantis
