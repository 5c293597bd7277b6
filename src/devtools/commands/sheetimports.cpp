#include "devtools/commands/sheetimports.h"

#include "config/config.h"
#include "config/incidentsconfig.h"
#include "devtools/commands/gamecommand.h"
#include "devtools/sheets/googlesheetxmlimporter.h"
#include "devtools/sheets/sheetservice.h"
#include "engine/app/application.h"

namespace corvantis {
namespace {

SheetSettings OwnSheetSettings() { return SheetSettings::From(*engine::Application::Current()->preferences); }

void RunImport(GoogleSheetXmlImporter importer) {
  Require(HasSheetAccess(), "the preferences have no sheets.clientId, sheets.clientSecret and sheets.refreshToken");
  Require(!importer.SheetId.empty(), "the preferences name no spreadsheet");
  importer.DoImportWithNotification(SheetService(OwnSheetSettings()));
}

}  // namespace

bool HasSheetAccess() { return !OwnSheetSettings().refreshToken.empty(); }

void ImportCallSheet(const std::string& tab, bool for911) {
  const std::string& chosen = Config::instance().devConfig.incidents->callsImportSpreadSheetId;
  RunImport(
      GoogleSheetXmlImporter::ForCalls(chosen.empty() ? OwnSheetSettings().calls112SheetId : chosen, tab, for911));
}

void ImportIncidentSheet(const std::string& tab) {
  RunImport(GoogleSheetXmlImporter::ForIncidents(OwnSheetSettings().incidentsSheetId, tab));
}

}  // namespace corvantis
