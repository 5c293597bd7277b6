// Base of the shops. Each fills its lists anew from the level whenever anything has changed that a card may show. While
// a shop stays open for the same squad, filter and order, its cards keep their places, or else a second click would buy
// another offer: what is gone leaves its card behind, and what is new comes last.
#pragma once
#include <algorithm>
#include <memory>
#include <optional>
#include <tuple>
#include <vector>

#include "core/collections/lists.h"
#include "ui/state/managementshop.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/lazyview.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {

class Squad;
class VehicleInstance;

class ShopPage : public LazyView {
 protected:
  void Created() override;
  void Enabled() override;
  void Refresh() final;
  virtual void ShowOffers() = 0;
  static const SortOrders& Orders();

  // What has no service passes every filter; dispatchers only their own.
  static bool PassesFilter(ObjectType type);

  template <class T, class Order>
  static void Sort(std::vector<std::shared_ptr<T>>& items, Order order) {
    SortWith(items, [order](const auto& x, const auto& y) { return T::Compare(x.get(), y.get(), order); });
  }
  // The list's parent is its section, which is hidden while it has nothing.
  template <class T>
  void FillSection(ListView& list, std::vector<std::shared_ptr<T>> items) {
    Fill(list, std::move(items));
    list.Object().Parent()->SetActive(list.Count() > 0);
  }
  template <class T>
  void Fill(ListView& list, std::vector<std::shared_ptr<T>> items) {
    list.UpdateList(keepsPlaces_ ? InPlace(list, std::move(items)) : items);
    list.Flush();
  }

 private:
  using Occasion = std::tuple<ObjectType, SortOrders, const Squad*, const District*>;
  static Occasion CurrentOccasion();

  template <class T>
  static std::vector<std::shared_ptr<T>> InPlace(const ListView& list, std::vector<std::shared_ptr<T>> items);
  static bool IsSame(const auto& x, const auto& y) { return &x == &y; }
  static bool IsSame(const VehicleInstance& x, const VehicleInstance& y);  // one card stands for all of a type

  std::optional<Occasion> occasion_;  // none: it has just been opened
  bool keepsPlaces_ = false;
};

template <class T>
std::vector<std::shared_ptr<T>> ShopPage::InPlace(const ListView& list, std::vector<std::shared_ptr<T>> items) {
  std::vector<std::shared_ptr<T>> placed;
  for (const auto* row : list.Rows<ListElement<std::shared_ptr<T>>>()) {
    const auto same = std::ranges::find_if(items, [&](const auto& item) { return IsSame(*item, *row->Element()); });
    placed.push_back(same == items.end() ? row->Element() : *same);
    if (same != items.end()) items.erase(same);
  }
  placed.insert(placed.end(), items.begin(), items.end());
  return placed;
}

}  // namespace corvantis
