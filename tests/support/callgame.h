// A quiet duty in which a test rings calls: shipped ones, or its own, which it installs as a mod's.
#pragma once
#include <sstream>

#include "calls/callwindow.h"
#include "calls/dialogueplayer.h"
#include "engine/files/file.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentscene.h"
#include "mods/customcalls.h"
#include "support/dutygame.h"

class CallGame : public DutyGame {
 public:
  using DutyGame::DutyGame;
  ~CallGame() { corvantis::CustomCalls::calls.clear(); }

  static corvantis::CallWindow& Line() { return *Game().callWindow; }

  void InstallFile(const std::string& id, const std::string& text) {
    const auto place = corvantis::CustomCalls::calls[id] = folder.Path() / "OwnCalls" / id;
    engine::WriteFile(place / (id + ".xml"), text);
  }
  // With one caller's scene, "place", which is worth 5 points and costs 7.
  void Install(const std::string& id, const std::string& dialog, const std::string& properties = {},
               const std::string& sceneProperties = {}) {
    InstallFile(id,
                "<data><incident id='" + id + "' properties='" + properties + "'>" +
                    "<scene id='place' properties='isCallerScene = True; opinionOnSuccess = 5; opinionOnIgnore = -7;" +
                    sceneProperties + "'><injured id='man'/></scene><dialog>" + dialog + "</dialog></incident></data>");
  }
  // Its text is its id. `answers` are ids between blanks.
  static std::string Says(const std::string& speaker, const std::string& id, const std::string& answers,
                          const std::string& action = {}, std::string properties = {}) {
    std::istringstream ids(answers);
    for (std::string answer; ids >> answer;)
      properties += (properties.empty() ? "options += " : "; options += ") + answer;
    return "<dialogOption id='" + id + "' operator='" + speaker + "' texten='" + id + "' actionOnEnd='" + action +
           "' properties='" + properties + "'/>";
  }

  // Throws where it doesn't ring.
  std::shared_ptr<corvantis::Conversation> Ring(corvantis::CallRequest request) {
    Line().StartRoutine(Line().StartCall(std::move(request)));
    if (!Line().IsRinging()) throw std::runtime_error("the call doesn't ring");
    return Line().currentConv;
  }
  // Both go on until the player must answer or the call is over.
  std::shared_ptr<corvantis::Conversation> PickUp(corvantis::CallRequest request) {
    const auto call = Ring(std::move(request));
    Line().StartConversation();
    Listen();
    return call;
  }
  void Answer(const std::string& id) {
    Line().dialogue->ChooseDialogueOption(*Line().currentConv->GetElementByID(id));
    Listen();
  }
  void Listen() {
    RunUntil([] { return !Line().currentConv || Line().dialogue->WaitingForAnswer(); });
  }

  static std::vector<std::string> Offered() {
    std::vector<std::string> ids;
    for (const auto* answer : Line().dialogue->Answers()) ids.push_back(answer->id);
    return ids;
  }
  static std::vector<std::string> Transcript(const corvantis::Conversation& call) {
    std::vector<std::string> lines;
    for (const auto& line : call.transcript) lines.emplace_back(line.Shown());
    return lines;
  }
};
