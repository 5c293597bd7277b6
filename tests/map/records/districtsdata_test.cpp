/*
 * Checks the values a district derives from its land, and the reading of districts and city
 * suggestions from JSON. District type and career points are computed on first request and then
 * kept, so the tests change the inputs afterwards to see that the answer stays.
 */
#include "map/records/districtsdata.h"

#include <gtest/gtest.h>

#include "config/cityconfig.h"
#include "engine/data/json.h"
#include "map/data/osmpolygon.h"
#include "map/records/districtbounds.h"
#include "map/records/suggestionlist.h"
#include "support/gametexts.h"
#include "support/keepsettings.h"

using namespace corvantis;

TEST(DistrictBounds, HasTheTypeOfItsLand) {
  // The shares are business, industry, park and housing. The kinds are tried in this order and the
  // first that reaches its threshold wins, not the largest share: 8 of business beats 60 of park.
  const std::vector<std::pair<std::array<float, 4>, std::string>> cases{
      {{8, 10, 60, 30}, "buisness"},   {{5, 9, 60, 30}, "industrial"}, {{5, 5, 50, 30}, "park"},
      {{5, 5, 40, 25}, "residential"}, {{5, 5, 40, 20}, "mixed"},
  };
  for (const auto& [shares, type] : cases) {
    DistrictBounds district;
    district.percBuisness = shares[0], district.percIndustrial = shares[1];
    district.percPark = shares[2], district.percResidential = shares[3];
    EXPECT_EQ(district.DistrictTypeID(), type);
    district.percBuisness = 100;
    EXPECT_EQ(district.DistrictTypeID(), type) << "found once";
  }

  const KeepSettings settings;
  const GameTexts texts;
  EXPECT_EQ(DistrictBounds().DistrictType(), LXManager::Get("text.descriptions.districtTypeMixed"));
  // With a threshold of 0 the park share of a fresh district is already enough, so reaching the
  // threshold counts.
  Config::instance().devConfig.cityGeometry->districtTypes.parkThreshold = 0;
  EXPECT_EQ(DistrictBounds().DistrictTypeID(), "park");
}

TEST(DistrictBounds, CostsCareerPoints) {
  DistrictBounds district;
  district.sqrKm = 100, district.roads = 4000;
  EXPECT_EQ(district.CareerPoints(), 11);
  district.roads = 0;
  EXPECT_EQ(district.CareerPoints(), 11) << "computed once";
  district.SetCareerPoints(3);
  EXPECT_EQ(district.CareerPoints(), 3);
}

TEST(DistrictsData, IsReadFromPlainJson) {
  // The id 9000000000 does not fit into 32 bits. Status is given as a number, and "other" is a
  // field the test expects nothing of.
  const auto data = engine::ReadRecord<DistrictsData>(R"({
    "name": "Town", "status": 1, "other": 1, "climate": {"clouds": [1,2,3,4,5,6,7,8,9,10,11,12]},
    "stagesDistricts": [{"list": [1, 9000000000]}],
    "areas": [{"id": 9000000000, "name": "Süd", "intName": "South", "bounds": [{"x": [1, 2, 3], "y": [4, 5, 6]}]},
              {"name": "Nord", "races": {"white": 80, "afam": 10, "asian": 10}}]})");
  EXPECT_EQ(data->status, ResponseStatus::NOT_FOUND);
  EXPECT_EQ(data->climate.clouds[11], 12);
  EXPECT_EQ(data->stagesDistricts[0].list[1], data->areas[0]->id);
  EXPECT_EQ(data->areas[0]->Name(), "South");
  // The first area names no races, so it keeps the default of 34.
  EXPECT_EQ(data->areas[0]->races.white, 34);
  EXPECT_EQ(data->areas[0]->bounds[0]->y[2], 6);
  EXPECT_EQ(data->areas[1]->Name(), "Nord");
  EXPECT_EQ(data->areas[1]->races.white, 80);

  // Written and read once more, the record must give the same text, so nothing is lost on the way.
  const auto again = engine::ReadRecord<DistrictsData>(engine::WriteRecord(*data));
  EXPECT_EQ(engine::WriteRecord(*again), engine::WriteRecord(*data));
}

TEST(SuggestionList, IsReadFromPlainJson) {
  const auto list = engine::ReadRecord<SuggestionList>(
      R"({"cities": [{"osmId": 62705, "iso": "DE", "nameTags": [{"lang": "de", "name": "Neubrandenburg"}]}]})");
  EXPECT_EQ(list->cities[0].osmId, 62705);
  EXPECT_EQ(list->cities[0].nameTags[0].name, "Neubrandenburg");
}
