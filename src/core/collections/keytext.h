// How messages name a key.
#pragma once
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

namespace corvantis {

// Texts as they are, numbers in digits. Other types give theirs by a function `ToString` beside them.
template <class TKey>
std::string KeyText(const TKey& key) {
  if constexpr (std::is_convertible_v<const TKey&, std::string_view>) {
    return std::string(std::string_view(key));
  } else if constexpr (requires { std::string(ToString(key)); }) {
    return std::string(ToString(key));
  } else if constexpr (std::is_enum_v<TKey>) {
    return std::to_string(static_cast<std::underlying_type_t<TKey>>(key));
  } else if constexpr (std::is_arithmetic_v<TKey>) {
    return std::to_string(key);
  } else {
    return typeid(TKey).name();
  }
}

// "(empty key/ID)" for an empty text, so that a message shows that it names nothing.
std::string CheckKey(std::string key);

}  // namespace corvantis
