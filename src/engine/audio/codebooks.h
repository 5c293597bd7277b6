#pragma once
#include <string>

namespace engine {

// The decoder keeps a table for each of the codebooks with which an OGG Vorbis sound begins, and its work space on the
// stack; it makes them as soon as it opens the file. Throws std::invalid_argument where one is larger than any encoder
// makes, and where the file holds several sounds.
void CheckCodebooks(const std::string& ogg);

}  // namespace engine
