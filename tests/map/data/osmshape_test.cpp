/*
 * Checks the centre, name and address that map shapes work out from their data. The centre is kept
 * after the first request, so changed coordinates need a reset. Addresses depend on the road's
 * name and country and on scripted random draws.
 */
#include "map/data/osmshape.h"

#include <gtest/gtest.h>

#include "map/data/citydata.h"
#include "map/data/osmbuilding.h"
#include "map/data/osmpoi.h"
#include "map/data/osmroute.h"
#include "support/scriptedchance.h"

using namespace corvantis;

TEST(OsmShape, LiesInTheMiddleOfItsPoints) {
  OsmBuilding building;
  EXPECT_EQ(building.GetPoint(), engine::Vector3());
  // x and z are averages, (0 + 4 + 2) / 3 = 2 and (0 + 0 - 6) / 3 = -2, but y is the lowest value,
  // 3, not the average of 4.
  building.worldCoordinates = {{0, 5, 0}, {4, 3, 0}, {2, 4, -6}};
  EXPECT_EQ(building.GetPoint(), engine::Vector3(2, 3, -2));
  building.worldCoordinates = {{1, 1, 1}};
  EXPECT_EQ(building.GetPoint(), engine::Vector3(2, 3, -2)) << "kept until it is reset";
  building.ResetCenter();
  EXPECT_EQ(building.GetPoint(), engine::Vector3(1, 1, 1));
}

TEST(OsmShape, HasANameAndAnAddress) {
  OsmRoute road;
  road.id = 12;
  EXPECT_EQ(road.GetAddress(), "");
  road.name = "Ringstraße";
  // A draw of 0 gives house number 1, and one just below 1 gives 299.
  ScriptedChance draws({0, 0.9999999, 0, 0, 0, 0});
  EXPECT_EQ(road.GetAddress(), "Ringstraße 1");
  EXPECT_EQ(road.GetAddress(), "Ringstraße 299");
  road.country = "GB";
  EXPECT_EQ(road.GetAddress(), "1 Ringstraße");
  road.name = "A48(M)";
  EXPECT_EQ(road.GetAddress(), "A48(M)") << "no house stands there";
  road.name = "Nash Road Roundabout";
  EXPECT_EQ(road.GetAddress(), "Nash Road Roundabout");
  road.name = "NY 104";
  road.country = "US";
  EXPECT_EQ(road.GetAddress(), "1 NY 104");
  // A name of digits alone gives no address, unlike the "NY 104" above.
  road.name = "130";
  EXPECT_EQ(road.GetAddress(), "");
  EXPECT_EQ(road.GetName(), "osmShape_12");
  OsmPOI bank;
  bank.id = 3, bank.type = "bank", bank.name = "Old Bank";
  EXPECT_EQ(bank.GetName(), "bank_3");
  EXPECT_EQ(bank.GetAddress(), "Old Bank");
}
