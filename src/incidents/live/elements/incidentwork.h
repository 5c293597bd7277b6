// The kinds of work at a scene.
#pragma once
#include "incidents/live/elements/incidentonsiteitem.h"

namespace corvantis {

class IncidentWork : public IncidentOnsiteItem, public IWork {
 public:
  static constexpr const char* typeName = "IncidentWork";
  static void Describe(engine::Members<IncidentWork>& members);

  using IncidentOnsiteItem::IncidentOnsiteItem;

  float workChange = 0;  // each game second, as a fire grows
  float bill = 0;
  std::string icon;
  std::string deadline;  // the scene's timer that ends it: a crew that will be too slow calls for another
};

class IncidentPoliceWork final : public IncidentWork {
 public:
  static constexpr const char* typeName = "IncidentPoliceWork";
  static void Describe(engine::Members<IncidentPoliceWork>& members);

  IncidentPoliceWork() : IncidentWork(OnsiteItemType::WORK_POLICE) {}
};

class IncidentMedicalWork final : public IncidentWork {
 public:
  static constexpr const char* typeName = "IncidentMedicalWork";
  static void Describe(engine::Members<IncidentMedicalWork>& members);

  IncidentMedicalWork() : IncidentWork(OnsiteItemType::WORK_MEDICAL) {}
};

class IncidentTechWork final : public IncidentWork {
 public:
  static constexpr const char* typeName = "IncidentTechWork";
  static void Describe(engine::Members<IncidentTechWork>& members);

  IncidentTechWork() : IncidentWork(OnsiteItemType::TECH) {}
};

class IncidentDefuseBombWork final : public IncidentWork {
 public:
  static constexpr const char* typeName = "IncidentDefuseBombWork";
  static void Describe(engine::Members<IncidentDefuseBombWork>& members);

  IncidentDefuseBombWork() : IncidentWork(OnsiteItemType::BOMB) {}
};

class IncidentFireWork final : public IncidentWork {
 public:
  static constexpr const char* typeName = "IncidentFireWork";
  static void Describe(engine::Members<IncidentFireWork>& members);

  IncidentFireWork() : IncidentWork(OnsiteItemType::FIRE) {}

  bool touchedByTeamMember = false;
};

class IncidentSearchWork final : public IncidentWork {
 public:
  static constexpr const char* typeName = "IncidentSearchWork";
  static void Describe(engine::Members<IncidentSearchWork>& members);

  IncidentSearchWork() : IncidentWork(OnsiteItemType::ONSITE_SEARCH) {}

  std::string searchingObjectId;
};

}  // namespace corvantis
