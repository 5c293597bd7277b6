#pragma once
#include "incidents/live/conversation.h"
#include "incidents/live/incidentscene.h"

namespace corvantis {

// A colleague's call is told from a citizen's before it is picked up.
inline const char* CallIcon(const Conversation& call, const char* ofCitizen) {
  return call.incidentScene->GetIncidentId().find("c_op") != std::string::npos ? "headset" : ofCitizen;
}

}  // namespace corvantis
