// Picture files that are still being made, on the other cores. Their size is known beforehand, so a page can be laid
// out meanwhile, and its first frame waits only for what it shows. All of this may be called from any thread.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <utility>

namespace engine {

using PixelSize = std::pair<int, int>;

// `make` writes the file, and doesn't throw. What hasn't begun when the program ends is never made.
void announcePicture(const std::string& file, PixelSize size, std::function<void()> make);
// Nothing for a file that isn't coming, or has come.
std::optional<PixelSize> sizeOfComingPicture(const std::string& file);
// It is made before those that nobody has needed yet.
void hurryPicture(const std::string& file);
// Returns when the file is made; at once for one that isn't coming.
void awaitPicture(const std::string& file);
// Afterwards no thread is left that makes pictures.
void awaitAllPictures();

}  // namespace engine
