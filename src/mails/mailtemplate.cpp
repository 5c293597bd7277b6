/*
 * Finds the text of a mail section under a key and replaces its placeholders through a callback.
 * Generating a mail and showing it both walk the template here, which keeps their order of
 * placeholders the same.
 */
#include "mails/mailtemplate.h"

#include "core/text/lxmanager.h"
#include "engine/base/log.h"
#include "engine/text/longesttext.h"

namespace corvantis {
namespace {

// For mail_beer, version "b" and "title" this gives mailTypes.mail_beer.b.title; an empty version
// drops its dot as well: mailTypes.mail_beer.title.
std::string KeyOf(std::string_view mailId, std::string_view version, std::string_view section) {
  return engine::Format("mailTypes.{0}{1}{2}.{3}", mailId, version.empty() ? "" : ".", version, section);
}

}  // namespace

std::string GetMailTemplate(std::string_view mailId, std::string_view version, std::string_view section) {
  return LXManager::Get(KeyOf(mailId, version, section));
}

std::string FillMailTemplate(std::string_view mailId, std::string_view version, std::string_view section,
                             const std::function<std::string(std::string_view)>& valueOf) {
  const std::string whole = GetMailTemplate(mailId, version, section);
  // A view into `whole`, which must therefore outlive the loop.
  std::string_view text = whole;
  std::string result;
  // Tested before each placeholder, so the last value may still go beyond the limit. What follows
  // it is then dropped and logged.
  while (result.size() <= engine::LONGEST_TEXT) {
    const size_t opening = text.find("{{"), closing = text.find("}}", opening);
    // Also covers a missing opening, as a search from npos finds nothing. An opening without its
    // end stays in the text as it is.
    if (closing == text.npos) return result.append(text);
    // In "Hi {{$a}}!" the braces open at 3 and close at 7, so six characters go to valueOf and "!"
    // remains. Values go straight to the result and are not searched for placeholders again.
    result.append(text.substr(0, opening)).append(valueOf(text.substr(opening, closing + 2 - opening)));
    text.remove_prefix(closing + 2);
  }
  engine::LogError(engine::Format("{0} ends after {1} bytes", KeyOf(mailId, version, section), result.size()));
  return result;
}

}  // namespace corvantis
