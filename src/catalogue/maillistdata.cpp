/*
 * Reads the mails of the data folder into one list without repeated ids. Load reads a file and
 * runs the script of each mail in it; LoadAll merges the files and keeps a failure to the file it
 * came from.
 */
#include "catalogue/maillistdata.h"

#include <set>

#include "catalogue/mailtype.h"
#include "core/serialization/serializer.h"
#include "engine/files/folders.h"
#include "engine/text/format.h"
#include "script/script.h"

namespace corvantis {

void MailListData::Describe(engine::Members<MailListData>& m) {
  m.XmlElement("mails")("mails", &MailListData::mails).Xml("mail").XmlFlat();
}

MailListData MailListData::LoadAll() {
  MailListData all;
  // Spans all files, so the order in which ListFiles gives them decides which of two mails with
  // one id stays.
  std::set<std::string> ids;
  for (const std::filesystem::path& file : engine::ListFiles(engine::GameFolders().data / "Mails", ".xml")) {
    try {
      // Load is done with the whole file before the first mail is added, so a file that throws
      // leaves nothing behind in the list.
      for (const auto& mail : Load(file).mails)
        if (ids.insert(mail->id).second)
          all.mails.push_back(mail);
        else
          engine::LogWarning(engine::Format("Duplicate declaration of mail '{0}'", mail->id));
    } catch (const std::exception& failure) {
      engine::LogException(failure);
    }
  }
  return all;
}

MailListData MailListData::Load(const std::filesystem::path& file) {
  const MailListData list = *Serializer::LoadXml<MailListData>(file);
  // The scripts change the mails through their shared pointers, although the list is const. They
  // run before LoadAll looks for duplicates, so the script of a mail that is then dropped has run
  // too.
  for (const auto& mail : list.mails) ExecScript({engine::Value::Of(mail)}, mail->properties, "mail", mail->id);
  return list;
}

}  // namespace corvantis
