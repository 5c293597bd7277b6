/*
 * Checks the figures that a kit derives from its pieces: damage, accuracy, fire rates, bonuses,
 * the best weapon and the lines of the tooltips. Weapon and Tool make single pieces, Kit joins
 * them into a GearType, and GearInstance wraps a kit where the test asks what its wearer can use.
 * Most tests need no catalogue. The tooltips are the exception, as they compare a piece with the
 * kits in the shared GameContent, and so is loading a saved kit, which finds its pieces there by
 * id.
 */
#include <gmock/gmock.h>

#include "catalogue/gear/equipmenttype.h"
#include "catalogue/gear/geartype.h"
#include "content/stage/onsiteitemtype.h"
#include "core/serialization/serializer.h"
#include "staff/gearinstance.h"
#include "staff/skilllines.h"
#include "support/catalogue.h"

namespace corvantis {
namespace {

using namespace testing;
using Piece = std::shared_ptr<EquipmentType>;

// The last argument decides whether the piece counts as a gun, so a club is a weapon that is not
// lethal.
Piece Weapon(int damage, float fireRate, float range, float accuracy, bool lethal) {
  const auto piece = std::make_shared<EquipmentType>();
  piece->damage = damage, piece->fireRate = fireRate, piece->range = range;
  piece->accuracy = accuracy, piece->isDangers = lethal;
  return piece;
}

Piece Tool(EquipmentBonus bonus, float amount) {
  const auto piece = std::make_shared<EquipmentType>();
  piece->bonuses.Add(bonus, amount);
  return piece;
}

std::shared_ptr<GearType> Kit(std::initializer_list<Piece> pieces) {
  return std::make_shared<GearType>(std::vector<EquipmentInstance>(pieces.begin(), pieces.end()));
}

auto FiguresOf(const GearType& kit) {
  return std::tuple(kit.ContainsGun(), kit.GetDamage(), kit.GetAccuracy(), kit.GetMinFireRate(), kit.GetMaxFireRate());
}

TEST(Gear, FiguresOfAKit) {
  const Piece club = Weapon(20, 2, 1, 0.9f, false), gun = Weapon(10, 3, 6, 0.5f, true);
  // The damage is the highest of the pieces, 20 from the club. The accuracy is that of the gun,
  // although the club has 0.9.
  EXPECT_THAT(FiguresOf(*Kit({club, gun})), FieldsAre(true, 20, 0.5f, 2, 3));
  // A tool takes part with a fire rate of 0 and so pulls the minimum down to 0. Without a gun the
  // accuracy is 0.
  EXPECT_THAT(FiguresOf(*Kit({club, Tool(EquipmentBonus::TECH, 1)})), FieldsAre(false, 20, 0, 0, 2));
  EXPECT_THAT(FiguresOf(*Kit({})), FieldsAre(false, 0, 0, 0, 0));
}

TEST(Gear, BonusesAddUpAndOrderTheShop) {
  const auto medical = Kit({Tool(EquipmentBonus::INJURED, 0.25f), Tool(EquipmentBonus::INJURED, 0.5f)});
  const auto armoured = Kit({Tool(EquipmentBonus::ARMOR, 0.5f)});
  // 0.25 and 0.5 add up to 0.75. The INJURED bonus of equipment serves the injured but not other
  // medical work, unlike that of a vehicle.
  EXPECT_EQ(medical->GetEquipmentBonusEfficiency(OnsiteItemType::INJURED_HEAVY), 0.75f);
  EXPECT_EQ(medical->GetEquipmentBonusEfficiency(OnsiteItemType::WORK_MEDICAL), 0);
  // A positive result puts the second kit first. The armoured one has more armour and so comes
  // ahead, and kits that are equal in the chosen order give 0.
  EXPECT_GT(GearType::Compare(medical.get(), armoured.get(), GearSortOrder::ARMOR), 0);
  EXPECT_LT(GearType::Compare(medical.get(), armoured.get(), GearSortOrder::INJURED), 0);
  EXPECT_EQ(GearType::Compare(medical.get(), armoured.get(), GearSortOrder::BOMB), 0);
}

TEST(Gear, TheBestWeaponIsTheFirstOfTheStrongest) {
  const Piece tool = Tool(EquipmentBonus::TECH, 1), weak = Weapon(1, 2, 1, 0, false);
  // Both have the same range and the same quotient of damage and fire rate, 10 / 2 and 5 / 1. The
  // one that comes first in the kit is expected.
  const Piece strong = Weapon(10, 2, 4, 0, true), asStrong = Weapon(5, 1, 4, 0, true);
  EXPECT_EQ(GearInstance(Kit({tool, weak, strong, asStrong})).GetBestWeapon(), strong.get());
  // A tool without damage is no candidate, so even a weak weapon is chosen over it.
  EXPECT_EQ(GearInstance(Kit({tool, weak, tool})).GetBestWeapon(), weak.get());
  EXPECT_EQ(GearInstance(Kit({})).GetBestWeapon(), nullptr);
}

TEST(Gear, TooltipsMeasureAgainstTheCatalogue) {
  const GameTexts texts;
  GameContent& content = GameContent::instance();
  // These kits set the scale. Damage 10 against the highest, 40, gives 0.25. For the fire rate the
  // quotient is turned round: 2.5 against the piece's 5 gives 0.5.
  content.AddGear(Kit({Weapon(40, 2.5f, 1, 0, true)}));
  content.AddGear(Kit({Weapon(1, 1, 1, 0, false), Tool(EquipmentBonus::TECH, 1)}));
  const Piece piece = Weapon(10, 5, 1, 0, false);
  // The bonus of 3 fills its line at 1, and the bonus of 0 gets no line.
  piece->bonuses = {{EquipmentBonus::STUN, 3}, {EquipmentBonus::FIRE, 0}};
  const auto line = [](const char* name, float value) {
    return AllOf(Field(&Skill::name, name), Field(&Skill::value, value));
  };
  EXPECT_THAT(piece->GetBonuses(), ElementsAre(line("Damage", 0.25f), line("Rate of fire", 0.5f), line("Stunning", 1)));
  EXPECT_THAT(Tool(EquipmentBonus::ARMOR_LIGHT, 0.5f)->GetBonuses(), ElementsAre(line("Light armor", 0.5f)));
  // Empties the shared catalogue, so that these kits do not shift the scale for later tests.
  content = {};
}

TEST(Gear, ACrewsTooltipTellsSumsAboveOneInFull) {
  const GameTexts texts;
  const auto kit =
      Kit({Tool(EquipmentBonus::FIRE, 1), Tool(EquipmentBonus::TECH, 0.5f), Tool(EquipmentBonus::FIRE, 2)});
  const auto line = [](float value, float maxValue) {
    return AllOf(Field(&Skill::value, value), Field(&Skill::maxValue, maxValue));
  };
  // The two FIRE bonuses sum to 3, shown as 1 of 1 by default. With a limit of 100 the line tells
  // 3 of 100, while TECH stays at 0.5 of 1 because its sum is not above one.
  EXPECT_THAT(GetGearSkills(*kit), ElementsAre(line(1, 1), line(0.5f, 1)));
  EXPECT_THAT(GetGearSkills(*kit, 100), ElementsAre(line(3, 100), line(0.5f, 1)));
}

TEST(Gear, ASavedKitFindsItsPiecesAgainAndDoesWithoutLostOnes) {
  const Catalogue catalogue;
  // A copy, so that the lost piece added below does not end up in the catalogue's own kit.
  GearType kit = *GameContent::instance().GetGearTypeById("ge_swat");
  const auto figures = FiguresOf(kit);
  kit.equipmentList.emplace_back().ofTypeId = "wand";
  const auto loaded = Serializer::ParseObjectGraph<GearType>(Serializer::SaveObjectGraphToString(kit));
  // The figures were taken before the unknown piece was added, so equality shows that it has no
  // influence after loading.
  EXPECT_EQ(FiguresOf(*loaded), figures);
  EXPECT_EQ(std::tuple(loaded->price, loaded->hatType, loaded->Icon()), std::tuple(kit.price, kit.hatType, kit.Icon()));
  EXPECT_TRUE(GearInstance(loaded).HasEquipmentWithId("e_rifle"));
}

}  // namespace
}  // namespace corvantis
