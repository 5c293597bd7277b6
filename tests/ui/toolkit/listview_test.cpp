#include "ui/toolkit/lists/listview.h"

#include <gmock/gmock.h>

#include "engine/ui/controls/scrollview.h"
#include "support/writtenlayout.h"

namespace corvantis {
namespace {

using testing::ElementsAre;

struct Fruit {
  std::string name;
  int fills = 0, clicks = 0;
  engine::Event<> Renamed, SetSortingOrderChange;
};

struct FruitRow final : ListElement<Fruit*> {
  static constexpr const char* typeName = "FruitRow";
  static void Describe(engine::Members<FruitRow>& m) { m.Base<ListRow>(); }
  void OnSetupElementData() override { RefreshOn(Element()->Renamed); }
  void UpdateElementData() override {
    ++Element()->fills;
    Object().GetInChildren<engine::Text>()->SetText(Element()->name);
  }
  void ButtonAction() override { ++Element()->clicks; }
};
REGISTER_TYPE(FruitRow);

class ListViewTest : public testing::Test {
 protected:
  std::vector<std::string> Names() const {
    std::vector<std::string> names;
    for (const auto* row : engine::FindElements("list/row"))
      names.push_back(row->GetInChildren<engine::Text>()->GetText());
    return names;
  }

  Fruit pear{"pear"}, apple{"apple"}, fig{"fig"};
  WrittenLayout game{R"(<ScrollView name="list" add="ListView" style="scrollView" width="200" height="60">
    <Column name="content" left="0" right="0" top="0">
      <Button name="rowTemplate" template="true" style="button" add="FruitRow"><Text/></Button>
      <Text name="noElements" text="Nothing"/>
    </Column></ScrollView>)"};
  ListView& list = game.Get<ListView>("list");
};

TEST_F(ListViewTest, RowsFollowTheItemsAndAReusedOneForgetsItsLast) {
  list.UpdateList(std::vector{&pear, &apple});
  const ListRow* appleRow = list.RowOf(&apple);
  EXPECT_FALSE(game.Shows("noElements"));
  list.UpdateList(std::vector{&fig, &apple});
  EXPECT_THAT(Names(), ElementsAre("fig", "apple"));
  EXPECT_EQ(list.RowOf(&apple), appleRow);
  EXPECT_FALSE(pear.Renamed.HasSubscribers() || pear.SetSortingOrderChange.HasSubscribers());

  list.UpdateList(std::vector{&fig, &apple, &pear});
  game.Click("list/row#3");  // beyond the view's edge
  EXPECT_EQ(pear.clicks, 1);
  list.Clear();
  EXPECT_THAT(Names(), testing::IsEmpty());
  EXPECT_TRUE(game.Shows("noElements"));
}

TEST_F(ListViewTest, ChangesInEveryFrameCostAFewFillsASecondAndNoneWhileHidden) {
  list.UpdateList(std::vector{&pear});
  for (int frame = 0; frame < 60; ++frame) pear.Renamed(), game.Frames(1);
  EXPECT_THAT(pear.fills, testing::AllOf(testing::Ge(8), testing::Le(11)));

  list.Object().SetActive(false);
  pear = {"quince", 0, 0, pear.Renamed};
  pear.Renamed();
  game.Wait(1);
  EXPECT_EQ(pear.fills, 0);
  list.Object().SetActive(true);
  game.Frames(1);
  EXPECT_THAT(Names(), ElementsAre("quince"));
}

TEST_F(ListViewTest, ALongListComesBitByBitAndKeepsItsHeight) {
  std::vector<Fruit> fruits(60);
  std::vector<Fruit*> items;
  std::vector<std::string> names;
  for (Fruit& fruit : fruits) {
    fruit.name = std::to_string(items.size());
    items.push_back(&fruit);
    names.push_back(fruit.name);
  }
  list.UpdateList(items);
  game.Frames(2);
  const size_t made = list.Rows().size();
  const float height = game.PlaceOf("content").height;
  EXPECT_LT(made, items.size());
  game.Frames(5);
  EXPECT_GT(list.Rows().size(), made);
  EXPECT_FLOAT_EQ(game.PlaceOf("content").height, height);
  game.Wait(1);
  EXPECT_EQ(list.Rows().size(), items.size());
  EXPECT_FLOAT_EQ(game.PlaceOf("content").height, height);

  list.Clear();
  list.UpdateList(items);
  std::swap(items.front(), items.back());
  std::swap(names.front(), names.back());
  list.UpdateList(items);  // before all have come
  EXPECT_EQ(list.Count(), items.size());
  game.Click("list/row#50");
  EXPECT_EQ(fruits[49].clicks, 1);
  EXPECT_EQ(Names(), names);
}

TEST_F(ListViewTest, ARowIsCenteredByItsShareOfTheList) {
  std::vector<Fruit> fruits(20);
  std::vector<Fruit*> items;
  for (Fruit& fruit : fruits) items.push_back(&fruit);
  list.UpdateList(items);
  game.Wait(1);
  const auto& view = game.Get<engine::ScrollView>("list");
  for (const auto& [row, part] : {std::pair{10, 0.5f}, {5, 0.25f}, {0, 0.0f}, {19, 1.0f}}) {
    list.CenterOnItem(*list.RowOf(items[row]));
    EXPECT_NEAR(view.Part(engine::Axis::VERTICAL), part, 0.03) << row;
  }
}

TEST_F(ListViewTest, FiltersAndOrders) {
  list.SetFilter<Fruit*>([](Fruit*) { return false; });
  list.UpdateList(std::vector{&pear});
  game.Wait(0.2);
  EXPECT_THAT(Names(), testing::IsEmpty());
  EXPECT_FALSE(game.Shows("noElements")) << "it is only filtered out";
  list.SetOrder<Fruit*>([](Fruit* a, Fruit* b) { return a->name < b->name; });
  list.SetFilter<Fruit*>([](Fruit* fruit) { return fruit->name != "fig"; });
  list.UpdateList(std::vector{&pear, &fig, &apple});
  EXPECT_THAT(Names(), ElementsAre("apple", "pear"));

  apple.name = "quince";
  apple.Renamed(), apple.SetSortingOrderChange();
  game.Wait(0.2);
  EXPECT_THAT(Names(), ElementsAre("pear", "quince"));

  list.SetOrder<Fruit*>({});
  list.SetFilter<Fruit*>({});
  game.Wait(0.2);
  EXPECT_THAT(Names(), ElementsAre("pear", "fig", "quince"));
}

}  // namespace
}  // namespace corvantis
