#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "content/incidents/hinttype.h"
#include "content/incidents/scenetype.h"
#include "engine/base/event.h"

namespace corvantis {

class IncidentScene;

enum class WeaponPossiblity { NO_WEAPON, POSSIBLE, ARMED };

struct HintDetails {
  HintType type;
  std::string description;
  int priority;
  SceneType sceneTypeCanBy;  // the service whose symbol it may give
  bool showInHint = true;
};

// What the player is told to expect at a scene before anybody has arrived.
class SceneHints {
 public:
  static constexpr int FEW_PEOPLE = 4;  // more are a group
  static constexpr float LARGE_FIRE = 100, LARGE_TECH_WORK = 120;

  // The scene owns it.
  explicit SceneHints(const IncidentScene& scene) : scene_(scene) {}

  std::vector<HintDetails> hints;   // the highest priority first, then those that came later
  std::vector<HintType> announced;  // those that it began with
  WeaponPossiblity weaponPossiblity = WeaponPossiblity::NO_WEAPON;
  engine::Event<> updateShowInfo;

  // Once, when the scene has its elements.
  void Evaluate();
  // When a squad enters the stage, or somebody dies there.
  void UpdateShowInHint();
  // When its car starts or stops.
  void UpdateChase();

  bool Has(HintType type) const;
  static std::string GetLeString(std::string_view shortKey);

 private:
  void Add(HintType type, const std::string& details = {});
  void Toggle(HintType type, bool present);
  void CheckPolice();
  void CheckMedical();
  void CheckDead();
  void CheckBigFireRisk();
  void CheckArrest();
  void CheckArmed();
  void UpdateMedicalVisibility();

  const IncidentScene& scene_;
};

}  // namespace corvantis
