#include "flow/start/startgamestrategy.h"

#include "level/calendar.h"
#include "level/leveldata.h"
#include "level/leveldatahelper.h"
#include "level/mails.h"
#include "level/story.h"
#include "mails/mailgenerator.h"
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
