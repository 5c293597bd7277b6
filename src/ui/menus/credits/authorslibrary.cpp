/*
 * Holds who is thanked in the credits and cuts lists of names into portions for the screen. An
 * entry for backers carries only a file name; ReadNames loads that file and has NamesIn split it.
 * TakeNames then removes names from the front, so repeated calls walk through the list until it is
 * empty.
 */
#include "ui/menus/credits/authorslibrary.h"

#include <algorithm>
#include <boost/algorithm/string.hpp>

#include "engine/base/log.h"
#include "engine/base/type.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"

namespace corvantis {

void CreditPerson::Describe(engine::Members<CreditPerson>& m) {
  using P = CreditPerson;
  m("name", &P::personName)("licence", &P::licence)("position", &P::positionKey)("icon", &P::icon);
}

void KickstarterBackers::Describe(engine::Members<KickstarterBackers>& m) {
  m("title", &KickstarterBackers::rowTitleKey)("file", &KickstarterBackers::fileWithNames);
}

std::vector<std::string> KickstarterBackers::ReadNames() const try {
  return NamesIn(engine::ReadFile(engine::PathBelow(engine::GameFolders().data / "Credits", fileWithNames)));
} catch (const std::exception& failure) {
  // A failed read ends here as an empty list, for which the credits show no page.
  engine::LogException(failure);
  return {};
}

void AuthorsLibrary::Describe(engine::Members<AuthorsLibrary>& m) {
  m("creditPersons", &AuthorsLibrary::creditPersons).XmlFlat().XmlItem<CreditPerson>("person");
  m("voiceoverAuthors", &AuthorsLibrary::voiceoverAuthors).XmlFlat().XmlItem<CreditPerson>("voice");
  m("creditsRows", &AuthorsLibrary::creditsRows).XmlFlat().XmlItem<KickstarterBackers>("backers");
}

std::vector<std::string> NamesIn(std::string_view lines) {
  std::vector<std::string> names;
  boost::split(names, lines, boost::is_any_of(",\r\n"));
  for (std::string& name : names) boost::trim(name);
  // Splitting at each separator leaves empty pieces: "Ann,\r\nBob" gives "Ann", "", "" and "Bob".
  std::erase(names, "");
  return names;
}

std::string TakeNames(std::vector<std::string>& names, size_t amount) {
  const auto end = names.begin() + static_cast<std::ptrdiff_t>(std::min(amount, names.size()));
  const std::string taken = boost::join(boost::make_iterator_range(names.begin(), end), "\n");
  names.erase(names.begin(), end);
  return taken;
}

}  // namespace corvantis
