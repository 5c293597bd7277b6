// A table that is filled once, at start-up, and only read afterwards.
#pragma once
#include <unordered_map>

namespace corvantis {

template <class TKey, class TValue>
class ImmutableDictionary : public std::unordered_map<TKey, TValue> {
 public:
  using std::unordered_map<TKey, TValue>::unordered_map;

  const TValue& operator[](const TKey& key) const { return this->at(key); }

  // For a variant of a copied table: ImmutableDictionary(medicEfficiencies).SetValue(DYING, 1).
  ImmutableDictionary& SetValue(const TKey& key, TValue value) {
    this->insert_or_assign(key, std::move(value));
    return *this;
  }
};

}  // namespace corvantis
