/*
 * Offers functions by name for use in mails: addresses and initials made from a person's name, and
 * names and descriptions of vehicles and gear. The functions for lists are instances of Names and
 * Joined, which take the function for a single item as a template argument and leave the joining
 * and the length limit to Listed. Words come from LXManager, under keys built from the item's id.
 */
#include "mails/mailfunclibrary.h"

#include <iterator>
#include <sstream>

#include "catalogue/assets/assettablelibrary.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/vehicletype.h"
#include "core/text/lxmanager.h"
#include "engine/base/value.h"
#include "engine/text/longesttext.h"
#include "engine/text/utf8.h"
#include "staff/vehicleinstance.h"

namespace corvantis {
namespace {

constexpr const char *OFFICIAL_DOMAIN = "dispatch.example", *PRIVATE_DOMAIN = "post.example";

// Splits at white space, so repeated blanks give no empty words and a blank name gives an empty
// list.
std::vector<std::string> WordsOf(const std::string& name) {
  std::istringstream words(name);
  return {std::istream_iterator<std::string>(words), {}};
}

// Ann Mary Smith is amsmith.
std::string MakeAddressForName(const std::string& name, const char* domain) {
  const std::vector<std::string> words = WordsOf(name);
  if (words.empty()) return "[unknown sender]";
  std::string user;
  // Compares the addresses of the words, not their text, so an earlier word equal to the last is
  // still shortened: Lee Ann Lee becomes lalee.
  for (const std::string& word : words) user += &word == &words.back() ? word : engine::Truncate(word, 1);
  return engine::ToLower(user) + "@" + domain;
}

std::string MailAddress(const std::string& name) { return MakeAddressForName(name, OFFICIAL_DOMAIN); }
std::string MailAddressPriv(const std::string& name) { return MakeAddressForName(name, PRIVATE_DOMAIN); }
std::string MailAddressFull(const std::string& name) { return engine::Format("<{0}> {1}", name, MailAddress(name)); }

// Uses the first and the last word only: Ann Mary Smith gives "A. S.", Ann alone gives "A.".
std::string NameInitials(const std::string& name) {
  const std::vector<std::string> words = WordsOf(name);
  const auto initial = [](const std::string& word) { return engine::ToUpper(engine::Truncate(word, 1)) + "."; };
  if (words.empty()) return {};
  return words.size() == 1 ? initial(words.front()) : initial(words.front()) + " " + initial(words.back());
}

std::string NameOf(const std::string& id) { return LXManager::Get("text.names." + id); }

std::string Block(const std::string& id, const std::string& picture, int margin, const char* gap) {
  const AssetTableLibrary* assets = AssetTableLibrary::instance;
  // Without the asset library, or with a picture it doesn't have, the block goes without an image
  // but keeps its name and description.
  const std::string sprite =
      !assets || !assets->stringToSprite.SpriteContains(picture)
          ? ""
          : engine::Format("<margin={0}em><size=300%><sprite name=\"{1}\"></size></margin>", margin, picture);
  return sprite + gap + NameOf(id) + "\n" + LXManager::Get("text.descriptions." + id) + "\n";
}

std::string GetNameOfVehicle(VehicleInstance& vehicle) { return NameOf(vehicle.ofTypeId); }
std::string GetDescriptionOfSingleVehicle(VehicleInstance& vehicle) {
  return Block(vehicle.ofTypeId, VehicleType::ICONS_FOLDER + vehicle.ofTypeId, 1, "\n\n\n");
}
std::string GetNameOfGear(GearType& gear) { return NameOf(gear.id); }
std::string GetDescriptionOfSingleGear(GearType& gear) { return Block(gear.id, gear.Icon(), 2, "\n\n"); }

// As many as fit, and how many more there are: a mod may bring any number.
template <class T>
std::string Listed(const std::vector<std::shared_ptr<T>>& things, std::string (*textOf)(T&), const char* gap,
                   size_t longest) {
  std::string list;
  for (size_t i = 0; i < things.size(); ++i) {
    const std::string next = (i > 0 ? gap : "") + textOf(*things[i]);
    // The first item goes in whatever its length, so the list never consists of the remainder note
    // alone. With a limit of 60, a list of 50 bytes and a next piece of 12 stop here; at i = 3 of
    // 5 things the note says 2. The note itself isn't counted against the limit.
    if (i > 0 && list.size() + next.size() > longest)
      return list + " " + LXManager::GetFormat("text.mails.andMore", things.size() - i);
    list += next;
  }
  return list;
}

// With the item function as a template argument, each instance is a plain function of one
// parameter, which Describe can register like the others.
template <class T, std::string (*describe)(T&)>
std::string Joined(const std::vector<std::shared_ptr<T>>& things) {
  return Listed(things, describe, "", engine::LONGEST_TEXT / 2);  // the letter has words of its own
}

template <class T, std::string (*getName)(T&)>
std::string Names(const std::vector<std::shared_ptr<T>>& things) {
  constexpr size_t LONGEST_TITLE = 60;  // of which the list shows all
  return Listed(things, getName, ", ", LONGEST_TITLE);
}

}  // namespace

// The strings are what callers go by, and some differ from the C++ names: the plural forms stand
// for template instances.
void MailFuncLibrary::Describe(engine::Members<MailFuncLibrary>& m) {
  const auto offer = [&](std::string_view name, auto function) { m.Function(name, function, engine::CALLABLE); };
  offer("MailAddress", MailAddress);
  offer("MailAddressPriv", MailAddressPriv);
  offer("MailAddressFull", MailAddressFull);
  offer("NameInitials", NameInitials);
  offer("GetNameOfVehicle", GetNameOfVehicle);
  offer("GetNamesOfVehicles", &Names<VehicleInstance, GetNameOfVehicle>);
  offer("GetDescriptionOfSingleVehicle", GetDescriptionOfSingleVehicle);
  offer("GetDescriptionOfVehicle", &Joined<VehicleInstance, GetDescriptionOfSingleVehicle>);
  offer("GetNameOfGear", GetNameOfGear);
  offer("GetNamesOfGears", &Names<GearType, GetNameOfGear>);
  offer("GetDescriptionOfSingleGear", GetDescriptionOfSingleGear);
  offer("GetDescriptionOfGears", &Joined<GearType, GetDescriptionOfSingleGear>);
}

}  // namespace corvantis
