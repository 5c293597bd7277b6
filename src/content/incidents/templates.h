// What the content files say of the parts of an incident. Each live incident is made from these.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "city/poi/poitype.h"
#include "core/collections/nicedictionary.h"
#include "script/script.h"

namespace corvantis {

struct GenericIncidentElementTemplate {
  static constexpr const char* typeName = "GenericIncidentElementTemplate";
  static void Describe(engine::Members<GenericIncidentElementTemplate>& members);

  std::string id;
  ExprParsedOrRaw properties, actionOnEnd, actionOnIgnore;
  std::string where;  // "file:line"
};
using ElementTemplates = std::vector<GenericIncidentElementTemplate>;

struct IncidentSceneTemplate : GenericIncidentElementTemplate {
  static constexpr const char* typeName = "IncidentSceneTemplate";
  static void Describe(engine::Members<IncidentSceneTemplate>& members);

  ElementTemplates suspects, injured, dead;
  ElementTemplates techWork, fireWork, policeWork, medicalWork, searchWork, defuseBombWork;
  ElementTemplates waypoints, timers, squad;
  ElementTemplates initializers;  // scripts that run once all elements stand
  std::string poiType;            // as written; empty: on a road
  std::string onsiteBackgroundId;

  // The lists, by what their entries are called in files.
  using T = IncidentSceneTemplate;
  static constexpr std::pair<const char*, ElementTemplates T::*> ELEMENT_LISTS[] = {
      {"suspect", &T::suspects},        {"injured", &T::injured},       {"dead", &T::dead},
      {"techWork", &T::techWork},       {"fireWork", &T::fireWork},     {"policeWork", &T::policeWork},
      {"medicalWork", &T::medicalWork}, {"searchWork", &T::searchWork}, {"defusalBombWork", &T::defuseBombWork},
      {"waypoint", &T::waypoints},      {"timer", &T::timers},          {"squad", &T::squad},
      {"init", &T::initializers}};
};

// Whatever its case, and the blanks around it.
std::optional<PoiType> PoiTypeNamed(std::string_view name);

struct IncidentDialogOptionTemplate : GenericIncidentElementTemplate {
  static constexpr const char* typeName = "IncidentDialogOptionTemplate";
  static void Describe(engine::Members<IncidentDialogOptionTemplate>& members);

  std::string option1, option2, option3;  // ids of the lines that may follow
  std::string callOperator;               // who speaks
  std::string texten;                     // where the language files have no text
};

struct IncidentDialogTemplate {
  static constexpr const char* typeName = "IncidentDialogTemplate";
  static void Describe(engine::Members<IncidentDialogTemplate>& members);

  std::vector<IncidentDialogOptionTemplate> options;
  ElementTemplates dialogTimers;
};

// The lines of a call by their ids; of two with one id the later stands. It points into the template.
class IncidentDialog {
 public:
  static constexpr const char* typeName = "IncidentDialog";
  static void Describe(engine::Members<IncidentDialog>& members);

  using Option = IncidentDialogOptionTemplate;

  explicit IncidentDialog(const IncidentDialogTemplate& dialog);

  const NiceDictionary<std::string, const Option*>& AllOptions() const { return options_; }
  // Null where there is no such line. A choice is 1, 2 or 3.
  const Option* Start() const { return Find("1"); }
  const Option* Next(const Option& option, int choice) const;

 private:
  const Option* Find(const std::string& id) const;

  NiceDictionary<std::string, const Option*> options_;
};

// The ids of those report lines that the player hears from the caller. Any id that has a text gives a line.
struct AfterActionReports {
  static constexpr const char* typeName = "AfterActionReports";
  static void Describe(engine::Members<AfterActionReports>& members);

  ElementTemplates items;
};

}  // namespace corvantis
