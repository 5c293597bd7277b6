#include "content/incidents/incidenttypes.h"

#include "content/incidents/incidentfiles.h"
#include "content/incidents/incidenttype.h"
#include "content/incidents/legacyincidents.h"
#include "engine/base/log.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/text/format.h"
#include "level/leveldata.h"
#include "mods/incidentsoverrides.h"
#include "mods/startrecord.h"

namespace corvantis {

IncidentTypes::IncidentTypes(const std::shared_ptr<WeatherForecast>& weather) {
  const auto load = [&](const std::string& fileName, const auto& read) {
    try {
      Load(read(), fileName, weather);
    } catch (const std::exception& failure) {
      engine::LogError(engine::Format("Failed to load {0}: {1}", fileName, failure.what()));
    }
  };
  for (const auto& path : engine::ListFiles(engine::GameFolders().data / "Incidents", ".xml"))
    load(path.filename(), [&] { return engine::ReadFile(path); });
  for (const auto& file : IncidentsOverrides::modsIncidents) {
    StartRecord::Reading(file.Item2());
    load(file.Item2(), [&] { return file.Item1(); });
  }
}

void IncidentTypes::Load(const std::string& text, const std::string& fileName,
                         const std::shared_ptr<WeatherForecast>& weather) {
  if (LoadLegacyIncidentTypes(text, fileName)) return;
  engine::Log("Loading incident types...");
  for (auto& type : IncidentTypeList::FromString(text, fileName, weather).items) {
    if (Has(type->id)) engine::Log(type->where + ": this " + type->id + " replaces the one of an earlier file");
    Add(type);
  }
  engine::Log(engine::Format("Loading incident types COMPLETE! types no: {0}", incidentTypes_.size()));
}

bool IncidentTypes::LoadLegacyIncidentTypes(const std::string& text, const std::string& fileName) {
  const engine::XmlFile file(text, fileName);
  const pugi::xml_node entries = LegacyEntries(file);
  if (!entries) return false;
  for (const pugi::xml_node entry : entries.children()) {
    if (Has(entry.attribute("id").value())) continue;  // it has been rewritten in today's format
    const auto type = ReadLegacyIncident(file, entry);
    if (Has(type->id)) throw std::invalid_argument(engine::Format("{0}: {1} exists already", type->where, type->id));
    Add(type);
  }
  engine::Log(engine::Format("Loading legacy incident types COMPLETE! types no: {0}", incidentTypes_.size()));
  return true;
}

void IncidentTypes::Add(std::shared_ptr<IncidentType> type) { incidentTypes_.insert_or_assign(type->id, type); }

std::shared_ptr<IncidentType> IncidentTypes::GetIncidentTypeByID(std::string_view id) const {
  if (Has(id)) return incidentTypes_.at(id);
  engine::LogError(engine::Format("No such ID! {0}", id));
  return nullptr;
}

std::vector<std::shared_ptr<IncidentType>> IncidentTypes::GetIncidentTypes() const {
  std::vector<std::shared_ptr<IncidentType>> types;
  for (const auto& [id, type] : incidentTypes_) types.push_back(type);
  return types;
}

std::vector<std::string> IncidentTypes::GetIncidentTypeIds() const {
  std::vector<std::string> ids;
  for (const auto& [id, type] : incidentTypes_) ids.push_back(id);
  return ids;
}

void IncidentTypes::SetPopularities(const LevelData& level) {
  if (!level.incidentPopularities) return;
  if (level.devSettings.incidentNullPopularities)
    for (const auto& [id, type] : incidentTypes_) type->popularity = 0;
  for (const auto& [id, popularity] : *level.incidentPopularities)
    if (Has(id)) {
      incidentTypes_.at(id)->popularity = popularity;
      engine::Log(engine::Format("{0} popularity: {1}", id, popularity));
    }
}

}  // namespace corvantis
