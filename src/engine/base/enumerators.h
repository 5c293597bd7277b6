// Names of enumerators, told once beside the enumeration, in the order of the declaration:
//   enum class CareerStage { JUNIOR, MIDDLE, SENIOR, PRINCIPAL };
//   ENUMERATORS(CareerStage, JUNIOR, MIDDLE, SENIOR, PRINCIPAL)
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct Enumerator {
  std::string_view name;
  int64_t value;
};

std::vector<Enumerator> SplitEnumerators(std::string_view names, const std::vector<int64_t>& values);

// The enumerator's name; its number where it has none.
std::string NameOf(const std::vector<Enumerator>& enumerators, int64_t value);
std::optional<int64_t> ValueNamed(const std::vector<Enumerator>& enumerators, std::string_view name);
// "POLICE|MEDICAL|FIRE"
std::string NamesOf(const std::vector<Enumerator>& enumerators);

template <class E>
std::string NameOf(E value) {
  return NameOf(EnumeratorsOf(value), static_cast<int64_t>(value));
}
template <class E>
std::optional<E> EnumeratorNamed(std::string_view name) {
  const auto value = ValueNamed(EnumeratorsOf(E{}), name);
  return value ? std::optional<E>(static_cast<E>(*value)) : std::nullopt;
}

}  // namespace engine

#define ENUMERATORS(E, ...)                                                              \
  inline const std::vector<engine::Enumerator>& EnumeratorsOf(E) {                       \
    using enum E;                                                                        \
    static const auto enumerators = [] {                                                 \
      std::vector<int64_t> values;                                                       \
      for (const E value : {__VA_ARGS__}) values.push_back(static_cast<int64_t>(value)); \
      return engine::SplitEnumerators(#__VA_ARGS__, values);                             \
    }();                                                                                 \
    return enumerators;                                                                  \
  }
