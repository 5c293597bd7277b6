#pragma once

namespace corvantis {

// Logs each file of a mod that nobody reads where it lies, and where it belongs.
void CheckPlacesOfMods();

}  // namespace corvantis
