// What in the state of a level gives reason for a mail. All queue through LevelDataHelper::AddMail.
#pragma once

namespace corvantis {

class LevelData;
struct WeatherForecast;

namespace AfterDutyMails {
// Also counts the duties that members spend in the reserve.
void CheckMails(LevelData& level);
}  // namespace AfterDutyMails

// Looked for as a duty begins, read after it.
namespace BeforeDutyMails {
void CheckMails(const LevelData& level);
}

namespace WeatherMails {
void CheckMails(const WeatherForecast& forecast);
}

}  // namespace corvantis
