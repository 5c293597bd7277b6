// Whom the credits thank, in their order: data/Credits/authors.xml.
#pragma once
#include <string>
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

struct AuthorsLibrary {
  static constexpr const char* typeName = "authors";
  static void Describe(engine::Members<AuthorsLibrary>& members);

  std::vector<CreditPerson> creditPersons;     // a card each
  std::vector<CreditPerson> voiceoverAuthors;  // together on one page
};

}  // namespace corvantis
