// A quiet duty in which squads appear right at the scene that they are sent to.
#pragma once
#include "catalogue/predefinedsquad.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "onsite/items/onsiteitemobject.h"
#include "onsite/onsitescene.h"
#include "staff/squad.h"
#include "staff/squadfactory.h"
#include "support/dutygame.h"
#include "units/command/squadspawner.h"
#include "units/map/unit.h"

class OnsiteGame : public DutyGame {
 public:
  explicit OnsiteGame(corvantis::Screens screens = corvantis::Screens::NONE, uint64_t seed = 1,
                      engine::Vector2Int size = {1600, 900}, std::string_view city = "oswego")
      : DutyGame(city, screens, seed, size) {
    StartQuietDuty();
  }

  // From the elements of a scene in an incident file.
  void Stage(const std::string& elements) { Watch(SpawnScene("<scene id=\"s\">" + elements + "</scene>")); }
  void Watch(corvantis::Scene& watched) {
    scene = &watched;
    stage = watched.onsite;
    data = watched.incidentScene;
  }
  // By the id of a reinforcement.
  std::shared_ptr<corvantis::Squad> Send(std::string_view id) {
    const auto& offers = corvantis::GameContent::instance().GetReinforcements();
    const auto offer = std::ranges::find_if(offers, [&](const auto& one) { return one->id == id; });
    auto squad = factory_.CreateReinforcement(*offers.at(offer - offers.begin()));
    corvantis::Unit& unit = *Game().squadSpawner->SpawnSquad(squad);
    unit.PlaceAt(scene->Position());
    unit.EnqueueSolveIncidentTask(*scene, true, false);
    return squad;
  }
  corvantis::OnsiteItemObject& Item(std::string_view id) const {
    for (corvantis::OnsiteItemObject* item : stage->itemsMade)
      if (item->onsiteItem->id == id) return *item;
    throw std::runtime_error("no item is called " + std::string(id));
  }
  void PlayToEnd() {
    PlayUntil([&] { return data->HasEnded(); });
  }

  engine::Ref<corvantis::Scene> scene;
  engine::Ref<corvantis::OnsiteScene> stage;
  std::shared_ptr<corvantis::IncidentScene> data;

 private:
  corvantis::SquadFactory factory_;
};
