// How messages name a key.
#pragma once
#include <string>
#include <string_view>
#include <type_traits>
#include <typeinfo>

#include "engine/base/enumerators.h"

namespace corvantis {

// Texts as they are, numbers in digits, enumerators by name, structures by their own `ToString`.
template <class TKey>
std::string KeyText(const TKey& key) {
  if constexpr (std::is_convertible_v<const TKey&, std::string_view>)
    return std::string(std::string_view(key));
  else if constexpr (requires { EnumeratorsOf(key); })
    return engine::NameOf(key);
  else if constexpr (std::is_enum_v<TKey>)
    return std::to_string(static_cast<std::underlying_type_t<TKey>>(key));
  else if constexpr (std::is_arithmetic_v<TKey>)
    return std::to_string(key);
  else if constexpr (requires { key.ToString(); })
    return key.ToString();
  else
    return typeid(TKey).name();
}

// "(empty key/ID)" for an empty text, so that a message shows that it names nothing.
std::string CheckKey(std::string key);

}  // namespace corvantis
