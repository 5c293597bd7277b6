// Chooses elements at random, each with a probability in proportion to its weight.
#pragma once
#include <algorithm>
#include <functional>
#include <stdexcept>
#include <vector>

#include "core/collections/random.h"

namespace corvantis {

template <class T>
class WeightedSet {
 public:
  // The weight of an element is taken once, when it is added.
  explicit WeightedSet(std::function<float(const T&)> scoringFunc) : scoringFunc(std::move(scoringFunc)) {}
  // Refuses negative weights, here and in later calls of `Add`.
  template <class Sequence>
  WeightedSet(const Sequence& elements, std::function<float(const T&)> scoringFunc)
      : scoringFunc([scoringFunc = std::move(scoringFunc)](const T& element) {
          const float weight = scoringFunc(element);
          if (weight < 0) throw std::invalid_argument("Cannot add negative number to weighted set");
          return weight;
        }) {
    AddRange(elements);
  }

  int Count() const { return static_cast<int>(elements.size()); }
  const std::vector<T>& Elements() const { return elements; }

  void Add(T element) {
    const float weight = scoringFunc(element);
    elements.push_back(std::move(element));
    partialSums.push_back(partialSums.empty() ? weight : partialSums.back() + weight);
  }

  // A refused weight ends it; what came before stays.
  template <class Sequence>
  void AddRange(const Sequence& elements) {
    for (const T& element : elements) Add(element);
  }

  // A default value where the set is empty.
  T RandomElement() const { return RandomElementByBias(RandomFraction()); }
  // The first element whose partial sum lies above this share of the total.
  T RandomElementByBias(float bias) const {
    if (elements.empty()) return T{};
    if (partialSums.back() == 0) return corvantis::RandomElement(elements);
    const auto found = std::upper_bound(partialSums.begin(), partialSums.end() - 1, partialSums.back() * bias);
    return elements[found - partialSums.begin()];
  }

 private:
  std::vector<T> elements;
  std::vector<float> partialSums;
  std::function<float(const T&)> scoringFunc;
};

}  // namespace corvantis
