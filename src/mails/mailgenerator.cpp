/*
 * Makes mails in two stages, first one that waits and then the delivered one. NewMailToSend looks
 * up the type by its id and adds the people of the current level. GenerateMailInstance settles the
 * sender, runs the placeholders of the four sections and keeps only their values, in template
 * order. Both stages share one MailData through a pointer, so a sender found at delivery is also
 * there when a reply copies that data.
 */
#include "mails/mailgenerator.h"

#include <algorithm>

#include "catalogue/gamecontent.h"
#include "engine/base/log.h"
#include "level/leveldatahelper.h"
#include "mails/maildata.h"
#include "mails/mailfunclibrary.h"
#include "mails/mailinstance.h"
#include "mails/mailtemplate.h"
#include "mails/senders.h"
#include "script/parser.h"
#include "script/script.h"
#include "script/scripterror.h"

namespace corvantis::MailGenerator {
namespace {

// Goes by the variable that the "from" template mentions, and the first match wins. A template
// with none of the three leaves the sender null.
void ResolveSender(MailData& data, const std::string& from) {
  const auto names = [&](const char* variable) { return from.find(variable) != from.npos; };
  if (names("$boss")) {
    data.sender = data.boss;
  } else if (names("$sender")) {
    data.sender = Senders::NewMan();
  } else if (names("$randomTeamMember")) {
    const LevelData* level = LevelDataHelper::GetLevelData();
    const auto member = level ? Senders::RandomPerson(level->members, Senders::IsMan) : nullptr;
    // Both fields get the same person, so a text that uses both speaks of one man. Without a level
    // or a fitting member, a new man takes the place.
    data.sender = data.randomTeamMember = member ? member : Senders::NewMan();
  }
}

std::string Evaluate(std::string_view placeholder, const MailToSend& mail) try {
  const engine::Value value = RunParsed({engine::Value::Of(mail.data), engine::Value::Of(MailFuncLibrary())},
                                        *ParseScript(placeholder, ScriptUse::READING));
  // A missing value is thrown too, so that it ends like a script that fails: logged with the
  // mail's id and marked in the text, while the other placeholders still run.
  if (value.IsNone() || IsError(value)) throw ScriptError("The expression has no value");
  return value.ToText();
} catch (const std::exception& failure) {
  engine::LogError(engine::Format("Invalid expression: {0} in mail {1}", placeholder, mail.mail->id));
  engine::LogException(failure);
  return engine::Format("!!{0}!!", placeholder);
}

std::vector<std::string> ValuesOf(const MailToSend& mail, std::string_view section) {
  std::vector<std::string> values;
  // The filled text is dropped; the walk is there to evaluate the placeholders in order. It needs
  // each value back, because their length decides where it stops.
  FillMailTemplate(mail.mail->id, mail.version, section,
                   [&](std::string_view placeholder) { return values.emplace_back(Evaluate(placeholder, mail)); });
  return values;
}

std::vector<MailAttachment> GetAttachments(const MailType& type, const std::string& version) {
  std::vector<MailAttachment> attachments = type.attachments;
  // The attachments of the type come first, then those of the content whose id equals the version,
  // if there is one.
  if (const auto content = std::ranges::find(type.content, version, &MailContent::id); content != type.content.end())
    attachments.insert(attachments.end(), content->attachments.begin(), content->attachments.end());
  return attachments;
}

}  // namespace

OptionalMail NewMailToSend(const std::string& id, MailData data) {
  const auto type = GameContent::instance().GetMailOfType(id);
  if (!type) return std::nullopt;
  if (const LevelData* level = LevelDataHelper::GetLevelData()) {
    // Outside campaign play the caller's campaign stays. The three people below are overwritten
    // whenever there is a level.
    if (level->campaignData.isCampaignPlay) data.campaign = level->campaignData;
    data.player = level->player;
    data.boss = level->boss;
    data.articleSender = level->articleSender;
  }
  return MailToSend{type, std::make_shared<MailData>(std::move(data))};
}

std::shared_ptr<MailInstance> GenerateMailInstance(const MailToSend& mail, int dutyNr, int monthNr) {
  const MailType& type = *mail.mail;
  // Must come before ValuesOf, as the placeholders read the sender from this same data. A sender
  // that the caller set is kept.
  if (!mail.data->sender) ResolveSender(*mail.data, GetMailTemplate(type.id, mail.version, "from"));
  auto instance = std::make_shared<MailInstance>();
  instance->fromProperties = ValuesOf(mail, "from");
  instance->toProperties = ValuesOf(mail, "to");
  instance->subjectProperties = ValuesOf(mail, "title");
  instance->bodyProperties = ValuesOf(mail, "body");
  instance->id = type.id;
  instance->important = type.important;
  instance->mailData = mail.data;
  instance->inReplyTo = mail.inReplyTo;
  instance->version = mail.version;
  instance->dutyNr = dutyNr;
  instance->monthNr = monthNr;
  instance->attachments = GetAttachments(type, mail.version);
  return instance;
}

}  // namespace corvantis::MailGenerator
