#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace corvantis {

// One section of a mail ("from", "to", "title", "body") in the player's language, with its {{placeholders}}.
std::string GetMailTemplate(std::string_view mailId, std::string_view version, std::string_view section);

// The same with their values, from left to right. `valueOf` gets each with its braces, until the text is too long.
std::string FillMailTemplate(std::string_view mailId, std::string_view version, std::string_view section,
                             const std::function<std::string(std::string_view)>& valueOf);

}  // namespace corvantis
