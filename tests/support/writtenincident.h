// Incidents that a test writes itself.
#pragma once
#include "content/incidents/incidentfiles.h"
#include "content/incidents/incidenttype.h"
#include "incidents/live/incidentinstance.h"
#include "incidents/locations/locationproviders.h"

// From an <incident> element, which stands in the first line of "test.xml".
inline std::shared_ptr<corvantis::IncidentType> WrittenType(const std::string& xml) {
  return corvantis::IncidentTypeList::FromString("<incidentTypes>" + xml + "</incidentTypes>", "test.xml").items.at(0);
}

inline std::shared_ptr<corvantis::IncidentInstance> BuildWithoutCity(
    std::shared_ptr<const corvantis::IncidentType> type) {
  return corvantis::IncidentInstance::Builder{type, {}, std::make_shared<corvantis::ZeroLocationProvider>()}.Build();
}
