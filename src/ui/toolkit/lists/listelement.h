// A row of a ListView. Rows are used again for other items, so a fill sets everything, and without telling listeners:
//   class SquadRow final : public ListElement<std::shared_ptr<Squad>> {
//     void OnSetupElementData() override { RefreshOn(Element()->Renamed); }
//     void UpdateElementData() override { name_->SetText(Element()->name); }
#pragma once
#include <memory>

#include "engine/scene/component.h"

namespace corvantis {

class ListView;

// Rows describe themselves with Base<ListRow>().
class ListRow : public engine::Component {
 public:
  static constexpr const char* typeName = "ListRow";
  static void Describe(engine::Members<ListRow>& members);

  ListView& Parent() const { return *parent_; }
  int listViewIndex = 0;  // of its item in the latest UpdateList

  // Fills the row from its item, now.
  virtual void UpdateElementData() = 0;
  // The same, soon, and once however often it is asked for.
  void RequestRefresh();

 protected:
  virtual void OnSetupElementData() {}    // it has a new item, and is filled next
  virtual void OnDespawnElementData() {}  // it is about to lose it
  // A click on the Button or Toggle of the row's own object.
  virtual void ButtonAction() {}

  // Subscribes for as long as the row shows this item: item.Changed.Add(Binding(), [this] { … });
  engine::Subscriber* Binding() const { return binding_.get(); }
  template <class... Arguments>
  void RefreshOn(engine::Event<Arguments...>& event) {
    event.Add(Binding(), [this](Arguments...) { RequestRefresh(); });
  }
  void RequestSorting();

 private:
  friend class ListView;
  void JoinList(ListView& list);
  void Bind();
  void Release();
  virtual void WatchItem() = 0;
  virtual void ForgetItem() = 0;

  ListView* parent_ = nullptr;
  std::shared_ptr<engine::Subscriber> binding_;
  bool stale_ = false;
};

// An item is a handle that can be compared: a shared_ptr, a Ref, a pointer to a type, an id.
template <class Item>
class ListElement : public ListRow {
 public:
  const Item& Element() const { return element_; }

 private:
  friend class ListView;
  void WatchItem() final {
    if constexpr (requires { element_->SetSortingOrderChange; })
      element_->SetSortingOrderChange.Add(Binding(), [this] { RequestSorting(); });
  }
  void ForgetItem() final { element_ = Item(); }

  Item element_{};
};

}  // namespace corvantis
