/*
 * Rebuilds the texts of a delivered mail and lets its scripts answer. Each text is the template in
 * the current language, filled with the values stored at delivery. A script run by
 * ExecActionOnSend has this mail as its context and can call SendReply, which queues the next mail
 * of the conversation.
 */
#include "mails/mailinstance.h"

#include "engine/base/log.h"
#include "level/mails.h"
#include "mails/maildata.h"
#include "mails/mails.h"
#include "mails/mailtemplate.h"
#include "script/script.h"

namespace corvantis {
namespace {

// Values are matched by position, not by name, so the placeholders must stand in the same order in
// each language. With two values and three placeholders the third becomes empty and is logged;
// surplus values are ignored.
std::string GetMailSection(const MailInstance& mail, std::string_view section, const std::vector<std::string>& values) {
  auto next = values.begin();
  return FillMailTemplate(mail.id, mail.version, section, [&](std::string_view placeholder) {
    if (next != values.end()) return *next++;
    engine::LogError("No replacement for expr " + std::string(placeholder));
    return std::string();
  });
}

}  // namespace

REGISTER_TYPE(MailInstance);

void MailInstance::Describe(engine::Members<MailInstance>& m) {
  using C = MailInstance;
  m.Base<ScriptContext>()("id", &C::id);
  m("fromProperties", &C::fromProperties)("toProperties", &C::toProperties);
  m("subjectProperties", &C::subjectProperties)("bodyProperties", &C::bodyProperties);
  m("usedOption", &C::usedOption)("seen", &C::seen)("important", &C::important)("version", &C::version);
  m("dutyNr", &C::dutyNr)("monthNr", &C::monthNr)("attachments", &C::attachments)("deleted", &C::deleted);
  m.NotSaved("isOpened", &C::isOpened)("mailData", &C::mailData)("inReplyTo", &C::inReplyTo);
  m.Function("SendReply", &C::SendReply, engine::CALLABLE);
}

// One after another: those of a save may answer each other more often than the stack can hold.
MailInstance::~MailInstance() {
  // Each step takes the next mail out before the current one is freed, so no destructor finds a
  // chain to descend into. It stops at null, or at a mail with another owner, who keeps the rest
  // alive.
  for (auto mail = std::move(inReplyTo); mail.use_count() == 1;) mail = std::move(mail->inReplyTo);
}

std::string MailInstance::From() const { return GetMailSection(*this, "from", fromProperties); }
std::string MailInstance::To() const { return GetMailSection(*this, "to", toProperties); }
std::string MailInstance::Subject() const { return GetMailSection(*this, "title", subjectProperties); }
std::string MailInstance::Body() const { return GetMailSection(*this, "body", bodyProperties); }

void MailInstance::ExecActionOnSend(const MailOption& option) {
  ExecScript({engine::Value::Of(this)}, option.actionOnSend, "mail", id);
}

bool MailInstance::SendReply(const std::string& replyId) {
  // The reply shares ownership of this mail through its inReplyTo, hence Shared(this) and not a
  // plain pointer.
  LevelDataHelper::AddMail(Mails::ReplyTo(Shared(this), replyId));
  return false;
}

}  // namespace corvantis
