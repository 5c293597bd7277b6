#pragma once
#include <string>

#include "core/collections/stringnicedictionary.h"

namespace corvantis {

class IncidentType;
class IncidentTypes;

// Logs with file and line what the scripts of an incident or a call name and nobody has: functions, scenes, lines of
// the report. None of them is run. `texts` are those that a call brings.
void CheckScripts(const IncidentType& type, const IncidentTypes& all, const StringNiceDictionary& texts);

bool HasText(const std::string& key, const StringNiceDictionary& texts);

}  // namespace corvantis
