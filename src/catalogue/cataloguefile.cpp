/*
 * Reads the catalogue's XML files into shared objects for vehicles, equipment, kits and squads.
 * ReadEntries walks the elements of the root and gives each to a reader, which first takes out the
 * attributes that need parsing of their own and then leaves the rest to the described members. A
 * faulty entry is reported and left out while the others stay. Kits refer to equipment by id, so
 * the equipment must be in the GameContent before ReadGears is called.
 */
#include "catalogue/cataloguefile.h"

#include <cmath>
#include <ranges>
#include <stdexcept>

#include "catalogue/gamecontent.h"
#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "catalogue/predefinedsquad.h"
#include "catalogue/vehicletype.h"
#include "core/collections/queries.h"
#include "core/text/lxmanager.h"
#include "engine/data/xml.h"
#include "engine/files/file.h"
#include "engine/files/folders.h"
#include "engine/files/names.h"
#include "engine/text/format.h"
#include "engine/text/number.h"
#include "engine/text/utf8.h"

namespace corvantis {
namespace {

using engine::XmlFile;
using pugi::xml_node;

// `read` gives null, or throws std::invalid_argument, for a faulty entry.
template <class Read>
auto ReadEntries(XmlFile& file, Read read) {
  // The element type follows from what `read` returns, here a shared pointer that may be null.
  std::vector<std::invoke_result_t<Read, XmlFile&, xml_node>> entries;
  for (const xml_node element : file.Root().children()) {
    if (element.type() != pugi::node_element) continue;
    try {
      // A null is dropped without a message from here. Only std::invalid_argument is caught below;
      // other exceptions end the reading of the whole file.
      if (auto entry = read(file, element)) entries.push_back(std::move(entry));
    } catch (const std::invalid_argument& fault) {
      file.problems.push_back({engine::LogLevel::ERROR, file.Where(element) + ": " + fault.what()});
    }
  }
  // The problems are logged together once the entries have been read.
  engine::Log(file.problems);
  return entries;
}

// `start` brings in values that were worked out beforehand, such as parsed lists or an icon named
// after the id.
template <class T>
std::shared_ptr<T> ReadDescribed(XmlFile& file, xml_node element, T start = {}) {
  return file.Read(engine::TypeOf<T>(), &start, element) ? std::make_shared<T>(std::move(start)) : nullptr;
}

// Attributes with a grammar of their own are taken out before the described members are read.
std::string Take(xml_node element, const char* name, const char* whenAbsent = "") {
  // The text is copied before the attribute goes, since pugi's pointer would not outlive it.
  // `whenAbsent` stands in for a missing attribute, not for an empty one.
  std::string text = element.attribute(name).as_string(whenAbsent);
  element.remove_attribute(name);
  return text;
}

// For those that count as absent when they are empty.
void DropEmpty(xml_node element, std::initializer_list<const char*> names) {
  // A missing attribute reads as empty text too, and removing it does nothing.
  for (const char* name : names)
    if (*element.attribute(name).value() == '\0') element.remove_attribute(name);
}

// The two halves of "name=value", still as text. As() turns them into an enumerator and a number,
// or throws with the names it would have accepted.
struct Amount {
  std::string name, value;

