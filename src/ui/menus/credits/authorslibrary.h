// Whom the credits thank, in their order: data/Credits/authors.xml.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/members.h"

namespace corvantis {

struct CreditPerson {
  static constexpr const char* typeName = "CreditPerson";
  static void Describe(engine::Members<CreditPerson>& members);

  std::string personName, licence;  // shown as they are
  std::string positionKey;          // after "text.descriptions."
  std::string icon;
};

// Supporters, named on pages of their own.
struct KickstarterBackers {
  static constexpr const char* typeName = "KickstarterBackers";
  static void Describe(engine::Members<KickstarterBackers>& members);

  std::string rowTitleKey;
  std::string fileWithNames;  // in data/Credits: lines of names with commas between them

  std::vector<std::string> ReadNames() const;
};

struct AuthorsLibrary {
  static constexpr const char* typeName = "authors";
  static void Describe(engine::Members<AuthorsLibrary>& members);

  std::vector<CreditPerson> creditPersons;     // a card each
  std::vector<CreditPerson> voiceoverAuthors;  // together on one page
  std::vector<KickstarterBackers> creditsRows;
};

std::vector<std::string> NamesIn(std::string_view lines);
// The next so many names, one a line. They are gone from the list then.
std::string TakeNames(std::vector<std::string>& names, size_t amount);

}  // namespace corvantis
