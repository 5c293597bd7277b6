// The vehicles of the player's mods. Types and icons take the place of earlier ones with the same id.
#pragma once

namespace corvantis {

class GameContent;
class StringToSprite;

namespace VehiclesXMLs {

void LoadTypes(GameContent& content);
void LoadIcons(StringToSprite& pictures);

}  // namespace VehiclesXMLs
}  // namespace corvantis
