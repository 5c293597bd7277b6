/*
 * Adds up the straight steps between neighbouring points; fewer than two give 0.
 */
#include "map/paths/path.h"

namespace corvantis {

float Path::GetTotalLength() const {
  float length = 0;
  for (size_t i = 1; i < vectorPath.size(); ++i) length += Distance(vectorPath[i - 1], vectorPath[i]);
  return length;
}

}  // namespace corvantis
