/*
 * Shows one mail as a list row, with a head that is always filled and a body that opens on a
 * click. UpdateElementData writes the texts, marks, sender and answers from the mail. ToggleOpen
 * adds the pictures, marks the mail as seen and then expands the body. Deleting, answering and
 * marking as seen are left to LevelDataHelper, so the row itself does not write to the mail.
 */
#include "ui/management/info/maillabel.h"

#include <ranges>

#include "calendar/dutydateutil.h"
#include "catalogue/assets/assettablelibrary.h"
#include "catalogue/gamecontent.h"
#include "core/audio/buttonassignment.h"
#include "core/text/lxmanager.h"
#include "engine/base/type.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "engine/scene/sceneobject.h"
#include "engine/text/fonts.h"
#include "engine/text/fontset.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scrollview.h"
#include "engine/ui/graphics/icon.h"
#include "engine/ui/graphics/image.h"
#include "engine/ui/graphics/text.h"
#include "level/mails.h"
#include "mails/maildata.h"
#include "mails/mailinstance.h"
#include "mods/modpicture.h"
#include "ui/toolkit/controls/uicollapse.h"
#include "ui/toolkit/lists/repeat.h"
#include "ui/toolkit/personimage.h"
#include "ui/toolkit/stylecolor.h"

namespace corvantis {
namespace {

// Saves and mods name the files.
void FillAttachment(engine::SceneObject& picture, const MailAttachment& attachment) {
  const std::string name = "Mails/Attachments/" + attachment.id;
  StringToSprite& pictures = AssetTableLibrary::instance->stringToSprite;
  // The id comes from outside the program, so it has to be a plain name before it may lead to a
  // file; otherwise LoadSprite is not called. A picture that cannot be loaded is hidden.
  const bool isThere =
      engine::IsPlainName(attachment.id) && LoadSprite(engine::GameFolders().data / name, name, pictures);
  if (isThere) picture.Get<engine::Image>()->SetSprite(name);
  picture.SetActive(isThere);
}

// Letters leave empty lines around their pictures, which have lines as high as they are.
std::string WithLargePictures(std::string_view letter) {
  std::string shown;
  bool followsPicture = false;
  for (const auto piece : std::views::split(letter, '\n')) {
    std::string line(piece.begin(), piece.end());
    // The flag stays set while empty lines are skipped, so any number of them after a picture is
    // dropped.
    if (followsPicture && line.empty()) continue;
    const size_t size = line.find("300%><sprite ");
    followsPicture = size != line.npos;
    if (followsPicture) {
      // The position found is that of the 3, so "300%" becomes "500%" and the rest of the tag
      // stays as it is.
      line[size] = '5';
      // Takes away the line ends before the picture, and the next line puts one back: "Hi" with
      // two line ends keeps one, and the picture follows directly below. With nothing but line
      // ends, the search gives npos, and npos + 1 is 0, so all is erased.
      shown.erase(shown.find_last_not_of('\n') + 1);
      shown += '\n';
    }
    shown += line + '\n';
  }
  // The loop ends each line it adds with a line end, so at least the last one has to go.
  shown.erase(shown.find_last_not_of('\n') + 1);
  return shown;
}

bool IsIcon(const std::string& name) {
  engine::Fonts& fonts = engine::Fonts::Current();
  return fonts.FindSprite(name) || fonts.Set().Icons().GlyphNamed(name);
}

}  // namespace

void MailLabel::Describe(engine::Members<MailLabel>& m) {
  m.Base<ListRow>()("body", &MailLabel::body_)("attachmentTemplate", &MailLabel::attachmentTemplate_);
  m("answerTemplate", &MailLabel::answerTemplate_);
}
REGISTER_TYPE(MailLabel);

void MailLabel::Created() {
  // These handlers ask for Element() at the click, so they act on the mail that the row shows by
  // then.
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "mailHead"), [this] { ToggleOpen(); });
  ButtonAssignment::Assign(Part<engine::Button>(Object(), "deleteBtn"),
                           [this] { LevelDataHelper::DeleteMail(*Element()); });
}

void MailLabel::OnSetupElementData() { body_->SetExpandedImmediately(false); }

void MailLabel::UpdateElementData() {
  const MailInstance& mail = *Element();
  SetText(Object(), "subject", mail.Subject());
  SetText(Object(), "from", mail.From());
  SetText(Object(), "contentPreview", WithLargePictures(mail.Body()));
  SetText(Object(), "dutyDayTxt", LXManager::GetFormat("text.descriptions.dutyNumber", mail.dutyNr));
  SetText(Object(), "monthTxt", DutyDateUtil::FormatMonthLong(mail.monthNr));
  Part(Object(), "unread").SetActive(!mail.seen);
  Part(Object(), "important").SetActive(mail.important);
  Part<engine::Graphic>(Object(), "important").SetColor(StyleColor(mail.seen ? "attention 25%" : "attention"));
  ShowSender();
  ShowAnswers();
  // This only closes. A mail that counts as opened leaves the body as it is, because opening needs
  // the steps in ToggleOpen.
  if (!mail.isOpened) body_->Collapse();
}

void MailLabel::ToggleOpen() {
  if (body_->IsExpanded()) return body_->Collapse();
  // Pictures are loaded when the mail is opened, so filling a closed row reads no picture files.
  Repeat(*attachmentTemplate_, Element()->attachments, FillAttachment);
  LevelDataHelper::SetMailSeen(*Element());
  body_->Expand([this] { engine::ScrollView::Reveal(Object()); });  // the last in sight opens below the list's edge
}

void MailLabel::ShowSender() {
  const auto type = GameContent::instance().GetMailOfType(Element()->id);
  // The icon of the mail's type comes first, then the portrait of the sender, and the "email" icon
  // stands in when there is neither. The type can be missing, so it is tested before its icon is
  // read.
  const bool hasIcon = type && IsIcon(type->iconId);
  PersonDetails* sender = !hasIcon && Element()->mailData ? Element()->mailData->sender.get() : nullptr;
  auto& portrait = Part<PersonImage>(Object(), "portrait");
  if (sender)
    portrait.Init(*sender);
  else
    portrait.Init("", "", "");
  Part<engine::Icon>(Object(), "senderIcon").SetName(hasIcon ? type->iconId : "email");
  Part(Object(), "senderIcon").SetActive(!sender);
}

// Once it is answered only that answer stays.
void MailLabel::ShowAnswers() {
  const auto type = GameContent::instance().GetMailOfType(Element()->id);
  // Zero means not answered yet. With 2, only the second option is listed, and its button cannot
  // be pressed.
  const int used = Element()->usedOption;
  std::vector<int> numbers;
  for (const int number : {1, 2, 3})
    if (type && type->Option(number) && (used == 0 || used == number)) numbers.push_back(number);
  // Without a type there are no numbers, so this filler runs only when type->id can be read. The
  // click copies the number because it comes after this call has ended.
  Repeat(*answerTemplate_, numbers, [&](engine::SceneObject& answer, int number) {
    SetText(answer, "answerText", LXManager::Get(engine::Format("mailTypes.{0}.option{1}", type->id, number)));
    answer.Get<engine::Button>()->SetInteractable(used == 0);
    ButtonAssignment::Assign(*answer.Get<engine::Button>(),
                             [this, number] { LevelDataHelper::AnswerMail(*Element(), number); });
  });
}

}  // namespace corvantis
