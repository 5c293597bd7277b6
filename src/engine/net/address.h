// Addresses on the web.
#pragma once
#include <filesystem>
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

// For a text that is to be one value in an address: everything but letters, digits and "-._~" becomes %XX.
std::string EscapeForAddress(std::string_view text);

// "name=value&name=value", the values escaped: a query, or the body of a form.
std::string QueryText(std::initializer_list<std::pair<std::string_view, std::string_view>> values);

// The address with what may not stand in one escaped (blanks, letters beyond ASCII). Throws std::invalid_argument
// for what is no address.
std::string CleanAddress(const std::string& address);

std::string FileAddress(const std::filesystem::path& file);

// Whether it is one with http or https.
bool IsWebPage(const std::string& address);

// Shows a page in the player's browser. False where it is no page or no browser could be started.
bool OpenInBrowser(const std::string& address);

}  // namespace engine
