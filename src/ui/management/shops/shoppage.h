// Base of the shops. Each fills its lists anew from the level whenever anything has changed that a card may show.
#pragma once
#include <algorithm>
#include <memory>
#include <vector>

#include "core/collections/lists.h"
#include "ui/state/managementshop.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/lazyview.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {

class ShopPage : public LazyView {
 protected:
  void Created() override;
  static const SortOrders& Orders();

  // Things without a service pass every filter; dispatchers pass only their own.
  static bool PassesFilter(ObjectType type);

  template <class T, class Order>
  static void Sort(std::vector<std::shared_ptr<T>>& items, Order order) {
    SortWith(items, [order](const auto& x, const auto& y) { return T::Compare(x.get(), y.get(), order); });
  }
  // Hides the list's parent, its section, while the list is empty.
  template <class T>
  static void FillSection(ListView& list, const std::vector<std::shared_ptr<T>>& items) {
    Fill(list, items);
    list.Object().Parent()->SetActive(list.Count() > 0);
  }
  template <class T>
  static void Fill(ListView& list, const std::vector<std::shared_ptr<T>>& items) {
    list.UpdateList(items);
    list.Flush();
  }
};

}  // namespace corvantis
