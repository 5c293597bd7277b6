#pragma once
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "catalogue/assets/getaudioresponse.h"
#include "script/script.h"

namespace corvantis {

class Conversation;
class ConversationElement;

// REDIRECTED is a third voice, or a remark about what is heard.
enum class SpeakerType { OPERATOR, CALLLER, REDIRECTED };
ENUMERATORS(SpeakerType, OPERATOR, CALLLER, REDIRECTED)

// Lets a script add answers:  options += 4
struct OptionsProxy {
  static constexpr const char* typeName = "OptionsProxy";
  static void Describe(engine::Members<OptionsProxy>& members);

  ConversationElement* parent = nullptr;
  void Add(const engine::Value& id) const;
};

// One line of a call's dialogue.
class ConversationElement {
 public:
  static constexpr const char* typeName = "ConversationElement";
  static void Describe(engine::Members<ConversationElement>& members);

  ConversationElement(Conversation& owner, std::string id);
  ConversationElement(const ConversationElement&) = delete;

  Conversation& conversation;
  std::string id;
  std::string text;  // with its button's label in braces, and its [[PLACEHOLDERS]]
  SpeakerType speakerType = SpeakerType::OPERATOR;
  std::vector<ConversationElement*> answers;  // what may follow
  OptionsProxy options{this};
  static constexpr float USUAL_CHANCE = 0.33f;
  float chanceToPlay = USUAL_CHANCE;  // its weight among the reactions to one line of the operator
  ExprParsedOrRaw actionOnEnd;
  bool hangUpInNextElement = false;                               // for the line "end": the call goes on after it
  bool possibilityToUse911 = false, possibilityToUse112 = false;  // its emergency number follows the country

  ResourcesLoader::Clip voice;
  std::optional<GetAudioResponse> audioResponse;  // loads `voice` when it is first needed
  std::string bgsound;                            // the background from this line on

  bool wasClicked = false;  // it is never offered or drawn again
  ConversationElement* cameHereFrom = nullptr;

  // Content may set these; no rule reads them.
  bool played = false;
  float x = 0, y = 0, chance = 0;
  std::string emotions;

  // What events put in place of their [[PLACEHOLDERS]], in any call. dutystory.cpp has them.
  static const std::map<std::string, std::string (*)()> wordsOfEvents;
  // "[[address]]", whatever its case.
  static bool IsPlaceholder(std::string_view word);

  // Nothing for an empty id or "-1".
  void AddAnswer(const std::string& answerId);
  // Null where the line has none.
  ResourcesLoader::Clip Voice();
  // Without the label, its placeholders filled in. Timing marks stay.
  std::string GetConvText() const;
  std::string GetButtonText() const;
};

}  // namespace corvantis
