/*
 * Holds a line of dialogue and turns its raw text into what is said and what its button shows. The
 * raw text keeps its braces and placeholders; both getters work on a copy and fill the
 * placeholders afresh, so a random value can differ from one call to the next. Answers are plain
 * pointers to lines the conversation owns, and the sound is fetched at first need and kept.
 */
#include "incidents/live/conversationelement.h"

#include <algorithm>
#include <boost/algorithm/string/predicate.hpp>
#include <boost/algorithm/string/replace.hpp>

#include "catalogue/assets/audiolibrary.h"
#include "city/location.h"
#include "content/people/persondetails.h"
#include "core/collections/random.h"
#include "engine/base/chance.h"
#include "engine/base/ignorecase.h"
#include "engine/base/log.h"
#include "engine/text/longesttext.h"
#include "engine/text/words.h"
#include "incidents/live/conversation.h"
#include "incidents/live/incidentscene.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"

namespace corvantis {
namespace {

std::string RandomPlates(const Conversation&) {
  constexpr std::string_view LETTERS = "ABCDEFGHJKLMNOPQRSTUVWXYZ";
  const std::string plates{RandomElement(LETTERS), RandomElement(LETTERS), RandomElement(LETTERS)};
  return plates + std::to_string(engine::RandomRange(100, 100'000));
}

std::string RandomOldAge(const Conversation&) { return std::to_string(engine::RandomRange(65, 97)); }

std::string NameOfRelative(const std::shared_ptr<PersonDetails>& relative, const char* otherwise) {
  // Without the relative an error is logged and the fixed word, such as DAUGHTER, goes into the
  // line.
  if (relative) return relative->name;
  engine::LogError("you starting call in free game not in campane");
  return otherwise;
}

std::string DaughtersName(const Conversation&) {
  return NameOfRelative(LevelDataHelper::Level().campaignData.daughter, "DAUGHTER");
}

std::string WifesName(const Conversation&) {
  return NameOfRelative(LevelDataHelper::Level().campaignData.wife, "WIFE");
}

std::string CallersAddress(const Conversation& call) {
  const Location* location = call.incidentScene ? call.incidentScene->location.get() : nullptr;
  return location && !location->address.empty() ? location->address : "....";
}

// Each function takes the call, though just the address needs it, so that all fit one table. A new
// row is known to IsPlaceholder as well.
constexpr std::pair<const char*, std::string (*)(const Conversation&)> PLACEHOLDERS[] = {
    {"[[PLATES]]", RandomPlates},
    {"[[AGE]]", RandomOldAge},
    {"[[DAUGHTER]]", DaughtersName},
    {"[[WIFE]]", WifesName},
    {"[[ADDRESS]]", CallersAddress}};

std::string WithPlaceholdersFilled(std::string_view line, const Conversation& call) {
  std::string text(engine::Trimmed(line));
  const auto fill = [&](const std::string& placeholder, const auto& valueOf) {
    // The value is asked for only if the placeholder occurs, so a line that names no daughter logs
    // no missing relative.
    if (!boost::icontains(text, placeholder)) return;
    // One value serves every occurrence in the line, so plates named twice match. If the result is
    // too long, the placeholder stays unfilled.
    std::string filled = boost::ireplace_all_copy(text, placeholder, valueOf());
    if (filled.size() > engine::LONGEST_TEXT)
      return engine::LogError(
          engine::Format("{0}: {1} makes a line of {2} bytes", call.id, placeholder, filled.size()));
    text = std::move(filled);
  };
  // The events' words come second, so they also replace placeholders that a value from the table
  // has brought in.
  for (const auto& [placeholder, value] : PLACEHOLDERS) fill(placeholder, [&] { return value(call); });
  for (const auto& [placeholder, value] : ConversationElement::wordsOfEvents) fill(placeholder, value);
  return text;
}

}  // namespace

void OptionsProxy::Describe(engine::Members<OptionsProxy>& m) { m.Function("Add", &OptionsProxy::Add); }

void OptionsProxy::Add(const engine::Value& id) const { parent->AddAnswer(id.ToText()); }

REGISTER_TYPE(ConversationElement);

void ConversationElement::Describe(engine::Members<ConversationElement>& m) {
  using C = ConversationElement;
  m("id", &C::id)("text", &C::text)("speakerType", &C::speakerType)("options", &C::options);
  m("chanceToPlay", &C::chanceToPlay)("bgsound", &C::bgsound)("hangUpInNextElement", &C::hangUpInNextElement);
  m("possibilityToUse911", &C::possibilityToUse911)("possibilityToUse112", &C::possibilityToUse112);
  m("wasClicked", &C::wasClicked)("played", &C::played)("x", &C::x)("y", &C::y);
  m("chance", &C::chance)("emotions", &C::emotions);
  // isActive is wasClicked turned round: a script that sets it to true lets the line be offered
  // again.
  m.Property(
      "isActive", [](const C* line) { return !line->wasClicked; }, [](C* line, bool on) { line->wasClicked = !on; });
}

bool ConversationElement::IsPlaceholder(std::string_view word) {
  const auto isIt = [&](const auto& known) { return engine::EqualIgnoringCase(known.first, word); };
  return std::ranges::any_of(PLACEHOLDERS, isIt) || std::ranges::any_of(wordsOfEvents, isIt);
}

// The text reads this->id because the parameter has been moved from by then; id must stay declared
// before text. The text remains where an answer names a line that has no template.
ConversationElement::ConversationElement(Conversation& owner, std::string id)
    : conversation(owner), id(std::move(id)), text("EMPTY ID: " + this->id) {}

void ConversationElement::AddAnswer(const std::string& answerId) {
  if (!answerId.empty() && answerId != "-1") answers.push_back(conversation.GetElementByID(answerId, true).get());
}

ResourcesLoader::Clip ConversationElement::Voice() {
  // A clip that wasn't found is sought again at the next call, since null isn't remembered as a
  // result.
  if (!voice && audioResponse) voice = audioResponse->GetAudioClip();
  // Just the operator's opening line has a general clip to fall back on.
  if (!voice && id == "1" && speakerType == SpeakerType::OPERATOR) voice = AudioLibrary::Get("calls/c_emergency");
  return voice;
}

std::string ConversationElement::GetConvText() const {
  std::string line = text;
  // Cuts from the first { to the last }: "Yes{Agree} sir" becomes "Yes sir". With two labels, the
  // words between them go too.
  if (const size_t open = line.find('{'), close = line.rfind('}'); open < close && close != line.npos)
    line.erase(open, close - open + 1);
  return WithPlaceholdersFilled(line, conversation);
}

std::string ConversationElement::GetButtonText() const {
  // Takes the last label: in "Hello{Hi}" the braces are at 5 and 8, which gives the 2 characters
  // from 6, "Hi". With no label or an empty one the button shows the spoken line.
  const size_t close = text.rfind('}'), open = text.rfind('{', close);
  const bool hasLabel = close != text.npos && open != text.npos && close > open + 1;
  return hasLabel ? WithPlaceholdersFilled(text.substr(open + 1, close - open - 1), conversation) : GetConvText();
}

}  // namespace corvantis
