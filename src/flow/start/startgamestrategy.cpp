#include "flow/start/startgamestrategy.h"

#include "mails/mailgenerator.h"
#include "model/level/calendar.h"
#include "model/level/leveldata.h"
#include "model/level/leveldatahelper.h"
#include "model/level/mails.h"
#include "model/level/story.h"
#include "story/storymodulelistdata.h"

namespace corvantis {

std::vector<std::shared_ptr<StoryModule>> StartGameStrategy::ReadStory(const std::string& path) {
  if (path.empty()) return {};
  return StoryModuleListData::FromStreamingAssets(path)->storyModules;
}

void StartGameStrategy::StartStoryModule(const std::string& id) {
  if (!id.empty() && !LevelDataHelper::Level().storyModulesList.empty()) LevelDataHelper::ActivateStoryModule(id);
}

void StartGameStrategy::SendWelcomeMail(const OptionalMail& mail) {
  if (!mail) return;
  if (const auto instance = MailGenerator::GenerateMailInstance(*mail, 1, LevelDataHelper::DutyMonth()))
    LevelDataHelper::SendMails({instance});
}

}  // namespace corvantis
