#include "devtools/autoplay/chronicle.h"

#include <ostream>
#include <ranges>

#include "calendar/dutydateutil.h"
#include "calls/callwindow.h"
#include "city/location.h"
#include "content/people/persondetails.h"
#include "engine/base/type.h"
#include "engine/text/format.h"
#include "game/gamemanager.h"
#include "incidents/live/conversation.h"
#include "incidents/live/elements/incidentperson.h"
#include "incidents/live/incidentscene.h"
#include "incidents/map/scene.h"
#include "incidents/map/scenehints.h"
#include "level/leveldata.h"
#include "level/levelevents.h"
#include "level/weatherforecast.h"
#include "mails/mailinstance.h"
#include "staff/squad.h"
#include "ui/common/shifttime.h"
#include "units/map/unit.h"
#include "units/radio/radio.h"

namespace corvantis {

Chronicle::Chronicle(GameManager& game, std::ostream& out) : game_(game), out_(out) {
  const auto day = engine::DateOf(DutyDateUtil::GetDutyStartTime(game.levelData->dutyNumber, *game.levelData));
  out_ << engine::Format("\n== {0}/{1}, {2}\n", static_cast<unsigned>(day.month()), static_cast<unsigned>(day.day()),
                         game.levelData->isNight ? "by night" : "by day");
  TellMails();
  LevelDataHelper::WeatherTimeChanged.Add(this, &Chronicle::TellWeather);
  game.radio->Said.Add(this, &Chronicle::TellRadio);
  game.callWindow->CallEnded.Add(this, &Chronicle::TellCall);
  game.SceneAdded.Add(this, [this](Scene& scene) {
    TellScene(scene);
    scene.incidentScene->OnAar.Add(this, [this, title = scene.ReportTitle()](const std::string& text) {
      Line() << "  report of \"" << title << "\": " << text << "\n";
    });
  });
  game.SceneEnded.Add(this, [this](Scene& scene) {
    Line() << "\"" << scene.ReportTitle() << "\" ends: " << engine::NameOf(scene.incidentScene->solveType) << "\n";
  });
}

std::ostream& Chronicle::Line() { return out_ << DutyDateUtil::FormatTime(ShiftTime::Now()) << " "; }

void Chronicle::TellMails() {
  for (const auto& mail : game_.levelData->mails | std::views::reverse)
    if (mail->dutyNr == game_.levelData->dutyNumber + 1)
      out_ << "mail from " << mail->From() << ": " << mail->Subject() << "\n" << mail->Body() << "\n";
}

void Chronicle::TellWeather(int slot) {
  const WeatherForecast& weather = *game_.levelData->weatherData;
  Line() << engine::Format("weather: {0:0} degrees, {1:0.0} mm, wind {2:0}, clouds {3:0} %\n",
                           weather.temperature[slot], weather.precipitation[slot], weather.windSpeed[slot],
                           weather.clouds[slot]);
}

void Chronicle::TellScene(const Scene& scene) {
  const IncidentScene& data = *scene.incidentScene;
  Line() << "\"" << scene.ShowedTitle() << "\" (" << scene.GetIncidentId() << ") at "
         << (data.location ? data.location->address : "?") << ": " << data.presetDescription << "\n      expect:";
  for (const HintDetails& hint : data.sceneHints->hints)
    if (hint.showInHint) out_ << " " << hint.description << ".";
  out_ << "\n";
  TellStage(data);
}

void Chronicle::TellStage(const IncidentScene& scene) {
  if (!scene.onsiteBackgroundId.empty()) out_ << "      stage: " << scene.onsiteBackgroundId << "\n";
  for (const auto& item : scene.onsiteItems) {
    if (item->onsiteItemType == OnsiteItemType::WAYPOINT) continue;
    out_ << "      - " << scene.NameOf(item->id) << " (" << engine::NameOf(item->onsiteItemType) << ")";
    if (const auto person = std::dynamic_pointer_cast<IncidentPerson>(item); person && person->personDetails)
      out_ << ": " << person->personDetails->fullName << ", " << person->personDetails->appearance.ToString();
    out_ << (item->isActive ? "" : ", not there yet");
    for (const std::string& blocker : item->blockedBy) out_ << ", after " << scene.NameOf(blocker);
    out_ << "\n";
  }
}

void Chronicle::TellCall() {
  const auto call = game_.callWindow->lastConversation;
  if (!call) return;
  Line() << "call " << call->id << "\n";
  for (const TranscriptLine& line : call->transcript)
    out_ << (line.speaker == SpeakerType::OPERATOR ? "      - " : "        ") << line.text << "\n";
}

void Chronicle::TellRadio(const RadioReport& report) {
  Line() << "  " << (report.unit ? report.unit->squad->Name : "dispatcher")
         << (report.incident.empty() ? "" : " at \"" + report.incident + "\"") << ": " << report.text << "\n";
}

}  // namespace corvantis
