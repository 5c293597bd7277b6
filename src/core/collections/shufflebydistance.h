// Orders places so that those handed out one after the other lie far apart.
#pragma once
#include <cstddef>
#include <utility>

namespace corvantis {

// The places are pointers to map objects. Each odd one becomes the farthest from the one before it.
template <class Places>
void ShuffleByDistance(Places& places) {
  for (size_t i = 0; i + 1 < places.size(); i += 2) {
    const auto distance = [&](size_t other) {
      return (places[other]->GetPoint() - places[i]->GetPoint()).SquaredLength();
    };
    size_t farthest = i + 1;
    for (size_t other = i + 2; other < places.size(); ++other)
      if (distance(other) > distance(farthest)) farthest = other;
    std::swap(places[i + 1], places[farthest]);
  }
}

}  // namespace corvantis
