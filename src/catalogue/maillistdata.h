#pragma once
#include <filesystem>
#include <memory>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

struct MailType;

struct MailListData {
  static constexpr const char* typeName = "MailListData";
  static void Describe(engine::Members<MailListData>& members);

  // Every file of the data folder's "Mails"; one that can't be read is logged and left out. The first mail of an id
  // wins.
  static MailListData LoadAll();
  // Throws where it is no file of mails.
  static MailListData Load(const std::filesystem::path& file);

  std::vector<std::shared_ptr<MailType>> mails;
};

}  // namespace corvantis
