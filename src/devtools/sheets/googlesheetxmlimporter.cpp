#include "devtools/sheets/googlesheetxmlimporter.h"

#include <rapidjson/document.h>
#include <rapidjson/prettywriter.h>
#include <rapidjson/stringbuffer.h>

#include <algorithm>
#include <stdexcept>

#include "core/text/languagetexts.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"

namespace corvantis {
namespace {

constexpr const char* VERSION = "v0.22";
constexpr size_t SOURCE_LENGTH = 6;  // so much of a spreadsheet's id tells where a file is from

GoogleSheetXmlImporter ForTab(const char* folder, std::string sheetId, std::string tab) {
  GoogleSheetXmlImporter importer(engine::GameFolders().data / folder, std::move(sheetId));
  importer.Filter = [tab = std::move(tab)](const SheetProperties& properties) { return properties.title == tab; };
  return importer;
}

rapidjson::Document ReadTexts(const std::filesystem::path& file) {
  const std::string text = engine::ReadFile(file);
  rapidjson::Document texts;
  texts.Parse<rapidjson::kParseIterativeFlag>(text.data(), text.size());
  if (texts.GetParseError() == rapidjson::kParseErrorDocumentEmpty) {
    engine::LogWarning("Could not read localization file at " + file.string());
    texts.SetObject();
  } else if (texts.HasParseError() || !texts.IsObject()) {
    throw std::runtime_error("Error loading dict for " + file.string());
  }
  return texts;
}

}  // namespace

GoogleSheetXmlImporter::GoogleSheetXmlImporter(std::filesystem::path exportPath, std::string sheetId)
    : SheetId(std::move(sheetId)),
      ExportDataPath(std::move(exportPath)),
      ExportLocPath(LanguagesFolder() / "incidents") {}

GoogleSheetXmlImporter GoogleSheetXmlImporter::ForCalls(std::string sheetId, std::string tab, bool for911) {
  GoogleSheetXmlImporter importer = ForTab(for911 ? "Calls_911" : "Calls", std::move(sheetId), std::move(tab));
  importer.RootElement = "incident";
  importer.NestingElements = {"incident", "scene", "dialog", "aar"};
  importer.CreateSubfolders = true;
  importer.WrapperTag = "data";
  importer.processLocKey = [](std::vector<std::string>& parts) { parts.insert(parts.begin(), "incident"); };
  return importer;
}

GoogleSheetXmlImporter GoogleSheetXmlImporter::ForIncidents(std::string sheetId, std::string tab) {
  GoogleSheetXmlImporter importer = ForTab("Incidents", std::move(sheetId), std::move(tab));
  importer.RootElement = "incidentTypes";
  importer.NestingElements = {"incidentTypes", "incident", "scene", "dialog", "aar"};
  importer.ignoredElements = {"description"};
  importer.processLocKey = [](std::vector<std::string>& parts) { parts.front() = "incident"; };
  return importer;
}

void GoogleSheetXmlImporter::DoImportWithNotification(SheetService service) try {
  engine::Log(std::string("-- Running importer ") + VERSION + " --");
  DoImport(service);
  engine::Log("Import was done");
} catch (const std::exception& failure) {
  LogFailure(failure);
}

void GoogleSheetXmlImporter::DoImport(SheetService& service) {
  if (!service.LogIn()) return engine::LogWarning("No token in response!");
  const std::vector<SheetProperties> tabs = service.Tabs(SheetId);
  engine::Log("Sheet parsed - " + std::to_string(tabs.size()) + " sheets");
  for (const SheetProperties& tab : tabs) {
    if (Filter && !Filter(tab)) {
      engine::Log("Skipping sheet " + tab.title);
      continue;
    }
    engine::Log("Importing sheet " + tab.title);
    sheetName = tab.title;
    lastProcessedLine = 0;
    try {
      const std::vector<TabExport::Row> rows = service.Rows(SheetId, tab.title);
      engine::Log("Sheet range '" + tab.title + "' parsed");
      ProcessRange(tab.title, rows);
      engine::Log("Sheet range '" + tab.title + "' done");
    } catch (const std::exception& failure) {
      LogFailure(failure);
    }
  }
}

void GoogleSheetXmlImporter::ProcessRange(const std::string& tab, const std::vector<TabExport::Row>& rows) try {
  sheetName = tab;
  lastProcessedLine = 0;
  TabExport tabExport(*this, SheetId.substr(SheetId.size() - std::min(SheetId.size(), SOURCE_LENGTH)),
                      rows.empty() ? TabExport::Row() : rows[0],
                      [this](const std::string& name, const std::string& xml) { ExportXml(name, xml); });
  if (!tabExport.HasElements()) return engine::LogWarning("Sheet '" + tab + "' has no 'XMLelement' header");
  if (!tabExport.HasIds()) return engine::Log("Sheet '" + tab + "' has no 'id' header");
  for (size_t line = 1; line < rows.size(); ++line) {
    lastProcessedLine = line;
    tabExport.Read(rows[line]);
  }
  tabExport.Finish();
  for (const auto& [language, texts] : tabExport.TextsByLanguage()) MergeTexts(language, texts);
} catch (const std::exception& failure) {
  LogFailure(failure);
}

void GoogleSheetXmlImporter::ExportXml(const std::string& name, const std::string& xml) const {
  const std::string text = WrapperTag.empty() ? xml : "<" + WrapperTag + ">\n" + xml + "\n</" + WrapperTag + ">\n";
  engine::WriteFile((CreateSubfolders ? ExportDataPath / name : ExportDataPath) / (name + ".xml"), text);
}

void GoogleSheetXmlImporter::MergeTexts(const std::string& language, const TabExport::Texts& texts) const {
  const std::string name = MergeFilePrefix.empty() ? language : MergeFilePrefix + "-" + language;
  const std::filesystem::path file = ExportLocPath / (name + ".txt");
  rapidjson::Document merged =
      std::filesystem::exists(file) ? ReadTexts(file) : rapidjson::Document(rapidjson::kObjectType);
  auto& allocator = merged.GetAllocator();
  for (const auto& [key, cell] : texts) {
    std::string text = cell;
    std::erase(text, '\r');
    rapidjson::Value jsonKey(key.data(), key.size(), allocator), jsonText(text.data(), text.size(), allocator);
    if (const auto member = merged.FindMember(jsonKey); member != merged.MemberEnd())
      member->value = jsonText;
    else
      merged.AddMember(jsonKey, jsonText, allocator);
  }
  rapidjson::StringBuffer json;
  rapidjson::PrettyWriter writer(json);
  writer.SetIndent(' ', 2);
  merged.Accept(writer);
  engine::WriteFile(file, std::string(json.GetString(), json.GetSize()) + "\n");
}

void GoogleSheetXmlImporter::LogFailure(const std::exception& failure) const {
  engine::LogError("Import failed at line " + std::to_string(lastProcessedLine) + " in '" + sheetName + "'!");
  engine::LogException(failure);
}

}  // namespace corvantis
