#pragma once
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>

#include "engine/base/chance.h"
#include "engine/base/event.h"
#include "engine/base/ref.h"
#include "units/radio/radiomessage.h"

namespace corvantis {

class Dispatcher;
class District;
class Unit;

// One line as it goes on the air.
struct RadioReport {
  const RadioMessage* message;
  std::string text;                       // in the player's language
  std::string incident = {};              // where the speaker is at work
  std::string clip;                       // the path of its recording, in the speaker's voice; empty: it is only read
  engine::Ref<Unit> unit = {};            // who speaks; or else
  std::weak_ptr<District> district = {};  // whose dispatcher does
  std::function<bool()> stays = {};       // where set, its bubble stays open while this holds
};

// What a unit says besides a line's own words.
struct RadioDetails {
  std::optional<std::string> parameter = {};  // fills the gap in the text
  std::string incident = {};                  // the report's, as the next
  std::function<bool()> stays = {};
};

// Decides who is heard. It shows and plays nothing itself, and takes nothing from the game's chance.
class Radio {
 public:
  engine::Event<const RadioReport&> Said;

  void Tell(Unit& unit, RadioLine line, RadioDetails details = {});
  void TellInRadioMessageDispatcher(RadioLine line, const Dispatcher& dispatcher,
                                    const std::shared_ptr<District>& district);

  // While one of these lives, the player is giving an order: units answer even if a dispatcher commands them.
  class HandlingUserInput {
   public:
    explicit HandlingUserInput(Radio& radio) : radio_(radio) { ++radio_.userInputs_; }
    ~HandlingUserInput() { --radio_.userInputs_; }
    HandlingUserInput(const HandlingUserInput&) = delete;

   private:
    Radio& radio_;
  };

 private:
  bool MaySpeak(const Unit& unit, const RadioMessage& message) const;
  bool IsSaying(RadioLine line) const;

  std::map<RadioLine, double> saidAt_;  // last, in real seconds
  engine::SeededRandom wording_;
  int userInputs_ = 0;
};

}  // namespace corvantis
