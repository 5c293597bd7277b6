// The older format of incident files: an element for each type, with plain attributes in place of scripts.
#pragma once
#include <memory>

#include "engine/data/xml.h"

namespace corvantis {

class IncidentType;

// The element whose children are the types; empty in a file of today's format.
pugi::xml_node LegacyEntries(const engine::XmlFile& file);

// Ready for use, with one scene. Throws std::invalid_argument, naming file and line.
std::shared_ptr<IncidentType> ReadLegacyIncident(const engine::XmlFile& file, pugi::xml_node entry);

}  // namespace corvantis
