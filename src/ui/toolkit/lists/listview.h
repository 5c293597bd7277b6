// Keeps one row for each item. Rows are copies of the element "rowTemplate", which has a ListElement of the items'
// type; they stand behind it and are named "row". An element "noElements", if any, is shown while there are none.
//   list_->UpdateList(level.squads);
//   list_->SetFilter<SquadPtr>([](const SquadPtr& squad) { return squad->isActive; });
// Rows come and go at once, but for the rest of a long list (rowstocome.h). Filling the others anew, filtering and
// ordering are done a few times a second at most, and only while the list is shown.
#pragma once
#include <algorithm>
#include <functional>
#include <limits>
#include <ranges>
#include <vector>

#include "engine/scene/sceneobject.h"
#include "ui/toolkit/lists/listelement.h"
#include "ui/toolkit/lists/rowstocome.h"

namespace corvantis {

class ListView : public engine::Component {
 public:
  static constexpr const char* typeName = "ListView";
  static void Describe(engine::Members<ListView>& members);

  template <std::ranges::range Items>
  void UpdateList(const Items& items);
  void Clear();
  // For developers, until the program ends: all lists stay as they are, and so does the radio's.
  static inline bool debugStopUpdateList = false;

  // An empty function shows all rows, or keeps them in the order of UpdateList.
  template <class Item>
  void SetFilter(std::function<bool(const Item&)> isShown);
  template <class Item>
  void SetOrder(std::function<bool(const Item&, const Item&)> isBefore);
  // What those functions read has changed.
  void UpdateFilters() { needArranging_ = true; }
  void UpdateSorting() { needArranging_ |= static_cast<bool>(isBefore_); }
  // Does now whatever is waiting.
  void Flush();

  size_t Count() const { return rows_.size() + toCome_; }  // with those that are filtered out
  template <class Row = ListRow>
  std::vector<Row*> Rows() const;  // without those to come
  template <class Item>
  ListElement<Item>* RowOf(const Item& item) const;  // null: none
  // Scrolls the view around the rows as far as this one stands in the list: for the 11th of 20 to the middle.
  void CenterOnItem(const ListRow& row);
  void ShowTop() const;

 protected:
  // Overridden hooks call these too.
  void Enabled() override;
  void LateUpdate() override;
  void Destroyed() override;

 private:
  friend class ListRow;
  template <class Item>
  static const Item& ItemOf(const ListRow& row) {
    return dynamic_cast<const ListElement<Item>&>(row).Element();  // throws for a list of other items
  }
  template <class Item>
  struct ItemToCome {
    Item item;
    int index;
  };
  template <class Item>
  static ListRow* TakeRowOf(const Item& item, std::vector<ListRow*>& rows);  // null: none
  template <class Item>
  ListRow& MakeRow(const Item& item, int index);
  template <class Item>
  void AwaitRows(std::vector<ItemToCome<Item>> items);
  ListRow& TakeSpareRow();
  // The second are the rows that there were: null where one is among the first.
  void FinishUpdate(std::vector<ListRow*> rows, const std::vector<ListRow*>& left);
  void Arrange();

  engine::Ref<engine::SceneObject> rowTemplate_, noElements_;
  std::vector<ListRow*> rows_, spare_;  // they end with the list
  size_t toCome_ = 0;
  std::function<bool(const ListRow&)> isShown_;
  std::function<bool(const ListRow&, const ListRow&)> isBefore_;
  bool needRefresh_ = false, needArranging_ = true;
  bool isAsked_ = false;  // for another filter or order
  double lastFlush_ = -std::numeric_limits<double>::infinity();
};

template <std::ranges::range Items>
void ListView::UpdateList(const Items& items) {
  using Item = std::ranges::range_value_t<Items>;
  if (debugStopUpdateList) return;
  std::vector<ListRow*> before = rows_, rows;
  std::vector<ItemToCome<Item>> toCome;
  // In a list with an order the first rows may be those of the last items.
  size_t atOnce = isBefore_ ? std::numeric_limits<size_t>::max() : RowsToCome::AT_ONCE;
  int index = 0;
  for (const Item& item : items) {
    if (ListRow* kept = TakeRowOf(item, before)) {
      kept->listViewIndex = index;
      kept->RequestRefresh();
      rows.push_back(kept);
    } else if (atOnce > 0) {
      rows.push_back(&MakeRow(item, index));
      --atOnce;
    } else {
      toCome.push_back({item, index});
    }
    ++index;
  }
  toCome_ = toCome.size();
  FinishUpdate(std::move(rows), before);
  if (toCome_ > 0) AwaitRows(std::move(toCome));
}

template <class Item>
ListRow* ListView::TakeRowOf(const Item& item, std::vector<ListRow*>& rows) {
  const auto row = std::ranges::find_if(rows, [&](const ListRow* one) { return one && ItemOf<Item>(*one) == item; });
  return row == rows.end() ? nullptr : std::exchange(*row, nullptr);
}

template <class Item>
ListRow& ListView::MakeRow(const Item& item, int index) {
  auto& row = dynamic_cast<ListElement<Item>&>(TakeSpareRow());
  row.element_ = item;
  row.listViewIndex = index;
  row.Bind();
  return row;
}

template <class Item>
void ListView::AwaitRows(std::vector<ItemToCome<Item>> items) {
  auto make = [this, items = std::move(items), next = size_t{0}](size_t count) mutable {
    for (toCome_ -= count; count > 0; --count, ++next) {
      ListRow& row = MakeRow(items[next].item, items[next].index);
      const auto follows = [&](const ListRow* one) { return one->listViewIndex > row.listViewIndex; };
      rows_.insert(std::ranges::find_if(rows_, follows), &row);
    }
    Arrange();
  };
  RowsToCome::Await(*rowTemplate_->Parent(), rows_.front()->Object(), toCome_, std::move(make));
}

template <class Item>
void ListView::SetFilter(std::function<bool(const Item&)> isShown) {
  isShown_ = nullptr;
  if (isShown) isShown_ = [isShown](const ListRow& row) { return isShown(ItemOf<Item>(row)); };
  needArranging_ = isAsked_ = true;
}

template <class Item>
void ListView::SetOrder(std::function<bool(const Item&, const Item&)> isBefore) {
  isBefore_ = nullptr;
  if (isBefore)
    isBefore_ = [isBefore](const ListRow& a, const ListRow& b) { return isBefore(ItemOf<Item>(a), ItemOf<Item>(b)); };
  needArranging_ = isAsked_ = true;
}

template <class Row>
std::vector<Row*> ListView::Rows() const {
  std::vector<Row*> rows;
  for (ListRow* row : rows_) rows.push_back(&dynamic_cast<Row&>(*row));
  return rows;
}

template <class Item>
ListElement<Item>* ListView::RowOf(const Item& item) const {
  const auto shows = [&](const ListRow* row) { return ItemOf<Item>(*row) == item; };
  auto row = std::ranges::find_if(rows_, shows);
  if (row == rows_.end() && toCome_ > 0) {
    RowsToCome::Finish(*rowTemplate_->Parent());
    row = std::ranges::find_if(rows_, shows);
  }
  return row == rows_.end() ? nullptr : static_cast<ListElement<Item>*>(*row);
}

}  // namespace corvantis
