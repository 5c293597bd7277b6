#include "engine/input/sdlkeys.h"

#include <SDL2/SDL_keyboard.h>

#include <string_view>

#include "engine/input/input.h"

namespace engine {
namespace {

// By its place, from SDL_SCANCODE_A on.
int KeyAt(SDL_Scancode place) {
  static constexpr std::string_view AMERICAN = "abcdefghijklmnopqrstuvwxyz1234567890\r\x1b\b\t -=[]\\#;'`,./";
  const auto index = static_cast<size_t>(place - SDL_SCANCODE_A);
  return index < AMERICAN.size() ? AMERICAN[index] : 0;
}

int KeyFromCode(SDL_Keycode key) {
  if (key > 0 && key < 256) return key;  // SDL uses Latin-1 too, "ä" is a key of its own
  if (key >= SDLK_F1 && key <= SDLK_F12) return keys::F1 + (key - SDLK_F1);
  if (key >= SDLK_KP_1 && key <= SDLK_KP_9) return keys::KEYPAD_0 + 1 + (key - SDLK_KP_1);
  switch (key) {
    case SDLK_KP_0:
      return keys::KEYPAD_0;
    case SDLK_KP_PERIOD:
      return keys::KEYPAD_0 + 10;
    case SDLK_KP_DIVIDE:
      return keys::KEYPAD_0 + 11;
    case SDLK_KP_MULTIPLY:
      return keys::KEYPAD_0 + 12;
    case SDLK_KP_MINUS:
      return keys::KEYPAD_MINUS;
    case SDLK_KP_PLUS:
      return keys::KEYPAD_PLUS;
    case SDLK_KP_ENTER:
      return keys::KEYPAD_ENTER;
    case SDLK_UP:
      return keys::UP;
    case SDLK_DOWN:
      return keys::DOWN;
    case SDLK_RIGHT:
      return keys::RIGHT;
    case SDLK_LEFT:
      return keys::LEFT;
    case SDLK_INSERT:
      return keys::INSERT;
    case SDLK_HOME:
      return keys::HOME;
    case SDLK_END:
      return keys::END;
    case SDLK_PAGEUP:
      return keys::PAGE_UP;
    case SDLK_PAGEDOWN:
      return keys::PAGE_DOWN;
    case SDLK_RSHIFT:
      return keys::RIGHT_SHIFT;
    case SDLK_LSHIFT:
      return keys::LEFT_SHIFT;
    case SDLK_RCTRL:
      return keys::RIGHT_CONTROL;
    case SDLK_LCTRL:
      return keys::LEFT_CONTROL;
    case SDLK_RALT:
      return keys::RIGHT_ALT;
    case SDLK_LALT:
      return keys::LEFT_ALT;
    default:
      return 0;
  }
}

}  // namespace

int KeyFromSdl(const SDL_Keysym& key) {
  const auto isDigit = [](int code) { return code >= '1' && code <= '9'; };
  const int known = KeyFromCode(key.sym), there = KeyAt(key.scancode);
  if (isDigit(there) && !isDigit(known)) return there;
  return known || key.sym & SDLK_SCANCODE_MASK ? known : there;
}

std::string KeyName(int key) {
  if (key > 0 && key < 256) return SDL_GetKeyName(key < 0xE0 ? key : key - 0x20);  // "Ä", as on the keyboard
  for (int code = 0; key > 0 && code < SDL_NUM_SCANCODES; ++code)
    if (KeyFromCode(SDL_SCANCODE_TO_KEYCODE(code)) == key) return SDL_GetKeyName(SDL_SCANCODE_TO_KEYCODE(code));
  return std::to_string(key);
}

}  // namespace engine
