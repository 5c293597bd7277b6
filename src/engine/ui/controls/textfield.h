// A line, or several, that the player writes. Needs a FieldText on its object; a Text called "placeholder" is
// shown while nothing is written.
#pragma once
#include <functional>
#include <string>

#include "engine/ui/controls/control.h"
#include "engine/ui/controls/textedit.h"
#include "engine/ui/tell.h"

namespace engine {

class FieldText;
class Text;

class TextField : public Control, public PointerClickListener, public DragListener {
 public:
  static constexpr const char* typeName = "TextField";
  static void Describe(Members<TextField>& members);

  Event<const std::string&> Changed;
  Event<const std::string&> Submitted;  // with Return
  Event<const std::string&> Ended;      // the keyboard is elsewhere now, however that came

  const std::string& GetText() const { return edit_.Text(); }
  void SetText(std::string_view text, Tell tell = Tell::LISTENERS);
  size_t Caret() const { return edit_.Caret(); }

  // Hears each key first, and returns true for those that it used.
  std::function<bool(int key)> keyFilter;

  void PointerPressed(const PointerEvent& event) override;
  void PointerClicked(const PointerEvent& event) override;  // twice: selects a word
  void Dragged(const PointerEvent& event) override;
  std::span<const int> Keys() const override { return {}; }
  void TextEntered(std::string_view text) override;
  void KeyTyped(int key) override;
  void KeyboardGained() override;
  void KeyboardLost() override;

 protected:
  void Created() override;
  void MembersChanged() override;

 private:
  void TakeRules();
  void Handle(int key);
  void HandleWithControl(int key);
  void Copy() const;
  void Edited(bool changed);
  void Show();

  std::string text_;  // as the layout gives it
  TextKind kind_ = TextKind::ANY;
  int limit_ = 0;
  bool hasLines_ = false;
  bool selectsAll_ = false;  // at the first click, for texts that are rather replaced than mended
  bool bringsBack_ = false;  // with Escape, what was there: for names that are changed where they stand
  Ref<Text> placeholder_;

  TextEdit edit_;
  std::string before_;  // what was there when it got the keyboard
};

}  // namespace engine
