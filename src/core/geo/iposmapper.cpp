/*
 * Supplies a throwing default, so that one-way mappers needn't override it.
 */
#include "core/geo/iposmapper.h"

#include <stdexcept>

namespace corvantis {

engine::Vector2 IPosMapper::ToWorldSpace(engine::Vector3) const {
  throw std::logic_error("This mapper doesn't lead back from the world");
}

}  // namespace corvantis
