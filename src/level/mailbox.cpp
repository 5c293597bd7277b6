#include "level/mailbox.h"

#include <algorithm>
#include <map>

#include "config/config.h"
#include "config/storyconfig.h"
#include "content/people/persondetails.h"
#include "core/collections/random.h"
#include "engine/base/chance.h"
#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/text/format.h"
#include "mails/maildata.h"
#include "mails/mailgenerator.h"
#include "mails/mailinstance.h"
#include "mails/mails.h"
#include "map/records/districtbounds.h"
#include "map/records/districtsdata.h"

namespace corvantis {
namespace {

using Instances = std::vector<std::shared_ptr<MailInstance>>;

// Versions take turns: one of those that came least often.
std::string ChooseVersion(const MailType& type, const Instances& earlier) {
  if (type.content.empty()) return {};
  std::map<std::string, int> counts;
  for (const MailContent& content : type.content) counts[content.id] = 0;
  for (const auto& mail : earlier)
    if (mail->id == type.id && counts.contains(mail->version)) ++counts[mail->version];
  // The tip about groups builds on that about selecting several units.
  if (type.id == "mail_tipMobile" && counts.contains("_grouping") && counts.contains("_multiselect") &&
      counts["_multiselect"] == 0)
    counts["_grouping"] = 1;

  const int fewest = std::ranges::min_element(counts, {}, [](const auto& entry) { return entry.second; })->second;
  std::vector<std::string> versions;
  for (const MailContent& content : type.content)
    if (counts[content.id] == fewest) versions.push_back(content.id);
  return RandomElement(versions);
}

bool IsInBritain(const LevelData& level) {
  return level.districtsData && !level.districtsData->areas.empty() &&
         level.districtsData->areas.front()->isoCode == "GB";
}

// What a save keeps of a mail: its values and whom it names.
size_t TextOf(const MailInstance& mail) {
  size_t bytes = 0;
  for (const auto* values : {&mail.fromProperties, &mail.toProperties, &mail.subjectProperties, &mail.bodyProperties})
    for (const std::string& value : *values) bytes += value.size();
  const MailData& data = *mail.mailData;
  for (const auto& person : {data.sender, data.person1, data.randomTeamMember})
    if (person)
      for (const std::string* text : {&person->name, &person->surname, &person->fullName, &person->photoName,
                                      &person->photoId, &person->hatName, &person->maskName})
        bytes += text->size();
  return bytes;
}

class Delivery {
 public:
  Delivery(std::vector<MailToSend> queue, const LevelData& level, int dutyNr, int monthNr)
      : queue_(std::move(queue)), level_(level), dutyNr_(dutyNr), monthNr_(monthNr) {}

  Instances Run() {
    Shuffle(queue_);
    Pass(MailBox::MISSION_PRIORITY, std::nullopt);
    if (Count() < MailBox::MAX_GAMEPLAY_MAILS) Queue(Mails::Tip());
    Pass(MailBox::GAMEPLAY_PRIORITY, MailBox::MAX_GAMEPLAY_MAILS - Count());
    if (delivered_.empty() || sendAlways_) {
      AddDecorationMails();
      Pass(MailBox::DECORATION_PRIORITY, MailBox::MAX_DECORATION_MAILS - Count());
    }
    Shuffle(delivered_);
    return delivered_;
  }

 private:
  int Count() const { return static_cast<int>(delivered_.size()); }

  void Queue(OptionalMail mail) {
    if (mail) queue_.push_back(std::move(*mail));
  }

  void AddDecorationMails() {
    const auto isDecoration = [](const MailToSend& mail) {
      return mail.mail->priority == MailBox::DECORATION_PRIORITY;
    };
    if (std::ranges::any_of(queue_, isDecoration)) return;
    Queue(Mails::Joke(level_));
    Queue(Mails::FakeBomb());
    Queue(Mails::Skynet(level_));
    if (IsInBritain(level_)) Queue(Mails::FireItCrowd());
  }

  void Pass(int priority, std::optional<int> cap) {
    Instances passed;
    for (MailToSend& mail : queue_) {
      const MailType& type = *mail.mail;
      if (type.priority != priority) continue;
      if (const std::string reason = Objection(type, passed, cap); !reason.empty()) {
        engine::Log(engine::Format("Rejected mail {0} - {1}", type.id, reason));
        continue;
      }
      mail.version = ChooseVersion(type, level_.mails);
      if (type.repeat || !WasSentAlready(mail, passed)) Add(mail, passed);
    }
    delivered_.insert(delivered_.end(), passed.begin(), passed.end());
  }

  // Mails stay for the whole career, and a mod's incidents may send as many as they like, to people of any name.
  void Add(const MailToSend& mail, Instances& passed) {
    constexpr size_t MOST_TEXT = 40'000, LEAST = 1000;  // bytes of a delivery; of a mail
    auto instance = MailGenerator::GenerateMailInstance(mail, dutyNr_, monthNr_);
    const size_t bytes = LEAST + TextOf(*instance);
    if (text_ + bytes > MOST_TEXT)
      return engine::LogError(engine::Format("{0} isn't delivered: the mails of a duty are too long", instance->id));
    text_ += bytes;
    passed.push_back(std::move(instance));
  }

  // Empty where the mail may go.
  std::string Objection(const MailType& type, const Instances& passed, std::optional<int> cap) const {
    if (!sendAlways_) {
      if (cap && std::ssize(passed) >= *cap) return engine::Format("too many mails {0}", *cap);
      if (type.career && !level_.campaignData.isCampaignPlay) return "career block";
      const auto isTwin = [&](const auto& mail) {
        return mail->id == type.id && mail->mailData->vehicleInstance.empty();
      };
      if (std::ranges::any_of(passed, isTwin)) return "vehicle instance block";
    }
    return type.chance > engine::RandomRange(0, 100) || sendAlways_ ? "" : "random chance";
  }

  bool WasSentAlready(const MailToSend& mail, const Instances& passed) const {
    const std::string& id = mail.mail->id;
    const auto isSame = [&](const auto& sent) {
      return sent->id == id && (sent->version.empty() || sent->version == mail.version);
    };
    return std::ranges::any_of(level_.mails, isSame) || std::ranges::count(passed, id, &MailInstance::id) > 0;
  }

  std::vector<MailToSend> queue_;
  const LevelData& level_;
  const int dutyNr_, monthNr_;
  const bool sendAlways_ = Config::instance().devConfig.mailConfig->sendAlwaysMails;
  Instances delivered_;
  size_t text_ = 0;
};

}  // namespace

void MailToSend::Describe(engine::Members<MailToSend>& m) {
  m("mail", &MailToSend::mail)("data", &MailToSend::data)("inReplyTo", &MailToSend::inReplyTo);
}

void MailBox::Describe(engine::Members<MailBox>& m) { m("mailsToSend", &MailBox::mailsToSend_); }

void MailBox::Withdraw(const std::string& mailId) {
  std::erase_if(mailsToSend_, [&](const MailToSend& waiting) { return waiting.mail->id == mailId; });
}

void MailBox::DropDamaged() {
  std::erase_if(mailsToSend_, [](const MailToSend& waiting) { return !waiting.mail || !waiting.data; });
}

Instances MailBox::Deliver(const LevelData& level, int dutyNr, int monthNr) {
  return Delivery(std::exchange(mailsToSend_, {}), level, dutyNr, monthNr).Run();
}

}  // namespace corvantis
