#include "devtools/sheets/sheetservice.h"

#include <rapidjson/document.h>

#include <stdexcept>
#include <utility>

#include "engine/base/log.h"
#include "engine/files/preferences.h"
#include "engine/net/address.h"
#include "engine/net/http.h"

namespace corvantis {
namespace {

std::string GetResponse(const engine::HttpRequest& request) {
  engine::HttpResponse response = engine::Fetch(request);
  if (!response.IsOk()) throw std::runtime_error(response.error);
  engine::Log("Request complete!");
  return std::move(response.body);
}

rapidjson::Document Parse(const std::string& answer) {
  rapidjson::Document document;
  document.Parse<rapidjson::kParseIterativeFlag>(answer.data(), answer.size());
  if (document.HasParseError()) throw std::runtime_error("the answer is no JSON");
  return document;
}

// Whatever is missing or of another kind reads as empty.
const rapidjson::Value& MemberOf(const rapidjson::Value& object, const char* name) {
  static const rapidjson::Value none;
  if (!object.IsObject()) return none;
  const auto member = object.FindMember(name);
  return member == object.MemberEnd() ? none : member->value;
}

std::string TextOf(const rapidjson::Value& value) {
  return value.IsString() ? std::string(value.GetString(), value.GetStringLength()) : std::string();
}

auto ItemsOf(const rapidjson::Value& list) {
  static const rapidjson::Value none(rapidjson::kArrayType);
  return (list.IsArray() ? list : none).GetArray();
}

}  // namespace

SheetSettings SheetSettings::From(const engine::Preferences& preferences) {
  SheetSettings settings;
  for (const auto& [key, member] : {std::pair{"clientId", &SheetSettings::clientId},
                                    {"clientSecret", &SheetSettings::clientSecret},
                                    {"refreshToken", &SheetSettings::refreshToken},
                                    {"calls112SheetId", &SheetSettings::calls112SheetId},
                                    {"incidentsSheetId", &SheetSettings::incidentsSheetId},
                                    {"mailsSheetId", &SheetSettings::mailsSheetId},
                                    {"textContentSheetId", &SheetSettings::textContentSheetId},
                                    {"playgroundSheetId", &SheetSettings::playgroundSheetId},
                                    {"tokenHost", &SheetSettings::tokenHost},
                                    {"sheetsHost", &SheetSettings::sheetsHost}})
    settings.*member = preferences.GetText(std::string("sheets.") + key, settings.*member);
  return settings;
}

bool SheetService::LogIn() {
  const std::string answer = GetResponse({.address = settings_.tokenHost + "/o/oauth2/token",
                                          .body = engine::QueryText({{"client_id", settings_.clientId},
                                                                     {"client_secret", settings_.clientSecret},
                                                                     {"refresh_token", settings_.refreshToken},
                                                                     {"grant_type", "refresh_token"}})});
  accessToken_ = TextOf(MemberOf(Parse(answer), "access_token"));
  return !accessToken_.empty();
}

std::vector<SheetProperties> SheetService::Tabs(const std::string& spreadsheet) const {
  const rapidjson::Document answer = Parse(Ask(engine::EscapeForAddress(spreadsheet)));
  std::vector<SheetProperties> tabs;
  for (const auto& sheet : ItemsOf(MemberOf(answer, "sheets"))) {
    const auto& properties = MemberOf(sheet, "properties");
    const auto& id = MemberOf(properties, "sheetId");
    tabs.push_back({id.IsInt64() ? id.GetInt64() : 0, TextOf(MemberOf(properties, "title"))});
  }
  return tabs;
}

std::vector<std::vector<std::string>> SheetService::Rows(const std::string& spreadsheet, const std::string& tab) const {
  std::string quoted = "'";
  for (const char c : tab) quoted += c == '\'' ? "''" : std::string(1, c);
  const std::string range = engine::EscapeForAddress(quoted + "'!A1:AA10000");
  const rapidjson::Document answer = Parse(Ask(engine::EscapeForAddress(spreadsheet) + "/values/" + range));
  std::vector<std::vector<std::string>> rows;
  for (const auto& cells : ItemsOf(MemberOf(answer, "values"))) {
    rows.emplace_back();
    for (const auto& cell : ItemsOf(cells)) rows.back().push_back(TextOf(cell));
  }
  return rows;
}

std::string SheetService::Ask(const std::string& path) const {
  return GetResponse({.address = settings_.sheetsHost + "/v4/spreadsheets/" + path,
                      .headers = {{"Content-Type", "application/json"}, {"Authorization", "Bearer " + accessToken_}}});
}

}  // namespace corvantis
