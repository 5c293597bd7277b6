#pragma once

namespace corvantis {

// Where the pictures of tiles come from. Only the game's own two are shipped and cached.
enum class TileStyle { Corvantis, Corvantis_Shader, StamenWatercolor, OSM, SRTM };

}  // namespace corvantis
