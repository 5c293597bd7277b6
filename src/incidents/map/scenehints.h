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
  // The scene owns it.
  explicit SceneHints(const IncidentScene& scene) : scene_(scene) {}

  std::vector<HintDetails> hints;   // the highest priority first, then those that came later
  std::vector<HintType> announced;  // those that it began with
  WeaponPossiblity weaponPossiblity = WeaponPossiblity::NO_WEAPON;
  bool isSeen = false;      // by a squad: nobody has to guess any more
  bool isSecured = false;   // cleared, and a squad stays
  bool hasWounded = false;  // in a fight there: they aren't among the scene's elements
  engine::Event<> updateShowInfo;

  // Once, when the scene has its elements.
  void Evaluate();
  // After squads have seen or changed what is there, or it needs another service.
  void UpdateShowInHint();

  // Nothing is left to do at a convoy's post. It stays on the map until the convoy has passed.
  bool IsCleared() const;
  bool Has(HintType type) const;
  static std::string GetLeString(std::string_view shortKey);

 private:
  void Add(HintType type, const std::string& details = {});
  void Toggle(HintType type, bool present);
  void ToggleForSuspects(HintType type, int suspects, std::string_view textForOne);
  void SortHints();
  void CheckServices();
  void CheckPolice();
  void CheckMedical();
  void CheckBigFireRisk();
  void CheckDead();
  void CheckSuspects();
  void ReplaceGuess();
  void UpdateMedicalVisibility();

  const IncidentScene& scene_;
};

}  // namespace corvantis
