#pragma once
#include "incidents/live/conversation.h"
#include "incidents/live/incidentscene.h"

namespace corvantis {

// Shows before the call is picked up whether a colleague or a citizen is calling.
inline const char* CallIcon(const Conversation& call, const char* ofCitizen) {
  return call.incidentScene->GetIncidentId().find("c_op") != std::string::npos ? "headset" : ofCitizen;
}

}  // namespace corvantis
