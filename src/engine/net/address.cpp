/*
 * Builds and checks addresses with curl's URL functions. IsWebPage and OpenInBrowser go by what
 * CleanAddress makes of a text, not by the text itself.
 */
#include "engine/net/address.h"

#include <SDL_misc.h>
#include <curl/curl.h>

#include <memory>
#include <stdexcept>

namespace engine {
namespace {

using Address = std::unique_ptr<CURLU, void (*)(CURLU*)>;

std::string Take(char* text) {
  // Curl's strings must go back through curl_free; this happens after the returned copy is made.
  const std::unique_ptr<char, void (*)(void*)> owned(text, curl_free);
  return text ? text : "";
}

std::string TextOf(const Address& address) {
  char* text = nullptr;
  curl_url_get(address.get(), CURLUPART_URL, &text, 0);
  return Take(text);
}

}  // namespace

std::string EscapeForAddress(std::string_view text) {
  // For a length of 0 curl would measure the text with strlen, and a string_view needn't end in a
  // zero.
  if (text.empty()) return {};
  return Take(curl_easy_escape(nullptr, text.data(), static_cast<int>(text.size())));
}

std::string QueryText(std::initializer_list<std::pair<std::string_view, std::string_view>> values) {
  std::string query;
  for (const auto& [name, value] : values) {
    if (!query.empty()) query += '&';
    query.append(name).append("=").append(EscapeForAddress(value));
  }
  return query;
}

std::string CleanAddress(const std::string& address) {
  const Address parsed(curl_url(), curl_url_cleanup);
  if (curl_url_set(parsed.get(), CURLUPART_URL, address.c_str(), CURLU_ALLOW_SPACE | CURLU_URLENCODE) != CURLUE_OK)
    throw std::invalid_argument("not an address: " + address);
  return TextOf(parsed);
}

std::string FileAddress(const std::filesystem::path& file) {
  const Address address(curl_url(), curl_url_cleanup);
  curl_url_set(address.get(), CURLUPART_SCHEME, "file", 0);
  // An address knows no working directory, so the path must be absolute.
  curl_url_set(address.get(), CURLUPART_PATH, std::filesystem::absolute(file).c_str(), CURLU_URLENCODE);
  return TextOf(address);
}

bool IsWebPage(const std::string& address) try {
  const std::string clean = CleanAddress(address);
  return clean.starts_with("http://") || clean.starts_with("https://");
} catch (const std::invalid_argument&) {
  return false;
}

bool OpenInBrowser(const std::string& address) {
  return IsWebPage(address) && SDL_OpenURL(CleanAddress(address).c_str()) == 0;
}

}  // namespace engine
