#pragma once
#include <optional>
#include <string>
#include <vector>

#include "content/incidents/parsedincidenttags.h"
#include "content/incidents/templates.h"

namespace corvantis {

class District;

// A kind of incident, or a call, as its file defines it. data/Incidents/README.md tells the format.
class IncidentType {
 public:
  static constexpr const char* typeName = "IncidentType";
  static void Describe(engine::Members<IncidentType>& members);

  std::string id;
  std::string where;                        // "file:line"
  ExprParsedOrRaw properties, actionOnEnd;  // both run once, when the type is loaded
  std::optional<GenericIncidentElementTemplate> init;
  std::vector<IncidentSceneTemplate> scenes;
  std::optional<IncidentDialogTemplate> dialog;  // of a call
  AfterActionReports aar;

  std::vector<std::string> type;  // its categories
  std::vector<std::string> tag;
  ParsedIncidentTags parsedTags;
  float popularity = 0;
  float popularityInEvent = 0;
  int64_t stage = 0;  // of the game, from which it comes at random; 0: never
  float timeToReact = 0, opinionEffect = 0;
  bool isScenario = false;
  bool isSolvable = true;

  // Of a call; times are game seconds.
  int callLevel = -1;  // from which it rings at random; -1: never
  float timeToSetLocation = 240;
  float timeToExpired = 35;
  bool forceStart = false;
  bool isLocationSet = false;  // its caller is located as soon as it is picked up
  std::string loadPath;        // its folder

  // Content may set these; no rule reads them.
  float onIgnore = 0, visibility = 0;
  int searchSize = 0;
  int64_t trafficAffinity = 0;
  bool needsPower = false, needsCalm = false;
  std::string tale;

  // One for each scene that names a kind of place.
  std::vector<PoiType> GetPOIRequired() const;
  // Whether it has all of them.
  bool FitsIn(const District& district) const;
  bool IsOperatorCall() const { return id.starts_with("c_op_"); }
};

}  // namespace corvantis
