// Moves one edge of an interface element: so far inwards from its anchor.
#pragma once
#include "engine/ui/rectangle.h"

namespace corvantis {

inline void SetLeft(engine::Rectangle& rect, float left) {
  rect.SetOffsets({left, rect.OffsetMin().y}, rect.OffsetMin() + rect.SizeDelta());
}
inline void SetRight(engine::Rectangle& rect, float right) {
  rect.SetOffsets(rect.OffsetMin(), {-right, rect.OffsetMin().y + rect.SizeDelta().y});
}
inline void SetTop(engine::Rectangle& rect, float top) {
  rect.SetOffsets(rect.OffsetMin(), {rect.OffsetMin().x + rect.SizeDelta().x, -top});
}
inline void SetBottom(engine::Rectangle& rect, float bottom) {
  rect.SetOffsets({rect.OffsetMin().x, bottom}, rect.OffsetMin() + rect.SizeDelta());
}
inline void ResetOffsets(engine::Rectangle& rect) { rect.SetOffsets({}, {}); }

}  // namespace corvantis
