// Brings calls and incident types from the content spreadsheets into the data folder. Only developers run it.
#pragma once
#include <exception>
#include <filesystem>
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "devtools/sheets/sheetservice.h"
#include "devtools/sheets/tabexport.h"

namespace corvantis {

// Imports the chosen tabs of one spreadsheet. It waits for the servers: run it on a worker, or let the game stand.
class GoogleSheetXmlImporter : public TabFormat {
 public:
  GoogleSheetXmlImporter(std::filesystem::path exportPath, std::string sheetId);
  // The tab with this title, as calls for cities with the emergency number 112 or 911.
  static GoogleSheetXmlImporter ForCalls(std::string sheetId, std::string tab, bool for911);
  static GoogleSheetXmlImporter ForIncidents(std::string sheetId, std::string tab);

  std::string SheetId;
  std::function<bool(const SheetProperties&)> Filter;  // none: all tabs
  bool CreateSubfolders = false;                       // each file goes into a folder of its name
  std::string WrapperTag;                              // an element around each file's content, if any
  std::filesystem::path ExportDataPath;
  std::filesystem::path ExportLocPath;  // the language files
  std::string MergeFilePrefix;          // of the language files' names

  // Logs how it goes, failures included.
  void DoImportWithNotification(SheetService service);
  void DoImportWithoutNotification(SheetService service) { DoImportWithNotification(std::move(service)); }
  // Writes the files of one tab. A failure is logged and leaves the files written before it.
  void ProcessRange(const std::string& tab, const std::vector<TabExport::Row>& rows);

 private:
  void DoImport(SheetService& service);
  void ExportXml(const std::string& name, const std::string& xml) const;
  void MergeTexts(const std::string& language, const TabExport::Texts& texts) const;
  void LogFailure(const std::exception& failure) const;

  size_t lastProcessedLine = 0;  // the header is line 0
  std::string sheetName;
};

}  // namespace corvantis
