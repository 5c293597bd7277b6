#pragma once
#include <string>

namespace engine {

// The decoder keeps a table for each of the codebooks with which an OGG Vorbis sound begins, and its work space on the
// stack. Throws std::invalid_argument where one is larger than any encoder makes. The serial number is the sound's.
void CheckCodebooks(const std::string& ogg, int serialNumber);

}  // namespace engine
