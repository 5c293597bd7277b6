#include "engine/input/clipboard.h"

#include <SDL.h>

#include <memory>

namespace engine {
namespace {

std::string& OwnClipboard() {
  static std::string text;
  return text;
}

}  // namespace

std::string ReadClipboard() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return OwnClipboard();
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

void WriteClipboard(const std::string& text) {
  if (SDL_WasInit(SDL_INIT_VIDEO))
    SDL_SetClipboardText(text.c_str());
  else
    OwnClipboard() = text;
}

}  // namespace engine
