// Files that are made once and kept under the name of what they were made from.
#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

namespace desktop {

// Where the file for this recipe is kept, whether it has been made or not.
std::string fileOfRecipe(const std::string& folder, const std::string& recipe, const std::string& ending);

bool isMade(const std::string& file);

// The file in `folder` for this recipe; `make` answers its content when it doesn't exist yet. Several
// programs may make the same file at the same time: each writes its own and puts it in place whole.
std::string madeFile(const std::string& folder, const std::string& recipe, const std::string& ending,
                     const std::function<std::string()>& make);

// Straight-alpha pixels, top row first, as a QOI picture: small, and ten times as quick to write and
// to read as PNG.
std::string packPicture(const std::vector<std::uint8_t>& pixels, int width, int height);

}  // namespace desktop
