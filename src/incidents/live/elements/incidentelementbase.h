#pragma once
#include <memory>
#include <optional>
#include <string>

#include "script/script.h"

namespace corvantis {

class IncidentScene;
struct GenericIncidentElementTemplate;

// A scene, or anything in it that scripts reach by its id.
class IncidentElementBase {
 public:
  static constexpr const char* typeName = "IncidentElementBase";
  static void Describe(engine::Members<IncidentElementBase>& members);

  virtual ~IncidentElementBase() = default;

  std::string id;
  ExprParsedOrRaw actionOnEnd, actionOnIgnore;
  bool isActive = true;
  bool showInHint = true;
  std::optional<float> xPos, yPos;  // on the stage; none: anywhere in the spawn area
  std::string spawnArea;
  std::weak_ptr<IncidentScene> myScene;

  void TakeIdAndActions(const GenericIncidentElementTemplate& source);
  void RestartPosition() { xPos = yPos = std::nullopt; }
};

}  // namespace corvantis
