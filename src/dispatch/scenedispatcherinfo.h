#pragma once

namespace corvantis {

class OnsiteItemObject;
class Scene;
class Squad;
enum class ObjectType;

// What a hired dispatcher knows of a scene at this moment.
struct SceneDispatcherInfo {
  explicit SceneDispatcherInfo(Scene& scene);

  struct Service {
    int going = 0, onsite = 0;  // members
    int needTransport = 0;      // people to be carried away
    int hasTransport = 0;       // free seats of the squads on the way and there
  };
  // Nobody, for the army.
  const Service& Of(ObjectType type) const;

  Scene& scene;
  Service police, medics, firemen;
  int doctorsCount = 0, bombDefusers = 0;
  float waitingTime = 0;  // game seconds; 0 once a squad has been there
  float medicsWorkSum = 0, fireWorkSum = 0, techWorkSum = 0, policeWorkSum = 0;
  int injuredCount = 0, suspectsCount = 0;
  float suspectsWeaponSum = 0, policeWeaponSum = 0;
  bool isUrgent = false, isChase = false, hasBomb = false, needDoctor = false, nothingToDo = false;
  bool hasBlockingInjured = false;
  bool hasSquadThatWantToLeave = false;  // all that are there
  bool hasThreatenMembers = false;

 private:
  void CountSquad(const Squad& squad, int Service::*members);
  void CountItem(const OnsiteItemObject& item);
  float SuspectsWeaponPower() const;
};

int CountDoctors(const Squad& squad);
int CountBombDefusers(const Squad& squad);
float WeaponPowerOf(const Squad& squad);

}  // namespace corvantis
