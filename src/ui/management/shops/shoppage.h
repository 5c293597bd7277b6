// Base of the shops. Each fills its lists anew from the level whenever anything has changed that a card may show.
#pragma once
#include <memory>
#include <vector>

#include "core/collections/lists.h"
#include "ui/state/viewdata.h"
#include "ui/toolkit/lazyview.h"
#include "ui/toolkit/lists/listview.h"

namespace corvantis {

struct SortOrders;

class ShopPage : public LazyView {
 protected:
  void Created() override;
  static const SortOrders& Orders();

  // What has no service passes every filter; dispatchers only their own.
  static bool PassesFilter(ObjectType type);

  template <class T, class Order>
  static void Sort(std::vector<std::shared_ptr<T>>& items, Order order) {
    SortWith(items, [order](const auto& x, const auto& y) { return T::Compare(x.get(), y.get(), order); });
  }
  // The list's parent is its section, which is hidden while it has nothing.
  static void FillSection(ListView& list, const auto& items) {
    Fill(list, items);
    list.Object().Parent()->SetActive(!items.empty());
  }
  static void Fill(ListView& list, const auto& items) {
    list.UpdateList(items);
    list.Flush();
  }
};

}  // namespace corvantis
