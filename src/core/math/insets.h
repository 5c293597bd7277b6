// Moves one edge of an interface element: so far inwards from its anchor.
#pragma once
#include "engine/ui/rectangle.h"

namespace corvantis {

inline void SetLeft(engine::Rectangle& rect, float left) {
  rect.SetOffsets({left, rect.OffsetMin().y}, rect.OffsetMax());
}
inline void SetRight(engine::Rectangle& rect, float right) {
  rect.SetOffsets(rect.OffsetMin(), {-right, rect.OffsetMax().y});
}
inline void SetTop(engine::Rectangle& rect, float top) {
  rect.SetOffsets(rect.OffsetMin(), {rect.OffsetMax().x, -top});
}
inline void SetBottom(engine::Rectangle& rect, float bottom) {
  rect.SetOffsets({rect.OffsetMin().x, bottom}, rect.OffsetMax());
}
inline void ResetOffsets(engine::Rectangle& rect) { rect.SetOffsets({}, {}); }

}  // namespace corvantis
