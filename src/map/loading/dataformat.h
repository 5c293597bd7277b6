#pragma once

namespace corvantis {

// How tiles of map data are encoded.
enum class DataFormat { JSON, MSGPACK };

}  // namespace corvantis
