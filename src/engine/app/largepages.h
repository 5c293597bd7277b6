#pragma once

namespace engine {

// Lets the memory that the program is going to take come in large pieces. By the page, the kernel takes as long to hand
// out what a screen needs as the screen takes to be made.
void UseLargePages();

}  // namespace engine
