// Reads spreadsheets through the web service that keeps them. Failures throw; each call waits for the answer.
#pragma once
#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Preferences;
}

namespace corvantis {

// Belongs to the person who runs an import; empty as shipped.
struct SheetSettings {
  std::string clientId, clientSecret, refreshToken;  // sent in the request for a token alone, never logged
  std::string calls112SheetId, incidentsSheetId;
  std::string mailsSheetId, textContentSheetId, playgroundSheetId;  // no import reads these yet
  std::string tokenHost = "https://accounts.google.com";
  std::string sheetsHost = "https://sheets.googleapis.com";

  // The keys are "sheets." and the member's name.
  static SheetSettings From(const engine::Preferences& preferences);
};

struct SheetProperties {
  int64_t sheetId = 0;
  std::string title;
};

class SheetService {
 public:
  explicit SheetService(SheetSettings settings) : settings_(std::move(settings)) {}

  // Comes first. False where the service gives no access.
  bool LogIn();
  std::vector<SheetProperties> Tabs(const std::string& spreadsheet) const;
  // Rows end at their last filled cell.
  std::vector<std::vector<std::string>> Rows(const std::string& spreadsheet, const std::string& tab) const;

 private:
  std::string Ask(const std::string& path) const;

  SheetSettings settings_;
  std::string accessToken_;
};

}  // namespace corvantis
