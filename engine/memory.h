// What the process holds of the machine's memory, and the way to give back what it doesn't use.
#pragma once

namespace engine {

double megabytesHeld();  // 0 where the system doesn't tell
// The allocator keeps the room of what was freed, and that is welcome: the next page's pictures move in there, and
// fresh memory from the system costs several times their decoding. This hands all of it back.
void giveBackSpareRoom();

}  // namespace engine