  template <class E>
  std::pair<E, float> As() const {
    const std::optional<E> key = engine::EnumeratorNamed<E>(name);
    const std::optional<float> number = engine::ToNumber<float>(value);
    // "inf" and "nan" may parse as numbers, so finiteness is checked as well.
    if (key && number && std::isfinite(*number)) return {*key, *number};
    throw std::invalid_argument("\"" + name + "=" + value + "\", expected " + engine::NamesOf(EnumeratorsOf(E{})) +
                                " with a number, or NONE alone");
  }
};

// "FIRE=0.3,TALL=1"; none where "NONE" stands anywhere.
std::vector<Amount> SplitAmounts(const std::string& text) {
  if (text.find("NONE") != text.npos) return {};
  // Empty text gives one blank amount, which As() rejects. So an empty list counts as a fault, and
  // having no amounts must be said with NONE.
  if (text.empty()) return {Amount()};
  std::vector<Amount> amounts;
  for (const auto piece : std::views::split(text, ',')) {
    const auto equals = std::ranges::find(piece, '=');
    // "FIRE=0.3" becomes "FIRE" and "0.3". The added 1 steps over the equals sign; without a sign
    // it is 0, which keeps the iterator within the piece and leaves the value empty.
    amounts.push_back({{piece.begin(), equals}, {equals + (equals != piece.end()), piece.end()}});
  }
  return amounts;
}

template <class E>
void TakeAmounts(xml_node element, const char* name, NiceDictionary<E, float>& amounts) {
  // A missing list is a fault of its own, with a clearer message than the blank amount would give.
  if (!element.attribute(name)) throw std::invalid_argument(std::string("no ") + name + ", expected NONE or a list");
  for (const Amount& amount : SplitAmounts(Take(element, name))) {
    const auto [key, value] = amount.As<E>();
    amounts.Add(key, value);
  }
}

// An unknown name costs a warning and not the vehicle, which then deploys into NONE.
PoiType ToPoiType(const std::string& text) {
  const std::optional<PoiType> type = engine::EnumeratorNamed<PoiType>(text);
  if (!type) engine::LogWarning("no poi of type: " + text);
  return type.value_or(PoiType::NONE);
}

void CheckVehicle(const VehicleType& v) {
  if (!engine::IsPlainName(v.id)) throw std::invalid_argument("id=\"" + v.id + "\", expected a plain name");
  const auto expect = [](const char* name, double value, double least, double most) {
    // Written as a negated "within" so that NaN, which fails both comparisons, is refused too. The
    // bounds themselves are allowed.
    if (!(value >= least && value <= most))
      throw std::invalid_argument(engine::Format("{0}=\"{1}\", expected {2} to {3}", name, value, least, most));
  };
  expect("price", v.price, 0, 100'000'000);
  expect("teammembersSeats", v.teammembersSeats, 0, 50);
  expect("transportSeats", v.transportSeats, 0, 100);
  expect("maxSpeed", v.maxSpeed, 0, 2000);
  expect("acceleration", v.acceleration, 0, 2000);
  expect("chaseProficiency", v.chaseProficiency, 0, 2000);
  expect("offroadSpeedModif", v.offroadSpeedModif, 0, 10);
  expect("trafficSpeedModif", v.trafficSpeedModif, 0, 10);
  expect("armour", v.armour, 0, 1);
  expect("visibility", v.visibility, 0, 1);
  expect("waterCapacity", v.waterCapacity, 0, 1'000'000);
  expect("spawnChance", v.spawnChance, 0, 1'000'000);
}

std::shared_ptr<VehicleType> ReadVehicle(XmlFile& file, xml_node element) {
  VehicleType vehicle;
  // The id serves as icon and model from the start; the described read comes later and works on
  // this vehicle.
  vehicle.iconName = vehicle.onsiteModel = element.attribute("id").value();
  // Only the exact text "YES" counts; a missing attribute means no.
  vehicle.patrols = Take(element, "patrols") == "YES";
  vehicle.deployInto = ToPoiType(engine::ToUpper(Take(element, "deployInto", "NONE")));
  // A fault in either list throws and so costs the whole vehicle.
  TakeAmounts(element, "bonuses", vehicle.bonuses);
  TakeAmounts(element, "immobilizedBy", vehicle.immobilizedBy);
  DropEmpty(element, {"waterCapacity", "spawnChance"});
  const auto read = ReadDescribed(file, element, std::move(vehicle));
  // The ranges can be checked only now that the numbers have been read. A throw here drops the
  // vehicle just as a null does.
  if (read) CheckVehicle(*read);
  return read;
}

// Unlike a vehicle, a piece stays when one of its bonuses is faulty.
void AddBonus(EquipmentType& piece, const Amount& amount, const std::string& where) try {
  const auto [bonus, value] = amount.As<EquipmentBonus>();
  // try_emplace leaves the first value in place, so of "X=1,X=2" the 1 stays and the second is
  // logged.
  if (!piece.bonuses.try_emplace(bonus, value).second)
    throw std::invalid_argument("a second " + amount.name + ", expected one");
} catch (const std::invalid_argument& fault) {
  engine::LogError("try catch EqupmentBonus enum parse fail");
  engine::LogError("bonusAndValue[0]=" + amount.name);
  engine::LogError("bonusAndValue[1]=" + amount.value);
  engine::LogError(where + ": " + fault.what());
}

std::shared_ptr<EquipmentType> ReadPiece(XmlFile& file, xml_node element) {
  const std::string id = element.attribute("id").value();
  EquipmentType piece;
  piece.iconName = id;
  // Name and description are looked up by id at the time of reading and stored in the piece.
  piece.name = LXManager::Get("text.names." + id);
  piece.description = LXManager::Get("text.descriptions." + id);
  // A piece without the attribute yields one blank amount: an error is logged and the piece is
  // kept without bonuses.
  for (const Amount& amount : SplitAmounts(Take(element, "bonus"))) AddBonus(piece, amount, file.Where(element));
  DropEmpty(element, {"hatType", "accuracy"});
  return ReadDescribed(file, element, std::move(piece));
}

// The pieces in the element's first child.
std::vector<EquipmentInstance> TakePieces(xml_node element, const GameContent& content) {
  std::vector<EquipmentInstance> pieces;
  for (const xml_node child : element.first_child().children()) {
    if (child.type() != pugi::node_element) continue;
    const std::string id = child.attribute("ofTypeId").value();
    const std::shared_ptr<EquipmentType> type = content.GetEquipmentTypeById(id);
    // One unknown id costs the whole kit, since the exception leaves for ReadEntries.
    if (!type) throw std::invalid_argument("ofTypeId=\"" + id + "\", expected the id of a piece of equipment");
    pieces.emplace_back(type);
  }
  if (pieces.empty()) throw std::invalid_argument("a kit without equipment, expected at least one piece");
  // Taken out like the attributes above, so that the described read doesn't meet it.
  element.remove_child(element.first_child());
  return pieces;
}

std::string IconOf(const GearType& gear) {
  // There is a piece to dereference because TakePieces refuses an empty kit. The one with the
  // highest priority lends the kit its icon.
  const EquipmentType& leading = **AnyMaxBy(gear.Pieces(), &EquipmentType::priority);
  const std::string icon = leading.ShopIconName(), folder = EquipmentType::ICONS_FOLDER;
  if (std::filesystem::exists(engine::GameFolders().data / (folder + icon + ".png"))) return icon;
  engine::LogError("Equipment with id: " + leading.id + ", don't have icon  FOLDER WITH ICONS: Resources/" + folder);
  // A missing picture is logged, but the kit stays, with an empty icon name.
  return {};
}

std::shared_ptr<GearType> ReadGear(XmlFile& file, xml_node element, const GameContent& content) {
  GearType gear(TakePieces(element, content));
  // The id is the value of the first attribute, whatever that is called, so the order of
  // attributes in the document matters. An element without attributes gives an empty id and is
  // refused below.
  gear.id = Take(element, element.first_attribute().name());
  if (gear.id.empty()) throw std::invalid_argument("a kit without an id, expected one as its first attribute");
  gear.iconName = IconOf(gear);
  DropEmpty(element, {"hatType", "hiddenInShop"});
  // Whatever the document says, a kit costs what its pieces cost.
  element.remove_attribute("price");
  // The sum goes into the element because the described read that follows takes its values from
  // there.
  element.append_attribute("price") = gear.price;
  return ReadDescribed(file, element, std::move(gear));
}

}  // namespace

// The name comes without its ending. The file's name is handed over along with its text.
XmlFile OpenCatalogueFile(const std::string& name) {
  const std::string file = name + ".xml";
  return XmlFile(engine::ReadFile(engine::GameFolders().data / "Catalogue" / file), file);
}

std::vector<std::shared_ptr<VehicleType>> ReadVehicles(XmlFile& file) { return ReadEntries(file, ReadVehicle); }

std::vector<std::shared_ptr<EquipmentType>> ReadEquipment(XmlFile& file) { return ReadEntries(file, ReadPiece); }

std::vector<std::shared_ptr<GearType>> ReadGears(XmlFile& file, const GameContent& equipment) {
  // The lambda adds the equipment, which ReadEntries doesn't pass on.
  return ReadEntries(file, [&](XmlFile& from, xml_node element) { return ReadGear(from, element, equipment); });
}

// Squads have no attributes to parse beforehand, so the described read alone decides which entries
// are kept.
std::vector<std::shared_ptr<PredefinedSquad>> ReadSquads(XmlFile& file) {
  return ReadEntries(file,
                     [](XmlFile& from, xml_node element) { return ReadDescribed<PredefinedSquad>(from, element); });
}

}  // namespace corvantis
