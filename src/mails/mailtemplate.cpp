#include "mails/mailtemplate.h"

#include "core/text/lxmanager.h"

namespace corvantis {

std::string GetMailTemplate(std::string_view mailId, std::string_view version, std::string_view section) {
  return LXManager::Get(
      engine::Format("mailTypes.{0}{1}{2}.{3}", mailId, version.empty() ? "" : ".", version, section));
}

std::string ReplacePlaceholders(std::string_view text, const std::function<std::string(std::string_view)>& valueOf) {
  std::string result;
  for (;;) {
    const size_t opening = text.find("{{"), closing = text.find("}}", opening);
    if (closing == text.npos) return result.append(text);
    result.append(text.substr(0, opening)).append(valueOf(text.substr(opening, closing + 2 - opening)));
    text.remove_prefix(closing + 2);
  }
}

}  // namespace corvantis
