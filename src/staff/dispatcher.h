// A hired dispatcher, who works the districts that the player assigns.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "catalogue/personresource.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"

namespace corvantis {

class CityArea;
class District;
struct Skill;

class Dispatcher : public PersonResource, public std::enable_shared_from_this<Dispatcher> {
 public:
  static constexpr const char* typeName = "Dispatcher";
  static void Describe(engine::Members<Dispatcher>& members);

  // Draws pace and salary.
  Dispatcher();
  static std::shared_ptr<Dispatcher> RandomDispatcher();
  static int CalculateSalary(int actionsPerMinute);

  void InitNew(PersonDetails::Builder builder) override;
  std::string OccupationName() const override { return "DISPATCHER_MID"; }
  bool HasSkills() const override { return false; }
  int GetPersonPrice() const override;
  int GetPriceWithoutGear() const override { return GetPersonPrice(); }
  int GetSalary() const override { return DispatcherSalary; }
  std::vector<Skill> SkillsList() const;

  float GetDrivingSkill() const override { return 0; }
  float GetAccuracySkill() const override { return 0; }
  float GetSuspectSkill() const override { return 0; }
  float GetInjuredSkill() const override { return 0; }
  float GetDyingSkill() const override { return 0; }
  float GetFireSkill() const override { return 0; }
  float GetTechSkill() const override { return 0; }
  float GetSearchSkill() const override { return 0; }
  float GetBombSkill() const override { return 0; }

  // Takes the district from whoever had it.
  void AssignToArea(District& district);
  // For District::RemoveDispatcher.
  void RemoveArea(District& district);
  // After loading: takes up the saved districts again.
  void CheckIfShouldBeAssigned(CityArea& city);
  const std::vector<engine::Ref<District>>& Districts() const { return districts_; }

  std::vector<int64_t> DistrictsId;
  int ActionsPerMinute = 0;
  int OrderInList = 0;  // among those who have a district; 0 without one
  int DispatcherSalary = 0;

 private:
  std::vector<engine::Ref<District>> districts_;
};

}  // namespace corvantis
