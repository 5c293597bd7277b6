/*
 * Reads from the game's XML how strongly each type of incident leans towards each type of
 * district, and looks the value up by the district's type name. Load fills the list through the
 * two Describe functions, which tie names to fields.
 */
#include "city/construction/districttypelistdata.h"

#include "core/serialization/serializer.h"
#include "engine/base/log.h"
#include "engine/files/folders.h"

namespace corvantis {

void IncidentWithDistrictTypesMultiplier::Describe(engine::Members<IncidentWithDistrictTypesMultiplier>& m) {
  using Entry = IncidentWithDistrictTypesMultiplier;
  m("incidentId", &Entry::incidentId).Xml("id").XmlAttribute();
  m("parkMultiplier", &Entry::parkMultiplier).Xml("park").XmlAttribute();
  // The field is industialMultiplier but the attribute is "industrial"; only the latter has to
  // match the file.
  m("industialMultiplier", &Entry::industialMultiplier).Xml("industrial").XmlAttribute();
  m("buisnessMultiplier", &Entry::buisnessMultiplier).Xml("buisness").XmlAttribute();
  m("residentialMultiplier", &Entry::residentialMultiplier).Xml("residential").XmlAttribute();
  m("slumsMultiplier", &Entry::slumsMultiplier).Xml("slums").XmlAttribute();
}

float IncidentWithDistrictTypesMultiplier::GetMultiplier(std::string_view districtType) const {
  if (districtType == "park") return parkMultiplier;
  if (districtType == "buisness") return buisnessMultiplier;
  if (districtType == "industrial") return industialMultiplier;
  if (districtType == "residential") return residentialMultiplier;
  // Names match exactly, case included. "mixed" gives 0 without a message; another name that gets
  // here gives 0 too, but is logged as an error.
  if (districtType != "mixed") engine::LogError("District type " + std::string(districtType) + " is not supported");
  return 0;
}

void DistrictTypeListData::Describe(engine::Members<DistrictTypeListData>& m) {
  m.XmlElement("districtTypes");
  m("IncidentsWithDistrictTypesMultiplier", &DistrictTypeListData::IncidentsWithDistrictTypesMultiplier);
  m.XmlFlat().XmlItem<IncidentWithDistrictTypesMultiplier>("incident");
}

DistrictTypeListData DistrictTypeListData::Load() {
  return *Serializer::LoadXml<DistrictTypeListData>(engine::GameFolders().data / "Config" / "districtTypes.xml");
}

}  // namespace corvantis
