// The game's default table by key: a failing look-up names its key, and adding a key twice keeps the first value.
#pragma once
#include <initializer_list>
#include <list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_set>
#include <utility>

#include "core/collections/keytext.h"

namespace corvantis {

template <class TKey>
class NiceKeyNotFoundException : public std::out_of_range {
 public:
  explicit NiceKeyNotFoundException(const TKey& key)
      : std::out_of_range(KeyText(key) + " - the dictionary has no such key"), Key(key) {}
  TKey Key;
};

template <class TKey>
class NiceArgumentException : public std::invalid_argument {
 public:
  explicit NiceArgumentException(const TKey& key) : std::invalid_argument(" - a key can't be null"), Key(key) {}
  TKey Key;
};

namespace detail {
void LogMissingKey(const std::string& key);
void LogDuplicateKey(const std::string& key);
void LogNullKey();
[[noreturn]] void FailReadingNullKey();

template <class TKey>
bool IsNull(const TKey& key) {
  if constexpr (!std::is_convertible_v<const TKey&, std::string_view> && requires { key == nullptr; })
    return key == nullptr;
  else
    return false;
}
}  // namespace detail

// Used like a standard map, except that `at` and `insert_or_assign` stand for the index operator, whose meaning
// would differ between reading and writing. Entries stay in the order in which they were added and stay where they
// are in memory until they are removed.
template <class TKey, class TValue>
class NiceDictionary {
 public:
  using key_type = TKey;
  using mapped_type = TValue;
  using value_type = std::pair<const TKey, TValue>;
  using iterator = typename std::list<value_type>::iterator;
  using const_iterator = typename std::list<value_type>::const_iterator;
  // Text keys are looked up without making a string.
  using Lookup = std::conditional_t<std::is_same_v<TKey, std::string>, std::string_view, const TKey&>;

  NiceDictionary() = default;
  NiceDictionary(std::initializer_list<value_type> entries) {
    for (const value_type& entry : entries) Add(entry.first, entry.second);
  }
  NiceDictionary(const NiceDictionary& other) : entries_(other.entries_) {
    for (iterator entry = begin(); entry != end(); ++entry) index_.insert(entry);
  }
  NiceDictionary(NiceDictionary&& other) noexcept { swap(other); }
  NiceDictionary& operator=(NiceDictionary other) noexcept {
    swap(other);
    return *this;
  }
  void swap(NiceDictionary& other) noexcept {
    entries_.swap(other.entries_);
    index_.swap(other.index_);
  }

  iterator begin() { return entries_.begin(); }
  iterator end() { return entries_.end(); }
  const_iterator begin() const { return entries_.begin(); }
  const_iterator end() const { return entries_.end(); }
  size_t size() const { return entries_.size(); }
  bool empty() const { return entries_.empty(); }

  iterator find(Lookup key) {
    const auto found = index_.find(key);
    return found == index_.end() ? end() : *found;
  }
  const_iterator find(Lookup key) const { return const_cast<NiceDictionary&>(*this).find(key); }
  bool contains(Lookup key) const { return index_.contains(key); }

  // A missing key is logged and raises NiceKeyNotFoundException.
  TValue& at(Lookup key) {
    if (detail::IsNull(key)) detail::FailReadingNullKey();
    const iterator found = find(key);
    if (found != end()) return found->second;
    detail::LogMissingKey(KeyText(key));
    throw NiceKeyNotFoundException<TKey>(TKey(key));
  }
  const TValue& at(Lookup key) const { return const_cast<NiceDictionary&>(*this).at(key); }

  // A key that is there already keeps its value, and the error is logged.
  void Add(TKey key, TValue value) {
    if (detail::IsNull(key)) throw std::invalid_argument("a key can't be null");
    if (contains(key)) return detail::LogDuplicateKey(KeyText(key));
    try_emplace(std::move(key), std::move(value));
  }
  std::pair<iterator, bool> insert_or_assign(TKey key, TValue value) {
    const auto [entry, added] = try_emplace(std::move(key), std::move(value));
    if (!added) entry->second = std::move(value);  // try_emplace left it alone
    return {entry, added};
  }
  // Makes the value where the key is missing; nothing is logged where it is there.
  template <class... Arguments>
  std::pair<iterator, bool> try_emplace(TKey key, Arguments&&... arguments) {
    if (detail::IsNull(key)) {
      detail::LogNullKey();
      throw NiceArgumentException<TKey>(key);
    }
    if (const iterator found = find(key); found != end()) return {found, false};
    entries_.emplace_back(std::move(key), TValue(std::forward<Arguments>(arguments)...));
    const iterator added = std::prev(end());
    index_.insert(added);
    return {added, true};
  }

  size_t erase(Lookup key) {
    const auto found = index_.find(key);
    if (found == index_.end()) return 0;
    const iterator entry = *found;
    index_.erase(found);
    entries_.erase(entry);
    return 1;
  }
  iterator erase(iterator entry) {
    index_.erase(entry);
    return entries_.erase(entry);
  }
  void clear() {
    index_.clear();
    entries_.clear();
  }

 private:
  // The index holds the places of the entries; both take a key or a place.
  static Lookup KeyOf(Lookup key) { return key; }
  static Lookup KeyOf(const iterator& entry) { return entry->first; }
  struct Hash {
    using is_transparent = void;
    size_t operator()(const auto& key) const { return std::hash<std::remove_cvref_t<Lookup>>()(KeyOf(key)); }
  };
  struct Equal {
    using is_transparent = void;
    bool operator()(const auto& a, const auto& b) const { return KeyOf(a) == KeyOf(b); }
  };

  std::list<value_type> entries_;
  std::unordered_set<iterator, Hash, Equal> index_;
};

}  // namespace corvantis
