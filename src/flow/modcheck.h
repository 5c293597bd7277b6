#pragma once

namespace corvantis {

// Logs where a name in a mod leads nowhere, with file and line. Once all pictures and texts are loaded.
void CheckMods();

}  // namespace corvantis
