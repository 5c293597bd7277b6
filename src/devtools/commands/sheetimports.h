// The spreadsheet importer with the developer's own settings. The game stands still meanwhile.
#pragma once
#include <string>

namespace corvantis {

bool HasSheetAccess();
// These throw where the settings lack the access or the spreadsheet.
void ImportCallSheet(const std::string& tab, bool for911);
void ImportIncidentSheet(const std::string& tab);

}  // namespace corvantis
