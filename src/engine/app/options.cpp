/*
 * Turns the argument list into ApplicationOptions in one pass from left to right. Two tables map
 * an option's name to the function that fills in its field: one for options that stand alone, one
 * for those that take the next argument as their value. The number conversions throw
 * std::invalid_argument with the option's name in the text.
 */
#include "engine/app/options.h"

#include <functional>
#include <map>
#include <stdexcept>

#include "engine/base/value.h"
#include "engine/text/format.h"

namespace engine {
namespace {

template <class T>
T NumberIn(const std::string& option, std::string_view text) {
  T number{};
  if (!FromText(TypeOf<T>(), &number, text))
    throw std::invalid_argument(option + " wants a number, not \"" + std::string(text) + "\"");
  return number;
}

template <class T>
T Between(const std::string& option, std::string_view text, T least, T most) {
  const T number = NumberIn<T>(option, text);
  // Asks for what is allowed rather than what isn't, so that a NaN, which fails both comparisons,
  // would be refused too.
  if (number >= least && number <= most) return number;
  throw std::invalid_argument(Format("{0} wants a number from {1} to {2}, not {3}", option, least, most, text));
}

// Cuts at the first x, so that 1920x1080 gives 1920 and 1080.
Vector2Int Size(const std::string& option, std::string_view text) {
  const size_t cross = text.find('x');
  if (cross == std::string_view::npos) throw std::invalid_argument(option + " wants a size such as 1920x1080");
  const Vector2Int size{NumberIn<int>(option, text.substr(0, cross)), NumberIn<int>(option, text.substr(cross + 1))};
  if (std::min(size.x, size.y) < 1 || std::max(size.x, size.y) > 16384)
    throw std::invalid_argument(option + " wants sides of 1 to 16384 pixels");
  return size;
}

}  // namespace

ApplicationOptions ApplicationOptions::Parse(std::span<const char* const> arguments) {
  ApplicationOptions options;
  const std::map<std::string, std::function<void()>> flags{
      {"--headless", [&] { options.headless = true; }},
      {"--version", [&] { options.version = true; }},
  };
  // The functions below hold this by reference for their messages, so it must carry the current
  // option's name before one of them is called.
  std::string name;
  const std::map<std::string, std::function<void(std::string_view)>> values{
      {"--screenshot", [&](auto text) { options.screenshot = text; }},
      {"--size", [&](auto text) { options.size = Size(name, text); }},
      {"--scale", [&](auto text) { options.scale = Between(name, text, 0.8f, 1.5f); }},
      {"--frames", [&](auto text) { options.frames = Between(name, text, 1, INT32_MAX); }},
      {"--step", [&](auto text) { options.step = Between(name, text, 0.0001, 3600.0); }},
      {"--seed", [&](auto text) { options.seed = NumberIn<uint64_t>(name, text); }},
      {"--user-data", [&](auto text) { options.userData = text; }},
      {"--data", [&](auto text) { options.data = text; }},
      {"--run", [&](auto text) { options.run = text; }},
  };
  for (size_t i = 0; i < arguments.size(); ++i) {
    name = arguments[i];
    if (const auto flag = flags.find(name); flag != flags.end()) {
      flag->second();
    } else if (const auto value = values.find(name); value == values.end()) {
      throw std::invalid_argument("There is no option " + name + "; ./play --help lists them.");
    } else if (++i == arguments.size() || !*arguments[i]) {
      // The condition has already moved i on to the value, so the loop goes on behind it. A
      // missing value and an empty one both end here.
      throw std::invalid_argument(name + " wants a value");
    } else {
      value->second(arguments[i]);
    }
  }
  // Checked after the loop, so that the order of the two options doesn't matter.
  if (options.headless && !options.screenshot.empty())
    throw std::invalid_argument("--headless draws nothing; --screenshot needs no display either");
  return options;
}

}  // namespace engine
